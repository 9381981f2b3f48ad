#pragma once

#include "games/board/cells/Cell.h"
#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// A cup has its moods, but they never tell what lies under it.
class Cup : public BaseCellAnimator {
 public:
  enum class Face { Idle, Innocent, Happy, Laugh, Shut };

  Ref<Node> figure;  // stands on its rim
  Ref<Image> face, ball;
  Ref<CanvasGroup> ring;       // on the table, around a cup that can be picked
  Ref<CanvasGroup> ballLight;  // around what the player was looking for
  std::vector<Ref<Node>> sparks;

  // Hangs over what may lie under it, as it does before a round.
  void Raise();
  void SetPickable(bool isPickable);
  void Show(Face face);
  // For a moment, while nobody does anything.
  void GlanceAround();
  // A part of the way to another place: past the others in front of them, or behind.
  void Pass(Vec2 at, float nearness, float lean);
  // Off the table, until the next round.
  Task<> Leave();
  bool hasLeft() const { return _hasLeft; }

  Task<> PlayAnimation(const Cell& cell, Cell::State state) override;
  void ResetAnimator() override;

 private:
  Task<> Close();
  Task<> ShowBall();
  Task<> ShowNothing();
  Task<> ShowRest(bool hasBall);

  Face _face = Face::Idle;
  bool _hasLeft = false;
};

Cup& CupOf(const Cell& cell);

// A closed one for pictures, as large as its place.
Node& AddCupPicture(Node& parent, const Place& place, Cup::Face face);

constexpr Vec2 kCupSize{264, 302};
void BuildCup(Node& node);

}  // namespace gems
