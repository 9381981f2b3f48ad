/*
 * Translates events of the game into ProgressDetails for achievements. MakeAgent picks the event
 * for an achievement type; the agent it returns subscribes in its constructor, and an event then
 * goes through a small function that either fills in the details or returns nothing, in which case
 * no report is made. StreakMovementAgent and BadLuckAgent also remember earlier jumps, and Login
 * has no agent at all. Report is the way back to the achievement, which judges whether the details
 * suffice.
 */
#include "features/achievements/AchievementAgents.h"

#include <algorithm>
#include <optional>

#include "features/endless_chain/EndlessChainItem.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/BoardGameEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/lobby/LeaderboardManager.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

using Details = std::optional<ProgressDetails>;

AccountViewModel& Player() { return *AppContext::Get().account; }

// For what one event says by itself.
template <Event T>
class EventAgent : public AchievementAgent {
 public:
  EventAgent(Report report, std::function<Details(const T&)> detailsOf)
      : _report(std::move(report)), _detailsOf(std::move(detailsOf)) {
    Observer::Get<T>().Subscribe(*this, &EventAgent::OnEvent);
  }

 private:
  void OnEvent(const T& event) {
    if (const Details details = _detailsOf(event)) _report(*details);
  }

  Report _report;
  std::function<Details(const T&)> _detailsOf;
};

// detailsOf is a plain function pointer, so it can't capture; what the event lacks is read through
// Player() when the event arrives.
template <Event T>
Owned<AchievementAgent> On(AchievementAgent::Report report, Details (*detailsOf)(const T&)) {
  return Owned<EventAgent<T>>::Make(std::move(report), detailsOf);
}

// Held through AppLocal and not in an agent, so that the mark outlives achievements that are built
// anew after another sign-in.
struct ReturnOfThisRun {
  bool isCounted = false;
};

Details OfPlay(const PlayEvent& play) {
  return ProgressDetails{.Amount = play.BetAmount,
                         .RiskIndex = play.RiskIndex,
                         .CharacterIndex = Player().SelectedCharacterIndex()};
}

ProgressDetails OfFinish(const FinishEvent& finish) {
  return {.Amount = finish.WinAmount,
          .Multiplier = finish.EarnedMultiplier,
          .RiskIndex = finish.RiskIndex,
          .CharacterIndex = Player().SelectedCharacterIndex()};
}
// Together with OfLoss this splits the finishes without overlap: a WinAmount of 0 is a loss.
Details OfWin(const FinishEvent& finish) {
  return finish.WinAmount > 0 ? Details(OfFinish(finish)) : std::nullopt;
}
Details OfLoss(const FinishEvent& finish) {
  return finish.WinAmount <= 0 ? Details(OfFinish(finish)) : std::nullopt;
}

Details OfChain(const EndlessChainItemClaimEvent& claim) {
  const std::vector<ProductItem>& rewards = claim.Item->Step().Rewards;
  // The first gem reward gives the amount; a step without gems still counts, with 0.
  const auto gems = std::ranges::find(rewards, ProductType::Gem, &ProductItem::ProductType);
  // ProgressCount is one more than the index, so the item at index 4 gives 5.
  return ProgressDetails{.Amount = gems == rewards.end() ? 0 : gems->Value,
                         .ProgressCount = claim.Item->Index() + 1,
                         .TotalCount = claim.Item->TotalCount()};
}

Details OfJump(const ChickenJumpEvent& jump) {
  if (!jump.IsSuccessful) return std::nullopt;
  // A CurrentLaneIndex of 4 with 10 lanes gives a count of 5 and so 50 percent.
  return ProgressDetails{.ProgressCount = jump.CurrentLaneIndex + 1,
                         .TotalCount = jump.TotalLaneCount,
                         .CharacterIndex = Player().SelectedCharacterIndex()};
}

// Jumps that follow each other without a fall.
class StreakMovementAgent : public AchievementAgent {
 public:
  explicit StreakMovementAgent(Report report) : _report(std::move(report)) {
    Observer::Get<ChickenJumpEvent>().Subscribe(*this, &StreakMovementAgent::OnJump);
    Observer::Get<ChickenRestartEvent>().Subscribe(*this, &StreakMovementAgent::OnRestart);
  }

