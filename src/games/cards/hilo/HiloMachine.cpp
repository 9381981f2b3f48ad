#include "games/cards/hilo/HiloMachine.h"

#include <algorithm>

#include "foundation/events/CardGameEvents.h"
#include "foundation/layout/RectTransformUtils.h"
#include "foundation/util/EnumerableUtils.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

// From the top of the deck, turning over on its way; it lands a little too large.
Task<> FlyIn(Ref<PlayingCard> card, Ref<Node> place) {
  constexpr float kNearer = 1.06f;
  const CancellationToken token = card->DestroyToken();
  const Vec2 scale = place->scale();
  const Tween flight =
      RectTransformUtils::PasteValuesFrom(card->node(), *place, PlayingCard::kFlight, Ease::InOutSine);
  Tween::Scale(card->node(), scale * kNearer, PlayingCard::kFlight, Ease::OutCubic);
  co_await flight.Await(token);
  co_await Tween::Scale(card->node(), scale, 0.12s, Ease::OutSine).Await(token);
}

}  // namespace

void HiloMachine::Setup(const HiloModel& model, const HiloBoardModel& board, int riskIndex) {
  SetReadyToUse(false);
  _rtp = model.Rtp;
  _maxProbability = model.MaxProbability;
  _cardCount = board.CardCount;
  _factor = board.Risks.at(static_cast<size_t>(riskIndex)).MultiplierFactor;
  _multipliers.clear();
  dealer->ResetDealer();
  history->CreateItems(_cardCount);
  ReplaceCard().Forget();
}

// --- A guess

bool HiloMachine::Guess(HiloBet bet) {
  const int open = CurrentCard();
  const float multiplier = (bet == _offers.Lower.Bet ? _offers.Lower : _offers.Higher).Multiplier;
  _bet = bet;
  _isRight = DrawIsRight(multiplier);
  std::vector<int> fitting = dealer->deck().cards();
  std::erase_if(fitting, [&](int card) { return IsRight(bet, open, card) != _isRight; });
  _nextCard = EnumerableUtils::PickRandom(fitting);
  if (_isRight) _multipliers.push_back(multiplier);
  return _isRight;
}

// What is reached already, or the share of the stake that the game gives back, is worth as much as the chance
// of the higher multiplier.
bool HiloMachine::DrawIsRight(float multiplier) {
  const BaseTutorial* tutorial = TutorialService().CurrentTutorial();
  if (tutorial && tutorial->TutorialType() == TutorialType::FirstStepTutorial) return true;
  const float worth = _multipliers.empty() ? _rtp : _multipliers.back();
  const float chance = std::min(worth / multiplier, _maxProbability);
  // There are draws for whole percentages only. Always the lower one would cost those who guess what is
  // unlikely a tenth of their stakes.
  const double percent = 100.0 * static_cast<double>(chance) + Random::Default().Fraction();
  return _draws.GetValue(static_cast<int>(percent)) == 1;
}

Task<bool> HiloMachine::ShowNextCard() {
  const int open = CurrentCard();
  if (!co_await DealCard(_nextCard)) co_return false;
  if (_isRight) {
    history->TryNext(static_cast<int>(_multipliers.size()) - 1,
                     HiloStep{.card = open, .multiplier = LastMultiplier(), .bet = _bet});
  }
  const bool goesOn = _isRight && RemainingBetCount() > 0;
  if (!goesOn) Raise(UnableToMoveNextEvent{.IsWon = _isRight, .RemainingBetCount = RemainingBetCount()});
  co_return goesOn;
}

Task<> HiloMachine::ReplaceCard() {
  if (co_await DealCard(Deck::kAnyCard)) SetReadyToUse(true);
}

// False when a new round has begun meanwhile. The card that is covered goes back into the deck: the offers are
// those of a full one.
Task<bool> HiloMachine::DealCard(int card) {
  const int deal = ++_deals;
  co_await dealer->Deal(dealPlace, card, FlyIn);
  if (deal != _deals) co_return false;
  while (dealer->dealtCards().size() > 1) dealer->ReturnDealtCard(0);

  _offers = OffersFor(CurrentCard(), _factor * (_multipliers.empty() ? 1 : _multipliers.back()));
  remainingCardsText->SetText(LocalizationUtils::GetLocalizedString("HILO.REMAINING_CARDS", RemainingBetCount()));
  Raise(CardMovedNextEvent{.Bets = std::make_shared<HiloBetModel>(_offers)});
  co_return true;
}

}  // namespace gems
