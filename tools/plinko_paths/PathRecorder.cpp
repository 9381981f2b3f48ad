/*
 * Simulates falls until each slot has its paths, and stores them relative to the spawner in
 * tenths. For each path a way of gaps is drawn from the slot upwards, and Follow leads the chip
 * down it row by row, going back to an earlier Moment when the chip strays. The contact callback
 * notes bounces and touches, and ReturnTo clears these notes, so they tell of the current attempt
 * only. Ways and bounces draw from one generator, so the seed settles the result.
 */
#include "plinko_paths/PathRecorder.h"

#include <limits>

namespace gems {

PathRecorder::PathRecorder(int rows, uint64_t seed) : _board(rows, Motion::Falling), _random(seed) {
  for (int row = 0; row < rows; ++row) _gapUses.emplace_back(BoardGeometry::GapsIn(row));
  // The world keeps a pointer into this object, as the callback below does, so the recorder must
  // not move.
  _board.world.random = &_random;
  _board.world.onContact = [this](const Contact& contact) {
    if (contact.self != _board.chip || contact.phase == Contact::Phase::Leave) return;
    switch (_board.world.Get(contact.other).kind) {
      case PathBoard::Peg: _hasBounced = true; break;
      case PathBoard::OuterPeg: _hasLeftBoard = true; break;
      case PathBoard::Slot: _slotsTouched.push_back(contact.other); break;
    }
  };
}

BoardPaths PathRecorder::Record() {
  BoardPaths board{.rowCount = _board.geometry.rows};
  for (int slot = 0; slot < _board.geometry.SlotCount(); ++slot) {
    SlotPaths& recorded = board.slots.emplace_back(SlotPaths{.slotIndex = slot});
    while (std::ssize(recorded.paths) < SlotPaths::kRecorded) recorded.paths.push_back(RecordPath(slot));
  }
  return board;
}

ChipPath PathRecorder::RecordPath(int slot) {
  Way way = ChooseWay(slot);
  while (!Follow(way, slot)) way = ChooseWay(slot);
  // Counted only once the way has been followed to its end; abandoned ways leave no trace in later
  // choices.
  for (size_t row = 0; row < way.size(); ++row) ++_gapUses[row][way[row]];

  ChipPath path;
  for (Vec2 point : _points) {
    // An offset of 12.34 becomes 123.4, is rounded to 123 and stored as 12.3.
    const Vec2 tenths = (point - BoardGeometry::kSpawner) * 10;
    path.points.push_back(Vec2{std::round(tenths.x), std::round(tenths.y)} / 10);
  }
  return path;
}

// Of several ways the one that was least used so far, so that chips come by everywhere.
PathRecorder::Way PathRecorder::ChooseWay(int slot) {
  Way best;
  int fewestUses = std::numeric_limits<int>::max();
  for (int i = 0; i < 12; ++i) {
    Way way = DrawWay(slot);
    int uses = 0;
    for (size_t row = 0; row < way.size(); ++row) uses += _gapUses[row][way[row]];
    if (uses >= fewestUses) continue;
    fewestUses = uses;
    best = std::move(way);
  }
  return best;
}

PathRecorder::Way PathRecorder::DrawWay(int slot) {
  Way way(_board.geometry.rows);
  // The gaps of the last row are numbered like the slots beneath them, so the way is drawn
  // backwards from its goal.
  way.back() = slot;
  for (int row = _board.geometry.rows - 2; row >= 0; --row) {
    const int below = way[row + 1];
    // The clamp keeps the gap within its shorter row: above gap 0 it is gap 0 again, whatever is
    // drawn.
    way[row] = std::clamp(below - _random.Whole(0, 2), 0, BoardGeometry::GapsIn(row) - 1);
  }
  return way;
}

bool PathRecorder::Follow(const Way& way, int slot) {
  constexpr int kStarts = 400, kTriesPerRow = 25, kStepsBack = 12;
  const BoardGeometry& geometry = _board.geometry;
  const float reach = geometry.ColumnSpacing() - geometry.PegRadius() - geometry.ChipRadius();
  const int rows = geometry.rows;

  for (int start = 0; start < kStarts; ++start) {
    // The chip starts on the side of its first gap: left for gap 0, otherwise right.
    const float x = _random.Between(0, reach - 0.1f) * (way[0] == 0 ? -1.0f : 1.0f);
    _points = {BoardGeometry::kSpawner + Vec2{x, 0}};
    std::vector<Moment> above{{_points[0], {}, 1}};  // how the chip came to each row
    std::vector<int> tries(rows + 1);
    int stepsBack = 0;

    // The list holds one moment more than rows passed. With 8 rows, sizes 1 to 8 lead through rows
    // 0 to 7, size 9 into the slot, and size 10 means success.
    while (std::ssize(above) <= rows + 1) {
      const int row = static_cast<int>(above.size()) - 1;
      ReturnTo(above.back());
      if (row < rows ? FallThrough(row, way[row]) : FallInto(slot)) {
        above.push_back(Now());
        continue;
      }
      // Chance enters only through a bounce, so a fall without one is not tried again. Otherwise
      // the 25th failure gives the row up.
      if (_hasBounced && ++tries[row] < kTriesPerRow) continue;
      tries[row] = 0;
      // Above row 0 there is nothing to go back to. Steps back are counted over the whole start,
      // and the 13th ends it.
      if (row == 0 || ++stepsBack > kStepsBack) break;
      above.pop_back();
    }
    if (std::ssize(above) > rows + 1) return true;
  }
  return false;
}

bool PathRecorder::FallThrough(int row, int gap) {
  const BoardGeometry& geometry = _board.geometry;
  // A chip that dances on a peg for longer than this looks stuck.
  constexpr float kLongestDance = 0.3f;
  // The time to fall one row from rest: a spacing of 50 under a gravity of 100 takes 1 s, so the
  // chip gets 1.3 s.
  const float freeFall = std::sqrt(2 * geometry.RowSpacing() / kChipFall.gravity);
  for (float time = 0; time < freeFall + kLongestDance; time += kFixedStep) {
    Step();
    if (_hasLeftBoard) return false;
    const Vec2 chip = _points.back();
    if (chip.y < geometry.RowY(row))
      return chip.x > geometry.Peg(row, gap).x && chip.x < geometry.Peg(row, gap + 1).x;
  }
  return false;
}

// The first slot to be touched takes the chip, so it must be the right one and the only one. From there the
// chip sinks to the middle of the slot.
bool PathRecorder::FallInto(int slot) {
  const Rect inside =
      Rect::FromCenter(_board.geometry.Slot(slot), _board.geometry.SlotSize() * kSlotColliderSize);
  while (_slotsTouched.empty()) Step();
  if (_slotsTouched != std::vector{_board.slots[slot]}) return false;
  while (_points.back().y > BoardGeometry::kSlotCenterY) Step();
  return inside.Contains(_points.back());
}

// One point per fixed step; a replay depends on this spacing.
void PathRecorder::Step() {
  _board.world.Step(kFixedStep);
  _points.push_back(_board.world.Get(_board.chip).position);
}

PathRecorder::Moment PathRecorder::Now() const {
  return {_points.back(), _board.world.Velocity(_board.chip), _points.size()};
}

void PathRecorder::ReturnTo(const Moment& moment) {
  _board.world.Teleport(_board.chip, moment.position);
  _board.world.SetVelocity(_board.chip, moment.velocity);
  // Drops what the failed attempt added, so the last point is again the chip's position.
  _points.resize(moment.pointCount);
  _hasBounced = _hasLeftBoard = false;
  _slotsTouched.clear();
}

}  // namespace gems
