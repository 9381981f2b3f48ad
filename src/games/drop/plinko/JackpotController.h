#pragma once

#include "games/drop/plinko/BoardBoost.h"
#include "games/drop/plinko/PlinkoBoard.h"
#include "games/drop/plinko/PlinkoMainMenu.h"

namespace gems {

struct JackpotEarnedEvent;

// Makes the lowest slot pay as much as the highest one, and look like it, for some seconds.
class JackpotController : public BoardBoost {
 public:
  bool IsRunning() const override { return _raised.has_value(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;

 private:
  struct RaisedSlot {
    Ref<gems::Slot> Slot;
    Color OriginalBackgroundColor, OriginalTextColor;
  };

  void OnEarned(const JackpotEarnedEvent&) { ActivateJackpot().Forget(); }
  void OnRowChanged();

  Task<> ActivateJackpot();
  void GiveBack();
  void Close();

  std::optional<RaisedSlot> _raised;
  TimeLeft _time;
};

// With its offer and the button that leads there.
void AddJackpot(PlinkoMainMenu& menu, const PlinkoBoard& board);

}  // namespace gems
