#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Current.h"

namespace gems {

class FileNotFound : public std::runtime_error {
 public:
  explicit FileNotFound(std::string_view path);
};

// The files that come with the app, by path: "config/plinko_model_v3", with or without the ending. What is
// there is listed once, at the start; a path is only ever looked up in that list, so that none can lead out
// of the folders. Reading is allowed from any thread.
class Resources : public Current<Resources> {
 public:
  // Of two files with the same path the one in the earlier folder counts. A folder may be missing.
  explicit Resources(const std::vector<std::string>& folders);

  bool Has(std::string_view path) const;
  // Text or raw bytes, whole. Raises FileNotFound.
  std::string Read(std::string_view path) const;
  // Paths with their endings, in alphabetical order, of everything below a folder such as "strings/en".
  std::vector<std::string> List(std::string_view folder) const;
  // Where a file lies, for libraries that open files themselves. Raises FileNotFound.
  const std::string& FileOf(std::string_view path) const;

 private:
  const std::string* Find(std::string_view path) const;

  std::map<std::string, std::string, std::less<>> _files;
};

// Content that remote values and records may ask for by address. An address is only ever looked up here; it
// never becomes a path.
class ContentCatalogue {
 public:
  // What comes with the app.
  ContentCatalogue();
  explicit ContentCatalogue(std::map<std::string, std::string, std::less<>> paths)
      : _paths(std::move(paths)) {}

  bool Has(std::string_view address) const { return _paths.contains(address); }
  // The resource's path. Raises FileNotFound for an unknown address.
  const std::string& PathOf(std::string_view address) const;

 private:
  std::map<std::string, std::string, std::less<>> _paths;
};

}  // namespace gems
