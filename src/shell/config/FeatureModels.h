#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "foundation/events/MenuType.h"

namespace gems {

struct PlayCountFeatureModel {
  bool Enabled = false;
  int PlayCountThreshold = 0;  // plays before it is offered

  void Visit(auto& f) {
    f("enabled", Enabled);
    f("play_count_threshold", PlayCountThreshold);
  }
};

// Its offer also comes by itself, after so many plays each time.
struct AutoPopupPlayCountFeatureModel : PlayCountFeatureModel {
  int PlayCountInterval = 0;

  void Visit(auto& f) {
    PlayCountFeatureModel::Visit(f);
    f("play_count_interval", PlayCountInterval);
  }
};

// A boost that a video buys for a while and that can be had again some time later.
struct TimedFeatureModel : PlayCountFeatureModel {
  bool ShowButtonAlways = false;  // otherwise the lobby's button comes with the first use
  int64_t DurationMs = 0;
  int64_t IntervalMs = 0;  // from one use to the next

  // Until it can be used again; 0 when it can. A use in the future is of a clock that was set back since.
  int64_t RemainingMs(int64_t lastUse, int64_t now) const {
    if (lastUse <= 0 || lastUse > now) return 0;
    return std::max<int64_t>(0, IntervalMs - (now - lastUse));
  }

  void Visit(auto& f) {
    PlayCountFeatureModel::Visit(f);
    f("show_button_always", ShowButtonAlways);
    f("duration_ms", DurationMs);
    f("interval_ms", IntervalMs);
  }
};

// Covers the slots up to a multiplier; they pay that multiplier meanwhile.
struct ShieldModel : TimedFeatureModel {
  float Threshold = 0;

  void Visit(auto& f) {
    TimedFeatureModel::Visit(f);
    f("threshold", Threshold);
  }
};

struct JackpotModel : ShieldModel {};

// A gate on the board: a ball that falls through comes out as several.
struct MultiplyGateModel : TimedFeatureModel {
  std::vector<std::vector<int>> AvailableRows;  // of pegs, from the top, for each board
  std::vector<float> MultipliersByChance;       // weights of a gate of 1, 2, 3...
  int CoveredPegCount = 0;

  void Visit(auto& f) {
    TimedFeatureModel::Visit(f);
    f("available_rows", AvailableRows);
    f("multipliers_by_chance", MultipliersByChance);
    f("covered_peg_count", CoveredPegCount);
  }
};

// Lasts for a number of plays, not for a time.
struct HyperDriveModel : TimedFeatureModel {
  int PlayCount = 0;
  int StepCount = 0;  // that each of those plays advances a ring

  void Visit(auto& f) {
    PlayCountFeatureModel::Visit(f);
    f("play_count", PlayCount);
    f("interval_ms", IntervalMs);
    f("step_count", StepCount);
    f("show_button_always", ShowButtonAlways);
  }
};

// Given and used up at once, so it has neither a duration nor a button of its own before the first use.
struct FreeBallsModel : TimedFeatureModel {
  int BallCount = 0;

  void Visit(auto& f) {
    PlayCountFeatureModel::Visit(f);
    f("ball_count", BallCount);
    f("interval_ms", IntervalMs);
  }
  void Validate() const {
    if (BallCount < 0 || BallCount > 100) throw std::runtime_error("more balls than can fall at once");
  }
};

enum class StreakRewardType : int { Step, Gem, Popup };

struct StreakBarStepModel {
  StreakRewardType Type = StreakRewardType::Step;
  gems::MenuType MenuType = gems::MenuType::Main;  // what a Popup step opens
  int64_t Reward = 0;                              // what a Gem step pays

  void Visit(auto& f) {
    f("type", Type);
    f("menu_type", MenuType);
    f("reward", Reward);
  }
  void Validate() const {
    if (NameOf(Type).empty()) throw std::runtime_error("a step of an unknown type");
  }
};

struct StreakBarModel {
  bool Enabled = false;
  bool IsStreak = false;  // a lost round sends the bar back to its start
  std::vector<StreakBarStepModel> Steps;
  int CompletionResetCount = 1;  // times that the last step is reached before the bar starts over

  void Visit(auto& f) {
    f("enabled", Enabled);
    f("is_streak", IsStreak);
    f("steps", Steps);
    f("completion_reset_count", CompletionResetCount);
  }
  void Validate() { CompletionResetCount = std::max(CompletionResetCount, 1); }
};

}  // namespace gems
