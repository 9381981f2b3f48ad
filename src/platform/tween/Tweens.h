#pragma once

#include <memory>
#include <vector>

#include "platform/base/Current.h"
#include "platform/tween/Tween.h"

namespace gems {

// Steps all tweens, in the frame's phase for them.
class Tweens : public Current<Tweens> {
 public:
  Tweens();
  ~Tweens();

  // In the order in which they were started. What is started meanwhile begins with the next frame.
  void Update();

  int count() const;

 private:
  friend class Sequence;
  friend class Tween;
  friend class detail::Play;
  class Busy;

  struct Slot {
    detail::Play* play = nullptr;
    uint32_t version = 0;
  };

  uint32_t Register(detail::Play& play);
  void Release(detail::Play& play);
  std::unique_ptr<detail::Play> Take(detail::Play& play);
  void Step(detail::Play& play, double time);
  void Kill(detail::Play& play);
  void Complete(detail::Play& play);

  std::vector<Slot> _slots;
  std::vector<uint32_t> _freeSlots;
  std::vector<std::unique_ptr<detail::Play>> _running;
};

}  // namespace gems
