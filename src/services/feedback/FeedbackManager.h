#pragma once

#include <optional>
#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "ui/feedback/IFeedbackProvider.h"

namespace gems {

struct PlayerDataUpdateRequestEvent;

// How one feedback sounds, feels, or both.
struct CompositeFeedback {
  gems::Feedback feedback;
  const AudioClip* audio = nullptr;
  float volume = 1;
  std::optional<HapticPreset> preset;
  std::optional<HapticClip> hapticClip;
};

// One per scene. The player's switches for sound and vibration apply from the next feedback on; that for
// sound also ends or begins what is heard at that moment.
class FeedbackManager : public TarvoBehaviour, public IFeedbackProvider {
 public:
  std::vector<CompositeFeedback> feedbacks;

  static IFeedbackProvider& Provider() { return ServiceManager::Get<IFeedbackProvider>(); }

  IFeedbackProvider& Feed(Feedback feedback, Variation variation = {}) override;
  IFeedbackProvider& Feed(const AudioClip* clip, Playback how = {}) override;
  IFeedbackProvider& Feed(HapticPreset preset) override;
  IFeedbackProvider& FeedBackgroundMusic(const AudioClip* piece = nullptr) override;
  IFeedbackProvider& Stop(Feedback feedback) override;
  IFeedbackProvider& Stop(const AudioClip* clip) override;
  IFeedbackProvider& StopAll() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  const CompositeFeedback* Find(Feedback feedback) const;
  void OnPressed() { Feed(Feedback::ButtonClickLight); }
  void OnPlayerDataRequested(const PlayerDataUpdateRequestEvent& request);

  const AudioClip* _music = nullptr;  // in the background, none before the first
};

// With the app's sounds.
void BuildFeedbackManager(Node& node);

}  // namespace gems
