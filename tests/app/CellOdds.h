/*
 * Checks that a board of cells returns the given share of the stakes, first by adding up its
 * chances and then by drawing 100,000 boards. Entry n of the chances belongs to boards with n
 * gems, and multiplier n - 1 is paid for n gems, so there must be at least two chances and a
 * multiplier for each but the first.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "games/board/cells/CellGameModel.h"
#include "games/board/cells/RevealDraws.h"
#include "platform/data/Amounts.h"

namespace gems {

// Wherever the player stops, such a board pays back that share of his stakes: by its chances and as it is drawn.
inline void ExpectPaidBack(double share, const CellChanceModel& model, int gemCount, int cellCount,
                           int drawsLength, int64_t stake) {
  const auto& [multipliers, chances] = model;
  for (size_t stop = 1; stop < chances.size(); ++stop) {
    // Whoever stops after this many gems wins on each board that holds as many or more, hence the
    // sum of the tail.
    const double chance = std::accumulate(chances.begin() + static_cast<long>(stop), chances.end(), 0.0);
    const double paidBack = chance * multipliers[stop - 1];
    EXPECT_LT(paidBack, share + 0.0035) << stop << " gems";
    if (multipliers[stop - 1] < 100) EXPECT_GT(paidBack, share - 0.0035) << stop << " gems";
  }

  RevealDraws draws(
      {.probabilities = chances, .gemCount = gemCount, .cellCount = cellCount, .sampleCount = drawsLength});
  constexpr int kBoards = 100'000;
  const int stop = std::min(2, static_cast<int>(chances.size()) - 1);
  const float multiplier = multipliers[static_cast<size_t>(stop) - 1];
  int64_t paid = 0;
  for (int i = 0; i < kBoards; ++i) {
    if (draws.GetAllowedReveals(0) >= stop) paid += TimesRounded(stake, multiplier);
  }
  EXPECT_NEAR(static_cast<double>(paid) / static_cast<double>(kBoards * stake), share,
              0.0035 + 4.5 * std::sqrt(multiplier / kBoards));
}

}  // namespace gems
