#pragma once

namespace gems {

class FeruntMenu;

// How to climb, and what a higher tower is good for.
void AddFeruntTutorials(FeruntMenu& menu);

}  // namespace gems
