/*
 * Offers flag pictures by country code from a folder of PNG files. The folder is read once, and
 * the sorted list of codes from its file names decides which requests are answered at all. A
 * picture is loaded when first asked for and then kept for the rest of the run.
 */
#include "platform/draw/Flags.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <unordered_map>

namespace gems {
namespace {

constexpr const char* kFolder = "/usr/share/iso-flags-png-320x240/";

char Small(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}

std::vector<std::string> List() {
  std::vector<std::string> codes;
  std::error_code none;
  // With an error code instead of an exception, a missing folder just gives an empty list.
  for (const auto& file : std::filesystem::directory_iterator(kFolder, none)) {
    const std::string code = file.path().stem();
    // Others are organisations and regions; "zz" is a country that nobody knows.
    if (code.size() == 2 && code != "zz") codes.push_back(code);
  }
  std::ranges::sort(codes);
  return codes;
}

// Without the empty margin around the flag.
Sprite Load(const std::string& code) {
  constexpr int kMargin = 26;
  std::ifstream file(kFolder + code + ".png", std::ios::binary);
  const auto whole = DecodeBitmap(std::string(std::istreambuf_iterator<char>(file), {}));
  if (!whole || whole->width <= 2 * kMargin || whole->height <= 2 * kMargin) return {};
  // A picture of 320 by 240 leaves 268 by 188.
  Pixels flag(whole->width - 2 * kMargin, whole->height - 2 * kMargin);
  for (int y = 0; y < flag.height; ++y)
    std::copy_n(whole->At(kMargin, y + kMargin), size_t(flag.width) * 4, flag.At(0, y));
  return Sprite::FromPixels(std::move(flag));
}

}  // namespace

const std::vector<std::string>& Flags::Codes() {
  static const std::vector<std::string> codes = List();
  return codes;
}

Sprite Flags::Of(std::string_view countryCode) {
  std::string code(countryCode);
  std::ranges::transform(code, code.begin(), Small);
  // Needs the sorted list. Only listed codes get further, so no other text becomes part of a path.
  if (!std::ranges::binary_search(Codes(), code)) return {};
  static std::unordered_map<std::string, Sprite> loaded;
  // A failed load stays as an empty sprite and isn't tried again.
  const auto [known, isNew] = loaded.try_emplace(code);
  if (isNew) known->second = Load(code);
  return known->second;
}

}  // namespace gems
