#pragma once

#include <functional>

#include "foundation/components/TarvoBehaviour.h"
#include "shell/config/TutorialsConfig.h"

namespace gems {

// Knows what the player may want to press next.
class IClickAssistProvider : public TarvoBehaviour {
 public:
  Seconds inactivityDelay = 5s;  // before a hand points at it
  Seconds repeatDelay = 10s;     // so much longer after the player has pressed something else instead

  // None while there is nothing to press.
  virtual Ref<Node> GetHintTarget() const = 0;
  // For what stands above other choices: coming from below, the hand would cover them.
  virtual bool IsPointedAtFromAbove() const { return false; }
};

// For a screen on which that is always the same button: play.node().Add<ButtonAssist>()
class ButtonAssist : public IClickAssistProvider {
 public:
  Ref<Node> GetHintTarget() const override { return node(); }
};

// A walkthrough over the live screens of a game, played once.
class BaseTutorial : public TarvoBehaviour {
 public:
  bool IsPlayedInSession = false;  // cleared, it may start again
  bool IsRewardedRequested = false;
  bool IsCompleted = false;  // false when the player has closed it
  int CurrentBuildStep = 0;

  virtual gems::TutorialType TutorialType() const = 0;
};

// A wish to start a tutorial.
struct TutorialSettings {
  gems::TutorialType TutorialType{};
  Ref<Node> UIRoot;                 // below which it stands
  std::function<bool()> Condition;  // asked once, at the start
  bool UseFadeBg = true;
  int FadeBgValue = 100;  // opacity of the dim, up to 255
  bool ChangeParent = false;
};

class ITutorialService {
 public:
  virtual ~ITutorialService() = default;

  virtual bool IsTutorialActive() const = 0;
  virtual BaseTutorial* CurrentTutorial() const = 0;
  bool IsPlaying(TutorialType type) const {
    const BaseTutorial* current = CurrentTutorial();
    return current && current->TutorialType() == type;
  }
  // The player has still to see it.
  virtual bool IsDue(TutorialType type) const = 0;
  // True when it runs now. Behind another one it waits when `enqueueIfBusy` says so.
  virtual bool StartTutorial(const TutorialSettings& settings, bool enqueueIfBusy) = 0;
  virtual void StopTutorial(BaseTutorial& tutorial) = 0;
  // A hand shows the player what to press after a while without a touch.
  virtual void EnableClickAssist(IClickAssistProvider& provider) = 0;
  virtual void DisableClickAssist() = 0;
};

}  // namespace gems
