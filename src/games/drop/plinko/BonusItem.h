#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/timer/Timer.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Touch.h"
#include "platform/contacts/Colliders.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

class BonusBar;

// A present in a gap between the pegs. The first chip that touches it sends it to the bonus bar; left alone,
// it vanishes after a while.
class BonusItem : public TarvoBehaviour, public ITriggerListener {
 public:
  Ref<BoxCollider> body;
  Ref<Image> icon;
  Ref<CanvasGroup> group;
  Ref<VFXSpawner> effects;
  Ref<Node> attractor;

  void Setup(Vec2 at, float size, int64_t lifeSpanMs);
  // Not any more once it vanishes.
  bool CanBeCollected() const { return body->enabled(); }
  int64_t RemainingLifeSpan() const { return static_cast<int64_t>(_life.CurrentTime()); }
  // Its node is switched off at the end.
  void Hide();

  void OnTriggerEnter(const Touching& touching) override;
  void OnDisable() override;

 private:
  void Reveal();
  void Float();
  void StopMoving();

  Timer _life{0, 0, {}, {*this, &BonusItem::Hide}};
  Tween _motion;
};

// Flies to the bar.
void BuildBonusItem(Node& node, const Ref<BonusBar>& bar);

}  // namespace gems
