/*
 * Turns calls from the game into named events and user properties for the analytics service, and
 * tells the attribution service about purchases, advert revenue and the push token. The cloud
 * reports pass through one queue in AnalyticCloud, which holds them until the dependency check has
 * succeeded and from then on is emptied at each call. Calls to the attribution service skip that
 * queue, so the two services may hear of the same purchase at different times. What the
 * attribution service finds out comes back through a callback and joins the queue as user
 * properties.
 */
#include "services/analytics/AnalyticFactory.h"

#include "foundation/components/ServiceManager.h"
#include "foundation/util/StringUtils.h"
#include "platform/base/Log.h"
#include "platform/services/AdvertSdk.h"
#include "platform/services/CrashReports.h"
#include "shell/config/CloudSdkInitializer.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

// Where in the app the store was opened from; there is only one way so far.
constexpr const char* kStorePath = "game_table";
constexpr int kTokenPiece = 100;  // a parameter holds no more

// The reports name booleans in two ways, and whoever evaluates them knows both.
std::string TrueOrFalse(bool value) { return value ? "True" : "False"; }

}  // namespace

// --- The queue

AnalyticCloud::AnalyticCloud() { Initialize().Forget(); }

// Started by the constructor, and nobody waits for it. If the check gives anything but Available,
// the flag stays false for the whole run: reports still enter the queue, but none is sent.
Task<> AnalyticCloud::Initialize() {
  const auto status = co_await CloudSdkInitializer::CheckAndFixDependenciesAsync();
  if (status != CloudPlatform::Status::Available) co_return;
  // The backlog goes out before the flag is raised. A report made by one of the waiting ones is
  // then merely queued, and the loop already running picks it up; with the flag raised first, it
  // would start a second loop inside the first.
  SendWaiting();
  _isReadyToSend = true;
}

// A report goes through the queue even when sending is allowed, so there is one path and the order
// of the calls is the order of sending.
void AnalyticCloud::Send(std::function<void()> report) {
  _waiting.Enqueue(std::move(report));
  if (_isReadyToSend) SendWaiting();
}

// Takes a report out before running it and checks the queue anew after each one, so a report may
// add others without being run twice itself.
void AnalyticCloud::SendWaiting() {
  while (!_waiting.empty()) _waiting.Dequeue()();
}

void AnalyticCloud::LogEvent(std::string_view name, std::vector<AnalyticsParameter> parameters) {
  // The report owns its name and parameters, because it may run long after the text behind the
  // caller's string_view is gone.
  Send([name = std::string(name), parameters = std::move(parameters)] {
    AnalyticsService::LogEvent(name, parameters);
  });
}

void AnalyticCloud::SetUserProperty(std::string_view name, std::string value) {
  Send([name = std::string(name), value = std::move(value)] {
    AnalyticsService::SetUserProperty(name, value);
  });
}

// Lines for the crash log share the queue with the events. They keep their place among them, but
// before the check is done they also count towards the hundred, so many early lines can push out
// older events.
void AnalyticCloud::Log(std::string line) {
  Send([line = std::move(line)] { CrashReports::Log(line); });
}

// --- The reports

AnalyticFactory::AnalyticFactory() {
  // Lets the profile code report through the interface alone, which covers BalanceUpdate,
  // BalanceChange and LevelUp.
  ServiceManager::Register<IProfileReports>(*this);
  StartAttribution();
}

AnalyticFactory::~AnalyticFactory() = default;

// The callback keeps a bare pointer to this object, which therefore has to outlive the attribution
// service's use of it.
void AnalyticFactory::StartAttribution() {
  AttributionService::Start({.appToken = GameConfigs::Instance().Attribution.AppToken,
                             .environment = AttributionService::Settings::Environment::Production,
                             .logsErrorsOnly = true,
                             .sendsInBackground = false,
                             .opensDeferredLinks = true,
                             .readsAdvertisingId = true,
                             .usesAdServices = true,
                             .onAttributionChanged = [this](const Attribution* attribution) {
                               // The service may have nothing to tell; the user properties then
                               // stay as they were.
                               if (attribution) {
                                 SetAttributes(attribution->campaign, attribution->network,
                                               attribution->adGroup);
                               } else {
                                 LogWarning("Attribution callback returned null.");
                               }
                             }});
}

void AnalyticFactory::StoreOpen() { _cloud.LogEvent("store_open", {{"path", kStorePath}}); }
void AnalyticFactory::LogStartCheckout() { _cloud.LogEvent("begin_checkout"); }

