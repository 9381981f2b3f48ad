#pragma once

#include <filesystem>

namespace gems::FileUtils {

inline bool Exists(const std::filesystem::path& path) { return std::filesystem::is_regular_file(path); }

// A file that does not exist is fine; a folder stays.
inline void Delete(const std::filesystem::path& path) {
  if (!std::filesystem::is_directory(path)) std::filesystem::remove(path);
}

}  // namespace gems::FileUtils
