/*
 * Lays out the road from pooled lanes and moves the hen, the light and the scroll along it
 * together. The index of her lane, -1 at the start, decides which tap counts and which lanes are
 * signed or reset. Setup builds a road and Restart brings her back on the same one. In between,
 * Move plays a step whose outcome is already decided; PrepareNextLane or CrossFinish follows a
 * pass, StandUp or GoBack a hit.
 */
#include "games/board/pollarn/PollarnMachine.h"

#include <algorithm>

#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Room.h"

namespace gems {
namespace {

constexpr int kFirstLanes = 16, kMostLanes = 150;
constexpr float kSignalChance = 0.1f, kFirefliesChance = 0.4f;  // with each vehicle
constexpr Seconds kJump = 0.2s, kWayHome = 0.6s;
constexpr float kStart = 85;       // where she waits
constexpr float kFirstLane = 360;  // its middle, from the lower edge of the road
constexpr float kFinish = 280;     // beyond the middle of the last lane
constexpr float kBeyond = 660;     // the finish the road goes on, so that she can be seen there

// The middles are one lane height apart: 360, 580, 800 and so on.
float MiddleOf(int lane) { return kFirstLane + PollarnLane::kHeight * static_cast<float>(lane); }

}  // namespace

// --- Between two rounds

void PollarnMachine::Setup(const Road& road, PollarnCharacter& character) {
  // Tells a GetReady that is still walking her home that it is out of date.
  ++_setups;
  if (_character != &character) {
    _character = character;
    roadDisplay->chickenIconImage->sprite = character.Data.ProgressIcon;
    character.SetState(PollarnCharacter::CharacterState::Happy);
  }
  if (!_pool) {
    _pool =
        ObjectPool<PollarnLane>(laneTemplate, *laneTemplate->node().parent(), kFirstLanes, kMostLanes, false);
  }
  // The pool takes all lanes back and hands them out again below, so the old list must be emptied
  // with it.
  _pool.ResetPool();
  _lanes.clear();

  const int count = road.model.StepCount();
  for (int i = 0; i < count; ++i) {
    PollarnLane& lane = *_lanes.emplace_back(_pool.GetObject());
    lane.node().SetAnchoredPosition({0, MiddleOf(i)});
    // Both handlers are set before the lane's Setup, which starts the traffic that calls them.
    lane.onMoveRequested = [this](int index) { OnMoveRequested(index); };
    lane.onVehicleStarted = [this](PollarnLane& started) { OnVehicleStarted(started); };
    lane.Setup(road.model.LaneAt(i, road.risk), i);
  }
  // With 10 lanes the last middle is 2340, the finish is at 2620 and the content is 3280 high.
  const float finish = MiddleOf(count - 1) + kFinish;
  finishLine->SetAnchoredY(finish);
  scroll->content->SetSizeDelta({0, finish + kBeyond});
  // Needs the lanes and the height of the content, so it comes after both.
  PaintGround();
  scrollController->interval = road.scrollInterval;
  _tutorialMinLane = road.tutorialMinLane;
  scroll->content->SetAnchoredY(0);
  character.MoveToInitialPosition(0s);
  light->SetAnchoredY(kStart);
  for (const auto& home : homeLights) home->alpha = 0;
  _current = -1;
  roadDisplay->Show(_current, count);
  MarkNextLane();
  SetReadyToUse(true);
}

// On both sides of the lanes it goes on, as far as it can be seen.
void PollarnMachine::PaintGround() {
  const Mood& mood = MoodOf(node());
  const float height = scroll->content->Height();
  constexpr float kSeen = 600, kHalf = PollarnLane::kHeight / 2;
  const Color verge = Mix(mood.abyss, mood.deep, 0.35f);
  // Insets count inwards from each edge, and negative ones reach beyond it. The lower verge ends
  // at 250, the lower edge of the first lane; the upper one starts where the last lane ends.
  ground->layers = {
      {.fill = verge, .inset = {.bottom = -kSeen, .top = height - MiddleOf(0) + kHalf}},
      {.fill = verge, .inset = {.bottom = MiddleOf(TotalLaneCount() - 1) + kHalf, .top = -kSeen}}};
  for (int i = 0; i < TotalLaneCount(); ++i) {
    // Runs from 0 on the first lane to 1 on the last. A road with a single lane would divide by
    // zero without the max.
    const float along = static_cast<float>(i) / static_cast<float>(std::max(1, TotalLaneCount() - 1));
    const Color color = Mix(Mix(gradientStartColor, gradientEndColor, along), mood.abyss, darkness[i % 2]);
    const float bottom = MiddleOf(i) - kHalf;
    for (const auto& [fill, from, to] : laneGround(color, mood)) {
      ground->layers.push_back(
          {.fill = fill, .inset = {.bottom = bottom + from, .top = height - bottom - to}});
    }
  }
}

// The lanes are reset before the next one is marked, since a reset signs them all as ahead. The
// machine is ready again only when she is home.
void PollarnMachine::Restart() {
  SetReadyToUse(false);
  _current = -1;
  ResetLanesFrom(0);
  MarkNextLane();
  GetReady().Forget();
}

Task<> PollarnMachine::GetReady() {
  const int setup = ++_setups;
  co_await WalkHome();
  // If another Restart or a Setup came during the walk, the count has moved on and this one leaves
  // the flag alone.
  if (setup == _setups) SetReadyToUse(true);
}

// The scroll is off while the road moves, so that the player can't pull against it. The moves
// aren't awaited; a delay of the same length stands for their end.
Task<> PollarnMachine::WalkHome() {
  scroll->SetEnabled(false);
  _character->StandUp();
  _character->hen->SetPose(Hen::Pose::Run);
  _character->MoveToInitialPosition(kWayHome);
  Tween::MoveY(scroll->content, 0, kWayHome);
  Tween::MoveY(light, kStart, kWayHome);
  for (const auto& home : homeLights) Tween::Fade(home, 0, 0.2s);
  roadDisplay->Show(-1, TotalLaneCount());
  co_await Delay(kWayHome, DestroyToken());
  _character->hen->StandUp();
  scroll->SetEnabled(true);
}

void PollarnMachine::OnMoveRequested(int lane) {
  // With the hen on lane 2 only a tap on lane 3 counts.
  if (lane == _current + 1) onMoveRequested();
}

void PollarnMachine::OnVehicleStarted(PollarnLane& lane) {
  Random& random = Random::Default();
  // Vehicles give no signal while she is still at the start. Fireflies don't depend on this.
  const bool isRoundRunning = _current >= 0;
  if (isRoundRunning && IsSeen(lane) && random.Between(0.0f, 1.0f) < kSignalChance) lane.vehicle->Signal();
  if (!fireflies || random.Between(0.0f, 1.0f) >= kFirefliesChance) return;
  const Vec2 middle = lane.node().anchoredPosition(), side{node().Width() / 2 + 100, 0};
  fireflies->Spawn(middle - side, middle + side);
}

bool PollarnMachine::IsSeen(const PollarnLane& lane) const {
  // The content's position is negative once scrolled: lane 4 at 1240 with the content at -880 is
  // 360 above the lower edge of the view.
  const float height = lane.node().anchoredPosition().y + scroll->content->anchoredPosition().y;
  return height > 0 && height < scroll->node().Height();
}

Ref<PollarnLane> PollarnMachine::GetIronHayLaneForTutorial() const {
  const int next = _current + 1;
  // With a minimum of 4 the first lane that qualifies is 5. The bounds are checked before
  // NextLane, which throws when there is none.
  if (next <= _tutorialMinLane || next >= TotalLaneCount() || !NextLane().IsGoldenHayReady()) return {};
  return NextLane();
}

// --- Across the road

Task<> PollarnMachine::HoldRoad() {
  scroll->SetEnabled(false);
  if (scrollController->IsScrolling()) co_await scrollController->ResetToStart().Await(DestroyToken());
  // Other code can run during the wait, so the scroll is switched off once more.
  scroll->SetEnabled(false);
}

// Behind the last lane is the finish.
Task<> PollarnMachine::Jump(int lane) {
  _character->SetState(PollarnCharacter::CharacterState::Jump);
  const float place = lane < TotalLaneCount() ? MiddleOf(lane) : finishLine->anchoredPosition().y;
  _character->MoveTo(place, kJump);
  Tween::MoveY(light, place, kJump);
  // The road scrolls one lane height per lane, but not past its end: with 3280 of content in a
  // view of 1500, lane 9 would ask for 1980 and gets 1780.
  const float hidden = std::max(0.0f, scroll->content->Height() - scroll->node().Height());
  const float scrolled = std::min(PollarnLane::kHeight * static_cast<float>(lane), hidden);
  Tween::MoveY(scroll->content, -scrolled, kJump, Ease::OutQuad);
  roadDisplay->Show(lane, TotalLaneCount());
  co_await Delay(kJump, DestroyToken());
}

Task<> PollarnMachine::Move(bool isPassed) {
  // Her index goes up before anything is shown, so from here on CurrentLaneIndex is the lane she
  // jumps to. The offer ends before the first wait.
  PollarnLane& lane = LaneAt(++_current);
  lane.EndOffer();
  co_await HoldRoad();
  co_await lane.MakeWay();
  if (_current > 0) LaneAt(_current - 1).Pass();
  if (isPassed) {
    lane.HoldBack();
    co_await Jump(_current);
    lane.Land();
    if (Random::Default().Whole(0, 3) == 0) _character->MakeSound();
    scroll->SetEnabled(true);
    co_return;
  }
  _character->isInDanger = true;
  // Not awaited here, so that the vehicle comes while she jumps.
  const Task<> end = lane.RunOver();
  co_await Jump(_current);
  // Waits until the danger flag is cleared, or at the latest until the vehicle is gone, so the
  // round can't hang if nothing clears it.
  co_await Until([&] { return !_character->isInDanger || end.completed(); }, DestroyToken());
  _character->TriggerDeath();
  FeedbackManager::Provider().Feed(Audio::Get().Clip("Thud")).Feed(HapticPreset::HeavyImpact);
  SignWayBehind(PollarnLane::Sign::Ahead);
  StopTraffic();
}

// There must be a next lane: the mark is skipped without one, but NextLane throws.
void PollarnMachine::PrepareNextLane() {
  MarkNextLane();
  NextLane().PrepareAsNextLane();
}

void PollarnMachine::MarkNextLane() {
  if (_current + 1 < TotalLaneCount()) NextLane().ShowSign(PollarnLane::Sign::Next);
}

// Her index stays on the last lane, and that is how ShowTake knows that she is home.
Task<> PollarnMachine::CrossFinish() {
  const CancellationToken token = DestroyToken();
  co_await UnscaledDelay(0.65s, token);
  co_await HoldRoad();
  LaneAt(_current).Pass();
  co_await Jump(TotalLaneCount());
  for (const auto& home : homeLights) Tween::Fade(home, 1, 0.25s);
}

Task<> PollarnMachine::Celebrate() {
  StopTraffic();
  _character->SetState(PollarnCharacter::CharacterState::Happy);
  co_await UnscaledDelay(2s, DestroyToken());
}

// --- A second chance

void PollarnMachine::StandUp() {
  _character->StandUp();
  SignWayBehind(PollarnLane::Sign::Passed);
  _character->MoveTo(MiddleOf(_current), kJump);
  LaneAt(_current).HoldBack();
  LaneAt(_current).Land();
  ResetLanesFrom(_current + 1);
  MarkNextLane();
  scroll->SetEnabled(true);
}

Task<> PollarnMachine::GoBack() {
  // The reset gets the lane she was hit on, and her index is one lower afterwards. Hit on lane 3
  // she returns to 2; hit on lane 0 she gets -1, walks home and lands nowhere.
  ResetLanesFrom(_current--);
  SignWayBehind(PollarnLane::Sign::Passed);
  _character->StandUp();
  co_await (_current < 0 ? WalkHome() : Jump(_current));
  if (_current >= 0) LaneAt(_current).Land();
  PrepareNextLane();
  scroll->SetEnabled(true);
}

// What she has passed is worth something only while she stands.
void PollarnMachine::SignWayBehind(PollarnLane::Sign sign) {
  for (int i = 0; i < _current; ++i) LaneAt(i).ShowSign(sign);
}

void PollarnMachine::ResetLanesFrom(int index) {
  for (int i = index; i < TotalLaneCount(); ++i) LaneAt(i).ResetLane();
}

void PollarnMachine::StopTraffic() {
  for (const auto& lane : _lanes) lane->StopTraffic();
}

}  // namespace gems
