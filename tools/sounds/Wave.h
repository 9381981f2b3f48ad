#pragma once

#include <initializer_list>
#include <vector>

#include "platform/base/Time.h"

namespace gems::sounds {

constexpr int kSampleRate = 44100;

// A sound in the making. A looping one has no end: what rings past its last sample is heard at its first,
// in everything that is done to it.
struct Wave {
  std::vector<float> samples;
  bool loops = false;

  void Add(const Wave& other, Seconds at = 0s);
};

Wave Silence(Seconds length);
Wave Noise(Seconds length);
Wave Loop(Wave wave);
// A loop in which each part starts at its time.
struct Beat {
  Seconds at;
  Wave wave;
};
Wave Loop(Seconds length, std::initializer_list<Beat> beats);

Wave operator+(Wave wave, const Wave& other);
Wave operator*(Wave wave, float level);
Wave After(Seconds pause, const Wave& wave);
// Sounds as the given one when it is played at that pitch.
Wave ForPitch(const Wave& wave, float pitch);

// Filters; with two frequencies the filter moves from the first to the second.
Wave LowPass(Wave wave, float hz);
Wave LowPass(Wave wave, float fromHz, float toHz);
Wave HighPass(Wave wave, float hz);
Wave BandPass(Wave wave, float hz, float width);
Wave BandPass(Wave wave, float fromHz, float toHz, float width);

// Struck: starts at once and dies away over the whole length.
Wave Fade(Wave wave);
// Blown: rises until `peakAt` (0 to 1 of the length), then falls.
Wave Swell(Wave wave, float peakAt = 0.4f);
// Begins softer by `depth`, swells and sinks again, `times` times over the length, so that a loop stays a
// loop.
Wave Waver(Wave wave, float depth, int times);

// What every sound gets last: the same small room, nothing shrill, no DC, silence at both ends, one loudness.
Wave Master(Wave wave);

}  // namespace gems::sounds
