#pragma once

#include "platform/sound/Audio.h"
#include "platform/sound/Haptics.h"

namespace gems {

// What is heard and felt in more than one place of the app. A game's own sounds are played as clips.
enum class Feedback {
  ButtonClickLight,
  ButtonClickSoft,
  ButtonClickRigid,
  PegCollision,
  BonusReveal,
  BonusIdle,
  BonusVanish,
  BonusCollect,
  ShepardAccelerate,
  BackgroundMusic,
  Tooltip,
  BombExplosion,
  GemReveal,
  Shuffle,
  BallKick,
  BallCatch,
  Success,
  Fail,
  FishingRodReeling,
  FishingWaterSplash,
  FishingThrowRod,
};

// In what a feedback differs this time from how it is usually played.
struct Variation {
  float volume = 0;  // 0: the usual one
  float pitch = 1;
  bool loop = false;
};

// Plays sounds and moves the phone, as far as the player wants either.
//
//   FeedbackManager::Provider().Feed(Feedback::GemReveal);
//   FeedbackManager::Provider().Feed(popSound, {.volume = 0.5f});
//
// What plays once is heard at the square of its volume, what loops at its volume.
class IFeedbackProvider {
 public:
  virtual ~IFeedbackProvider() = default;

  virtual IFeedbackProvider& Feed(Feedback feedback, Variation variation = {}) = 0;
  virtual IFeedbackProvider& Feed(const AudioClip* clip, Playback how = {}) = 0;
  virtual IFeedbackProvider& Feed(HapticPreset preset) = 0;
  // The common piece, or another one in its place. It goes on until the next call, also when the player turns the
  // sound off and on. Harmless while it plays.
  virtual IFeedbackProvider& FeedBackgroundMusic(const AudioClip* piece = nullptr) = 0;

  // Ends loops; what plays once is short, and ends by itself.
  virtual IFeedbackProvider& Stop(Feedback feedback) = 0;
  virtual IFeedbackProvider& Stop(const AudioClip* clip) = 0;
  virtual IFeedbackProvider& StopAll() = 0;
};

}  // namespace gems
