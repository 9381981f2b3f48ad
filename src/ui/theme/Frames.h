#pragma once

#include "platform/controls/ScrollView.h"
#include "ui/theme/Buttons.h"

namespace gems {

// So far backgrounds go on behind notches and system bars.
inline constexpr float kBeyond = 300;

// The light in the middle of a screen. It breathes, and takes part in what happens.
class StageLight : public Component {
 public:
  Ref<Panel> cool, warm;

  // A loss: it sinks for a moment.
  void Sink();
  // A win: warmth spreads from the middle.
  void Flare();

  void OnUpdate() override;

 private:
  float _level = 1;
};

// Where it shines from.
struct Shining {
  Vec2 at{0.5f, 0.625f};  // behind what the screen is about, as a share of its size
  Vec2 radius{820, 900};
  float strength = 0.2f;
};
// Fills the screen and what lies beyond its safe area, and keeps touches from what is behind.
StageLight& Backdrop(Node& screen, const Shining& from = {});

// On the screen's upper left, beside its back button.
Text& ScreenTitle(Node& screen, std::string_view title = {});

// The panel at the foot of a game screen; Spots has the places on it.
Node& Sheet(Node& screen, float height = 680);
// What has been won lies behind its edge.
Node& RewardSheet(Node& screen, float height = 1036);

// What a popup has behind it, and how dark that is.
class PopupDim : public Component {
 public:
  float dim = 0.8f;
  Ref<Panel> shade;
};
// Turns the node, which fills the screen, into a layer above the others: what is behind is dimmed and can't
// be touched.
void PopupBackdrop(Node& screen, float dim = 0.8f, std::string_view layer = "Popup");

// The same with a card, which grows with what is put into it from top to bottom.
//
//   Node& card = Popup(screen);
//   Header(card, "Do you like it?");
//   Primary(card, Spots::MainAnswer, "Rate").onClick.Add(menu, &RatingMenu::OnRateClicked);
//   CloseButton(card, Spots::CardCorner).onClick.Add(menu, &RatingMenu::ReturnPreviousMenu);
Node& Popup(Node& screen, float width = 920);

// Beside a button in the corner it is on the left: Header(card, "Settings", Type::CardTitle.Left()).
Text& Header(Node& card, std::string_view title = {}, const Lettering& type = Type::CardTitle);
// As many lines as it needs.
Text& Paragraph(Node& card, std::string_view text = {}, const Lettering& type = Type::Body);

// Its children stand in the middle, each as wide as it needs.
Node& SideBySide(Node& parent, const Place& place, float spacing = 20);

// A window onto a long column, which fades out where it goes on.
struct ScrollParts {
  ScrollView& view;
  Node& content;
  Node &fadeTop, &fadeBottom;
};
ScrollParts ScrollFrame(Node& parent, const Stretch& place);

}  // namespace gems
