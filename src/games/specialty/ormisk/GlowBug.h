#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/RectMask.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// The bug that flies on the tip of the price line, under a plate with its value. It glows as long as the
// price is not below the stake. Both stay inside the parent's rectangle: a line that begins outside first has
// to reach the bug.
class GlowBug : public Component {
 public:
  Ref<Node> figure, flight,
      body;  // all of it, in there what loops and sinks, in there what tilts with the line
  Ref<Node> wings[2];
  Ref<Node> beam;  // from the tip of the line down, in a round
  Ref<CanvasGroup> visibility;
  Ref<CanvasGroup> glow;          // everything that shines
  Ref<CanvasGroup> bright, dull;  // the bug above the stake and below it
  Ref<Node> plate;
  Ref<Panel> warmPlate, tail;
  Ref<Text> value;
  Ref<ParticleBurst> sparks, embers;  // of a take, and of its light on the way
  Ref<ParticleBurst> splash;
  Ref<Node> pond;       // its upper edge is the surface
  Ref<RectMask> above;  // what is below the surface isn't seen

  // Before the round.
  void Wait();
  void Fly();
  // Where the line is now, in world units, and how steep.
  void MoveTo(Vec2 world, float percent, float slope);

  // The player has taken it. A loop, and sparks.
  Task<> Celebrate();
  // Nobody has taken it. The light goes out, and it falls into the pond.
  Task<> Sink();
  // Out of the way of the result, and back.
  void Leave() { Tween::Fade(visibility, 0, kTurn); }
  void Return() { Tween::Fade(visibility, 1, kTurn); }

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  static constexpr Seconds kTurn = 0.18s;  // from one side of the stake to the other, too

  void Show(bool isPositive);

  bool _isFlying = false;
  bool _isPositive = true;
  float _tilt = 0, _wantedTilt = 0;
  Seconds _untilEmber{};
};

GlowBug& AddGlowBug(Node& parent, Ref<Node> pond);

}  // namespace gems
