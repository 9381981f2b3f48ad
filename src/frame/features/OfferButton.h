#pragma once

#include <string_view>

#include "ui/theme/Buttons.h"

namespace gems {

inline constexpr Vec2 kLobbyButton{110, 94};

// A button of the lobby's column with a word below its picture: what it gives, or when.
struct OfferButtonParts {
  Button& button;
  Node& pill;
  Text& text;
};
OfferButtonParts OfferButton(Node& parent, const Place& place, std::string_view icon);
inline constexpr Vec2 kOfferFace{110, 102}, kOfferButtonSize{110, 114};
// That word, on any button as large as those.
Text& AddOfferPill(Button& face);

}  // namespace gems