// The product id stays unnamed, as neither report carries it. The order id goes to the attribution
// service alone, as the transaction id.
void AnalyticFactory::LogPurchase(const std::string&, double price, const std::string& currencyCode,
                                  const std::string& orderId) {
  _cloud.LogEvent(AnalyticsService::Purchase,
                  {{"path", kStorePath}, {"value", price}, {"currency", currencyCode}});
  // Goes out directly, so it does not depend on the check that holds back the cloud's event above.
  AttributionService::TrackEvent({.token = GameConfigs::Instance().Attribution.LogPurchase,
                                  .revenue = price,
                                  .currency = currencyCode,
                                  .transactionId = orderId});
}

void AnalyticFactory::InsufficientBalance() { _cloud.LogEvent("insufficient_balance"); }
// The balance is a state of the player and not a happening, hence a user property, which a later
// value replaces. Properties are text, so the number is converted.
void AnalyticFactory::BalanceUpdate(int balance) {
  _cloud.SetUserProperty("balance", std::to_string(balance));
}

// The sign chooses the event and stays in the value: 50 is logged as earned with 50, and -50 as
// spent with -50. Zero takes the second branch, since only amounts above zero count as earned.
void AnalyticFactory::BalanceChange(int64_t amount, const std::string& currency, const std::string& place) {
  _cloud.LogEvent(amount > 0 ? AnalyticsService::EarnVirtualCurrency : AnalyticsService::SpendVirtualCurrency,
                  {{"currency", currency}, {"path", place}, {"value", amount}});
}

// The smaller number types are widened by hand to int64_t and double, the types in which numbers
// are reported here. A round that sets no segment reports the default of -1, and rewarded is
// written as "1" or "0", unlike the "True" and "False" of the wheel and the chest.
void AnalyticFactory::GameFinish(const Round& round) {
  _cloud.LogEvent("game_finish", {{"amount", round.reward},
                                  {"bet_amount", round.betAmount},
                                  {"board_index", int64_t{round.boardIndex}},
                                  {"risk_index", int64_t{round.riskIndex}},
                                  {"multiplier", double{round.multiplier}},
                                  {"segment", int64_t{round.segment}},
                                  {"rewarded", round.isRewarded ? "1" : "0"}});
}

void AnalyticFactory::LevelUp(int level) {
  _cloud.LogEvent(AnalyticsService::LevelUp,
                  {{std::string(AnalyticsService::LevelParameter), int64_t{level}}});
}

void AnalyticFactory::MachineReady() { _cloud.LogEvent("machine_ready"); }

void AnalyticFactory::CharacterChanged(int characterIndex) {
  _cloud.LogEvent("character_changed", {{"value", int64_t{characterIndex}}});
}

void AnalyticFactory::FortuneWheelRewardClaimed(const std::string& wheelType, bool rewarded) {
  _cloud.LogEvent("fortune_wheel_reward_claimed", {{"type", wheelType}, {"rewarded", TrueOrFalse(rewarded)}});
}

void AnalyticFactory::LuckyChestRewardClaimed(bool rewarded) {
  _cloud.LogEvent("lucky_chest_reward_claimed", {{"rewarded", TrueOrFalse(rewarded)}});
}

void AnalyticFactory::TutorialStarted(const std::string& tutorialType) {
  _cloud.LogEvent(AnalyticsService::TutorialBegin, {{"type", tutorialType}});
}

// Covers tutorials that were left early too, so the event's name alone does not mean success: the
// state tells "completed" from "closed", and the amount is the step passed in.
void AnalyticFactory::TutorialFinished(const std::string& tutorialType, int step, bool rewarded,
                                       bool isCompleted) {
  _cloud.LogEvent(AnalyticsService::TutorialComplete, {{"type", tutorialType},
                                                       {"amount", int64_t{step}},
                                                       {"rewarded", TrueOrFalse(rewarded)},
                                                       {"state", isCompleted ? "completed" : "closed"}});
}

void AnalyticFactory::WatchRewardedVideoClicked(std::string_view place) {
  _cloud.LogEvent("rewarded_video_button_click", {{"place", std::string(place)}});
}

void AnalyticFactory::RewardedVideoShowComplete(std::string_view place, std::string_view status) {
  _cloud.LogEvent("rewarded_video_show_complete",
                  {{"place", std::string(place)}, {"type", std::string(status)}});
}

