/*
 * Makes, mixes, filters and shapes waves, and gives them their final loudness. Most functions take
 * a wave by value and return the changed one, so calls can be nested. The `loops` flag decides
 * what happens at the end: Add wraps around instead of growing, and Through lets a filter settle
 * first. Master comes last, because its level is measured on the finished samples.
 */
#include "Wave.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <random>

#include "platform/base/Math.h"

namespace gems::sounds {
namespace {

constexpr Seconds kAttack = 2ms;

// Rounds to the nearest sample, so 2 ms become 88. The length must not be negative.
size_t Samples(Seconds length) { return static_cast<size_t>(std::lround(length.count() * kSampleRate)); }

// Calls filter(sample, progress) for each sample. For a loop it first runs until the filter has forgotten
// that there was a beginning.
template <typename Filter>
Wave Through(Wave wave, Filter filter) {
  const size_t count = wave.samples.size();
  if (wave.loops) {
    // The rounds add up to more than one second, their results are thrown away and only the
    // filter's state stays: a loop of 30000 samples is run twice. The loop must not be empty, as
    // its count is a divisor.
    const size_t rounds = 1 + kSampleRate / count;
    for (size_t i = 0; i < rounds * count; ++i) filter(wave.samples[i % count], float(i % count) / count);
  }
  for (size_t i = 0; i < count; ++i) wave.samples[i] = filter(wave.samples[i], float(i) / count);
  return wave;
}

// A state-variable filter; it stays stable while its frequency moves.
class Filter {
 public:
  struct Output {
    float low, band, high;
  };

  Output operator()(float in, float hz, float width) {
    const float g = std::tan(kPi * hz / kSampleRate);
    // Solves for the new `high` directly, although `band` and `low` below depend on it in turn.
    // `hz` has to stay below half the sample rate, where the tangent runs away.
    const float high = (in - (width + g) * _band - _low) / (1 + g * (g + width));
    const float band = _band + g * high;
    const float low = _low + g * band;
    _band = band + g * high;
    _low = low + g * band;
    // Scaled by `width`, the band passes its center frequency at level 1 however narrow it is.
    return {low, band * width, high};
  }

 private:
  float _band = 0, _low = 0;
};

constexpr float kFlat = 1.414f;  // the width at which a low or high pass has no bump

// Moves by equal ratios, as the ear hears pitch: halfway from 400 to 1600 Hz is 800. Both ends
// must be above zero.
float Between(float fromHz, float toHz, float progress) { return fromHz * std::pow(toHz / fromHz, progress); }

// Four echoes of different length feed themselves, each a little duller on every round.
class Room {
 public:
  float operator()(float in) {
    float sum = 0;
    for (Echo& echo : _echoes) {
      float& heard = echo.line[echo.at];
      // `heard` refers to the slot that is overwritten below, so the old echo has to be read
      // first.
      sum += heard;
      echo.dull += 0.45f * (heard - echo.dull);
      // A factor below 1 makes the echoes die out instead of building up.
      heard = in + 0.62f * echo.dull;
      echo.at = (echo.at + 1) % echo.line.size();
    }
    return sum / 4;
  }

