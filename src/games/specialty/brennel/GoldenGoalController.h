#pragma once

#include "foundation/states/StateBy.h"
#include "games/specialty/brennel/BrennelBoost.h"
#include "games/specialty/brennel/ShootPoint.h"
#include "platform/controls/Button.h"
#include "ui/widgets/RectStater.h"

namespace gems {

// Every goal pays more. Play grows, says so, and shows how long it lasts.
class GoldenGoalController : public BrennelBoost<GoldenGoalStateChangedEvent> {
 public:
  StateBy<ShootPointVisuals> playButtonState;
  Ref<RectStater> rectStater;
  Ref<Node> fill;  // as wide as the time that is left, in its parent

  void OnEnable() override;

 protected:
  const TimedFeatureModel& Model() const override;
  void ShowState(bool isActive) override;
  void ShowTimeLeft(float share) override { fill->SetAnchors({0, 0}, {share, 1}); }
};

// On the button that plays.
GoldenGoalController& AddGoldenGoal(Node& scene, Button& play);

}  // namespace gems
