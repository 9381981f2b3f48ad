#pragma once

namespace gems {

class HiloMenu;

// How to guess, and when to take.
void AddHiloTutorials(HiloMenu& menu);

}  // namespace gems
