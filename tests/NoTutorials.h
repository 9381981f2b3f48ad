/*
 * Takes the place of the tutorial service while its node lives: it answers that no tutorial runs,
 * is due or can start, and ignores the other requests.
 */
#pragma once

#include "ui/tutorials/ITutorialService.h"

namespace gems {

// For a test of one screen: nothing starts.
class NoTutorials : public TarvoBehaviour, public ITutorialService {
 public:
  bool IsTutorialActive() const override { return false; }
  BaseTutorial* CurrentTutorial() const override { return nullptr; }
  bool IsDue(TutorialType) const override { return false; }
  bool StartTutorial(const TutorialSettings&, bool) override { return false; }
  void StopTutorial(BaseTutorial&) override {}
  void EnableClickAssist(IClickAssistProvider&) override {}
  void DisableClickAssist() override {}

  void OnCreate() override { ServiceManager::Register<ITutorialService>(*this); }
  // Otherwise the service manager would still hold an object that is gone.
  void OnDestroy() override { ServiceManager::Unregister<ITutorialService>(); }
};

}  // namespace gems
