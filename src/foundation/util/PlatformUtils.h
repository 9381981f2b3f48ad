/*
 * Defines the known platforms and the names they go by in text. The table specialises EnumNames,
 * through which the functions in PlatformUtils look up a name for a platform or a platform for a
 * name.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "platform/data/EnumNames.h"

namespace gems {

// A new platform also needs a row in the table below, or it can't be named or found by name.
enum class RuntimePlatform : uint8_t {
  MacEditor,
  MacPlayer,
  WindowsPlayer,
  WindowsEditor,
  IPhonePlayer,
  Android,
  LinuxPlayer,
  LinuxEditor,
  WindowsStoreX86,
  WindowsStoreX64,
  WindowsStoreArm,
  PlayStation4,
  WebGL,
  XboxOne,
  TvOS,
  Other,
};

// The texts differ from the enumerators in places, for example "OSXPlayer" for MacPlayer and "PS4"
// for PlayStation4, so they can't be derived from them. `Other` is left out.
template <>
struct EnumNames<RuntimePlatform> {
  static constexpr std::pair<RuntimePlatform, std::string_view> table[] = {
      {RuntimePlatform::MacEditor, "OSXEditor"},
      {RuntimePlatform::MacPlayer, "OSXPlayer"},
      {RuntimePlatform::WindowsPlayer, "WindowsPlayer"},
      {RuntimePlatform::WindowsEditor, "WindowsEditor"},
      {RuntimePlatform::IPhonePlayer, "IPHONEPLAYER"},
      {RuntimePlatform::Android, "ANDROID"},
      {RuntimePlatform::LinuxPlayer, "LinuxPlayer"},
      {RuntimePlatform::LinuxEditor, "LinuxEditor"},
      {RuntimePlatform::WindowsStoreX86, "METROPLAYERX86"},
      {RuntimePlatform::WindowsStoreX64, "METROPLAYERX64"},
      {RuntimePlatform::WindowsStoreArm, "METROPLAYERARM"},
      {RuntimePlatform::PlayStation4, "PS4"},
      {RuntimePlatform::WebGL, "WEBGL"},
      {RuntimePlatform::XboxOne, "XboxOne"},
      {RuntimePlatform::TvOS, "tvOS"},
  };
};

namespace PlatformUtils {

// Of the platform that the app was built for.
std::string_view CurrentPlatformName();
// Throws std::invalid_argument for a name that isn't found.
RuntimePlatform GetPlatform(std::string_view platform);

}  // namespace PlatformUtils
}  // namespace gems
