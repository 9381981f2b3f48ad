#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace gems {

struct LeaderboardTableModel {
  std::string BoardId;           // at the cloud
  int TopN = 0;                  // so many of the best players are shown
  int RangeN = 0;                // and so many before and after the player, who is not one of them
  int64_t UpdateIntervalMs = 0;  // before the board is read again

  void Visit(auto& f) {
    f("board_id", BoardId);
    f("top_n", TopN);
    f("range_n", RangeN);
    f("update_interval_ms", UpdateIntervalMs);
  }
};

struct LeaderboardModel {
  std::vector<LeaderboardTableModel> Leaderboards;

  void Visit(auto& f) { f("leaderboards", Leaderboards); }
};

}  // namespace gems
