#pragma once

#include "foundation/states/StateBy.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/machines/LaneModel.h"
#include "games/board/pollarn/PollarnVehicle.h"
#include "platform/canvas/Text.h"
#include "ui/theme/Mood.h"

namespace gems {

// What a lane lies on, in strips from its lower edge up.
struct Strip {
  Gradient fill;
  float from, to;
};

// A lane of the road, and what comes along it. The hen has it ahead of her, next, under her feet, or behind her.
class PollarnLane : public Component {
 public:
  static constexpr float kHeight = 220;

  enum class Sign { Ahead, Next, Held, Passed };
  // Hay in the barrier's place keeps everything off: a video makes the offered one hold.
  enum class GoldenHayState { Active, Ready, InActive, Tutorial };

  std::vector<Ref<Text>> multiplierTexts;  // one on each look of the sign
  StateBy<Sign> signs;
  Ref<CanvasGroup> heldSign;
  Ref<Node> MultiplierObject;
  Ref<PollarnVehicle> vehicle;
  Ref<Node> barrier;
  float stopsAt = 0;  // a vehicle that is held back
  StateBy<GoldenHayState> goldenHay;
  Ref<Node> GoldenHayRect, hayOffer;

  std::function<void(int)> onMoveRequested;            // somebody has tapped the lane
  std::function<void(PollarnLane&)> onVehicleStarted;  // to pass, again and again

  void Setup(const LaneModel& model, int index);
  // As if the hen had never been there.
  virtual void ResetLane();

  float Multiplier() const { return _model->Multiplier; }
  // Draws anew with each call.
  bool DrawDeath() const;
  void ShowSign(Sign sign);

  // --- The hen is coming. What can't be stopped any more leaves first.
  virtual Task<> MakeWay();
  // She is safe.
  virtual void HoldBack();
  // She is not. Ends when nothing moves any more.
  virtual Task<> RunOver();
  // She stands there, and has jumped on.
  virtual void Land();
  virtual void Pass() { ShowSign(Sign::Passed); }

  // --- The hay
  virtual void PrepareAsNextLane();
  // Whoever has asked for the video meanwhile doesn't get it any more.
  void EndOffer();
  void SetGoldenHayState(GoldenHayState state);
  bool IsGoldenHayReady() const { return goldenHay.state() == GoldenHayState::Ready; }

  void StopTraffic() { _traffic.Cancel(); }
  void RequestMove() { onMoveRequested(_index); }

  void OnDisable() override { StopTraffic(); }

 protected:
  virtual bool IsProtected() const;
  virtual void LetTrafficBegin();
  bool IsPastBarrier() const { return vehicle->Front() > barrier->anchoredPosition().x; }

 private:
  Task<> KeepDriving(CancellationToken token);
  void StartTraffic();

  const LaneModel* _model = nullptr;
  int _index = 0;
  CancellationSource _traffic;
};

void BuildPollarnLane(Node& node);
std::vector<Strip> PollarnGround(Color color, const Mood& mood);
// What all lanes have: their place, a tap on them, and over everything else what they pay.
void LayOut(PollarnLane& lane);
void AddSign(PollarnLane& lane);

}  // namespace gems
