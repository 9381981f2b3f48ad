#pragma once

#include "features/daily_reward/DailyRewardItem.h"
#include "platform/controls/RecyclingList.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

struct DailyRewardClaimedEvent;

// A calendar of rewards, of which one can be claimed a day. When that is, the lobby decides, which opens it.
class DailyRewardMenu : public BaseMenu {
 public:
  Ref<RecyclingList> days;  // all but the last
  Ref<DailyRewardItem> lastDayRewardItem;
  Delegate<> onClaimed;

  gems::MenuType MenuType() const override { return gems::MenuType::DailyReward; }
  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  void FillRow(int index, ListRow& row);
  void FillDay(DailyRewardItem& card, int day);
  double AppearTimeOf(int day) const;
  void OnDayRewardClaimed(const DailyRewardClaimedEvent& claim);

  DailyRewardSegmentModel _segment;
  int _today = 0;
  double _introStart = 0;  // unscaled seconds
  CancellationSource _intro;
};

void BuildDailyReward(Node& screen);

}  // namespace gems
