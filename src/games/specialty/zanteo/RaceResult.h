#pragma once

#include "games/specialty/zanteo/Rider.h"
#include "platform/canvas/Text.h"

namespace gems {

// Who has won the race, and what that is worth to the player.
class RaceResult : public Component {
 public:
  Ref<RiderProfileView> winnerImage;
  Ref<Text> rewardText;

  void Show(int winner, int64_t reward);
};

RaceResult& AddRaceResult(Node& screen, const Place& place, const ProfileLook& look);

}  // namespace gems
