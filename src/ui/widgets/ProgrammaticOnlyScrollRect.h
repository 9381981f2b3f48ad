#pragma once

#include "ui/widgets/NoWheelScrollRect.h"

namespace gems {

// Only code moves it; drags are left to what it lies in.
class ProgrammaticOnlyScrollRect : public NoWheelScrollRect {
 public:
  bool CatchMotion(const Touch& /*touch*/) override { return false; }
  DragWish WishFor(const Touch& /*touch*/) const override { return DragWish::No; }
};

}  // namespace gems
