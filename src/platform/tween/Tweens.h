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

  void Kill(const Object& object);
  void Complete(const Object& object);

 private:
  friend class Sequence;
  friend class Tween;
  friend class detail::Play;

  struct Slot {
    detail::Play* play = nullptr;
    uint32_t version = 0;
  };

  std::vector<detail::Play*> FindRunning(const Object& object) const;
  detail::Play* Find(const Tween& tween) const;
  Tween Add(std::unique_ptr<detail::Play> play);
  std::unique_ptr<detail::Play> Take(const detail::Play& play);
  void Release(const detail::Play& play);
  void Step(detail::Play& play, double time);

  std::vector<Slot> _slots{1};  // the first stands for none
  std::vector<uint32_t> _freeSlots;
  std::vector<std::unique_ptr<detail::Play>> _running, _ended;
  int64_t _frame = -1;
  double _gameTime = 0, _unscaledTime = 0;
};

}  // namespace gems
