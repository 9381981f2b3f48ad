#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/SkillGameEvents.h"
#include "frame/features/TimeLeft.h"
#include "frame/machines/BaseMachine.h"
#include "shell/config/FeatureModels.h"
#include "ui/menus/MenuManager.h"

namespace gems {

// A boost that a video buys for a few seconds. They stand still only where nobody can play: between two shots,
// while something lies over the game. A ball flies on under it, and the time with it.
template <Event StateChangedEvent>
class BrennelBoost : public TarvoBehaviour {
 public:
  Ref<BaseMachine> machine;

  bool IsActive() const { return _isActive; }

  // Ahead of the menu, which asks here when it hears the same.
  void OnEnable() override { SubscribePrimary(&BrennelBoost::OnStateChanged); }
  void OnDisable() override {
    // Who ends the app keeps what a ball in the air has won.
    if (!_isActive || Scene::Get().quitting()) return;
    constexpr StateChangedEvent kOver{.IsActive = false};
    OnStateChanged(kOver);  // it no longer hears that
    Raise(kOver);
  }
  void OnUpdate() override {
    if (!_isActive) return;
    if (machine->IsReadyToUse() && MenuManager::Service().CurrentMenu() != MenuType::Main) return;
    _time.Pass();
    ShowTimeLeft(_time.Share());
    if (!_time.IsRunning()) Raise(StateChangedEvent{.IsActive = false});
  }

 protected:
  virtual const TimedFeatureModel& Model() const = 0;
  virtual void ShowState(bool isActive) = 0;
  // From 1 to 0.
  virtual void ShowTimeLeft(float share) = 0;

 private:
  void OnStateChanged(const StateChangedEvent& change) {
    _isActive = change.IsActive;
    _time.Start(_isActive ? Model().DurationMs : 0);
    ShowState(_isActive);
    if (_isActive) ShowTimeLeft(1);
  }

  bool _isActive = false;
  TimeLeft _time;
};

}  // namespace gems
