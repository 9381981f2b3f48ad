/*
 * Draws a fading light along the way that a node has just taken. Each late update records the
 * node's place on the canvas with its time, and Draw looks back from the newest point, asking At
 * for the places in between. Enabling clears the record, so a reused node draws no streak from
 * where it last was.
 */
#include "ui/effects/LightTrail.h"

#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"

namespace gems {

void LightTrail::OnLateUpdate() {
  const double now = Clock::Get().ExactTime();
  // One point older than the trail stays, to draw towards.
  while (_way.size() > 1 && _way[1].time < now - length.count()) _way.pop_front();
  _way.push_back({now, node().ToCanvas() * Vec2{}});
}

Vec2 LightTrail::At(double time) const {
  for (size_t i = 1; i < _way.size(); ++i) {
    const auto& [before, from] = _way[i - 1];
    const auto& [after, to] = _way[i];
    // Between points at 1.00 s and 1.02 s, a time of 1.005 s lies a quarter of the way. A time
    // before the first point is clamped to that point.
    if (time < after) return Lerp(from, to, Clamp01(static_cast<float>((time - before) / (after - before))));
  }
  return _way.back().at;
}

void LightTrail::Draw(Painter& painter, const Rect& rect) {
  if (_way.empty()) return;
  // The points are in canvas units already, so the node's own transform must not apply again; its
  // scale is put into `size` instead.
  painter.transform = {};
  const Vec2 size = rect.size() * node().ToCanvas().Direction({1, 0}).Length();
  Vec2 before = _way.back().at;
  for (int i = 1; i <= copies; ++i) {
    const float age = static_cast<float>(i) / static_cast<float>(copies);
    // With 20 copies over 0.16 s, the fifth has age 0.25: it lies 0.04 s back, at 87.5 % of the
    // size.
    const Vec2 at = At(_way.back().time - age * length.count());
    // Where it is slow they would add up to a lamp.
    const float strength = Clamp01(Distance(at, before) / 16) * (1 - age);
    painter.Glow(Rect::FromCenter(at, size * (1 - 0.5f * age)), Color::White().WithAlpha(0.6f * strength));
    before = at;
  }
}

LightTrail& AddLightTrail(Node& parent, Vec2 size, Color color) {
  auto& trail = parent.AddChild("Trail", Place::Center({}, size)).Add<LightTrail>();
  trail.color = color;
  trail.additive = true;
  trail.touchable = false;
  return trail;
}

}  // namespace gems
