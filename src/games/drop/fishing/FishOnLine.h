#pragma once

#include "games/drop/fishing/FisherCharacter.h"
#include "platform/canvas/ParticleBurst.h"

namespace gems {

// From the rod to the fish, with rings where it meets the water.
class FishingLine : public Graphic {
 public:
  Ref<FishingRod> rod;
  Ref<Node> mouth;
  float length = 0;  // as a share of that way

  FishingLine() { touchable = false; }
  void Draw(Painter& painter, const Rect&) override;
  float Reach() const override { return kAnywhere; }
};

// The fish below the boat. Its node is the mouth, counted from the middle of the water line.
class FishOnLine : public Component {
 public:
  static constexpr int kLooks = 3;  // the more risk, the larger

  StateBy<int> looks;
  Ref<FishingLine> line;
  Ref<ParticleBurst> bubbles;
  Ref<Node> sheet;  // above which it swims, wherever that is

  // The line flies out and sinks down to it.
  void Lure(Seconds after, Seconds time);
  void Bite();
  // Half of the way is over after a fifth of the time: most fish get away early.
  void SetReelProgress(float progress);
  void Escape();
  void Tint(Color color);

  void OnUpdate() override;

 private:
  float RestingY() const;

  bool _isOnLine = false;
  float _held = 0;  // from 0, when it swims, to 1, when it hangs on the line
  float _dive = 0;
};

// Lies in the boat until the round is over, while the one on the line shows how far it would have gone.
class CaughtFish : public Component {
 public:
  StateBy<int> looks;
  Ref<CanvasGroup> group;

  // Out of the water, from where the other one is.
  void Leap(const FishOnLine& fish);
  void Leave() { Tween::Fade(group, 0, 0.2s); }
};

FishOnLine& AddFish(Node& surface);
CaughtFish& AddCaughtFish(Node& hold);

}  // namespace gems
