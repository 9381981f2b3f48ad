#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>
#include <system_error>
#include <vector>

namespace gems {

// For what a test stores. Two runs of one test program don't meet in it, and none leaves anything behind.
inline std::string TestFolder(const std::string& name) {
  static struct Folders {
    ~Folders() {
      std::error_code alreadyGone;
      for (const std::string& folder : all) std::filesystem::remove_all(folder, alreadyGone);
    }
    std::vector<std::string> all;
  } folders;
  folders.all.push_back(testing::TempDir() + "gems_" + name + "_" + std::to_string(getpid()));
  return folders.all.back();
}

}  // namespace gems
