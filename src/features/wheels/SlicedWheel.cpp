/*
 * Builds a wheel from its model and takes a turn from the draw to the shown result. Showing it
 * resets the state, builds the slices over several frames and then calls OnReady, where the
 * derived wheel decides about the button. Spin draws the result first and then turns the wheel to
 * it; ShowResult and SwitchToComplete follow when it stands still. The draw is kept in the
 * preferences until EndTurn, which the derived wheel has to call when it gives out the reward.
 */
#include "features/wheels/SlicedWheel.h"

#include <algorithm>

#include "foundation/saving/PrefsUtils.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

void SlicedWheel::OnEnable() {
  _response.reset();
  Initialize();
}

void SlicedWheel::Initialize() {
  uiStates.Set(SpinState::Start);
  winLight->SetActive(false);
  // One that is switched off from afar goes on until it is left: its turns are still sold.
  if (!_model || !ConfiguredModel().Items.empty()) _model = &ConfiguredModel();
  // Nobody can spin before OnReady, as slices may still be missing.
  UpdateSpinButton(SpinButtonState::Loading);
  StartRoutine(BuildSlices());
}

// The first time one appears each frame. They stay for the later showings.
Routine SlicedWheel::BuildSlices() {
  // Slices from an earlier showing are fitted again, because the model may have changed since.
  for (size_t i = 0; i < _slices.size(); ++i) FitSlice(i);
  while (AddMissingSlice()) co_yield OneFrame{};
  OnReady();
}

// Makes all slices at once instead of one each frame. BuildSlices then finds none missing.
void SlicedWheel::Prepare() {
  if (!_model) _model = &ConfiguredModel();
  while (AddMissingSlice()) {
  }
}

bool SlicedWheel::AddMissingSlice() {
  if (_slices.size() >= Model().Items.size()) return false;
  _slices.emplace_back(makeSlice());
  FitSlice(_slices.size() - 1);
  return true;
}

void SlicedWheel::FitSlice(size_t index) {
  const std::vector<FortuneWheelItemModel>& items = Model().Items;
  const bool isUsed = index < items.size();
  WheelSlice& slice = *_slices[index];
  // Slices are never removed. After a change from 8 items to 6, the last two are only hidden.
  slice.SetActive(isUsed);
  if (!isUsed) return;
  const FortuneWheelItemModel& item = items[index];
  // With 8 items each slice is 45 degrees wide.
  slice.Fit(item, item.Index, 360 / static_cast<float>(items.size()));
  PaintSlice(index);
}

void SlicedWheel::PaintSlice(size_t index) {
  const FortuneWheelItemModel& item = Model().Items[index];
  const bool isBest = item.Index == BestItem();
  // The paints take turns: with two of them, slices 0, 2 and 4 look alike.
  SlicePaint paint = _paints[index % _paints.size()];
  if (isBest) paint.face = Model().MostValuedSliceColor().value_or(Color::Hex(0xFF9F38));
  // An item's own colour goes before that of the best slice, and this before the paint in turn.
  paint.face = item.Color.value_or(paint.face);
  _slices[index]->Paint(paint, isBest && !item.Color);
}

void SlicedWheel::PaintSlices(std::vector<SlicePaint> inTurn) {
  _paints = std::move(inTurn);
  for (size_t i = 0; i < _slices.size() && i < Model().Items.size(); ++i) PaintSlice(i);
}

// The first of equal ones.
int SlicedWheel::BestItem() const {
  // Needs at least one item, since the result is dereferenced unchecked.
  return std::ranges::max_element(Model().Items, {}, [](const auto& item) { return item.Reward.Value; })
      ->Index;
}

void SlicedWheel::UpdateSpinButton(SpinButtonState state) {
  spinButtonStates.Set(state);
  spinButton->interactable = state == SpinButtonState::Spin;
  // Wheels without a provider leave the tutorials alone.
  if (!spinAssistProvider) return;
  auto& tutorials = TutorialService();
  spinButton->interactable ? tutorials.EnableClickAssist(*spinAssistProvider)
                           : tutorials.DisableClickAssist();
}

