#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/sound/Audio.h"

namespace gems {

// The stone with the numbers. Thrown, it tumbles like something heavy: each hop is lower, shorter and slower
// than the last one. The number on it always stands upright.
class DiceStone : public Component {
 public:
  static constexpr Color kSunk = Color::Hex(0x8C96B8);  // its light after a loss

  Ref<Node> flying;  // the stone and its number
  Ref<Image> stone;  // turns
  Ref<Image> won;    // covers it after a win
  Ref<Panel> shadow;
  const AudioClip* landSound = nullptr;

  // It lies still when that time is over, but for a last rocking.
  void Tumble(Seconds time);
  void ShowWin();
  void ShowLoss();

  void OnCreate() override { Pose(1); }

 private:
  void Pose(float share);
  void Land(float force);

  size_t _hop = 0;
};

}  // namespace gems
