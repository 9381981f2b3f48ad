/*
 * Fills a demo page with playable samples of widgets: coin tosses on a step bar, a fanned hand of
 * cards, a running chart, a picker, paged pictures and a tilted card. BuildWidgetsPage places the
 * nodes and hands the small components what they work on. The references bar and line are set
 * right after Add, so OnStart and OnUpdate must not run before the builder is through.
 */
#include "demo/DemoScreen.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/canvas/RectMask.h"
#include "ui/widgets/ArcLayout.h"
#include "ui/widgets/PerspectiveImage.h"
#include "ui/widgets/ScrollPagingPreview.h"
#include "ui/widgets/SnappyScrollPicker.h"
#include "ui/widgets/SteppedDynamicProgressBar.h"
#include "ui/widgets/UILineRenderer.h"

namespace gems::demo {
namespace {

// Heads or tails, as far as luck leads.
class Toss : public Component {
 public:
  Ref<SteppedDynamicProgressBar> bar;

  void OnStart() override { Begin(); }
  void Play() {
    using Side = ProgressBarItem::CoinResultState;
    // After the fifth toss _step equals kSteps, so the next press only starts a new round and
    // tosses nothing.
    if (_step == kSteps) return Begin();
    const Side side = Random::Default().Whole(0, 2) ? Side::Head : Side::Tail;
    bar->UpdateStep(_step, ProgressState::Passed, side);
    bar->SetProgress(static_cast<float>(++_step) / kSteps, true);
    bar->UpdateStep(_step, ProgressState::Current, Side::None);
  }

 private:
  static constexpr int kSteps = 5;

  void Begin() {
    _step = 0;
    bar->Setup({1.92f, 3.84f, 7.68f, 15.36f, 30.72f});
    bar->UpdateStep(0, ProgressState::Current, ProgressBarItem::CoinResultState::None);
  }

  int _step = 0;
};

// Takes one more card each time, and begins again after ten.
class Hand : public Component {
 public:
  void OnStart() override {
    for (int i = 0; i < 5; ++i) Draw();
  }
  void Draw() {
    if (node().childCount() == 10) node().DestroyChildren();
    Picture(node(), Place::Center({500, 0}, {120, 180}), "art/cards/card-back");
    // The arc is worked out anew for the whole hand, so the older cards make room for the one that
    // comes in from the right.
    const ArcLayout layout = ArcLayout::Calculate(
        node().childCount(), {.curvature = 0.0012f, .maxWidth = 420, .adaptToCount = true});
    for (size_t i = 0; i < layout.slots.size(); ++i) {
      Node& card = *node().children()[i];
      Tween::Move(card, layout.slots[i].Position, Pace::Enter);
      Tween::Rotate(card, layout.slots[i].RotationZ, Pace::Enter);
      Tween::Scale(card, layout.slots[i].Scale, Pace::Enter);
    }
  }
};

// A price that goes on as long as it is watched.
class Price : public Component {
 public:
  Ref<UILineRenderer> line;

  void OnUpdate() override {
    constexpr float kStep = 40, kSpeed = 80;
    const float width = line->node().Width();
    for (Vec2& point : line->points) point.x -= kSpeed * Clock::Get().DeltaTime().count();
    // Filled to one step past the right edge, so the line doesn't end in view; the first frame
    // starts at x = -40 and fills the whole width.
    while (line->points.empty() || line->points.back().x < width + kStep) {
      const Vec2 last = line->points.empty() ? Vec2{-2 * kStep, 0} : line->points.back();
      // Drawing each value back by a tenth keeps the walk within 50 / 0.1 = 500 of the middle.
      line->points.push_back({last.x + kStep, last.y * 0.9f + Random::Default().Between(-50.0f, 50.0f)});
    }
    // Points go at x < -120, well out of view, so the piece that crosses the left edge keeps both
    // its ends.
    std::erase_if(line->points, [](Vec2 point) { return point.x < -3 * kStep; });
  }
};

void BuildPages(Node& page) {
  Node& window = Well(page, At(32, 1300, 660, 390));
  window.Add<RectMask>();
  // The number of pages stands here, in the loop and in Setup; the three must change together.
  Node& content = window.AddChild("Content", Place::Left({}, {4 * 660, 390}));
  for (int i = 0; i < 4; ++i) {
    Node& sheet = content.AddChild("Page", Place::Left({660 * static_cast<float>(i), 0}, {660, 390}));
    Picture(sheet, Place::Center({}, {280, 280}), "art/pack-" + std::to_string(i + 1));
  }
  auto& pages = window.Add<ScrollPaging>();
  pages.content = content;
  pages.horizontal = true;
  pages.vertical = pages.inertia = false;
  AddPageDots(page, At(32, 1690, 660, 110), pages);
  pages.Setup(4);
}

}  // namespace

void BuildWidgetsPage(Node& page) {
  auto& toss = page.Add<Toss>();
  toss.bar = AddStepBar(page, At(32, 220, 740, 28));
  Plain(page, At(832, 180, 216, 112), "Toss").onClick.Add(toss, &Toss::Play);

  auto& hand = page.AddChild("Hand", At(32, 360, 740, 260)).Add<Hand>();
  Plain(page, At(832, 434, 216, 112), "Draw").onClick.Add(hand, &Hand::Draw);

  Node& chart = Well(page, At(32, 660, 1016, 300));
  chart.Add<RectMask>(Stretch::All(6));
  Node& price = chart.AddChild("Price", Stretch{});
  // With the pivot at the left middle, x runs from 0 and y around 0 as Price counts them, and
  // fillBaseY = -150 is the lower edge of the 300 high chart.
  price.SetPivot({0, 0.5f});
  auto& line = price.Add<UILineRenderer>();
  line.lineThickness = 6;
  line.lineSmoothness = 6;
  line.fillArea = true;
  line.fillBaseY = -150;
  Dress(price, [&line](const Mood& mood) {
    line.lineColor = mood.light;
    line.fillColor = mood.light.WithAlpha(0.4f);
    line.bottomFillColor = mood.light.WithAlpha(0);
  });
  price.Add<Price>().line = line;

  std::vector<std::string> numbers;
  for (int i = 2; i < 100; ++i) numbers.push_back(std::to_string(i));
  AddPicker(page, At(732, 1300, 316, 390)).Setup(std::move(numbers), 68);

  BuildPages(page);

  auto& card = page.AddChild("Tilted", At(400, 1000, 280, 260)).Add<PerspectiveImage>("art/cards/card-back");
  card.topLeft = {0.2f, 1};
  card.topRight = {0.8f, 1};
}

}  // namespace gems::demo
