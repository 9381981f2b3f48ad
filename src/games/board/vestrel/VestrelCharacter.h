#pragma once

#include "frame/characters/BaseCharacter.h"
#include "frame/characters/Hen.h"
#include "platform/sound/Audio.h"

namespace gems {

// The hen who runs to the temple, seen from behind.
class VestrelCharacter : public BaseCharacter {
 public:
  enum class CharacterState { Idle, Run, JumpLeft, JumpRight, Relieved, Happy, Lose };

  Ref<Hen> hen;

  void SetState(CharacterState state);
  // Lanes count from the middle one.
  void MoveToLane(int lane, Seconds duration);

  void OnDisable() override;

 private:
  void RunOnAfter(Seconds time);

  const AudioClip* _runSound = Audio::Get().Clip("FootstepsLoop");
};

void BuildRunningHen(Node& node, HenLook look);

}  // namespace gems
