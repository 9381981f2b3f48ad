/*
 * Deals one round on the table: BeginDeal clears it and lays a middle card, then each DealSideCard
 * adds a card to the next side. The menu sets targetDealCount before the first side card, and
 * NextCard picks ranks so that the match falls on just that card. CollectSideCards takes the side
 * cards back but keeps both the target and the highest count.
 */
#include "games/cards/andarbahar/AndarBaharMachine.h"

#include "foundation/util/EnumerableUtils.h"
#include "games/cards/andarbahar/AndarBaharBets.h"
#include "games/cards/deck/CardLook.h"
#include "games/cards/deck/Cards.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Room.h"

namespace gems {

Task<> AndarBaharMachine::BeginDeal() {
  SetReadyToUse(false);
  // Each wait below may outlast this deal. If BeginDeal is called again meanwhile, the number has
  // moved on and the older call gives up without making the table ready.
  const int deal = ++_deals;
  targetDealCount = _highestCount = 0;
  for (const auto& light : matchLights) Tween::Fade(light, 0, 0.2s);
  co_await ReturnCards(0);
  if (deal != _deals) co_return;
  co_await dealer->Deal(middlePileRect);
  if (deal != _deals) co_return;
  questionText->SetText(Localized("ANDAR_BAHAR.QUESTION", FaceCardView::NameOf(MiddleCard())));
  Tween::Fade(questionText, 1, 0.2s);
  SetReadyToUse(true);
}

Task<> AndarBaharMachine::DealSideCard() {
  const int count = DealtCardCount() + 1;
  const Ref<Node> pile = sidePileRects[static_cast<size_t>(AndarBaharSideOf(count))];
  // Remembers the furthest card seen, even after the side cards are collected; only BeginDeal sets
  // it back.
  _highestCount = std::max(_highestCount, count);
  FeedbackManager::Provider().Feed(Feedback::Shuffle, {.volume = HeardAt(0.5f)});
  co_await dealer->Deal(pile, NextCard());
  const auto& cards = dealer->dealtCards();
  // After card 3 the list holds the middle card and cards 1, 2 and 3, so size - 3 is index 1: the
  // card that card 3 now covers.
  if (count > 2) cards[cards.size() - 3]->Hide();  // the last one of the same side
  ShowCount();
}

int AndarBaharMachine::NextCard() const {
  const int rank = Cards::RankOf(MiddleCard());
  const bool isLast = DealtCardCount() + 1 >= targetDealCount;
  std::vector<int> fitting = dealer->deck().cards();
  // Before the last card those of the middle card's rank are dropped, for the last card all others
  // are.
  std::erase_if(fitting, [&](int card) { return (Cards::RankOf(card) == rank) != isLast; });
  return EnumerableUtils::PickRandom(fitting);
}

Task<> AndarBaharMachine::CollectSideCards() {
  FeedbackManager::Provider().Feed(Feedback::Shuffle);
  co_await ReturnCards(1);
}

Task<> AndarBaharMachine::ReturnCards(size_t from) {
  // A copy, so that the loop doesn't depend on the dealer's list while cards leave it.
  const std::vector<Ref<PlayingCard>> cards = dealer->dealtCards();
  std::vector<Task<bool>> flights;
  for (size_t i = from; i < cards.size(); ++i) flights.push_back(dealer->ReturnDealtCardAsync(cards[i]));
  ShowCount();
  co_await WhenAll(std::move(flights));
}

void AndarBaharMachine::ShowCount() {
  const int count = DealtCardCount();
  // The question stays while only the middle card lies there.
  if (count > 0 || dealer->dealtCards().empty()) Tween::Fade(questionText, 0, 0.1s);
  dealtCardCountText->SetText(count > 0 ? std::to_string(count) : "");
  Tween::Scale(dealtCardCountText->node(), 1, 0.2s, Ease::OutCubic).From(1.15f);
}

void AndarBaharMachine::ShowMatch(bool isWon) {
  const auto& cards = dealer->dealtCards();
  for (const auto& card : {cards.front(), cards.back()}) {
    Tween::MoveY(card->node(), 20, 0.2s, Ease::OutBack).Relative();
  }
  for (const auto& light :
       {matchLights[static_cast<size_t>(AndarBaharSideOf(DealtCardCount()))], matchLights.back()}) {
    light->color = (isWon ? Warm::Deep : Mix(MoodOf(node()).deep, MoodOf(node()).light, 0.3f)).WithAlpha(0);
    Tween::Fade(light, 1, 0.12s);
  }
  if (isWon) halos->Play();
  // With more than two cards this is the top one of the other side, which dims briefly. With two
  // it would be the middle card itself.
  if (cards.size() > 2) Tween::Fade(cards[cards.size() - 2]->shade, 0.4f, 0.2s).Loops(2, Loop::BackAndForth);
}

}  // namespace gems
