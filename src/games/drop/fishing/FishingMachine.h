#pragma once

#include "games/drop/climb/ClimbMachine.h"
#include "games/drop/fishing/CaughtMultiplier.h"
#include "games/drop/fishing/FishOnLine.h"
#include "games/drop/fishing/FisherCharacter.h"

namespace gems {

// The cat throws her line and reels in a fish, which gets away at the end point. A catch doesn't end that.
class FishingMachine : public ClimbMachine {
 public:
  Ref<FisherCharacter> character;
  Ref<FishOnLine> fish;
  Ref<CaughtFish> caughtFish;
  Ref<CaughtMultiplier> caught;
  Seconds resultDelay = 0.35s;  // so much longer the cat is seen with her catch
  Seconds resetDelay = 5s;

  // One for each risk.
  void ShowFish(int riskIndex);

  Task<> Throw();
  // Until the fish gets away.
  Task<> Reel(FlightConfig climb);
  Task<> LoseFish(bool wasCaught);
  void EndRound();

  void CashOut(float reached) override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { StopReeling(); }

 private:
  void StopReeling();
};

}  // namespace gems
