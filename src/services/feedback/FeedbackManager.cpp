#include "services/feedback/FeedbackManager.h"

#include <algorithm>

#include "foundation/events/EconomyEvents.h"
#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Theme.h"

namespace gems {
namespace {

// The same clip several times at once would only overdrive the speaker: it is heard once, as loud as the loudest.
bool JoinsRunning(const AudioClip& clip, float volume) {
  constexpr Seconds kAtOnce = 30ms;
  for (const Audio::Sound& sound : Audio::Get().sounds()) {
    if (sound.clip != &clip || sound.how.loop || sound.position >= kAtOnce) continue;
    Audio::Get().SetVolume(sound.id, std::max(sound.how.volume, volume));
    return true;
  }
  return false;
}

}  // namespace

// --- Playing

IFeedbackProvider& FeedbackManager::Feed(Feedback feedback, Variation variation) {
  const CompositeFeedback* found = Find(feedback);
  if (!found) return *this;
  const float volume = variation.volume > 0 ? variation.volume : found->volume;
  if (found->audio) Feed(found->audio, {.volume = volume, .pitch = variation.pitch, .loop = variation.loop});
  if (found->preset) Feed(*found->preset);
  if (found->hapticClip && Account().Vibration()) Engine::Get().haptics.Play(*found->hapticClip);
  return *this;
}

IFeedbackProvider& FeedbackManager::Feed(const AudioClip* clip, Playback how) {
  if (!Account().Sound()) return *this;
  if (!clip) {
    LogWarning("Attempted to play a null audio clip");
    return *this;
  }
  if (!how.loop) {
    how.volume *= how.volume;
    if (JoinsRunning(*clip, how.volume)) return *this;
  }
  Audio::Get().Play(*clip, how);
  return *this;
}

IFeedbackProvider& FeedbackManager::Feed(HapticPreset preset) {
  if (Account().Vibration()) Engine::Get().haptics.Play(preset);
  return *this;
}

IFeedbackProvider& FeedbackManager::FeedBackgroundMusic(const AudioClip* piece) {
  const CompositeFeedback* common = Find(Feedback::BackgroundMusic);
  if (!common) return *this;
  if (!piece) piece = common->audio;
  if (_music != piece) Stop(_music);
  _music = piece;
  const bool plays = std::ranges::any_of(Audio::Get().sounds(), [piece](const Audio::Sound& sound) {
    return sound.clip == piece && sound.how.loop;
  });
  return plays ? *this : Feed(piece, {.volume = common->volume, .loop = true});
}

// --- Stopping

IFeedbackProvider& FeedbackManager::Stop(Feedback feedback) {
  const CompositeFeedback* found = Find(feedback);
  if (!found) {
    LogWarning("No feedback found to stop for {}", static_cast<int>(feedback));
    return *this;
  }
  Stop(found->audio);
  if (found->preset || found->hapticClip) Engine::Get().haptics.Stop();
  return *this;
}

IFeedbackProvider& FeedbackManager::Stop(const AudioClip* clip) {
  for (const Audio::Sound& sound : std::vector(Audio::Get().sounds())) {
    if (sound.clip == clip && sound.how.loop) Audio::Get().Stop(sound.id);
  }
  return *this;
}

IFeedbackProvider& FeedbackManager::StopAll() {
  Audio::Get().StopAll();
  Engine::Get().haptics.Stop();
  return *this;
}

// --- Coming and going

void FeedbackManager::OnCreate() {
  ServiceManager::Register<IFeedbackProvider>(*this);
  Theme::Get().onPressed.Add(*this, &FeedbackManager::OnPressed);
}

void FeedbackManager::OnEnable() { Subscribe(&FeedbackManager::OnPlayerDataRequested); }
void FeedbackManager::OnDestroy() { ServiceManager::Unregister<IFeedbackProvider>(); }

// The profile has the new value already.
void FeedbackManager::OnPlayerDataRequested(const PlayerDataUpdateRequestEvent& request) {
  if (request.Key != PlayerDataKeys::SoundSetting) return;
  Account().Sound() ? FeedBackgroundMusic(_music) : StopAll();
}

const CompositeFeedback* FeedbackManager::Find(Feedback feedback) const {
  const auto found = std::ranges::find(feedbacks, feedback, &CompositeFeedback::feedback);
  return found != feedbacks.end() ? &*found : nullptr;
}

// --- The template

void BuildFeedbackManager(Node& node) {
  const auto sound = [](std::string_view name) { return Audio::Get().Clip(name); };
  using enum HapticPreset;
  node.Add<FeedbackManager>().feedbacks = {
      {Feedback::ButtonClickLight, sound("TickLight"), 0.7f, LightImpact},
      {Feedback::ButtonClickSoft, sound("TickSoft"), 0.6f, SoftImpact},
      {Feedback::ButtonClickRigid, sound("ClickHard"), 0.7f, RigidImpact},
      {Feedback::PegCollision, sound("KnockWood"), 0.6f},
      {Feedback::BonusReveal, sound("Sparkle"), 0.7f, Selection},
      {Feedback::BonusIdle, sound("HumLoop"), 0.4f},
      {Feedback::BonusVanish, sound("WhooshFalling"), 0.6f},
      {Feedback::BonusCollect, sound("Chime"), 0.8f, Success},
      {Feedback::ShepardAccelerate, sound("ToneRising"), 0.6f},
      {Feedback::BackgroundMusic, sound("MusicLoop"), 0.35f},
      {Feedback::Tooltip, sound("Pop"), 0.7f},
      {Feedback::BombExplosion, sound("Explosion"), 0.7f, HeavyImpact},
      {Feedback::GemReveal, sound("Ding"), 0.8f, LightImpact},
      {Feedback::Shuffle, sound("Rustle"), 0.8f},
      {Feedback::BallKick, sound("Flick"), 0.8f, MediumImpact},
      {Feedback::BallCatch, sound("Thud"), 0.8f, MediumImpact},
      {Feedback::Success, sound("Fanfare"), 1, Success},
      {Feedback::Fail, sound("Sigh"), 0.6f, Failure},
      {Feedback::FishingRodReeling, sound("ReelRatchetLoop"), 0.5f},
      {Feedback::FishingWaterSplash, sound("Splash"), 0.8f},
      {Feedback::FishingThrowRod, sound("Whoosh"), 0.8f},
  };
}

}  // namespace gems
