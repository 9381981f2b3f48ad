#pragma once

#include "platform/objects/Component.h"

namespace gems {

// When its rectangle gets another size, the target is scaled to the largest size that fits into it.
class ScalerByRectChange : public Component {
 public:
  Ref<Node> targetScaleRect;

  void OnRectChanged() override;

 private:
  // As the template shows it, which is how it stays until there is a change.
  Vec2 _initialTargetSize;
};

}  // namespace gems
