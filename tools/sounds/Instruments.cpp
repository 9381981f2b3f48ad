/*
 * Builds the voices from which sounds are put together, each returned as a new Wave. Struck adds
 * up sines that die away at their own rates, and the struck instruments differ only in their
 * partials and attack. Sung works sample by sample along a moving pitch, which gives Glide, Drum
 * and Voice their slides. Nothing here limits the level: a sum of partials can go beyond 1.
 */
#include "Instruments.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <vector>

#include "platform/base/Math.h"

namespace gems::sounds {
namespace {

// Twelve steps double the frequency and 69 is 440 Hz, so 57 gives 220 Hz. Fractions work too,
// which the detuning in Pad and the slides in Sung rely on.
float Hz(float note) { return 440 * std::exp2((note - 69) / 12); }

struct Partial {
  float ratio;  // to the pitch of the note
  float level;
  float ring;  // share of the note's own
};

// A sine as a turning wheel: far cheaper than a call of sin for each sample. It shrinks by `fade` every
// sample.
void AddSine(Wave& wave, float hz, float level, double startAngle, double fade = 1) {
  const std::complex<double> step = std::polar(fade, 2 * std::numbers::pi * hz / kSampleRate);
  std::complex<double> wheel = std::polar<double>(level, startAngle);
  for (float& sample : wave.samples) {
    sample += static_cast<float>(wheel.imag());
    // Both new parts need both old ones, so they are assigned together.
    wheel = {wheel.real() * step.real() - wheel.imag() * step.imag(),
             wheel.real() * step.imag() + wheel.imag() * step.real()};
  }
}

Wave Struck(Note note, Seconds ring, Seconds attack, std::initializer_list<Partial> partials) {
  Wave wave = Silence(ring);
  for (const Partial& partial : partials) {
    // Once its own ring is over, a partial is down to exp(-6.9), about a thousandth: with a ring
    // of 1 s and a share of 0.35, that is after 0.35 s.
    const double fade = std::exp(-6.9 / (ring.count() * partial.ring * kSampleRate));
    AddSine(wave, Hz(note) * partial.ratio, partial.level, 0, fade);
  }
  // The short rise from 0 avoids a click. It is capped at the wave's length, so that a tiny ring
  // is not overrun.
  const size_t rise = std::min(static_cast<size_t>(attack.count() * kSampleRate), wave.samples.size());
  for (size_t i = 0; i < rise; ++i) wave.samples[i] *= 0.5f - 0.5f * std::cos(kPi * i / rise);
  return wave;
}

// Calls tone(phase, progress) along a pitch that moves evenly through the notes; phase counts whole waves.
template <typename Tone>
Wave Sung(const std::vector<float>& notes, Seconds length, Tone tone) {
  Wave wave = Silence(length);
  const size_t count = wave.samples.size();
  double phase = 0;
  for (size_t i = 0; i < count; ++i) {
    const float progress = float(i) / count;
    // There must be at least two notes, or size() - 2 wraps around. With three notes, progress
    // 0.75 gives 1.5, halfway between the second and the third.
    const float at = progress * (notes.size() - 1);
    const size_t left = std::min(static_cast<size_t>(at), notes.size() - 2);
    const float note = Lerp(notes[left], notes[left + 1], at - left);
    wave.samples[i] = tone(phase, progress, Hz(note));
    // Adding up the phase keeps the wave unbroken while the pitch moves.
    phase += Hz(note) / kSampleRate;
  }
  return wave;
}

// Whole waves are taken off while the phase is still a double, so late samples lose no precision
// as floats.
float Sine(double phase) { return std::sin(2 * kPi * static_cast<float>(phase - std::floor(phase))); }

// A little of the octave keeps low notes audible on a phone's speaker.
float WarmSine(double phase) { return Sine(phase) + 0.25f * Sine(2 * phase) + 0.08f * Sine(3 * phase); }

}  // namespace

Wave Wood(Note note, Seconds ring) {
  return Struck(note, ring, 2ms, {{1, 1, 1}, {3.93f, 0.22f, 0.35f}, {9.2f, 0.05f, 0.12f}});
}

Wave Thumb(Note note, Seconds ring) {
  return Struck(note, ring, 4ms, {{1, 1, 1}, {2, 0.22f, 0.5f}, {3, 0.06f, 0.3f}, {5.8f, 0.07f, 0.08f}});
}

Wave Bell(Note note, Seconds ring) {
  return Struck(
      note, ring, 4ms,
      {{1, 1, 1}, {2.002f, 0.3f, 0.6f}, {3.01f, 0.14f, 0.4f}, {4.17f, 0.08f, 0.22f}, {5.43f, 0.04f, 0.12f}});
}

Wave Metal(Note note, Seconds ring) {
  return Struck(
      note, ring, 2ms,
      {{1, 1, 1}, {1.51f, 0.35f, 0.7f}, {2.76f, 0.5f, 0.5f}, {5.4f, 0.22f, 0.25f}, {8.93f, 0.08f, 0.1f}});
}

Wave Run(Instrument instrument, std::initializer_list<Note> notes, Seconds step, Seconds ring) {
  Wave run;
  Seconds at = 0s;
  // Notes overlap when `ring` is longer than `step`: three notes with a step of 0.1 s and a ring
  // of 0.5 s last 0.7 s.
  for (Note note : notes) {
    run.Add(instrument(note, ring), at);
    at += step;
  }
  return run;
}

Wave Pad(Note note, Seconds length) {
  Wave pad = Silence(length);
  // Three slightly detuned copies beat against each other, for A4 at up to about 2.8 Hz. The
  // different start angles keep them from starting in step.
  for (float detune : {-0.06f, 0.0f, 0.05f}) {
    for (int harmonic = 1; harmonic <= 4; ++harmonic)
      AddSine(pad, Hz(float(note) + detune) * harmonic, 0.33f / (harmonic * harmonic), detune * 40);
  }
  return Swell(std::move(pad), 0.35f);
}

Wave Glide(Note from, Note to, Seconds length) {
  return Sung({float(from), float(to)}, length, [](double phase, float, float) { return WarmSine(phase); });
}

Wave Drone(Note note, Seconds length) {
  // A2 is 110 Hz; over 2.01 s that is 221.1 waves, rounded to 221, so the last sample leads into
  // the first.
  const float waves = std::round(Hz(note) * length.count());
  Wave wave = Loop(Silence(length));
  const size_t count = wave.samples.size();
  for (size_t i = 0; i < count; ++i) wave.samples[i] = WarmSine(double(waves) * i / count);
  return wave;
}

Wave Drum(Note from, Note to, Seconds ring) {
  // Most of the drop happens in the first fifth, where the ear takes it for the stroke.
  const float drop = float(from - to);
  const float low = float(to);
  // Six notes make five equal spans: the pitch has lost 85% of the drop after the first, 95% after
  // the second, and rests from the third on.
  return Fade(Sung({low + drop, low + drop * 0.15f, low + drop * 0.05f, low, low, low}, ring,
                   [](double phase, float, float) { return WarmSine(phase); }));
}

Wave Puff(float hz, Seconds ring) { return Fade(BandPass(Noise(ring), hz, 0.9f)) * 2; }

Wave Voice(std::initializer_list<Note> melody, Seconds length, Vowel from, Vowel to) {
  const auto resonance = [](float hz, float center, float width) {
    // The resonance is 1 at its center and falls to a half one `width` away.
    const float away = (hz - center) / width;
    return 1 / (1 + away * away);
  };
  const std::vector<float> notes(melody.begin(), melody.end());
  Wave voice = Sung(notes, length, [&](double phase, float progress, float hz) {
    const float first = Lerp(from.first, to.first, progress);
    const float second = Lerp(from.second, to.second, progress);
    float sum = 0;
    // All harmonics share one phase and stay locked together. At 220 Hz there are 22 of them; the
    // constant 0.08 keeps those far from a resonance from vanishing.
    for (int harmonic = 1; harmonic * hz < 5000; ++harmonic) {
      const float at = harmonic * hz;
      const float level =
          resonance(at, first, 130) + 0.5f * resonance(at, second, 180) + 0.15f * resonance(at, 3400, 300);
      sum += (0.08f + level) / harmonic * Sine(phase * harmonic);
    }
    return sum;
  });
  return Swell(std::move(voice), 0.25f);
}

}  // namespace gems::sounds
