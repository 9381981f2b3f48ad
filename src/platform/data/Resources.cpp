/*
 * Looks up the app's files in a sorted map from relative path to place on disk. The constructor
 * fills the map and no other method changes it, so lookups take no lock and a reference from
 * FileOf stays valid while the object lives. Has, FileOf and Read all go through Find, whereas
 * List walks the keys itself. ContentCatalogue maps addresses to paths; its default constructor
 * reads that table through the current Resources, which must therefore exist first.
 */
#include "platform/data/Resources.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "platform/base/Log.h"
#include "platform/data/Records.h"

namespace gems {
namespace {

// What every system's package and file names allow alike.
bool IsPortable(std::string_view path) {
  return std::all_of(path.begin(), path.end(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           c == '-' || c == '.' || c == '/';
  });
}

}  // namespace

FileNotFound::FileNotFound(std::string_view path)
    : std::runtime_error(fmt::format("File not found: {}", path)) {}

Resources::Resources(const std::vector<std::string>& folders) {
  namespace fs = std::filesystem;
  for (const std::string& folder : folders) {
    if (!fs::is_directory(folder)) continue;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file()) continue;
      // generic_string writes forward slashes on every system, as the lookups expect.
      const std::string path = entry.path().lexically_relative(folder).generic_string();
      if (IsPortable(path)) {
        // emplace keeps an entry that is already there, which is how the earlier folder wins.
        _files.emplace(path, entry.path().string());
      } else {
        LogWarning("Resource left out, its name has other characters than A-Z, 0-9, _, - and .: {}", path);
      }
    }
  }
}

const std::string* Resources::Find(std::string_view path) const {
  if (const auto exact = _files.find(path); exact != _files.end()) return &exact->second;
  const std::string withPoint = std::string(path) + '.';
  // Keys that begin alike stand side by side in the map, so the search can stop at the first one
  // that differs.
  for (auto it = _files.lower_bound(withPoint); it != _files.end() && it->first.starts_with(withPoint);
       ++it) {
    const std::string_view ending = std::string_view(it->first).substr(withPoint.size());
    // For "a/b", the key "a/b.c.json" is passed over because "c.json" holds another point, and
    // "a/b.json" is taken. Of several endings the alphabetically first one counts.
    if (ending.find_first_of("./") == std::string_view::npos) return &it->second;
  }
  return nullptr;
}

bool Resources::Has(std::string_view path) const { return Find(path) != nullptr; }

const std::string& Resources::FileOf(std::string_view path) const {
  const std::string* file = Find(path);
  if (!file) throw FileNotFound(path);
  return *file;
}

std::string Resources::Read(std::string_view path) const {
  // Opened at its end, so that tellg gives the size, and as binary, so that no line ending is
  // converted and the size holds.
  std::ifstream file(FileOf(path), std::ios::binary | std::ios::ate);
  if (!file) throw FileNotFound(path);
  std::string content(static_cast<size_t>(file.tellg()), '\0');
  file.seekg(0);
  if (!file.read(content.data(), std::ssize(content)))
    throw std::runtime_error(fmt::format("Cannot read {}", path));
  return content;
}

std::vector<std::string> Resources::List(std::string_view folder) const {
  // The slash keeps "strings/en-GB/a.json" out of the list for "strings/en".
  const std::string start = std::string(folder) + '/';
  std::vector<std::string> paths;
  for (auto it = _files.lower_bound(start); it != _files.end() && it->first.starts_with(start); ++it) {
    paths.push_back(it->first);
  }
  return paths;
}

ContentCatalogue::ContentCatalogue()
    : _paths(FromJson<decltype(_paths)>(Resources::Get().Read("services/content"))) {}

const std::string& ContentCatalogue::PathOf(std::string_view address) const {
  const auto found = _paths.find(address);
  if (found == _paths.end()) throw FileNotFound(address);
  return found->second;
}

}  // namespace gems
