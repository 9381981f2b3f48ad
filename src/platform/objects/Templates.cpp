/*
 * Keeps builders by path and runs one under a given parent on request, looking among the edition's
 * own before the shared ones; a path may be in both maps but only once in each.
 */
#include "platform/objects/Templates.h"

#include "platform/data/Resources.h"

namespace gems {

void Templates::Register(std::string path, Builder builder) {
  Add(_shared, std::move(path), std::move(builder));
}
void Templates::RegisterOwn(std::string path, Builder builder) {
  Add(_own, std::move(path), std::move(builder));
}

void Templates::Add(Builders& builders, std::string path, Builder builder) {
  const auto [entry, isNew] = builders.try_emplace(std::move(path), std::move(builder));
  if (!isNew) throw std::logic_error("There are two templates " + entry->first);
}

Node& Templates::Instantiate(std::string_view path, Node& parent) const {
  for (const Builders* builders : {&_own, &_shared}) {
    const auto found = builders->find(path);
    if (found == builders->end()) continue;
    // "Prefabs/Menu/Store" gives a node "Store"; without a slash, npos + 1 wraps to 0 and the
    // whole path is the name.
    return parent.Build(std::string(path.substr(path.rfind('/') + 1)), [build = found->second](Node& node) {
      node.SetPlace(Stretch{});
      build(node);
    });
  }
  throw FileNotFound(path);
}

}  // namespace gems
