#pragma once

#include <optional>

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/specialty/brennel/BrennelMachine.h"
#include "games/specialty/brennel/StreakProgressBar.h"

namespace gems {

struct BrennelRequestEvent;

// Penalty shots: the player picks a point of the goal, or lets Play pick one, and wins what it says when the
// keeper does not get there. Goals in a row are worth more: the streak bar pays gems and offers boosts.
//
// While a boost lasts bet and choices stay blocked, as in one long round.
class BrennelMenu
    : public BaseMainMenuSegmented<BrennelModel, BrennelSegmentModel, GameControlGroup, BrennelMachine> {
 public:
  Ref<StreakProgressBar> streakProgressBar;

  bool Play(bool isRewarded) override { return HandlePlay({}, isRewarded); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  bool UseBoardFeatureResetting() const override { return true; }
  void ProcessBoardFeatureResetting() override;
  // Also while a boost lasts: whoever can't pay is led to the store, and the boost waits for him.
  bool IsBetSpendPerTurn() const override { return true; }
  bool HasShortRounds() const override { return true; }
  int SegmentForReports() const override { return -1; }
  // Until it is paid, also when the machine is ready again and the bets are new.
  int64_t CurrentBet() override { return _shot ? _shot->bet : BaseMainMenuSegmented::CurrentBet(); }
  int RiskOptionCount() override { return static_cast<int>(Board().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;

  void OnCreate() override;

 private:
  const BrennelBoardModel& Board();
  bool HandlePlay(Ref<ShootPoint> aimedAt, bool isRewarded);
  Task<> Shoot(Ref<ShootPoint> aimedAt);
  void OnBrennelRequested(const BrennelRequestEvent& request);
  void OnFreezeChanged(const FreezeStateChangedEvent&) { UpdateFeatureUI(); }
  void OnGoldenGoalChanged(const GoldenGoalStateChangedEvent&);
  void UpdateFeatureUI();

  std::optional<BrennelShot> _shot;  // whose ball is in the air
};

}  // namespace gems
