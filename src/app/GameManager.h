#pragma once

#include "features/leaderboard/Leaderboards.h"
#include "foundation/components/SingletonBehaviour.h"
#include "foundation/components/TarvoBehaviour.h"
#include "services/account/AuthenticationManager.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/profile/PurchaseDelivery.h"

namespace gems {

// Starts the app step by step, owns what lives as long as it, and saves when the player leaves.
class GameManager : public SingletonBehaviour<GameManager> {
 public:
  GameManager();

  AccountViewModel& Account() { return *_account; }
  void Save();

  void OnStart() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override { Save(); }

 private:
  Task<> InitializeAsync();
  Task<> InitializeCloudServicesAsync();
  // Whoever needs it at the same moment shares one attempt.
  Task<> SignInAsync();
  Task<> UpdateContentCatalog();

  AppContext _context;
  Owned<AccountViewModel> _account;
  Owned<AuthenticationManager> _authManager;
  Task<> _signIn;
  Owned<Leaderboards> _leaderboards;
  Owned<PurchaseDelivery> _purchases;
  Owned<AnalyticHelper> _analyticHelper;
};

}  // namespace gems
