/*
 * Opens five examples, from a question to a toast, each on a screen of its own above the page.
 * BuildPopupsPage makes a button for each from a table of names and build functions, and
 * PopupsPage::Open builds the chosen one outside the page. Four of them carry an Example, which
 * brings them in and takes them away; the toast runs on a timed task of its own instead.
 */
#include "demo/DemoScreen.h"
#include "platform/canvas/Canvas.h"
#include "platform/tasks/Waits.h"

namespace gems::demo {
namespace {

// Every popup here ends in the same way: it leaves, perhaps with gems.
class Example : public Component {
 public:
  // What Collect pays. It stays 0 where a popup only closes, and the reward sets it.
  int64_t gems = 0;

  void OnEnable() override { Enter(node()); }
  void Collect() {
    GetInParents<DemoScreen>()->Earn(gems);
    Close();
  }
  // The node is destroyed once the way out is over; sooner, there would be nothing left to move.
  void Close() { Leave(node()).OnComplete({node(), &Node::Destroy}); }
};

void BuildQuestion(Node& screen) {
  auto& example = screen.Add<Example>();
  Node& card = Popup(screen);
  Header(card, "Keep your achievements");
  Paragraph(card, "Link a games account and your achievements stay with you.");
  Primary(card, Spots::MainAnswer, "Link").onClick.Add(example, &Example::Close);
  Plain(card, Spots::OtherAnswer, "Later").onClick.Add(example, &Example::Close);
}

void BuildSettings(Node& screen) {
  auto& example = screen.Add<Example>();
  Node& card = Popup(screen);
  Header(card, "Settings", Type::CardTitle.Left());
  CloseButton(card, Spots::CardCorner).onClick.Add(example, &Example::Close);

  Node& switches = card.AddChild("Switches", {.size = {856, 280}});
  // The side is both place and state: -1 puts Sound at -222 and switches it on, 1 puts Vibration
  // at 222 and leaves it off. Two wells of 412 at these places fill the 856 exactly, with 32
  // between them.
  for (const auto& [side, label] : {std::pair{-1, "Sound"}, {1, "Vibration"}}) {
    Node& well = Well(switches, Place::Center({static_cast<float>(side) * 222, 0}, {412, 280}));
    Label(well, Place::Top({0, -40}, {360, 60}), label, Type::Row.Sized(44));
    Switch(well, Place::Bottom({0, 44}, {168, 90})).SetQuietly(side < 0);
  }
  Node& links = card.AddChild("Links", {.size = {856, 120}});
  Plain(links, Place::Left({}, {412, 120}), {.icon = "art/i-star", .label = "Rate us", .size = 44});
  Plain(links, Place::Right({}, {412, 120}), {.icon = "art/i-games", .label = "More games", .size = 44});
  Paragraph(card, "v1.0.0", Type::Body.Sized(34));
}

void BuildReward(Node& screen) {
  auto& example = screen.Add<Example>();
  // The texts below are written by hand, +8.462 for this amount and 16924 for twice as much, so
  // they have to change along with it.
  example.gems = 8462;
  // Goes in before the rest, so that the gem, the heap and the sheet come after it among the
  // children.
  PopupBackdrop(screen, 0.86f);
  HeroGem(screen, Place::Bottom({0, 1100}, {460, 460})).Play();
  GemHeap(screen);

  Node& sheet = RewardSheet(screen);
  Glow(sheet, Place::Top({0, 194}, {920, 420}), Warm::Deep.WithAlpha(0.75f));
  Label(sheet, Place::Top({0, -86}, {1000, 190}), "+8.462", Type::Win);
  Node& origin = SideBySide(sheet, Place::Top({0, -284}, {1000, 70}));
  Pill(origin, {.size = {80, 70}}, "x11");
  Label(origin, {.size = {80, 70}}, "on a bet of 1.000", Type::Body);
  Video(sheet, Spots::Video, {.label = "x2 with a video", .amount = 16924})
      .onClick.Add(example, &Example::Collect);
  Primary(sheet, Spots::Play, "Collect").onClick.Add(example, &Example::Collect);
}

void BuildStore(Node& screen) {
  auto& example = screen.Add<Example>();
  Backdrop(screen, {.at = {0.5f, 0.71f}, .radius = {800, 700}, .strength = 0.14f});
  BackButton(screen).onClick.Add(example, &Example::Close);
  ScreenTitle(screen, "Gems");

  Node& free = RowCard(screen, Place::Top({0, -186}, {1016, 164}));
  Glow(free, At(-14, -6, 220, 180), Warm::Deep.WithAlpha(0.6f));
  Picture(free, At(14, 8, 164, 148), "art/pack-1");
  Label(free, At(194, 24, 520, 64), "Free gems", Type::Row.Sized(58).Left());
  Label(free, At(194, 88, 520, 48), "500 every 4 hours", Type::Body.Sized(38).Left());
  Bright(free, Place::Right({-24, 0}, {252, 106}), "Take");

  // Starts 386 down and is 412 high, so it ends at 798 and leaves 38 above the first pack.
  Node& best = BestCard(screen, Place::Top({0, -386}, {1016, 412}));
  Glow(best, At(-60, 10, 660, 400), Warm::Ember.WithAlpha(0.85f));
  Picture(best, At(44, 20, 440, 372), "art/pack-5");
  Label(best, At(528, 30, 456, 110), "250.000", Type::Win.Sized(104).Left());
  BonusLabel(best, At(528, 142, 100, 64), "+50 % free");
  Primary(best, At(528, 238, 456, 124), "19,99 €").onClick.Add(example, &Example::Close);

  constexpr struct {
    const char *picture, *gems, *bonus, *price;
  } kPacks[] = {{"art/pack-4", "90.000", "+30 %", "9,99 €"},
                {"art/pack-3", "40.000", "+20 %", "4,99 €"},
                {"art/pack-2", "15.000", "+10 %", "1,99 €"}};
  // The rows are 200 high and 226 apart, at -836, -1062 and -1288, which leaves 26 between them.
  float top = -836;
  for (const auto& pack : kPacks) {
    Node& row = RowCard(screen, Place::Top({0, top}, {1016, 200}));
    Glow(row, At(-20, 22, 260, 180), Warm::Deep.WithAlpha(0.5f));
    Picture(row, At(12, 4, 196, 192), pack.picture);
    Label(row, At(236, 30, 460, 74), pack.gems, Type::Pack.Left());
    BonusLabel(row, At(236, 116, 100, 56), pack.bonus);
    Plain(row, Place::Right({-24, 0}, {252, 112}), pack.price);
    top -= 226;
  }
}

// Comes down over the header, stays for a moment, and leaves again.
class ToastExample : public Component {
 public:
  // Nobody waits for the task, so it gets the token that is cancelled when this component goes.
  // That way it doesn't go on with a node that no longer exists.
  void OnStart() override { Run(DestroyToken()).Forget(); }

