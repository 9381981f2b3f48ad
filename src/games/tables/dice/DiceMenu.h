/*
 * Joins picker, side buttons and machine into a betting round. A click stores the side and calls
 * Play, which stops the wheel and refuses a bet without odds. PlayAsync then draws the number and
 * fixes the reward before the animation, pays it afterwards and returns everything to idle.
 */
#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "games/tables/dice/DiceGameControlGroup.h"
#include "games/tables/dice/DiceMachine.h"

namespace gems {

// The player picks a number, and bets that the next one will be lower or higher.
class DiceMenu : public MainMenuOf<DiceModel, DiceGameControlGroup, DiceMachine> {
 public:
  int SelectedNumber() { return NumberAt(ControlGroup().numberPicker->selectedIndex()); }
  void OnUnderClick() { PlaySide(DiceSide::Under); }
  void OnOverClick() { PlaySide(DiceSide::Over); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  bool HasShortRounds() const override { return true; }
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;
  void ChangeRiskIndex() override {}
  bool Play(bool isRewarded) override;
  void OnCreate() override;

 private:
  void PlaySide(DiceSide side);
  void ConfigureForCurrentBoard();
  // The picker leaves out both ends of the board: from 1 to 100, index 0 is 2 and the last index,
  // 97, is 99.
  int NumberAt(int pickerIndex) const { return machine->board().Min + 1 + pickerIndex; }
  float Multiplier(int number, DiceSide side) const;
  void ShowOdds(int pickerIndex);
  Task<> PlayAsync();
  Task<> ShowRound(int rolled, int64_t reward);

  DiceSide _side = DiceSide::Over;  // pressed last
};

}  // namespace gems
