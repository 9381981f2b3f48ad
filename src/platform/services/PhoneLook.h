#pragma once

#include <string_view>

#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"

namespace gems {

// How everything looks that the phone shows over the app: slate and calm, and none of the app's own moods.
namespace PhoneLook {

inline constexpr Color Abyss = Color::Hex(0x0B0E12), Body = Color::Hex(0x1B2129),
                       Raised = Color::Hex(0x47525E), Light = Color::Hex(0xDCE9F5),
                       Ink = Color::Hex(0xF7FAFC), Dim = Color::Hex(0xB1BCC7);

// The highest is in front. The app itself stays below all of them.
enum Order { Banner = 1000, Advert, Dialog };

// Fills the screen over everything else, and fades in.
Node& Cover(std::string_view name, Order order);
Panel::Layers Card();

// Shrinks until it fits.
Text& Write(Node& parent, const Place& place, std::string_view text, float size, Color color = Ink);

enum class Answer { Main, Other };
Button& AddButton(Node& parent, const Place& place, std::string_view label, Answer kind);
// Named "Close".
Button& AddClose(Node& parent, const Place& place);

}  // namespace PhoneLook
}  // namespace gems
