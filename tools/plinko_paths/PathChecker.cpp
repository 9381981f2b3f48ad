/*
 * Replays recorded paths in a contact world and describes what is wrong with them in words. For
 * one board, a single Replay takes the paths in turn: it first checks the points by geometry
 * alone, then moves the chip along them and reads the flags that the contact callback sets. Flags
 * about pegs and slots are cleared between paths, while those for bonus points add up over the
 * board, so the missed ones may be counted only after the last path. The overload for all boards
 * repeats this for each size that is needed.
 */
#include "plinko_paths/PathChecker.h"

#include <fmt/format.h>

#include <algorithm>

#include "plinko_paths/PathBoard.h"

namespace gems {
namespace {

// The callback holds this object's address and _geometry refers into _board, so a Replay must stay
// where it was built.
class Replay {
 public:
  explicit Replay(int rows) : _board(rows, Motion::Moved), _geometry(_board.geometry) {
    AddPegCores();
    AddBonusPoints();
    _board.world.onContact = [this](const Contact& contact) {
      // A lasting contact has to count too, because _touchesPeg is cleared before each step.
      if (contact.self == _board.chip && contact.phase != Contact::Phase::Leave) OnTouch(contact.other);
    };
  }

  // What is wrong with the path; empty when nothing is.
  std::string Play(const ChipPath& path, int slot) {
    _points.clear();
    for (Vec2 point : path.points) {
      // Comparisons with NaN are false, so the range checks below would let such a point through.
      if (!std::isfinite(point.x) || !std::isfinite(point.y)) return "has a point that is no number";
      // Paths are stored relative to the spawner, while the world and the geometry use board
      // coordinates.
      _points.push_back(point + BoardGeometry::kSpawner);
    }
    if (_points.size() < 2) return "is too short";
    // With columns 100 apart and radii of 10 and 15 a chip may start up to 75 off the middle. The
    // recorder stays 0.1 within the same bound, which leaves room for rounding.
    const float reach = _geometry.ColumnSpacing() - _geometry.PegRadius() - _geometry.ChipRadius();
    if (path.points[0].y != 0 || std::abs(path.points[0].x) > reach) return "does not start at the spawner";
    if (std::string fault = CheckRows(); !fault.empty()) return fault;
    return CheckTouches(slot);
  }

  int BonusPointsMissed() const { return static_cast<int>(std::ranges::count(_bonusReached, false)); }

 private:
  // Counting on from Other keeps these apart from the board's own kinds.
  enum Kind : uint8_t { PegCore = PathBoard::Other, Bonus };

  // No chip may sink deeper into a peg than a player can see.
  void AddPegCores() {
    // A peg of radius 10 gets a core of 9.5, so touching the core means being more than half a
    // unit deep.
    constexpr float kUnseenDepth = 0.5f;
    const Shape core = Shape::Circle(_geometry.PegRadius() - kUnseenDepth);
    for (int row = 0; row < _geometry.rows; ++row) {
      for (int peg = 0; peg < BoardGeometry::PegsIn(row); ++peg) {
        _board.world.Add(
            {.position = _geometry.Peg(row, peg), .shape = core, .isTrigger = true, .kind = PegCore});
      }
    }
  }

  void AddBonusPoints() {
    for (const Vec2 at : _geometry.BonusPoints()) {
      _bonuses.push_back(_board.world.Add({.position = at,
                                           .shape = Shape::Box(_geometry.BonusSize() * kBonusColliderSize),
                                           .isTrigger = true,
                                           .kind = Bonus}));
    }
    _bonusReached.resize(_bonuses.size());
  }

  void OnTouch(BodyId other) {
    switch (_board.world.Get(other).kind) {
      case PathBoard::Peg: _touchesPeg = true; break;
      case PathBoard::OuterPeg: _touchesOuterPeg = true; break;
      case PathBoard::Slot: _slotsTouched.push_back(other); break;
      case PegCore: _isInsidePeg = true; break;
      case Bonus: _bonusReached[std::ranges::find(_bonuses, other) - _bonuses.begin()] = true; break;
    }
  }

  // In every row the chip falls between two pegs of the triangle.
  std::string CheckRows() const {
    for (int row = 0; row < _geometry.rows; ++row) {
      const float y = _geometry.RowY(row);
      bool hasPassed = false;
      for (size_t i = 1; i < _points.size(); ++i) {
        const Vec2 from = _points[i - 1], to = _points[i];
        // Just one end may lie above the row. A point exactly on it counts as below, so a crossing
        // is not found twice, and the heights differ, so the division is sound.
        if ((from.y > y) == (to.y > y)) continue;
        hasPassed = true;
        const float x = Lerp(from.x, to.x, (y - from.y) / (to.y - from.y));
        // Peg 0 is the leftmost of the triangle. If it stands at -150, x may be at most 150 to
        // either side of the middle.
        if (std::abs(x) > -_geometry.Peg(row, 0).x) return fmt::format("passes beside row {}", row);
      }
      if (!hasPassed) return fmt::format("does not reach row {}", row);
    }
    return {};
  }

