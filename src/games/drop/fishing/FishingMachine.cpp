/*
 * Plays the steps of a round on the scene: Throw, Reel, LoseFish and EndRound, in this order, with
 * CashOut possibly during Reel. While the climb lasts, OnUpdate moves cat and fish by the same
 * progress. A catch only changes how things look, and EndRound takes that back.
 */
#include "games/drop/fishing/FishingMachine.h"

#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

void FishingMachine::OnCreate() {
  ClimbMachine::OnCreate();
  SetReadyToUse(true);
}

// Further risks share the largest fish: index 3 becomes 2.
void FishingMachine::ShowFish(int riskIndex) { fish->looks.Set(std::min(riskIndex, FishOnLine::kLooks - 1)); }

Task<> FishingMachine::Throw() {
  SetReadyToUse(false);
  IsRunning = true;
  FeedbackManager::Provider().Feed(Feedback::FishingThrowRod, {.volume = HeardAt(0.35f)});
  // Out at 0.5 + 0.3 = 0.8 s, just when the cat's cast of 0.2 + 0.25 + 0.2 + 0.15 s ends.
  fish->Lure(0.5s, 0.3s);
  co_await character->Throw();
}

Task<> FishingMachine::Reel(FlightConfig climb) {
  // Awaited last, so that face, bite and sound don't wait for the end of the climb.
  const Task<bool> reeling = Climb(std::move(climb));
  character->faces.Set(FisherCharacter::Face::Reel);
  fish->Bite();
  FeedbackManager::Provider().Feed(Feedback::FishingRodReeling, {.volume = 0.3f, .loop = true});
  co_await reeling;
}

void FishingMachine::OnUpdate() {
  if (!IsClimbing()) return;
  const float progress = Clamp01(multiplier->FlightTime() / Config.TotalFlyDuration);
  character->SetReelProgress(progress);
  fish->SetReelProgress(progress);
}

// The number goes on to the end point, but no longer for the player, who needn't wait for it.
void FishingMachine::CashOut(float reached) {
  multiplier->Hurry(4);
  for (const auto& text : {multiplier->number, multiplier->times}) text->color.a = 0.35f;
  caught->Play(reached);
  caughtFish->Leap(*fish);
  fish->Tint(Color::Hex(0x4A8CA6, 0.55f));
  character->faces.Set(FisherCharacter::Face::Win);
}

Task<> FishingMachine::LoseFish(bool wasCaught) {
  StopReeling();
  wasCaught ? multiplier->StopAt(Config.TargetMultiplier) : multiplier->ShowFlewAway();
  RaiseFlyAway();
  FeedbackManager::Provider().Feed(Feedback::FishingWaterSplash);
  character->faces.Set(wasCaught ? FisherCharacter::Face::Win : FisherCharacter::Face::Lose);
  character->Relax();
  fish->Escape();
  // With the 0.8 s that the scene sets, a catch stays for 1.15 s.
  co_await Delay((wasCaught ? resultDelay : 0s) + resetDelay, DestroyToken());
}

void FishingMachine::EndRound() {
  RaiseFlightCompleted();
  ResetEvaluate();
  for (const auto& text : {multiplier->number, multiplier->times}) text->color.a = 1;
  caughtFish->Leave();
  fish->Tint(Color::White());
  character->faces.Set(FisherCharacter::Face::Idle);
  SetReadyToUse(true);
}

// Also called by OnDisable, as the looping sound would otherwise outlast the screen.
void FishingMachine::StopReeling() { FeedbackManager::Provider().Stop(Feedback::FishingRodReeling); }

}  // namespace gems
