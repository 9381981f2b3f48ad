/*
 * Plays a round of the tower. Setup clears the old tower and unlocks the machine once the view is
 * back at the ground. Each Drop lets the hanging floor fall while ExchangeFloor fetches the next,
 * then either Land adds it to _floors or it slides off and the lights go out. The height of the
 * tower decides where a floor lands, what the view follows and when a praise is due.
 */
#include "games/board/glendor/GlendorMachine.h"

#include <algorithm>
#include <ranges>

#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

constexpr int kFirstFloors = 5, kMostFloors = 160;
constexpr Vec2 kFloor = GlendorFloor::kSize;

}  // namespace

void GlendorMachine::Setup(const RoadModel& tower, int risk, int craneSpeed) {
  SetReadyToUse(false);
  if (!_pool)
    _pool = ObjectPool<GlendorFloor>(floorTemplate, *towerContainer, kFirstFloors, kMostFloors, false);
  // Only the address is kept, so the model has to outlive the round.
  _tower = &tower;
  _risk = risk;
  for (const auto& floor : _floors) floor->Leave();
  _floors.clear();

  craneController->Return();
  craneController->movementSpeed = static_cast<float>(craneSpeed);
  // The floor that hung there at the end of the last round is used for this one.
  if (!_hanging) TakeFloor();
  std::vector<float> multipliers;
  for (int floor = 0; floor < tower.StepCount(); ++floor)
    multipliers.push_back(tower.LaneAt(floor, risk).Multiplier);
  multiplierScroll->LoadMultipliers(std::move(multipliers));
  view->ResetClouds();
  ShowProgress();
  Settle().Forget();
}

Task<> GlendorMachine::Settle() {
  // If another Setup comes while the view still moves, the numbers differ and only the latest one
  // unlocks the machine.
  const int setup = ++_setups;
  co_await view->Follow(0);
  if (setup == _setups) SetReadyToUse(true);
}

void GlendorMachine::TakeFloor() {
  _hanging = _pool.GetObject();
  _hanging->Renew();
  craneController->Attach(*_hanging);
}

void GlendorMachine::ShowProgress() {
  progressText->SetText(Format("{0}/<color=#03FF69>{1}</color>", TowerHeight(), _tower->StepCount()));
}

// --- A floor

Task<> GlendorMachine::Drop(bool isSuccess) {
  // Kept here, because ExchangeFloor clears _hanging.
  const Ref<GlendorFloor> floor = _hanging;
  // Has to run up to its first wait before the next lines: only then is the floor in the tower's
  // coordinates, in which its x is read.
  const Task<> next = ExchangeFloor();
  const float y = kFloor.y * static_cast<float>(TowerHeight());
  // At most a third of its width off the middle, about 87. With three floors standing, it lands at
  // a y of 3 * 180 = 540.
  const float x = std::clamp(floor->node().anchoredPosition().x, -kFloor.x / 3, kFloor.x / 3);
  co_await floor->Fall({x, y});

  FeedbackManager::Provider()
      .Feed(isSuccess ? dropSoundSuccess : dropSoundFailed)
      .Feed(HapticPreset::HeavyImpact);
  view->Shake();
  // Told before Land adds the floor, as the tower's height changes there.
  onReached(isSuccess ? NextFloor().Multiplier : 0);
  if (isSuccess) {
    co_await Land(floor);
  } else {
    perfectTextAnim->node().SetActive(false);  // what is lost takes its place
    multiplierScroll->Dim();
    floor->SlideOff().Forget();
    // The lost floor was never put into _floors, so this leaves it alone.
    SwitchLights(false);
  }
  // A drop ends only when the next floor hangs and the crane is down again.
  co_await next;
}

Task<> GlendorMachine::Land(Ref<GlendorFloor> floor) {
  floor->Land();
  _floors.push_back(floor);
  multiplierScroll->NextMultiplier();
  ShowProgress();
  view->SpawnClouds();
  co_await view->Follow(kFloor.y * static_cast<float>(TowerHeight()));
  Praise();  // above the floor, which has sunk by now
  // The crane leaves only after the last floor, together with the floor it has already fetched.
  if (TowerHeight() < _tower->StepCount()) co_return;
  craneController->GoAway();
  co_await view->ShowWhole(kFloor.y * static_cast<float>(TowerHeight()));
}

void GlendorMachine::Celebrate() {
  for (const auto& standing : _floors) standing->Flicker();
}

// Takes back what a failed Drop did to multipliers and lights.
void GlendorMachine::Relight() {
  multiplierScroll->Light();
  SwitchLights(true);
}

// Floor by floor, from the top.
void GlendorMachine::SwitchLights(bool areOn) {
  Seconds after = 0s;
  for (const auto& floor : std::views::reverse(_floors)) {
    floor->SwitchLights(areOn, after);
    // In a tower of ten the lowest floor follows after 9 * 0.07 = 0.63 s.
    after += 0.07s;
  }
}

// The crane lets go, and comes back with another one.
Task<> GlendorMachine::ExchangeFloor() {
  _hanging->node().MoveTo(*towerContainer);
  _hanging = nullptr;
  co_await craneController->Rise();
  // Only while the arm is up, so the new floor opens clear of the falling one.
  TakeFloor();
  co_await Delay(0.2s, DestroyToken());
  co_await craneController->ComeDown();
}

void GlendorMachine::Praise() {
  constexpr struct {
    float share;
    std::string_view key;
  } kPraises[] = {{0.35f, "SUPER_WIN"}, {0.55f, "HUGE_WIN"}, {0.85f, "MEGA_WIN"}};
  for (const auto& [share, key] : kPraises) {
    // Rounded down: ten floors give praise at 3, 5 and 8. In a very low tower two shares can meet
    // at one height, and the first in the list wins.
    if (TowerHeight() != static_cast<int>(static_cast<float>(_tower->StepCount()) * share)) continue;
    light->Flare();
    return perfectTextAnim->Play(Localized(key));
  }
}

}  // namespace gems
