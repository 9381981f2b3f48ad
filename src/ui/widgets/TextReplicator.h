#pragma once

#include "platform/canvas/Text.h"

namespace gems {

// Says the same as another text, for example as its shadow.
class TextReplicator : public Component {
 public:
  Ref<Text> guide;

  void OnEnable() override;
  void OnLateUpdate() override;
};

}  // namespace gems
