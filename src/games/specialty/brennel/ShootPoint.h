#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "games/specialty/brennel/BrennelModel.h"
#include "platform/canvas/Text.h"

namespace gems {

enum class ShootPointVisuals { Default, Golden };

// A mark on the goal that says what a hit there pays. Tapped, it is what the player shoots at.
class ShootPoint : public TarvoBehaviour {
 public:
  std::vector<Ref<Text>> multiplierTexts;
  StateBy<ShootPointVisuals> visualState;

  // It takes the look a little later when others change before it.
  void Configure(const ShootPointModel& model, ShootPointVisuals look, Seconds delay = 0s);
  // A hit there is a sure loss, since the keeper stands before it.
  void ShowCovered(bool isCovered);
  int Id() const { return _model->Id; }
  float Multiplier() const { return _multiplier; }
  // Draws whether a shot scores.
  bool IsGoal() const;
  void OnShoot();

 private:
  void Show(ShootPointVisuals look);

  const ShootPointModel* _model = nullptr;
  float _multiplier = 0;
};

void BuildShootPoint(Node& node);

}  // namespace gems
