#pragma once

#include "app/PlayedApp.h"
#include "games/drop/climb/ClimbMenu.h"

namespace gems {

// A game in which a multiplier climbs, with a record of its own.
struct PlayedClimb : PlayedApp {
  // By 1x a second from 1x, up to 3x.
  static constexpr std::string_view kSteady = R"("max_multiplier": 5, "max_time_ms": 4000, "ease_array": [1],
      "flight_data": [{"min_multiplier": 3, "max_multiplier": 3, "win_probability": 1}])";

  std::string board{kSteady}, offers;
  int64_t bet = 20;
  ClimbMenu* menu = nullptr;

  void OpenClimb(TarvoApp edition) {
    app =
        std::make_unique<App>(edition, Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    ServiceSwitches::Get().remoteValues["flight_model_v3"] =
        Json::Parse(R"({"bet_amounts": [)" + std::to_string(bet) + R"(], "models_by_risk": [{"boards": [{)" +
                    board + "}]}]" + offers + "}");
    seat.Until("Play", 10);
    seat.Wait(10);  // until there are adverts
    menu = app->engine.scene.Find<ClimbMenu>();
  }
  // What the button then says the player has got.
  int64_t CashOut(const char* button = "Cash out") {
    seat.Tap(button);
    const std::string reached = menu->ControlGroup().holdText->text();
    return ClimbMenu::Reward(menu->CurrentBet(), std::stof(reached.substr(1)));
  }
  void Close(const char* popup) {
    seat.Until(popup, 5);
    seat.Wait(0.8);  // nobody can turn down what he hasn't seen yet
    seat.Tap(popup);
    seat.Wait(1);
  }
};

}  // namespace gems
