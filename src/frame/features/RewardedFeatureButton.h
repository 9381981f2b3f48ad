#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "platform/controls/Button.h"
#include "shell/config/FeatureModels.h"

namespace gems {

// Offers a feature for a video, in the game itself. The player gets to know it after a number of plays; the
// offer also comes by itself every few plays, when the game says that there is time for it.
//
//   _removeCup->Setup(Configs()->RemoveCupModel, MenuType::RemoveCup);
//   _removeCup->SetButtonActive(true);
//   if (_removeCup->ShowAutoPopup()) ...
class RewardedFeatureButton : public TarvoBehaviour {
 public:
  RewardedFeatureType feature{};
  Ref<Button> button;

  void Setup(const AutoPopupPlayCountFeatureModel& config, MenuType targetMenu);
  bool IsUnlocked() const;
  // Shows it, provided that it is unlocked.
  void SetButtonActive(bool isActive);
  // True when the offer came.
  bool ShowAutoPopup();
  // What a click on the button does.
  void ShowPopup();

 private:
  void OnPlay(const PlayEvent& play);

  int _playCountInterval = 0;  // plays since the offer last came by itself
  MenuType _targetMenu = MenuType::None;
  AutoPopupPlayCountFeatureModel _config;
};

}  // namespace gems
