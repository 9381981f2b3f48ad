#pragma once

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <vector>

#include "frame/menu/BaseMainMenu.h"
#include "shell/config/GameRecords.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// For games whose boards, odds and bets depend on how much the player has played: knows the segment that is
// in force, and how many plays are left until the next one.
template <typename Model, typename Segment, typename ControlGroupType, typename MachineType,
          typename Menu = BaseMainMenu>
class BaseMainMenuSegmented : public MainMenuOf<Model, ControlGroupType, MachineType, Menu> {
  using Base = MainMenuOf<Model, ControlGroupType, MachineType, Menu>;

 public:
  // Looks again when the plays of the present segment are used up, or when forced. Says whether it did.
  virtual bool TryToUpdateSegment(bool force) {
    if (!force && _remainingPlayCountToRefreshSegment > 0) return false;
    const std::vector<Segment>& segments = this->MachineModel().Segments;
    const int64_t plays = this->Account().TotalPlayCount();
    const Segment* current = FindSegment(segments, plays, &Segment::MinPlayCount);
    if (!current) throw std::logic_error("No segment for " + std::to_string(plays) + " plays");
    _currentSegment = current;
    _segmentIndex = static_cast<int>(current - segments.data());
    _remainingPlayCountToRefreshSegment = kNever;
    for (const Segment& later : segments) {
      if (later.MinPlayCount <= plays) continue;
      _remainingPlayCountToRefreshSegment =
          std::min(_remainingPlayCountToRefreshSegment, later.MinPlayCount - plays);
    }
    return true;
  }

  // Once for each finished play.
  bool ProgressRemainingPlayCount() {
    --_remainingPlayCountToRefreshSegment;
    return TryToUpdateSegment(false);
  }

  int segmentIndex() const { return _segmentIndex; }
  // Stays as it is when a new configuration arrives in the middle of a round.
  const Segment& currentSegment() const { return *_currentSegment; }

  int SegmentForReports() const override { return currentSegment().MinPlayCount; }

  void UpdateConfig() override {
    TryToUpdateSegment(true);
    Base::UpdateConfig();
  }
  void UpdateBoard() override {
    TryToUpdateSegment(false);
    Base::UpdateBoard();
  }

 private:
  static constexpr int64_t kNever = std::numeric_limits<int>::max();

  int _segmentIndex = 0;
  const Segment* _currentSegment = nullptr;
  int64_t _remainingPlayCountToRefreshSegment = 0;
};

}  // namespace gems
