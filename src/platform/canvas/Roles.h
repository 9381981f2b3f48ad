#pragma once

#include <cstdint>

#include "platform/objects/Component.h"

namespace gems {

// What a component is to the canvas. Found out once per type: the frame asks every active component, and
// casting each time would cost more than drawing.
enum class Role : uint8_t { None, Graphic, Group, Mask, Canvas, Layout, ContentSize, LayoutElement };
Role RoleOf(const Component& component);

// The first enabled component of the node with this role.
template <typename T>
T* FindRole(const Node& node, Role role) {
  for (Component* component : node.components()) {
    if (RoleOf(*component) == role && component->enabled()) return static_cast<T*>(component);
  }
  return nullptr;
}

}  // namespace gems
