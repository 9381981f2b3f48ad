#pragma once

#include "games/specialty/twist/TwistRings.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"
#include "ui/widgets/RingSector.h"

namespace gems {

// The orbit of a planet around the reel: a band for each step, lit as far as it has flown.
class TwistRingView : public Component {
 public:
  float radius = 0;  // of its outer edge
  Color activeColor, inactiveColor;
  Ref<Node> bands, planet;

  void ShowModel(const RingModel& model);
  // The last one of them is warm: it is what the next black hole takes.
  void ShowSteps(int reached, Seconds time = 0.5s);
  // The middle of its band, from that of the ring.
  Vec2 PlaceOf(int step) const;
  int reached() const { return _reached; }

 private:
  void PlacePlanet(float angle);

  struct Step {
    Ref<RingSector> band;
    Ref<Text> label;
    Ref<Node> plate;  // behind the label of the top step
  };
  std::vector<Step> _steps;
  int _reached = 0;
  float _angle = 0;  // of the planet
};

TwistRingView& AddTwistRing(Node& parent, float radius, Color active, Color inactive,
                            std::string_view planet);

}  // namespace gems
