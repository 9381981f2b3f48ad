#pragma once

namespace gems {

class MineMenu;

// What to do with the cells, and what more mines are good for.
void AddMineTutorials(MineMenu& menu);

}  // namespace gems
