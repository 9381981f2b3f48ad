/*
 * Keeps the player's streak as a row of pooled markers with a fill behind them. A streak update is
 * turned into the next progress, stored, paid and only then animated, so the stored value never
 * waits for the animation. An offer on the reached step opens once the fill has arrived, and until
 * its menu is left the step before it stays stored. Setup comes before the rest, as it sets the
 * model and the markers that the other methods read.
 */
#include "games/specialty/brennel/StreakProgressBar.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/SkillGameEvents.h"
#include "foundation/layout/RectTransformUtils.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kMostOfAKind = 10;

}  // namespace

// On a streak bar a miss goes back to -1; on other bars a miss before the last step changes
// nothing. At the last step each counted shot raises completions until the reset count starts the
// bar over. With five steps and a reset count of 2, a goal at {4, 0} gives {4, 1}, and the next
// goal gives {0, 0}.
std::optional<StreakProgress> NextStreakProgress(const StreakBarModel& bar, StreakProgress from,
                                                 bool isSuccess) {
  const StreakProgress start{isSuccess ? 0 : -1, 0};
  const bool isComplete = from.step >= static_cast<int>(bar.Steps.size()) - 1;
  if (!isSuccess && bar.IsStreak) return start;
  if (!isSuccess && !isComplete && from.completions < bar.CompletionResetCount) return std::nullopt;
  if (isComplete) ++from.completions;
  if (from.completions >= bar.CompletionResetCount) return start;
  if (!isComplete) ++from.step;
  return from;
}

// --- Its steps

void StreakProgressBar::Setup(const StreakBarModel& model) {
  _model = &model;
  // The pool is built once and reused by later calls, which only take their markers back and hand
  // them out again.
  if (!_pool) {
    const auto item = [this](const Ref<StreakStep>& step) {
      return PoolItem<StreakStep>{step, itemContainer, 1, kMostOfAKind};
    };
    _pool = ObjectPool<StreakStep>({item(stepTemplate), item(rewardStepTemplate), item(popupTemplate)});
  }
  _pool.ResetPool();
  _steps.clear();
  if (!IsConfigured()) return;
  const int last = static_cast<int>(model.Steps.size()) - 1;
  for (int i = 0; i <= last; ++i) {
    const StreakBarStepModel& step = model.Steps[i];
    StreakStep* marker = step.Type == StreakRewardType::Gem     ? _pool.GetObject<RewardStep>()
                         : step.Type == StreakRewardType::Popup ? _pool.GetObject<PopupStep>()
                                                                : _pool.GetObject<StreakStep>();
    marker->Setup(i + 1, step);
    // Markers spread evenly from edge to edge: of five, the third sits at 2 / 4 = 0.5. A single
    // marker stands at 0, which also avoids dividing by zero.
    RectTransformUtils::SetAnchorX(marker->node(),
                                   last > 0 ? static_cast<float>(i) / static_cast<float>(last) : 0);
    _steps.emplace_back(marker);
  }
  ShowStored();
}

void StreakProgressBar::UpdateVisibility(bool isActive) { node().SetActive(isActive && IsConfigured()); }

// Also while it is hidden: a boost that was accepted hides it at once.
void StreakProgressBar::OnCreate() { Subscribe(&StreakProgressBar::OnMenuChanged); }

void StreakProgressBar::OnEnable() {
  Subscribe(&StreakProgressBar::OnStreakUpdate);
  ShowStored();
}

void StreakProgressBar::ShowStored() {
  // While an offer is open the stored step is one short, so it is added back here. Only the step
  // is restored; completions stay as they are.
  _progress.step = Account().LastStreak() + (_openOffer != MenuType::None);
  SetProgress(GetFillProgress(), false);
  UpdateStepStates();
}

// Uses the same division as the marker anchors, so the fill ends exactly at the reached marker.
// Change both together.
float StreakProgressBar::GetFillProgress() const {
  if (_progress.step <= 0 || _steps.size() < 2) return 0;
  return Clamp01(static_cast<float>(_progress.step) / static_cast<float>(_steps.size() - 1));
}

