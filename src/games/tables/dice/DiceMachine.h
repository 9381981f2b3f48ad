#pragma once

#include <map>
#include <memory>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/states/StateBy.h"
#include "frame/effects/Feast.h"
#include "frame/machines/BaseMachine.h"
#include "games/tables/dice/DiceModel.h"
#include "games/tables/dice/DiceStone.h"
#include "platform/canvas/Text.h"
#include "platform/sound/Audio.h"
#include "platform/tasks/Task.h"
#include "ui/theme/Lettering.h"

namespace gems {

enum class RollResult { Win, Lose };

// Draws the number of a round, and shows it: numbers fly by, ever slower, until the drawn one stays.
class DiceMachine : public BaseMachine {
 public:
  Ref<DiceStone> stone;
  Ref<Text> selectedNumberText, rolledNumberText;
  StateBy<RollResult> rollResultState;
  Ref<Feast> resultBadge;  // around what the states show
  Ref<AmountText> wonText;
  Ref<Text> lostText;
  const AudioClip* rollSound = nullptr;  // of each number
  Color underRollColor, overRollColor;   // the foot of the number

  // Ready from then on.
  void Setup(const DiceBoardModel& board, int boardIndex);
  bool IsSetUpFor(const DiceBoardModel& board, int boardIndex) const {
    return _boardIndex == boardIndex && _board == board;
  }
  const DiceBoardModel& board() const { return _board; }

  void SetSelectedNumber(int number);
  // Not ready until the round is finished. Every bet has a sequence of its own, which a restart continues.
  int Roll(int64_t betAmount);
  Task<> ShowRollAsync(int rolled, DiceSide side);
  // 0: nothing was won.
  void ShowRollResult(int64_t reward, int64_t paid);
  // The round is paid.
  void Finish();

  // Where the amount's gem will be when the badge has grown; beside what the player wants to read.
  Vec2 WinEffectPosition() const { return wonText->gem->PointToWorld({wonText->gem->LocalRect().min.x, 0}); }

 private:
  void ShowNumber(int number);

  DiceBoardModel _board;
  int _boardIndex = -1;
  std::map<int64_t, std::unique_ptr<CachedRandomDistribution>> _rollsByBet;
};

}  // namespace gems
