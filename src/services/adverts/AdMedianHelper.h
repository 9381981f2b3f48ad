#pragma once

#include <string>

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "foundation/timer/Timer.h"
#include "platform/tasks/Task.h"
#include "services/adverts/AdMedian.h"

namespace gems {

// When the game shows adverts by itself: one banner, and interstitials on the home screen, none of them for
// players who have bought them away.
class AdMedianHelper : public Object {
 public:
  static AdMedianHelper& Instance() { return AppLocal<AdMedianHelper>(); }
  AdMedianHelper();

  void Enable();
  // Fetches the advert settings, keeps them for the next start too, and begins with them.
  void LoadAdSettingsAsync() { LoadAdSettings().Forget(); }
  // With the settings that are stored; also when a player asks for a video before that has happened.
  void Init();

  bool TryToShowInterstitial(const std::string& place);

 private:
  Task<> LoadAdSettings();
  void StartInterstitialAdTimer();
  void OnAdTimerOver();
  void LoadInterstitial(const std::string& place);
  bool TryToShowBanner();

  void OnInit();
  void OnConfigChanged();
  void OnBannerLoaded(const BannerLoadCompleteArgs& load);
  void OnInterstitialLoaded(const InterstitialLoadCompleteArgs& load);
  void OnInterstitialShown(const InterstitialShowCompleteArgs& show);
  void OnRewardedVideoLoaded(const RewardedVideoLoadCompleteArgs& load);
  void OnRewardedVideoShown(const RewardedVideoShowCompleteArgs& show);
  void OnGameStateChanged(const GameStateChangedEvent& change);
  void OnInventoryUpdated(const InventoryUpdateEvent& update);

  Timer _adTimer;
  std::string _lastRequestedPlace;
  int64_t _interstitialFrequency = 0;
  bool _isGameFinished = false;  // only of interest while interstitials don't come by themselves
  bool _isAutoAdEnabled = false;
  bool _isBannerOnScreen = false;
};

}  // namespace gems
