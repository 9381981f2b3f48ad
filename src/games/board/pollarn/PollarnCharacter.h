#pragma once

#include "frame/characters/BaseCharacter.h"
#include "frame/characters/Hen.h"
#include "platform/contacts/Colliders.h"

namespace gems {

// The hen who crosses the road. Her node is the middle of the lane on which she stands.
class PollarnCharacter : public BaseCharacter, public ITriggerListener {
 public:
  enum class CharacterState { Happy, Lose, Jump };

  Ref<Hen> hen;
  // Only then does a touch do her any harm.
  bool isInDanger = false;

  void SetState(CharacterState state);
  void MoveTo(float height, Seconds time);
  void MakeSound();
  // Once for each danger.
  void TriggerDeath();

  void OnTriggerEnter(const Touching&) override { TriggerDeath(); }
};

void BuildCrossingHen(Node& node, HenLook look);

}  // namespace gems
