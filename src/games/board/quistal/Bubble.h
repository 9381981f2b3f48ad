#pragma once

#include "games/board/quistal/BubbleModel.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"
#include "platform/tween/Tween.h"

namespace gems {

enum class BubbleState {
  Active,
  Popped,
  Escaped,
  Paused,    // keeps its way and the rest of its life
  Inactive,  // in the pool
};

// Rises through the water and says what it would pay. It bounces off the sides, and is gone at the top or when
// it has become too old.
class Bubble : public Component {
 public:
  static constexpr float kSize = 208;
  static constexpr Seconds kLifeTime = 120s;

  Ref<Button> button;
  Ref<CanvasGroup> canvasGroup;
  Ref<Text> multiplierText;
  Ref<Image> bubbleImage, gemImage;
  Ref<Node> body;   // breathes, wobbles and pops
  Ref<Node> light;  // around the dearest ones
  Ref<Image> ring;  // these three show that it pops
  Ref<Panel> flash;
  Ref<ParticleBurst> drops;

  Delegate<Bubble&> Clicked, Escaped;

  void Setup(const BubblePopModel& kind, const BubblePhaseModel& phase, int phaseIndex, Vec2 at, float scale);
  void SetState(BubbleState state);
  void SetInteractionEnabled(bool isEnabled);
  void ReleaseToPool();
  // To the side or up and down, but not out of the water. It goes on to that side, as from a wall.
  void Push(Vec2 by);

  // `onReleased` comes when it can't be seen any more.
  void PopAndRelease(OwnedCall onReleased);
  void PlayWobble();
  // For a moment it says what was paid for nothing.
  void ShowLoss(int64_t bet);
  void EscapeAndRelease();

  bool IsActive() const { return _state == BubbleState::Active; }
  const BubblePopModel& kind() const { return *_kind; }
  const BubblePhaseModel& phase() const { return *_phase; }
  int phaseIndex() const { return _phaseIndex; }
  bool IsPrecious() const { return _phaseIndex >= 2; }  // of those that hardly ever pop
  float Radius() const { return kSize / 2 * node().scale().x; }

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnTapped() { Clicked(*this); }
  void ShowMultiplier();
  void ShowTreasure();
  void Rise(Seconds time);
  void Breathe();

  const BubblePopModel* _kind = nullptr;
  const BubblePhaseModel* _phase = nullptr;
  int _phaseIndex = -1;
  BubbleState _state = BubbleState::Inactive;
  Vec2 _velocity;
  float _lift = 0;  // what brings it up from below the water; dies away
  Seconds _age{};
  Tween _saysLoss;
};

void BuildBubble(Node& node);

}  // namespace gems
