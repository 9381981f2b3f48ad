/*
 * Builds two offer buttons and the popup screens that belong to them. AddOffer registers a
 * screen's builder as a template under its name and makes a click on the button show the popup;
 * the two public functions then put their own picture on the button. Both screens take the sheet
 * and its glow from BuildOffer and differ in the cups that stand on it.
 */
#include "games/tables/thimbles/CupOffers.h"

#include "frame/screens/OfferSheet.h"
#include "games/tables/thimbles/Cup.h"
#include "platform/objects/Templates.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Tells the sheet which menu it is and what to say; the text is looked up from its key when
// Description is called.
class CupOffer : public BaseRewardedFeatureMenu {
 public:
  CupOffer(gems::MenuType type, std::string_view description) : _type(type), _description(description) {}

  gems::MenuType MenuType() const override { return _type; }

 protected:
  LocalizedString Description() override { return LocalizationUtils::GetStringReference(_description); }

 private:
  gems::MenuType _type;
  // A copy of the key, as the view passed in need not live as long as the menu.
  std::string _description;
};

// Returns the place for its picture.
Node& BuildOffer(Node& screen, MenuType type, std::string_view description) {
  Node& picture = AddOfferSheet(screen, screen.Add<CupOffer>(type, description), AdPlaces::shuffle_rewarded);
  Glow(picture, Place::Center({0, -88}, {900, 860}), MoodOf(picture).deep);
  Glow(picture, Place::Center({0, -60}, {700, 560}), MoodOf(picture).light.WithAlpha(0.4f));
  return picture;
}

// The width sets the scale: 250 of 264 gives a cup of 250 x 286 with a shadow of 300 x 75.
Node& AddShownCup(Node& picture, Vec2 foot, float width, Cup::Face face) {
  Node& cup = AddCupPicture(picture, Place::Bottom(foot, kCupSize * (width / kCupSize.x)), face);
  // The shadow stays at height 40 whatever foot.y is, so a cup with a high foot seems to hang in
  // the air. It takes over the cup's sibling index, which puts it right behind that cup.
  AddBody(picture, "Shadow", Place{{0.5f, 0}, {foot.x, 40}, {width * 1.2f, width * 0.3f}}, 0,
          [](const Mood& mood) {
            return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)}};
          })
      .SetSiblingIndex(cup.siblingIndex());
  return cup;
}

void AddMinus(Node& parent, const Place& place) {
  Node& ring = AddBody(parent, "Minus", place, Panel::kPill,
                       [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss}}; });
  Picture(ring, Place::Center({}, place.size * 0.84f), "art/i-minus");
}

void BuildRemoveCup(Node& screen) {
  Node& picture = BuildOffer(screen, MenuType::RemoveCup, "THIMBLES.REMOVE_CUP_DESC");
  AddShownCup(picture, {-290, 40}, 250, Cup::Face::Idle);
  AddShownCup(picture, {290, 40}, 250, Cup::Face::Idle);
  // Added last to be in front of the other two. The minus is its child and so tilts with it.
  Node& leaving = AddShownCup(picture, {0, 260}, 300, Cup::Face::Laugh);
  leaving.SetRotation(7);
  AddMinus(leaving, Place::BottomRight({30, -10}, {116, 116}));
}

void BuildMultiSelect(Node& screen) {
  Node& picture = BuildOffer(screen, MenuType::MultiSelect, "THIMBLES.MULTI_SELECT_DESC");
  AddShownCup(picture, {-290, 100}, 250, Cup::Face::Laugh).SetRotation(7);
  AddShownCup(picture, {0, 40}, 250, Cup::Face::Idle);
  AddShownCup(picture, {290, 40}, 250, Cup::Face::Innocent);
  // Both marks are 330 above the foot of their cup, 430 - 100 and 370 - 40, and are turned upside
  // down.
  for (const Vec2 at : {Vec2{-310, 430}, Vec2{0, 370}}) {
    Picture(picture, Place::Bottom(at, {180, 180}), "art/boards/i-pick").node().SetRotation(180);
  }
}

RewardedFeatureButton& AddOffer(Node& row, RewardedFeatureType feature, std::string name,
                                void (*buildMenu)(Node&)) {
  // Has to come before the name is moved into the node below.
  Templates::Get().Register("Prefabs/Menu/" + name, buildMenu);
  Button& button = Bright(row, {.size = {498, 150}});
  button.node().name = std::move(name);
  Picture(LookOf(button).face(), Place::Center({-157, 0}, {92, 92}), "art/i-video", Tone::Abyss);
  auto& offer = button.node().Add<RewardedFeatureButton>();
  offer.feature = feature;
  offer.button = button;
  button.onClick.Add(offer, &RewardedFeatureButton::ShowPopup);
  return offer;
}

}  // namespace

RewardedFeatureButton& AddRemoveCup(Node& row) {
  auto& offer = AddOffer(row, RewardedFeatureType::RemoveCup, "RemoveCup", BuildRemoveCup);
  Node& face = LookOf(*offer.button).face();
  Node& cup = AddCupPicture(face, Place::Center({62, 4}, {98, 112}), Cup::Face::Idle);
  // The child has its name from AddCupPicture; without it the bare cup is left beside the minus.
  cup.Child("Face")->SetActive(false);
  AddMinus(cup, Place::BottomRight({22, -4}, {62, 62}));
  return offer;
}

RewardedFeatureButton& AddMultiSelect(Node& row) {
  auto& offer = AddOffer(row, RewardedFeatureType::MultiSelect, "MultiSelect", BuildMultiSelect);
  Node& face = LookOf(*offer.button).face();
  Picture(face, Place::Center({48, 2}, {104, 104}), "art/boards/i-pick", Tone::Abyss);
  Label(face, Place::Center({150, 0}, {100, 90}), "x2", Type::Row.Sized(70).Toned(Tone::Abyss));
  return offer;
}

}  // namespace gems
