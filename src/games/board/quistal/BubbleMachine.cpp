/*
 * Keeps the water filled with bubbles: Setup spawns the first ones, and one that pops or escapes
 * is followed by a replacement from below. The bubbles in play are listed from the dearest to the
 * cheapest, which is also their order from back to front, so searches for a bubble in front go
 * through the list backwards. Each frame, active bubbles are pushed away from the host, the words
 * and each other. A bubble leaves the list before it plays its end, so it no longer pushes or
 * counts.
 */
#include "games/board/quistal/BubbleMachine.h"

#include <algorithm>
#include <ranges>

#include "foundation/util/EnumerableUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr int kFirstCopies = 16, kMostCopies = 400;
constexpr float kHostRadius = 160, kWordsRadius = 120;

// How far something is to go in this frame so that it lies beside the other one in the end.
Vec2 Apart(Vec2 way, float touch) {
  constexpr float kGap = 8;
  constexpr float kHaste = 8;  // in a second it would go so many times as far as they overlap
  const float distance = way.Length(), overlap = touch + kGap - distance;
  // Below a distance of 1 there is no usable direction, and dividing by it could go wrong at 0.
  if (overlap <= 0 || distance < 1) return {};
  // With a way of 100, a touch of 200 and a frame of 0.02 s, the overlap is 108 and the step 0.16
  // of it, about 17. The cap of one half keeps two bubbles that both give way from overshooting in
  // a long frame.
  return way / distance * overlap * std::min(0.5f, kHaste * Clock::Get().DeltaTime().count());
}

}  // namespace

void BubbleMachine::Setup(const BubbleModel& model, const BubbleBoardModel& board) {
  SetReadyToUse(false);
  // Made once and used again by later rounds.
  if (!_pool) _pool = ObjectPool<Bubble>(bubbleTemplate, *bubbleContainer, kFirstCopies, kMostCopies, false);
  // Old bubbles go first, since they still point to kinds of the previous board.
  ResetMachine();
  _model = &model;
  _board = &board;
  for (const BubblePopModel& kind : board.Bubbles) {
    // The upper end is left out of the draw, so 1 is added to make MaxBubbleCount possible.
    const int count = Random::Default().Whole(kind.MinBubbleCount, kind.MaxBubbleCount + 1);
    for (int i = 0; i < count; ++i) Spawn(kind, false);
  }
  SetReadyToUse(true);
}

void BubbleMachine::ResetMachine() {
  _bubbles.clear();
  _pool.ResetPool([](Bubble& bubble) { bubble.ReleaseToPool(); });
}

// --- Bubbles come

void BubbleMachine::Spawn(const BubblePopModel& kind, bool isFromBelow) {
  Bubble* bubble = _pool.GetObject();
  // The pool can run out of copies, and then nothing is spawned.
  if (!bubble) return;

  const float scale = ScaleOf(kind);
  const Vec2 at = FreePlace(Bubble::kSize / 2 * scale, isFromBelow);
  const int phase = _model->PhaseIndexOf(kind.Multiplier);
  bubble->Setup(kind, _model->Phases[phase], phase, at, scale);
  // Needed at every spawn, because going back to the pool clears both events.
  bubble->Clicked.Add(*this, &BubbleMachine::OnBubbleClicked);
  bubble->Escaped.Add(*this, &BubbleMachine::OnBubbleEscaped);

  bubble->node().SetAsLastSibling();
  // The new one goes right before the first that pays less, in the list and among the nodes: a 5
  // joining 10, 5, 2 comes after the other 5 and lies behind the 2. If none is cheaper, it stays
  // in front of all.
  const auto cheaper = std::ranges::find_if(
      _bubbles, [&](const auto& other) { return other->kind().Multiplier < kind.Multiplier; });
  if (cheaper != _bubbles.end()) bubble->node().SetSiblingIndex((*cheaper)->node().siblingIndex());
  _bubbles.insert(cheaper, bubble);
  if (isFromBelow) onBubbleRises();
}

// Of some places the one that is farthest from all other bubbles, so that each can be read.
Vec2 BubbleMachine::FreePlace(float radius, bool isFromBelow) const {
  constexpr int kTries = 12;
  const Rect water = bubbleContainer->LocalRect();
  Random& random = Random::Default();
  Vec2 best;
  // Lower than any distance, so the first try is always taken.
  float mostRoom = -1;
  for (int i = 0; i < kTries; ++i) {
    const float x = random.Between(water.min.x + radius, water.max.x - radius);
    const float y =
        isFromBelow ? water.min.y - radius : random.Between(water.min.y + radius, water.max.y - radius);
    // Room is the distance to the nearest centre, the host's included. From below, the tries
    // differ only in x.
    float room = (HostPlace() - Vec2{x, y}).Length();
    for (const auto& other : _bubbles)
      room = std::min(room, (other->node().anchoredPosition() - Vec2{x, y}).Length());
    if (room > mostRoom) {
      mostRoom = room;
      best = {x, y};
    }
  }
  return best;
}

