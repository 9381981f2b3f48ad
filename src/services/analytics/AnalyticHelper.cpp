/*
 * Connects the notices of adverts, purchases, the log and the game's events to the reports of
 * AnalyticFactory. The constructor makes the subscriptions; after that each handler picks the
 * fields it needs from its notice and turns enum names into the text that the reports use. Advert
 * revenue has no handler here, as its three sources are wired straight to the factory.
 */
#include "services/analytics/AnalyticHelper.h"

#include "foundation/events/Observer.h"
#include "foundation/logging/Logger.h"
#include "foundation/util/StringUtils.h"
#include "platform/services/AdvertSdk.h"
#include "platform/services/PurchaseService.h"
#include "services/analytics/AnalyticFactory.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

AnalyticFactory& Analytics() { return AnalyticFactory::Instance(); }

}  // namespace

AnalyticHelper::AnalyticHelper() {
  auto& adverts = AdvertSdk::Get();
  for (auto* revenuePaid : {&adverts.interstitials.onRevenuePaid, &adverts.rewardedVideos.onRevenuePaid,
                            &adverts.banners.onRevenuePaid}) {
    // The listener is the factory and not this object. Asking for it here also creates it, if
    // nothing has done so before.
    revenuePaid->Add(Analytics(), &AnalyticFactory::OnAdRevenuePaidEvent);
  }
  adverts.banners.onClicked.Add(*this, &AnalyticHelper::OnBannerClicked);
  PurchaseService::Get().onPurchaseCompleted.Add(*this, &AnalyticHelper::OnPurchaseCompleted);
  Logger::OnMessageHandled().Add(*this, &AnalyticHelper::OnMessageLogged);

  Observer::Get<LoginCompletedEvent>().Subscribe(*this, &AnalyticHelper::OnLoginCompleted);
  Observer::Get<TutorialStartedEvent>().Subscribe(*this, &AnalyticHelper::OnTutorialStarted);
  Observer::Get<TutorialCompletedEvent>().Subscribe(*this, &AnalyticHelper::OnTutorialCompleted);
  Observer::Get<MachineReadyEvent>().Subscribe(*this, &AnalyticHelper::OnMachineReady);
  Observer::Get<RewardedVideoRequestedEvent>().Subscribe(*this, &AnalyticHelper::OnRewardedVideoRequested);
}

void AnalyticHelper::OnBannerClicked(const AdvertInfo& advert) {
  Analytics().OnBannerClicked(advert.adUnitId);
}

// Only successes are reported. The price and the currency come from the product list and not from
// the notice, so a purchase of a product missing there leaves an error in the log and no report.
void AnalyticHelper::OnPurchaseCompleted(const PurchaseNotice& purchase) {
  if (!purchase.IsSuccess) return;
  const IAPProductTemplate* product = PurchaseService::Get().FindProduct(purchase.ProductId);
  if (!product) {
    Logger::LogError(purchase.ProductId + "  product is not exist in productList", LogTags::IAP);
    return;
  }
  // The store's own id of a purchase stays out of reports; this one only tells purchases apart.
  const std::string orderId = StringUtils::GetRandomString(15);
  Analytics().LogPurchase(product->ProductId, product->Price, product->CurrencyCode, orderId);
}

// The state is "success" or, after a failure, the text of the error itself.
void AnalyticHelper::OnLoginCompleted(const LoginCompletedEvent& login) {
  Analytics().LoginCompleted(StringUtils::ToLower(NameOf(login.AuthType)),
                             login.IsAccountLinking ? "AccountLinking" : "NormalLogin",
                             login.IsSuccess() ? "success" : login.Error);
}

void AnalyticHelper::OnTutorialStarted(const TutorialStartedEvent& started) {
  Analytics().TutorialStarted(StringUtils::ToSnakeCase(NameOf(started.Tutorial->TutorialType())));
}

void AnalyticHelper::OnTutorialCompleted(const TutorialCompletedEvent& completed) {
  const BaseTutorial& tutorial = *completed.Tutorial;
  Analytics().TutorialFinished(StringUtils::ToLower(NameOf(tutorial.TutorialType())),
                               tutorial.CurrentBuildStep, tutorial.IsRewardedRequested, tutorial.IsCompleted);
}

// Only the first one of a run tells how long the start took.
void AnalyticHelper::OnMachineReady(const MachineReadyEvent&) {
  // Leaves before reporting, so a second event raised in the meantime finds no listener.
  Observer::Get<MachineReadyEvent>().Unsubscribe(*this, &AnalyticHelper::OnMachineReady);
  Analytics().MachineReady();
}

void AnalyticHelper::OnRewardedVideoRequested(const RewardedVideoRequestedEvent& request) {
  Analytics().WatchRewardedVideoClicked(request.AdPlace());
}

// The tag decides whether a message reaches the crash log. The text is copied, as the report may
// wait in the queue after the view has ended.
void AnalyticHelper::OnMessageLogged(std::string_view message, const TagArgs& tag) {
  if (tag.SendCrashLog) Analytics().Log(std::string(message));
}

}  // namespace gems
