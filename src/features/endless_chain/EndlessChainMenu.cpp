/*
 * Runs an endless chain of rewards: it lays out a window of steps, opens the head, and after a
 * claim moves the rest up and adds a new one. The positions run from the newest step to the head,
 * while _items and _arrows run from the head back, so indices are mirrored between them. Showing
 * fills both lists and unlocks the head last; a claim stores its progress at once and then slides
 * the chain, which again ends with the unlocking. Hiding cancels both through one token. The first
 * claim starts the clock, and when it runs out the head is locked.
 */
#include "features/endless_chain/EndlessChainMenu.h"

#include <algorithm>

#include "features/endless_chain/ClockAnimation.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/screens/Host.h"
#include "platform/base/Random.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Screen.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/GemDisplay.h"
#include "ui/widgets/UILineRenderer.h"

namespace gems {
namespace {

constexpr Seconds kBetween = 0.07s;  // things that set off one after the other

int64_t Now() { return DateUtils::CurrentUTCTimeToMillisecond(); }

}  // namespace

// --- Showing

void EndlessChainMenu::OnCreate() {
  _itemPool = ObjectPool<EndlessChainItem>(itemTemplate, *container, 0, kMostItems);
  _arrowPool = ObjectPool<Image>(arrowTemplate, *container, 0, kMostItems);
}

// As long as a step can be claimed: a video or a purchase may end while the screen leaves.
void EndlessChainMenu::OnEnable() { Subscribe(&EndlessChainMenu::OnItemClaimed); }

void EndlessChainMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  _showing = CancellationSource();
  SetupAsync(_showing.token()).Forget();
}

void EndlessChainMenu::OnBeforeHide() {
  BaseMenu::OnBeforeHide();
  _countdownTimer.Stop();
  _showing.Cancel();
}

Task<> EndlessChainMenu::SetupAsync(CancellationToken token) {
  // Comes first, since a reset changes the usage that the lines below read.
  StartOverWhenDue();
  const auto current = Configs()->EndlessChainModel.GetCurrentSegment(Account().SoftCurrencyBalance());
  const bool hasSteps = current.segment && !current.segment->Steps.empty();
  states.Set(hasSteps ? State::Ready : State::Retry);
  // The pools and lists are emptied before the early exit, so nothing of the last showing remains
  // when there are no steps.
  _itemPool.ResetPool();
  _arrowPool.ResetPool();
  _items.clear();
  _arrows.clear();
  headLight->GoOut();
  // The countdown stands outside the stage that the Ready state shows, so it is hidden by hand.
  if (!hasSteps) co_return countdownContainer->SetActive(false);
  _segment = *current.segment;
  LayOut();
  TryStartTimer();

  const int shown = static_cast<int>(_positions.size());
  const int count = static_cast<int>(_segment.Steps.size());
  // With 10 steps, a last claim of -1 gives 0 and 3 gives 4. 9 gives 10, which AddItem wraps to
  // step 0.
  const int next = std::max(-1, Account().EndlessChainUsage().LastClaimedStepIndex) % count + 1;
  for (int i = 0; i < shown; ++i) {
    EndlessChainItem& item = AddItem(next + i);
    // Each card enters at position 0 and goes as far as is still free: of 6, the first goes to 5,
    // the head, and the last stays at 0.
    item.MoveAlong(PathBetween(0, shown - 1 - i), token).Forget();
    co_await Delay(kBetween * static_cast<float>(i), token);
  }
  co_await Delay(0.1s, token);
  // From the head back, so that _arrows.front() is the arrow that leaves with the head.
  for (auto spot = _arrowSpots.rbegin(); spot != _arrowSpots.rend(); ++spot) {
    co_await BringArrow(AddArrow(), *spot, token);
  }
  TryUnlockFirstItem();
}

void EndlessChainMenu::LayOut() {
  // At least two, so that there is a first and a last position and an arrow between them.
  const int shown = std::clamp(Configs()->EndlessChainModel.ShownItemCount, 2, kMostItems);
  const Vec2 item = itemTemplate->node().Size();
  // Cards of 300 with gaps of 100 fit (800 + 100) / 400 = 2 times, or (1100 + 100) / 400 = 3
  // times.
  container->SetSize({shown <= 6 ? 800.0f : 1100.0f, 1500});  // two or three side by side
  _positions = ChainPositions({.size = container->Size(), .itemSize = item, .spacing = spacing}, shown);
  const Vec2 room = container->parent()->Size();
  const float height = _positions.back().y - _positions.front().y + item.y;
  // As large as the room allows: at most 1.25, no wider than 94 % of the room and no higher than
  // it. A room 1000 wide lets a container of 800 grow to 1.175 if the height permits.
  container->SetScale(std::min({1.25f, 0.94f * room.x / container->Width(), room.y / height}));
  _arrowSpots = ChainArrows(_positions);
  headLight->node().SetAnchoredPosition(_positions.back());
  headLight->gem->SetAnchoredPosition(_positions.back());
  onPathChanged(_positions);
}

