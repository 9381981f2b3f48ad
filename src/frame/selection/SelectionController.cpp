/*
 * Holds the chosen risk and board, and turns what the selectors report into events that it handles
 * itself. A wish for another option raises a change event, whose handler stores the index and sets
 * the selector up again. An unlock event becomes a request to update the player data, and that
 * request in turn refreshes the selector and chooses the new option. In a dependent relationship
 * the unlocks are a list indexed by the other choice, so that choice must be right before they are
 * read or written.
 */
#include "frame/selection/SelectionController.h"

#include <algorithm>

#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

using Relationship = SelectionRelationship;

// Lists hold one entry for each option of the other choice, as far as something was ever unlocked there.
int EntryAt(const std::vector<int>& unlocked, int index) {
  // Where nothing was unlocked yet, only the first option is free: of {2, 1}, index 1 gives 1 and
  // index 2 gives 0. The index must not be negative.
  return index < std::ssize(unlocked) ? unlocked.at(index) : 0;
}

Json WithEntry(std::vector<int> unlocked, int index, int value) {
  const auto at = static_cast<size_t>(index);
  // The entries skipped on the way become 0: {2} with the value 1 at index 3 turns into {2, 0, 0,
  // 1}.
  if (at >= unlocked.size()) unlocked.resize(at + 1);
  unlocked[at] = value;
  return ToJsonValue(unlocked);
}

int Inside(const std::vector<std::string>& options, int index) {
  // The inner max keeps the upper bound at 0 for an empty list, as std::clamp needs its bounds in
  // order. The result is then 0.
  return std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
}

}  // namespace

void SelectionController::OnCreate() {
  if (riskSelector) {
    riskSelector->onSelected.Add(*this, [](int index) { Raise(RiskFactorChangedEvent{.Index = index}); });
    // The key is looked up when the unlock comes, not when the handler is added, so it follows the
    // relationship of that moment.
    riskSelector->onUnlocked.Add(*this, [this](int index) {
      Raise(RewardedSelectorUnlockedEvent{.UnlockedIndex = index, .PlayerDataKey = RiskUnlockKey()});
    });
  }
  if (boardSelector) {
    boardSelector->onSelected.Add(*this, [](int index) { Raise(BoardIndexChangedEvent{.Index = index}); });
    boardSelector->onUnlocked.Add(*this, [this](int index) {
      Raise(RewardedSelectorUnlockedEvent{.UnlockedIndex = index, .PlayerDataKey = BoardUnlockKey()});
    });
  }
}

void SelectionController::OnEnable() {
  Subscribe(&SelectionController::OnPlayerDataUpdated);
  SubscribePrimary(&SelectionController::OnBoardIndexChanged);
  SubscribePrimary(&SelectionController::OnRiskFactorChanged);
  Subscribe(&SelectionController::OnRewardedSelectorUnlocked);
}

// --- What is unlocked

const char* SelectionController::RiskUnlockKey() const {
  return relationship == Relationship::BoardDependentRisk ? PlayerDataKeys::LastUnlockedRiskIndexByBoard
                                                          : PlayerDataKeys::LastUnlockedRiskIndex;
}

const char* SelectionController::BoardUnlockKey() const {
  return relationship == Relationship::RiskDependentBoard ? PlayerDataKeys::LastUnlockedBoardIndexByRisk
                                                          : PlayerDataKeys::LastUnlockedBoardIndex;
}

// In a list, the entry of the chosen board counts, so the answer can change with
// _selectedBoardIndex alone.
int SelectionController::LastUnlockedRiskIndex() const {
  return relationship == Relationship::BoardDependentRisk
             ? EntryAt(Account().UnlockedRiskFactorByBoard(), _selectedBoardIndex)
             : Account().UnlockedRiskIndex();
}

int SelectionController::LastUnlockedBoardIndex() const {
  return relationship == Relationship::RiskDependentBoard
             ? EntryAt(Account().UnlockedBoardIndexByRisk(), _selectedRiskIndex)
             : Account().UnlockedBoardIndex();
}

void SelectionController::LockRisks() {
  const bool isList = relationship == Relationship::BoardDependentRisk;
  // A list shrinks to its first entry, which locks the risks of all boards: EntryAt gives 0 for
  // those beyond its end.
  Raise(
      PlayerDataUpdateRequestEvent{.Key = RiskUnlockKey(), .Value = isList ? Json(Json::List{0}) : Json(0)});
  // The update handler chooses an option only while the selector is active, so the first one is
  // chosen here in any case.
  Raise(RiskFactorChangedEvent{.Index = 0});
}

void SelectionController::LockBoards() {
  const bool isList = relationship == Relationship::RiskDependentBoard;
  Raise(
      PlayerDataUpdateRequestEvent{.Key = BoardUnlockKey(), .Value = isList ? Json(Json::List{0}) : Json(0)});
  Raise(BoardIndexChangedEvent{.Index = 0});
}

