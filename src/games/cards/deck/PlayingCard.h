#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"
#include "platform/tasks/Task.h"
#include "platform/tween/Tween.h"

namespace gems {

// Shows one thing about a card, such as its face.
class BaseCardView : public Component {
 public:
  virtual void Setup(int card) = 0;
};

// A card on the table. Places that it goes to are nodes beside it, of its own size and scaled.
class PlayingCard : public Component {
 public:
  static constexpr Vec2 kSize{220, 308};
  static constexpr Seconds kFlight = 0.3s;

  std::vector<Ref<BaseCardView>> cardViews;
  Ref<CanvasGroup> group;
  Ref<Graphic> shade;  // darkens the card; a faded one would let those behind it shine through

  int Id() const { return _id; }
  PlayingCard& Setup(int card);
  Task<> Bring(Ref<Node> place, Ease ease);
  // Another card covers it. The shadows of many on one spot would add up to black.
  void Hide() { group->alpha = 0; }

 private:
  int _id = 0;
};

}  // namespace gems
