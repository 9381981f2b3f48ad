#pragma once

#include <string>

#include "foundation/components/ScriptableSingletonRuntime.h"
#include "services/network/HttpCrossManager.h"

namespace gems {

// Tokens belong to a build, not to the code; they never go into a log.
struct CrmConfigs : ScriptableSingletonRuntime<CrmConfigs> {
  static constexpr std::string_view ScriptablePath = "CrmConfigs";

  std::string BaseUrl, ProjectId, DeveloperToken, ContentCatalogUrl;

  // The value that the settings name, such as "Configs.GameConfigs.ContentDataVersion".
  std::string ContentDataVersion() const;

  void Visit(auto& f) {
    f("base_url", BaseUrl);
    f("project_id", ProjectId);
    f("developer_token", DeveloperToken);
    f("content_data_version", _contentDataVersion);
    f("content_catalog_url", ContentCatalogUrl);
  }

 private:
  std::string _contentDataVersion;
};

// Asks the web service that looks after the players.
namespace CrmRuntimeAPI {

std::string GetUri(const std::string& function, const Json::Object& parameters);
Task<HttpCrossResponse> SendGetRequest(std::string function, Json::Object parameters,
                                       CancellationToken token = {});

}  // namespace CrmRuntimeAPI
}  // namespace gems
