#pragma once

#include <memory>
#include <string>

#include "games/specialty/scratch/mask/ScratchCardGrid.h"
#include "platform/canvas/RawImage.h"
#include "platform/canvas/Touch.h"
#include "platform/objects/Delegate.h"
#include "platform/objects/Node.h"

namespace gems {

// A surface that fingers rub off, as many at once as there are. It knows nothing of what lies under it.
class ScratchCardMaskUI : public Component, public ITouchPress {
 public:
  std::string picture;                // resource path of an SVG, of which the upper part is seen
  std::vector<Ref<RawImage>> images;  // show what is left of it
  Ref<Node> surroundings = node();    // a finger may come from there
  Vec2 brushScale{0.25f, 0.25f};      // a share of the height
  int gridScale = 2;
  bool inputEnabled = true;

  Delegate<> PointerDown;
  Delegate<> RevealProgressChanged;
  Delegate<Vec2> onRubbed;  // something came off there, in canvas units

  // From one point to the other, in canvas units; also for whoever rubs without a finger.
  void Rub(Vec2 from, Vec2 to);
  // As new, and with a grid for the present size.
  void Restore();

  const ScratchCardGrid& Grid() const { return _grid; }
  float GetRevealProgress() const { return _grid.GetVisitedPercent(); }

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch&) override {}
  void OnEnable() override;

 private:
  void OnFingerMoved(const Touch& touch);

  ScratchCardGrid _grid;
  Pixels _unscratched;
  std::shared_ptr<PixelTexture> _texture;
};

}  // namespace gems
