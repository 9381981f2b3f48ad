/*
 * Teaches in two steps. First the points blink until a shot is really under way, and the player
 * watches it without words or dimming; once that round is over, Play is lit and has to be tapped.
 */
#include "games/specialty/brennel/BrennelPlayTutorial.h"

#include "foundation/events/SkillGameEvents.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine BrennelPlayTutorial::Play() {
  const Ref<CanvasGroup> points = _menu->machine->shootPointsCanvasGroup;
  Highlight(_menu->machine->node());
  const WordsPlace beforeTheGoal{WordsPlace::Below, points->node()};
  Write(Localized("BRENNEL.PLAY_TUTORIAL.SHOOT_POINT"), beforeTheGoal);
  _blinking = Tween::Fade(points, 0.5f, 0.25s).Delay(0.5s).Loops(kEndless, Loop::BackAndForth);
  co_yield Until([this] { return _menu->IsGameRunning(); });  // a shot may be refused

  EndBlinking();
  LightScreen();
  ClearHighlights();
  ClearWords();
  co_yield Heard<FinishEvent>();
  // The finish alone is not enough: while a boost lasts the game goes on running after it, and
  // Play is shown only when that has ended.
  co_yield Until([this] { return !_menu->IsGameRunning(); });

  DimScreen();
  Node& play = _menu->ControlGroup().playButton->node();
  Highlight(play);
  Write(Localized("BRENNEL.PLAY_TUTORIAL.RANDOM_SHOOT"), beforeTheGoal);
  PointAt(play, PointerArgs::On(play));
  co_yield Tapped(play);
}

void BrennelPlayTutorial::EndBlinking() {
  // Both Play and Stop come here. Once the blinking is over the alpha belongs to the machine,
  // which fades the same group for a shot, so a later call must leave it alone.
  if (!_blinking.active()) return;
  _blinking.Kill();
  // Killed midway, the blinking would leave the points somewhere between 0.5 and 1.
  _menu->machine->shootPointsCanvasGroup->alpha = 1;
}

void BrennelPlayTutorial::Stop() {
  TutorialScript::Stop();
  EndBlinking();
}

}  // namespace gems
