#pragma once

#include <algorithm>
#include <vector>

#include "frame/machines/BaseMachine.h"
#include "games/cards/deck/Dealer.h"
#include "platform/canvas/Text.h"
#include "ui/theme/Glow.h"

namespace gems {

// A card lies in the middle, and both sides get cards in turn until one of them has its rank. When that happens is
// drawn before the first of them; the machine deals what fits.
class AndarBaharMachine : public BaseMachine {
 public:
  Ref<Dealer> dealer;
  std::vector<Ref<Node>> sidePileRects;  // Andar, Bahar
  Ref<Node> middlePileRect;
  Ref<Text> dealtCardCountText;
  Ref<Text> questionText;               // what the table is about, before the first side card
  std::vector<Ref<Panel>> matchLights;  // behind the piles, and behind the middle card
  Ref<Halos> halos;

  int targetDealCount = 0;  // the card that ends this deal; 0 as long as it isn't drawn

  // All cards go back, and another one comes to the middle. Ready when it lies there.
  Task<> BeginDeal();
  Task<> DealSideCard();
  // The same deal begins again, to the same end.
  Task<> CollectSideCards();
  // The two equal cards stand out, in warm light when the player gets something.
  void ShowMatch(bool isWon);

  // On both sides, with the one that is on its way.
  int DealtCardCount() const { return std::max(0, static_cast<int>(dealer->dealtCards().size()) - 1); }
  // That this deal has ever reached.
  int HighestCount() const { return _highestCount; }

 private:
  int MiddleCard() const { return dealer->dealtCards().front()->Id(); }
  int NextCard() const;
  Task<> ReturnCards(size_t from);
  void ShowCount();

  int _highestCount = 0;
  int _deals = 0;
};

}  // namespace gems
