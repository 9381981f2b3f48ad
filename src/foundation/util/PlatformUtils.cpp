/*
 * Settles at compile time which platform the program runs on, and translates between platforms and
 * their names through the EnumNames table.
 */
#include "foundation/util/PlatformUtils.h"

#include <fmt/format.h>

#include <stdexcept>

#if defined(__APPLE__)
#include <TargetConditionals.h>
#endif

namespace gems::PlatformUtils {
namespace {

#if defined(__ANDROID__)
// Has to be asked before Linux, because Android compilers define `__linux__` too.
constexpr auto kCurrent = RuntimePlatform::Android;
#elif defined(__linux__)
constexpr auto kCurrent = RuntimePlatform::LinuxPlayer;
#elif defined(_WIN32)
constexpr auto kCurrent = RuntimePlatform::WindowsPlayer;
#elif defined(__EMSCRIPTEN__)
constexpr auto kCurrent = RuntimePlatform::WebGL;
#elif defined(__APPLE__) && TARGET_OS_TV
// Has to come before the iPhone, since TARGET_OS_IPHONE is also set for tvOS.
constexpr auto kCurrent = RuntimePlatform::TvOS;
#elif defined(__APPLE__) && TARGET_OS_IPHONE
constexpr auto kCurrent = RuntimePlatform::IPhonePlayer;
#elif defined(__APPLE__)
constexpr auto kCurrent = RuntimePlatform::MacPlayer;
#else
constexpr auto kCurrent = RuntimePlatform::Other;
#endif

}  // namespace

std::string_view CurrentPlatformName() {
  const std::string_view name = NameOf(kCurrent);
  // `Other` has no entry in the name table, so a build for an unlisted platform ends up here.
  if (name.empty()) {
    throw std::runtime_error(fmt::format("{} Platform name is not exist", static_cast<int>(kCurrent)));
  }
  return name;
}

RuntimePlatform GetPlatform(std::string_view platform) {
  if (const auto found = FromName<RuntimePlatform>(platform)) return *found;
  throw std::invalid_argument(fmt::format("There is no platform \"{}\".", platform));
}

}  // namespace gems::PlatformUtils
