#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "platform/base/Math.h"
#include "platform/objects/Object.h"

namespace gems {

class Component;
class Scene;

// Canvas units in one world unit: "up by one" in world units is a visible jump.
constexpr float kUnitsPerWorld = 192;

// Where a node stands in its parent. Anchors are shares of the parent's size from its lower left corner.
struct Place {
  Vec2 anchor{0.5f, 0.5f};
  Vec2 at;  // of the pivot, from the anchor
  Vec2 size{100, 100};
  Vec2 pivot{0.5f, 0.5f};

  // With the pivot at the anchor: TopLeft({32, -44}, ...) puts the upper left corner there.
  static constexpr Place At(Vec2 anchor, Vec2 at, Vec2 size) { return {anchor, at, size, anchor}; }
  static constexpr Place Center(Vec2 at, Vec2 size) { return At({0.5f, 0.5f}, at, size); }
  static constexpr Place Top(Vec2 at, Vec2 size) { return At({0.5f, 1}, at, size); }
  static constexpr Place Bottom(Vec2 at, Vec2 size) { return At({0.5f, 0}, at, size); }
  static constexpr Place Left(Vec2 at, Vec2 size) { return At({0, 0.5f}, at, size); }
  static constexpr Place Right(Vec2 at, Vec2 size) { return At({1, 0.5f}, at, size); }
  static constexpr Place TopLeft(Vec2 at, Vec2 size) { return At({0, 1}, at, size); }
  static constexpr Place TopRight(Vec2 at, Vec2 size) { return At({1, 1}, at, size); }
  static constexpr Place BottomLeft(Vec2 at, Vec2 size) { return At({0, 0}, at, size); }
  static constexpr Place BottomRight(Vec2 at, Vec2 size) { return At({1, 0}, at, size); }
};

// Insets from the parent's edges.
struct Stretch {
  float left = 0, bottom = 0, right = 0, top = 0;
  static constexpr Stretch All(float inset) { return {inset, inset, inset, inset}; }
};

// A place in the scene: name, activity, a rectangle among its parent's children, and components. The last
// child is drawn on top.
//
// Transforms are worked out when asked for, from the parents down; nothing is cached, so nothing is stale.
class Node final : public Object {
 public:
  std::string name;
  std::string tag;

  // --- Activity

  // Its own flag: what pools and "is this screen showing" ask.
  bool active() const { return _active; }
  bool activeInHierarchy() const { return _activeInHierarchy; }
  // Runs the callbacks of the whole subtree inside the call.
  void SetActive(bool active);

  // --- Family

  Node* parent() const { return _parent; }
  std::span<Node* const> children() const { return _children; }
  int childCount() const { return static_cast<int>(_children.size()); }
  Node* Child(std::string_view name) const;       // direct child, none if there is none
  Node* Descendant(std::string_view name) const;  // first in hierarchy order
  bool IsInside(const Node& ancestor) const;      // also true for the ancestor itself

  // Keeps the local values (place, scale, rotation).
  void SetParent(Node& parent);
  // Keeps where it is seen.
  void MoveTo(Node& parent);

  int siblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();

  Node& AddChild(std::string name);
  Node& AddChild(std::string name, const Place& place);
  Node& AddChild(std::string name, const Stretch& stretch);

  // A child made by a builder, so that it can be copied: a copy runs the builder again with the same
  // arguments. Inside, and in everything it calls, no callback runs before the outermost builder has
  // returned. A builder that throws leaves no child behind.
  template <typename Builder, typename... Args>
  Node& Build(std::string name, Builder builder, Args... args);

  // At once: it reads as none and has left the hierarchy when this returns.
  void Destroy();
  void DestroyChildren();

  // --- Components

  template <typename T, typename... Args>
  T& Add(Args&&... args);
  void Remove(Component& component);

  // T may be a component type or an interface.
  template <typename T>
  T* Get() const;
  template <typename T>
  T& GetOrAdd();
  template <typename T>
  std::vector<T*> GetAll() const;
  // This node first, then its children in hierarchy order.
  template <typename T>
  T* GetInChildren(bool withInactive = false) const;
  template <typename T>
  std::vector<T*> GetAllInChildren(bool withInactive = false) const;
  // This node first.
  template <typename T>
  T* GetInParents() const;
  std::span<Component* const> components() const { return _components; }

  // --- Rectangle, in canvas units, y up

  void SetPlace(const Place& place);
  void SetPlace(const Stretch& stretch);

