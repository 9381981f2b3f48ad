#include "games/cards/andarbahar/AndarBaharMachine.h"

#include "foundation/util/EnumerableUtils.h"
#include "games/cards/andarbahar/AndarBaharBets.h"
#include "games/cards/deck/Cards.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

Task<> AndarBaharMachine::BeginDeal() {
  SetReadyToUse(false);
  const int deal = ++_deals;
  targetDealCount = _highestCount = 0;
  co_await ReturnCards(0);
  if (deal != _deals) co_return;
  co_await dealer->Deal(middlePileRect);
  if (deal == _deals) SetReadyToUse(true);
}

Task<> AndarBaharMachine::DealSideCard() {
  const int count = DealtCardCount() + 1;
  const Ref<Node> pile = sidePileRects[static_cast<size_t>(AndarBaharSideOf(count))];
  _highestCount = std::max(_highestCount, count);
  FeedbackManager::Provider().Feed(Feedback::Shuffle, {.volume = 0.5f});
  co_await dealer->Deal(pile, NextCard());
  ShowCount();
}

int AndarBaharMachine::NextCard() const {
  const int rank = Cards::RankOf(dealer->dealtCards().front()->Id());
  const bool isLast = DealtCardCount() + 1 >= targetDealCount;
  std::vector<int> fitting = dealer->deck().cards();
  std::erase_if(fitting, [&](int card) { return (Cards::RankOf(card) == rank) != isLast; });
  return EnumerableUtils::PickRandom(fitting);
}

Task<> AndarBaharMachine::CollectSideCards() {
  FeedbackManager::Provider().Feed(Feedback::Shuffle);
  co_await ReturnCards(1);
}

Task<> AndarBaharMachine::ReturnCards(size_t from) {
  const std::vector<Ref<PlayingCard>> cards = dealer->dealtCards();
  std::vector<Task<bool>> flights;
  for (size_t i = from; i < cards.size(); ++i) flights.push_back(dealer->ReturnDealtCardAsync(cards[i]));
  ShowCount();
  co_await WhenAll(std::move(flights));
}

void AndarBaharMachine::ShowCount() {
  const int count = DealtCardCount();
  dealtCardCountText->SetText(count > 0 ? std::to_string(count) : "");
  Tween::Scale(dealtCardCountText->node(), 1, 0.2s, Ease::OutCubic).From(1.15f);
}

void AndarBaharMachine::ShowMatch() {
  constexpr Seconds kRise = 0.2s, kInSight = 0.4s;
  const auto& cards = dealer->dealtCards();
  for (const Ref<PlayingCard>& card : cards) {
    if (card == cards.front() || card == cards.back()) {
      Tween::MoveY(card->node(), 20, kRise, Ease::OutBack).Relative();
    } else {
      Tween::Fade(card->group, 0.6f, kInSight / 2).Loops(2, Loop::BackAndForth);
    }
  }
}

}  // namespace gems
