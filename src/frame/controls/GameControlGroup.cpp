/*
 * Hands a game's bets and options to the pickers of its panel and takes the panel from betting to
 * a running round and back. SetControlState switches the states and, on the way back, lifts the
 * lock that SetDecided has set. The movers don't follow it: they shift only with MakeRoomForRound
 * and MakeRoomForBetting.
 */
#include "frame/controls/GameControlGroup.h"

#include "frame/controls/ChoiceRoom.h"

namespace gems {

void GameControlGroup::UpdateBets(std::vector<int64_t> bets, int rewardedBetStartingIndex,
                                  int selectedIndex) {
  betController->Configure(std::move(bets), rewardedBetStartingIndex, selectedIndex);
}

// What depends on the other choice comes second: by then that one is known.
void GameControlGroup::UpdateSelections(int riskCount, int boardCount,
                                        std::vector<std::string> riskDescriptions,
                                        std::vector<std::string> boardDescriptions) {
  // Brings the list to the count: 3 texts for 5 options leave the last two empty, and 3 texts for
  // 2 options lose the third. The counts must not be negative, as the cast would make them huge.
  riskDescriptions.resize(static_cast<size_t>(riskCount));
  boardDescriptions.resize(static_cast<size_t>(boardCount));
  const bool risksFirst = selectionController->relationship == SelectionRelationship::RiskDependentBoard;
  if (risksFirst) selectionController->ConfigureRisks(std::move(riskDescriptions));
  selectionController->ConfigureBoards(std::move(boardDescriptions));
  if (!risksFirst) selectionController->ConfigureRisks(std::move(riskDescriptions));

  const auto [hasRisks, hasBoards] = selectionController->SetVisibilities();
  if (auto* room = GetInChildren<ChoiceRoom>(true)) room->Show(hasRisks || hasBoards);
}

void GameControlGroup::SetControlState(bool isGameRunning) {
  if (!isGameRunning) SetDecided(false);
  controlStates.Set(isGameRunning ? ControlGroupState::InGame : ControlGroupState::Betting);
}

void GameControlGroup::SetDecided(bool isDecided) {
  node().GetOrAdd<CanvasGroup>().interactable = !isDecided;
  if (!isDecided) return;
  for (Control* control : node().GetAllInChildren<Control>()) control->ShowState(true);
}

void GameControlGroup::UpdateTableButtons(bool hasBet, bool isBetting) {
  playButton->interactable = isBetting;
  // Dull only while betting without a bet; in a round the alpha is 1 again, though the button
  // can't be pressed.
  playButton->node().GetOrAdd<CanvasGroup>().alpha = hasBet || !isBetting ? 1 : 0.7f;
}

void GameControlGroup::MakeRoomForRound() {
  for (const auto& mover : movers) mover->SetState(1);
}
void GameControlGroup::MakeRoomForBetting() {
  for (const auto& mover : movers) mover->SetState(0);
}

void GameControlGroup::ShowPlayWaiting(bool isWaiting) {
  if (playLoading) playLoading->SetActive(isWaiting);
}
// The node's own active flag is the only record, so a panel without one never counts as waiting.
bool GameControlGroup::IsPlayWaiting() const { return playLoading && playLoading->active(); }

}  // namespace gems
