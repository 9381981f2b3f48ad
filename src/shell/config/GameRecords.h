#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/BalanceSegments.h"

namespace gems {

// What the records of all games have in common.

// What the player can bet.
struct BetList : std::vector<int64_t> {
  using vector::vector;
  void Validate() const {
    if (empty()) throw std::runtime_error("no bets");
    if (std::ranges::min(*this) <= 0) throw std::runtime_error("a bet that costs nothing");
  }
};

// One outcome of a draw and what it pays.
struct BaseChanceItem {
  float Multiplier = 0;
  float Probability = 0;  // its weight

  void Visit(auto& f) {
    f("multiplier", Multiplier);
    f("probability", Probability);
  }
};

// By what a win is multiplied when the player watches a video for it. Not above 0: there is no such offer.
struct RewardedClaimEnabledModel {
  float RewardedMultiplier = -1;
  float ReclaimMultiplier = -1;

  void Visit(auto& f) {
    f("rewarded_multiplier", RewardedMultiplier);
    f("reclaim_multiplier", ReclaimMultiplier);
  }
};

// Games offer more to those who have played more: a segment holds the boards, risks and bets from a number of
// plays on.
struct PlayCountSegmentedModel {
  int MinPlayCount = 0;

  void Visit(auto& f) { f("min_play_count", MinPlayCount); }
};

template <typename Segment>
struct PlayCountSegments : std::vector<Segment> {
  using std::vector<Segment>::vector;
  void Validate() const {
    if (!FindSegment(*this, 0, &Segment::MinPlayCount))
      throw std::runtime_error("no segment for the first play");
  }
};

// In most games a segment holds boards, and a board what it is like at each risk.
template <typename Risk>
struct BoardOfRisks {
  std::vector<Risk> Risks;

  void Visit(auto& f) { f("risks", Risks); }
  void Validate() const {
    if (Risks.empty()) throw std::runtime_error("a board without risks");
  }
};

template <typename Board>
struct SegmentOfBoards : PlayCountSegmentedModel {
  std::vector<Board> Boards;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("boards", Boards);
  }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a segment without boards");
  }
};

template <typename Segment>
struct PlayCountSegmentedModelContainer : RewardedClaimEnabledModel {
  PlayCountSegments<Segment> Segments;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("segments", Segments);
  }
};

}  // namespace gems
