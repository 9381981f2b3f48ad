#pragma once

namespace gems {

class PollarnMainMenu;

// What the risk changes, and what golden hay is good for.
void AddPollarnTutorials(PollarnMainMenu& menu);

}  // namespace gems
