#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace gems {

struct AnalyticsParameter {
  std::string name;
  std::variant<std::string, int64_t, double> value;
};

// Counts what players do.
namespace AnalyticsService {

void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters = {});
void SetUserProperty(std::string_view name, std::string_view value);

// Events and parameters that the service knows how to show.
inline constexpr std::string_view Purchase = "purchase", AdImpression = "ad_impression", LevelUp = "level_up",
                                  EarnVirtualCurrency = "earn_virtual_currency",
                                  SpendVirtualCurrency = "spend_virtual_currency",
                                  TutorialBegin = "tutorial_begin", TutorialComplete = "tutorial_complete";
inline constexpr std::string_view LevelParameter = "level";

}  // namespace AnalyticsService
}  // namespace gems
