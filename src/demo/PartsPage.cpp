/*
 * Lays out the building blocks of the interface on one page, from buttons, switches and a stepper
 * to cards, gems and icons. BuildPartsPage places them and gives PartsPage the few that change:
 * the bet, the meter and the locked button. The handlers there work on these, and on the
 * DemoScreen above for gems and light.
 */
#include "demo/DemoScreen.h"
#include "platform/data/Format.h"

namespace gems::demo {
namespace {

class PartsPage : public Component {
 public:
  Ref<AmountText> bet;
  Ref<Meter> meter;
  Ref<Button> locked;

  void Win() {
    Demo().Earn(bet->amount());
    Demo().light->Flare();
  }
  void Lose() { Demo().light->Sink(); }
  // Whole numbers are divided, so 500 goes to 50, then 5, then 0, which ShowBet refuses.
  void Lower() { ShowBet(bet->amount() / 10); }
  void Raise() { ShowBet(bet->amount() * 10); }
  void Fill(float share) {
    // The meter takes a share from 0 to 1 and the text a percentage: 0.6 shows as 60 %.
    meter->Show(share);
    meter->right->SetText(Format("{0:0} %", share * 100));
  }
  void Unlock(bool on) { locked->interactable = on; }

 private:
  // Searches upwards at each call, so it needs the page to hang below a DemoScreen.
  DemoScreen& Demo() { return *GetInParents<DemoScreen>(); }
  void ShowBet(int64_t to) {
    // A step out of range leaves the bet as it was. From 500, seven raises reach 5,000,000,000,
    // which is still allowed and needs 64 bits; the eighth is refused.
    if (to < 5 || to > 5'000'000'000) return;
    bet->ChangeAmount(to);
  }
};

}  // namespace

void BuildPartsPage(Node& screen) {
  // A page of fixed size, so that the positions below can be plain numbers on 1080 by 1920.
  Node& page = screen.AddChild("Parts", Place::Top({}, {1080, 1920}));
  auto& parts = page.Add<PartsPage>();

  Primary(page, At(32, 166, 500, 132), "Primary").onClick.Add(parts, &PartsPage::Win);
  Primary(page, At(548, 166, 500, 132), "Press me").onClick.Add(parts, &PartsPage::Win);
  Plain(page, At(32, 340, 324, 112), "Plain").onClick.Add(parts, &PartsPage::Lose);
  Video(page, At(378, 340, 324, 112), "Video").onClick.Add(parts, &PartsPage::Win);
  parts.locked =
      Plain(page, At(724, 340, 324, 112), {.icon = "art/i-check", .label = "Disabled", .lock = true});
  parts.locked->interactable = false;

  Tabs(page, At(32, 494, 1016, 110), {"Today", "Week", "All time"});

  Switch(page, At(32, 638, 168, 90)).SetQuietly(true);
  // Drives the button above: on makes it answer to touches, off locks it again.
  Switch(page, At(222, 638, 168, 90)).onChanged.Add(parts, &PartsPage::Unlock);
  Slider& slider = SlideBar(page, At(432, 664, 616, 38));
  slider.onChanged.Add(parts, &PartsPage::Fill);

  const auto bet = GemStepper(page, At(32, 764, 640, 124), "Stepper");
  bet.less.onClick.Add(parts, &PartsPage::Lower);
  bet.more.onClick.Add(parts, &PartsPage::Raise);
  parts.bet = bet.amount;
  // The stepper multiplies and divides what is shown, so it needs a first amount other than 0,
  // within the range of ShowBet.
  parts.bet->ShowAmount(500);
  Badge(page, At(704, 796, 64, 64), "3");
  Badge(page, At(790, 796, 116, 64), "New");
  BonusLabel(page, Place::TopRight({-32, -798}, {122, 60}), "+30 %");

  const auto level = LevelBar(page, At(90, 936, 600, 60));
  level.level.SetText("24");
  parts.meter = level.meter;
  Speech(page, At(724, 914, 324, 96), "Tooltip");

  Node& row = RowCard(page, At(32, 1054, 1016, 124));
  Label(row, Place::Left({24, 0}, {64, 80}), "2", Type::Row.Sized(56).Toned(Tone::Dim));
  Medal(row, Place::Left({102, 0}, {92, 92}), "art/i-crown");
  Label(row, Place::Left({222, 0}, {400, 80}), "List row", Type::Value.Left());
  GemAmount(row, Place::Right({-38, 0}, {300, 80}), 84200, Type::Row.Sized(54).Toned(Tone::Warm).Right());

  // Positions inside the card count from the card, not from the page.
  Node& card = Card(page, At(32, 1210, 496, 300));
  Glow(card, At(-22, 10, 300, 260), Warm::Deep.WithAlpha(0.6f));
  Picture(card, At(20, 44, 220, 220), "art/pack-4");
  Label(card, At(258, 72, 220, 80), "Card", Type::CardTitle.Left());
  Label(card, At(258, 144, 220, 60), "Body text", Type::Body.Left());
  Label(card, At(258, 196, 220, 60), "+20 %", Type::Row.Sized(42).Left().Toned(Tone::Warm));

  Toast(page, At(552, 1210, 496, 112), "art/i-check", "Toast: saved");
  Glow(page, At(790, 1294, 280, 260), Warm::Deep.WithAlpha(0.7f));
  Gem(page, At(566, 1402, 48, 48));
  Gem(page, At(660, 1378, 96, 96));
  Gem(page, At(826, 1336, 184, 184));

  constexpr const char* kIcons[] = {
      "i-settings", "i-plus", "i-minus", "i-wheel",  "i-ranks", "i-games", "i-video",  "i-play",  "i-check",
      "i-close",    "i-back", "i-next",  "i-updown", "i-rows",  "i-risk",  "i-target", "i-lock",  "i-clock",
      "i-sound",    "i-info", "i-star",  "i-crown",  "i-gift",  "chip",    "ball",     "lantern", "mine"};
  Node& icons = Well(page, At(32, 1546, 1016, 342));
  for (int i = 0; i < std::ssize(kIcons); ++i) {
    // Nine to a row: the icon with i = 13 has column 4 and row 1, and lies at 470, 124. The 27
    // icons fill three rows, which end at 304 of the well's 342.
    const float column = static_cast<float>(i % 9), row = static_cast<float>(i / 9);
    Picture(icons, At(30 + column * 110, 20 + row * 104, 76, 76), std::string("art/") + kIcons[i]);
  }

  // Comes last, as Fill needs the meter that was set above. The slider gets the same share, so
  // that both agree from the start.
  parts.Fill(0.6f);
  slider.SetQuietly(0.6f);
}

}  // namespace gems::demo
