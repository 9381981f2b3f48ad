/*
 * Walks the player through the bet and then the deal, as one coroutine that waits for the finger
 * between steps. During the bet the deal button is hidden and the slider moves by itself. _slider
 * and _hiddenDeal hold what still has to be put back. Whoever puts it back empties them first, so
 * Play and Stop can both clean up without doing it twice.
 */
#include "games/cards/blackjack/BlackjackPlayTutorial.h"

#include "frame/bets/SnappingSliderBetController.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine BlackjackPlayTutorial::Play() {
  Node& bets = _menu->ControlGroup().betController->node();
  Node& deal = _menu->ControlGroup().playButton->node();

  Highlight(bets);
  // Kept so that Stop can show the button again when the tutorial ends during the bet.
  _hiddenDeal = deal;
  deal.SetActive(false);
  Speak(*_betVoice, "BLACKJACK_TUTORIAL.BET_SELECTION", bets);
  StartSliding();
  // Whatever the finger has done, the player has seen it.
  _isFingerLifted = false;
  TouchInput::Get().onUp.Add(*this, &BlackjackPlayTutorial::OnFingerLifted);
  co_yield Until([this] { return _isFingerLifted; });
  TouchInput::Get().onUp.RemoveAll(*this);
  EndSliding();
  ClearPointers();
  ClearHighlight(bets);

  std::exchange(_hiddenDeal, nullptr)->SetActive(true);
  Highlight(deal);
  Audio::Get().Stop(*_betVoice);
  Speak(*_dealVoice, "BLACKJACK_TUTORIAL.DEAL_ROUND", deal);
  PointAt(deal, PointerArgs::On(deal));
  co_yield Tapped(deal);
}

void BlackjackPlayTutorial::Speak(const AudioClip& voice, std::string_view key, Node& standingOn) {
  FeedbackManager::Provider().Feed(&voice);
  Say(Localized(key), standingOn);
}

// To its far end and back.
void BlackjackPlayTutorial::StartSliding() {
  _slider = static_cast<SnappingSliderBetController&>(*_menu->ControlGroup().betController).snappingSlider;
  _chosenStop = _slider->StopIndex();
  const Slider& bar = _slider->Slider();
  const float from = static_cast<float>(_chosenStop);
  // The far end is the upper one, unless the choice already stands there: on a bar from 0 to 4, a
  // choice of 2 slides to 4 and back, a choice of 4 to 0 and back.
  const float to = from < bar.max() ? bar.max() : bar.min();
  PointAt(*bar.handle, {.type = TutorialPointerType::Arrow,
                        .angle = 180,
                        .radiusOffset = 30,
                        .faceCenter = true,
                        .color = Warm::Light});
  const auto slide = [slider = _slider](float value) { slider->SimulateDrag(value); };
  Sequence sliding;
  sliding.Append(Tween::Value(_slider, from, to, 0.9s, Ease::InOutSine, slide));
  sliding.Wait(0.35s);
  sliding.Append(Tween::Value(_slider, to, from, 0.9s, Ease::InOutSine, slide));
  _sliding = sliding;
  _slider->DragStarted.Add(*this, &BlackjackPlayTutorial::OnSliderTaken);
}

// The bet is what it was, unless the player has taken the handle.
void BlackjackPlayTutorial::EndSliding() {
  const Ref<SnappingSlider> slider = std::exchange(_slider, nullptr);
  if (!slider) return;
  _sliding.Kill();
  slider->DragStarted.RemoveAll(*this);
  slider->SimulateDrag(static_cast<float>(_chosenStop));
}

// An empty _slider tells EndSliding that the bet is now the player's, so the old stop is not
// restored over it.
void BlackjackPlayTutorial::OnSliderTaken() {
  _sliding.Kill();
  _slider->DragStarted.RemoveAll(*this);
  _slider = nullptr;
}

void BlackjackPlayTutorial::Stop() {
  TouchInput::Get().onUp.RemoveAll(*this);
  EndSliding();
  if (const Ref<Node> deal = std::exchange(_hiddenDeal, nullptr)) deal->SetActive(true);
  TutorialScript::Stop();
}

}  // namespace gems
