#pragma once

#include "games/drop/climb/ClimbMenu.h"
#include "games/drop/fishing/FishingMachine.h"

namespace gems {

// A cat pulls at a fish. The player is paid in the moment of his catch, and then sees how far it would have gone.
class FishingMainMenu : public MainMenuOf<FlightModel, VontraGameControlGroup, FishingMachine, ClimbMenu> {
 public:
  Ref<Node> gemsFrom;  // on the button, beside what it says

  std::string_view SequenceName() const override { return "brisko"; }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;

 private:
  Task<> PlayRound() override;
  void CashOut(float reached) override;
};

}  // namespace gems
