/*
 * Builds the address of a call from the configured base, the function and its parameters, and
 * sends it as a GET request with a limit of five seconds. Separately, it looks up the config value
 * that a setting names, using a fixed table of readers.
 */
#include "services/crm/CrmRuntimeAPI.h"

#include <stdexcept>

#include "services/network/HttpCrossUtils.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

constexpr Seconds kTimeOut = 5s;

// What the settings can name. The names are those that the service's own tools write.
constexpr struct {
  std::string_view type, member;
  std::string (*read)();
} kNamedValues[] = {
    {"Configs.GameConfigs", "ContentDataVersion",
     [] { return std::to_string(GameConfigs::Instance().ContentDataVersion); }},
    {"Configs.GameConfigs", "ContentCatalogUrl", [] { return GameConfigs::Instance().ContentCatalogUrl(); }},
};

}  // namespace

// Splits at the last dot: "Configs.GameConfigs.ContentDataVersion" gives the type
// "Configs.GameConfigs" and the member "ContentDataVersion". The value is read anew at each call.
// A name without a dot, or a pair not in the table, throws std::invalid_argument.
std::string CrmConfigs::ContentDataVersion() const {
  const size_t dot = _contentDataVersion.rfind('.');
  if (dot == std::string::npos) {
    throw std::invalid_argument("Invalid format: " + _contentDataVersion +
                                " Should be like Namespace.Class.Property");
  }
  const std::string type = _contentDataVersion.substr(0, dot), member = _contentDataVersion.substr(dot + 1);
  for (const auto& value : kNamedValues) {
    if (value.type == type && value.member == member) return value.read();
  }
  throw std::invalid_argument("Member '" + member + "' not found on type '" + type + "'");
}

std::string CrmRuntimeAPI::GetUri(const std::string& function, const Json::Object& parameters) {
  return HttpCrossUtils::CombineURL(CrmConfigs::Instance().BaseUrl, function, parameters);
}

Task<HttpCrossResponse> CrmRuntimeAPI::SendGetRequest(std::string function, Json::Object parameters,
                                                      CancellationToken token) {
  HttpCrossRequest request{.uri = GetUri(function, parameters), .timeOut = kTimeOut};
  return HttpCrossManager::SendAsync(std::move(request), std::move(token));
}

}  // namespace gems
