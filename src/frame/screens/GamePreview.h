#pragma once

#include <string_view>
#include <vector>

#include "ui/theme/Mood.h"

namespace gems {

class Node;

// How a game presents itself to players of another one.
struct GamePreview {
  std::string_view title;
  Mood mood;
  std::vector<std::string_view> hero;  // pictures of one size, laid over each other
};

// Fills the card with the game's hero on a stage, in the game's own light. Returns the hero.
Node& BuildGamePreview(Node& card, const GamePreview& preview);

}  // namespace gems
