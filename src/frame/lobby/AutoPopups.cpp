/*
 * Picks what comes up by itself on the main menu between rounds. Events from the menu, from
 * navigation and from the notification permission start one routine, ShowNext, which waits until
 * the screen is quiet and then goes round the configured list until one entry can be shown.
 * TryToShow checks the conditions of each reason and opens it. The routine ends after one success,
 * and the next event goes on from the entry behind it.
 */
#include "frame/lobby/AutoPopups.h"

#include "foundation/util/DateUtils.h"
#include "foundation/util/StringUtils.h"
#include "frame/lobby/AccountLinking.h"
#include "frame/lobby/LeaderboardManager.h"
#include "platform/data/Amounts.h"
#include "platform/services/Device.h"
#include "platform/services/GamesService.h"
#include "services/adverts/AdMedianHelper.h"
#include "services/device/NativeUtilsFactory.h"
#include "services/push/PushNotificationHelper.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/PerfectTextAnim.h"
#include "ui/menus/InfoBoxArgs.h"
#include "ui/menus/MenuManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

// --- When

void AutoPopups::OnCreate() { menu->onGameStateChanged.Add(*this, &AutoPopups::OnGameStateChanged); }

void AutoPopups::OnEnable() {
  Subscribe(&AutoPopups::OnMenuChanged);
  Subscribe(&AutoPopups::OnNotificationPermissionResponse);
}

// The end of a round starts the search for a popup, and the start of one drops a search that is
// still waiting.
void AutoPopups::OnGameStateChanged(bool isRunning) {
  UpdateClickAssist(!isRunning);
  isRunning ? Stop() : Show();
}

void AutoPopups::OnMenuChanged(const MenuChangedEvent& change) {
  // Coming home counts like a change of the game's state, so the same path runs. While a
  // full-screen advert is on, nothing is started.
  if (change.To != MenuType::Main || AdMedian::Instance().IsAnyFullScreenAdOn) return;
  OnGameStateChanged(menu->IsGameRunning());
}

void AutoPopups::UpdateClickAssist(bool isActive) {
  const auto& provider = menu->ControlGroup().clickAssistProvider;
  // A control group may have no provider, and then there is nothing to point at.
  if (!provider) return;
  isActive ? TutorialService().EnableClickAssist(*provider) : TutorialService().DisableClickAssist();
}

void AutoPopups::Show() {
  // Several events can come in quick succession. Stopping the earlier routine keeps two of them
  // from opening a popup each, and makes the waits begin anew.
  Stop();
  _routine = StartRoutine(ShowNext());
}

Routine AutoPopups::ShowNext() {
  // This ends the routine rather than waiting for the tutorial, so nothing more comes up until
  // another event calls Show.
  if (TutorialService().CurrentTutorial()) co_return;
  // First the player sees what he has won or lost.
  co_yield
      [this] { return !balance->IsCounting() && !(menu->lostStake && menu->lostStake->node().active()); };
  co_yield IsNewcomer() ? 1.2s : 0.2s;
  if (menu->ControlGroup().IsPlayWaiting()) co_return;
  const IMenuService& menus = MenuManager::Service();
  co_yield [&menus] { return !menus.IsNavigating(); };
  // The waits above let time pass in which the player can start a round or go to another screen,
  // so both are asked again right before choosing.
  if (menu->IsGameRunning() || menus.CurrentMenu() != MenuType::Main) co_return;

  // A reference and not a copy, so that Showed below is called on the configured entry itself and
  // not on one that is thrown away with this routine.
  std::vector<AutoPopupUserData>& popups = Configs()->AutoLB;
  const int64_t plays = Account().TotalPlayCount();
  for (size_t i = 0; i < popups.size(); ++i) {
    // With four entries and _next at 2 the order is 2, 3, 0, 1, so each gets one try. An empty
    // list never enters the loop, which also keeps the modulo from dividing by zero.
    const size_t index = (_next + i) % popups.size();
    AutoPopupUserData& popup = popups[index];
    // One that fails must not keep the others away.
    bool isShown = false;
    Guarded("AutoPopups", [&] {
      // TryToShow stands last because it acts: it may open a screen, so the other two tests must
      // have passed. A failure on the way leaves isShown false and the loop goes on.
      isShown = popup.IsReady(plays) && !HasHadItsTurn(popup, plays) && TryToShow(popup.Reason);
    });
    if (!isShown) continue;
    popup.Showed(plays);
    // Kept by reason, not by entry, so two entries with the same reason hold each other back until
    // the next play.
    _playsWhenShown[popup.Reason] = plays;
    // Moved only on success. A pass in which nothing could be shown starts at the same entry next
    // time.
    _next = (index + 1) % popups.size();
    co_return;
  }
}

