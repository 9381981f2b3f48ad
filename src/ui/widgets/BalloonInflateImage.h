#pragma once

#include <optional>

#include "platform/canvas/Image.h"

namespace gems {

// A balloon that grows taller first, then wider, and stands on its lower end all the time.
class BalloonInflateImage : public Component {
 public:
  Ref<Image> targetImage;
  Ref<Node> targetRect;
  Vec2 minScale{0.82f, 0.9f}, maxScale{1.05f, 1.16f};

  // From 0 to 1.
  void SetInflation(float amount);
  void SetColor(Color color) { targetImage->color = color; }
  void ResetVisuals() { SetInflation(0); }

  void OnEnable() override;

 private:
  struct Pose {
    Vec2 scale, anchoredPosition;
  };
  // Stands from now on where it stands at the moment.
  void Settle();
  // Not so when somebody else has moved it meanwhile.
  bool IsWhereItWasPut() const;
  float LiftFor(float scaleY) const;

  float _inflateAmount = 1;
  Vec2 _collapsedPosition;
  std::optional<Pose> _applied;
};

}  // namespace gems
