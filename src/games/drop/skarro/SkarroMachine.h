#pragma once

#include "games/drop/climb/ClimbMachine.h"
#include "games/drop/skarro/SkarroBalloon.h"

namespace gems {

// A balloon that is filled while the multiplier climbs, and rises until the player collects or it bursts.
class SkarroMachine : public ClimbMachine {
 public:
  Ref<SkarroBalloon> balloon;
  Ref<Node> balloonRoot;  // rises and shrinks
  Ref<Node> baseRect;     // what it stands on, which sinks out of sight
  Ref<Text> boardMultiplierText;
  // How much of the longest climb is over.
  Ref<Node> progressBar, progressFill, progressIndicator;
  std::vector<Ref<Node>> clouds;

  float riseDistance = 700;             // in the longest climb
  float backgroundTravelFactor = 180;   // by so much the ground sinks in a second
  Seconds baseWidthTweenDuration = 2s;  // in which the ground narrows to its width
  float balloonTargetScale = 0.7f;      // to which the balloon shrinks at first, while it goes that far up
  float balloonDownwardOffset = -50;
  Seconds balloonScaleTweenDuration = 2s;
  // At first it is filled quickly, up to this share.
  float fastInflateThreshold = 0.2f;
  Seconds fastInflateDuration = 3s;

  // For a board that goes up to that.
  void Setup(float maxMultiplier);
  // Ends with the burst, or when the player has collected. The last moment stays to be seen until ResetRound.
  Task<> Rise(FlightConfig flight);
  void ResetRound();

  float GetInflationProgress(Seconds elapsed) const;
  // As everything is so long after the start.
  void UpdateVisuals(Seconds elapsed);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { StopHissing(); }

 private:
  void StopHissing();
  void OnPhaseColorUpdate(Color color, float progress);

  Vec2 _balloonStart, _baseStart;
  std::vector<float> _cloudStarts;
};

}  // namespace gems
