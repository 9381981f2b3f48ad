#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/AppLocal.h"
#include "platform/data/EnumNames.h"
#include "platform/tasks/Task.h"

namespace gems {

enum class GamesSignInStatus { Success, InternalError, Canceled };

struct GamesAchievement {
  std::string id, title, task;
  double percentCompleted = 0;
};

// The player's account for games on this phone, with the achievements of all of them.
class GamesService {
 public:
  static GamesService& Get() { return AppLocal<GamesService>(); }
  GamesService();

  // The player is asked once whether he wants to use the account. Silently, nobody asks: until he has said yes,
  // that ends as cancelled.
  Task<GamesSignInStatus> SignInAsync(bool isSilent);
  bool IsAuthenticated() const { return _signedIn; }
  // The last attempt ended so: nothing was wrong, the player just hasn't said yes.
  bool WasCanceled() const { return _wasCanceled; }
  std::string UserId() const;
  // A code with which the app's own servers can make sure of the player.
  Task<std::string> RequestServerAccessAsync(bool forceRefresh);

  // Those that the makers of the app have told the service about, in resources/services/achievements.json, in that
  // order. None when nobody is signed in.
  Task<std::optional<std::vector<GamesAchievement>>> LoadAchievementsAsync();
  void ReportProgress(std::string_view id, double percent);
  void ShowAchievements();

 private:
  std::vector<GamesAchievement> Achievements() const;
  Task<bool> MayUseAccount();
  // Says for a moment that the account is there.
  void Greet();

  std::vector<GamesAchievement> _known;
  std::map<std::string, double> _progress;  // percent by id
  bool _signedIn = false, _wasCanceled = false;
};

}  // namespace gems
