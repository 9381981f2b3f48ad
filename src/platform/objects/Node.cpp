/*
 * Keeps the tree of nodes, carries activity down through it, and works out rectangles and
 * transforms from the parents. A change of activity first sets the flags of the whole subtree and
 * only then runs callbacks, which may themselves change the tree; hence the lists of Ref that are
 * checked again before each use. While a builder runs, newly active components are queued with the
 * scene instead of being woken. Destroy calls OnDisable and OnDestroy while the subtree is still
 * intact, then takes it apart.
 */
#include "platform/objects/Node.h"

#include <algorithm>
#include <stdexcept>

#include "platform/tasks/Routine.h"

namespace gems {

// --- Activity

void Node::SetActive(bool active) {
  if (destroyed() || _active == active) return;
  _active = active;
  ApplyActivity();
}

void Node::ApplyActivity() {
  // A node without a parent is inactive unless it is the root. A node that is being destroyed is
  // left out, because Destroy switches it off itself.
  const bool should = _active && (_parent ? _parent->_activeInHierarchy : this == &Scene::Get().root());
  if (should == _activeInHierarchy || _ending) return;
  Scene& scene = Scene::Get();
  std::vector<Ref<Component>> changed;
  SetActivity(should, changed);
  if (!should) {
    for (const auto& component : changed) {
      // One of them may have switched the node on again.
      if (component && !component->node().activeInHierarchy()) scene.Disable(*component);
    }
  } else if (scene._buildDepth > 0) {
    scene._built.insert(scene._built.end(), changed.begin(), changed.end());
  } else {
    scene.Awaken(changed);
  }
}

void Node::SetActivity(bool activeInHierarchy, std::vector<Ref<Component>>& changed) {
  if (_activeInHierarchy == activeInHierarchy) return;
  _activeInHierarchy = activeInHierarchy;
  // Routines stop here, before any OnDisable of this change is called.
  if (!activeInHierarchy) Scene::Get().routines().StopAllOf(*this);
  for (Component* component : _components) changed.emplace_back(component);
  for (Node* child : _children) {
    // A child whose own flag is off is inactive already, and so is all below it; it stays as it is
    // when the parent is switched on.
    if (child->_active) child->SetActivity(activeInHierarchy, changed);
  }
}

// --- Family

Node* Node::Child(std::string_view childName) const {
  for (Node* child : _children) {
    if (child->name == childName) return child;
  }
  return nullptr;
}

// Depth first: a match inside the first child wins over the second child itself.
Node* Node::Descendant(std::string_view wanted) const {
  for (Node* child : _children) {
    if (child->name == wanted) return child;
    if (Node* found = child->Descendant(wanted)) return found;
  }
  return nullptr;
}

bool Node::IsInside(const Node& ancestor) const {
  for (const Node* node = this; node; node = node->_parent) {
    if (node == &ancestor) return true;
  }
  return false;
}

void Node::SetParent(Node& parent) {
  if (_parent == &parent) return;
  // Without this check the parents would form a ring, and the walks up and down the tree would not
  // end.
  if (parent.IsInside(*this))
    throw std::logic_error("'" + name + "' can't become a child of what is inside it");
  DetachFromParent();
  _parent = &parent;
  parent._children.push_back(this);
  ApplyActivity();
}

void Node::MoveTo(Node& parent) {
  if (_parent == &parent) return;
  // Position, transform and size must be read before SetParent, since all three depend on the old
  // parent.
  const Vec2 position = WorldPosition();
  const Affine before = ToCanvas();
  const Vec2 size = Size();
  SetParent(parent);
  SetSize(size);
  const Affine outer = parent.ToCanvas();
  const auto lengths = [](const Affine& m) { return Vec2{std::hypot(m.a, m.b), std::hypot(m.c, m.d)}; };
  const Vec2 had = lengths(before), has = lengths(outer * ToParent());
  // Under a parent of scale 2, a node seen at scale 1 would now be seen at 2, so its own scale is
  // halved. A length of 0, as when a scale is 0, can't be divided by and leaves the scale alone.
  if (has.x > 0 && has.y > 0) _scale = _scale * (had / has);
  const auto angle = [](const Affine& m) { return std::atan2(m.b, m.a) * kRadToDeg; };
  // A node seen at 30 degrees that moves under a parent turned by 90 would be seen at 120; adding
  // 30 - 120 turns its own 30 into -60, and it is seen at 30 again.
  _rotation.z += angle(before) - angle(outer * ToParent());
  SetWorldPosition(position);
}

void Node::DetachFromParent() {
  if (_parent) std::erase(_parent->_children, this);
  _parent = nullptr;
}

int Node::siblingIndex() const {
  if (!_parent) return 0;
  const auto& siblings = _parent->_children;
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  std::erase(siblings, this);
  // The node is already out of the list, so the size itself is a valid index and means the end.
  // With three siblings, index 3 is clamped to 2, the last place.
  index = std::clamp(index, 0, static_cast<int>(siblings.size()));
  siblings.insert(siblings.begin() + index, this);
}

void Node::SetAsLastSibling() {
  if (_parent) SetSiblingIndex(_parent->childCount());
}

Node& Node::AddChild(std::string childName) {
  Node* child = new Node(std::move(childName));
  child->_parent = this;
  // Copying the flag is enough: a new child has no components to wake.
  child->_activeInHierarchy = _activeInHierarchy;
  _children.push_back(child);
  return *child;
}

Node& Node::AddChild(std::string childName, const Place& place) {
  Node& child = AddChild(std::move(childName));
  child.SetPlace(place);
  return child;
}

Node& Node::AddChild(std::string childName, const Stretch& stretch) {
  Node& child = AddChild(std::move(childName));
  child.SetPlace(stretch);
  return child;
}

void Node::RunBuilder() {
  try {
    _builder(*this);
  } catch (...) {
    Destroy();  // half a popup would lie over the screen and take its touches
    throw;
  }
}

Node* Clone(const Ref<Node>& original, Node* parent) {
  if (!original->_builder)
    throw std::logic_error("'" + original->name + "' was not made by Build and has no copies");
  // The scope lasts beyond the builder, so the copy has its scale and active flag before callbacks
  // run.
  const BuildScope scope;
  Node& copy = (parent ? parent : original->parent())->AddChild(original->name);
  // The copy keeps the builder too and can be cloned in turn.
  copy._builder = original->_builder;
  copy.RunBuilder();
  copy._scale = original->_scale;
  copy.SetActive(original->_active);
  return &copy;
}

void Node::CollectSubtree(std::vector<Node*>& nodes) {
  nodes.push_back(this);
  for (Node* child : _children) child->CollectSubtree(nodes);
}

void Node::Destroy() {
  if (destroyed() || _ending) return;
  // Stops a callback that destroys the node again from starting over.
  _ending = true;
  Scene& scene = Scene::Get();
  const KeepAll keep;

  std::vector<Ref<Component>> losses;
  // Only the flags and the stopped routines count here; collect replaces the list with one that
  // includes inactive children.
  if (_activeInHierarchy) SetActivity(false, losses);
  const auto collect = [&] {
    losses.clear();
    VisitComponents(true, [&](Component* component) {
      losses.emplace_back(component);
      return false;
    });
  };
  // All of them hear that they are switched off before the first hears that it is destroyed. Also those whose turn
  // was yet to come when one of them, switched off, destroys the node.
  collect();
  for (const auto& component : losses) {
    if (component) scene.Disable(*component);
  }
  // Collected again, because OnDisable may have added or removed components.
  collect();
  for (const auto& component : losses) {
    if (component && component->_created) Scene::Call(*component, "::OnDestroy", &Component::OnDestroy);
  }

  DetachFromParent();
  std::vector<Node*> nodes;
  // Gathered after the last callback, when the subtree has its final shape. The lives of all its
  // nodes and components end before the first token is cancelled or the first object released.
  CollectSubtree(nodes);
  for (Node* node : nodes) {
    node->Object::EndLife();
    for (Component* component : node->_components) component->Object::EndLife();
  }
  for (Node* node : nodes) {
    for (Component* component : std::exchange(node->_components, {})) {
      component->Object::CancelDestroyToken();
      component->_node = nullptr;
      Object::Release(component);
    }
    node->_children.clear();
    node->_parent = nullptr;
    node->Object::CancelDestroyToken();
    Object::Release(node);
  }
}

void Node::DestroyChildren() {
  // A copy, since each Destroy takes its node out of _children, and a callback may destroy
  // siblings too.
  const std::vector<Ref<Node>> children(_children.begin(), _children.end());
  for (size_t i = children.size(); i-- > 0;) {
    if (children[i]) children[i]->Destroy();
  }
}

// --- Components

void Node::AddComponent(Component& component) {
  _components.push_back(&component);
  // On an inactive node the component waits until SetActivity collects it.
  if (!_activeInHierarchy) return;
  Scene& scene = Scene::Get();
  if (scene._buildDepth > 0) {
    scene._built.emplace_back(component);
  } else {
    scene.Awaken({Ref<Component>(component)});
  }
}

// The same order as in Destroy, for one component: OnDisable, OnDestroy, and only then out of the
// node.
void Node::Remove(Component& component) {
  if (component.destroyed() || component._node != this) return;
  const KeepAll keep;
  Scene::Get().Disable(component);
  if (component._created) Scene::Call(component, "::OnDestroy", &Component::OnDestroy);
  if (component.destroyed()) return;  // by its own callback, with the whole node
  std::erase(_components, &component);
  component.StopRoutines();
  component.Object::EndLife();
  component._node = nullptr;
  component.Object::CancelDestroyToken();
  Object::Release(&component);
}

// --- Rectangle

void Node::SetPlace(const Place& place) {
  _anchorMin = _anchorMax = place.anchor;
  _pivot = place.pivot;
  _anchoredPosition = place.at;
  _sizeDelta = place.size;
}

void Node::SetPlace(const Stretch& stretch) {
  _anchorMin = {0, 0};
  _anchorMax = {1, 1};
  // An inset of 10 on all sides gives a size delta of -20, so in a parent 300 wide the node is 280
  // wide.
  SetOffsets({stretch.left, stretch.bottom}, {-stretch.right, -stretch.top});
}

Vec2 Node::Size() const {
  const Vec2 share = _anchorMax - _anchorMin;
  // With both anchors at one point the delta is the size, and the parent needn't be asked.
  return share == Vec2{} || !_parent ? _sizeDelta : share * _parent->Size() + _sizeDelta;
}

void Node::SetSize(Vec2 size) {
  const Vec2 share = _anchorMax - _anchorMin;
  // The inverse of Size: for 200 in a parent 300 wide with anchors half its width apart, the delta
  // is 200 - 150 = 50.
  _sizeDelta = share == Vec2{} || !_parent ? size : size - share * _parent->Size();
}

void Node::SetOffsets(Vec2 min, Vec2 max) {
  _sizeDelta = max - min;
  _anchoredPosition = min + _pivot * _sizeDelta;
}

Rect Node::LocalRect() const {
  const Vec2 size = Size();
  return Rect::FromSize(-(_pivot * size), size);
}

Vec2 Node::LocalPosition() const {
  if (!_parent) return _anchoredPosition;
  // From the parent's pivot to the point between the anchors that the own pivot picks, in shares
  // of the parent's size. For a place at the top left, {32, -44}, in a centred parent of 200 by
  // 100, it is {-0.5, 0.5}, which gives {-100, 50} and a position of {-68, 6}.
  const Vec2 reference = _anchorMin + (_anchorMax - _anchorMin) * _pivot - _parent->_pivot;
  return reference == Vec2{} ? _anchoredPosition : reference * _parent->Size() + _anchoredPosition;
}

void Node::SetLocalPosition(Vec2 position) { _anchoredPosition += position - LocalPosition(); }

Affine Node::ToParent() const {
  const Vec2 at = LocalPosition();
  if (_rotation == Vec3{}) return {_scale.x, 0, 0, _scale.y, at.x, at.y};
  // About z first, then x, then y, seen from the front.
  const float sx = std::sin(_rotation.x * kDegToRad), cx = std::cos(_rotation.x * kDegToRad);
  const float sy = std::sin(_rotation.y * kDegToRad), cy = std::cos(_rotation.y * kDegToRad);
  const float sz = std::sin(_rotation.z * kDegToRad), cz = std::cos(_rotation.z * kDegToRad);
  // The first pair is where the x axis goes, the second the y axis; depth is dropped, without
  // perspective. Turned by 60 degrees about y alone, the first value is cos 60 = 0.5, so a card is
  // half as wide.
  return {(cy * cz + sy * sx * sz) * _scale.x,
          cx * sz * _scale.x,
          (sy * sx * cz - cy * sz) * _scale.y,
          cx * cz * _scale.y,
          at.x,
          at.y};
}

Affine Node::ToCanvas() const {
  // The root's own centre is the origin, wherever its pivot.
  return _parent ? _parent->ToCanvas() * ToParent() : ToParent();
}

void Node::SetWorldPosition(Vec2 position) {
  const Vec2 canvas = position * kUnitsPerWorld;
  // The parent's inverse gives a point measured from the parent's pivot, which is what
  // SetLocalPosition expects.
  SetLocalPosition(_parent ? _parent->ToCanvas().Inverse() * canvas : canvas);
}

std::array<Vec2, 4> Node::WorldCorners() const {
  const Rect rect = LocalRect();
  const Affine toCanvas = ToCanvas();
  const auto corner = [&](float x, float y) { return toCanvas * Vec2{x, y} / kUnitsPerWorld; };
  return {corner(rect.min.x, rect.min.y), corner(rect.min.x, rect.max.y), corner(rect.max.x, rect.max.y),
          corner(rect.max.x, rect.min.y)};
}

Rect Node::RectIn(const Node& other) const {
  const Affine map = other.ToCanvas().Inverse() * ToCanvas();
  const Rect rect = LocalRect();
  // Starts from a real corner, because an empty rectangle at zero would pull the origin into the
  // bounds. All four corners are needed: after a turn any of them may be the outermost.
  Rect bounds{map * rect.min, map * rect.min};
  for (Vec2 corner : {Vec2{rect.min.x, rect.max.y}, rect.max, Vec2{rect.max.x, rect.min.y}}) {
    const Vec2 p = map * corner;
    bounds = {{std::min(bounds.min.x, p.x), std::min(bounds.min.y, p.y)},
              {std::max(bounds.max.x, p.x), std::max(bounds.max.y, p.y)}};
  }
  return bounds;
}

}  // namespace gems
