#pragma once

#include <cstdint>
#include <string>

#include "foundation/util/FixedSizedQueue.h"
#include "platform/base/AppLocal.h"
#include "platform/services/AnalyticsService.h"
#include "platform/services/AttributionService.h"
#include "platform/tasks/Task.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

struct AdvertInfo;

// Reports to the cloud's analytics and crash log. They may be used only after a check that the start-up does
// not wait for, so what is reported before is kept, the latest hundred, and sent in order.
class AnalyticCloud : public Object {
 public:
  AnalyticCloud();

  void LogEvent(std::string_view name, std::vector<AnalyticsParameter> parameters = {});
  void SetUserProperty(std::string_view name, std::string value);
  void Log(std::string line);

 private:
  Task<> Initialize();
  void Send(std::function<void()> report);
  void SendWaiting();

  FixedSizedQueue<std::function<void()>> _waiting{100};
  bool _isReadyToSend = false;
};

// The one place through which the game reports what happens: one function for each kind of report.
class AnalyticFactory : public IProfileReports, public Object {
 public:
  static AnalyticFactory& Instance() { return AppLocal<AnalyticFactory>(); }
  AnalyticFactory();
  ~AnalyticFactory() override;
  // Creates it early.
  void Touch() {}

  // --- Money
  void StoreOpen();
  void LogStartCheckout();
  void LogPurchase(const std::string& productId, double price, const std::string& currencyCode,
                   const std::string& orderId);
  void InsufficientBalance();
  void BalanceUpdate(int balance) override;
  void BalanceChange(int64_t amount, const std::string& currency, const std::string& place) override;

  // --- Playing
  struct Round {
    int64_t betAmount = 0;
    bool isRewarded = false;
    int64_t reward = 0;
    int riskIndex = 0, boardIndex = 0;
    float multiplier = 0;
    int segment = -1;
  };
  void GameFinish(const Round& round);
  void LevelUp(int level) override;
  void MachineReady();
  void CharacterChanged(int characterIndex);
  void FortuneWheelRewardClaimed(const std::string& wheelType, bool rewarded);
  void LuckyChestRewardClaimed(bool rewarded);
  void TutorialStarted(const std::string& tutorialType);
  void TutorialFinished(const std::string& tutorialType, int step, bool rewarded, bool isCompleted);

  // --- Adverts
  void WatchRewardedVideoClicked(std::string_view place);
  void RewardedVideoShowComplete(std::string_view place, std::string_view status);
  void ShowInterstitial(std::string_view place);
  void InterstitialShowComplete(std::string_view status);
  void BannerLoadComplete(std::string_view place, std::string_view status);
  void AdMedianInitialize(std::string_view state);
  void OnBannerClicked(const std::string& adUnitId);
  void OnAdRevenuePaidEvent(const AdvertInfo& advert);

  // --- The app
  void BootScreenOpened();
  void MenuOpened(const std::string& menuName, bool byUserClick);
  void RegisterButtonEvent(const std::string& buttonPlace, const std::string& buttonType);
  void Rate(bool isRated);
  void RateUsShowed();
  void LoginCompleted(const std::string& authType, const std::string& path, const std::string& state);
  void SetPushToken(const std::string& pushToken);
  void NotificationPermissionGranted();
  void SetAttributes(const std::string& campaignName, const std::string& campaignNetwork,
                     const std::string& adGroup);
  // For the crash log.
  void Log(const std::string& message) { _cloud.Log(message); }

 private:
  void StartAttribution();

  AnalyticCloud _cloud;
};

}  // namespace gems
