#pragma once

#include "games/specialty/zanteo/Rider.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Panel.h"

namespace gems {

class Kart : public Rider {
 public:
  Ref<Node> body;
  Ref<CanvasGroup> trail;   // its light, drawn out behind it
  Ref<CanvasGroup> lights;  // only the leader's: they show where the front is
  Ref<Panel> exhaust;       // among them
  Ref<Node> gem;            // on the bonnet, where the player has backed the kart

  void Stand() override;
  void Eager(Seconds time) override;
  void SetAnimation(bool isRunning) override;
  void SetLeading(bool isLeading) override;
  void SetBacked(bool isBacked) override;
};

Rider& AddKart(Node& track, int rider);

}  // namespace gems
