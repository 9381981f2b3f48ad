#pragma once

#include <stdexcept>
#include <string>
#include <typeindex>
#include <unordered_map>

#include "platform/base/AppLocal.h"
#include "platform/base/Guard.h"

namespace gems {

// Who provides a service at this moment. Scene services register under their interface when they are created
// and unregister when they are destroyed.
class ServiceManager {
 public:
  // The latest registration wins.
  template <typename T>
  static void Register(T& service) {
    Services()[typeid(T)] = &service;
  }
  template <typename T>
  static void Unregister() {
    Services().erase(typeid(T));
  }
  // None when nobody provides it.
  template <typename T>
  static T* TryGet() {
    const auto found = Services().find(typeid(T));
    return found == Services().end() ? nullptr : static_cast<T*>(found->second);
  }
  template <typename T>
  static T& Get() {
    if (T* service = TryGet<T>()) return *service;
    throw std::runtime_error("Service of type " + TypeName(typeid(T)) + " not resolved.");
  }
  static void ClearServices() { Services().clear(); }

 private:
  using Map = std::unordered_map<std::type_index, void*>;
  static Map& Services() { return AppLocal<Map>(); }
};

}  // namespace gems
