#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/cards/hilo/HiloGameControlGroup.h"
#include "games/cards/hilo/HiloMachine.h"
#include "ui/theme/Frames.h"

namespace gems {

struct CardMovedNextEvent;
struct TutorialCompletedEvent;

// The player says whether the next card is lower or higher, as often as the board allows. Every right guess
// raises what he can take, a wrong one ends the round.
class HiloMenu
    : public BaseMainMenuSegmented<HiloModel, HiloSegmentModel, HiloGameControlGroup, HiloMachine> {
 public:
  Ref<StageLight> light;

  void OnLowerClicked() { Guess(machine->Offers().Lower, ControlGroup().lower).Forget(); }
  void OnHigherClicked() { Guess(machine->Offers().Higher, ControlGroup().higher).Forget(); }
  void OnTakeClicked();
  bool Play(bool isRewarded) override;
  bool IsPlayerAwaited() const override { return _isRoundOpen && !_isCardMoving; }

  std::vector<int64_t> LoadBets() override { return MachineModel().Bets; }
  float LastMultiplier() const override { return machine->LastMultiplier(); }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  bool UseBoardFeatureResetting() const override { return true; }
  int BoardOptionCount() override { return static_cast<int>(currentSegment().Boards.size()); }
  int RiskOptionCount() override { return static_cast<int>(Board().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  void ChangeBoardIndex() override { UpdateBoard(); }
  void ChangeRiskIndex() override { UpdateBoard(); }
  void UpdateBoard() override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnCreate() override;

 private:
  const HiloBoardModel& Board();
  void PrepareRound();
  Task<> Guess(HiloOffer offer, Ref<HiloGuessButton> button);
  int64_t WorthOfGuess();
  Task<> EndRound(bool isWon);
  Task<> SkipCard();
  void OnSkipVideoWatched() { SkipCard().Forget(); }
  void OnCardMovedNext(const CardMovedNextEvent& moved);
  void OnTutorialCompleted(const TutorialCompletedEvent& completed);
  void SetCardMoving(bool isMoving);
  // What the player has reached. Never while a card is still on its way to show it.
  void UpdateControls();
  void UpdateSkipButton();

  bool _isRoundOpen = false;  // the stake is paid and neither lost nor taken
  bool _isCardMoving = false;
  int _usedSkipCount = 0;  // since the app has started
};

}  // namespace gems
