#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "platform/base/Random.h"
#include "platform/contacts/ContactGrid.h"
#include "platform/contacts/Shape.h"

namespace gems {

// Names a body of one world. A body that was removed is never mistaken for a later one.
struct BodyId {
  uint32_t index = UINT32_MAX;
  uint32_t generation = 0;

  constexpr bool operator==(const BodyId&) const = default;
};

enum class Motion : uint8_t {
  Fixed,    // pegs, walls, zones: bodies of this kind do not notice each other
  Moved,    // set from outside; passes through everything it touches
  Falling,  // moves by itself and bounces off solid fixed bodies
};

struct FallRules {
  float gravity = 0;  // downwards, in units per second squared
  float minRestitution = 0, maxRestitution = 0;
  float minBounceSpeed = 0;
  float slideKept = 1;   // the share of the speed along the surface that outlives a bounce
  float normalTurn = 0;  // in radians; each bounce sees the surface turned by up to this much
  float touchDepth = 0;  // how far inside the surface a bounce begins, so that its position shows the touch
};

struct Body {
  Vec2 position;
  Shape shape;
  Motion motion = Motion::Fixed;
  bool isTrigger = false;  // tells of contacts but stops nobody
  uint8_t kind = 0;        // 0 to 31, of the game's choosing
  uint32_t touches = ~0u;  // one bit per kind; two bodies touch only if each wants the other
  void* owner = nullptr;   // for whoever listens
  FallRules fall;
};

// What one of two touching bodies is told.
struct Contact {
  enum class Phase : uint8_t { Enter, Stay, Leave };

  Phase phase;
  bool isTrigger;  // one of the two is a trigger
  BodyId self, other;
  Vec2 normal;  // from the other one towards this one, where they first touched
};

// Finds out which circles and boxes touch. A step follows every body along the straight line from its last
// place to its present one, so nothing fast slips through.
class ContactWorld {
 public:
  // Told to both bodies, the moving one first, in the order in which that one met the others. The listener
  // may add, move, switch off and remove bodies: one that is switched off, teleported or removed is party to
  // no further contact of this step, and what it touched before ends without a Leave.
  std::function<void(const Contact&)> onContact;

  // Decides how each bounce goes.
  Random* random = &Random::Default();

  BodyId Add(const Body& body);
  void Remove(BodyId id);
  void SetEnabled(BodyId id, bool enabled);

  void MoveTo(BodyId id, Vec2 position);
  // Nothing between the old and the new place is touched.
  void Teleport(BodyId id, Vec2 position);
  void SetShape(BodyId id, const Shape& shape);
  void SetVelocity(BodyId id, Vec2 velocity);  // of a falling body

  bool Exists(BodyId id) const;
  bool IsEnabled(BodyId id) const { return At(id).enabled; }
  const Body& Get(BodyId id) const { return At(id).body; }
  Vec2 Velocity(BodyId id) const { return At(id).velocity; }
  // The point of the body nearest to p; p itself when it lies inside.
  Vec2 NearestPoint(BodyId id, Vec2 p) const;

  void Step(float seconds);

 private:
  struct Entry {
    Body body;
    Vec2 start;  // where the sweep of the next step begins
    Vec2 velocity;
    uint32_t generation = 0;
    uint32_t epoch = 0;  // counts on when contacts found earlier no longer hold
    bool exists = false;
    bool enabled = false;
  };
  struct Touch {
    uint32_t mover, other;
    uint32_t moverEpoch, otherEpoch;
    Contact::Phase phase;
    float time;   // the share of the step's way after which the two met
    Vec2 normal;  // towards the mover
  };

  Entry& At(BodyId id);
  const Entry& At(BodyId id) const;
  BodyId IdOf(uint32_t index) const { return {index, _entries[index].generation}; }
  bool StillHolds(const Touch& touch) const;

  void SortBodies();
  void Fall(Entry& entry, float seconds);
  void FindTouches();
  void FindTouch(uint32_t mover, uint32_t other);
  void Tell(const Touch& touch);

  std::vector<Entry> _entries;
  std::vector<uint32_t> _free;

  bool _isSorted = false;         // cleared when a body comes, goes, or a fixed one changes its place
  std::vector<uint32_t> _movers;  // everything that is not fixed, by index
  ContactGrid _fixed, _moving;
  std::vector<ContactGrid::Entry> _gridEntries;

  std::vector<Touch> _touches, _earlierTouches;  // by mover, then by time
};

}  // namespace gems
