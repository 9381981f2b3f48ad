#include <algorithm>
#include <span>

#include "Instruments.h"
#include "Score.h"

namespace gems::sounds {
namespace {

constexpr Seconds kEighth = 312500us;  // 96 beats a minute
constexpr Note __ = Note(0);           // a rest

// One bar of eight eighths. The melody says something in one bar and leaves the next one nearly empty: that
// is what keeps it from wearing out.
struct Bar {
  Note bass;
  Note chord[3];
  Note melody[8];
};

constexpr Bar kTheme[] = {
    {D2, {Fs3, A3, D4}, {Fs5, __, __, E5, D5, __, A4, __}},
    {D2, {Fs3, A3, E4}, {__, __, D5, __, E5, __, __, __}},
    {B2, {Fs3, B3, D4}, {Fs5, __, __, E5, D5, __, B4, __}},
    {B2, {Fs3, A3, D4}, {__, __, D5, __, A4, __, __, __}},
    {G2, {Fs3, B3, D4}, {B4, __, __, D5, Fs5, __, A5, __}},
    {G2, {Fs3, A3, D4}, {__, __, Fs5, __, D5, __, __, __}},
    {A2, {E3, B3, D4}, {E5, __, __, Fs5, E5, __, B4, __}},
    {A2, {E3, A3, E4}, {__, __, A4, __, __, __, __, __}},
    {Fs2, {Fs3, A3, D4}, {A5, __, __, Fs5, E5, __, D5, __}},
    {Fs2, {Fs3, A3, E4}, {__, __, E5, __, Fs5, __, __, __}},
    {G2, {Fs3, B3, D4}, {B5, __, __, A5, Fs5, __, D5, __}},
    {G2, {Fs3, A3, D4}, {__, __, Fs5, __, E5, __, __, __}},
    {B2, {Fs3, B3, D4}, {D5, __, __, E5, Fs5, __, A5, __}},
    {E2, {D3, B3, E4}, {__, __, Fs5, __, E5, __, __, __}},
    {G2, {D3, A3, B3}, {D5, __, __, B4, A4, __, B4, __}},
    {A2, {E3, A3, D4}, {__, __, E5, __, __, __, __, __}},
};

// A rest for the ear: hardly more than chords.
constexpr Bar kRest[] = {
    {G2, {Fs3, B3, D4}, {__, __, __, __, __, __, __, __}},
    {G2, {Fs3, A3, D4}, {__, __, __, __, A5, __, __, __}},
    {A2, {E3, A3, D4}, {__, __, __, __, __, __, __, __}},
    {A2, {E3, B3, E4}, {__, __, __, __, __, __, __, __}},
    {B2, {Fs3, A3, D4}, {__, __, __, __, Fs5, __, __, __}},
    {B2, {Fs3, B3, D4}, {__, __, __, __, __, __, __, __}},
    {Fs2, {Fs3, A3, D4}, {__, __, __, __, __, __, __, __}},
    {Fs2, {Fs3, A3, E4}, {__, __, __, __, E5, __, D5, __}},
    {G2, {Fs3, B3, D4}, {__, __, __, __, __, __, __, __}},
    {G2, {Fs3, A3, D4}, {__, __, __, __, B5, __, __, __}},
    {D2, {Fs3, A3, D4}, {__, __, __, __, __, __, __, __}},
    {D2, {Fs3, A3, E4}, {__, __, __, __, __, __, __, __}},
    {E2, {D3, B3, E4}, {__, __, __, __, Fs5, __, __, __}},
    {E2, {E3, A3, D4}, {__, __, __, __, __, __, __, __}},
    {A2, {E3, A3, D4}, {__, __, __, __, __, __, __, __}},
    {A2, {E3, A3, E4}, {__, __, __, __, A4, __, B4, __}},
};

// A second thought, which waits for the beat to pass.
constexpr Bar kAnswer[] = {
    {B2, {Fs3, B3, D4}, {__, D5, __, Fs5, __, __, B5, __}},
    {B2, {Fs3, A3, D4}, {A5, __, __, __, __, Fs5, __, __}},
    {G2, {Fs3, B3, D4}, {__, B4, __, D5, __, __, Fs5, __}},
    {G2, {Fs3, A3, D4}, {E5, __, __, __, __, D5, __, __}},
    {D2, {Fs3, A3, D4}, {__, A4, __, D5, __, __, A5, __}},
    {D2, {Fs3, A3, E4}, {Fs5, __, __, __, __, E5, __, __}},
    {A2, {E3, A3, D4}, {__, E5, __, Fs5, __, __, E5, __}},
    {A2, {E3, B3, E4}, {B4, __, __, __, __, __, __, __}},
    {B2, {Fs3, B3, D4}, {__, D5, __, Fs5, __, __, D6, __}},
    {B2, {Fs3, A3, D4}, {B5, __, __, __, __, A5, __, __}},
    {G2, {Fs3, B3, D4}, {__, Fs5, __, A5, __, __, B5, __}},
    {G2, {Fs3, A3, D4}, {A5, __, __, __, __, Fs5, __, __}},
    {E2, {D3, B3, E4}, {__, E5, __, Fs5, __, __, A5, __}},
    {Fs2, {Fs3, A3, D4}, {Fs5, __, __, __, __, D5, __, __}},
    {G2, {D3, A3, B3}, {__, B4, __, D5, __, __, E5, __}},
    {A2, {E3, A3, D4}, {D5, __, __, __, __, __, __, __}},
};

// In which order a chord is broken up, one tone each eighth; -1 is a rest.
using Pattern = int[8];
constexpr Pattern kRocking = {0, 1, 2, 1, -1, 2, 1, 2}, kRising = {0, -1, 1, 2, -1, 1, -1, 2};

struct Section {
  std::span<const Bar> bars;
  const Pattern& pattern;
};

}  // namespace

Wave Music() {
  const Section sections[] = {{kTheme, kRocking}, {kRest, kRising}, {kAnswer, kRising}};
  const Seconds bar = 8 * kEighth;
  const Seconds length = (std::size(kTheme) + std::size(kRest) + std::size(kAnswer)) * bar;
  Wave music = Loop(Silence(length));
  Seconds at = 0s;
  for (const auto& [bars, pattern] : sections) {
    for (const Bar& now : bars) {
      music.Add(Thumb(now.bass, 2.4s) * 0.3f, at);
      music.Add(Thumb(now.bass, 1.2s) * 0.12f, at + 5 * kEighth);
      // Each chord swells while the one before it still sounds; the first begins at the end of the loop.
      for (Note note : now.chord) music.Add(Pad(note, 1.7f * bar) * 0.2f, at + length - 0.3f * bar);
      for (int eighth = 0; eighth < 8; ++eighth) {
        const Seconds then = at + static_cast<float>(eighth) * kEighth;
        if (pattern[eighth] >= 0) music.Add(Thumb(now.chord[pattern[eighth]], 900ms) * 0.2f, then);
        if (now.melody[eighth] != __) music.Add(Bell(now.melody[eighth], 1.8s) * 0.3f, then);
      }
      at += bar;
    }
  }
  return LowPass(std::move(music), 4200);
}

// The same chords at twice the pulse, over a bass that runs.
Wave FastMusic() {
  constexpr Seconds kStep = kEighth / 2;
  constexpr int kRun[8] = {0, 2, 1, 2, 0, 2, 1, 2};
  Wave music = Loop(Silence(std::size(kTheme) * 8 * kStep));
  Seconds at = 0s;
  for (const Bar& now : kTheme) {
    for (int step = 0; step < 8; ++step, at += kStep) {
      const bool isOnBeat = step % 2 == 0;
      music.Add(Thumb(now.chord[kRun[step]], 420ms) * (isOnBeat ? 0.24f : 0.16f), at);
      if (isOnBeat) music.Add(Thumb(now.bass, 520ms) * (step == 0 ? 0.6f : 0.4f), at);
      music.Add(isOnBeat ? Drum(A3, D3, 90ms) * 0.16f : Puff(2600, 30ms) * 0.1f, at);
      // Of the melody only what falls on the beat: the player has something else to follow.
      if (isOnBeat && now.melody[step] != __) music.Add(Bell(now.melody[step], 900ms) * 0.22f, at);
    }
  }
  return LowPass(std::move(music), 4600);
}

}  // namespace gems::sounds