// Who has just opened the app sees the game first, and then what there is to say about it.
bool AutoPopups::IsNewcomer() const {
  return Account().TotalPlayCount() == 0 && Account().TutorialProgression().CompletedTutorials.empty();
}

// Each way home asks again. What comes by the number of plays, or again within a minute, must wait for the next
// play, or nobody could play. A level or a tutorial that is due comes to an end by itself.
bool AutoPopups::HasHadItsTurn(const AutoPopupUserData& popup, int64_t plays) const {
  // A timed entry with an interval of 60'000 may come again without a play, while one with 30'000
  // goes on to the comparison of play counts below.
  if (popup.Type == AutoLBReadyType::Time && popup.Interval >= 60'000) return false;
  if (popup.Reason == AutoLBReason::LevelUp || popup.Reason == AutoLBReason::Tutorial) return false;
  const auto shown = _playsWhenShown.find(popup.Reason);
  // A reason not yet shown in this run is free. One shown at 12 plays is held back while the count
  // is still 12 and free again at 13.
  return shown != _playsWhenShown.end() && shown->second == plays;
}

// --- What

bool AutoPopups::TryToShow(AutoLBReason reason) {
  const GameRecords& records = *Configs().operator->();
  const int64_t balance = Account().SoftCurrencyBalance();
  switch (reason) {
    case AutoLBReason::InterstitialAd:
      return AdMedianHelper::Instance().TryToShowInterstitial(
          std::string(NameOf(AdPlaces::main_lobby_interstitial)));
    case AutoLBReason::RateUs:
      return Account().LastRatedAppVersion().empty() &&
             Account().Level() >= records.Rating.RequiredLevelForRating && TryToOpen(MenuType::Rating);
    case AutoLBReason::RemoveAds: return !Account().HasRemoveAds() && TryToOpen(MenuType::RemoveAds);
    case AutoLBReason::DownloadHalvic:
      if (records.DownloadAppUrl.empty()) return false;
      MenuManager::Navigate(MenuType::InfoBox, InfoBoxArgs{.TitleKey = "DOWNLOAD.HALVIC_TITLE",
                                                           .DescriptionKey = "DOWNLOAD.HALVIC_DESCRIPTION",
                                                           .AcceptKey = "DOWNLOAD.ACCEPT",
                                                           .RejectKey = "DOWNLOAD.REJECT",
                                                           .OnAccepted = [url = records.DownloadAppUrl] {
                                                             // The address is copied into the callback, which may
                                                             // run long after this call has returned.
                                                             NativeUtilsFactory::OpenUrl(url);
                                                           }});
      return true;
    case AutoLBReason::FortuneWheel:
      return Account().FortuneWheelRemainingTimeMs() == 0 && TryToOpen(MenuType::FortuneWheel);
    case AutoLBReason::RecommendedVersion: {
      const auto newest =
          RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::RecommendedVersion, std::string("0.0.0.0"));
      if (!StringUtils::NeedsUpdate(Device::Get().appVersion, newest)) return false;
      BaseMainMenu::ShowInfoBox("UPDATE_AVAILABLE", [] {
        NativeUtilsFactory::OpenUrl(RemoteConfigManager::GetConfig(RemoteConfigKeys::RateUs, std::string()));
      });
      return true;
    }
    case AutoLBReason::LevelUp: return Account().PendingLevelUpCount() >= 1 && TryToOpen(MenuType::LevelUp);
    case AutoLBReason::Leaderboard: {
      const auto* leaderboards = AppContext::Get().leaderboardManager;
      // The manager may be absent, so the pointer is tested before it is asked anything.
      return leaderboards && leaderboards->Available() && TryToOpen(MenuType::Leaderboard);
    }
    case AutoLBReason::MoreApps: menu->RedirectToMoreApps(); return true;
    case AutoLBReason::LuckyChest:
      // A balance that falls into none of the chest's segments gets no chest.
      return FindSegmentForBalance(records.LuckyChest.Segments, balance) && TryToOpen(MenuType::LuckyChest);
    case AutoLBReason::EndlessChain:
      return records.EndlessChainModel.IsActive() && !IsChainClosed() && TryToOpen(MenuType::EndlessChain);
    case AutoLBReason::AccountLinking:
      if (GamesService::Get().IsAuthenticated()) return false;
      OfferAccountLinking();
      return true;
    case AutoLBReason::CharacterSelection:
      // Without a configured value the fallback is false, so the selection has to be switched on
      // remotely.
      return !Account().IsCharacterSelected() &&
             RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::CharacterSelection, false) &&
             menu->ShowCharacterSelection();
    case AutoLBReason::Tutorial: return TryShowTutorial();
    case AutoLBReason::Shield:
      return TryToOffer(records.ShieldModel, Account().LastShieldUsageTime(), MenuType::Shield);
    case AutoLBReason::FreeBalls:
      return TryToOffer(records.FreeBallsModel, Account().LastFreeBallsUsageTime(), MenuType::FreeBalls);
    case AutoLBReason::MultiplyGate:
      return TryToOffer(records.MultiplyGateModel, Account().LastMultiplyGateUsageTime(),
                        MenuType::MultiplyGate);
    case AutoLBReason::Jackpot:
      return TryToOffer(records.JackpotModel, Account().LastJackpotUsageTime(), MenuType::Jackpot);
    case AutoLBReason::HyperDrive:
      return TryToOffer(records.HyperDriveModel, Account().LastHyperDriveUsageTime(), MenuType::HyperDrive);
    case AutoLBReason::DailyReward:
      return records.DailyRewardModel.GetVariantDayCount(balance) > 0 &&
             TryToOffer(records.DailyRewardModel, Account().LastDailyRewardClaimedAt(),
                        MenuType::DailyReward);
    case AutoLBReason::NotificationPermission: return TryToAskForNotifications();
  }
  // A reason without a case above shows nothing, and the search goes on.
  return false;
}

