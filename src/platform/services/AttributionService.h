#pragma once

#include <functional>
#include <string>

namespace gems {

// Which campaign the player came from.
struct Attribution {
  std::string campaign, network, adGroup;
};

// Knows which campaign has brought a player, and what came of it.
namespace AttributionService {

struct Settings {
  enum class Environment { Sandbox, Production };

  std::string appToken;
  Environment environment = Environment::Sandbox;
  bool logsErrorsOnly = false;
  bool sendsInBackground = false;
  bool opensDeferredLinks = false;
  bool readsAdvertisingId = false;
  bool usesAdServices = false;
  // None when the service has no answer.
  std::function<void(const Attribution*)> onAttributionChanged;
};
struct Event {
  std::string token;
  double revenue = 0;
  std::string currency, transactionId;
};
struct AdRevenue {
  std::string source;
  double revenue = 0;
  std::string currency, network, adUnit, placement;
};

// Tells the attribution once, some time after the first start of a new installation.
void Start(Settings settings);
void TrackEvent(const Event& event);
void TrackAdRevenue(const AdRevenue& revenue);
void SetPushToken(const std::string& token);

}  // namespace AttributionService
}  // namespace gems
