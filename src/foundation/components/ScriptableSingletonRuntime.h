#pragma once

#include "platform/base/AppLocal.h"
#include "platform/data/Records.h"
#include "platform/data/Resources.h"

namespace gems {

// Settings that are read once per run from the resource named by `T::ScriptablePath`. A missing file gives
// the defaults.
template <typename T>
class ScriptableSingletonRuntime {
 public:
  static T& Instance() { return AppLocal<Loaded>().settings; }

 private:
  struct Loaded {
    T settings;
    Loaded() {
      const Resources& resources = Resources::Get();
      if (resources.Has(T::ScriptablePath)) settings = FromJson<T>(resources.Read(T::ScriptablePath));
    }
  };
};

}  // namespace gems
