#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "foundation/draws/RandomDistribution.h"
#include "platform/base/Color.h"
#include "shell/config/GameRecords.h"

namespace gems {

// One kind of bubble on a board.
struct BubblePopModel {
  float Multiplier = 0;
  int MinBubbleCount = 0, MaxBubbleCount = 0;  // at the start; never more than the latter
  float PopProbability = 0;
  float MinBubbleSpeed = 0, MaxBubbleSpeed = 0;  // canvas units in a second

  void Visit(auto& f) {
    f("multiplier", Multiplier);
    f("min_bubble_count", MinBubbleCount);
    f("max_bubble_count", MaxBubbleCount);
    f("pop_probability", PopProbability);
    f("min_bubble_speed", MinBubbleSpeed);
    f("max_bubble_speed", MaxBubbleSpeed);
  }
  void Validate() const;

  // Draws whether a tap pops it.
  bool DrawPop() const;

 private:
  mutable std::shared_ptr<RandomDistribution> _distribution;
};

struct BubbleBoardModel {
  float MaxMultiplier = 0;  // the board's name
  std::vector<BubblePopModel> Bubbles;

  void Visit(auto& f) {
    f("max_multiplier", MaxMultiplier);
    f("bubbles", Bubbles);
  }
  void Validate() const;
};

struct BubbleRiskModel {
  std::vector<BubbleBoardModel> Boards;

  void Visit(auto& f) { f("boards", Boards); }
  void Validate() const;
};

struct BubbleSegmentModel : PlayCountSegmentedModel {
  std::vector<BubbleRiskModel> ModelsByRisk;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("models_by_risk", ModelsByRisk);
  }
  void Validate() const;
};

// How bubbles look that pay up to a multiplier.
struct BubblePhaseModel {
  float Threshold = 0;
  std::string ColorHex;
  float FeedbackScale = 1;  // of the word of praise
  float MinScale = 1, MaxScale = 1;

  void Visit(auto& f) {
    f("threshold", Threshold);
    f("color", ColorHex);
    f("feedback_scale", FeedbackScale);
    f("min_scale", MinScale);
    f("max_scale", MaxScale);
  }

  gems::Color Color() const;
};

struct BubbleModel : PlayCountSegmentedModelContainer<BubbleSegmentModel> {
  BetList Bets;
  std::vector<BubblePhaseModel> Phases;  // from the lowest threshold to the highest

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<BubbleSegmentModel>::Visit(f);
    f("bets", Bets);
    f("phases", Phases);
  }
  void Validate() const;

  // The first phase that reaches up to the multiplier; the last one has all that is above.
  int PhaseIndexOf(float multiplier) const;
};

}  // namespace gems
