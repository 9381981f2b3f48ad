#pragma once

#include <fmt/core.h>

#include <functional>
#include <string_view>

namespace gems {

// The device log. Game code logs through Logger, which adds tags and levels on top of this.
enum class LogLevel { Info, Warning, Error };

void WriteLog(LogLevel level, std::string_view text);

// What is less than this is not written.
void SetLogFilter(LogLevel least);

// Tests and the player's seat read along; an empty function ends that.
void SetLogListener(std::function<void(LogLevel, std::string_view)> listener);

template <typename... Args>
void LogInfo(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Info, fmt::format(text, std::forward<Args>(args)...));
}
template <typename... Args>
void LogWarning(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Warning, fmt::format(text, std::forward<Args>(args)...));
}
template <typename... Args>
void LogError(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Error, fmt::format(text, std::forward<Args>(args)...));
}

}  // namespace gems
