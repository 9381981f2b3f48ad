#pragma once

#include <optional>

#include "foundation/pooling/ObjectPool.h"
#include "games/specialty/brennel/StreakStep.h"
#include "ui/widgets/DynamicProgressBar.h"

namespace gems {

struct MenuChangedEvent;
struct StreakUpdateEvent;

// Where a bar stands.
struct StreakProgress {
  int step = -1;        // the last one reached; -1 is none
  int completions = 0;  // shots since, while it is the last one of the bar

  bool operator==(const StreakProgress&) const = default;
};
// Where a shot brings it. None when it changes nothing.
std::optional<StreakProgress> NextStreakProgress(const StreakBarModel& bar, StreakProgress from,
                                                 bool isSuccess);

// Goals in a row fill it. On the way it pays gems and offers boosts.
class StreakProgressBar : public DynamicProgressBar {
 public:
  Ref<Node> itemContainer;
  Ref<StreakStep> stepTemplate;
  Ref<RewardStep> rewardStepTemplate;
  Ref<PopupStep> popupTemplate;
  Ref<CanvasGroup> crowdLight;  // brighter with each step

  void Setup(const StreakBarModel& model);
  void UpdateVisibility(bool isActive);
  // A drawn miss is stored before it is seen: whoever ends the app now has lost his streak, too.
  void StoreDrawnMiss();

  void OnCreate() override;
  void OnEnable() override;

 private:
  bool IsConfigured() const { return _model && _model->Enabled && !_model->Steps.empty(); }
  void OnStreakUpdate(const StreakUpdateEvent& update);
  void OnMenuChanged(const MenuChangedEvent& change);
  Task<> AnimateStepProgress();
  // With an offer the step before it is stored until the player has answered, so that whoever ends the app
  // meanwhile gets it again.
  void StoreStep(int step, MenuType offer = MenuType::None);
  void ShowStored();
  float GetFillProgress() const;
  void UpdateStepStates();
  StreakStep* ReachedStep() const;

  const StreakBarModel* _model = nullptr;
  StreakProgress _progress;
  MenuType _openOffer = MenuType::None;
  ObjectPool<StreakStep> _pool;
  std::vector<Ref<StreakStep>> _steps;
};

StreakProgressBar& AddStreakBar(Node& screen);

}  // namespace gems