EndlessChainItem& EndlessChainMenu::AddItem(int step) {
  const int count = static_cast<int>(_segment.Steps.size());
  EndlessChainItem& item = *_itemPool.GetObject();
  item.node().SetAsLastSibling();
  item.Setup(_segment.Steps[step % count], step % count, count);
  _items.emplace_back(item);
  return item;
}

Ref<Node> EndlessChainMenu::AddArrow() { return _arrows.emplace_back(_arrowPool.GetObject()->node()); }

// Both ends included, forwards or backwards.
std::vector<Vec2> EndlessChainMenu::PathBetween(int from, int to) const {
  // From 3 to 1 gives positions 3, 2, 1; equal ends give a single one. Both must be valid indices.
  std::vector<Vec2> path{_positions[from]};
  while (from != to) path.push_back(_positions[from += from < to ? 1 : -1]);
  return path;
}

Task<> EndlessChainMenu::BringArrow(Ref<Node> arrow, ArrowSpot spot, CancellationToken token) {
  arrow->SetAnchoredPosition(spot.at - Vec2{100, 0});
  arrow->SetRotation(spot.angle);
  arrow->SetScale(0);
  Tween::Scale(arrow, 1, 0.15s, Ease::OutBack);
  co_await Tween::MoveX(arrow, spot.at.x, 0.15s, Ease::OutBack).Await(token);
}

// --- Its hours

void EndlessChainMenu::StartOverWhenDue() {
  const EndlessChainModel& model = Configs()->EndlessChainModel;
  const int64_t activatedAt = Account().EndlessChainUsage().ActivatedAt;
  // Due once the open time and the rest are both over. A chain that was never activated has
  // nothing to reset.
  if (activatedAt < 1 || Now() < activatedAt + model.DurationMs + model.IntervalMs) return;
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::EndlessChainUsage, ToJson(EndlessChainUsage())});
}

void EndlessChainMenu::TryStartTimer() {
  const int64_t activatedAt = Account().EndlessChainUsage().ActivatedAt;
  countdownContainer->SetActive(activatedAt > 0);
  const int64_t remaining = activatedAt + Configs()->EndlessChainModel.DurationMs - Now();
  if (remaining > 0) _countdownTimer.Start(static_cast<double>(remaining));
}

void EndlessChainMenu::TryUnlockFirstItem() {
  // Open before the first claim, which starts the clock, and while the clock runs. TryStartTimer
  // must therefore have been called before.
  const bool isOpen = _countdownTimer.IsRunning() || Account().EndlessChainUsage().ActivatedAt <= 0;
  if (!isOpen || _items.empty()) return;
  _items.front()->SetLocked(false);
  headLight->Come();
}

void EndlessChainMenu::OnTimeOver() {
  if (_items.empty()) return;
  _items.front()->SetLocked(true);
  headLight->GoOut();
}

// --- A claim

void EndlessChainMenu::OnItemClaimed(const EndlessChainItemClaimEvent& claim) {
  // Progress is stored before the animation, which hiding the menu may cut short.
  UpdateUsage();
  headLight->FlareUp();
  Slide(claim.Item, _showing.token()).Forget();
}

void EndlessChainMenu::UpdateUsage() {
  EndlessChainUsage usage = Account().EndlessChainUsage();
  // Compares the old index and then raises it: -1 counts as the first claim and becomes 0. It is
  // not wrapped here but in SetupAsync.
  const bool isFirst = usage.LastClaimedStepIndex++ < 0;
  if (isFirst) usage.FirstClaimedAt = usage.ActivatedAt = Now();
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::EndlessChainUsage, ToJson(usage)});
  Account().SaveData(false);  // together with the reward that is noted now
  if (isFirst) TryStartTimer();
}

