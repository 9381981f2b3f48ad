#pragma once

#include "frame/bets/BaseBetButton.h"

namespace gems {

// The fields of a betting table: rows between the panel and what the bets are about. On long screens they are
// larger, and so is what is written on them.
class BetFields : public Component {
 public:
  static constexpr float kGap = 10;

  explicit BetFields(float leastHeight) : _leastHeight(leastHeight) {}

  // The fields in it share its width, which is that of the table unless it is given.
  Node& AddRow(float leastHeight, float width = 0);

  void OnLateUpdate() override;

 private:
  float _leastHeight;
};

// Heights are those on the shortest screens, from the lower edge. Of what others have more, the fields get a
// part and the room above them the rest.
BetFields& AddBetFields(Node& screen, float bottom, float top);
Node& AddRoomAboveFields(Node& screen, float fieldsTop);

// What wins is lit, but it shines only where the player's own chips lie.
void Highlight(BaseBetButton& field, bool isLit, bool isOwn);
void ShowOutcome(BaseBetButton& field, bool hasWon, int64_t gain);

}  // namespace gems
