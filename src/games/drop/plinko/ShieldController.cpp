#include "games/drop/plinko/ShieldController.h"

#include <algorithm>

#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoostOffers.h"
#include "shell/config/GameConfigs.h"

namespace gems {

void ShieldController::OnCreate() {
  machine->slotController->onChanged.Add(*this, &ShieldController::OnRowChanged);
}

void ShieldController::OnEnable() {
  Subscribe(&ShieldController::OnEarned);
  Subscribe(&ShieldController::OnStateChanged);
}

bool ShieldController::IsRunning() const {
  return std::ranges::any_of(machine->slotController->SpawnedSlots(),
                             [](const auto& slot) { return slot->shield->IsActive(); });
}

std::vector<Ref<Slot>> ShieldController::LowSlots() const {
  std::vector<Ref<Slot>> low;
  for (const auto& slot : machine->slotController->SpawnedSlots()) {
    if (slot->Multiplier() <= Configs()->ShieldModel.Threshold) low.push_back(slot);
  }
  return low;
}

Task<> ShieldController::ActivateShields() {
  co_await BoardStands();
  co_await Reveal(LowSlots());
  co_await BoardStands();
  // Another board, another risk or the jackpot may have made other slots the low ones while they flew.
  HideFlying();
  Seconds delay = 0s;
  for (const auto& slot : LowSlots()) {
    slot->shield->StartCountdown(slot->Index(), Configs()->ShieldModel.DurationMs);
    slot->shield->AnimateMultiplier(delay);
    delay += 0.1s;
  }
}

Task<> ShieldController::Reveal(std::vector<Ref<Slot>> slots) {
  constexpr float kStep = kPi / 6;
  std::vector<Task<>> flights;
  const auto last = static_cast<float>(slots.size()) - 1;
  for (size_t i = 0; i < slots.size(); ++i) {
    if (slots[i]->IsShielded()) continue;  // gets more time where it is
    const auto number = static_cast<float>(i);
    // Fanned out around straight up, the first on the left.
    const float angle = kPi / 2 + kStep * (last / 2 - number);
    // Those of a short row are large and need more room.
    const float radius = std::max(120.0f, slots[i]->node().Width() * 2.3f);
    const Vec2 inArc = center->PointToWorld(Vec2{std::cos(angle), std::sin(angle)} * radius);
    flights.push_back(
        slots[i]->shield->Fly(center->WorldPosition(), inArc, 0.05s * number).Await(DestroyToken()));
  }
  co_await WhenAll(std::move(flights));
}

void ShieldController::OnRowChanged() {
  HideFlying();
  onChanged();
}

// They don't know yet where to.
void ShieldController::HideFlying() {
  for (const auto& slot : machine->slotController->SpawnedSlots()) {
    if (!slot->shield->IsActive()) slot->shield->node().SetActive(false);
  }
}

// --- The template

void AddShields(PlinkoMainMenu& menu, const PlinkoBoard& board) {
  const BuildScope scope;
  auto& shields = board.root.Add<ShieldController>();
  shields.machine = board.machine;
  shields.center = board.root;
  menu.boosts.emplace_back(shields);
  AddBoostOffer<ShieldOffer>(menu);
}

}  // namespace gems
