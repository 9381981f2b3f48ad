#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/LaneModel.h"

namespace gems {

// What a video does for a hen who was hit.
enum class RetryStrategy : int {
  RestartFromBeginning,  // nothing: none is offered
  CollectReward,         // the round ends, and pays what the lane would have paid
  RespawnNextState,      // she stands where she was hit, and the lane counts as passed
  RespawnSameState,      // she is back where she jumped from
};

// Roads and their lanes.
struct PollarnModel : RewardedClaimEnabledModel {
  float ScrollIntervalSeconds = 0;
  gems::RetryStrategy RetryStrategy = gems::RetryStrategy::RespawnNextState;
  BetList Bets;
  std::vector<RoadModel> Roads;
  int IronHayTutorialMinLane = 4;
  float FinishShowChance = 1;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("scroll_interval_seconds", ScrollIntervalSeconds);
    f("retry_strategy", RetryStrategy);
    f("bets", Bets);
    f("roads", Roads);
    f("iron_hay_tutorial_min_lane", IronHayTutorialMinLane);
    f("finish_show_chance", FinishShowChance);
  }
  void Validate() const {
    if (Roads.empty()) throw std::runtime_error("no roads");
  }
};

}  // namespace gems