// The head says goodbye by itself. Its arrow turns round and falls, the others move up, and a new step follows.
Task<> EndlessChainMenu::Slide(Ref<EndlessChainItem> claimed, CancellationToken token) {
  // The head is unlocked after the last arrow has arrived, so _arrows is not empty beyond this
  // check.
  if (_items.empty() || _items.front() != claimed) co_return;
  // The farewell of the card takes 1.6 s and hides it by itself; the slide starts just before its
  // end.
  co_await Delay(1.5s, token);
  _items.erase(_items.begin());
  const Ref<Node> arrow = _arrows.front();
  _arrows.erase(_arrows.begin());
  co_await DropArrow(arrow, token);
  co_await MoveUp(token);
  co_await AddLast(token);
  TryUnlockFirstItem();
}

Task<> EndlessChainMenu::DropArrow(Ref<Node> arrow, CancellationToken token) {
  const float x = arrow->anchoredPosition().x;
  Tween::Rotate(arrow, arrow->rotation().z + 180, 0.3s, Ease::OutBack);
  Tween::MoveX(arrow, x - 80, 0.25s, Ease::InOutBack);
  co_await Delay(0.225s, token);
  const auto tremble = [](const Ref<Node>& node) {
    const float angle = Random::Default().Between(3.0f, 5.0f);
    const float side = Random::Default().Between(0.0f, 1.0f) > 0.5f ? -1 : 1;
    Tween::PunchRotation(node, side * angle, 0.25s, {.vibrato = 5, .elasticity = 0.5f});
  };
  for (const auto& item : _items) tremble(item->node());
  for (const auto& other : _arrows) tremble(other);
  co_await Delay(0.3s, token);
  // Falls on while the others already move up: the method returns 0.1 s into this 0.3 s move.
  Tween::MoveX(arrow, x - 200, 0.3s, Ease::OutSine);
  Tween::Scale(arrow, Vec2{1, 0}, 0.3s, Ease::OutSine).Delay(0.1s).OnComplete({arrow, [arrow] {
                                                                                 arrow->SetActive(false);
                                                                               }});
  co_await Delay(0.1s, token);
}

Task<> EndlessChainMenu::MoveUp(CancellationToken token) {
  const int last = static_cast<int>(_positions.size()) - 1;
  for (int i = 0; i < std::ssize(_items); ++i) {
    // With 6 shown, 5 cards are left: card 0 goes from 4 to 5 and card 4 from 0 to 1, which leaves
    // position 0 free for AddLast.
    _items[i]->MoveAlong(PathBetween(last - 1 - i, last - i), token).Forget();
    // There is one arrow fewer than cards; the first takes the spot next to the head.
    if (i < std::ssize(_arrows)) {
      const ArrowSpot spot = _arrowSpots[_arrowSpots.size() - 1 - static_cast<size_t>(i)];
      const Ref<Node>& arrow = _arrows[i];
      Tween::Move(arrow, spot.at, 0.25s, Ease::InOutSine);
      Tween::Rotate(arrow, spot.angle, 0.25s, Ease::InOutSine);
    }
    co_await Delay(kBetween * static_cast<float>(i + 1), token);
  }
  co_await Delay(0.2s, token);
}

Task<> EndlessChainMenu::AddLast(CancellationToken token) {
  // A path of one point puts the card in place. The index after the last card's may run past the
  // segment, and AddItem wraps it.
  co_await AddItem(_items.back()->Index() + 1).MoveAlong(PathBetween(0, 0), token);
  co_await BringArrow(AddArrow(), _arrowSpots.front(), token);
}

// --- The screen

namespace {

// The steps hang on a real chain, which comes out of the dark.
class ChainLinks : public Graphic {
 public:
  ChainLinks() { touchable = false; }

  void Follow(const std::vector<Vec2>& positions) {
    _links.clear();
    if (positions.empty()) return;
    const Vec2 first = positions.front();
    // Comes in from the right, 280 below the newest step, and curls up to it from the left.
    std::vector<Vec2> way{{620, first.y - 280},
                          {0, first.y - 280},
                          {first.x - 40, first.y - 262},
                          {first.x - 176, first.y - 140},
                          {first.x - 130, first.y - 10}};
    way = UILineRenderer::InterpolatePoints(way, 12);
    way.insert(way.begin(), way.front() + Vec2{kLink * 70, 0});  // from beyond the edge of the widest window
    way.insert(way.end(), positions.begin(), positions.end());
    // A link every so often, whatever the points are.
    float passed = 0;
    for (size_t i = 1; i < way.size(); ++i) {
      const Vec2 step = way[i] - way[i - 1];
      const float length = step.Length();
      // What is left over carries on into the next stretch: after one of 50 with a link at its
      // start, 58 - 50 = 8, so the next link lies 8 into the following one. A stretch of no length
      // is skipped, so nothing is divided by zero.
      for (; passed < length; passed += kLink) {
        _links.push_back({way[i - 1] + step * (passed / length), step.Normalized(), first.y});
      }
      passed -= length;
    }
  }

