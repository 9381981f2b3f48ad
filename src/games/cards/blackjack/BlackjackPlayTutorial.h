#pragma once

#include "frame/bets/SnappingSlider.h"
#include "games/cards/blackjack/BlackjackMenu.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/tween/Sequence.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// First the bet: its slider moves by itself to show that it can be dragged. Then the deal.
class BlackjackPlayTutorial : public TutorialOn<BlackjackMenu, TutorialType::Play> {
 public:
  void Stop() override;

 protected:
  Routine Play() override;

 private:
  void Speak(const AudioClip& voice, std::string_view key, Node& standingOn);
  void StartSliding();
  void EndSliding();
  void OnSliderTaken();
  void OnFingerLifted(const Touch&) { _isFingerLifted = true; }

  const AudioClip* _betVoice = Audio::Get().Clip("HostTalk1");
  const AudioClip* _dealVoice = Audio::Get().Clip("HostTalk2");
  Ref<SnappingSlider> _slider;  // while it moves by itself
  int _chosenStop = 0;          // where it goes back to
  Tween _sliding;
  Ref<Node> _hiddenDeal;
  bool _isFingerLifted = false;
};

}  // namespace gems
