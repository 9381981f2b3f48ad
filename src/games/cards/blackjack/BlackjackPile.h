#pragma once

#include <vector>

#include "games/cards/deck/PlayingCard.h"
#include "platform/canvas/Text.h"
#include "platform/objects/Delegate.h"
#include "ui/theme/Lettering.h"
#include "ui/widgets/ArcLayout.h"

namespace gems {

enum class BlackjackMood { Neutral, Focused, Waiting, Bust, Won, Lost };

// The cards of one hand, with what they count and what is staked on them. The cards belong to the dealer, and a
// pile that is cleared forgets them.
class BlackjackPile : public Component {
 public:
  static constexpr Seconds kTurn = 0.35s;

  ArcLayoutSettings layout;
  Ref<Node> cardParent, landingPlace;
  Ref<Node> scoreNote, stakeNote;
  Ref<Text> scoreText;
  Ref<AmountText> stakeText;
  Ref<CanvasGroup> notes;
  Delegate<> onSizeChanged;

  // That of all cards together, without the pile's own scale.
  Vec2 size() const { return _size; }

  // The card flies here and is turned over when it should be seen. Others may set out meanwhile.
  Task<> Receive(Ref<PlayingCard> card, bool isFaceUp, CancellationToken token);
  // It stays where it lies, and the others close the gap.
  Task<> Release(Ref<PlayingCard> card, CancellationToken token);
  Task<> PassTo(Ref<BlackjackPile> other, int card, CancellationToken token);
  Task<> TurnAllUp(CancellationToken token);

  void ShowStake(int64_t stake);
  void HideStake() { stakeNote->SetActive(false); }
  // Of a seat with several hands; the mood changes it further.
  void SetScale(float scale, Seconds time);
  Task<> SetMood(BlackjackMood mood, CancellationToken token = {});
  void Clear();

 private:
  struct Entry {
    Ref<PlayingCard> card;
    bool isFaceUp = false;  // or is being turned
  };

  Node& NextPlace();
  void Add(const Entry& entry);
  Entry Take(Ref<PlayingCard> card);
  Task<> TurnUp(Ref<PlayingCard> card, CancellationToken token);
  Task<> Arrange(CancellationToken token);
  void ShowScore();
  void Dim(float shade);
  Tween ScaleTo(Seconds time, Ease ease);

  std::vector<Entry> _entries;
  int _arriving = 0;  // cards that are on their way
  int64_t _stake = 0;
  Vec2 _size;
  float _scale = 1;
  BlackjackMood _mood = BlackjackMood::Neutral;
};

// With its score above the cards and the stake below them. `isOwn`: of the player, whose score is warm.
void BuildBlackjackPile(Node& node, const ArcLayoutSettings& layout, bool isOwn);

}  // namespace gems
