#pragma once

#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"

namespace gems {

// A quiet place where an advert would be: a light that breathes, and how long it takes. It comes and goes by
// itself over everything else on the screen.
class AdvertScreen : public Component {
 public:
  Ref<Text> countdown, promise;
  Ref<Panel> light;

  static void Open();

  void OnUpdate() override;
  void OnCloseClicked();
};

// The strip at the foot of the screen.
class AdvertBanner : public Component {
 public:
  static constexpr float kHeight = 150, kExpandedHeight = 560;

  Ref<Node> strip;

  static void Open();

  void OnUpdate() override;
  void OnTapped();
};

}  // namespace gems
