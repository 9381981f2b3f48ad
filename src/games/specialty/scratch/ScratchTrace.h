#pragma once

#include "games/specialty/scratch/mask/ScratchCardMaskUI.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/sound/Audio.h"
#include "platform/tasks/Task.h"

namespace gems {

// What a finger leaves while foil comes off under it: crumbs, a noise, and the light from below.
class ScratchTrace : public Component {
 public:
  static constexpr Seconds IdleThreshold = 0.1s;

  Ref<ScratchCardMaskUI> mask;
  Ref<ParticleBurst> crumbs;
  Ref<Graphic> light;
  const AudioClip* scratchSound = nullptr;
  Seconds offsetBetweenSoundCycles{};

  bool IsScratching() const;

  void OnCreate() override;

 private:
  void OnRubbed(Vec2 at);
  Task<> MakeNoise();

  double _rubbedAt = -1, _nextCrumbAt = 0;  // game time
  bool _isHeard = false;
};

}  // namespace gems
