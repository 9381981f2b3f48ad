#pragma once

#include "platform/objects/Component.h"
#include "platform/tasks/Task.h"

namespace gems {

// For what is only shown: an error in it is logged, and the caller goes on. With its owner it ends as cancelled.
Task<> EvenIfItFails(Ref<Component> owner, Task<> show);

}  // namespace gems
