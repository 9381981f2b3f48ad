#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/components/ScriptableSingletonRuntime.h"
#include "platform/base/Log.h"

namespace gems {

// What becomes of the messages of one tag.
struct TagArgs {
  std::string Tag;
  bool IsActive = true;  // written to the device log
  bool SendCrashLog = true;

  void Visit(auto& f) {
    f("tag", Tag);
    f("is_active", IsActive);
    f("send_crash_log", SendCrashLog);
  }
};

struct LoggerConfigs : ScriptableSingletonRuntime<LoggerConfigs> {
  static constexpr std::string_view ScriptablePath = "LoggerConfigs";

  gems::LogLevel LogLevel = gems::LogLevel::Info;
  std::vector<TagArgs> Tags;

  void Visit(auto& f) {
    f("log_level", LogLevel);
    f("tags", Tags);
  }
};

}  // namespace gems
