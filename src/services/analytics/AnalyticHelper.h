/*
 * Declares a listener that needs no call after its construction: the constructor subscribes the
 * handlers, and the notices then arrive by themselves.
 */
#pragma once

#include <string_view>

#include "foundation/events/AppEvents.h"
#include "foundation/events/PlayEvents.h"
#include "platform/objects/Object.h"

namespace gems {

// Declared only by name, since the handlers take them by reference; the source file includes the
// full types.
struct AdvertInfo;
struct PurchaseNotice;
struct TagArgs;

// Reports what others only announce: events, purchases, advert revenue, the log.
class AnalyticHelper : public Object {
 public:
  AnalyticHelper();

 private:
  void OnBannerClicked(const AdvertInfo& advert);
  void OnPurchaseCompleted(const PurchaseNotice& purchase);
  void OnLoginCompleted(const LoginCompletedEvent& login);
  void OnTutorialStarted(const TutorialStartedEvent& started);
  void OnTutorialCompleted(const TutorialCompletedEvent& completed);
  // Stops listening at its first call.
  void OnMachineReady(const MachineReadyEvent&);
  void OnRewardedVideoRequested(const RewardedVideoRequestedEvent& request);
  void OnMessageLogged(std::string_view message, const TagArgs& tag);
};

}  // namespace gems
