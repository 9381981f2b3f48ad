/*
 * Turns a count and settings into slots with a position, a rotation and a scale. Calculate picks
 * scale and spacing for the count, splits the items into rows and sets each row out around x = 0,
 * while CalculateSlot bends it. At the end all slots are moved together, so that their common
 * bounds are centred.
 */
#include "ui/widgets/ArcLayout.h"

namespace gems {
namespace {

constexpr float kCurvatureEpsilon = 1e-5f;

// Closer together when the row would be too wide.
float ResolveSpacing(int count, float spacing, float maxWidth) {
  const float gaps = static_cast<float>(count - 1);
  // Nine items at 90 need 8 * 90 = 720; with a maxWidth of 600 they stand 75 apart. A single item
  // has no gap to divide by.
  return gaps > 0 && maxWidth > 0 && gaps * spacing > maxWidth ? maxWidth / gaps : spacing;
}

ArcSlot CalculateSlot(Vec2 at, float scale, float curvature) {
  if (std::abs(curvature) < kCurvatureEpsilon) return {at, 0, scale};
  // The flat x is taken as a length along the arc, so neighbours keep their distance on it when
  // the row bends.
  const float radius = 1 / curvature, angle = at.x / radius;
  return {{radius * std::sin(angle), at.y + radius * (std::cos(angle) - 1)}, -angle * kRadToDeg, scale};
}

Rect BoundsOf(const ArcSlot& slot, Vec2 itemSize) {
  const Vec2 half = itemSize * slot.Scale / 2;
  const float sin = std::abs(std::sin(slot.RotationZ * kDegToRad));
  const float cos = std::abs(std::cos(slot.RotationZ * kDegToRad));
  const Vec2 reach{cos * half.x + sin * half.y, sin * half.x + cos * half.y};
  return {slot.Position - reach, slot.Position + reach};
}

// Moves all slots so that their bounds lie around the origin, and returns the size of these.
Vec2 CenterSlots(std::vector<ArcSlot>& slots, Vec2 itemSize) {
  Rect all = BoundsOf(slots.front(), itemSize);
  for (const ArcSlot& slot : slots) {
    const Rect bounds = BoundsOf(slot, itemSize);
    all = {{std::min(all.min.x, bounds.min.x), std::min(all.min.y, bounds.min.y)},
           {std::max(all.max.x, bounds.max.x), std::max(all.max.y, bounds.max.y)}};
  }
  for (ArcSlot& slot : slots) slot.Position -= all.center();
  return all.size();
}

}  // namespace

float ArcLayoutSettings::CountT(int itemCount) const {
  if (!adaptToCount) return 0;
  if (adaptMinCount >= adaptMaxCount) return itemCount < adaptMaxCount ? 0 : 1;
  // From 2 to 5, three items give 1/3, so a spacing that goes from 90 to 60 becomes 80.
  return Clamp01(static_cast<float>(itemCount - adaptMinCount) /
                 static_cast<float>(adaptMaxCount - adaptMinCount));
}
float ArcLayoutSettings::EvaluateScale(int itemCount) const {
  return Lerp(itemScale, itemScaleAtMaxCount, CountT(itemCount));
}
float ArcLayoutSettings::EvaluateSpacing(int itemCount) const {
  return Lerp(spacing, spacingAtMaxCount, CountT(itemCount));
}

ArcLayout ArcLayout::Calculate(int count, const ArcLayoutSettings& settings) {
  ArcLayout layout;
  // CenterSlots reads the first slot, so there must be one.
  if (count <= 0) return layout;
  const float scale = settings.EvaluateScale(count), spacing = settings.EvaluateSpacing(count) * scale;
  const int perRow = settings.maxItemsPerRow > 0 ? settings.maxItemsPerRow : count;
  for (int first = 0; first < count; first += perRow) {
    const int inRow = std::min(perRow, count - first);
    const float step = ResolveSpacing(inRow, spacing, settings.maxWidth);
    const float y = -settings.rowSpacing * static_cast<float>(first / perRow);
    for (int i = 0; i < inRow; ++i) {
      // Four items stand at -1.5, -0.5, 0.5 and 1.5 steps; a shorter last row is centred too.
      const float fromMiddle = static_cast<float>(i) - static_cast<float>(inRow - 1) / 2;
      layout.slots.push_back(CalculateSlot({step * fromMiddle, y}, scale, settings.curvature));
    }
  }
  layout.occupiedSize = CenterSlots(layout.slots, settings.itemSize);
  return layout;
}

}  // namespace gems
