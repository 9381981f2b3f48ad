#pragma once

#include "foundation/timer/Timer.h"
#include "frame/machines/BaseMachine.h"
#include "games/specialty/scratch/TarvoScratchCard.h"
#include "ui/theme/Lettering.h"

namespace gems {

struct ScratchRequestEvent;

// What the player has chosen.
struct ScratchChoice {
  const SegmentedScratchCardModel* segment = nullptr;
  int riskIndex = 0, cardIndex = 0;
  int64_t betAmount = 0;

  const ScratchCardModel& Card() const;
};

// Deals one card after the other. There is always one, unless it is just making room for the next.
class ScratchMachine : public BaseMachine {
 public:
  Ref<TarvoScratchCard> card;
  Ref<Node> prize;  // below it
  Ref<AmountText> prizeAmount;

  // Shown by the next card. The one that lies there makes room for it, unless it is being played.
  void Choose(const ScratchChoice& choice);

  // The player's own now: it pays for that stake.
  void StartRound(int64_t stake);
  // Until enough of the foil is off.
  Task<> Scratch();
  // What the card holds; then it leaves.
  Task<> ShowResult();
  void FinishRound();

  // What shows a newcomer how to rub.
  Node& TutorialHandObject() const { return card->hand->node(); }

  void OnCreate() override;

 private:
  void Deal();
  void OnCardLeaving();
  void UncoverPrize();
  Task<> ReplaceCard();
  void Announce(bool progressedAny);

  void OnScratchRequested(const ScratchRequestEvent&) { card->ScratchByHand(); }
  void EndOnboarding();
  void WaitForRubbing();
  void ShowHow();

  ScratchChoice _choice, _dealt;
  ScratchDraws _draws;
  Timer _inactivityTimer{0, 0, {}, {*this, &ScratchMachine::ShowHow}};
};

}  // namespace gems