  std::string CheckTouches(int slot) {
    _isInsidePeg = _touchesOuterPeg = false;
    _slotsTouched.clear();
    // The chip still stands where the last path left it.
    _board.world.Teleport(_board.chip, _points[0]);

    bool touchedBefore = false;
    for (size_t i = 0; i < _points.size(); ++i) {
      _touchesPeg = false;
      _board.world.MoveTo(_board.chip, _points[i]);
      _board.world.Step(kFixedStep);
      if (_isInsidePeg) return fmt::format("sinks into a peg at point {}", i);
      if (_touchesOuterPeg) return fmt::format("touches a peg of the square board at point {}", i);
      // A bounce cuts its own step short and turns the next one.
      if (i >= 2 && !touchedBefore && !_touchesPeg && !IsFreeFall(i)) {
        // The turn is measured over points i - 2 to i, so the bounce lies at the middle one: for i
        // = 7 that is point 6.
        return fmt::format("bounces off nothing at point {}", i - 1);
      }
      // A touch at this point also excuses the turn found at the next one, which compares the ways
      // before and after it.
      touchedBefore = _touchesPeg;
      if (!_slotsTouched.empty()) break;
    }
    // Comparing with a list of one catches a wrong slot, no slot and two slots touched in the same
    // step.
    if (_slotsTouched != std::vector{_board.slots[slot]})
      return "does not touch its own slot first and alone";
    const Rect inside = Rect::FromCenter(_geometry.Slot(slot), _geometry.SlotSize() * kSlotColliderSize);
    if (!inside.Contains(_points.back())) return "does not end inside its slot";
    return {};
  }

  // Whether the way to point i goes on from the one before as gravity alone would have it.
  bool IsFreeFall(size_t i) const {
    // Each rounding is off by at most 0.05 and the middle point counts twice, so the error is at
    // most 0.05 * (1 + 2 + 1) = 0.2.
    constexpr float kRounding = 0.25f;  // three points, each rounded to tenths
    // The change between two successive steps: zero at constant speed, and minus gravity times the
    // step squared in a free fall.
    const Vec2 turn = _points[i] - _points[i - 1] * 2 + _points[i - 2];
    return std::abs(turn.x) < kRounding &&
           std::abs(turn.y + kChipFall.gravity * kFixedStep * kFixedStep) < kRounding;
  }

  PathBoard _board;
  const BoardGeometry& _geometry;
  std::vector<BodyId> _bonuses;
  std::vector<bool> _bonusReached;

  std::vector<Vec2> _points;
  std::vector<BodyId> _slotsTouched;
  bool _touchesPeg = false;
  bool _touchesOuterPeg = false;
  bool _isInsidePeg = false;
};

}  // namespace

std::vector<std::string> FindFaults(const BoardPaths& board) {
  // On smaller boards some points lie where no chip comes by on its way to a slot.
  constexpr int kFewestRowsWithBonuses = 7;

  const BoardGeometry geometry{board.rowCount};
  // Shared by all slots, since a bonus point need only be met by one path of the board.
  Replay replay(board.rowCount);
  std::vector<std::string> faults;
  // Goes by the slots the board should have, so a slot without an entry is reported with 0 paths.
  for (int slot = 0; slot < geometry.SlotCount(); ++slot) {
    int count = 0;
    for (const SlotPaths& recorded : board.slots) {
      if (recorded.slotIndex != slot) continue;
      for (const ChipPath& path : recorded.paths) {
        const std::string fault = replay.Play(path, slot);
        if (!fault.empty())
          faults.push_back(fmt::format("{} rows, slot {}: path {} {}", board.rowCount, slot, count, fault));
        ++count;
      }
    }
    if (count != SlotPaths::kRecorded)
      faults.push_back(fmt::format("{} rows, slot {}: {} paths", board.rowCount, slot, count));
  }
  if (const int missed = replay.BonusPointsMissed(); missed > 0 && board.rowCount >= kFewestRowsWithBonuses) {
    faults.push_back(fmt::format("{} rows: {} bonus points are out of reach", board.rowCount, missed));
  }
  return faults;
}

std::vector<std::string> FindFaults(const PathData& paths) {
  std::vector<std::string> faults;
  for (int rows = BoardGeometry::kFewestRows; rows <= BoardGeometry::kMostRows; ++rows) {
    const auto board = std::ranges::find(paths.boards, rows, &BoardPaths::rowCount);
    if (board == paths.boards.end()) {
      faults.push_back(fmt::format("{} rows: no paths", rows));
    } else {
      std::ranges::move(FindFaults(*board), std::back_inserter(faults));
    }
  }
  return faults;
}

}  // namespace gems
