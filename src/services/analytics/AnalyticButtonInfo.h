#pragma once

#include <string>

#include "platform/objects/Component.h"

namespace gems {

// Reports every press of the button on its node.
class AnalyticButtonInfo : public Component {
 public:
  std::string buttonPlace = "main_lobby";
  std::string buttonType;  // such as "store"

  void OnCreate() override;
  void RegisterToAnalytics();
};

}  // namespace gems
