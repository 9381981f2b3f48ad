#include "demo/Pages.h"
#include "ui/theme/Frames.h"
#include "ui/theme/Motion.h"
#include "ui/theme/Pickers.h"
#include "ui/theme/Pieces.h"

namespace gems::demo {

void BuildPartsPage(Node& page) {
  const auto at = [](float x, float y, float width, float height) {
    return Place::TopLeft({x, -y}, {width, height});
  };

  Primary(page, at(32, 166, 500, 132), "Primary");
  Primary(page, at(548, 166, 500, 132), "Pressed");

  Plain(page, at(32, 340, 324, 112), "Plain");
  Video(page, at(378, 340, 324, 112), "Video");
  Plain(page, at(724, 340, 324, 112), {.icon = "art/i-plus", .label = "Disabled", .lock = true})
      .interactable = false;

  Tabs(page, at(32, 494, 1016, 110), {"Today", "Week", "All time"});

  Switch(page, at(32, 638, 168, 90)).SetQuietly(true);
  Switch(page, at(222, 638, 168, 90));
  SlideBar(page, at(432, 664, 616, 38)).SetQuietly(0.6f);

  const auto bet = Stepper(page, at(32, 764, 640, 124), {.label = "Stepper", .gem = true});
  bet.amount->ShowAmount(500);
  Badge(page, at(704, 796, 64, 64), "3");
  Badge(page, at(790, 796, 116, 64), "New");
  BonusLabel(page, at(926, 798, 122, 60), "+30 %");

  Meter& meter = Progress(page, at(90, 936, 600, 60));
  meter.Show(0.67f);
  meter.right->SetText("67 %");
  LevelStar(page, at(26, 908, 122, 122)).SetText("24");
  Speech(page, at(724, 914, 324, 96), "Tooltip");

  Node& row = RowCard(page, at(32, 1054, 1016, 124));
  Label(row, Place::Left({24, 0}, {64, 80}), "2", Type::Row.Sized(56).Toned(Tone::Dim));
  Label(row, Place::Left({222, 0}, {400, 80}), "List row", Type::Value.Left());
  GemAmount(row, Place::Right({-38, 0}, {300, 80}), 84200, Type::Row.Sized(54).Toned(Tone::Warm).Right());

  Node& card = Card(page, at(32, 1210, 496, 300));
  Glow(card, at(-22, 10, 300, 260), Warm::Deep.WithAlpha(0.6f));
  Picture(card, at(20, 44, 220, 220), "art/pack-4");
  Label(card, at(258, 70, 220, 80), "Card", Type::CardTitle.Left());
  Label(card, at(258, 144, 220, 60), "Body text", Type::Body.Left());
  Label(card, at(258, 196, 220, 60), "+20 %", Type::Body.Left().Toned(Tone::Warm));

  Toast(page, at(552, 1210, 496, 112), "art/i-check", "Toast: saved");
  Glow(page, at(790, 1294, 280, 260), Warm::Deep.WithAlpha(0.7f));
  Gem(page, at(566, 1402, 48, 48));
  Gem(page, at(660, 1378, 96, 96));
  Gem(page, at(826, 1336, 184, 184));

  Node& icons = Well(page, at(32, 1546, 1016, 342));
  constexpr const char* kIcons[] = {
      "i-settings", "i-plus", "i-minus", "i-wheel",  "i-ranks", "i-games", "i-video",  "i-play",  "i-check",
      "i-close",    "i-back", "i-next",  "i-updown", "i-rows",  "i-risk",  "i-target", "i-lock",  "i-clock",
      "i-sound",    "i-info", "i-star",  "i-crown",  "i-gift",  "chip",    "ball",     "lantern", "mine"};
  for (int i = 0; i < std::ssize(kIcons); ++i)
    Picture(icons, at(30 + static_cast<float>(i % 9) * 110, 20 + static_cast<float>(i / 9) * 104, 76, 76),
            std::string("art/") + kIcons[i]);
}

}  // namespace gems::demo
