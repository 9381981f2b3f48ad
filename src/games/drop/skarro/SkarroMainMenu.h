#pragma once

#include "games/drop/climb/ClimbMenu.h"
#include "games/drop/skarro/SkarroMachine.h"

namespace gems {

// The player lets a balloon rise, and collects before it bursts.
class SkarroMainMenu : public MainMenuOf<FlightModel, VontraGameControlGroup, SkarroMachine, ClimbMenu> {
 public:
  std::string_view SequenceName() const override { return "skarro"; }
  std::function<void(Node&)> MissedPicture() override { return BuildRiderWithUmbrella; }
  void UpdateBoard() override;

 private:
  Task<> PlayRound() override;
};

}  // namespace gems
