#pragma once

#include <vector>

#include "platform/objects/Component.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Events that somebody who only knows their number can raise, such as an animation clip.
class EventRelay : public Component {
 public:
  std::vector<Delegate<>> events;

  void EventTriggered(int index) const {
    if (index >= 0 && index < std::ssize(events)) events[index]();
  }
};

}  // namespace gems
