#pragma once

#include "platform/base/AppLocal.h"
#include "platform/base/Time.h"
#include "platform/objects/Delegate.h"
#include "platform/objects/Node.h"
#include "ui/theme/Mood.h"

namespace gems {

// What all screens of the app have in common.
class Theme {
 public:
  static Theme& Get() { return AppLocal<Theme>(); }

  // Of every screen that has no mood of its own, see Room. An edition chooses it before it builds anything.
  Mood mood = Moods::Lagoon;

  // A finger has pressed something that reacts. Whoever plays sounds listens.
  Delegate<Node&> onPressed;
};

// How long things take that happen on many screens.
namespace Pace {

inline constexpr Seconds Press = 60ms, Release = 180ms;
inline constexpr Seconds Swap = 140ms;  // one value makes room for the next
inline constexpr Seconds Enter = 220ms, Leave = 140ms;
inline constexpr Seconds Sheet = 320ms;
inline constexpr Seconds Count = 900ms;
inline constexpr Seconds Between = 90ms;  // things that follow each other, such as halos
inline constexpr Seconds Breath = 4s;

}  // namespace Pace

// Where things stand on every screen. What is counted from the bottom stands there on the screen and on its
// sheet alike; below it the lowest 160 units are the banner's.
namespace Spots {

inline constexpr float Margin = 32, Gap = 16, Width = 1016;

inline constexpr Place FirstRow = Place::Bottom({0, 528}, {Width, 124});
inline constexpr Place SecondRow = Place::Bottom({0, 396}, {Width, 112});
inline constexpr Place SecondRowLeft = Place::Bottom({-259, 396}, {498, 112});
inline constexpr Place SecondRowRight = Place::Bottom({259, 396}, {498, 112});
inline constexpr Place Play = Place::Bottom({0, 200}, {Width, 168});
// Above Play, far enough that a hasty tap on Play never starts a video.
inline constexpr Place Video = Place::Bottom({0, 446}, {Width, 156});

inline constexpr Place UpperLeft = Place::TopLeft({Margin, -42}, {110, 104});
inline constexpr Place UpperRight = Place::TopRight({-Margin, -42}, {110, 104});
inline constexpr Place CardCorner = Place::TopRight({-22, -18}, {110, 100});

// In a card, whose column decides where they stand.
inline constexpr Place MainAnswer{.size = {560, 140}};
inline constexpr Place OtherAnswer{.size = {380, 110}};

}  // namespace Spots
}  // namespace gems
