#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"

namespace gems {

// What draws and plays a round. The main menu starts none before it is ready, and goes on when it is ready
// again.
class BaseMachine : public TarvoBehaviour {
 public:
  bool IsRunning = false;

  bool IsReadyToUse() const { return _isReadyToUse; }
  void SetReadyToUse(bool ready) {
    if (_isReadyToUse == ready) return;
    _isReadyToUse = ready;
    if (ready) Raise(MachineReadyEvent{});
  }

 private:
  bool _isReadyToUse = false;
};

}  // namespace gems