bool SlicedWheel::Spin() {
  if (IsSpinning() || IsLeaving()) return false;  // a turn that was paid for stays
  uiStates.Set(SpinState::Running);
  UpdateSpinButton(SpinButtonState::Loading);
  const bool isDrawn = Guarded("The draw of a wheel", [this] { _response = Draw(); });
  // Without a draw the wheel goes back to its start, and OnReady sets the button anew.
  if (!isDrawn) {
    uiStates.Set(SpinState::Start);
    OnReady();
    return false;
  }
  OnSpinStarted();
  return true;
}

// Who ends the app before the credit has the same turn again, or he could go on until he likes what he sees.
const FortuneWheelItemModel& SlicedWheel::Draw() const {
  const auto& items = Model().Items;
  const auto last = PrefsUtils::GetValue(DrawKey(), int64_t{-1});
  // The stored index is used only if it still fits the model. A stored 5 holds with 8 items, but
  // with 4, or when its chance is now zero, a new draw is made.
  if (std::in_range<size_t>(last) && last < std::ssize(items) && items[last].Chance > 0) {
    return items[last];
  }
  const FortuneWheelItemModel& item = Model().Run();
  // Stored before the wheel turns. The index is later used as a position in the items, so each
  // item's Index has to equal its place in the list.
  PrefsUtils::SetValue(DrawKey(), int64_t{item.Index});
  return item;
}

const char* SlicedWheel::DrawKey() const {
  // Separate keys, so that an open turn on one wheel doesn't decide the other.
  return TWheel() == WheelType::Special ? "special_wheel_draw" : "fortune_wheel_draw";
}

void SlicedWheel::EndTurn() { PrefsUtils::DeleteKey(DrawKey()); }

void SlicedWheel::OnSpinStarted() {
  UpdateSpinButton(SpinButtonState::SpinInProgress);
  wheelSpinSfx->PlayAsync(3.8s).Forget();
  const float angle = 360 / static_cast<float>(Model().Items.size());
  // The half aims at the middle of the slice: of 8 slices, index 2 lies at 45 * 2.5 = 112.5
  // degrees.
  wheelController->Run(angle * (0.5f + static_cast<float>(_response->Index)),
                       {*this, &SlicedWheel::ShowResult});
  OnSpinStart();
}

void SlicedWheel::ShowResult() {
  for (size_t i = 0; i < _slices.size(); ++i) {
    const bool isWon = static_cast<int>(i) == _response->Index;
    _slices[i]->SetSelected(isWon);
    if (isWon) _slices[i]->Glow();
  }
  winLight->SetActive(true);
  FeedbackManager::Provider().Feed(Feedback::BonusCollect);
  StartRoutine(SwitchToComplete());
}

Routine SlicedWheel::SwitchToComplete() {
  // Leaves time to see the slice that won before the state changes.
  co_yield 1.5s;
  uiStates.Set(SpinState::Complete);
  SpinComplete(TWheel());
}

void SlicedWheel::OnInfoButtonClicked() {
  std::vector<FortuneWheelItemModel> items = Model().Items;
  // Equal rewards must be neighbours, because the loop below compares only with the last row.
  std::ranges::stable_sort(items, std::greater{}, [](const auto& item) { return item.Reward.Value; });
  float total = 0;
  for (const auto& item : items) total += static_cast<float>(std::max(0, item.Chance));

  ChanceInfoPanel::Args args;
  for (const auto& item : items) {
    // Negative chances count as zero, and the lower bound of 1 avoids a division by zero when no
    // item has a chance. For example, chances of 50, 30 and 20 for 100, 500 and 100 gems give 30
    // percent for 500 and 50 + 20 = 70 for 100.
    const float percent = static_cast<float>(std::max(0, item.Chance)) / std::max(total, 1.0f) * 100;
    auto& rows = args.ChancesByAmount;
    // Slices that pay the same are one chance.
    if (!rows.empty() && rows.back().first == item.Reward.Value) {
      rows.back().second += percent;
    } else {
      rows.emplace_back(item.Reward.Value, percent);
    }
  }
  chanceInfoPanel->Show(args);
}

}  // namespace gems
