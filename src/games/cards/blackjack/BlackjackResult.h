#pragma once

#include "frame/popups/ResultMenu.h"
#include "games/cards/blackjack/BlackjackMenu.h"

namespace gems {

// Tells in the result popup what the hands counted, and goes on to the next round by itself.
class BlackjackResult : public Component {
 public:
  Ref<BlackjackMenu> home;
  Ref<ResultMenu> popup;
  Ref<Text> reason;

  void OnEnable() override;
  void OnUpdate() override;

 private:
  double _shownSince = 0;
};

void BuildBlackjackResult(Node& screen, BlackjackMenu& home);

}  // namespace gems
