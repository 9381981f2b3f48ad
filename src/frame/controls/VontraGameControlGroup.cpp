#include "frame/controls/VontraGameControlGroup.h"

#include "platform/tween/Tween.h"
#include "ui/theme/Buttons.h"

namespace gems {
namespace {

constexpr Seconds kFade = 0.1s;

}  // namespace

// A new look covers the earlier ones; they go together when the next round can begin.
void VontraGameControlGroup::UpdatePlayButton(ButtonState state) {
  playButton->interactable = state == ButtonState::Ready || state == ButtonState::Payout;
  // Only what answers is bright.
  if (!playButton->interactable) LookOf(*playButton).ShowState(ControlState::Disabled, true);
  for (const auto& image : buttonStateImages) {
    if (!image) continue;
    KillTweens(image);
    if (state == ButtonState::Ready) image->alpha = 0;  // two words over each other can't be read
  }
  const auto& image = buttonStateImages[static_cast<size_t>(state)];
  if (state != ButtonState::Ready && image) Tween::Fade(image, 1, kFade, Ease::InCubic);
}

}  // namespace gems
