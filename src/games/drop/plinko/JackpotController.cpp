/*
 * Runs the jackpot boost on the board's lowest slot: it lends the slot the highest one's worth,
 * effect and colours, and takes them back when the time is up. _raised holds the slot and its
 * former colours, and whether it is set decides if the boost is running. Time running out leads
 * through GiveBack to Close, while a changed row goes to Close directly.
 */
#include "games/drop/plinko/JackpotController.h"

#include <stdexcept>

#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoostOffers.h"
#include "shell/config/GameConfigs.h"

namespace gems {

void JackpotController::OnCreate() {
  machine->slotController->onChanged.Add(*this, &JackpotController::OnRowChanged);
}

void JackpotController::OnEnable() { Subscribe(&JackpotController::OnEarned); }

Task<> JackpotController::ActivateJackpot() {
  co_await BoardStands();
  // Checked after the wait, because another activation may have begun in the meantime.
  if (IsRunning()) co_return;

  const Ref<Slot> top = machine->slotController->Highest(), lowest = machine->slotController->Lowest();
  if (!lowest) throw std::logic_error("No compatible slots found for jackpot");

  if (lowest->IsShielded()) {  // else it would go on paying what the shield does
    Raise(ShieldStateChangedEvent{.Id = lowest->Index(), .IsActive = false});
    lowest->shield->node().SetActive(false);
  }
  // Must come before SetColor below, which overwrites these colours. The multiplier needs no copy,
  // since GiveBack takes it from the slot's model.
  _raised = {lowest, lowest->Color(), lowest->TextColor()};
  lowest->EffectOverride = top->EffectType();
  lowest->SetMultiplierText(top->Multiplier(), true, 0.33s);
  lowest->lights->SetActive(true);
  lowest->SetColor(top->Color(), top->TextColor());
  _time.Start(Configs()->JackpotModel.DurationMs);
  // Told last, when IsRunning() is already true and the slot shows its new worth.
  onChanged();
}

void JackpotController::OnUpdate() {
  if (!_raised) return;
  const bool isOver = _time.Pass();
  _raised->Slot->fillOverlay->SetScale({1, 1 - _time.Share()});
  // Stands last because GiveBack ends in Close, which empties _raised.
  if (isOver) GiveBack();
}

void JackpotController::GiveBack() {
  Slot& slot = *_raised->Slot;
  slot.SetMultiplierText(slot.Model().Multiplier, false);
  slot.SetColor(_raised->OriginalBackgroundColor, _raised->OriginalTextColor);
  Close();
}

// The slot has got its new worth and colours already, or has left the board.
void JackpotController::OnRowChanged() {
  if (_raised) Close();
}

void JackpotController::Close() {
  Slot& slot = *_raised->Slot;
  slot.fillOverlay->SetScale({1, 0});
  slot.lights->SetActive(false);
  slot.EffectOverride.reset();
  // Emptied before the event and onChanged, so that listeners find IsRunning() false.
  _raised.reset();
  _time.Stop();
  Raise(JackpotClosedEvent{});
  onChanged();
}

// --- The template

void AddJackpot(PlinkoMainMenu& menu, const PlinkoBoard& board) {
  const BuildScope scope;
  auto& jackpot = board.root.Add<JackpotController>();
  jackpot.machine = board.machine;
  menu.boosts.emplace_back(jackpot);
  AddBoostOffer<JackpotOffer>(menu);
}

}  // namespace gems
