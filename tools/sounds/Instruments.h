#pragma once

#include <initializer_list>

#include "Wave.h"

namespace gems::sounds {

// Only the notes of D major pentatonic have a name, so whatever sounds together agrees. G is for the bass of
// the music, which needs one step more.
// clang-format off
enum Note {
  D1 = 26, E1 = 28, Fs1 = 30, G1 = 31, A1 = 33, B1 = 35,
  D2 = 38, E2 = 40, Fs2 = 42, G2 = 43, A2 = 45, B2 = 47,
  D3 = 50, E3 = 52, Fs3 = 54, A3 = 57, B3 = 59,
  D4 = 62, E4 = 64, Fs4 = 66, A4 = 69, B4 = 71,
  D5 = 74, E5 = 76, Fs5 = 78, A5 = 81, B5 = 83,
  D6 = 86, E6 = 88, Fs6 = 90, A6 = 93, B6 = 95,
  D7 = 98, E7 = 100, Fs7 = 102, A7 = 105,
};
// clang-format on

// Struck instruments; `ring` is the time until nothing is heard any more.
using Instrument = Wave (*)(Note note, Seconds ring);
Wave Wood(Note note, Seconds ring);
Wave Thumb(Note note, Seconds ring);  // a thumb piano: round and warm
Wave Bell(Note note, Seconds ring);
Wave Metal(Note note, Seconds ring);

Wave Run(Instrument instrument, std::initializer_list<Note> notes, Seconds step, Seconds ring);

// A choir-like chord tone that comes and goes slowly.
Wave Pad(Note note, Seconds length);
// An even tone that slides from one note to the other.
Wave Glide(Note from, Note to, Seconds length);
// An even tone for loops: tuned by a hair so that whole waves fit into the length.
Wave Drone(Note note, Seconds length);
// A drum: the pitch drops while it dies away.
Wave Drum(Note from, Note to, Seconds ring);
// A short burst of air around a frequency.
Wave Puff(float hz, Seconds ring);

// A sung vowel, by its two main resonances.
struct Vowel {
  float first, second;
};
constexpr Vowel kAh{900, 1500}, kEh{650, 2200}, kEe{400, 2700}, kOh{560, 1000}, kOo{400, 850};
Wave Voice(std::initializer_list<Note> melody, Seconds length, Vowel from, Vowel to);

}  // namespace gems::sounds
