#pragma once

#include "games/specialty/twist/TwistModel.h"
#include "platform/canvas/Image.h"
#include "platform/sound/Audio.h"
#include "platform/tween/Tween.h"

namespace gems {

// One element on the reel.
class TwistItem : public Component {
 public:
  Ref<Image> image;
  ElementType elementType{};

  void Show(ElementType element);
  void AnimateResult();
};

// The reel in the porthole. It runs downwards, ever more slowly, and stops with an element in its middle.
class Twister : public Component {
 public:
  static constexpr float kCellHeight = 134;
  static constexpr Seconds kSpin = 1.25s, kAppear = 0.4s;

  std::vector<Ref<TwistItem>> cells;  // from top to bottom
  const AudioClip *spinSound = nullptr, *stopSound = nullptr;

  Task<> SpinToAsync(ElementType target);
  TwistItem& MiddleItem() const { return *cells[cells.size() / 2]; }

  void OnCreate() override;

 private:
  void ShowAt(float steps);

  std::vector<ElementType> _plan;  // what passes, the last ones first
  int _shownSteps = -1;
};

Twister& AddTwister(Node& parent);

}  // namespace gems
