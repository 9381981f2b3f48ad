#include "features/wheels/SlicedWheel.h"

#include <algorithm>

#include "ui/tutorials/ITutorialService.h"

namespace gems {

void SlicedWheel::OnEnable() {
  _response.reset();
  Initialize();
}

void SlicedWheel::Initialize() {
  uiStates.Set(SpinState::Start);
  UpdateSpinButton(SpinButtonState::Loading);
  StartRoutine(BuildSlices());
}

// The first time one appears each frame. They stay for the later showings.
Routine SlicedWheel::BuildSlices() {
  const size_t count = Model().Items.size();
  for (size_t i = 0; i < _slices.size(); ++i) FitSlice(i);
  while (_slices.size() < count) {
    _slices.emplace_back(makeSlice());
    FitSlice(_slices.size() - 1);
    co_yield OneFrame{};
  }
  OnReady();
}

void SlicedWheel::FitSlice(size_t index) {
  const std::vector<FortuneWheelItemModel>& items = Model().Items;
  const bool isUsed = index < items.size();
  WheelSlice& slice = *_slices[index];
  slice.SetActive(isUsed);
  if (!isUsed) return;
  slice.Fit(items[index], static_cast<int>(index), 360 / static_cast<float>(items.size()));
  const auto warm = WarmColorOf(static_cast<int>(index));
  slice.Paint(warm.value_or(sliceColors[index % sliceColors.size()]), warm.has_value());
}

// The best reward, and the first of equal ones.
std::optional<Color> SlicedWheel::WarmColorOf(int index) const {
  const auto best = std::ranges::max_element(Model().Items, {}, [](const auto& item) { return item.Reward.Value; });
  if (best->Index != index) return std::nullopt;
  return Model().MostValuedSliceColor().value_or(Color::Hex(0xFF9F38));
}

void SlicedWheel::UpdateSpinButton(SpinButtonState state) {
  spinButtonStates.Set(state);
  spinButton->interactable = state == SpinButtonState::Spin;
  if (!spinAssistProvider) return;
  auto& tutorials = TutorialService();
  spinButton->interactable ? tutorials.EnableClickAssist(*spinAssistProvider) : tutorials.DisableClickAssist();
}

bool SlicedWheel::Spin() {
  if (IsSpinning()) return false;
  uiStates.Set(SpinState::Running);
  UpdateSpinButton(SpinButtonState::Loading);
  OnSpinStarted();
  return true;
}

void SlicedWheel::OnSpinStarted() {
  _response = Model().Run();
  UpdateSpinButton(SpinButtonState::SpinInProgress);
  wheelSpinSfx->PlayAsync(3.8s).Forget();
  const float angle = 360 / static_cast<float>(Model().Items.size());
  wheelController->Run(angle * (0.5f + static_cast<float>(_response->Index)), {*this, &SlicedWheel::ShowResult});
  OnSpinStart();
}

void SlicedWheel::ShowResult() {
  for (size_t i = 0; i < _slices.size(); ++i) {
    const bool isWon = static_cast<int>(i) == _response->Index;
    _slices[i]->SetSelected(isWon);
    if (isWon) _slices[i]->Glow();
  }
  StartRoutine(SwitchToComplete());
}

Routine SlicedWheel::SwitchToComplete() {
  co_yield 1.5s;
  uiStates.Set(SpinState::Complete);
  SpinComplete(TWheel());
}

void SlicedWheel::OnInfoButtonClicked() {
  std::vector<FortuneWheelItemModel> items = Model().Items;
  std::ranges::stable_sort(items, std::greater{}, [](const auto& item) { return item.Reward.Value; });
  float total = 0;
  for (const auto& item : items) total += static_cast<float>(std::max(0, item.Chance));

  ChanceInfoPanel::Args args;
  for (const auto& item : items) {
    const float percent = static_cast<float>(std::max(0, item.Chance)) / total * 100;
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
