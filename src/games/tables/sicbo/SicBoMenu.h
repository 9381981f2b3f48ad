#pragma once

#include "frame/menu/BaseMultiBetMenu.h"
#include "games/tables/sicbo/SicBoBets.h"
#include "games/tables/sicbo/SicBoMachine.h"

namespace gems {

// Chips on what three dice may show: one roll can light up half the table.
class SicBoMenu : public MultiBetMenuOf<SicBoModel, SicBoSegmentModel, BetGameControlGroup, SicBoMachine> {
 public:
  std::string_view BetWarningKey() const override { return "SIC_BO.PLAY_BET_WARNING"; }
  std::vector<BetsWithOption> CreateBetOptions() override { return SicBoOptions(currentSegment()); }
  std::optional<int> UnlockBit(int option) override;
  bool TryToUpdateSegment(bool force) override;
  Task<> RunRound(CancellationToken stopped) override;
  Task<> FinishGame() override;
  void ResetGame() override;
  void OnResultMenuClosed() override { ResetGame(); }

 private:
  std::optional<SicBoOutcomeSampler> _outcomes;
  SicBoDice _dice{};
};

}  // namespace gems
