#pragma once

#include <deque>
#include <fstream>
#include <string>
#include <string_view>

#include "platform/base/AppLocal.h"
#include "platform/data/Json.h"

namespace gems {

// Takes the place of the servers that analytics, attribution and crash reports send to: one line of JSON for
// each call, in order.
class ReportFile {
 public:
  static ReportFile& Get() { return AppLocal<ReportFile>(); }

  void Write(std::string_view service, std::string_view call, Json::Object details);

  // The latest ones, for tests.
  const std::deque<std::string>& lines() const { return _lines; }

 private:
  std::deque<std::string> _lines;
  std::ofstream _file;
};

}  // namespace gems
