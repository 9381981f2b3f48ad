#pragma once

#include "frame/features/HistoryStrip.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// What the board pays after so many gems.
class HitItem : public Component {
 public:
  Ref<Text> hitCountText, multiplierText;
  Ref<Panel> passed, achieved;  // over its plain body
  Ref<Image> arrow;             // to the next one

  void Setup(int hit, float multiplier);
  void MarkAchieved();
  void MarkSkipped();
  void ResetItem();

 private:
  void Light(float passedAlpha, float achievedAlpha);
};

// The way up: each gem leads to the next multiplier.
class HitController : public HistoryStrip<HitItem> {
 public:
  Ref<Panel> fadeBefore, fadeAfter;  // where the row goes on

  // The first is that after one gem; there is no item where it is 0.
  void CreateItems(const std::vector<float>& multipliers);

  void OnRectChanged() override { FitItems(); }
  void OnLateUpdate() override;

 private:
  void FitItems();
};

// Across the whole screen, below its top bar.
HitController& AddHits(Node& screen);

}  // namespace gems
