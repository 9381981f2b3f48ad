#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

// One floor of the tower. It hangs dark on the crane, and has its lights on once it stands.
class GlendorFloor : public Component {
 public:
  static constexpr Vec2 kSize{260, 180};

  Ref<Image> blockImage, litImage;
  Ref<CanvasGroup> whole, lights;
  Ref<ParticleBurst> dust;

  // Dark, and with another face; it opens on the hook.
  void Renew();
  // Ends when it arrives.
  Task<> Fall(Vec2 to);
  void Land();
  // Off the edge of the tower, to the side on which it came down.
  Task<> SlideOff();
  void Flicker();
  void SwitchLights(bool areOn, Seconds after);
  // With its whole tower, when the next one begins.
  void Leave();
};

void BuildGlendorFloor(Node& node);

}  // namespace gems
