#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// When a video can replace the open card.
enum class SkipType : int {
  RoundStart,  // until the first right guess
  Always,
};

struct HiloRiskModel {
  int SkipCount = 0;
  float MultiplierFactor = 0;  // every right guess pays so much more, and comes up as much more rarely

  void Visit(auto& f) {
    f("skip_count", SkipCount);
    f("multiplier_factor", MultiplierFactor);
  }
  void Validate() const {
    if (!(MultiplierFactor > 0)) throw std::runtime_error("multiplier_factor must be above 0");
  }
};

struct HiloBoardModel {
  int CardCount = 0;  // guesses in a round
  std::vector<HiloRiskModel> Risks;

  void Visit(auto& f) {
    f("card_count", CardCount);
    f("risks", Risks);
  }
  void Validate() const {
    if (CardCount < 1 || CardCount > 100) throw std::runtime_error("a round has 1 to 100 guesses");
    if (Risks.empty()) throw std::runtime_error("a board without risks");
  }
};

using HiloSegmentModel = SegmentOfBoards<HiloBoardModel>;

struct HiloModel : PlayCountSegmentedModelContainer<HiloSegmentModel> {
  gems::SkipType SkipType = gems::SkipType::RoundStart;
  BetList Bets;
  int FirstStepTutorialCount = 0;  // above 0: the first guess is explained
  float Rtp = 0;                   // the share of the stakes that comes back to the players
  float MaxProbability = 0;        // of any guess to be right

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<HiloSegmentModel>::Visit(f);
    f("skip_type", SkipType);
    f("bets", Bets);
    f("first_step_tutorial_count", FirstStepTutorialCount);
    f("rtp", Rtp);
    f("max_probability", MaxProbability);
  }
  void Validate() const {
    if (!(Rtp > 0)) throw std::runtime_error("rtp must be above 0");
    if (!(MaxProbability > 0)) throw std::runtime_error("max_probability must be above 0");
  }
};

}  // namespace gems
