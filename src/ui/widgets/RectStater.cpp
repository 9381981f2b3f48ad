#include "ui/widgets/RectStater.h"

#include "foundation/layout/RectTransformUtils.h"
#include "platform/base/Log.h"

namespace gems {

const Node* RectStater::Find(int index) const {
  if (index >= 0 && index < std::ssize(states)) return &*states[static_cast<size_t>(index)];
  LogError("Invalid state index: {}", index);
  return nullptr;
}

void RectStater::SetState(int index, OwnedCall onComplete) {
  SetState(index, animationDuration, animationEase, std::move(onComplete));
}

void RectStater::SetState(int index, Seconds duration, Ease ease, OwnedCall onComplete) {
  if (const Node* state = Find(index))
    RectTransformUtils::PasteValuesFrom(*targetRect, *state, duration, ease)
        .OnComplete(std::move(onComplete));
}

void RectStater::SetStateAtOnce(int index, OwnedCall onComplete) {
  const Node* state = Find(index);
  if (!state) return;
  KillTweens(targetRect);
  RectTransformUtils::PasteValuesFrom(*targetRect, *state);
  onComplete("RectStater::SetStateAtOnce");
}

}  // namespace gems
