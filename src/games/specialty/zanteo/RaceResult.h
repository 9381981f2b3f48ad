#pragma once

#include "games/specialty/zanteo/Rider.h"
#include "platform/canvas/Text.h"

namespace gems {

// Who has won the race, and what that is worth to the player.
class RaceResult : public Component {
 public:
  Ref<RiderProfileView> winnerImage;
  Ref<Text> rewardText;

  // What he has lost is below 0.
  void Show(int winner, int64_t gems);
};

RaceResult& AddRaceResult(Node& screen, const Place& place, const ProfileLook& look);

}  // namespace gems
