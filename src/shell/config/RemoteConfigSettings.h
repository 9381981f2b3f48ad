#pragma once

#include "foundation/components/ScriptableSingletonRuntime.h"

namespace gems {

struct RemoteConfigSettings : ScriptableSingletonRuntime<RemoteConfigSettings> {
  static constexpr std::string_view ScriptablePath = "RemoteConfigSettings";

  int CacheExpiration = 86'400'000;  // ms for which a fetched answer may be used again
  // Raised by a build that can't read older remote values: it waits for new ones.
  int Version = 0;

  void Visit(auto& f) {
    f("cache_expiration", CacheExpiration);
    f("version", Version);
  }
};

}  // namespace gems
