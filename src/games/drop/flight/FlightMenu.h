#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/characters/CharacterManager.h"
#include "frame/controls/VontraGameControlGroup.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/screens/FinishMenu.h"
#include "games/drop/flight/FlightBackground.h"
#include "ui/theme/Blocks.h"

namespace gems {

// The player sends somebody off and gets his stake times the multiplier that is reached when he cashes out.
// Who waits until it has flown away gets nothing.
class FlightMenu : public MainMenuOf<FlightModel, VontraGameControlGroup, FlightMachine> {
 public:
  Ref<PhaseController> phases;
  Ref<FlightBackground> background;
  Ref<StageLight> light;
  Ref<CharacterManager> characters;  // where there is a choice
  Ref<AmountText> earning;  // what has been cashed out, until the result comes up
  Ref<Node> insurance;      // shown while the flight is insured
  Ref<Text> insuranceText;
  Ref<Node> range;  // between the rounds: how far the next flight can go
  Ref<Text> rangeText;

  // What a cash-out pays.
  static int64_t Reward(int64_t bet, float multiplier) { return TimesTruncated(bet, multiplier); }
  // Where the next flight ends: in one of the board's bands, as drawn, and not beyond the board.
  static float DrawTarget(const FlightBoardModel& board, RandomDistribution& bands);

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  int RewardedBetStartIndex() const override { return MachineModel().RewardedBetStartIndex; }
  std::vector<int64_t> LoadBets() override { return MachineModel().BetAmounts; }
  int RiskOptionCount() override { return static_cast<int>(MachineModel().ModelsByRisk.size()); }
  int BoardOptionCount() override { return static_cast<int>(Risk().Boards.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  bool ShowCharacterSelection() override { return characters && characters->OpenSelection(); }
  bool UseBoardFeatureResetting() const override { return true; }
  void ProcessBoardFeatureResetting() override;
  int64_t CurrentBet() override;

  void UpdateConfig() override;
  void UpdateBoard() override;
  void ChangeBoardIndex() override;
  void ChangeRiskIndex() override { UpdateBoard(); }
  void UpdateGameState(bool isRunning) override;
  // Starts a flight, or ends the player's part in one that is in the air.
  bool Play(bool isRewarded) override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  using ButtonState = VontraGameControlGroup::ButtonState;

  const FlightRiskModel& Risk();
  const FlightBoardModel& Board();
  void ShowRange();

  bool StartRound(bool isRewarded);
  Task<> PlayRound();
  FlightConfig PrepareFlight(float insured);
  void CashOut();
  Task<> ShowWin(int64_t bet);
  Task<> ShowLoss();

  // True when so many plays have passed since the offer last came up, which it then does again.
  bool IsDue(const BasePlayCountRelatedModel& offer, int64_t& lastPlayCount);
  Task<> OfferFreeFlight();
  Task<float> OfferInsurance();
  Task<bool> Offer(gems::MenuType menu, LocalizedString description);

  std::unique_ptr<CachedRandomDistribution> _bands;
  int64_t _lastInsurancePlayCount = 0, _lastFreeFlightPlayCount = 0;
  int64_t _freeBet = 0;  // of a free flight that was earned and isn't over yet
  bool _isOffering = false;
  float _cashedOutAt = 0;  // in this round; 0 before
  Tween _rangeAnimation;
};

// The offers that come up between the flights.
template <gems::MenuType Type>
class FlightOffer : public FinishMenu {
 public:
  gems::MenuType MenuType() const override { return Type; }
};

}  // namespace gems
