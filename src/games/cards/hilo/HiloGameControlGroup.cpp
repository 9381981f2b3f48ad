/*
 * Shows on the controls what the guesses pay and what can be taken. The buttons only display the
 * offers they are given. The amount is remembered in _amount, which decides whether the take
 * button has to change and where its counting starts.
 */
#include "games/cards/hilo/HiloGameControlGroup.h"

#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Buttons.h"

namespace gems {
namespace {

constexpr float kOutOfUse = 0.4f;

std::string_view CaptionOf(HiloBet bet) {
  switch (bet) {
    case HiloBet::LowerOrSame: return "HILO.LOWER_OR_SAME";
    case HiloBet::HigherOrSame: return "HILO.HIGHER_OR_SAME";
    case HiloBet::Same: return "HILO.SAME";
    case HiloBet::Lower: return "HILO.LOWER";
    case HiloBet::Higher: return "HILO.HIGHER";
  }
  return {};
}

}  // namespace

void HiloGuessButton::Show(const HiloOffer& offer) {
  multiplierText->SetText(Format("x{0:0.00}", InHundredths(offer.Multiplier)));
  captionText->SetText(Localized(CaptionOf(offer.Bet)));
  arrow->SetActive(offer.Bet != HiloBet::Same);
  equals->SetActive(offer.Bet == HiloBet::Same);
}

void HiloGuessButton::Celebrate() {
  // Only one sign is visible, but both move, so neither has to be picked. Running tweens are
  // completed first, since a relative move that began halfway would leave the sign off its place.
  for (const auto& sign : {arrow, equals}) {
    CompleteTweens(sign);
    Tween::MoveY(sign, 18, 0.2s, Ease::OutSine).Relative().Loops(2, Loop::BackAndForth);
  }
}

void HiloGameControlGroup::SetBets(const HiloBetModel& bets) {
  lower->Show(bets.Lower);
  higher->Show(bets.Higher);
}

void HiloGameControlGroup::SetCollectAmount(int64_t amount) {
  takeButton->interactable = amount > 0;
  // The first call differs from -1 even with 0, so the label is written then too.
  const int64_t shown = std::exchange(_amount, amount);
  if (amount == shown) return;
  // An older count would go on writing over the new amount. Going from 100 to 150 counts up, while
  // a drop to 0 shows at once.
  KillTweens(*this);
  if (amount <= 0) return ShowAmount(0);
  Tween::Count(*this, shown, amount, 0.3s, Ease::OutSine, [this](int64_t now) { ShowAmount(now); });
}

void HiloGameControlGroup::ShowLost() {
  SetCollectAmount(0);
  // Skips the fade to the disabled look, to go with the amount that vanishes at once.
  LookOf(*takeButton).ShowState(ControlState::Disabled, true);
  Tween::Fade(guesses, kOutOfUse, 0.15s);
  historyController->ShowLost();
}

void HiloGameControlGroup::ShowAmount(int64_t amount) {
  const std::string written = amount > 0 ? LocalizationUtils::Gems(amount) : "";
  LookOf(*takeButton).label->SetText(Localized("MINE.TAKE", written));
}

void HiloGameControlGroup::ShowGuesses() { Tween::Fade(guesses, 1, 0.3s); }
void HiloGameControlGroup::DimGuesses() { Tween::Fade(guesses, kOutOfUse, 0.3s); }

}  // namespace gems
