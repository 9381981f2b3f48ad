/*
 * Writes what players do into the report file, as entries of "analytics", and keeps no state of
 * its own.
 */
#include "platform/services/AnalyticsService.h"

#include "platform/services/ReportFile.h"

namespace gems {

void AnalyticsService::LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
  Json::Object values;
  for (const auto& [parameter, value] : parameters) {
    // One generic visitor serves the three types that a value may hold.
    values.push_back({parameter, std::visit([](const auto& v) { return Json(v); }, value)});
  }
  ReportFile::Get().Write("analytics", "event", {{"name", name}, {"parameters", std::move(values)}});
}

void AnalyticsService::SetUserProperty(std::string_view name, std::string_view value) {
  ReportFile::Get().Write("analytics", "user_property", {{"name", name}, {"value", value}});
}

}  // namespace gems
