#pragma once

#include <string>
#include <vector>

#include "platform/services/ReportFile.h"

namespace gems {

// What was reported since the last call, as "name value value": events, user properties, lines of the crash
// log and the calls of the attribution service, in order.
inline std::vector<std::string> TakeReports() {
  struct Taken {
    size_t count = 0;
  };
  size_t& taken = AppLocal<Taken>().count;
  const auto& lines = ReportFile::Get().lines();
  std::vector<std::string> reports;
  for (; taken < lines.size(); ++taken) {
    const Json line = Json::Parse(lines[taken]);
    std::string report;
    const auto append = [&report](const Json& value) {
      report += (report.empty() ? "" : " ") + (value.AsString() ? *value.AsString() : value.Text());
    };
    for (const auto& [member, value] : *line.AsObject()) {
      if (member == "service" || (member == "call" && line.Find("name"))) continue;
      if (!value.AsObject()) append(value);
      for (const auto& parameter : value.AsObject() ? *value.AsObject() : Json::Object())
        append(parameter.value);
    }
    reports.push_back(report);
  }
  return reports;
}

}  // namespace gems
