#include "games/cards/hilo/HiloMachine.h"

#include "foundation/events/CardGameEvents.h"
#include "foundation/layout/RectTransformUtils.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

// From the top of the deck, turning over on its way. It lands a little too large, and settles while the game
// goes on.
Task<> FlyIn(Ref<PlayingCard> card, Ref<Node> place) {
  constexpr float kNearer = 1.06f;
  const Vec2 scale = place->scale();
  Sequence flight =
      RectTransformUtils::PasteValuesFrom(card->node(), *place, PlayingCard::kFlight, Ease::InOutSine);
  flight.Join(Tween::Scale(card->node(), scale * kNearer, PlayingCard::kFlight, Ease::OutCubic));
  co_await flight.Await(card->DestroyToken());
  Tween::Scale(card->node(), scale, 0.12s, Ease::OutSine);
}

}  // namespace

void HiloMachine::Setup(const HiloModel& model, const HiloBoardModel& board, int riskIndex, int firstCard) {
  SetReadyToUse(false);
  _round.Start(model, board, riskIndex);
  _guess = {};
  dealer->ResetDealer();
  history->CreateItems(board.CardCount);
  DealFirstCard(firstCard).Forget();
}

Task<> HiloMachine::DealFirstCard(int card) {
  if (co_await DealCard(card)) SetReadyToUse(true);
}

// --- A guess

HiloOutcome HiloMachine::Guess(const HiloOffer& offer) {
  SetReadyToUse(false);
  _bet = offer.Bet;
  // Nobody loses while the game is explained to him.
  const bool isSure = TutorialService().IsPlaying(TutorialType::FirstStepTutorial);
  _guess = _round.Guess(offer, CurrentCard(), dealer->deck().cards(), isSure);
  return _guess.outcome;
}

bool HiloMachine::IsLastCard() const {
  return IsWrong() || RemainingBetCount() == 0 || dealer->deck().cards().size() == 1;
}

Task<> HiloMachine::ShowNextCard() {
  const int open = CurrentCard();
  const bool isLast = IsLastCard();
  co_await DealCard(_guess.nextCard);
  if (IsRight()) {
    history->TryNext(_round.RightCount() - 1,
                     HiloStep{.card = open, .multiplier = LastMultiplier(), .bet = _bet});
  }
  if (isLast) Raise(UnableToMoveNextEvent{.IsWon = !IsWrong(), .RemainingBetCount = RemainingBetCount()});
}

// False when a new round has begun meanwhile. The card that is covered stays out of the deck until then.
Task<bool> HiloMachine::DealCard(int card) {
  const int deal = ++_deals;
  FeedbackManager::Provider().Feed(Feedback::Shuffle, {.volume = HeardAt(0.5f)});
  co_await dealer->Deal(dealPlace, card, FlyIn);
  if (deal != _deals) co_return false;
  for (const auto& covered : dealer->dealtCards()) {
    if (covered != dealer->dealtCards().back()) covered->Hide();
  }

  remainingCardsText->SetText(Localized("HILO.REMAINING_CARDS", RemainingBetCount()));
  Raise(CardMovedNextEvent{.Bets = std::make_shared<HiloBetModel>(Offers())});
  co_return true;
}

}  // namespace gems
