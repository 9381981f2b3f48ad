#pragma once

#include "platform/tween/Tween.h"

namespace gems {

// Won gems that circle above the hen, until the player has them before him.
class GemRing : public Component {
 public:
  std::vector<Ref<Node>> gems;

  // They rise out of her, one after the other.
  void ShowAt(Vec2 hen);
  void Hide();

  void OnUpdate() override;

 private:
  Seconds _shownFor{};
};

GemRing& AddGemRing(Node& parent);

}  // namespace gems
