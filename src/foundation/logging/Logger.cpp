/*
 * Looks a message's tag up in LoggerConfigs, writes the message to the device log if the tag is
 * active, then hands it to the subscribers along with the tag's settings.
 */
#include "foundation/logging/Logger.h"

#include <algorithm>

namespace gems::Logger {

void Init() { SetLogFilter(LoggerConfigs::Instance().LogLevel); }

Delegate<std::string_view, const TagArgs&>& OnMessageHandled() {
  return AppLocal<Delegate<std::string_view, const TagArgs&>>();
}

void Log(std::string_view message, LogLevel logLevel, std::string_view tag) {
  const auto& tags = LoggerConfigs::Instance().Tags;
  const auto known = std::ranges::find(tags, tag, &TagArgs::Tag);
  // Qualified, since this namespace's own LogWarning would come back here with the same unknown
  // tag, without end.
  if (known == tags.end()) return gems::LogWarning("TAG \"{}\" is not found in LoggerConfig", tag);
  if (known->IsActive) WriteLog(logLevel, message);
  OnMessageHandled()(message, *known);
}

void LogInfo(std::string_view message, std::string_view tag) { Log(message, LogLevel::Info, tag); }
void LogWarning(std::string_view message, std::string_view tag) { Log(message, LogLevel::Warning, tag); }
void LogError(std::string_view message, std::string_view tag) { Log(message, LogLevel::Error, tag); }

}  // namespace gems::Logger
