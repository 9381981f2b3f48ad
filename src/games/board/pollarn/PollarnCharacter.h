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
  Ref<CanvasGroup> ground;  // her shadow, and the light in which she stands
  // Only then does a touch do her any harm.
  bool isInDanger = false;
  // She looks alarmed for a moment wherever she lands.
  bool isTimid = false;

  void SetState(CharacterState state);
  void MoveTo(float height, Seconds time);
  // Wherever she was flung to.
  void StandUp();
  void MakeSound();
  // Once for each danger.
  void TriggerDeath();

  void OnTriggerEnter(const Touching&) override { TriggerDeath(); }

 private:
  void LookAround();
  void StandAgainAfter(Seconds time, Hen::Pose pose);
};

void BuildPollarnHen(Node& node, HenLook look);
// Looks left, at what may come.
void BuildQuellanHen(Node& node, HenLook look);

}  // namespace gems
