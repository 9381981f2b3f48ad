#pragma once

#include <vector>

#include "platform/base/Math.h"

namespace gems {

struct ArcLayoutSettings {
  Vec2 itemSize{120, 180};
  float curvature = 0;     // 1 / radius; above 0 the outer items drop and lean outwards
  float maxWidth = 600;    // between the outer centres of a row; 0 is unlimited
  int maxItemsPerRow = 0;  // 0 puts all into one row
  float rowSpacing = 60;   // downwards
  float spacing = 90;      // between neighbouring centres, before scaling
  float itemScale = 1;

  // With more items than the first count they move together and shrink, up to the second.
  bool adaptToCount = false;
  int adaptMinCount = 2, adaptMaxCount = 5;
  float spacingAtMaxCount = 60;
  float itemScaleAtMaxCount = 0.85f;

  float EvaluateScale(int itemCount) const;
  float EvaluateSpacing(int itemCount) const;

 private:
  float CountT(int itemCount) const;
};

struct ArcSlot {
  Vec2 Position;
  float RotationZ = 0;  // degrees
  float Scale = 1;
};

// Where a number of equal items lie, such as the cards of a hand: in centred rows that are bent along an arc.
// All of it together lies around the origin.
struct ArcLayout {
  std::vector<ArcSlot> slots;
  Vec2 occupiedSize;

  static ArcLayout Calculate(int count, const ArcLayoutSettings& settings);
};

}  // namespace gems
