#pragma once

#include <string_view>

#include "foundation/logging/LoggerConfigs.h"
#include "platform/objects/Delegate.h"

namespace gems {

namespace LogTags {
inline constexpr std::string_view Default = "DEFAULT", IAP = "IAP", Ads = "ADS";
}

// The game's log. Each message has a tag, and LoggerConfigs says of each tag where its messages go.
namespace Logger {

// Once, before the first screen.
void Init();

// Also of tags that the device log leaves out: crash reports pass on what they want.
Delegate<std::string_view, const TagArgs&>& OnMessageHandled();

// An unlisted tag loses its message.
void Log(std::string_view message, LogLevel logLevel, std::string_view tag);
void LogInfo(std::string_view message, std::string_view tag = LogTags::Default);
void LogWarning(std::string_view message, std::string_view tag = LogTags::Default);
void LogError(std::string_view message, std::string_view tag = LogTags::Default);

}  // namespace Logger
}  // namespace gems
