#pragma once

#include <vector>

#include "ui/animations/BaseAnimation.h"

namespace gems {

// Plays animations by itself, for decorations.
class AnimationPlayer : public Component {
 public:
  enum class PlayTime { WhenEnabled, WhenStarted, WhenCreated };

  PlayTime playTime = PlayTime::WhenEnabled;
  std::vector<Ref<BaseAnimation>> animations;

  void OnCreate() override { PlayAt(PlayTime::WhenCreated); }
  void OnStart() override { PlayAt(PlayTime::WhenStarted); }
  void OnEnable() override { PlayAt(PlayTime::WhenEnabled); }

 private:
  void PlayAt(PlayTime time) {
    if (time != playTime) return;
    _playing.Cancel();  // what has no end would otherwise be there once more each time
    _playing = CancellationSource::Linked(DestroyToken());
    for (const auto& animation : animations) animation->Play(_playing.token()).Forget();
  }

  CancellationSource _playing;
};

}  // namespace gems
