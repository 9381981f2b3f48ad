#pragma once

#include "frame/features/HistoryStrip.h"
#include "games/specialty/ormisk/ChartIndicator.h"

namespace gems {

class OrmiskHistoryItem : public Component {
 public:
  Ref<Panel> achieved;  // covers the empty slot
  Ref<Text> multiplierText;

  void MarkAchieved(float percent);
  void MarkSkipped() {}
  void ResetItem() { achieved->node().SetActive(false); }
};

// What the player has taken since the app began, in percent.
class OrmiskHistoryController : public HistoryStrip<OrmiskHistoryItem> {
 public:
  void TryNext(float percent);

  void OnCreate() override;

 private:
  void CreateItems(int count);

  int _itemCount = 0;
  int _next = 0;
};

OrmiskHistoryController& AddOrmiskHistory(Node& parent, const Place& place);

}  // namespace gems
