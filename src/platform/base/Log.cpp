/*
 * Passes log lines above the filter to spdlog and then to one listener, from whichever thread
 * writes them.
 */
#include "platform/base/Log.h"

#include <spdlog/spdlog.h>

#include <atomic>
#include <mutex>

namespace gems {
namespace {

std::atomic<LogLevel> leastLevel = LogLevel::Info;
std::mutex listenerMutex;
std::function<void(LogLevel, std::string_view)> listener;

}  // namespace

void WriteLog(LogLevel level, std::string_view text) {
  if (level < leastLevel) return;
  // Indexed by LogLevel, so both must keep the same order.
  constexpr spdlog::level::level_enum levels[] = {spdlog::level::info, spdlog::level::warn,
                                                  spdlog::level::err};
  spdlog::log(levels[static_cast<int>(level)], "{}", text);
  std::function<void(LogLevel, std::string_view)> heard;
  {
    std::lock_guard lock(listenerMutex);
    // Copied under the lock but called outside it: a listener that logs or replaces itself would
    // otherwise lock the mutex twice.
    heard = listener;
  }
  if (heard) heard(level, text);
}

void SetLogFilter(LogLevel least) { leastLevel = least; }

void SetLogListener(std::function<void(LogLevel, std::string_view)> newListener) {
  std::lock_guard lock(listenerMutex);
  listener = std::move(newListener);
}

}  // namespace gems
