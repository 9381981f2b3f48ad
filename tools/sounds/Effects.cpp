/*
 * Composes the effects as named waves from a few instruments, noise and filters. Each group
 * function returns its own list, and Effects joins the lists in a fixed order. Within a recipe,
 * "+" sounds parts together, a factor sets their loudness and After delays them. The named notes
 * are all D, E, Fs, A or B, a pentatonic scale in which overlapping effects do not clash; a new
 * effect should keep to it.
 */
#include <algorithm>
#include <iterator>
#include <random>

#include "Instruments.h"
#include "Score.h"

namespace gems::sounds {
namespace {

// A bed of wavering, muffled noise with 26 crackles strewn over its 3 s, about nine a second.
Wave FireLoop() {
  Wave fire = LowPass(Waver(Loop(Noise(3s)), 0.4f, 4), 420) * 2;
  // The standard fixes what this generator yields for a seed, so the crackles are the same in
  // every build. The plain remainders keep it so, as the library's distributions may differ
  // between implementations.
  std::minstd_rand random(5);
  for (int crackle = 0; crackle < 26; ++crackle) {
    // From 900 to 2699. The draws stand in statements of their own because the order in which
    // arguments are evaluated is not fixed, and another order would give other crackles.
    const float hz = 900 + random() % 1800;
    const Seconds at(random() % 3000 / 1000.0f);
    // The loudness lies between 0.15 and 0.48.
    fire.Add(Puff(hz, 14ms) * (0.15f + random() % 100 / 300.0f), at);
  }
  return fire;
}

// Run takes an instrument, its notes, the time between their starts and the length of each. In
// "Fanfare" four notes start 95 ms apart, and the bells enter at 4 * 95 = 380 ms, just where a
// fifth would. The tones and the noise of "HumLoop" all last 2 s, so they come round together;
// change one length and the others must follow.
std::vector<Sound> Interface() {
  return {
      {"TickLight", Wood(A6, 70ms)},
      {"TickSoft", Wood(D6, 80ms)},
      {"ClickHard", Wood(A5, 90ms) + Puff(2400, 20ms) * 0.4f},
      {"KnockWood", Wood(D5, 180ms) + Wood(A5, 120ms) * 0.6f},
      {"Pop", Fade(Glide(A4, A5, 110ms))},
      {"Ding", Bell(A5, 700ms) + Bell(D6, 600ms) * 0.5f},
      {"Chime", Run(Bell, {D5, A5}, 90ms, 800ms)},
      {"Sparkle", Run(Bell, {D6, Fs6, A6, D7, A6}, 55ms, 450ms)},
      {"Fanfare",
       Run(Thumb, {A4, D5, Fs5, A5}, 95ms, 900ms) + After(380ms, Bell(D6, 1600ms) + Bell(Fs6, 1600ms))},
      {"ToneRising", Swell(Glide(D4, D5, 900ms), 0.7f) + Swell(Glide(A4, A5, 900ms), 0.7f) * 0.5f},
      {"Sigh", Fade(Glide(A5, Fs5, 260ms)) + After(150ms, Fade(Glide(E5, D5, 460ms)))},
      {"HumLoop", Waver(Drone(D4, 2s) * 0.6f + Drone(D5, 2s) * 0.5f + Drone(A4, 2s) * 0.4f, 0.3f, 2) +
                      Waver(BandPass(Loop(Noise(2s)), 1100, 0.8f), 0.5f, 20) * 0.8f},
  };
}

// Two frequencies in a filter make it glide: "Whoosh" opens from 500 to 1700 and "WhooshFalling"
// sinks from 1600 to 300. Parts overlap to sound like one movement: the second stroke of "Rustle"
// starts at 110 ms, while the first lasts until 160 ms. In "Splash" the second drop starts at 170
// ms, before the first ends at 190 ms.
std::vector<Sound> AirAndWater() {
  return {
      {"Whoosh", Swell(BandPass(Noise(420ms), 500, 1700, 0.7f), 0.45f)},
      {"WhooshFalling",
       Swell(BandPass(Noise(550ms), 1600, 300, 0.7f), 0.25f) + Fade(Glide(A4, D4, 500ms)) * 0.15f},
      {"Rustle", Swell(BandPass(Noise(160ms), 1800, 2600, 0.8f), 0.3f) +
                     After(110ms, Swell(BandPass(Noise(190ms), 2400, 1700, 0.8f), 0.3f))},
      {"Flick", Swell(BandPass(Noise(90ms), 1500, 3200, 0.8f), 0.6f) + After(65ms, Puff(1900, 45ms) * 0.7f)},
      {"Scratch", Waver(Swell(BandPass(Noise(450ms), 2200, 3000, 1), 0.4f), 0.7f, 5)},
      {"Splash", Fade(BandPass(Noise(650ms), 2200, 700, 1)) +
                     After(60ms, Fade(Glide(D4, A4, 130ms)) * 0.25f) +
                     After(170ms, Fade(Glide(Fs4, D5, 110ms)) * 0.2f)},
      {"Explosion", LowPass(Fade(Noise(1100ms)), 2200, 160) * 1.6f + Drum(D4, D2, 600ms)},
      {"FireLoop", FireLoop()},
  };
}

// Numbered names are variants of one sound. Pegs, arrows and bubbles keep their lengths and change
// in pitch, while the win chimes grow with 2, 3 and 5 notes: the last note starts at 80, 160 and
// 320 ms, so they end after 680, 910 and 1270 ms. "BubbleWobble3" climbs to A5, a wider step than
// the other two, because the scale has no note between Fs5 and A5.
std::vector<Sound> BoardsAndBalls() {
  return {
      {"Peg1", Thumb(A5, 160ms)},
      {"Peg2", Thumb(B5, 160ms)},
      {"Peg3", Thumb(D6, 160ms)},
      {"Peg4", Thumb(E6, 160ms)},
      {"WinChime1", Run(Bell, {D5, Fs5}, 80ms, 600ms)},
      {"WinChime2", Run(Bell, {D5, Fs5, A5}, 80ms, 750ms)},
      {"WinChime3", Run(Bell, {D5, Fs5, A5, D6, Fs6}, 80ms, 950ms)},
      {"PenaltyKick", Drum(D5, D4, 130ms) + Puff(1100, 60ms)},
      {"NetRustle", Fade(BandPass(Noise(420ms), 3000, 1100, 0.8f))},
      {"Thud", Drum(A5, D4, 200ms) + Puff(1100, 70ms)},
      {"BlockLand", Drum(D5, D4, 200ms) * 0.7f + Wood(A5, 170ms)},
      {"BlockMiss", Fade(Glide(A5, D4, 520ms))},
      {"ArrowHit1", Wood(D5, 170ms) + Puff(1300, 50ms)},
      {"ArrowHit2", Wood(E5, 170ms) + Puff(1400, 50ms)},
      {"ArrowHit3", Wood(Fs5, 170ms) + Puff(1500, 50ms)},
      {"BubblePop1", Fade(Glide(D5, D6, 90ms))},
      {"BubblePop2", Fade(Glide(E5, E6, 90ms))},
      {"BubblePop3", Fade(Glide(Fs5, Fs6, 90ms))},
      {"BubbleWobble1", Waver(Swell(Glide(D5, E5, 260ms), 0.2f), 0.7f, 3)},
      {"BubbleWobble2", Waver(Swell(Glide(E5, Fs5, 260ms), 0.2f), 0.7f, 3)},
      {"BubbleWobble3", Waver(Swell(Glide(Fs5, A5, 260ms), 0.2f), 0.7f, 3)},
  };
}

// A loop's length must include the pause after its last part, or the beat stumbles at the seam.
// "ReelRatchetLoop" has 8 clicks 60 ms apart, which makes 480 ms. "DiceLoop" is uneven on purpose
// of its times, with gaps from 60 to 125 ms, and its last knock ends exactly at 760 ms. The bells
// of "CoinLoop" outlast the 600 ms between them and ring into one another.
std::vector<Sound> WheelsReelsAndDice() {
  return {
      {"WheelClick", Wood(Fs5, 60ms) + Puff(2000, 12ms) * 0.4f},
      {"ReelSpin", Run(Wood, {D5, E5, Fs5, A5, B5, A5, Fs5, E5, D5}, 75ms, 110ms) +
                       Swell(BandPass(Noise(750ms), 700, 1200, 0.6f)) * 0.4f},
      {"ReelStop", Wood(D5, 140ms) + Bell(A5, 400ms) * 0.5f},
      {"ReelRatchetLoop", Loop(480ms, {{0ms, Wood(Fs5, 50ms)},
                                       {60ms, Wood(E5, 50ms) * 0.7f},
                                       {120ms, Wood(Fs5, 50ms) * 0.9f},
                                       {180ms, Wood(E5, 50ms) * 0.6f},
                                       {240ms, Wood(Fs5, 50ms)},
                                       {300ms, Wood(D5, 50ms) * 0.7f},
                                       {360ms, Wood(Fs5, 50ms) * 0.8f},
                                       {420ms, Wood(E5, 50ms) * 0.7f}})},
      {"DiceLoop", Loop(760ms, {{0ms, Wood(D5, 90ms)},
                                {85ms, Wood(A4, 90ms) * 0.7f},
                                {200ms, Wood(Fs5, 80ms) * 0.8f},
                                {265ms, Wood(D5, 90ms) * 0.5f},
                                {390ms, Wood(B4, 90ms) * 0.9f},
                                {500ms, Wood(E5, 80ms) * 0.6f},
                                {560ms, Wood(A4, 90ms) * 0.8f},
                                {680ms, Wood(Fs5, 80ms) * 0.5f}})},
      {"CoinSpin", Waver(Metal(A5, 2080ms), 0.6f, 23) + After(60ms, Metal(D6, 1750ms) * 0.3f)},
      {"CoinLoop", Loop(2400ms, {{0ms, Bell(D6, 1500ms)},
                                 {600ms, Bell(A5, 1500ms) * 0.7f},
                                 {1200ms, Bell(Fs6, 1300ms) * 0.6f},
                                 {1800ms, Bell(B5, 1400ms) * 0.7f}})},
  };
}

// A function of its own because Tables needs the wave twice, as it is and prepared for a lower
// pitch.
Wave ResultWin() { return Run(Thumb, {D5, Fs5, A5}, 85ms, 700ms); }
// The bells double the falling notes an octave higher at half the loudness; both runs need the
// same 130 ms between notes to stay together.
Wave ResultLose() { return Run(Thumb, {A4, Fs4}, 130ms, 500ms) + Run(Bell, {A5, Fs5}, 130ms, 400ms) * 0.5f; }

std::vector<Sound> Tables() {
  // The betting tables play these at pitch 0.9, and there they are in tune.
  constexpr float kLow = 0.9f;
  // At pitch 0.9 a tone of 440 Hz would sound at 396 Hz, so it has to be stored at 440 / 0.9,
  // about 489 Hz. The "Low" waves are therefore out of tune at normal pitch, and kLow must change
  // together with the pitch the tables use.
  return {
      {"ChipPlaceLow", ForPitch(Metal(A5, 90ms) * 0.5f + After(35ms, Wood(D6, 90ms)), kLow)},
      {"ResultWinLow", ForPitch(ResultWin(), kLow)},
      {"ResultLoseLow", ForPitch(ResultLose(), kLow)},
      {"ResultWin", ResultWin()},
      {"ResultLose", ResultLose()},
      {"ResultPush", Run(Thumb, {A4, A4}, 120ms, 400ms) + Run(Bell, {A5, A5}, 120ms, 300ms) * 0.5f},
      {"ResultBlackjack", Run(Bell, {D5, Fs5, A5, D6}, 75ms, 900ms) + Thumb(D4, 900ms) * 0.6f},
  };
}

// A Glide between equal notes holds its tone, as in both blasts of "CarHonk", which have 40 ms of
// silence between them. "FootstepsLoop" is four steps of 150 ms. "GallopLoop" is two groups of
// three beats, the second starting at 420 ms, half of the 840 ms. Noise and drone in one loop
// share their length, so that they meet the seam together.
std::vector<Sound> RoadsRacesAndFlights() {
  return {
      {"Hop", Fade(Glide(Fs5, D6, 130ms))},
      {"CarHonk", Swell(Glide(Fs5, Fs5, 170ms) + Glide(A5, A5, 170ms), 0.15f) +
                      After(210ms, Swell(Glide(Fs5, Fs5, 240ms) + Glide(A5, A5, 240ms), 0.15f))},
      {"FootstepsLoop", Loop(600ms, {{0ms, Drum(A4, D4, 80ms)},
                                     {150ms, Drum(Fs4, B3, 80ms) * 0.8f},
                                     {300ms, Drum(A4, D4, 80ms) * 0.9f},
                                     {450ms, Drum(Fs4, B3, 80ms) * 0.8f}})},
      {"GallopLoop", Loop(840ms, {{0ms, Drum(D5, D4, 90ms)},
                                  {110ms, Drum(B4, B3, 90ms) * 0.7f},
                                  {220ms, Drum(A4, A3, 110ms) * 0.9f},
                                  {420ms, Drum(D5, D4, 90ms) * 0.9f},
                                  {530ms, Drum(B4, B3, 90ms) * 0.7f},
                                  {640ms, Drum(A4, A3, 110ms)}})},
      {"RollingLoop",
       Waver(LowPass(Loop(Noise(1200ms)), 600), 0.7f, 6) * 2 + Waver(Drone(D4, 1200ms), 0.9f, 6) * 0.15f},
      {"RocketLoop",
       Waver(LowPass(Loop(Noise(2s)), 900), 0.35f, 5) * 2 + Waver(Drone(D4, 2s), 0.4f, 3) * 0.2f},
      {"BalloonLoop",
       Waver(BandPass(Loop(Noise(1600ms)), 1100, 0.7f), 0.85f, 4) + Waver(Drone(A4, 1600ms), 1, 4) * 0.06f},
      {"BalloonBurst", Puff(1400, 90ms) * 1.5f + Drum(A5, D4, 160ms)},
      {"RaceLight", Swell(Glide(A4, A4, 280ms), 0.1f)},
      {"PhotoShutter",
       Puff(2600, 35ms) + After(85ms, Puff(1700, 60ms)) + After(110ms, Bell(A6, 500ms) * 0.2f)},
      {"AnvilHit", Metal(D5, 700ms) + Puff(2600, 25ms) * 0.5f + Drum(D4, A2, 130ms) * 0.6f},
      {"BladeDone", Run(Metal, {A5, D6}, 100ms, 900ms)},
      {"BladeBreak",
       Metal(E5, 180ms) + After(90ms, Metal(B4, 160ms) * 0.7f) + After(190ms, Wood(Fs4, 200ms) * 0.8f)},
  };
}

// Speech and laughter are built from short syllables with small pauses. Those of "Giggle" last 110
// ms and start 125 ms apart, which leaves 15 ms between them. In "HostTalk1" each syllable starts
// on the vowel the one before ended on, so moving one means matching its neighbours.
std::vector<Sound> Characters() {
  return {
      {"CupClose", Drum(A4, D4, 110ms) + Wood(D5, 90ms) * 0.5f},
      {"Giggle", Voice({B5, A5}, 110ms, kEh, kEe) + After(125ms, Voice({A5, Fs5}, 110ms, kEh, kEe)) +
                     After(250ms, Voice({B5, A5}, 110ms, kEh, kEe)) +
                     After(375ms, Voice({Fs5, D5}, 180ms, kEh, kEe))},
      {"Cheer", Voice({D5, A5, A5, Fs5}, 480ms, kEe, kAh) +
                    After(120ms, Voice({Fs5, D6, D6}, 420ms, kEe, kAh) * 0.5f)},
      {"Cluck1", Voice({D5, A4}, 90ms, kOh, kAh)},
      {"Cluck2", Voice({E5, A4}, 80ms, kOh, kAh) + After(130ms, Voice({E5, B4}, 90ms, kOh, kAh))},
      {"Cluck3", Voice({D5, Fs5, D5}, 200ms, kOh, kEh)},
      {"Squawk", Voice({A5, B5, Fs5, D5}, 380ms, kEh, kAh)},
      {"HostTalk1", Voice({D4, E4}, 130ms, kEh, kOh) + After(140ms, Voice({Fs4, A4}, 170ms, kOh, kAh)) +
                        After(330ms, Voice({Fs4, Fs4}, 130ms, kAh, kEe)) +
                        After(470ms, Voice({E4, D4}, 240ms, kEe, kOh))},
      {"HostTalk2", Voice({A4, B4}, 140ms, kAh, kEh) + After(160ms, Voice({A4, Fs4}, 130ms, kEe, kOo)) +
                        After(320ms, Voice({B4, D5, E5}, 280ms, kOh, kEe))},
  };
}

}  // namespace

// A new group must have the same signature as the others, since the list in the loop holds plain
// function pointers of one type, and it is heard of only if it is named there.
std::vector<Sound> Effects() {
  std::vector<Sound> all;
  for (auto group :
       {Interface, AirAndWater, BoardsAndBalls, WheelsReelsAndDice, Tables, RoadsRacesAndFlights, Characters})
    std::ranges::move(group(), std::back_inserter(all));
  return all;
}

}  // namespace gems::sounds
