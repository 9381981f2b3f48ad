#pragma once

#include "frame/characters/Hen.h"
#include "platform/tween/Sequence.h"

namespace gems {

// The hen with apron, goggles and a hammer, who stands at the anvil.
class Smith : public Component {
 public:
  static constexpr Seconds kImpact = 350ms, kSwing = 600ms;  // from the beginning of the swing

  Ref<Hen> hen;
  Ref<Node> hammer, goggles;

  void Rest();
  void Swing();
  void Nod();
  void Cheer();
  void Despair();

 private:
  // In degrees. A wing that is turned so rises, a hammer falls, and the whole smith leans forwards.
  struct Stance {
    float wing, hammer, lean;
  };
  static constexpr Stance kRest{.wing = 0, .hammer = 29, .lean = 0};

  Sequence Take(Stance stance, Seconds time, Ease ease);
  void Jump(float height, int times);

  friend Smith& AddSmith(Node& parent, Vec2 feet, float scale);
};
Smith& AddSmith(Node& parent, Vec2 feet, float scale);

// Lies on the anvil, hotter with each blow.
class ForgeSword : public Component {
 public:
  Ref<Image> blade;
  Ref<CanvasGroup> heat, glow;  // the light around it, and on it
  Ref<Node> flash;              // of a blow
  Ref<ParticleBurst> sparks, shards;

  void Renew(int risk);
  void Heat(int blows);
  void Break();
  // Rises from the anvil, for all to see.
  void Rise();

 private:
  void Show(int blows);

  int _risk = 0;
  float _anvil = 0;  // where it lies

  friend ForgeSword& AddForgeSword(Node& parent, const Place& place);
};
ForgeSword& AddForgeSword(Node& parent, const Place& place);

}  // namespace gems
