#pragma once

#include "platform/objects/Delegate.h"
#include "platform/tween/Sequence.h"

namespace gems {

// A short-lived thing over a game's screen. It comes from a VFXSpawner, is set up, plays, and switches itself
// off at its end, which gives it back.
class VFX : public Component {
 public:
  Delegate<> onComplete;

  bool IsPlaying() const { return _isPlaying; }
  virtual void Play() = 0;

  // The end of a run.
  void Complete();
  void HideAndComplete();

 protected:
  bool _isPlaying = false;
};

// One whose run is a sequence.
class SequenceVFX : public VFX {
 protected:
  // Ends the run that still goes on, with all that its end brings, and shows the effect for the next.
  void Renew();
  void Run(const Sequence& sequence);
  virtual void CompleteAnimation() = 0;

 private:
  Tween _run;
};

}  // namespace gems
