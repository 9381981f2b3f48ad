#pragma once

#include <vector>

#include "platform/base/Math.h"
#include "platform/contacts/ContactWorld.h"

namespace gems {

// How chips fall, on the recorded paths as well as when a gate lets them go. The turned normal keeps a chip
// from coming to rest on top of a peg.
inline constexpr FallRules kChipFall{.gravity = 5000,
                                     .minRestitution = 0.2f,
                                     .maxRestitution = 0.45f,
                                     .minBounceSpeed = 80,
                                     .slideKept = 0.9f,
                                     .normalTurn = 0.25f,
                                     .touchDepth = 0.25f};

// The colliders, as shares of the size at which the thing is drawn.
inline constexpr float kChipColliderRadius = 0.46f;
inline constexpr float kPegColliderRadius = 0.45f;
inline constexpr float kSlotColliderSize = 0.85f;
inline constexpr float kBonusColliderSize = 1.05f;

// Where everything stands on a board with this many rows of pegs, in canvas units around the board's centre.
// The recorded paths fit these numbers and no others: whoever changes one records the paths again.
struct BoardGeometry {
  static constexpr Vec2 kSize{960, 900};
  static constexpr int kFewestRows = 2, kMostRows = 16;
  static constexpr int kTopRowPegs = 3;
  static constexpr Vec2 kSpawner{0, kSize.y / 2 + 90};
  static constexpr float kSlotHeight = 80;
  static constexpr float kSlotCenterY = -kSize.y / 2 - 70;

  int rows;

  constexpr float ColumnSpacing() const { return kSize.x / static_cast<float>(rows + 1); }
  constexpr float RowSpacing() const { return kSize.y / static_cast<float>(rows - 1); }
  constexpr float ChipSize() const { return std::min(0.42f * ColumnSpacing(), 48.0f); }
  constexpr float PegSize() const { return std::min(0.24f * ColumnSpacing(), 28.0f); }
  constexpr float ChipRadius() const { return ChipSize() * kChipColliderRadius; }
  constexpr float PegRadius() const { return PegSize() * kPegColliderRadius; }

  // Row 0 is the top one, peg 0 the leftmost. On a square board more pegs, with numbers below 0 and from
  // PegsIn(row) on, fill every row up to the width of the last one.
  static constexpr int PegsIn(int row) { return row + kTopRowPegs; }
  constexpr float RowY(int row) const { return kSize.y / 2 - RowSpacing() * static_cast<float>(row); }
  constexpr Vec2 Peg(int row, int peg) const {
    return {ColumnSpacing() * (static_cast<float>(peg) - static_cast<float>(PegsIn(row) - 1) / 2), RowY(row)};
  }

  // Gap g lies between the pegs g and g + 1. Below it stands a peg, past which a chip goes on to gap g or g
  // + 1.
  static constexpr int GapsIn(int row) { return PegsIn(row) - 1; }
  constexpr Vec2 Gap(int row, int gap) const { return (Peg(row, gap) + Peg(row, gap + 1)) * 0.5f; }

  // Slot s lies under gap s of the last row.
  constexpr int SlotCount() const { return rows + 1; }
  constexpr Vec2 SlotSize() const {
    return {(kSize.x + PegSize()) / static_cast<float>(SlotCount()), kSlotHeight};
  }
  constexpr Vec2 Slot(int slot) const {
    return {SlotSize().x * (static_cast<float>(slot) - static_cast<float>(rows) / 2), kSlotCenterY};
  }

  constexpr Vec2 BonusSize() const { return Vec2{ColumnSpacing(), ColumnSpacing()} * 0.5f; }
  // Where bonus items can hang: midway between neighbouring pegs. The configuration lists their weights in this
  // order.
  std::vector<Vec2> BonusPoints() const {
    std::vector<Vec2> points;
    for (int row = 0; row < rows; ++row) {
      for (int peg = 0; peg < PegsIn(row); ++peg) {
        const Vec2 at = Peg(row, peg);
        if (peg + 1 < PegsIn(row)) points.push_back((at + Peg(row, peg + 1)) * 0.5f);
        if (row + 1 == rows) continue;
        points.push_back((at + Peg(row + 1, peg)) * 0.5f);
        points.push_back((at + Peg(row + 1, peg + 1)) * 0.5f);
      }
    }
    return points;
  }
};

}  // namespace gems
