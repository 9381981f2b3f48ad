#pragma once

#include <string>
#include <vector>

#include "features/achievements/AchievementAgents.h"
#include "foundation/timer/IntervalEventSender.h"
#include "platform/services/GamesService.h"

namespace gems {

// How much an event adds, in units of the target.
enum class AchievementProgressType { Count, Amount, Progress, Unlock };

// What an event must fulfil to count.
enum class AchievementDetailType {
  None,
  Multiplier,
  Risk,
  Rewarded,
  ProgressCount,
  ProgressPercentage,
  CharacterIndex,
  LeaderboardRank,
  Amount,
};

struct AchievementModel {
  std::string id;  // at the games service
  int64_t target = 1;
  AchievementType type{};
  AchievementProgressType progressType = AchievementProgressType::Count;
  AchievementDetailType detailType = AchievementDetailType::None;
  float detailValue = 0;
};

// One achievement on the way to its end. The games service keeps how far it is; a phone remembers nothing.
class Achievement : public Object {
 public:
  explicit Achievement(AchievementModel model) : _model(std::move(model)) {}

  // Takes over what the games service knows; false when it does not know this one.
  bool LoadProgress(const std::vector<GamesAchievement>& known);
  void Enable();
  void ProcessProgressEvent(const ProgressDetails& details);
  // At most every three seconds. What is refused now goes with the next change, or when the player leaves.
  void Sync(bool isForced);

  double progress() const { return _progress; }  // percent
  bool IsCompleted() const { return _progress >= 100; }

 private:
  bool IsValidProgress(const ProgressDetails& details) const;
  double ProgressValue(const ProgressDetails& details) const;

  AchievementModel _model;
  double _progress = 0;
  Owned<AchievementAgent> _agent;  // while it listens
  bool _isUpToDate = false;
  IntervalEventSender<double> _progressSender{
      3000, [this](double progress) { GamesService::Get().ReportProgress(_model.id, progress + 1e-9); }};
};

}  // namespace gems
