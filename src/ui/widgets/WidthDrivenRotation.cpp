/*
 * Turns the width of one node into a share from 0 to 1, which sets another node's angle and, if
 * there is a text, its size. Nothing follows the width by itself: Apply has to be called.
 */
#include "ui/widgets/WidthDrivenRotation.h"

#include "platform/base/Log.h"

namespace gems {
namespace {

// The same turn as degrees about the three axes.
Vec3 TurnAbout(Vec3 axis, float degrees) {
  const float length = axis.Length();
  if (length <= 1e-5f) return {};
  const Vec3 a = axis * (1 / length);
  // The sums are entries of the rotation matrix, read back as angles; the clamp keeps rounding
  // errors out of asin, which would give NaN.
  const float s = std::sin(degrees * kDegToRad), c = std::cos(degrees * kDegToRad), k = 1 - c;
  return Vec3{std::asin(std::clamp(a.x * s - a.y * a.z * k, -1.0f, 1.0f)),
              std::atan2(a.x * a.z * k + a.y * s, a.z * a.z * k + c),
              std::atan2(a.x * a.y * k + a.z * s, a.y * a.y * k + c)} *
         kRadToDeg;
}

}  // namespace

void WidthDrivenRotation::Apply() {
  if (!referenceRect) return LogError("WidthDrivenRotation on {} has no referenceRect", node().name);
  if (!targetRect) return LogError("WidthDrivenRotation on {} has no targetRect", node().name);

  const float range = widthAtMax - widthAtMin;
  // By default a width of 500 gives 0.5, so 45 degrees and size 25. Equal limits count as narrow.
  const float width = range == 0 ? 0 : Clamp01((referenceRect->Width() - widthAtMin) / range);
  const float share = Clamp01(response.At(inverse ? 1 - width : width));

  const float angle = Lerp(angleAtMinWidth, angleAtMaxWidth, share);
  const bool isFlat = rotationAxis.x == 0 && rotationAxis.y == 0 && rotationAxis.z != 0;
  const Vec3 now = targetRect->rotation();
  // About z alone the other two angles stay; otherwise all three are replaced.
  targetRect->SetRotation(isFlat ? Vec3{now.x, now.y, angle} : TurnAbout(rotationAxis, angle));

  if (!sizedText) return;
  const float size = Lerp(static_cast<float>(minFontSize), static_cast<float>(maxFontSize), share);
  sizedText->style.size = std::nearbyint(size);
}

}  // namespace gems
