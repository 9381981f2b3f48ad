#pragma once

#include "foundation/states/StateBy.h"
#include "games/specialty/scratch/SwipeCard.h"
#include "platform/tween/Tween.h"

namespace gems {

// Looks over the edge of the card, holds on to it, and feels with the player.
class ScratchCat : public Component {
 public:
  enum class Face { Calm, Glad, Hurt };

  Ref<SwipeCard> card;  // it lets go as soon as this is moved, and hides until it lies there again
  Ref<Node> head, ears;
  std::vector<Ref<Node>> eyes, pupils, paws;
  StateBy<Face> faces;

  // Follows something with its eyes; canvas units.
  void Watch(Vec2 at);
  void HoldBreath();
  void Rejoice();
  void Grieve();

  void OnUpdate() override;

 private:
  bool IsCardInPlace() const;
  void Come();
  void Duck();

  bool _isThere = false;
};

}  // namespace gems
