#pragma once

#include "features/achievements/Achievement.h"
#include "foundation/components/TarvoBehaviour.h"

namespace gems {

struct LoginCompletedEvent;

// Brings the achievements to life once the player is signed in to the games service.
class AchievementService : public TarvoBehaviour {
 public:
  void OnEnable() override;
  void OnFocus(bool hasFocus) override;

 private:
  Task<> ActivateAchievements();
  void OnLoginSucceeded(const LoginCompletedEvent& login);

  std::vector<Owned<Achievement>> _activeAchievements;
};

}  // namespace gems
