#pragma once

#include <vector>

#include "platform/canvas/Panel.h"
#include "platform/tasks/Task.h"

namespace gems {

// Three lamps that go on one after the other. When all of them go out, the race begins.
class StartLights : public Component {
 public:
  std::vector<Ref<Panel>> lamps;

  Task<> CountDown(Seconds time, CancellationToken stopped);
};

StartLights& AddStartLights(Node& parent, const Place& place);

}  // namespace gems
