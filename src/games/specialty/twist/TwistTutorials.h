#pragma once

namespace gems {

class TwistMenu;

// What each element does the first time it comes, and how to take what the rings are worth.
void AddTwistTutorials(TwistMenu& menu);

}  // namespace gems