void SelectionController::OnRewardedSelectorUnlocked(const RewardedSelectorUnlockedEvent& unlock) {
  if (unlock.PlayerDataKey != RiskUnlockKey() && unlock.PlayerDataKey != BoardUnlockKey()) return;
  // An independent choice stores the bare index. A dependent one replaces a single entry in a copy
  // of the list, so what was unlocked for the other boards or risks stays.
  Json value = unlock.UnlockedIndex;
  if (unlock.PlayerDataKey == PlayerDataKeys::LastUnlockedRiskIndexByBoard) {
    value = WithEntry(Account().UnlockedRiskFactorByBoard(), _selectedBoardIndex, unlock.UnlockedIndex);
  } else if (unlock.PlayerDataKey == PlayerDataKeys::LastUnlockedBoardIndexByRisk) {
    value = WithEntry(Account().UnlockedBoardIndexByRisk(), _selectedRiskIndex, unlock.UnlockedIndex);
  }
  Raise(PlayerDataUpdateRequestEvent{.Key = unlock.PlayerDataKey, .Value = std::move(value)});
}

// What was just unlocked is what the player wants to play.
void SelectionController::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  if (update.Key == RiskUnlockKey()) {
    SetupRiskSelector();
    // A blocked selector is set up anew, but the choice stays as it is, so a running round does
    // not change its risk.
    if (riskSelector && riskSelector->IsActive())
      Raise(RiskFactorChangedEvent{.Index = LastUnlockedRiskIndex()});
  } else if (update.Key == BoardUnlockKey()) {
    SetupBoardSelector();
    if (boardSelector && boardSelector->IsActive())
      Raise(BoardIndexChangedEvent{.Index = LastUnlockedBoardIndex()});
  }
}

// --- What is chosen

void SelectionController::ConfigureSelectedIndices(int riskIndex, int boardIndex) {
  // This first reading is needed for boards that depend on the risk, the second one below for
  // risks that depend on the board. With risks {0, 3} by board, board 0 chosen so far and the
  // arguments -1 and 1, the first reading gives 0 and the second, now at board 1, gives 3.
  _selectedRiskIndex = riskIndex < 0 ? LastUnlockedRiskIndex() : riskIndex;
  _selectedBoardIndex = boardIndex < 0 ? LastUnlockedBoardIndex() : boardIndex;
  if (riskIndex < 0) _selectedRiskIndex = LastUnlockedRiskIndex();  // may depend on the board
}

void SelectionController::ConfigureRisks(std::vector<std::string> options) {
  _riskOptions = std::move(options);
  const int index = Inside(_riskOptions, _selectedRiskIndex);
  // An index beyond the new options is moved inside, such as 5 to 2 when there are three. It then
  // goes through the change handler, called directly and without an event, so that a dependent
  // board follows.
  index == _selectedRiskIndex ? SetupRiskSelector() : OnRiskFactorChanged({.Index = index});
}

void SelectionController::ConfigureBoards(std::vector<std::string> options) {
  _boardOptions = std::move(options);
  const int index = Inside(_boardOptions, _selectedBoardIndex);
  index == _selectedBoardIndex ? SetupBoardSelector() : OnBoardIndexChanged({.Index = index});
}

void SelectionController::OnRiskFactorChanged(const RiskFactorChangedEvent& change) {
  _selectedRiskIndex = change.Index;
  SetupRiskSelector();
  if (relationship != Relationship::RiskDependentBoard) return;
  // Each risk has its own unlocked boards, so the old board may be locked here; the last one
  // unlocked for this risk takes its place. No event is raised for the board.
  _selectedBoardIndex = LastUnlockedBoardIndex();
  SetupBoardSelector();
}

void SelectionController::OnBoardIndexChanged(const BoardIndexChangedEvent& change) {
  _selectedBoardIndex = change.Index;
  SetupBoardSelector();
  if (relationship != Relationship::BoardDependentRisk) return;
  _selectedRiskIndex = LastUnlockedRiskIndex();
  SetupRiskSelector();
}

// --- The selectors

void SelectionController::SetupRiskSelector() {
  if (riskSelector) riskSelector->Setup({_riskOptions, _selectedRiskIndex, LastUnlockedRiskIndex()});
}

void SelectionController::SetupBoardSelector() {
  if (boardSelector) boardSelector->Setup({_boardOptions, _selectedBoardIndex, LastUnlockedBoardIndex()});
}

SelectionController::Visibilities SelectionController::SetVisibilities() {
  // One option or none leaves nothing to choose. Both lists start empty, so the options must be
  // configured before this is called.
  const Visibilities shown{.risk = _riskOptions.size() > 1, .board = _boardOptions.size() > 1};
  if (riskSelector) riskSelector->node().SetActive(shown.risk);
  if (boardSelector) boardSelector->node().SetActive(shown.board);
  return shown;
}

}  // namespace gems
