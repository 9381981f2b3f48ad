/*
 * Plays the store's rating prompt: the request only makes a round trip, which can throw, and the
 * launch waits for a phone dialog.
 */
#include "platform/services/ReviewService.h"

#include "platform/services/PhoneDialogs.h"
#include "platform/services/ServiceError.h"

namespace gems {

Task<ReviewService::Info> ReviewService::RequestInfoAsync() {
  co_await RoundTrip();
  co_return Info{};
}

Task<> ReviewService::LaunchAsync(Info) {
  co_await PhoneDialogs::Get().Ask(
      {"Rate this app", "What you say helps others to find it.", {"5 stars", "Not now"}});
}

}  // namespace gems