void AnalyticFactory::ShowInterstitial(std::string_view place) {
  _cloud.LogEvent("show_interstitial", {{"place", std::string(place)}});
}

void AnalyticFactory::InterstitialShowComplete(std::string_view status) {
  _cloud.LogEvent("interstitial_show_complete", {{"type", std::string(status)}});
}

void AnalyticFactory::BannerLoadComplete(std::string_view place, std::string_view status) {
  _cloud.LogEvent("banner_load_complete", {{"place", std::string(place)}, {"type", std::string(status)}});
}

void AnalyticFactory::AdMedianInitialize(std::string_view state) {
  _cloud.LogEvent("ad_median_initialize", {{"type", std::string(state)}});
}

void AnalyticFactory::OnBannerClicked(const std::string& adUnitId) {
  _cloud.LogEvent("banner_clicked", {{"ad_unit_name", adUnitId}});
}

// Reports one payment to both services. The format and the precision go only to the cloud, the
// placement only to the attribution service. Both are told the currency is USD, so the revenue has
// to arrive in dollars.
void AnalyticFactory::OnAdRevenuePaidEvent(const AdvertInfo& advert) {
  const AttributionBuildConfigs& build = GameConfigs::Instance().Attribution;
  _cloud.LogEvent(AnalyticsService::AdImpression, {{"ad_platform", build.AdPlatform},
                                                   {"ad_source", advert.network},
                                                   {"ad_unit_name", advert.adUnitId},
                                                   {"ad_format", advert.format},
                                                   {"value", advert.revenue},
                                                   {"currency", "USD"},
                                                   {"precision", advert.revenuePrecision}});
  AttributionService::TrackAdRevenue({.source = build.AdRevenueSource,
                                      .revenue = advert.revenue,
                                      .currency = "USD",
                                      .network = advert.network,
                                      .adUnit = advert.adUnitId,
                                      .placement = advert.placement});
}

void AnalyticFactory::BootScreenOpened() { _cloud.LogEvent("boot_screen_opened"); }

void AnalyticFactory::MenuOpened(const std::string& menuName, bool byUserClick) {
  _cloud.LogEvent("menu_opened", {{"type", menuName}, {"path", byUserClick ? "user_clicked" : "auto"}});
}

// The place itself becomes the name of the event, and the type its parameter: a button with
// "main_lobby" and "store" logs the event main_lobby with button_type store. A new place therefore
// means a new event, and its text has to be valid as an event name.
void AnalyticFactory::RegisterButtonEvent(const std::string& buttonPlace, const std::string& buttonType) {
  _cloud.LogEvent(buttonPlace, {{"button_type", buttonType}});
}

// The bool is reported as a number, 1 for rated and 0 for not.
void AnalyticFactory::Rate(bool isRated) { _cloud.LogEvent("rate_app", {{"amount", int64_t{isRated}}}); }
void AnalyticFactory::RateUsShowed() { _cloud.LogEvent("rate_us_showed"); }

void AnalyticFactory::LoginCompleted(const std::string& authType, const std::string& path,
                                     const std::string& state) {
  _cloud.LogEvent("login_completed", {{"type", authType}, {"path", path}, {"state", state}});
}

// The cloud gets the token in pieces, because one parameter cannot hold a long one, while the
// attribution service gets it whole.
void AnalyticFactory::SetPushToken(const std::string& pushToken) {
  std::vector<AnalyticsParameter> pieces;
  for (std::string& piece : StringUtils::WrapText(pushToken, kTokenPiece)) {
    // The name is built before push_back grows the vector, so the numbers start at 0: three pieces
    // become push_token_0, push_token_1 and push_token_2, and joining them in that order gives the
    // text back.
    pieces.push_back({"push_token_" + std::to_string(pieces.size()), std::move(piece)});
  }
  _cloud.LogEvent("push_token", std::move(pieces));
  AttributionService::SetPushToken(pushToken);
}

void AnalyticFactory::NotificationPermissionGranted() { _cloud.LogEvent("notification_permission_granted"); }

// Runs when the attribution callback brings an answer. That may be before the cloud's check is
// done, in which case the three properties wait in the queue like other reports.
void AnalyticFactory::SetAttributes(const std::string& campaignName, const std::string& campaignNetwork,
                                    const std::string& adGroup) {
  _cloud.SetUserProperty("campaign_name", campaignName);
  _cloud.SetUserProperty("campaign_network", campaignNetwork);
  _cloud.SetUserProperty("ad_group", adGroup);
}

}  // namespace gems
