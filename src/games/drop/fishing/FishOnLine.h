#pragma once

#include "games/drop/fishing/FisherCharacter.h"

namespace gems {

// The fish below the boat, and the line from its mouth to the rod. Its node is the mouth, counted from the middle of
// the water line.
class FishOnLine : public Component {
 public:
  static constexpr int kLooks = 3;  // the more risk, the larger

  StateBy<int> looks;
  Ref<Graphic> line;

  void SetRod(FishingRod& rod);
  void Bite();
  // Half of the way is over after a fifth of the time: most fish get away early.
  void SetReelProgress(float progress);
  void Escape();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  bool _isOnLine = false;
};

FishOnLine& AddFish(Node& surface);

}  // namespace gems
