#pragma once

#include <memory>
#include <optional>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/machines/BaseMachine.h"
#include "games/specialty/twist/TwistRingView.h"
#include "games/specialty/twist/Twister.h"

namespace gems {

// One spin: what the reel stops on, and where that leaves the rings.
struct TwistSpin {
  ElementType element{};
  TwistRings::Landings landings;
  std::array<int, kTwistRings> steps{};  // that the rings stand on in the end
};

// Reel and rings. A spin is drawn as a whole, then shown.
class TwistMachine : public BaseMachine {
 public:
  Ref<Twister> twister;
  std::vector<Ref<TwistRingView>> ringViews;  // blue, green, red
  std::vector<Ref<Node>> sparks;              // between the reel and each of them
  Ref<Text> swallowed;                        // what a black hole has just taken
  // A ring that has reached its instant reward stays there for as long as this says so.
  std::function<bool()> isRewardLookedAt = [] { return false; };

  void Setup(const TwistModel& model, const TwistSegmentModel& segment, int boardIndex, int riskIndex,
             bool keepProgress);

  TwistSpin Draw(int progress);
  Task<> ShowReel(const TwistSpin& spin);
  Task<> ShowRings(const TwistSpin& spin);
  // Gems that are lost stand over the black hole for a moment, then fall in.
  void Swallow(int64_t lost);
  // Ready for the next one.
  void CompleteSpin();
  void StartOver(PayoutType payout);
  // As it was before the latest spin. Needs two of them.
  bool CanRewind() const { return _history.size() >= 2 && _rings.HasProgress(); }
  Task<> Rewind();

  const TwistRings& rings() const { return _rings; }
  const TwistRiskModel& risk() const { return *_risk; }
  std::optional<ElementType> LastElementType() const { return _lastElement; }

 private:
  void ShowSteps(Seconds time);
  void SendSparks(const TwistSpin& spin);
  void DrawSparksIn(const TwistSpin& spin);
  void ThrowSpark(size_t ring, Vec2 from, Vec2 to);

  const TwistRiskModel* _risk = nullptr;
  std::unique_ptr<CachedRandomDistribution> _elements;
  TwistRings _rings;
  std::vector<TwistSpin> _history;  // since the last collect or rewind
  std::optional<ElementType> _lastElement;
};

}  // namespace gems
