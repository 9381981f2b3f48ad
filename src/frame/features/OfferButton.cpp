#include "frame/features/OfferButton.h"

#include "ui/theme/Bodies.h"

namespace gems {

OfferButtonParts OfferButton(Node& parent, const Place& place, std::string_view icon) {
  Node& offer = parent.AddChild("Offer", place);
  Button& face = Plain(offer, Place::Top({}, kLobbyButton), {.icon = std::string(icon)});
  LookOf(face).icon->node().SetAnchoredY(14);
  Node& pill = AddBody(face.node(), "Pill", Place::Bottom({0, -12}, {122, 42}), Panel::kPill, Bodies::LitWell);
  return {face, pill, Label(pill, Place::Center({}, {106, 42}), "", Type::Label.Toned(Tone::Warm))};
}

}  // namespace gems
