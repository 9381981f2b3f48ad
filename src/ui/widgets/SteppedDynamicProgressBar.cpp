/*
 * Lays numbered markers along a progress bar and changes them one by one. AddStepBar builds the
 * bar and the marker template, Setup then takes one marker from the pool for each multiplier, and
 * UpdateStep reaches them by their place in _activeItems. Setup has to run before UpdateStep has
 * any effect.
 */
#include "ui/widgets/SteppedDynamicProgressBar.h"

#include "foundation/layout/RectTransformUtils.h"

namespace gems {

void SteppedDynamicProgressBar::Setup(const std::vector<float>& multipliers) {
  // Made on first use, since the template and the container are assigned only after the bar
  // exists.
  if (!_pool) _pool = ObjectPool<ProgressBarItem>(stepTemplate, *itemContainer, 3, 50);
  // The markers of the last Setup go back before new ones are taken.
  _pool.ResetPool();
  _activeItems.clear();
  SetProgress(0, false);

  const float count = static_cast<float>(multipliers.size());
  for (int i = 0; i < std::ssize(multipliers); ++i) {
    ProgressBarItem& item = *_pool.GetObject();
    item.SetItem(i + 1, multipliers[i], ProgressState::NotPassed);
    item.node().SetSize({itemContainer->Width() / count, item.node().Height()});
    // Each marker is anchored at the end of its step: four steps stand at 0.25, 0.5, 0.75 and 1.
    RectTransformUtils::SetAnchorX(item.node(), static_cast<float>(i + 1) / count);
    _activeItems.emplace_back(item);
  }
}

void SteppedDynamicProgressBar::UpdateStep(int index, ProgressState state,
                                           ProgressBarItem::CoinResultState coinResult) {
  if (index < 0 || index >= std::ssize(_activeItems)) return;
  ProgressBarItem& item = *_activeItems[index];
  item.SetState(state);
  item.SetCoinResult(coinResult);
}

SteppedDynamicProgressBar& AddStepBar(Node& parent, const Place& place) {
  const BuildScope scope;
  auto& bar = parent.AddChild("Steps", place).Add<SteppedDynamicProgressBar>();
  BuildProgressBar(bar, [](const Mood&) {
    return Panel::Layers{{.fill = {Color::Hex(0xC4510F), Color::Hex(0xFFB84E)}}};
  });
  bar.itemContainer = bar.node().AddChild("Items", Stretch{});
  Node& step = bar.itemContainer->Build("Step", BuildProgressBarItem);
  // Serves only as the pattern for the pool.
  step.SetActive(false);
  bar.stepTemplate = step.Get<ProgressBarItem>();
  return bar;
}

}  // namespace gems