  Vec2 anchorMin() const { return _anchorMin; }
  Vec2 anchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max) { _anchorMin = min, _anchorMax = max; }
  // Changes what the place means, not where the rectangle is: set it before the place.
  Vec2 pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot) { _pivot = pivot; }

  // The pivot, from the anchors' reference point.
  Vec2 anchoredPosition() const { return _anchoredPosition; }
  void SetAnchoredPosition(Vec2 position) { _anchoredPosition = position; }
  void SetAnchoredX(float x) { _anchoredPosition.x = x; }
  void SetAnchoredY(float y) { _anchoredPosition.y = y; }

  Vec2 Size() const;
  void SetSize(Vec2 size);
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // What the size adds to the distance of the anchors.
  Vec2 sizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vec2 delta) { _sizeDelta = delta; }
  // Distances of the lower left and upper right corner from their anchors.
  Vec2 OffsetMin() const { return _anchoredPosition - _pivot * _sizeDelta; }
  Vec2 OffsetMax() const { return _anchoredPosition + (Vec2{1, 1} - _pivot) * _sizeDelta; }
  void SetOffsets(Vec2 min, Vec2 max);

  Vec2 scale() const { return _scale; }
  void SetScale(Vec2 scale) { _scale = scale; }
  void SetScale(float scale) { _scale = {scale, scale}; }
  // Degrees about the three axes; a card turned about y is drawn narrower. Reads back as it was set.
  Vec3 rotation() const { return _rotation; }
  void SetRotation(Vec3 degrees) { _rotation = degrees; }
  void SetRotation(float degreesAboutZ) { _rotation = {0, 0, degreesAboutZ}; }

  // The rectangle around the pivot.
  Rect LocalRect() const;
  // The pivot from the parent's pivot.
  Vec2 LocalPosition() const;
  void SetLocalPosition(Vec2 position);

  // From this node's units to canvas units around the screen's centre.
  Affine ToCanvas() const;
  // In the parent's units; what ToCanvas multiplies up.
  Affine ToParent() const;
  // Of the pivot, in world units around the screen's centre.
  Vec2 WorldPosition() const { return ToCanvas() * Vec2{} / kUnitsPerWorld; }
  void SetWorldPosition(Vec2 position);
  Vec2 WorldCenter() const { return ToCanvas() * LocalRect().center() / kUnitsPerWorld; }
  // Lower left, upper left, upper right, lower right, in world units.
  std::array<Vec2, 4> WorldCorners() const;
  // This rectangle's bounds as the other node sees them.
  Rect RectIn(const Node& other) const;
  Vec2 PointFromWorld(Vec2 world) const { return ToCanvas().Inverse() * (world * kUnitsPerWorld); }
  Vec2 PointToWorld(Vec2 local) const { return ToCanvas() * local / kUnitsPerWorld; }

 private:
  friend class Component;
  friend class Scene;
  friend Node* Clone(const Ref<Node>& original, Node* parent);

  explicit Node(std::string name) : name(std::move(name)) {}
  ~Node() override = default;

  void RunBuilder();
  void AddComponent(Component& component);
  void Attach(Node& child, Node* parent);
  void DetachFromParent();
  void ApplyActivity();
  void SetActivity(bool activeInHierarchy, std::vector<Ref<Component>>& changed);
  void CollectSubtree(std::vector<Node*>& nodes);
  template <typename Visit>
  bool VisitComponents(bool withInactive, const Visit& visit) const;

  Node* _parent = nullptr;
  std::vector<Node*> _children;
  std::vector<Component*> _components;
  std::function<void(Node&)> _builder;
  bool _active = true;
  bool _activeInHierarchy = false;
  bool _ending = false;

  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
  Vec2 _anchoredPosition, _sizeDelta{100, 100};
  Vec2 _scale{1, 1};
  Vec3 _rotation;
};

// A copy of a node made by Build, next to the original or under another parent. It takes the original's
// active flag and scale; nothing else that was set on the original later.
Node* Clone(const Ref<Node>& original, Node* parent = nullptr);

}  // namespace gems

#include "platform/objects/Component.h"
#include "platform/objects/Scene.h"

namespace gems {

template <typename Builder, typename... Args>
Node& Node::Build(std::string childName, Builder builder, Args... args) {
  const BuildScope scope;
  Node& child = AddChild(std::move(childName));
  child._builder = [builder = std::move(builder), args...](Node& node) {
    std::invoke(builder, node, args...);
  };
  child.RunBuilder();
  return child;
}

template <typename T, typename... Args>
T& Node::Add(Args&&... args) {
  static_assert(std::is_base_of_v<Component, T>);
  const Scene::Constructing constructing(*this);
  T* component = new T(std::forward<Args>(args)...);
  component->_hooks = Component::HooksOf<T>();
  AddComponent(*component);
  return *component;
}

template <typename T>
T* Node::Get() const {
  for (Component* component : _components) {
    if (T* found = dynamic_cast<T*>(component)) return found;
  }
  return nullptr;
}

template <typename T>
T& Node::GetOrAdd() {
  T* found = Get<T>();
  return found ? *found : Add<T>();
}

template <typename T>
std::vector<T*> Node::GetAll() const {
  std::vector<T*> all;
  for (Component* component : _components) {
    if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
  }
  return all;
}

template <typename Visit>
bool Node::VisitComponents(bool withInactive, const Visit& visit) const {
  for (Component* component : _components) {
    if (visit(component)) return true;
  }
  for (Node* child : _children) {
    if ((withInactive || child->_active) && child->VisitComponents(withInactive, visit)) return true;
  }
  return false;
}

template <typename T>
T* Node::GetInChildren(bool withInactive) const {
  T* found = nullptr;
  VisitComponents(withInactive,
                  [&](Component* component) { return (found = dynamic_cast<T*>(component)) != nullptr; });
  return found;
}

template <typename T>
std::vector<T*> Node::GetAllInChildren(bool withInactive) const {
  std::vector<T*> all;
  VisitComponents(withInactive, [&](Component* component) {
    if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    return false;
  });
  return all;
}

template <typename T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->_parent) {
    if (T* found = node->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace gems
