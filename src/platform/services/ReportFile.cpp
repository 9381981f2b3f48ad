/*
 * Turns each call into one line of JSON, keeps the latest 200 lines in memory and, once a folder
 * is set, adds the same line to a file there.
 */
#include "platform/services/ReportFile.h"

#include <filesystem>

#include "platform/services/ServiceSwitches.h"

namespace gems {
namespace {

constexpr size_t kKeptLines = 200;
constexpr uintmax_t kLargestFile = 4 << 20;  // a new run begins a new one then

std::ofstream Open(const std::filesystem::path& folder) {
  const auto path = folder / "analytics.jsonl";
  std::error_code error;  // no file yet
  const uintmax_t size = std::filesystem::file_size(path, error);
  return std::ofstream(path, !error && size > kLargestFile ? std::ios::trunc : std::ios::app);
}

}  // namespace

void ReportFile::Write(std::string_view service, std::string_view call, Json::Object details) {
  Json::Object report{{"service", service}, {"call", call}};
  for (Json::Member& detail : details) report.push_back(std::move(detail));
  _lines.push_back(Json(std::move(report)).Text());
  if (_lines.size() > kKeptLines) _lines.pop_front();

  const std::string& folder = ServiceSwitches::Get().folder;
  if (folder.empty()) return;
  // Opened by the first report that finds a folder and then kept open, so the size is checked only
  // then and a run does not cut off its own lines.
  if (!_file.is_open()) _file = Open(folder);
  _file << _lines.back() << std::endl;
}

}  // namespace gems