void StreakProgressBar::UpdateStepStates() {
  for (int i = 0; i < std::ssize(_steps); ++i) {
    _steps[i]->SetState(i < _progress.step    ? ProgressState::Passed
                        : i == _progress.step ? ProgressState::Current
                                              : ProgressState::NotPassed);
  }
  if (!_steps.empty()) {
    // Counts steps reached, not their index: at -1 the light is out, at step 1 of five it is 0.4,
    // and at the last step it is full.
    const float share = static_cast<float>(_progress.step + 1) / static_cast<float>(_steps.size());
    Tween::Fade(crowdLight, Clamp01(share), 0.3s);
  }
}

// None for a step of a longer bar that was configured when it was stored.
StreakStep* StreakProgressBar::ReachedStep() const {
  const auto step = static_cast<size_t>(_progress.step);
  return _progress.step >= 0 && step < _steps.size() ? _steps[step].get() : nullptr;
}

// --- A shot

void StreakProgressBar::StoreStep(int step, MenuType offer) {
  _openOffer = offer;
  const int stored = offer != MenuType::None ? step - 1 : step;
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastStreak, .Value = stored});
}

// Leaves the shown progress alone, so the bar doesn't give the miss away; it falls when the streak
// update comes.
void StreakProgressBar::StoreDrawnMiss() {
  if (onAir() && IsConfigured() && _model->IsStreak) StoreStep(-1);
}

void StreakProgressBar::OnStreakUpdate(const StreakUpdateEvent& update) {
  const auto next = NextStreakProgress(*_model, _progress, update.IsSuccess);
  if (!next) return;
  _progress = *next;
  StreakStep* step = ReachedStep();
  // Stored before the reward is paid, in the same call, with no wait between them.
  StoreStep(_progress.step, step ? step->Offer() : MenuType::None);
  if (step) step->PayReward();
  AnimateStepProgress().Forget();
}

// Leaving the offer's menu counts as the answer, whatever it was. Storing again clears the open
// offer, so a later menu change does nothing.
void StreakProgressBar::OnMenuChanged(const MenuChangedEvent& change) {
  if (_openOffer != MenuType::None && change.From == _openOffer) StoreStep(_progress.step);
}

Task<> StreakProgressBar::AnimateStepProgress() {
  co_await WithToken(SetProgressAsync(GetFillProgress(), _progress.step > 1), DestroyToken());
  UpdateStepStates();
  // Looked up after the wait, so it is the step that is current by then. After a fall to -1 there
  // is none, and no sound, punch or offer follows.
  const Ref<StreakStep> step = ReachedStep();
  if (!step) co_return;
  // Each one sounds higher than the last.
  FeedbackManager::Provider().Feed(Feedback::GemReveal,
                                   {.pitch = 1 + 0.06f * static_cast<float>(_progress.step)});
  CompleteTweens(step->node());
  Tween::PunchScale(step->node(), 0.25f, 0.3s);
  if (step->Offer() != MenuType::None) MenuManager::Navigate(step->Offer());
}

// --- The template

StreakProgressBar& AddStreakBar(Node& screen) {
  const BuildScope scope;
  Node& node = screen.AddChild("StreakBar", Place::Top({40, -203}, {796, 26}));
  auto& bar = node.Add<StreakProgressBar>();
  BuildProgressBar(bar, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.light, mood.deep, 0.5f), mood.light}}};
  });
  bar.itemContainer = node.AddChild("Steps", Stretch{});
  const auto add = [&bar](std::string name, void (*build)(Node&)) {
    Node& step = bar.itemContainer->Build(std::move(name), build);
    // The templates are inactive, so that they don't show on the bar themselves.
    step.SetActive(false);
    return Ref<Node>(step);
  };
  bar.stepTemplate = add("Step", BuildStreakStep)->Get<StreakStep>();
  bar.rewardStepTemplate = add("Reward", BuildRewardStep)->Get<RewardStep>();
  bar.popupTemplate = add("Offer", BuildPopupStep)->Get<PopupStep>();
  return bar;
}

}  // namespace gems
