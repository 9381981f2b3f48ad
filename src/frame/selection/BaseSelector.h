#pragma once

#include <string>
#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/AdPlaces.h"
#include "platform/canvas/Text.h"
#include "platform/objects/Delegate.h"
#include "services/adverts/AdResults.h"

namespace gems {

// Shows the options of one choice, the risk or the board, and hears what the player does with them. Options
// are free up to the last unlocked one; each video unlocks the next. SelectionController says what is chosen
// and stores what is unlocked.
class BaseSelector : public TarvoBehaviour {
 public:
  struct Options {
    std::vector<std::string> descriptions;  // one for each option
    int selectedIndex = 0;
    int lastUnlockedIndex = 0;
  };

  AdPlaces adPlace{};              // of the videos that unlock
  Ref<Text> currentSelectionText;  // may be missing

  Delegate<int> onIndexChanged;  // shown as chosen, whoever chose it
  Delegate<int> onSelected;      // the player wants another one
  Delegate<int> onUnlocked;      // by a video

  virtual void Setup(Options options);

  int SelectedIndex() const { return _options.selectedIndex; }
  int LastUnlockedIndex() const { return _options.lastUnlockedIndex; }
  int ItemCount() const { return static_cast<int>(_options.descriptions.size()); }
  const std::string& Description(int index) const { return _options.descriptions.at(index); }
  // The player has tapped this free option.
  virtual void Choose(int index);
  // Not while it is blocked, such as during a round.
  bool IsActive() const;

  // For the buttons that load the videos: one that does not load has failed, too.
  void OnRewardedVideoLoadComplete(const RewardedVideoLoadCompleteArgs& load);

  void OnEnable() override;

 protected:
  virtual void OnRewardedVideoEnded(bool /*isSuccess*/) {}
  // Names an option without choosing it.
  void Describe(int index);

 private:
  void OnRewardedVideoShowComplete(const RewardedVideoShowCompleteArgs& show);

  Options _options;
};

}  // namespace gems
