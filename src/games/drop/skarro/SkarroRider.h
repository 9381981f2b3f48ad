#pragma once

#include "foundation/states/StateBy.h"
#include "platform/tween/Tween.h"

namespace gems {

// The hamster who goes up with the balloon. His node is his hands; it belongs to him alone.
class SkarroRider : public Component {
 public:
  enum class State : uint8_t { Waiting, Hanging, Floating };

  StateBy<bool> hasUmbrella;

  // On the podium, beside the balloon.
  void Wait();
  // He jumps up to the string and swings on it.
  void Grab();
  // The balloon is gone, but he has thought of that. `by` is how far there is room for it.
  void FloatDown(float by);

  void OnUpdate() override;

 private:
  void Enter(State state);

  State _state = State::Waiting;
  float _since = 0;
};

// The string ends in the parent's pivot.
SkarroRider& AddSkarroRider(Node& parent, float scale);
// On his way down, for other screens.
void BuildRiderWithUmbrella(Node& node);

}  // namespace gems
