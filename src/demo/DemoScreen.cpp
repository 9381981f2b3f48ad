/*
 * Shows the demo pages one at a time under a header with paging buttons and a play balance.
 * BuildDemoScreen lays out the frame and hands its parts to the component, which builds a page on
 * its first visit and afterwards just switches it on and off. Pages reach back through Earn and
 * the light.
 */
#include "demo/DemoScreen.h"

#include "platform/data/Format.h"

namespace gems {

const std::vector<DemoScreen::Page> DemoScreen::kPages{
    {"Parts", demo::BuildPartsPage},     {"Game", demo::BuildGamePage},
    {"Popups", demo::BuildPopupsPage},   {"Moods", demo::BuildMoodsPage},
    {"Writing", demo::BuildWritingPage}, {"List", demo::BuildListPage},
    {"Light", demo::BuildLightPage},     {"Scratch", demo::BuildScratchPage},
    {"Pegs", demo::BuildPegsPage},       {"Widgets", demo::BuildWidgetsPage},
    {"Effects", demo::BuildEffectsPage}, {"Hen", demo::BuildHenPage},
    {"Round", demo::BuildRoundPage},     {"Outcomes", demo::BuildOutcomesPage},
};

void BuildDemoScreen(Node& screen) {
  screen.SetPlace(Stretch{});
  screen.Add<Room>(Theme::Get().mood);
  // OnCreate uses title, balance and pageParent, so these must be filled before it runs.
  auto& demo = screen.Add<DemoScreen>();
  demo.light = Backdrop(screen, {.at = {0.5f, 0.53f}, .radius = {900, 1100}, .strength = 0.08f});
  demo.pageParent = screen.AddChild("Pages", Stretch{});

  Node& header = screen.AddChild("Header", Place::Top({}, {1080, 150}));
  BackButton(header, demo::At(32, 32, 110, 100)).onClick.Add(demo, &DemoScreen::ShowPrevious);
  demo.title = Label(header, demo::At(158, 32, 202, 100), "", Type::ScreenTitle.Sized(56));
  Plain(header, demo::At(376, 32, 110, 100), {.icon = "art/i-next"}).onClick.Add(demo, &DemoScreen::ShowNext);
  const auto balance = StoreBalance(header, demo::At(508, 34, 540, 100));
  // Added to the opening 1,284,500 this gives 9,999,999,999, a ten-digit number to try the layout
  // with.
  balance.store.onClick.Add(demo, [&demo] { demo.Earn(9'998'715'499); });
  demo.balance = balance.amount;
}

void DemoScreen::OnCreate() {
  // Show indexes this list straight away, so it needs its full size first. Its empty entries mark
  // pages not yet built.
  _built.resize(kPages.size());
  ShowBalance(_gems);
  Show(0);
}

void DemoScreen::Show(int page) {
  const int count = static_cast<int>(kPages.size());
  if (const Ref<Node>& left = _built[_page]) left->SetActive(false);
  // Wraps at both ends. With 14 pages, -1 becomes 13 and 14 becomes 0.
  _page = (page + count) % count;

  const Page& next = kPages[_page];
  Ref<Node>& node = _built[_page];
  // Built once and kept, so a page still has its state when the player comes back to it.
  if (!node) {
    node = pageParent->Build(next.title, [build = next.build](Node& made) {
      made.SetPlace(Stretch{});
      build(made);
    });
  }
  node->SetActive(true);
  title->SetText(next.title);
  demo::Enter(*node);
}

void DemoScreen::Earn(int64_t gems) {
  // The balance itself changes at once; the label follows. Counting starts from the number on
  // show, so a gain in the middle of a count doesn't jump back.
  _gems += gems;
  Tween::Count(*this, _shownGems, _gems, Pace::Count, Ease::OutCubic,
               [this](int64_t shown) { ShowBalance(shown); });
  Bump(*balance->node().parent());
}

void DemoScreen::ShowBalance(int64_t gems) {
  _shownGems = gems;
  balance->SetText(FormatNumber(gems, "#,0", kAmountStyle));
}

void demo::Enter(Node& screen) {
  // Both tweens set their start value, since a page that returns still has the end values of its
  // last entry.
  Tween::Fade(screen.GetOrAdd<CanvasGroup>(), 1, Pace::Enter).From(0);
  Tween::MoveY(screen, 0, Pace::Enter, Ease::OutCubic).From(-40);
}

// Fades and nothing more: the node stays active, so the caller hides or removes it with the help
// of the returned tween.
Tween demo::Leave(Node& screen) { return Tween::Fade(screen.GetOrAdd<CanvasGroup>(), 0, Pace::Leave); }

}  // namespace gems
