/*
 * Writes starts, events, advert revenue and push tokens into the report file under "attribution",
 * and tells a new installation where its player came from. The answer is the same for all: the
 * network "Organic" and no campaign. Start sets the telling off in the background, and a mark in
 * the store keeps later runs from doing it again.
 */
#include "platform/services/AttributionService.h"

#include "platform/data/Store.h"
#include "platform/services/Device.h"
#include "platform/services/ReportFile.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kTold = "attribution.told";

// Waits a second, then for a connection, however long that takes. If the app ends before that, the
// mark is not set and the next start tries again.
Task<> TellAttribution(std::function<void(const Attribution*)> tell) {
  co_await RealDelay(1s);
  co_await Until([] { return Device::Get().IsOnline(); });
  // Marked before the call, so that a callback which throws is not called again at the next start.
  Store::Get().SetInteger(kTold, 1);
  const Attribution found{.network = "Organic"};
  // The answer lives in this coroutine, so the callback must copy what it wants to keep.
  if (tell) tell(&found);
}

void Report(std::string_view call, Json::Object details) {
  ReportFile::Get().Write("attribution", call, std::move(details));
}

}  // namespace

// The app's token stays out of the file: whoever has it can report in the app's name.
void AttributionService::Start(Settings settings) {
  const bool isProduction = settings.environment == Settings::Environment::Production;
  Report("start", {{"environment", isProduction ? "production" : "sandbox"},
                   {"logs_errors_only", settings.logsErrorsOnly},
                   {"sends_in_background", settings.sendsInBackground},
                   {"opens_deferred_links", settings.opensDeferredLinks},
                   {"reads_advertising_id", settings.readsAdvertisingId},
                   {"uses_ad_services", settings.usesAdServices}});
  if (!Store::Get().Has(kTold)) TellAttribution(std::move(settings.onAttributionChanged)).Forget();
}

void AttributionService::TrackEvent(const Event& event) {
  Report("event", {{"token", event.token},
                   {"revenue", event.revenue},
                   {"currency", event.currency},
                   {"transaction_id", event.transactionId}});
}

void AttributionService::TrackAdRevenue(const AdRevenue& revenue) {
  Report("ad_revenue", {{"source", revenue.source},
                        {"revenue", revenue.revenue},
                        {"currency", revenue.currency},
                        {"network", revenue.network},
                        {"ad_unit", revenue.adUnit},
                        {"placement", revenue.placement}});
}

void AttributionService::SetPushToken(const std::string& token) { Report("push_token", {{"token", token}}); }

}  // namespace gems
