#pragma once

#include "frame/bets/BaseBetButton.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/Image.h"

namespace gems {

// A field of a betting table, on which the player's chips lie. One that is locked opens with a video.
class ChipBetButton : public BaseBetButton {
 public:
  Ref<Text> nameText;
  Ref<Node> warmth;  // shown while it is highlighted
  Ref<Image> chipTemplate;
  Ref<Node> chipParent;
  Ref<BaseRewardedVideoBtn> unlockButton;  // covers the field

  void ShowName(std::string_view name) override { nameText->SetText(name); }
  // The largest first; of a high pile only the upper part is seen. Chips that lie there stay in their places.
  void ShowChips(const std::vector<Sprite>& chips) override;
  void SetLocked(bool isLocked) override { unlockButton->node().SetActive(isLocked); }
  Ref<Node> ChipPlace() const override { return chipParent; }
  void SetHighlighted(bool isHighlighted) override;

  void OnCreate() override;

 private:
  void OnVideoCompleted(const RewardedVideoShowCompleteArgs&) { onUnlocked(optionIndex()); }

  std::vector<Ref<Image>> _chips, _shownChips;
};

ChipBetButton& AddBetField(Node& table, const Place& place);
// With a picture in place of the name: the odds stand below it, and the chips hang on the upper corner.
ChipBetButton& AddPictureField(Node& table, const Place& place, std::string_view picture, float pictureWidth);

}  // namespace gems