 private:
  void OnJump(const ChickenJumpEvent& jump) {
    // Once set, the mark stays through later successful jumps until a restart, so going on after a
    // fall adds nothing.
    _hasFallen |= !jump.IsSuccessful;
    // Without a fall this jump has succeeded, so OfJump returns details and can be dereferenced.
    if (!_hasFallen) _report(*OfJump(jump));
  }
  void OnRestart(const ChickenRestartEvent&) { _hasFallen = false; }

  Report _report;
  bool _hasFallen = false;
};

// So many falls at the same place.
class BadLuckAgent : public AchievementAgent {
 public:
  BadLuckAgent(Report report, int64_t target) : _report(std::move(report)), _target(target) {
    Observer::Get<ChickenJumpEvent>().Subscribe(*this, &BadLuckAgent::OnJump);
    Observer::Get<ChickenRestartEvent>().Subscribe(*this, &BadLuckAgent::OnRestart);
  }

 private:
  void OnJump(const ChickenJumpEvent& jump) {
    if (jump.IsSuccessful) return;
    // Falls at lanes 4, 4, 2 count 1, 2, 1; successful jumps in between change nothing.
    _falls = jump.CurrentLaneIndex == _lane ? _falls + 1 : 1;
    _lane = jump.CurrentLaneIndex;
    // From the target on, each further fall at the same lane reports again.
    if (_falls >= _target) _report({.CharacterIndex = Player().SelectedCharacterIndex()});
  }
  // With -1 no lane matches, so the first fall after a restart counts as 1 and _falls needs no
  // reset.
  void OnRestart(const ChickenRestartEvent&) { _lane = -1; }

  Report _report;
  int64_t _target;
  int _lane = -1;
  int64_t _falls = 0;
};

}  // namespace

Owned<AchievementAgent> MakeAgent(AchievementType type, int64_t target, AchievementAgent::Report report) {
  switch (type) {
    case AchievementType::Play: return On<PlayEvent>(std::move(report), OfPlay);
    case AchievementType::Win: return On<FinishEvent>(std::move(report), OfWin);
    case AchievementType::Lose: return On<FinishEvent>(std::move(report), OfLoss);
    case AchievementType::Balance:
      return On<BalanceChangedEvent>(
          std::move(report), +[](const BalanceChangedEvent&) -> Details {
            // The whole balance, not the change, which suits the Progress type: that adds only
            // what exceeds the highest so far.
            return ProgressDetails{.Amount = Player().SoftCurrencyBalance()};
          });
    case AchievementType::FortuneWheel:
      return On<FortuneWheelEvent>(
          std::move(report), +[](const FortuneWheelEvent& spin) -> Details {
            return ProgressDetails{.Amount = spin.Reward.Value, .IsRewarded = spin.IsRewarded};
          });
    case AchievementType::LuckyChest:
      return On<LuckyChestEvent>(
          std::move(report), +[](const LuckyChestEvent& chest) -> Details {
            return ProgressDetails{.Amount = chest.Reward.Value};
          });
    case AchievementType::EndlessChain: return On<EndlessChainItemClaimEvent>(std::move(report), OfChain);
    case AchievementType::LeaderboardRank:
      return On<LeaderboardRankChangedEvent>(
          std::move(report), +[](const LeaderboardRankChangedEvent& change) -> Details {
            return ProgressDetails{.Amount = static_cast<int64_t>(change.CurrentPlayerEntry->Score),
                                   .Rank = change.CurrentPlayerEntry->Rank};
          });
    case AchievementType::Respawn:
      return On<ChickenRespawnEvent>(
          std::move(report), +[](const ChickenRespawnEvent&) -> Details {
            return ProgressDetails{.CharacterIndex = Player().SelectedCharacterIndex()};
          });
    case AchievementType::Jump: return On<ChickenJumpEvent>(std::move(report), OfJump);
    case AchievementType::StreakMovement: return Owned<StreakMovementAgent>::Make(std::move(report));
    case AchievementType::BadLuck: return Owned<BadLuckAgent>::Make(std::move(report), target);
    // The days are tested first, so a player who was here today leaves the mark unset. One mark
    // serves every achievement of this type: only the first to ask is told. The details are empty,
    // which is enough where no detail is asked for.
    case AchievementType::Login:
      // There is no event for a player who is back after a day or more: it is told at once, but not again when he
      // signs in a second time.
      if (Player().DaysSinceLastLogin() > 0 && !std::exchange(AppLocal<ReturnOfThisRun>().isCounted, true))
        report({});
      return {};
  }
  return {};
}

}  // namespace gems
