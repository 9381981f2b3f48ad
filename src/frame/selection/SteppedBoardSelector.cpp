/*
 * Couples a slider to the option buttons. Moving it names the option under the handle, and
 * releasing it taps that option's button, or the first locked one's if the handle went further.
 * The slider is then blocked while a video is awaited; its end frees the slider and, after a
 * failure, puts the handle back on the chosen option.
 */
#include "frame/selection/SteppedBoardSelector.h"

#include "platform/data/Amounts.h"
#include "shell/config/GameConfigs.h"

namespace gems {

void SteppedBoardSelector::OnCreate() {
  slider->onChanged.Add(*this, &SteppedBoardSelector::OnSliderValueChanged);
  relay->onHandleReleased = {*this, &SteppedBoardSelector::OnHandleRelease};
}

void SteppedBoardSelector::Setup(Options options) {
  ButtonGroupSelector::Setup(std::move(options));
  slider->SetRange(0, static_cast<float>(ItemCount() - 1));
  slider->SetQuietly(static_cast<float>(SelectedIndex()));
  AdjustSliderArea();
}

void SteppedBoardSelector::OnSliderValueChanged(float value) {
  const int index = ToInteger<int>(value);
  Describe(index);
  if (index > LastUnlockedIndex() && !Configs()->IsRewardedLockClickable) OnHandleRelease();
}

void SteppedBoardSelector::OnHandleRelease() {
  // A move onto a locked option may already have counted as a release. The real one then finds the
  // slider blocked and starts no second video.
  if (!slider->interactable) return;
  // With 2 the last unlocked, a handle left at 5 comes to rest on 3.
  const int index = std::min(ToInteger<int>(slider->value()), LastUnlockedIndex() + 1);
  slider->SetQuietly(static_cast<float>(index));
  slider->interactable = index <= LastUnlockedIndex();
  items()[index]->Select();
}

void SteppedBoardSelector::OnRewardedVideoEnded(bool isSuccess) {
  slider->interactable = true;
  if (isSuccess) return;
  slider->SetQuietly(static_cast<float>(SelectedIndex()));
  Describe(SelectedIndex());
}

// The handle's stops stand in the middle of the buttons, which share the container's length equally.
void SteppedBoardSelector::AdjustSliderArea() {
  const bool isVertical =
      slider->direction == SliderDirection::BottomToTop || slider->direction == SliderDirection::TopToBottom;
  const auto along = isVertical ? &Vec2::y : &Vec2::x;
  const Node& handle = *slider->handle;
  // Three buttons in a length of 300 give 50, so the ends move in by 50. The term below is 0 for a
  // handle with its pivot in the centre.
  const float half = itemContainer->Size().*along / static_cast<float>(2 * ItemCount());
  const float middle = (0.5f - handle.pivot().*along) * handle.Size().*along;

  Node& area = *handle.parent();
  Vec2 min = area.OffsetMin(), max = area.OffsetMax();
  min.*along = half - middle;
  max.*along = -half - middle;
  area.SetOffsets(min, max);
}

}  // namespace gems
