#pragma once

#include "ui/theme/Lettering.h"

namespace gems {

// Short notes, as wide as their text and at least round; the width of their place doesn't count.

// On the corner of a button: something waits there.
Text& Badge(Node& parent, const Place& place, std::string_view text = {});
// What has been won.
Text& Pill(Node& parent, const Place& place, std::string_view text = {});
// What comes on top.
Text& BonusLabel(Node& parent, const Place& place, std::string_view text = {});

struct ToastParts {
  Node& node;
  Text& text;
  Image& icon;
};
ToastParts Toast(Node& parent, const Place& place, std::string_view icon = "art/i-check",
                 std::string_view text = {});

// A tooltip, or what somebody says. The tail hangs from the lower edge; it may stand anywhere on the box,
// with its pivot a little inside. Unturned it points up.
struct SpeechParts {
  Node& box;
  Text& text;
  Node& tail;
};
SpeechParts Speech(Node& parent, const Place& place, std::string_view text = {});

}  // namespace gems
