#pragma once

#include "games/cards/deck/Dealer.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"

namespace gems {

// Templates of a PlayingCard, with a back that is seen while it lies face down.

// One large number in the light of its suit, for games in which only the rank counts.
void BuildNumberCard(Node& card);
// A face as on real cards. What tells the card stands on the left, so that fanned ones stay readable.
void BuildFaceCard(Node& card);

// A pile of backs, and the dealer who takes cards of that look from its top. The place may have any size.
Dealer& AddDealer(Node& table, const Place& deck, float width, float degrees, void (*buildCard)(Node&));

class NumberCardView : public BaseCardView {
 public:
  Ref<Image> ground;
  Ref<Text> rank;
  std::vector<Ref<Image>> suits;

  void Setup(int card) override;
};

class FaceCardView : public BaseCardView {
 public:
  Ref<Text> rank;
  Ref<Image> suit;
  Ref<Image> largeSuit;            // of the numbers
  Ref<Image> medal, medalPicture;  // of the Ace, Jack, Queen and King

  // As written on it.
  static std::string NameOf(int card);
  void Setup(int card) override;
};

}  // namespace gems
