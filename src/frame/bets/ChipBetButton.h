#pragma once

#include "frame/bets/BaseBetButton.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/Image.h"

namespace gems {

// A field of a betting table, on which the player's stake stands beside a chip. One that is locked opens with a video.
class ChipBetButton : public BaseBetButton {
 public:
  Ref<Text> nameText;
  Ref<Node> warmth;  // shown while it is highlighted
  Ref<Node> chips;
  Ref<Image> upperChip, lowerChip;
  Ref<Text> stakeText;
  Ref<BaseRewardedVideoBtn> unlockButton;  // covers the field

  void ShowName(std::string_view name) override { nameText->SetText(name); }
  void UpdateData(int64_t myBet, bool isActive) override;
  // The stake's number makes room for it.
  void ShowGain(int64_t gain) override;
  // Of a pile the last two are seen.
  void ShowChips(const std::vector<Sprite>& placed) override;
  void SetLocked(bool isLocked) override { unlockButton->node().SetActive(isLocked); }
  Ref<Node> ChipPlace() const override { return chips; }
  void SetHighlighted(bool isHighlighted) override;

  void OnCreate() override;

 private:
  void OnVideoCompleted(const RewardedVideoShowCompleteArgs&) { onUnlocked(optionIndex()); }
};

ChipBetButton& AddBetField(Node& table, const Place& place);
// With a picture in place of the name: the stake stands beside it, and the odds below.
ChipBetButton& AddPictureField(Node& table, const Place& place, std::string_view picture);

}  // namespace gems
