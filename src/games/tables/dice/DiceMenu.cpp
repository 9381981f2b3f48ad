#include "games/tables/dice/DiceMenu.h"

#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "ui/effects/GemFlight.h"

namespace gems {

void DiceMenu::OnCreate() {
  MainMenuOf::OnCreate();
  for (const auto& group : controlGroups) {
    SnappyScrollPicker& picker = *static_cast<DiceGameControlGroup&>(*group).numberPicker;
    // Already while it turns: the player may bet at any moment.
    picker.onPassing.Add(*this, &DiceMenu::ShowOdds);
    picker.onSelectedIndexChanged.Add(*this, &DiceMenu::ShowOdds);
  }
}

// --- The board

std::vector<std::string> DiceMenu::BoardOptionDescriptions() {
  std::vector<std::string> ranges;
  for (const DiceBoardModel& board : MachineModel().Boards)
    ranges.push_back(Format("{0}-{1}", board.Min, board.Max));
  return ranges;
}

void DiceMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  // A round that runs is played to its end on the board that it began on.
  if (!machine->IsRunning) ConfigureForCurrentBoard();
}

// On the same board the player's number stays, wherever he has been in between.
void DiceMenu::ConfigureForCurrentBoard() {
  const DiceBoardModel& board = MachineModel().Boards.at(SelectedBoardIndex());
  if (!machine->IsSetUpFor(board, SelectedBoardIndex())) {
    machine->Setup(board, SelectedBoardIndex());
    std::vector<std::string> numbers;
    for (int number = board.Min + 1; number < board.Max; ++number) numbers.push_back(std::to_string(number));
    ControlGroup().numberPicker->Setup(std::move(numbers));
    ControlGroup().SetSideButtonStatesIdle();
  }
  ShowOdds(ControlGroup().numberPicker->selectedIndex());
}

float DiceMenu::Multiplier(int number, DiceSide side) const {
  return MachineModel().Multiplier(machine->board(), number, side);
}

void DiceMenu::ShowOdds(int pickerIndex) {
  const int number = NumberAt(pickerIndex);
  machine->SetSelectedNumber(number);
  ControlGroup().SetMultipliers(Multiplier(number, DiceSide::Under), Multiplier(number, DiceSide::Over));
}

// --- The round

void DiceMenu::PlaySide(DiceSide side) {
  _side = side;
  Play(false);
}

bool DiceMenu::Play(bool isRewarded) {
  // The wheel may still turn. Where it stops there may be no such bet.
  ControlGroup().numberPicker->StopAndSnap();
  if (Multiplier(SelectedNumber(), _side) <= 0 || !MainMenuOf::Play(isRewarded)) return false;
  PlayAsync().Forget();
  return true;
}

Task<> DiceMenu::PlayAsync() {
  const int picked = SelectedNumber();
  const float multiplier = Multiplier(picked, _side);
  const int rolled = machine->Roll(CurrentBet());
  const bool isWin = _side == DiceSide::Under ? rolled < picked : rolled > picked;
  const int64_t reward = isWin ? TimesTruncated(CurrentBet(), multiplier) : 0;
  KeepReward(reward);

  co_await EvenIfItFails(ShowRound(rolled, reward));
  FinishAndGiveReward(reward, multiplier, isWin);
  ControlGroup().SetSideButtonStatesIdle();
  machine->Finish();
  ConfigureForCurrentBoard();
}

Task<> DiceMenu::ShowRound(int rolled, int64_t reward) {
  ControlGroup().SetSideButtonStatesPlaying(_side);
  co_await machine->ShowRollAsync(rolled, _side);
  machine->ShowRollResult(reward, PaidStake());
  TellEnd(reward);
  if (reward > 0) co_await FlyGemsToBalance(machine->WinEffectPosition(), 8, 40ms);
}

}  // namespace gems