 private:
  struct Echo {
    explicit Echo(size_t length) : line(length) {}
    std::vector<float> line;
    size_t at = 0;
    float dull = 0;
  };
  // The lengths, about 16 to 34 ms, share no common factor, so the echoes seldom fall together.
  std::array<Echo, 4> _echoes{Echo(709), Echo(967), Echo(1213), Echo(1511)};
};

// The loudest tenth of a second as an ear hears it on a phone: hardly any bass, the range of speech
// strongest.
float Loudness(const Wave& wave) {
  Filter bass, bright;
  const Wave heard = Through(wave, [&](float in, float) {
    const float audible = bass(in, 350, kFlat).high;
    return audible + 0.6f * bright(audible, 1500, kFlat).high;
  });
  const size_t window = Samples(100ms);
  double energy = 0, loudest = 0;
  for (size_t i = 0; i < heard.samples.size(); ++i) {
    energy += heard.samples[i] * heard.samples[i];
    // Drops the sample that leaves the window, so `energy` covers the last 4410 samples without
    // summing them anew.
    if (i >= window) energy -= heard.samples[i - window] * heard.samples[i - window];
    loudest = std::max(loudest, energy);
  }
  // A sound shorter than the window is still divided by the whole window and so counts as quieter.
  return static_cast<float>(std::sqrt(loudest / window));
}

float Peak(const Wave& wave) {
  float peak = 0;
  for (float sample : wave.samples) peak = std::max(peak, std::abs(sample));
  return peak;
}

// A loop can begin anywhere, so it begins where its wave crosses zero.
void BeginAtZero(Wave& loop) {
  if (std::abs(loop.samples.front()) < 0.01f) return;
  const auto crossing =
      std::ranges::adjacent_find(loop.samples, [](float a, float b) { return a <= 0 && b > 0; });
  // The sample at or below zero comes first and the rise follows. Without such a pair the loop
  // stays as it is.
  if (crossing != loop.samples.end()) std::ranges::rotate(loop.samples, crossing);
}

void TrimAndSoftenEnds(Wave& wave) {
  // Relative to the peak, so quiet sounds are not cut sooner than loud ones. Trimming comes before
  // the fades, which would otherwise be spent on the silent tail.
  const float inaudible = Peak(wave) * 0.004f;
  while (!wave.samples.empty() && std::abs(wave.samples.back()) < inaudible) wave.samples.pop_back();
  const size_t in = Samples(1ms), out = Samples(15ms);
  const size_t count = wave.samples.size();
  for (size_t i = 0; i < std::min(in, count); ++i) wave.samples[i] *= float(i) / in;
  for (size_t i = 0; i < std::min(out, count); ++i) wave.samples[count - 1 - i] *= float(i) / out;
}

}  // namespace

void Wave::Add(const Wave& other, Seconds at) {
  const size_t start = Samples(at);
  // Only a wave that doesn't loop grows. In a loop of 10 samples, a sound of 4 added at 8 lands on
  // 8, 9, 0 and 1.
  if (!loops) samples.resize(std::max(samples.size(), start + other.samples.size()));
  for (size_t i = 0; i < other.samples.size(); ++i) samples[(start + i) % samples.size()] += other.samples[i];
}

Wave Silence(Seconds length) { return {std::vector<float>(Samples(length))}; }

Wave Noise(Seconds length) {
  Wave wave = Silence(length);
  // The generator starts from its default seed, so each call gives the same samples and two noises
  // added together are in step.
  std::minstd_rand random;
  for (float& sample : wave.samples) sample = float(random()) * 2 / float(random.max()) - 1;
  return wave;
}

Wave Loop(Wave wave) {
  wave.loops = true;
  return wave;
}

Wave Loop(Seconds length, std::initializer_list<Beat> beats) {
  // It has to loop before the beats are added, or a late beat would lengthen it instead of
  // wrapping.
  Wave loop = Loop(Silence(length));
  for (const Beat& beat : beats) loop.Add(beat.wave, beat.at);
  return loop;
}

// The left wave decides whether the sum loops.
Wave operator+(Wave wave, const Wave& other) {
  wave.Add(other);
  return wave;
}

Wave operator*(Wave wave, float level) {
  for (float& sample : wave.samples) sample *= level;
  return wave;
}

Wave ForPitch(const Wave& wave, float pitch) {
  Wave faster;
  // At pitch 2 it steps by half a sample, which gives about twice as many samples, and playing
  // them twice as fast restores the original. `pitch` must be above zero. The result doesn't loop,
  // even if the given wave does.
  for (float at = 0; at + 1 < static_cast<float>(wave.samples.size()); at += 1 / pitch) {
    const auto before = static_cast<size_t>(at);
    faster.samples.push_back(std::lerp(wave.samples[before], wave.samples[before + 1], at - std::floor(at)));
  }
  return faster;
}

Wave After(Seconds pause, const Wave& wave) {
  Wave later;
  later.Add(wave, pause);
  return later;
}

Wave LowPass(Wave wave, float hz) { return LowPass(std::move(wave), hz, hz); }

Wave LowPass(Wave wave, float fromHz, float toHz) {
  return Through(std::move(wave), [=, filter = Filter()](float in, float progress) mutable {
    return filter(in, Between(fromHz, toHz, progress), kFlat).low;
  });
}

Wave HighPass(Wave wave, float hz) {
  return Through(std::move(wave),
                 [=, filter = Filter()](float in, float) mutable { return filter(in, hz, kFlat).high; });
}

Wave BandPass(Wave wave, float hz, float width) { return BandPass(std::move(wave), hz, hz, width); }

Wave BandPass(Wave wave, float fromHz, float toHz, float width) {
  return Through(std::move(wave), [=, filter = Filter()](float in, float progress) mutable {
    return filter(in, Between(fromHz, toHz, progress), width).band;
  });
}

Wave Fade(Wave wave) {
  const size_t count = wave.samples.size(), attack = Samples(kAttack);
  for (size_t i = 0; i < count; ++i)
    wave.samples[i] *= std::min(1.0f, float(i) / attack) * std::exp(-6.9f * i / count);
  return wave;
}

Wave Swell(Wave wave, float peakAt) {
  const size_t count = wave.samples.size();
  for (size_t i = 0; i < count; ++i) {
    const float progress = float(i) / count;
    const float height = progress < peakAt ? progress / peakAt : (1 - progress) / (1 - peakAt);
    // Rounds off the straight ramps, so there is no kink at the ends or the peak: a height of 0.25
    // becomes about 0.16, while 0.5 stays.
    wave.samples[i] *= height * height * (3 - 2 * height);
  }
  return wave;
}

Wave Waver(Wave wave, float depth, int times) {
  const size_t count = wave.samples.size();
  for (size_t i = 0; i < count; ++i)
    wave.samples[i] *= 1 - depth * 0.5f * (1 + std::cos(2 * kPi * times * i / count));
  return wave;
}

Wave Master(Wave wave) {
  constexpr float kRoomShare = 0.16f, kLoudness = 0.11f, kHighestPeak = 0.85f;
  // Leaves time for the room to ring out. A loop needs none, as its echoes run on into its
  // beginning.
  if (!wave.loops) wave.Add(Silence(250ms), Seconds(float(wave.samples.size()) / kSampleRate));
  wave = Through(std::move(wave),
                 [room = Room()](float in, float) mutable { return in + kRoomShare * room(in); });
  wave = LowPass(HighPass(std::move(wave), 35), 8000);
  if (wave.loops)
    BeginAtZero(wave);
  else
    TrimAndSoftenEnds(wave);
  // The smaller gain wins: loudness 0.05 and peak 0.5 allow 2.2 and 1.7, so 1.7 is used and the
  // peak ends at 0.85.
  const float level = std::min(kLoudness / Loudness(wave), kHighestPeak / Peak(wave));
  return std::move(wave) * level;
}

}  // namespace gems::sounds
