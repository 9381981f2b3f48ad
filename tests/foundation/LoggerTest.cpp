/*
 * Sends messages under different tags and compares what reaches the written log with what the
 * message event passes on. The two are decided separately: activity and level govern writing,
 * while SendCrashLog is left to the listener.
 */
#include "foundation/logging/Logger.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"

namespace gems {
namespace {

struct CrashLog : Object {
  std::string told;
  void Hear(std::string_view message, const TagArgs& tag) {
    if (tag.SendCrashLog) told.append(message) += " ";
  }
};

TEST(Logger, TheTagDecidesWhereAMessageGoes) {
  Engine engine{{}};
  LoggerConfigs& configs = LoggerConfigs::Instance();
  EXPECT_EQ(configs.Tags.size(), 3u);
  configs.Tags = {
      {.Tag = "DEFAULT", .SendCrashLog = false}, {.Tag = "IAP", .IsActive = false}, {.Tag = "ADS"}};
  configs.LogLevel = LogLevel::Warning;
  Logger::Init();

  CrashLog crashLog;
  Logger::OnMessageHandled().Add(crashLog, &CrashLog::Hear);
  std::string written;
  SetLogListener([&](LogLevel, std::string_view text) { written.append(text) += " "; });
  Logger::LogError("default");
  Logger::LogError("purchase", LogTags::IAP);
  Logger::LogInfo("loading", LogTags::Ads);
  Logger::LogWarning("failed", LogTags::Ads);
  Logger::LogError("lost", "X");
  // The listener refers to a local string, so it is removed before that string goes; the filter is
  // global too and is set back.
  SetLogListener({});
  SetLogFilter(LogLevel::Info);

  EXPECT_EQ(written, "default failed TAG \"X\" is not found in LoggerConfig ");
  // "purchase" has an inactive tag and "loading" is below Warning, yet both are still heard here.
  EXPECT_EQ(crashLog.told, "purchase loading failed ");
}

}  // namespace
}  // namespace gems
