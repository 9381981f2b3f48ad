#pragma once

#include "games/board/pollarn/PollarnLane.h"

namespace gems {

// A strip of a garden. Something lurks in the dark until the hen comes; then it rolls at her, and its fence holds or
// breaks.
class QuellanLane : public PollarnLane {
 public:
  enum class BarrierState { Regular, Broken };

  Ref<QuellanRoller> roller;
  StateBy<BarrierState> barrierStates;
  Ref<ParticleBurst> dust;
  Ref<Node> carrot, coin;

  void ResetLane() override;
  Task<> MakeWay() override { co_return; }
  void HoldBack() override { Hold().Forget(); }
  Task<> RunOver() override;
  void Land() override;
  void Pass() override;
  void PrepareAsNextLane() override {}

 protected:
  // No hay keeps off what comes here.
  bool IsProtected() const override { return false; }
  void LetTrafficBegin() override {}

 private:
  Task<> Hold();
};

void BuildQuellanLane(Node& node);
std::vector<Strip> QuellanGround(Color color, const Mood& mood);
// A path of stones to the first lane.
void AddQuellanStart(Node& road);

}  // namespace gems
