#pragma once

#include <optional>

#include "frame/controls/GameControlGroup.h"
#include "platform/canvas/Text.h"

namespace gems {

class HitController;

enum class PayoutState { NotPlaying, Ready, Awaiting };

// Of the games on a board of cells, where the player may take what was won at any time.
class MineGameControlGroup : public GameControlGroup {
 public:
  Ref<HitController> hitController;
  Ref<Text> gemCountText, mineCountText, keyCountText;
  Ref<Node> keyIconTransform;
  StateBy<PayoutState> payoutState;
  Ref<Button> payoutButton;  // can be pressed only when there is something to take

  // The stake is that of the running board, whatever the bet picker says by now. Without a multiplier the
  // button doesn't listen for a moment, and keeps its amount and its look.
  void UpdatePayoutButton(PayoutState state, int64_t stake, std::optional<float> multiplier);
  void UpdateBoardInfo(int gemCount, int bombCount);
};

}  // namespace gems