// A list from afar may name screens that this edition does not have.
bool AutoPopups::TryToOpen(MenuType menuType) {
  if (!MenuManager::Has(menuType)) return false;
  MenuManager::Navigate(menuType);
  return true;
}

bool AutoPopups::TryToOffer(const TimedFeatureModel& feature, int64_t lastUsageTime, MenuType menuType) {
  if (!feature.Enabled) return false;
  // The number of plays matters only for a feature whose button is not always shown; with
  // ShowButtonAlways the offer may come from the first play on.
  if (!feature.ShowButtonAlways && Account().TotalPlayCount() < feature.PlayCountThreshold) return false;
  return feature.RemainingMs(lastUsageTime, DateUtils::CurrentUTCTimeToMillisecond()) == 0 &&
         TryToOpen(menuType);
}

// After its first activation a chain is open for DurationMs and then closed for IntervalMs.
// Activated at 1000 with 500 and 200, it counts as closed from 1500 to 1700, both included, and no
// longer at 1701. A chain that was never activated is not closed.
bool AutoPopups::IsChainClosed() const {
  const int64_t activatedAt = Account().EndlessChainUsage().ActivatedAt;
  if (activatedAt <= 0) return false;
  const EndlessChainModel& chain = Configs()->EndlessChainModel;
  // A very long duration stays at the largest value instead of overflowing into a negative time,
  // which would make the chain look closed long ago.
  const int64_t closesAt = AddSaturated(activatedAt, chain.DurationMs);
  const int64_t now = DateUtils::CurrentUTCTimeToMillisecond();
  return closesAt <= now && now <= AddSaturated(closesAt, chain.IntervalMs);
}

bool AutoPopups::TryToAskForNotifications() {
  NativeUtilsFactory& phone = *NativeUtilsFactory::Instance();
  switch (phone.NotificationPermissionStatus()) {
    case NOTIFICATION_PERMISSION_STATUS::Granted: return false;
    case NOTIFICATION_PERMISSION_STATUS::CanAsk:
      // The answer is not awaited here. When a NotificationPermissionResponseEvent arrives, its
      // handler calls Show and the search begins again.
      PushNotificationHelper::Instance().RequestNotificationPermission().Forget();
      return true;
    // Here the request is not repeated; the box offers the way to the phone's settings instead.
    case NOTIFICATION_PERMISSION_STATUS::Denied:
      MenuManager::Navigate(MenuType::InfoBox,
                            InfoBoxArgs{.TitleKey = "NOTIFICATION_TITLE",
                                        .DescriptionKey = "NOTIFICATION_DESCRIPTION",
                                        .AcceptKey = "NOTIFICATION_ACCEPT",
                                        .RejectKey = "NOTIFICATION_REJECT",
                                        .OnAccepted = [&phone] { phone.OpenNotificationSettings(); }});
      return true;
  }
  return false;
}

// The order of the configured list is the priority, as the loop ends with the first tutorial that
// starts. Disabled ones are passed over before the service is asked.
bool AutoPopups::TryShowTutorial() {
  for (const TutorialData& tutorial : Configs()->TutorialsConfig.TutorialsData) {
    if (!tutorial.Enabled) continue;
    bool hasStarted = false;
    // One that fails must not keep the player from the next.
    Guarded("TryShowTutorial", [&] {
      hasStarted = TutorialService().StartTutorial({.TutorialType = tutorial.TutorialType,
                                                    .UIRoot = menu->node(),
                                                    .Condition = menu->GetConditionFor(tutorial.TutorialType),
                                                    .FadeBgValue = 253,
                                                    .ChangeParent = true},
                                                   true);
    });
    if (hasStarted) return true;
  }
  return false;
}

}  // namespace gems
