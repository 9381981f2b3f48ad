#pragma once

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/selection/BaseSelector.h"

namespace gems {

// Whether the player unlocks the options of one choice anew for each option of the other.
enum class SelectionRelationship { Independent, BoardDependentRisk, RiskDependentBoard };

// Knows the chosen risk and board of a game's panel, and stores what videos unlock. It hears of every change
// before the game does, which reads the choice here.
class SelectionController : public TarvoBehaviour {
 public:
  Ref<BaseSelector> riskSelector, boardSelector;  // either may be missing
  SelectionRelationship relationship = SelectionRelationship::Independent;

  int SelectedRiskIndex() const { return _selectedRiskIndex; }
  int SelectedBoardIndex() const { return _selectedBoardIndex; }
  int LastUnlockedRiskIndex() const;
  int LastUnlockedBoardIndex() const;

  // What another panel had chosen; -1 is the last unlocked one.
  void ConfigureSelectedIndices(int riskIndex, int boardIndex);
  void ConfigureRisks(std::vector<std::string> options);
  void ConfigureBoards(std::vector<std::string> options);

  // Takes back what videos have unlocked, and chooses the first option.
  void LockRisks();
  void LockBoards();

  // Hides the choices that are none.
  struct Visibilities {
    bool risk, board;
  };
  Visibilities SetVisibilities();

  Ref<Node> RiskSelectorRoot() const { return RootOf(riskSelector); }
  Ref<Node> BoardSelectorRoot() const { return RootOf(boardSelector); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  static Ref<Node> RootOf(const Ref<BaseSelector>& selector) {
    return selector ? &selector->node() : nullptr;
  }
  const char* RiskUnlockKey() const;
  const char* BoardUnlockKey() const;

  void SetupRiskSelector();
  void SetupBoardSelector();

  void OnRiskFactorChanged(const RiskFactorChangedEvent& change);
  void OnBoardIndexChanged(const BoardIndexChangedEvent& change);
  void OnRewardedSelectorUnlocked(const RewardedSelectorUnlockedEvent& unlock);
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update);

  std::vector<std::string> _riskOptions, _boardOptions;
  int _selectedRiskIndex = 0, _selectedBoardIndex = 0;
};

}  // namespace gems
