#pragma once

#include <stdexcept>

#include "platform/base/AppLocal.h"
#include "platform/base/Log.h"
#include "platform/objects/Component.h"

namespace gems {

// A component of which one exists per scene: found there, or made on first use. `T` is the derived type.
template <typename T>
class SingletonBehaviour : public Component {
 public:
  // None only while the app quits and there was none before.
  static T* Instance() {
    Ref<T>& instance = AppLocal<Ref<T>>();
    if (instance || Scene::Get().quitting()) return instance.get();
    instance = Scene::Get().Find<T>();
    if (!instance) {
      // Its creation callback runs inside Add and may ask for the instance already.
      Node& node = Scene::Get().root().AddChild(TypeName(typeid(T)));
      instance = node.Add<T>();
    }
    return instance.get();
  }

  // Overriding types call this first.
  void OnCreate() override {
    Ref<T>& instance = AppLocal<Ref<T>>();
    if (!instance) instance = static_cast<T*>(this);
    if (instance == static_cast<T*>(this)) return;
    LogError("Instance of {}  already exists, removing ", TypeName(typeid(T)));
    node().Remove(*this);
  }

  // Forces the singleton into existence at a chosen moment.
  void Touch() {}
};

}  // namespace gems
