/*
 * Helpers for scene nodes, colours and the device, each of which works from its arguments and what
 * it asks of the scene or the platform. The node functions walk up through parents for a path or
 * down through graphics for a bounding rectangle. Of the two gradient functions, the one for many
 * colours calls the one for a single colour, so both place colours alike. Failures are handled in
 * different ways: bad hexadecimal text throws, while too few gradient points or a refused
 * clipboard are logged.
 */
#include "foundation/util/EngineUtils.h"

#include <SDL.h>
#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "foundation/util/DateUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/canvas/Graphic.h"

namespace gems::EngineUtils {

// Climbs from the node to its ancestors and puts each name in front, so when `maxDeep` runs out it
// is the topmost names that are missing.
std::string GetObjectPathInScene(const Node& transform, int maxDeep,
                                 const std::function<std::string(const Node&)>& detailsFunc) {
  std::string path;
  const Node* node = &transform;
  for (int depth = 0; node && depth < maxDeep; ++depth, node = node->parent()) {
    path = "/" + node->name + (detailsFunc ? detailsFunc(*node) : "") + path;
  }
  return path.erase(0, path.find_first_not_of('/'));
}

// The rectangle is only ever widened from its default value, so that starting area stays inside
// the result. An inactive parent gives the default itself.
Rect CalculateCombinedBound(const Node& parent) {
  Rect bound;
  if (!parent.activeInHierarchy()) return bound;
  for (const Graphic* graphic : parent.GetAllInChildren<Graphic>()) {
    for (const Vec2 corner : graphic->node().WorldCorners()) {
      bound.min = {std::min(bound.min.x, corner.x), std::min(bound.min.y, corner.y)};
      bound.max = {std::max(bound.max.x, corner.x), std::max(bound.max.y, corner.y)};
    }
  }
  return bound;
}

std::string ColorToHex(Color color) {
  // Clamping keeps a channel within two digits; 0.5 becomes 127.5, rounds to 128 and is written as
  // 80.
  const auto byte = [](float channel) { return std::lround(Clamp01(channel) * 255); };
  return fmt::format("{:02X}{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
}

Color HexToColor(std::string_view hex) {
  uint32_t rgb = 0;
  const char* end = hex.data() + std::min<size_t>(hex.size(), 6);
  // The end pointer shows whether all six characters were digits, so a leading "#" is refused.
  // What follows the sixth is not looked at.
  if (hex.size() < 6 || std::from_chars(hex.data(), end, rgb, 16).ptr != end) {
    throw std::invalid_argument(fmt::format("\"{}\" is no colour.", hex));
  }
  return Color::Hex(rgb);
}

Color GenerateGradientPoint(std::span<const Color> points, float time) {
  if (points.size() < 2) {
    LogError("At least two points are required");
    return Color::White();
  }
  const float place = Clamp01(time) * static_cast<float>(points.size() - 1);
  // With three points, time 0.75 gives place 1.5: half way between points 1 and 2. Time 1 gives
  // place 2, which is held at 1 so that `before + 1` still exists; the share is then 1, the last
  // colour.
  const size_t before = std::min(static_cast<size_t>(place), points.size() - 2);
  return Mix(points[before], points[before + 1], place - static_cast<float>(before));
}

std::vector<Color> GenerateGradientPoints(std::span<const Color> points, int step) {
  std::vector<Color> colors;
  for (int i = 0; i < step; ++i) {
    // The first colour is handled apart because a `step` of 1 would otherwise divide 0 by 0.
    const float time = i == 0 ? 0 : static_cast<float>(i) / static_cast<float>(step - 1);
    colors.push_back(GenerateGradientPoint(points, time));
  }
  return colors;
}

// Measures the diagonal: 1920 x 1200 pixels at 320 per inch are about 7.08 inches, so a tablet.
bool IsTablet(Vec2 screenPixels, float dotsPerInch) { return screenPixels.Length() / dotsPerInch >= 7; }

bool IsEmulator(std::string_view deviceModel, std::string_view deviceName) {
  const std::string model = StringUtils::ToLower(deviceModel);
  const bool isEmulatedModel = model.find("sdk") != model.npos || model.find("emulator") != model.npos;
  return isEmulatedModel && (deviceName == "unknown" || deviceName == "<unknown>");
}

void CopyToClipboard(const std::string& s) {
  if (SDL_SetClipboardText(s.c_str()) != 0) LogWarning("The text could not be copied: {}", SDL_GetError());
}

Vec2 GetCanvasWidthHeightAfterScale(Vec2 canvasRefResolution, Vec2 screenPixels) {
  const float screenAspect = screenPixels.x / screenPixels.y;
  const float aspect = canvasRefResolution.x / canvasRefResolution.y;
  // A reference of 1080 x 1920 on a screen of 1080 x 2400 has aspects 0.5625 and 0.45, so the
  // height becomes 1920 * 1.25 = 2400 and the width stays.
  if (aspect >= screenAspect) return {canvasRefResolution.x, canvasRefResolution.y * aspect / screenAspect};
  return {canvasRefResolution.x * screenAspect / aspect, canvasRefResolution.y};
}

std::string CreateUniqueId() {
  return fmt::format("{}_{}", DateUtils::CurrentUTCTimeToMillisecond(), Random::Default().Guid());
}

}  // namespace gems::EngineUtils
