#pragma once

#include <string>
#include <vector>

#include "platform/base/Current.h"
#include "platform/contacts/ContactWorld.h"
#include "platform/objects/Component.h"

namespace gems {

class Collider;

// What a component is told about the collider beside it and another one.
struct Touching {
  Collider& other;
  Vec2 normal;  // from the other one towards this one, where they first touched
};

// Both are solid.
class ICollisionListener {
 public:
  virtual ~ICollisionListener() = default;
  virtual void OnCollisionEnter(const Touching& /*touching*/) {}
  virtual void OnCollisionStay(const Touching& /*touching*/) {}
  virtual void OnCollisionLeave(Collider& /*other*/) {}
};

// At least one of the two is a trigger.
class ITriggerListener {
 public:
  virtual ~ITriggerListener() = default;
  virtual void OnTriggerEnter(const Touching& /*touching*/) {}
  virtual void OnTriggerStay(const Touching& /*touching*/) {}
  virtual void OnTriggerLeave(Collider& /*other*/) {}
};

// Makes a node touchable for others. Each change of its position between two fixed steps counts as a move
// along a straight line; being switched on, a new parent and Teleport begin anew.
class Collider : public Component {
 public:
  bool isTrigger = false;
  Motion motion = Motion::Fixed;
  uint8_t kind = 0;  // see Body
  uint32_t touches = ~0u;
  FallRules fall;  // for falling ones, which move their node

  void SetVelocity(Vec2 unitsPerSecond);
  // After a jump: nothing between the old and the new place is touched.
  void Teleport() { _teleported = true; }
  // In canvas units, for both.
  Vec2 NearestPoint(Vec2 at) const;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  // In canvas units.
  virtual Shape ShapeFor(const Affine& toCanvas) const = 0;

 private:
  friend class Contacts;

  BodyId _body;
  Vec2 _velocity;
  Node* _parent = nullptr;
  bool _teleported = false;
};

class CircleCollider : public Collider {
 public:
  float radius = 50;  // in the node's own units

 protected:
  Shape ShapeFor(const Affine& toCanvas) const override;
};

class BoxCollider : public Collider {
 public:
  Vec2 size{100, 100};

 protected:
  Shape ShapeFor(const Affine& toCanvas) const override;
};

// All colliders of the scene.
class Contacts : public Current<Contacts> {
 public:
  Contacts();

  void FixedStep(Seconds step);

 private:
  friend class Collider;

  void Place(Collider& collider);
  void Tell(const Contact& contact);

  ContactWorld _world;
  std::vector<Collider*> _colliders;
};

}  // namespace gems
