/*
 * Starts and ends the runs of effects, so that one run is over before the next begins.
 */
#include "ui/effects/VFX.h"

namespace gems {

void VFX::Complete() {
  _isPlaying = false;
  onComplete();
}

void VFX::HideAndComplete() {
  Complete();
  node().SetActive(false);
}

void SequenceVFX::Renew() {
  _run.Complete();
  // Comes second, since the end of the old run may switch the node off.
  node().SetActive(true);
}

void SequenceVFX::Run(const Sequence& sequence) {
  _isPlaying = true;
  Sequence run;
  run.Append(sequence).OnComplete({*this, &SequenceVFX::CompleteAnimation});
  _run = run;
}

}  // namespace gems
