#pragma once

#include <map>

#include "foundation/events/Products.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "shell/config/BonusModel.h"
#include "shell/config/UsageRecords.h"
#include "ui/effects/VFXSpawner.h"
#include "ui/widgets/DynamicProgressBar.h"

namespace gems {

// Counts the presents that chips collect. When it is full it pays what it shows, and the next stage begins.
class BonusBar : public TarvoBehaviour {
 public:
  Ref<DynamicProgressBar> progressBar;
  Ref<Image> rewardIcon;
  Ref<Text> amountText;
  std::map<ProductType, Sprite> icons;
  Ref<VFXSpawner> effects;
  Ref<Node> rewardDisplayRoot;  // each reward pops up from there

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnBonusCollect(const struct BonusCollectEvent&);
  Task<> CountCollected();
  Task<> GiveRewards();
  Task<> ShowRewards(std::vector<ProductItem> rewards);
  void BeginNextStage();
  void Claim(const ProductItem& reward);
  void UpdatePreview();
  void Preview(const ProductItem& reward);

  const BonusBarModel& Stage();
  float Share();

  std::vector<BonusBarModel> _stages;  // the last that there were
  int _waiting = 0;                    // collected and not yet counted
  Task<> _counting;
  Tween _previewCycle;
};

// The bar's progress and that of the items on the board are one record.
void SaveBonusUsage(const BonusUsage& usage);

BonusBar& AddBonusBar(Node& screen);

}  // namespace gems