// Within one look, the more a bubble pays the larger it is.
float BubbleMachine::ScaleOf(const BubblePopModel& kind) const {
  const int phaseIndex = _model->PhaseIndexOf(kind.Multiplier);
  float least = kind.Multiplier, most = kind.Multiplier;
  int alike = 0;
  for (const BubblePopModel& other : _board->Bubbles) {
    if (_model->PhaseIndexOf(other.Multiplier) != phaseIndex) continue;
    least = std::min(least, other.Multiplier);
    most = std::max(most, other.Multiplier);
    ++alike;
  }
  const BubblePhaseModel& phase = _model->Phases[phaseIndex];
  if (alike == 1) return Lerp(phase.MinScale, phase.MaxScale, 0.5f);
  // With multipliers 2, 3 and 4 in one phase and scales from 0.6 to 1, the 3 lies halfway and gets
  // 0.8. If several kinds pay the same there is no span to divide by, and they get the smallest
  // scale.
  return most > least ? Lerp(phase.MinScale, phase.MaxScale, (kind.Multiplier - least) / (most - least))
                      : phase.MinScale;
}

// Kinds are told apart by address, so they have to come from the board itself.
int BubbleMachine::CountOf(const BubblePopModel& kind) const {
  return static_cast<int>(
      std::ranges::count_if(_bubbles, [&](const auto& bubble) { return &bubble->kind() == &kind; }));
}

// Kinds that are at their maximum are left out, and the others are equally likely, whatever they
// pay. If all are full, none comes.
void BubbleMachine::SpawnReplacement() {
  std::vector<const BubblePopModel*> wanted;
  for (const BubblePopModel& kind : _board->Bubbles) {
    if (CountOf(kind) < kind.MaxBubbleCount) wanted.push_back(&kind);
  }
  if (!wanted.empty()) Spawn(*EnumerableUtils::PickRandom(wanted), true);
}

// Bubbles that touch push each other away, so that each can be read.
void BubbleMachine::OnUpdate() {
  for (size_t i = 0; i < _bubbles.size(); ++i) {
    Bubble& one = *_bubbles[i];
    if (!one.IsActive()) continue;
    const Vec2 fromHost = one.node().anchoredPosition() - HostPlace();
    // Below the host's place the height counts as 0, so such a bubble is pushed to the side and
    // not down.
    one.Push(Apart({fromHost.x, std::max(0.0f, fromHost.y)}, one.Radius() + kHostRadius));
    for (const auto& spot : words->taken())
      one.Push(Apart(one.node().anchoredPosition() - spot.rect.center(), one.Radius() + kWordsRadius));
    // Going only up to i meets each pair once, and both get the same push in opposite directions.
    for (size_t j = 0; j < i; ++j) {
      Bubble& other = *_bubbles[j];
      if (!other.IsActive()) continue;
      const Vec2 way = one.node().anchoredPosition() - other.node().anchoredPosition();
      const Vec2 push = Apart(way, one.Radius() + other.Radius());
      one.Push(push);
      other.Push(push * -1);
    }
  }
}

// --- And go

void BubbleMachine::Remove(Bubble& bubble) {
  std::erase_if(_bubbles, [&](const auto& other) { return other.get() == &bubble; });
}

void BubbleMachine::OnBubbleEscaped(Bubble& bubble) {
  // Taken out first, so that its kind has room again when the replacement is chosen.
  Remove(bubble);
  bubble.EscapeAndRelease();
  SpawnReplacement();
}

bool BubbleMachine::TryToPopBubble(Bubble& bubble) {
  const bool isPopped = bubble.kind().DrawPop();
  FeedbackManager::Provider().Feed(
      EnumerableUtils::PickRandom(isPopped ? bubblePopSounds : bubbleWobbleSounds),
      {.volume = HeardAt(0.5f)});
  if (isPopped) {
    Remove(bubble);
    // The replacement comes when the pop has been seen to its end, not at the tap.
    bubble.PopAndRelease({*this, &BubbleMachine::SpawnReplacement});
  } else {
    bubble.PlayWobble();
  }
  return isPopped;
}

void BubbleMachine::Dim() {
  // Without this, the delayed brightening of an earlier call would cut into the new dimming. The
  // water is dark after 0.15 s, and bright again after 1.7 s.
  KillTweens(water);
  Tween::Fade(water, 0.2f, 0.15s);
  Tween::Fade(water, 1, 0.4s).Delay(1.3s);
}

// --- For those who explain the game

Bubble* BubbleMachine::FrontMostBubble() const {
  const float ground = bubbleContainer->LocalRect().min.y;
  for (const auto& bubble : std::views::reverse(_bubbles)) {
    // One whose centre is still below the water's bottom is passed over.
    if (bubble->node().anchoredPosition().y > ground) return bubble.get();
  }
  return nullptr;
}

Bubble* BubbleMachine::GetFirstBubbleForTutorial() const {
  for (const auto& bubble : std::views::reverse(_bubbles)) {
    // Takes an active one of the lowest phase; the caller has to expect null when there is none.
    if (bubble->IsActive() && bubble->phaseIndex() == 0) return bubble.get();
  }
  return nullptr;
}

void BubbleMachine::SetActiveBubblesState(BubbleState state) {
  for (const auto& bubble : _bubbles) bubble->SetState(state);
}

void BubbleMachine::SetEnabled(bool isEnabled) {
  // Changes touch alone: the bubbles go on rising. Those spawned later are enabled by their own
  // Setup.
  for (const auto& bubble : _bubbles) bubble->SetInteractionEnabled(isEnabled);
}

}  // namespace gems
