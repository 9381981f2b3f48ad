#pragma once

#include "games/drop/plinko/PlinkoMachine.h"
#include "platform/tasks/Waits.h"

namespace gems {

// Something good that a video does to the board for a while.
class BoardBoost : public TarvoBehaviour {
 public:
  Ref<PlinkoMachine> machine;

  // Board and risk stay as they are until it ends.
  virtual bool IsRunning() const = 0;
  // The answer may be another one now.
  Delegate<> onChanged;

 protected:
  // It may have been earned while a new board was laid out, or while another screen hid it.
  Until BoardStands() {
    return Until([this] { return onAir() && machine->IsReadyToUse(); }, DestroyToken());
  }
};

}  // namespace gems
