/*
 * Ties scene nodes to bodies in a contact world. Switching a collider on adds a body that names
 * the collider as its owner. Each fixed step then brings shape and place from node to body, lets
 * the world step, and writes the places of falling bodies back to their nodes. Contacts found
 * during the step return through Tell, which follows the owner pointers back to the colliders and
 * calls the listeners on the node.
 */
#include "platform/contacts/Colliders.h"

#include <algorithm>

namespace gems {
namespace {

// The lengths of the matrix's two columns, so a turn of the node drops out and only its stretching
// stays.
Vec2 ScaleOf(const Affine& m) { return {std::hypot(m.a, m.b), std::hypot(m.c, m.d)}; }

template <typename Listener, typename Call>
void TellAll(Collider& collider, const char* place, Call call) {
  // Collected before the first call, since a listener may change the node's components while it is
  // told; the loop asks anew before each call whether both sides are still on air.
  std::vector<Ref<Listener>> listeners;
  for (Listener* listener : collider.node().GetAll<Listener>()) listeners.emplace_back(listener);
  for (const auto& listener : listeners) {
    if (!listener || !collider.onAir()) continue;
    const Component& component = dynamic_cast<Component&>(*listener);
    if (component.onAir()) Guarded(typeid(component), place, [&] { call(*listener); });
  }
}

}  // namespace

void Collider::SetVelocity(Vec2 unitsPerSecond) {
  _velocity = unitsPerSecond;
  if (onAir()) Contacts::Get()._world.SetVelocity(_body, unitsPerSecond);
}

Vec2 Collider::NearestPoint(Vec2 at) const {
  return onAir() ? Contacts::Get()._world.NearestPoint(_body, at) : at;
}

void Collider::OnEnable() {
  Contacts& contacts = Contacts::Get();
  const Affine toCanvas = node().ToCanvas();
  _parent = node().parent();
  _teleported = true;  // whoever takes it from a pool puts it into its place next
  _body = contacts._world.Add({.position = toCanvas * Vec2{},
                               .shape = ShapeFor(toCanvas),
                               .motion = motion,
                               .isTrigger = isTrigger,
                               .kind = kind,
                               .touches = touches,
                               .owner = this,
                               .fall = fall});
  // Add starts every body at rest, so a speed set while the collider was off is handed over here.
  if (motion == Motion::Falling) contacts._world.SetVelocity(_body, _velocity);
  contacts._colliders.push_back(this);
}

void Collider::OnDisable() {
  Contacts& contacts = Contacts::Get();
  contacts._world.Remove(_body);
  std::erase(contacts._colliders, this);
}

// Under uneven scaling the larger factor counts: radius 50 at scale 2 by 3 becomes 150.
Shape CircleCollider::ShapeFor(const Affine& toCanvas) const {
  const Vec2 scale = ScaleOf(toCanvas);
  return Shape::Circle(radius * std::max(scale.x, scale.y));
}

Shape BoxCollider::ShapeFor(const Affine& toCanvas) const { return Shape::Box(size * ScaleOf(toCanvas)); }

Contacts::Contacts() {
  _world.onContact = [this](const Contact& contact) { Tell(contact); };
}

// Only shape and place follow the node here; motion, kind, touches and fall rules reach the body
// when the collider is switched on.
void Contacts::Place(Collider& collider) {
  const Affine toCanvas = collider.node().ToCanvas();
  const Vec2 position = toCanvas * Vec2{};
  const Body& body = _world.Get(collider._body);
  const Shape shape = collider.ShapeFor(toCanvas);
  if (shape != body.shape) _world.SetShape(collider._body, shape);
  if (collider.node().parent() != collider._parent) {
    collider._parent = collider.node().parent();
    collider._teleported = true;
  }
  // The mark is used up, so one jump counts once. It is asked before the positions are compared
  // because a teleport also ends earlier touches when the place is unchanged.
  if (std::exchange(collider._teleported, false)) {
    _world.Teleport(collider._body, position);
  } else if (position != body.position) {
    _world.MoveTo(collider._body, position);
  }
}

void Contacts::FixedStep(Seconds step) {
  // Listeners run inside Step, between the two loops, so colliders they switch on or off do not
  // change the list while it is walked.
  for (Collider* collider : _colliders) Place(*collider);
  _world.Step(step.count());
  for (Collider* collider : _colliders) {
    if (collider->motion != Motion::Falling) continue;
    collider->node().SetWorldPosition(_world.Get(collider->_body).position / kUnitsPerWorld);
  }
}

// Speaks to the self side only; the world calls again with the sides swapped.
void Contacts::Tell(const Contact& contact) {
  auto& self = *static_cast<Collider*>(_world.Get(contact.self).owner);
  auto& other = *static_cast<Collider*>(_world.Get(contact.other).owner);
  const KeepAll keep;
  const Touching touching{other, contact.normal};
  const auto tell = [&](auto& listener, auto enter, auto stay, auto leave) {
    switch (contact.phase) {
      case Contact::Phase::Enter: return (listener.*enter)(touching);
      case Contact::Phase::Stay: return (listener.*stay)(touching);
      case Contact::Phase::Leave: return (listener.*leave)(other);
    }
  };
  if (contact.isTrigger) {
    TellAll<ITriggerListener>(self, " (trigger)", [&](ITriggerListener& listener) {
      tell(listener, &ITriggerListener::OnTriggerEnter, &ITriggerListener::OnTriggerStay,
           &ITriggerListener::OnTriggerLeave);
    });
  } else {
    TellAll<ICollisionListener>(self, " (collision)", [&](ICollisionListener& listener) {
      tell(listener, &ICollisionListener::OnCollisionEnter, &ICollisionListener::OnCollisionStay,
           &ICollisionListener::OnCollisionLeave);
    });
  }
}

}  // namespace gems
