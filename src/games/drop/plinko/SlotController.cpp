/*
 * Lays out the row of slots under the board, gives them multipliers and colours, and finds the
 * slot that pays least, pays most or is charged. Setup takes the slots from a pool;
 * UpdateMultipliersWith later feeds the same slots in place. Both write the data before
 * UpdateColors, which reads the multipliers back from the slots, and both call onChanged last,
 * when the row is complete.
 */
#include "games/drop/plinko/SlotController.h"

#include <algorithm>
#include <cstdlib>

#include "foundation/util/EngineUtils.h"
#include "games/drop/plinko/BoardGeometry.h"

namespace gems {

void SlotController::Setup(int lastRowPegCount, float spacing, float pegSize,
                           const std::vector<SlotModel>& slotData, const std::vector<float>& thresholds) {
  if (!_pool) _pool = ObjectPool<Slot>(slot, node(), 9, kMostSlots);
  _pool.ResetPool();
  _spawnedSlots.clear();

  // Slots lie in the gaps between pegs: 10 pegs give 9 slots, with the middle at index 4 and the
  // ends 4 steps away. With an even number of slots the left one of the middle pair counts as step
  // 0.
  const int slotCount = lastRowPegCount - 1;
  const float width = static_cast<float>(slotCount) * spacing + pegSize;
  node().SetSize({width, node().Height()});
  const Vec2 size{width / static_cast<float>(slotCount), node().Height()};
  for (int i = 0; i < slotCount; ++i) {
    // The middle one comes first, the others follow outwards.
    const int steps = std::abs(i - (lastRowPegCount - 2) / 2);
    Slot& next = *_pool.GetObject();
    next.node().SetActive(false);
    next.SetIndex(i);
    next.node().SetSiblingIndex(i);
    next.node().SetSize(size);
    next.node().SetAnchoredPosition(
        {size.x * (static_cast<float>(i) - static_cast<float>(slotCount - 1) / 2), 0});
    next.body->size = size * kSlotColliderSize;
    // The more a slot pays, the longer it is.
    next.face->node().SetOffsets({3, -56.0f * static_cast<float>(steps) / static_cast<float>(slotCount)},
                                 {-3, 0});
    next.Setup(slotData.at(i), 0.1s * steps);
    next.node().SetActive(true);
    _spawnedSlots.emplace_back(next);
  }
  UpdateColors(thresholds);
  onChanged();
}

void SlotController::UpdateMultipliersWith(const std::vector<SlotModel>& slotData,
                                           const std::vector<float>& thresholds) {
  // Needs an entry for each slot, from left to right: at() throws on a shorter list, while surplus
  // entries are ignored.
  for (size_t i = 0; i < _spawnedSlots.size(); ++i) _spawnedSlots[i]->UpdateSlotData(slotData.at(i));
  UpdateColors(thresholds);
  onChanged();
}

// Takes the thresholds by value because it sorts them, which leaves the caller's list as it was.
void SlotController::UpdateColors(std::vector<float> thresholds) {
  if (thresholds.empty()) {
    const std::vector<Color> gradient = EngineUtils::GenerateGradientPoints(colors, SlotCount());
    for (size_t i = 0; i < _spawnedSlots.size(); ++i) _spawnedSlots[i]->SetColor(gradient[i], Color::White());
    return;
  }
  std::ranges::sort(thresholds);
  const auto bandOf = [&](float multiplier) {
    // Counts the thresholds not above the multiplier. With 2 and 10, a multiplier of 1.5 falls in
    // band 0, 2 in band 1 and 10 in band 2, so there has to be one band more than thresholds.
    return static_cast<size_t>(std::ranges::upper_bound(thresholds, multiplier) - thresholds.begin());
  };
  // Within a band the smallest multiplier has the inner colour, the largest the outer one.
  std::vector<std::vector<float>> steps(bands.size());
  for (const auto& each : _spawnedSlots)
    steps.at(bandOf(each->Model().Multiplier)).push_back(each->Model().Multiplier);
  for (auto& multipliers : steps) {
    std::ranges::sort(multipliers);
    // Equal multipliers must share one rank, or slots that pay the same would differ in colour.
    const auto repeated = std::ranges::unique(multipliers);
    multipliers.erase(repeated.begin(), repeated.end());
  }
  for (const auto& each : _spawnedSlots) {
    const float multiplier = each->Model().Multiplier;
    // No range check is needed here, since the loop above has put the same multiplier through
    // at().
    const Band& band = bands[bandOf(multiplier)];
    const std::vector<float>& all = steps[bandOf(multiplier)];
    const auto rank = static_cast<float>(std::ranges::find(all, multiplier) - all.begin());
    // Multipliers 2, 3 and 5 in one band get the shares 0, 0.5 and 1. A lone value takes the outer
    // colour, which also avoids a division by zero.
    const float share = all.size() > 1 ? rank / static_cast<float>(all.size() - 1) : 1;
    each->SetColor(Mix(band.inner, band.outer, share), band.text);
  }
}

Ref<Slot> SlotController::Lowest() const {
  std::vector<Ref<Slot>> ordinary = _spawnedSlots;
  // Works on a copy of the list, so the row itself keeps its slots.
  std::erase_if(ordinary, [](const auto& each) { return each->BonusActive(); });
  const auto lowest =
      std::ranges::min_element(ordinary, {}, [](const auto& each) { return each->Multiplier(); });
  return lowest == ordinary.end() ? nullptr : *lowest;
}

Ref<Slot> SlotController::Highest() const {
  // Unlike Lowest, this also considers slots with an active bonus. It needs a row that has been
  // set up.
  return *std::ranges::max_element(_spawnedSlots, {}, [](const auto& each) { return each->Multiplier(); });
}

Ref<Slot> SlotController::ChargedSlot() const {
  const auto charged = std::ranges::find(_spawnedSlots, Slot::ChargeState::ChargeCompleted,
                                         [](const auto& each) { return each->CurrentChargeState(); });
  return charged == _spawnedSlots.end() ? nullptr : *charged;
}

}  // namespace gems
