#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"
#include "platform/tasks/Task.h"
#include "shell/config/RewardModels.h"

namespace gems {

enum class DailyRewardState {
  Unlocked,  // claimed on an earlier day
  Current,
  Locked,
};

// One day of the calendar.
class DailyRewardItem : public TarvoBehaviour {
 public:
  Ref<Text> dayText;
  std::vector<Ref<Text>> valueTexts;
  Ref<Image> picture;
  Ref<Button> claimButton;
  Ref<CanvasGroup> group;
  Ref<Node> lockRect;
  Ref<Node> hintPlace;  // where a hand may point without covering the amount or the next card
  StateBy<DailyRewardState> itemStates;

  void Setup(const DailyRewardDayModel& day, int index, DailyRewardState state);
  int dayIndex() const { return _dayIndex; }
  // Comes into view at that moment of real time; today's lock then breaks open.
  void AppearAt(double unscaledTime, const CancellationToken& token);
  void OnClaimButtonClick();

 private:
  Task<> Appear(double unscaledTime, CancellationToken token);
  Task<> BreakLock(CancellationToken token);

  DailyRewardDayModel _day;
  int _dayIndex = 0;
  bool _rewardCollected = false;
  CancellationSource _appearing;
};

// 300 x 340, in a grid.
void BuildDayCard(Node& node);
// 920 x 300: the last day's, the best of all.
void BuildLastDayCard(Node& node);

}  // namespace gems
