/*
 * Checks the settings of a game and draws a complete race from them. GetRace first draws the odds,
 * then a winner with chances that follow from these odds, and last a path for each runner that
 * fits the result. A runner is the same index in the odds, the winner's id and the paths, so the
 * order must not change after the odds are shuffled.
 */
#include "games/specialty/zanteo/ZanteoModel.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "foundation/draws/RandomDistribution.h"
#include "foundation/util/EnumerableUtils.h"

namespace gems {
namespace {

void Require(bool isFine, const char* fault) {
  if (!isFine) throw std::runtime_error(fault);
}
bool IsWithin(int value, int least, int most) { return least <= value && value <= most; }

// Halves go to the even digit in the usual rounding mode: 2.25 becomes 2.2, 2.75 becomes 2.8.
float WithOneDecimal(float odd) { return std::nearbyint(odd * 10) / 10; }

// The kinds take turns until the field is full.
std::vector<float> DrawOdds(const ZanteoModel& model) {
  Random& random = Random::Default();
  std::vector<float> odds;
  while (std::ssize(odds) < model.MaxHorseCount) {
    for (const HorseModel& kind : model.Horses) {
      // 64 bits keep the + 1 from overflowing at the largest int.
      const auto drawn = random.Whole<int64_t>(kind.MinHorseNumber, int64_t{kind.MaxHorseNumber} + 1);
      // Cut to the places left: with six places, draws of 2, 3 and 4 give 2, 3 and 1. A full field
      // gives 0, which also ends the inner loop.
      const int64_t count = std::min<int64_t>(drawn, model.MaxHorseCount - std::ssize(odds));
      if (count == 0) break;  // and the first kind is asked again
      for (int64_t i = 0; i < count; ++i)
        odds.push_back(WithOneDecimal(random.Between(kind.MinOdd(), kind.MaxOdd())));
    }
  }
  EnumerableUtils::Shuffle(odds);
  return odds;
}

// Parts of all sizes, none of them negative. What one has more, the next has less: nobody stops for long.
std::vector<float> DivideFloatRandomly(float number, int count) {
  Random& random = Random::Default();
  const auto sumOf = [](const std::vector<float>& parts) {
    return std::accumulate(parts.begin(), parts.end(), 0.0f);
  };
  const float equal = number / static_cast<float>(count);
  float carry = 0;
  std::vector<float> parts;
  for (int i = 0; i < count; ++i) {
    // For 1 in 4 parts the first lies between 0.125 and 0.24. If it is 0.15, 0.1 is carried on and
    // the next lies between 0.175 and 0.34.
    const float least = (equal + carry) * 0.5f, most = equal + carry - 0.01f;
    parts.push_back(random.Between(least, std::max(least, most)));
    carry = equal - parts.back();
  }
  const float rest = number - sumOf(parts);
  // Of a rest of 0.2 in 4 parts, three get 0.05 each; the last 0.05 goes to a part drawn below,
  // along with what rounding has left.
  for (int i = 0; i < count - 1; ++i) parts[i] += rest / static_cast<float>(count);
  parts[random.Whole<size_t>(0, parts.size() - 1)] += number - sumOf(parts);
  return parts;
}

}  // namespace

void HorseModel::Validate() const {
  Require(IsWithin(MinHorseNumber, 0, MaxHorseNumber), "an impossible number of runners");
  Require(MinOddWager != 0 && MaxOddWager != 0, "odds without a wager");
  // Tested after rounding, since GetRace divides by the rounded odds: 1 to 25 is 0.04 and would
  // become 0.
  Require(WithOneDecimal(MinOdd()) > 0 && WithOneDecimal(MaxOdd()) > 0, "odds that pay nothing");
}

void ZanteoModel::Validate() {
  // DrawOdds returns to the first kind after each 0, so it would never end if that kind could give
  // none.
  Require(!Horses.empty() && Horses.front().MaxHorseNumber > 0, "a first kind without runners");
  Require(IsWithin(MaxHorseCount, 1, kMostHorses), "an impossible number of runners");
  Require(IsWithin(SingleSampleSize, 1, 10'000), "an impossible number of samples");
  Require(IsWithin(NumberOfRunPathParts, 1, 10'000), "an impossible number of parts of the way");
  Require(IsWithin(RaceTime, 1, 600'000) && IsWithin(RaceTimeOffset, 0, 60'000),
          "an impossible time for a race");
  // Put this way round, the test also catches NaN, for which each comparison is false.
  if (!(SlowerHorseRunningDistance >= 0 && SlowerHorseRunningDistance < 1)) SlowerHorseRunningDistance = 0.7f;
}

Zanteo ZanteoModel::GetRace() const {
  Zanteo race{.HorseOdds = DrawOdds(*this)};
  std::vector<int> runners(race.HorseOdds.size());
  std::iota(runners.begin(), runners.end(), 0);
  std::vector<float> chances;
  for (const float odd : race.HorseOdds) chances.push_back(1 / odd);
  // What they exceed 1 by is taken from the last runner; what they lack goes to the first.
  race.WinnerHorseId = RandomDistribution(runners, chances, SingleSampleSize).GetValue();

  for (const int runner : runners) {
    const bool isWinner = runner == race.WinnerHorseId;
    // A loser may lead on the way but ends at 0.99 at most, short of the winner's 1.
    const float distance = isWinner ? 1 : Random::Default().Between(SlowerHorseRunningDistance, 0.99f);
    std::vector<float> path = DivideFloatRandomly(distance, NumberOfRunPathParts);
    // Turns parts into places on the track: 0.2, 0.3, 0.5 become 0.2, 0.5, 1.
    std::partial_sum(path.begin(), path.end(), path.begin());
    race.RunPaths.push_back(std::move(path));
  }
  return race;
}

}  // namespace gems
