#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <string>

namespace gems {

// For what a test stores. Two runs of one test program don't meet in it.
inline std::string TestFolder(const std::string& name) {
  return testing::TempDir() + "gems_" + name + "_" + std::to_string(getpid());
}

}  // namespace gems
