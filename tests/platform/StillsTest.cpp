/*
 * Checks that shapes which have long stood still are kept again soon after one of them changes its
 * place or its look, by drawing one second of stillness and then half a second with the change.
 */
#include "platform/draw/Stills.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

namespace gems {
namespace {

// Four shapes on one tile stand for a second. Then something happens to them, and soon all are kept again.
TEST(StillsTest, WhatHasStoodForLongIsSoonKeptAgain) {
  using Looks = std::vector<uint64_t>;
  const struct {
    const char* name;
    std::function<Looks(int frame)> after;
  } kRows[] = {
      {"one is lifted in front of the others",
       [](int) {
         return Looks{1, 3, 4, 2};
       }},
      {"one fades for a moment",
       [](int frame) {
         // The look changes from 100 to 115 during frames 0 to 15 and then stays. The 14 frames
         // left must be enough for the shape to be kept again.
         return Looks{1, 2, 100 + uint64_t(std::min(frame, 15)), 4};
       }},
  };
  for (const auto& [name, after] : kRows) {
    SCOPED_TRACE(name);
    Stills stills;
    const auto draw = [&stills](const Looks& looks) {
      constexpr Rect kTile{{0, 0}, {Stills::kTile, Stills::kTile}};
      stills.Begin(Stills::kTile, Stills::kTile, true);
      for (const uint64_t look : looks) stills.Add(kTile, look, Stills::Effect::Dims);
      stills.Decide();
    };
    for (int frame = 0; frame < 60; ++frame) draw({1, 2, 3, 4});
    for (int frame = 0; frame < 30; ++frame) draw(after(frame));
    for (int shape = 0; shape < 4; ++shape) EXPECT_EQ(stills.StepOf(shape), Stills::Step::Shown) << shape;
  }
}

}  // namespace
}  // namespace gems
