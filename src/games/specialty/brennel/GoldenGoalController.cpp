/*
 * Dresses the play button for as long as a timed boost runs. ShowState switches the look and the
 * size of the button together, and ShowTimeLeft narrows the bar by its right anchor: a share of
 * 0.25 leaves 235 of its 940 units. The component sits on the scene, while all that it shows hangs
 * on the button.
 */
#include "games/specialty/brennel/GoldenGoalController.h"

#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {

const TimedFeatureModel& GoldenGoalController::Model() const { return Configs()->GoldenGoalModel; }

void GoldenGoalController::OnEnable() {
  BrennelBoost::OnEnable();
  // Begins plain and without a movement; ShowState goes through SetState instead.
  playButtonState.Set(ShootPointVisuals::Default);
  rectStater->SetStateAtOnce(0);
}

void GoldenGoalController::ShowState(bool isActive) {
  playButtonState.Set(isActive ? ShootPointVisuals::Golden : ShootPointVisuals::Default);
  rectStater->SetState(isActive ? 1 : 0);
}

GoldenGoalController& AddGoldenGoal(Node& scene, Button& play) {
  const BuildScope scope;
  auto& boost = scene.Add<GoldenGoalController>();
  boost.rectStater = Moves(play.node(), {}, [](Node& mark) {
    mark.SetPlace(Centered(Place::Bottom({0, 178}, {1048, 206})));
  });

  Node& face = LookOf(play).face();
  Node& title = Label(face, Place::Top({0, -8}, {700, 56}), Localized("BRENNEL.GOLDEN_GOAL"),
                      Type::Row.Sized(42).Toned(Tone::WarmInk))
                    .node();
  Node& time = face.AddChild("Time", Place::Bottom({0, 22}, {940, 16}));
  time.Add<Panel>(8).color = Warm::Lip.WithAlpha(0.4f);
  boost.fill = time.AddChild("Left", Stretch{});
  boost.fill->Add<Panel>(8).color = Warm::Ink;
  // Title and bar belong to the golden state, so they come and go with it.
  boost.playButtonState.Add(ShootPointVisuals::Golden, {title, time});
  return boost;
}

}  // namespace gems
