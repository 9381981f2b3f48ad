#pragma once

#include "platform/canvas/Image.h"

namespace gems {

// Moves the pattern of a tiled image, such as a road under somebody who runs.
class UVScrollController : public Component {
 public:
  Ref<Image> image;
  Vec2 speed{0, -0.35f};  // in tiles a second; y points up

  void PlayScroll() { _scrolls = true; }
  void StopScroll() { _scrolls = false; }

  void OnUpdate() override;

 private:
  bool _scrolls = true;
};

}  // namespace gems
