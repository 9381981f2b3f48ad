/*
 * Builds the lobby's offer button, a plain face with its icon moved up and a pill at the lower
 * edge whose text starts empty.
 */
#include "frame/features/OfferButton.h"

#include "ui/theme/Bodies.h"

namespace gems {

OfferButtonParts OfferButton(Node& parent, const Place& place, std::string_view icon) {
  Node& offer = parent.AddChild("Offer", place);
  Button& face = Plain(offer, Place::Top({}, kOfferFace), {.icon = std::string(icon)});
  LookOf(face).icon->node().SetAnchoredY(14);
  Text& text = AddOfferPill(face);
  return {face, *text.node().parent(), text};
}

Text& AddOfferPill(Button& face) {
  // The pill hangs 12 below the face, so a face 102 high fills the 114 of kOfferButtonSize.
  Node& pill =
      AddBody(LookOf(face).face(), "Pill", Place::Bottom({0, -12}, {134, 42}), Panel::kPill, Bodies::LitWell);
  return Label(pill, Place::Center({}, {98, 42}), "", Type::Label.Toned(Tone::Warm));
}

}  // namespace gems
