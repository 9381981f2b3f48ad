#pragma once

namespace gems {

class BaseMainMenu;

// What newcomers learn in every game: how to play, and what they can choose.
void AddHomeTutorials(BaseMainMenu& menu);

}  // namespace gems
