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

  Delegate<int> onUnlocked;  // the video was watched; with the option's index

  void ShowName(std::string_view name) { nameText->SetText(name); }
  // The largest first; of a high pile only the upper part is seen. Chips that lie there stay in their places.
  void ShowChips(const std::vector<Sprite>& chips);
  void SetLocked(bool isLocked) { unlockButton->node().SetActive(isLocked); }
  void SetHighlighted(bool isHighlighted) override;

  void OnCreate() override;

 private:
  void OnVideoCompleted(const RewardedVideoShowCompleteArgs&) { onUnlocked(optionIndex()); }

  std::vector<Ref<Image>> _chips, _shownChips;
};

ChipBetButton& AddBetField(Node& table, const Place& place);

}  // namespace gems
