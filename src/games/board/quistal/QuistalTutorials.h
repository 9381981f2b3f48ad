#pragma once

namespace gems {

class QuistalMenu;

// That bubbles are there to be popped, and how to change what they pay.
void AddQuistalTutorials(QuistalMenu& menu);

}  // namespace gems
