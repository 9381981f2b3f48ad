#pragma once

#include "games/drop/plinko/BoardBoost.h"
#include "games/drop/plinko/PlinkoBoard.h"
#include "games/drop/plinko/PlinkoMainMenu.h"

namespace gems {

struct ShieldEarnedEvent;
struct ShieldStateChangedEvent;

// Sends a shield out of the middle of the board to every slot that pays no more than the threshold.
class ShieldController : public BoardBoost {
 public:
  Ref<Node> center;

  bool IsRunning() const override;

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnEarned(const ShieldEarnedEvent&) { ActivateShields().Forget(); }
  void OnStateChanged(const ShieldStateChangedEvent&) { onChanged(); }
  void OnRowChanged();
  void HideFlying();

  Task<> ActivateShields();
  Task<> Reveal(std::vector<Ref<Slot>> slots);
  std::vector<Ref<Slot>> LowSlots() const;
};

// With its offer and the button that leads there.
void AddShields(PlinkoMainMenu& menu, const PlinkoBoard& board);

}  // namespace gems
