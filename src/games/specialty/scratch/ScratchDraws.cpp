/*
 * Decides what a card holds before it is shown. Generate draws one item from the sequence of this
 * kind of card, puts its multiplier down as often as a win needs, and lets FillRemainingRandom
 * complete the cells with values that cannot win by accident.
 */
#include "games/specialty/scratch/ScratchDraws.h"

#include <algorithm>
#include <set>

#include "foundation/util/EnumerableUtils.h"
#include "foundation/util/ListExtensions.h"
#include "platform/base/Log.h"
#include "platform/data/Format.h"

namespace gems {

ScratchDraw ScratchDraws::Generate(const SegmentedScratchCardModel& segment, int riskIndex, int cardIndex) {
  constexpr int kSamples = 1000;
  const ScratchCardModel& card =
      ListExtensions::AtNearest(ListExtensions::AtNearest(segment.Risks, riskIndex).Cards, cardIndex);
  // Segment, risk and card each have a part in the key, as in "scratch_s0_r1_b2", so that their
  // sequences do not mix.
  const std::string key = Format("scratch_s{0}_r{1}_b{2}", segment.MinPlayCount, riskIndex, cardIndex);
  _outcomes.AddDistribution(card.Probabilities(), kSamples, key, 1);

  ScratchDraw draw{.item = card.Items.at(_outcomes.GetValue(key)), .winningCount = card.WinningItemCount};
  if (!card.SkinContentKeys.empty()) draw.skin = EnumerableUtils::PickRandom(card.SkinContentKeys);
  if (draw.item.IsWinning()) {
    draw.multipliers.assign(static_cast<size_t>(card.WinningItemCount), draw.item.Multiplier);
  }
  std::vector<float> candidates;
  for (const ScratchCardItemModel& item : card.Items) {
    if (item.IsWinning()) candidates.push_back(item.Multiplier);
  }
  // The winner's own multiplier is among the candidates too, but is left out there because the
  // card already holds it. On a loss the list is still empty and every cell is filled.
  FillRemainingRandom(draw.multipliers, candidates, card.ItemCount, card.WinningItemCount);
  return draw;
}

void FillRemainingRandom(std::vector<float>& values, const std::vector<float>& candidates, int totalCount,
                         int matchCount) {
  // Each value may occur once less than a win needs. With 9 cells and 3 to match, a win leaves 6
  // cells, for which 3 other amounts at 2 copies each are enough; a loss needs 5 amounts.
  const auto copies = static_cast<size_t>(matchCount - 1);
  const auto remaining = static_cast<size_t>(totalCount) - values.size();
  const std::set<float> different(candidates.begin(), candidates.end());
  std::vector<float> pool;
  for (const float value : different) {
    if (std::ranges::count(values, value) == 0) pool.insert(pool.end(), copies, value);
  }

  if (pool.size() < remaining) {
    LogError(
        "Not enough unique items to fill the card without breaking max unique item count constraint. "
        "Filling with random values.");
    const float largest = different.empty() ? 0 : *different.rbegin();
    const float step = different.size() >= 2
                           ? largest - *different.begin() / static_cast<float>(different.size() - 1)
                       : largest > 0 ? largest
                                     : 1;
    for (int i = 1; pool.size() < remaining; ++i) {
      pool.insert(pool.end(), copies, largest + step * static_cast<float>(i));
    }
  }
  EnumerableUtils::Shuffle(pool);
  values.insert(values.end(), pool.begin(), pool.begin() + static_cast<std::ptrdiff_t>(remaining));
  // Mixes the winning values, which stood at the front, among the others.
  EnumerableUtils::Shuffle(values);
}

}  // namespace gems
