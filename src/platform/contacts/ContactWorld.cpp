/*
 * Steps a set of bodies and reports which of them begin, go on or cease to touch. A step first
 * lets falling bodies fall and bounce, then sweeps each enabled mover from its start to its
 * present place against a grid of fixed bodies and, if needed, one of movers. Comparing the result
 * with the previous step's touches gives Enter, Stay or Leave. Listeners are called last, when the
 * sweep is over. Epochs tie a touch to the state of both bodies, so changes made by a listener
 * silence what no longer holds.
 */
#include "platform/contacts/ContactWorld.h"

#include <stdexcept>
#include <utility>

namespace gems {
namespace {

// With touches 0b100 a body wants kind 2 alone, and the other must want its kind in return. A kind
// above 31 would shift out of range.
bool MayTouch(const Body& a, const Body& b) { return (a.touches >> b.kind & 1) && (b.touches >> a.kind & 1); }

Rect SweptBounds(const Shape& shape, Vec2 from, Vec2 to) {
  const Rect a = shape.BoundsAt(from), b = shape.BoundsAt(to);
  return {{std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y)},
          {std::max(a.max.x, b.max.x), std::max(a.max.y, b.max.y)}};
}

Vec2 Turned(Vec2 v, float radians) {
  const float c = std::cos(radians), s = std::sin(radians);
  return {c * v.x - s * v.y, s * v.x + c * v.y};
}

}  // namespace

// A freed slot keeps its generation and epoch, so old ids and touches do not fit the new body.
// Growing _entries may move it, so a reference from Get must not be held across an Add.
BodyId ContactWorld::Add(const Body& body) {
  uint32_t index = static_cast<uint32_t>(_entries.size());
  if (_free.empty()) {
    _entries.emplace_back();
  } else {
    index = _free.back();
    _free.pop_back();
  }
  Entry& entry = _entries[index];
  entry.body = body;
  entry.start = body.position;
  entry.velocity = {};
  entry.exists = entry.enabled = true;
  _isSorted = false;
  return IdOf(index);
}

// The generation makes ids of this body stale, the epoch the touches already found. Its index
// stays in _movers or the grid until the next sort, where being disabled makes it skipped.
void ContactWorld::Remove(BodyId id) {
  Entry& entry = At(id);
  entry.exists = entry.enabled = false;
  ++entry.generation;
  ++entry.epoch;
  _free.push_back(id.index);
  _isSorted = false;
}

// No new sorting is needed: disabled bodies keep their place in the lists and are passed over.
void ContactWorld::SetEnabled(BodyId id, bool enabled) {
  Entry& entry = At(id);
  if (entry.enabled == enabled) return;
  entry.enabled = enabled;
  entry.start = entry.body.position;
  ++entry.epoch;
}

// A mover keeps its start, so several moves between two steps are swept as one straight line. A
// fixed body has no sweep, but the grid holds its old bounds and must be rebuilt.
void ContactWorld::MoveTo(BodyId id, Vec2 position) {
  Entry& entry = At(id);
  if (entry.body.position == position) return;
  entry.body.position = position;
  if (entry.body.motion != Motion::Fixed) return;
  entry.start = position;
  _isSorted = false;
}

void ContactWorld::Teleport(BodyId id, Vec2 position) {
  MoveTo(id, position);
  Entry& entry = At(id);
  entry.start = position;
  ++entry.epoch;
}

void ContactWorld::SetShape(BodyId id, const Shape& shape) {
  Entry& entry = At(id);
  if (entry.body.shape == shape) return;
  entry.body.shape = shape;
  if (entry.body.motion == Motion::Fixed) _isSorted = false;
}

void ContactWorld::SetVelocity(BodyId id, Vec2 velocity) { At(id).velocity = velocity; }

bool ContactWorld::Exists(BodyId id) const {
  return id.index < _entries.size() && _entries[id.index].exists &&
         _entries[id.index].generation == id.generation;
}

Vec2 ContactWorld::NearestPoint(BodyId id, Vec2 p) const {
  const Body& body = Get(id);
  const Vec2 local = p - body.position;
  return body.shape.Contains(local) ? p : body.position + body.shape.NearestSide(local).point;
}

ContactWorld::Entry& ContactWorld::At(BodyId id) { return const_cast<Entry&>(std::as_const(*this).At(id)); }

