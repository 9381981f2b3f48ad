#pragma once

#include "platform/base/AppLocal.h"
#include "platform/base/Time.h"
#include "platform/objects/Delegate.h"
#include "platform/objects/Node.h"
#include "ui/theme/Mood.h"

namespace gems {

// What all screens of the app have in common. Texts may show <sprite name="gem">.
class Theme {
 public:
  Theme();
  static Theme& Get() { return AppLocal<Theme>(); }

  // Of every screen that has no mood of its own, see Room. An edition chooses it before it builds anything.
  Mood mood = Moods::Lagoon;

  // A finger has pressed something that reacts. Whoever plays sounds listens.
  Delegate<Node&> onPressed;
};

// How long things take that happen on many screens.
namespace Pace {

inline constexpr Seconds Press = 60ms, Release = 180ms;
inline constexpr Seconds Locked = 900ms;  // what can't be used for a shorter time keeps its look
inline constexpr Seconds Swap = 140ms;    // one value makes room for the next
inline constexpr Seconds Enter = 220ms, Leave = 140ms;
inline constexpr Seconds Sheet = 320ms;
inline constexpr Seconds Count = 900ms;
inline constexpr Seconds Between = 90ms;  // things that follow each other, such as halos
inline constexpr Seconds Breath = 4s;

}  // namespace Pace

// The same rectangle, but held in its middle: what grows or turns does so around it. All blocks are.
constexpr Place Centered(const Place& place) {
  const Vec2 middle{0.5f, 0.5f};
  return {place.anchor, place.at + (middle - place.pivot) * place.size, place.size, middle};
}

// Where things stand on many screens.
namespace Spots {

inline constexpr float Margin = 32, Width = 1016;

// --- At the top
inline constexpr Place UpperLeft = Place::TopLeft({Margin, -42}, {110, 104});
inline constexpr Place UpperRight = Place::TopRight({-Margin, -42}, {110, 104});
inline constexpr Place Balance = Place::TopLeft({Margin, -44}, {540, 104});
inline constexpr Place Level = Place::TopLeft({640, -70}, {262, 52});
inline constexpr Place BonusBar = Place::Top({-27, -192}, {670, 60});
inline constexpr Place LastWins = Place::TopRight({-28, -186}, {110, 410});

// --- At the bottom, on the screen and on its sheet alike. The lowest 160 units are the banner's.
inline constexpr Place FirstRow = Place::Bottom({0, 528}, {Width, 124});
inline constexpr Place SecondRow = Place::Bottom({0, 396}, {Width, 112});
inline constexpr Place SecondRowLeft = Place::Bottom({-259, 396}, {498, 112});
inline constexpr Place SecondRowRight = Place::Bottom({259, 396}, {498, 112});
inline constexpr Place Play = Place::Bottom({0, 200}, {Width, 168});
// So far above Play that a hasty tap on that never starts a video.
inline constexpr Place Video = Place::Bottom({0, 446}, {Width, 156});

// --- On the card of a popup, whose column decides where they stand.
inline constexpr Place MainAnswer{.size = {560, 140}};
inline constexpr Place OtherAnswer{.size = {380, 110}};
inline constexpr Place CardCorner = Place::TopRight({-22, -18}, {110, 100});

}  // namespace Spots
}  // namespace gems
