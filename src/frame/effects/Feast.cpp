/*
 * Makes an amount swell and throw gems when the win is large beside the player's balance, and
 * tells the caller whether it did. Each call first ends the growth of the one before.
 */
#include "frame/effects/Feast.h"

#include "frame/popups/RewardArgs.h"
#include "platform/tween/Sequence.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Glow.h"

namespace gems {

bool Feast::Show(int64_t won) {
  _growth.Kill();
  if (!IsLarge(won, Account().SoftCurrencyBalance())) return false;
  gems->Burst();
  Sequence growth;
  // Takes 1.8 s in all: 0.3 up, 1.2 at full size, 0.3 back.
  growth.Append(Tween::Scale(node(), 1.35f, 0.3s, Ease::OutBack).From(0.6f));
  growth.Wait(1.2s);
  growth.Append(Tween::Scale(node(), 1, 0.3s, Ease::InOutSine));
  _growth = growth;
  return true;
}

Feast& AddFeast(Node& amount) {
  auto& feast = amount.Add<Feast>();
  feast.gems = AddGemFountain(amount);
  return feast;
}

}  // namespace gems