  void Draw(Painter& painter, const Rect&) override {
    const Mood& mood = MoodOf(node());
    const struct {
      float width;
      Color color;
    } coats[] = {{32, Mix(mood.abyss, mood.raised, 0.5f)},
                 {22, Mix(mood.raised, mood.light, 0.45f)},
                 {7, Mix(mood.abyss, mood.deep, 0.8f)}};
    const float edge = Screen::Get().size().x / 2 + kLink;
    for (const Link& link : _links) {
      // The lead-in runs far out to the right, and its links beyond the window are not drawn.
      if ((painter.transform * link.at).x > edge) continue;
      // Darkest from 290 below the newest step, full from 70 below it: at 280 below, light is 10 /
      // 220 and the alpha about 0.19.
      const float light = Clamp01((link.at.y - link.firstY + 290) / 220);
      const Vec2 ends[] = {link.at - link.along * 12, link.at + link.along * 12};
      for (const auto& [width, coat] : coats)
        painter.Line(ends, width, coat.WithAlpha(0.15f + 0.85f * light));
    }
  }
  float Reach() const override { return kAnywhere; }

 private:
  static constexpr float kLink = 58;
  struct Link {
    Vec2 at, along;
    float firstY;
  };
  std::vector<Link> _links;
};

void AddClock(EndlessChainMenu& menu) {
  Node& clock =
      AddBody(menu.node(), "Countdown", Place::Top({0, -212}, {440, 112}), Panel::kPill, Bodies::Well);
  menu.countdownContainer = clock;
  Node& face = Picture(clock, Place::Left({-30, 0}, {138, 148}), "art/rewards/clock-face").node();
  Dress(face, [&image = *face.Get<Image>()](const Mood& mood) {
    image.color = Mix(mood.light, Color::White(), 0.25f);
  });
  Node& hand =
      Picture(face, Place{{0.5f, 0.5f}, {0, -5}, {20, 50}, {0.5f, 0.2f}}, "art/rewards/clock-hand").node();
  clock.Add<ClockAnimation>().clockHand = hand;
  menu.countdownText = Label(clock, Place::Right({-30, 0}, {290, 112}), "", Type::Row.Sized(76));
}

}  // namespace

void BuildEndlessChain(Node& screen) {
  auto& menu = screen.Add<EndlessChainMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.573f}, .radius = {820, 860}, .strength = 0.16f});

  Node& stage = screen.AddChild("Stage", Stretch{.bottom = 160, .top = 320});
  Node& container = stage.AddChild("Chain", Place::Center({}, {}));
  menu.container = container;
  menu.spacing = {100, 80};
  menu.headLight = AddHeadLight(container);
  auto& links = container.AddChild("Links", Place::Center({}, {})).Add<ChainLinks>();
  // The links hang centred in the container, so they can use the positions of the cards as they
  // are.
  menu.onPathChanged.Add(links, &ChainLinks::Follow);
  menu.headLight->gem = Gem(container, Place::Center({}, {240, 240})).node();
  menu.headLight->gem->SetRotation(6);

  // Built once and kept inactive; the pool takes it as its pattern, as it does the arrow below.
  menu.itemTemplate = container.Build("Step", BuildChainItem).Get<EndlessChainItem>();
  menu.itemTemplate->node().SetActive(false);
  menu.arrowTemplate = container
                           .Build("Arrow",
                                  [](Node& arrow) {
                                    arrow.SetSize({70, 46});
                                    arrow.Add<Image>("art/rewards/chain-arrow").color =
                                        Mix(MoodOf(arrow).light, Color::White(), 0.3f);
                                  })
                           .Get<Image>();
  menu.arrowTemplate->node().SetActive(false);

  Node& nothing = AddSadHost(screen, Localized("ENDLESS_CHAIN.NOTHING"));
  menu.states.Add(EndlessChainMenu::State::Ready, {stage});
  menu.states.Add(EndlessChainMenu::State::Retry, {nothing});

  AddClock(menu);
  AddPopupBalance(screen, Place::TopLeft({32, -44}, {440, 104}));
  CloseButton(screen).onClick.Add(menu, &EndlessChainMenu::ReturnPreviousMenu);
  ComeAndGo(menu);
}

}  // namespace gems
