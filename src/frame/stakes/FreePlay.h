#pragma once

#include <cstdint>

namespace gems {

// A round that a video has paid for, with the bet for which it is played. It is the player's until something is
// drawn in that round: whatever refuses or interrupts its start, also the end of the app, leaves it as it is.
namespace FreePlay {

int64_t Bet();  // 0: there is none
int Chips();    // that fall in it; 0: as many as in any other round
void Keep(int64_t bet, int chips = 0);
void Use();

}  // namespace FreePlay
}  // namespace gems
