#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Text.h"
#include "platform/draw/Sprite.h"

namespace gems {

// An option of a betting table, to tap: what it pays, and what the player has on it.
class BaseBetButton : public TarvoBehaviour {
 public:
  // What he reads who taps it while no bets are taken.
  static constexpr std::string_view kNotNow = "ANDAR_BAHAR.BET.IN_GAME_WARNING";

  Ref<Text> oddText;

  Delegate<int> onBetClicked;  // with the option's index
  Delegate<int> onUnlocked;    // a video has opened it; the same

  void Initialize(int optionIndex, float odd);
  int optionIndex() const { return _optionIndex; }

  // `isActive`: bets can be placed.
  virtual void UpdateData(int64_t myBet, bool isActive);
  // What the option has brought stands in place of its odds until the next bets.
  virtual void ShowGain(int64_t gain);
  virtual void SetHighlighted(bool isHighlighted) = 0;
  // For options that show more than that.
  virtual void ShowName(std::string_view /*name*/) {}
  virtual void ShowChips(const std::vector<Sprite>& /*placed*/) {}
  virtual void SetLocked(bool /*isLocked*/) {}
  // Where a chip flies.
  virtual Ref<Node> ChipPlace() const { return node(); }
  // Bound to a tap on it.
  void OnClicked();

 private:
  int _optionIndex = -1;
  float _odd = 0;
  bool _isActive = false;
};

}  // namespace gems
