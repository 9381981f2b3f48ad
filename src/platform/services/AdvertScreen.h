#pragma once

#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// A quiet place where an advert would be: a lantern in the dark, and how long it still takes. It comes and
// goes by itself, over everything else on the screen.
class AdvertScreen : public Component {
 public:
  Ref<Node> lantern;
  Ref<Panel> light;
  Ref<Text> countdown;

  static void Open();

  void OnUpdate() override;
};

// The strip at the foot of the screen, as long as there is a banner to show.
class AdvertBanner : public Component {
 public:
  Ref<Node> strip;
  Ref<Text> words;

  static void Open();

  void OnUpdate() override;
};

}  // namespace gems
