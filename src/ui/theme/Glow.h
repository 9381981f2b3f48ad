#pragma once

#include <vector>

#include "platform/canvas/Panel.h"
#include "platform/canvas/ParticleBurst.h"
#include "ui/theme/Theme.h"

namespace gems {

// A soft round light, added to what is behind.
Panel& Glow(Node& parent, const Place& place, Color color);
// Softly hides what is behind: beside added light, even what is dimmed can be read.
Panel& AddDarkness(Node& parent, const Place& place);
// Large warm light. It covers what is behind, in any mood: added to cool colours, it would turn pink, olive or
// grey.
Panel& AddWarmth(Node& parent, const Place& place);

// Steps of light around something that has been won, in its own shape.
class Halos : public Component {
 public:
  enum class Shape : uint8_t { Gem, Star };

  // They run outwards, one after the other.
  void Play();
};
Halos& AddHalos(Node& parent, const Place& place, const std::vector<float>& widths = {620, 840, 1130, 1500},
                Halos::Shape shape = Halos::Shape::Gem, Color color = Warm::Ember);

// In degrees: so a won gem stands, and its halos with it.
inline constexpr float kAslant = 6;
// The large gem of a reward in its halos. Its light reaches far beyond its place.
Halos& HeroGem(Node& parent, const Place& place);
// Gems behind the edge of a sheet that is added after them.
Node& GemHeap(Node& screen, float edge = 1036);
// Gems that gush out of a large win.
ParticleBurst& AddGemFountain(Node& win);
// Around the hero of a screen.
Node& AddSparks(Node& parent, const Place& place);

// Turns for as long as it is active.
Node& Spinner(Node& parent, const Place& place);

}  // namespace gems
