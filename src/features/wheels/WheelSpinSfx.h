#pragma once

#include "platform/objects/Node.h"
#include "platform/sound/Audio.h"
#include "platform/tasks/Task.h"

namespace gems {

// The ratchet of a turning wheel: clicks that slow down with it, and each knocks the pin.
class WheelSpinSfx : public Component {
 public:
  const AudioClip* click = nullptr;
  Ref<Node> pin;
  Seconds startInterval = 0.04s, endInterval = 0.3s;
  float minPitch = 0.96f, maxPitch = 1.04f;

  Task<> PlayAsync(Seconds duration, CancellationToken token = {});
};

}  // namespace gems