const ContactWorld::Entry& ContactWorld::At(BodyId id) const {
  if (!Exists(id)) throw std::invalid_argument("This contact body was removed or never added");
  return _entries[id.index];
}

void ContactWorld::Step(float seconds) {
  if (!_isSorted) SortBodies();
  for (uint32_t mover : _movers) {
    Entry& entry = _entries[mover];
    if (entry.enabled && entry.body.motion == Motion::Falling) Fall(entry, seconds);
  }
  FindTouches();
  // From here on the listener may move bodies, which already belongs to the next step.
  for (uint32_t mover : _movers) _entries[mover].start = _entries[mover].body.position;
  // A listener must not call Step, which would refill _touches during this loop.
  for (const Touch& touch : _touches) Tell(touch);
}

// Walking by index leaves _movers in ascending order, which FindTouches relies on to match old
// touches with new ones.
void ContactWorld::SortBodies() {
  _movers.clear();
  _gridEntries.clear();
  for (uint32_t index = 0; index < _entries.size(); ++index) {
    if (!_entries[index].exists) continue;
    const Body& body = _entries[index].body;
    if (body.motion == Motion::Fixed) {
      _gridEntries.push_back({body.shape.BoundsAt(body.position), index});
    } else {
      _movers.push_back(index);
    }
  }
  _fixed.Build(_gridEntries);
  _isSorted = true;
}

// Falls along the straight line to where gravity would take the body, or up to the first thing in the way. A
// bounce ends the step: the time that is left is too short to be missed.
void ContactWorld::Fall(Entry& entry, float seconds) {
  Body& body = entry.body;
  const FallRules& rules = body.fall;
  const Vec2 way = entry.velocity * seconds - Vec2{0, rules.gravity * seconds * seconds / 2};

  float time = 1;
  const Body* obstacle = nullptr;
  if (!body.isTrigger) {
    _fixed.ForEachNear(SweptBounds(body.shape, body.position, body.position + way), [&](uint32_t index) {
      const Entry& other = _entries[index];
      if (!other.enabled || other.body.isTrigger || !MayTouch(body, other.body)) return;
      // Adding the shapes lets the falling body be treated as a point moving against one larger
      // shape.
      const Shape sum = body.shape + other.body.shape;
      const Vec2 from = body.position - other.body.position;
      // A bounce starts touchDepth inside the surface; without this test the next step would hit
      // the same obstacle at once.
      if (sum.Contains(from) && Dot(way, sum.NearestSide(from).normal) >= 0) return;  // on its way out
      const std::optional<float> touch = sum.FirstTouch(from, way);
      if (!touch || *touch > time || (obstacle && *touch == time)) return;
      time = *touch;
      obstacle = &other.body;
    });
  }
  // Gravity counts only up to the hit: with gravity 1000 and a step of 0.02, a hit halfway adds 10
  // downwards instead of 20.
  entry.velocity.y -= rules.gravity * seconds * time;
  body.position += way * time;
  if (!obstacle) return;

  const Shape::Side side = (body.shape + obstacle->shape).NearestSide(body.position - obstacle->position);
  body.position = obstacle->position + side.point - side.normal * rules.touchDepth;

  const Vec2 normal = Turned(side.normal, random->Between(-rules.normalTurn, rules.normalTurn));
  // Splits the speed at the surface. Velocity (30, -100) on normal (0, 1) gives inward 100 and
  // slide (30, 0); restitution 0.5 and slideKept 1 make it (30, 50), or (30, 80) if minBounceSpeed
  // is 80.
  const float inward = -Dot(entry.velocity, normal);
  const Vec2 slide = entry.velocity + normal * inward;
  const float restitution = random->Between(rules.minRestitution, rules.maxRestitution);
  const float bounce = std::max(inward * restitution, rules.minBounceSpeed);
  entry.velocity = slide * rules.slideKept + normal * bounce;
}

