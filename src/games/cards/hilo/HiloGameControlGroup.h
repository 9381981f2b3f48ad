#pragma once

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/controls/GameControlGroup.h"
#include "games/cards/hilo/HiloBets.h"
#include "games/cards/hilo/HiloHistory.h"

namespace gems {

// One of the two guesses, with what it would come to.
class HiloGuessButton : public Component {
 public:
  Ref<Text> multiplierText, captionText;
  Ref<Node> arrow, equals;

  void Show(const HiloOffer& offer);
  // The guess was right.
  void Celebrate();
};

class HiloGameControlGroup : public GameControlGroup {
 public:
  Ref<HiloHistory> historyController;
  Ref<HiloGuessButton> lower, higher;
  Ref<CanvasGroup> guesses, take;
  Ref<Button> takeButton;
  Ref<BaseRewardedVideoBtn> skipButton;

  void SetBets(const HiloBetModel& bets);
  // 0: there is nothing to take.
  void SetCollectAmount(int64_t amount);
  // What could be taken goes out at once.
  void ShowLost();
  bool IsCollectEnabled() const { return takeButton->interactable && take->blocksTouches; }
  // While a card moves, and between the rounds, the buttons don't hear the player; they look as before.
  void SetListening(bool isListening) { guesses->blocksTouches = take->blocksTouches = isListening; }

  void ShowGuesses();
  // Between the rounds they are out of use.
  void DimGuesses();

 private:
  void ShowAmount(int64_t amount);

  int64_t _amount = -1;  // none was ever shown
};

}  // namespace gems
