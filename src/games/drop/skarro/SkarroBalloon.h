#pragma once

#include "games/drop/skarro/SkarroRider.h"
#include "platform/canvas/ParticleBurst.h"
#include "ui/widgets/BalloonInflateImage.h"

namespace gems {

// The balloon with its face, which grows more worried the fuller it is, and the rider on its string. The node
// is the knot.
class SkarroBalloon : public Component {
 public:
  enum class Face : uint8_t { Calm, Full, Afraid };

  Ref<BalloonInflateImage> balloonVisual;
  Ref<Node> body;    // balloon and string
  Ref<Node> figure;  // the balloon alone
  StateBy<Face> faces;
  Ref<ParticleBurst> scraps;
  Ref<SkarroRider> rider;
  Ref<Node> grip;  // where he holds on

  // Empty, with the rider beside it.
  void Reset();
  void SetColor(Color color);
  // From 0 to 1.
  void SetInflation(float amount);
  // How far it has risen. Near the ground the rider holds on to the knot, and lets himself down later.
  void SetRoomBelow(float height);
  // It has been collected in time, and lets out air.
  void Relax();
  void Burst();

 private:
  float _roomBelow = 0;
};

SkarroBalloon& AddSkarroBalloon(Node& parent, const Place& knot);

}  // namespace gems