void ContactWorld::FindTouches() {
  std::swap(_touches, _earlierTouches);
  _touches.clear();

  // Bodies that ignore each other's kind, as a hundred falling chips do, need not even be sorted.
  uint32_t movingKinds = 0, wantedKinds = 0;
  for (uint32_t mover : _movers) {
    movingKinds |= 1u << _entries[mover].body.kind;
    wantedKinds |= _entries[mover].body.touches;
  }
  // A rough test over all movers together; MayTouch still decides for each pair.
  const bool doMoversMeet = _movers.size() > 1 && (movingKinds & wantedKinds);
  if (doMoversMeet) {
    _gridEntries.clear();
    for (uint32_t mover : _movers) {
      const Entry& entry = _entries[mover];
      if (entry.enabled)
        _gridEntries.push_back({SweptBounds(entry.body.shape, entry.start, entry.body.position), mover});
    }
    _moving.Build(_gridEntries);
  }

  auto earlier = _earlierTouches.begin();
  for (uint32_t mover : _movers) {
    const size_t first = _touches.size();
    if (const Entry& entry = _entries[mover]; entry.enabled) {
      const Rect bounds = SweptBounds(entry.body.shape, entry.start, entry.body.position);
      _fixed.ForEachNear(bounds, [&](uint32_t other) { FindTouch(mover, other); });
      if (doMoversMeet) {
        _moving.ForEachNear(bounds, [&](uint32_t other) {
          // Each pair is found from both sides; the lower index takes it, and a body never meets
          // itself.
          if (other > mover) FindTouch(mover, other);
        });
      }
    }
    const size_t last = _touches.size();

    while (earlier != _earlierTouches.end() && earlier->mover < mover) ++earlier;
    for (; earlier != _earlierTouches.end() && earlier->mover == mover; ++earlier) {
      // A Leave is told once and not carried on. A touch whose epochs have changed ends here
      // without one.
      if (earlier->phase == Contact::Phase::Leave || !StillHolds(*earlier)) continue;
      const auto now = std::find_if(_touches.begin() + first, _touches.begin() + last,
                                    [&](const Touch& touch) { return touch.other == earlier->other; });
      if (now != _touches.begin() + last) {
        now->phase = Contact::Phase::Stay;
      } else {
        // Not found again, so it has ended. Time 0 sorts it ahead of touches met later on the way.
        Touch& left = _touches.emplace_back(*earlier);
        left.phase = Contact::Phase::Leave;
        left.time = 0;
      }
    }
    std::sort(_touches.begin() + first, _touches.end(), [](const Touch& a, const Touch& b) {
      return a.time != b.time ? a.time < b.time : a.other < b.other;
    });
  }
}

// Works on the way relative to the other body, so two movers need no special case. If the summed
// shape is a circle of radius 20, going from (100, 0) to (-100, 0) touches at time 0.4 with normal
// (1, 0). Passing right through is thus still an Enter, and a Leave follows in the next step.
void ContactWorld::FindTouch(uint32_t moverIndex, uint32_t otherIndex) {
  const Entry& mover = _entries[moverIndex];
  const Entry& other = _entries[otherIndex];
  if (!other.enabled || !MayTouch(mover.body, other.body)) return;

  const Shape sum = mover.body.shape + other.body.shape;
  const Vec2 from = mover.start - other.start;
  const Vec2 to = mover.body.position - other.body.position;
  // Who touched already at the start has parted if the end is free; that is no new touch.
  if (sum.Contains(from) && !sum.Contains(to)) return;
  const std::optional<float> time = sum.FirstTouch(from, to - from);
  if (!time) return;
  const Vec2 normal = sum.NearestSide(Lerp(from, to, *time)).normal;
  _touches.push_back(
      {moverIndex, otherIndex, mover.epoch, other.epoch, Contact::Phase::Enter, *time, normal});
}

bool ContactWorld::StillHolds(const Touch& touch) const {
  return _entries[touch.mover].epoch == touch.moverEpoch && _entries[touch.other].epoch == touch.otherEpoch;
}

void ContactWorld::Tell(const Touch& touch) {
  if (!onContact || !StillHolds(touch)) return;
  const BodyId mover = IdOf(touch.mover), other = IdOf(touch.other);
  // Read before the first call, because Get throws once a listener has removed a body.
  const bool isTrigger = Get(mover).isTrigger || Get(other).isTrigger;
  onContact({touch.phase, isTrigger, mover, other, touch.normal});
  // The first call may have removed, teleported or switched off either body, so the second side is
  // told only if the touch still holds.
  if (StillHolds(touch)) onContact({touch.phase, isTrigger, other, mover, -touch.normal});
}

}  // namespace gems
