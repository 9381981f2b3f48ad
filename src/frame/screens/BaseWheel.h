#pragma once

#include "ui/menus/TabController.h"

namespace gems {

// A fortune wheel as its screen knows it: one tab, which says when it turns.
class BaseWheel : public BaseTab {
 public:
  enum class WheelType { Free, Special };

  Delegate<> OnSpinStart;
  Delegate<WheelType> SpinComplete;  // the slice is known, and not yet paid
  Delegate<> OnUnavailable;          // the app store doesn't sell its spins

  virtual WheelType TWheel() const = 0;
  // It will be seen soon: whatever takes a while to make is made now.
  virtual void Prepare() {}
};

}  // namespace gems
