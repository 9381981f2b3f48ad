#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/pollarn/Fireflies.h"
#include "games/board/pollarn/PollarnCharacter.h"
#include "games/board/pollarn/PollarnLane.h"
#include "games/board/pollarn/RoadDisplay.h"
#include "platform/canvas/Panel.h"
#include "ui/widgets/ScrollController.h"

namespace gems {

// The road, and the hen's way across it.
class PollarnMachine : public BaseMachine {
 public:
  Ref<ScrollView> scroll;
  Ref<ScrollController> scrollController;
  Ref<PollarnLane> laneTemplate;
  Ref<Node> finishLine;
  std::vector<Ref<CanvasGroup>> homeLights;  // behind it and in its windows
  Ref<RoadDisplay> roadDisplay;
  Ref<Fireflies> fireflies;  // not over every road
  Ref<Panel> ground;
  std::vector<Strip> (*laneGround)(Color, const Mood&) = nullptr;
  Color gradientStartColor, gradientEndColor;  // of the first and the last lane
  float darkness[2] = {0.3f, 0.3f};            // of every other lane
  Ref<Node> light;                             // goes with the hen

  Delegate<> onMoveRequested;  // the next lane was tapped

  struct Road {
    const RoadModel& model;
    int risk = 0;
    Seconds scrollInterval{};
    int tutorialMinLane = 0;  // hay is explained on those behind it
  };
  void Setup(const Road& road, PollarnCharacter& character);
  // Everything back to its start.
  void Restart();

  int CurrentLaneIndex() const { return _current; }  // -1 before the first one
  int TotalLaneCount() const { return static_cast<int>(_lanes.size()); }
  PollarnLane& NextLane() const { return LaneAt(_current + 1); }
  bool IsLastLaneNext() const { return _current + 2 == TotalLaneCount(); }

  // Where hay is offered and may be explained; none.
  Ref<PollarnLane> GetIronHayLaneForTutorial() const;
  Vec2 ChickenPosition() const { return _character->node().WorldPosition(); }

  // The player may be looking around: from now on the road is where she is, and stays there.
  Task<> HoldRoad();
  // --- Her way. Each ends when she has arrived.
  Task<> Move(bool isPassed);
  Task<> CrossFinish();
  Task<> Celebrate();
  void PrepareNextLane();
  // After she was hit: on that lane, or back on the one before it.
  void StandUp();
  Task<> GoBack();

 private:
  void PaintGround();
  PollarnLane& LaneAt(int index) const { return *_lanes.at(index); }
  Task<> Jump(int lane);
  Task<> GetReady();
  Task<> WalkHome();
  void MarkNextLane();
  void SignWayBehind(PollarnLane::Sign sign);
  void StopTraffic();
  void ResetLanesFrom(int index);
  void OnMoveRequested(int lane);
  void OnVehicleStarted(PollarnLane& lane);
  bool IsSeen(const PollarnLane& lane) const;

  ObjectPool<PollarnLane> _pool;
  std::vector<Ref<PollarnLane>> _lanes;  // from the first on
  Ref<PollarnCharacter> _character;
  int _current = -1;
  int _tutorialMinLane = 0;
  int _setups = 0;
};

}  // namespace gems
