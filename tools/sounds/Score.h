#pragma once

#include <string_view>
#include <vector>

#include "Wave.h"

namespace gems::sounds {

struct Sound {
  std::string_view name;  // of the file; loops end in "Loop"
  Wave wave;
};

// All sounds of the app, except the music. They are soft and short, and at one loudness: how loud a game
// plays them is the game's choice.
std::vector<Sound> Effects();

Wave Music();
// For rounds in which every moment counts.
Wave FastMusic();

}  // namespace gems::sounds