 private:
  // Each step waits for the one before: 0.5 s in from 200 above, 2 s of rest, 0.5 s back up, so
  // about 3 s in all. It slows down on arrival and speeds up on leaving, and then removes the
  // whole screen.
  Task<> Run(CancellationToken token) {
    co_await Tween::MoveY(node(), 0, 0.5s, Ease::OutCubic).From(200).Await(token);
    co_await Delay(2s, token);
    co_await Tween::MoveY(node(), 200, 0.5s, Ease::InCubic).Await(token);
    node().Destroy();
  }
};

void BuildToast(Node& screen) {
  screen.Add<ToastExample>();
  screen.Add<Canvas>("Toast");
  Toast(screen, Place::Top({0, -28}, {1016, 140}), "art/i-video", "No full video, no reward. Try again");
}

class PopupsPage : public Component {
 public:
  // Builds two levels up, so that the example is no child of the page and can cover more than it.
  // It is stretched before its content is built, whichever function was passed in.
  void Open(const char* name, void (*build)(Node&)) {
    node().parent()->parent()->Build(name, [build](Node& screen) {
      screen.SetPlace(Stretch{});
      build(screen);
    });
  }
};

}  // namespace

void BuildPopupsPage(Node& page) {
  auto& popups = page.Add<PopupsPage>();
  constexpr struct {
    const char* name;
    void (*build)(Node&);
  } kExamples[] = {{"A question", BuildQuestion},
                   {"Settings", BuildSettings},
                   {"A reward", BuildReward},
                   {"The store", BuildStore},
                   {"A toast", BuildToast}};
  float top = -180;
  for (const auto& example : kExamples) {
    // The example is copied into the handler, as the table ends with this function. What the copy
    // points to, a literal and a function, lasts as long as the program.
    Plain(page, Place::Top({0, top}, {1016, 140}), example.name).onClick.Add(popups, [&popups, example] {
      popups.Open(example.name, example.build);
    });
    top -= 172;
  }

  // After five buttons top has come to -1040, so the card starts at -1060.
  Node& waiting = Card(page, Place::Top({0, top - 20}, {1016, 240}));
  Spinner(waiting, Place::Left({70, 0}, {140, 140}));
  Countdown(waiting, Place::Center({0, 0}, {330, 90})).SetText("23:41:07");
  Bright(waiting, Place::Right({-50, 0}, {252, 106}), "Take");
}

}  // namespace gems::demo
