#pragma once

#include "features/leaderboard/FlagPicture.h"
#include "foundation/states/StateBy.h"
#include "frame/lobby/LeaderboardManager.h"
#include "platform/canvas/Text.h"
#include "platform/controls/RecyclingList.h"

namespace gems {

// One place in the ranking.
class LeaderboardRow : public ListRow {
 public:
  enum class Owner { Me, Other };

  Ref<Node> content;
  Ref<Image> medal;  // of the first three
  Ref<Image> badge;  // of all others
  Ref<Text> placeText, nameText, scoreText;
  Ref<FlagPicture> flag;
  StateBy<Owner> owner;

  void Show(const LeaderboardEntry& entry);
  // Comes up, after those above it.
  void Rise(int rowsBefore);
  // Here it is!
  void LightUp();

 private:
  void ShowPlace(int rank);
};

void BuildLeaderboardRow(Node& row, Vec2 size);

}  // namespace gems
