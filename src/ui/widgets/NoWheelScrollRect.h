#pragma once

#include "platform/controls/ScrollView.h"

namespace gems {

// A mouse wheel does not move it.
class NoWheelScrollRect : public ScrollView {
 public:
  void OnWheel(const Touch& /*touch*/, Vec2 /*steps*/) override {}
};

}  // namespace gems
