#pragma once

namespace gems {

class PlinkoMainMenu;

// What rows and risk change, and what a charged slot offers.
void AddPlinkoTutorials(PlinkoMainMenu& menu);

}  // namespace gems
