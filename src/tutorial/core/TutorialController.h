#pragma once

#include <map>
#include <queue>

#include "platform/controls/Button.h"
#include "tutorial/core/ClickAssist.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

struct TutorialCompletedEvent;

// Decides which tutorial runs, dims the screen behind it, and remembers which ones the player has seen. Whoever
// closes one has seen it, too.
class TutorialController : public TarvoBehaviour, public ITutorialService {
 public:
  TutorialStage stage;
  Ref<Graphic> background;
  Ref<Button> closeButton;
  Ref<ClickAssist> clickAssist;

  // Scripts are known while their screen is on; the first one of a type counts.
  void Register(TutorialScript& script) { _scripts.emplace(script.TutorialType(), script); }
  void Unregister(const TutorialScript& script);

  bool IsTutorialActive() const override { return static_cast<bool>(_current); }
  BaseTutorial* CurrentTutorial() const override { return _current.get(); }
  bool IsDue(gems::TutorialType type) const override { return FindPlayable(type); }
  bool StartTutorial(const TutorialSettings& settings, bool enqueueIfBusy) override;
  void StopTutorial(BaseTutorial& tutorial) override;
  void EnableClickAssist(IClickAssistProvider& provider) override { clickAssist->Begin(provider); }
  void DisableClickAssist() override { clickAssist->End(); }

  // The screen behind what is lit.
  void Dim(float opacity);
  void Light();

  void OnBackgroundClicked();
  void OnCloseClicked();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  // None when it is not to be played, or not yet.
  const TutorialData* FindPlayable(gems::TutorialType type) const;
  bool HasPlayedEnough(const TutorialData& data) const;
  bool IsCompleted(gems::TutorialType type) const;
  void OnTutorialCompleted(const TutorialCompletedEvent& completed);

  std::map<gems::TutorialType, Ref<TutorialScript>> _scripts;
  std::queue<TutorialSettings> _waiting;
  Ref<TutorialScript> _current;
};

// Above the home screen. What opens in the meantime lies in front of it.
void BuildTutorials(Node& root);

}  // namespace gems
