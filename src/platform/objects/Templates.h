#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "platform/base/AppLocal.h"
#include "platform/objects/Node.h"

namespace gems {

// Parts of the scene that are built when somebody asks for them by their path. Every game and feature lists
// its own in one place that the start-up calls:
//
//   Templates::Get().Register("Prefabs/Menu/Store", BuildStore);
class Templates {
 public:
  using Builder = std::function<void(Node&)>;

  static Templates& Get() { return AppLocal<Templates>(); }

  void Register(std::string path, Builder builder);
  // The running edition's own: goes before the one that all editions share.
  void RegisterOwn(std::string path, Builder builder);

  bool Has(std::string_view path) const { return _own.contains(path) || _shared.contains(path); }
  // A new child, named after the last part of the path. It fills its parent unless its builder says
  // otherwise. Raises FileNotFound.
  Node& Instantiate(std::string_view path, Node& parent) const;

 private:
  using Builders = std::map<std::string, Builder, std::less<>>;
  static void Add(Builders& builders, std::string path, Builder builder);

  Builders _shared, _own;
};

}  // namespace gems
