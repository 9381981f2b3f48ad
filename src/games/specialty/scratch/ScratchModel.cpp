/*
 * Checks the configured cards and collects their skins. Each Validate looks at its own level alone
 * and throws std::runtime_error at the first broken rule.
 */
#include "games/specialty/scratch/ScratchModel.h"

#include <algorithm>
#include <stdexcept>

namespace gems {

std::vector<float> ScratchCardModel::Probabilities() const {
  std::vector<float> probabilities;
  // In the order of Items, so an index into the weights is also an index into the outcomes.
  for (const ScratchCardItemModel& item : Items) probabilities.push_back(item.Probability);
  return probabilities;
}

void ScratchCardModel::Validate() const {
  if (ItemCount < 1 || ItemCount > kMostCells) throw std::runtime_error("a card has 1 to 50 cells");
  // A card of 9 cells may ask for 2 to 9 equal ones. One of a single cell passes the check above
  // but fails here.
  if (WinningItemCount < 2 || WinningItemCount > ItemCount) {
    throw std::runtime_error("two equal cells are the least that wins, all of them the most");
  }
  if (Items.empty()) throw std::runtime_error("a card without outcomes");
  // A weight of 0 is accepted.
  if (std::ranges::any_of(Items, [](const auto& item) { return item.Probability < 0; })) {
    throw std::runtime_error("a negative weight");
  }
}

void ScratchRiskModel::Validate() const {
  if (Cards.empty()) throw std::runtime_error("a risk without cards");
}

void SegmentedScratchCardModel::Validate() const {
  if (Risks.empty()) throw std::runtime_error("a segment without risks");
}

std::vector<std::string> ScratchModel::GetCardSkinContentKeys() const {
  std::vector<std::string> keys;
  for (const auto& segment : Segments) {
    for (const auto& risk : segment.Risks) {
      for (const auto& card : risk.Cards) {
        for (const std::string& key : card.SkinContentKeys) {
          // Keys keep the order in which they first appear.
          if (std::ranges::count(keys, key) == 0) keys.push_back(key);
        }
      }
    }
  }
  return keys;
}

}  // namespace gems
