#pragma once

#include <string>
#include <vector>

#include "foundation/components/ScriptableSingletonRuntime.h"

namespace gems {

struct NetworkConfigs : ScriptableSingletonRuntime<NetworkConfigs> {
  static constexpr std::string_view ScriptablePath = "NetworkConfigs";

  // Whoever reaches one of them is on the internet. None: the phone's own answer counts.
  std::vector<std::string> CheckInternetUrls;
  std::string FallbackAddress;

  void Visit(auto& f) {
    f("check_internet_urls", CheckInternetUrls);
    f("fallback_address", FallbackAddress);
  }
};

}  // namespace gems
