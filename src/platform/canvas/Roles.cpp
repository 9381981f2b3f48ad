/*
 * Finds a component's role by trying casts, and keeps the answer in a hash table under the address
 * of its type_info, so that later components of the same type need only a lookup.
 */
#include "platform/canvas/Roles.h"

#include <array>
#include <typeinfo>

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"

namespace gems {
namespace {

template <typename T>
bool Is(const Component& component) {
  return dynamic_cast<const T*>(&component) != nullptr;
}

Role FindOut(const Component& component) {
  // The first match wins: a type that fits several roles gets the one tested earliest.
  if (Is<Graphic>(component)) return Role::Graphic;
  if (Is<CanvasGroup>(component)) return Role::Group;
  if (Is<RectMask>(component)) return Role::Mask;
  if (Is<Canvas>(component)) return Role::Canvas;
  if (Is<Layout>(component)) return Role::Layout;
  if (Is<ContentSize>(component)) return Role::ContentSize;
  if (Is<LayoutElement>(component)) return Role::LayoutElement;
  return Role::None;
}

}  // namespace

Role RoleOf(const Component& component) {
  struct Known {
    const std::type_info* type = nullptr;
    Role role = Role::None;
  };
  static std::array<Known, 4096> known;  // several times as many as there are types
  const std::type_info& type = typeid(component);
  // A slot taken by another type sends the search on to the next, around the end if need be. It
  // stops only at a match or an empty slot, so the table must never be full.
  size_t at = reinterpret_cast<uintptr_t>(&type) / alignof(std::type_info) % known.size();
  while (known[at].type && known[at].type != &type) at = (at + 1) % known.size();
  if (!known[at].type) known[at] = {&type, FindOut(component)};
  return known[at].role;
}

}  // namespace gems
