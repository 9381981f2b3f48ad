#pragma once

#include "frame/characters/CharacterManager.h"
#include "frame/screens/FinishMenu.h"
#include "games/drop/climb/ClimbMenu.h"
#include "games/drop/flight/FlightBackground.h"

namespace gems {

// The player sends somebody off, and cashes out before it has flown away.
class FlightMenu : public MainMenuOf<FlightModel, VontraGameControlGroup, FlightMachine, ClimbMenu> {
 public:
  Ref<FlightBackground> background;
  Ref<CharacterManager> characters;          // where there is a choice
  std::function<void(Node&)> onlyCharacter;  // builds who flies where there is none
  Ref<Node> insurance;                       // shown while the flight is insured
  Ref<Text> insuranceText;
  Ref<Node> range;  // between the rounds: how far the next flight can go
  Ref<Text> rangeText;

  std::string_view SequenceName() const override { return "vontra"; }
  bool ShowCharacterSelection() override { return characters && characters->OpenSelection(); }
  std::function<void(Node&)> MissedPicture() override { return Picture(FlightCharacter::State::Crash); }

  void UpdateConfig() override;
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;
  bool Play(bool isRewarded) override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  void ShowRange();
  // The one who flies, for other screens.
  std::function<void(Node&)> Picture(FlightCharacter::State state) const;

  Task<> PlayRound() override;

  // True when so many plays have passed since the offer last came up, which it then does again.
  bool IsDue(const BasePlayCountRelatedModel& offer, int64_t& lastPlayCount);
  Task<> OfferFreeFlight();
  Task<float> OfferInsurance();
  Task<bool> Offer(gems::MenuType menu, LocalizedString description);

  int64_t _lastInsurancePlayCount = 0, _lastFreeFlightPlayCount = 0;
  bool _isOffering = false;
  Tween _rangeAnimation;
};

// The offers that come up between the flights.
template <gems::MenuType Type>
class FlightOffer : public FinishMenu {
 public:
  gems::MenuType MenuType() const override { return Type; }
};

}  // namespace gems
