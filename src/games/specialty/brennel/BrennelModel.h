/*
 * The records that configure the game: a model holds bets and segments, these hold boards, a board
 * holds risks, and a risk holds the points of the goal. Visit names the fields to whatever reads
 * them, and Validate throws on values the game can't play with.
 */
#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// A point of the goal at which the player may aim.
struct ShootPointModel {
  static constexpr int kPoints = 10;

  int Id = 0;  // its place on the goal, from 0 to 9
  float Multiplier = 0;
  float GoldenGoalMultiplier = 0;  // while every goal pays more
  float WinProbability = 0;

  void Visit(auto& f) {
    f("id", Id);
    f("multiplier", Multiplier);
    f("golden_goal_multiplier", GoldenGoalMultiplier);
    f("win_probability", WinProbability);
  }
  void Validate() const {
    // The machine takes the id as an index into its points, so 9 passes and 10 does not.
    if (Id < 0 || Id >= kPoints) throw std::runtime_error("a point that is not on the goal");
    // Written as "not within" so that a NaN, for which every comparison is false, is refused too.
    if (!(WinProbability >= 0 && WinProbability <= 1)) throw std::runtime_error("an impossible probability");
  }
};

struct BrennelRiskModel {
  std::vector<ShootPointModel> ShootPoints;

  void Visit(auto& f) { f("shoot_points", ShootPoints); }
  void Validate() const;
};

struct BrennelBoardModel : BoardOfRisks<BrennelRiskModel> {
  void Validate() const {
    // This Validate hides the one of the base, so it has to call it itself.
    BoardOfRisks::Validate();
    if (Risks.size() > 3) throw std::runtime_error("a board with more than three risks");
  }
};

using BrennelSegmentModel = SegmentOfBoards<BrennelBoardModel>;

struct BrennelModel : PlayCountSegmentedModelContainer<BrennelSegmentModel> {
  BetList Bets;

  void Visit(auto& f) {
    // The same holds here: without this call the segments would not be visited.
    PlayCountSegmentedModelContainer<BrennelSegmentModel>::Visit(f);
    f("bets", Bets);
  }
};

}  // namespace gems
