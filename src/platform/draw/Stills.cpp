#include "platform/draw/Stills.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Areas.h"

namespace gems {
namespace {

// Frames. Many things move for a moment and stop. What stands for a short while and then changes after all,
// such as a slow light, will do so again, and has to stand for longer.
constexpr int8_t kSteady = 8, kStands = 4, kStoodLong = 30, kDoubtful = -60;
constexpr size_t kLooking = 8;            // tiles
constexpr float kWorthKeeping = 0.3f;     // times that a tile is painted less
constexpr float kPaintedPerFrame = 0.3f;  // of the surface: keeping everything at once would hold up a frame
constexpr Rect kNowhere{{1e9f, 1e9f}, {-1e9f, -1e9f}};

}  // namespace

void Stills::Begin(int width, int height, bool canKeep) {
  _canKeep = canKeep;
  if (width != _width || height != _height) {
    _width = width, _height = height;
    // Never none: a window can be without any size for a moment.
    _columns = std::max((width + kTile - 1) / kTile, 1), _rows = std::max((height + kTile - 1) / kTile, 1);
    _tiles.assign(size_t(_columns) * size_t(_rows), {});
    _borders.resize(_tiles.size());
  }
  _shapes.clear();
  for (Tile& tile : _tiles) {
    tile.before.swap(tile.looks);
    tile.looks.clear();
    tile.shapes.clear();
  }
  std::ranges::fill(_borders, Borders{});
}

void Stills::Forget() {
  for (Tile& tile : _tiles) tile.kept.clear();
}

Stills::Tiles Stills::Around(const Rect& bounds) const {
  // What has no number for its place, or one that is far beyond any screen, lies on the first or last tile.
  const auto tile = [](float at, int last) {
    const float tiles = at * (1.0f / kTile);
    return tiles > 0 ? tiles < float(last) ? static_cast<int>(tiles) : last : 0;
  };
  constexpr float kInside = 0.01f;  // an edge between two tiles belongs to the first
  return {tile(bounds.min.x, _columns - 1), tile(bounds.min.y, _rows - 1),
          tile(bounds.max.x - kInside, _columns - 1), tile(bounds.max.y - kInside, _rows - 1)};
}

void Stills::Add(const Rect& bounds, uint64_t look, Effect effect) {
  const int shape = static_cast<int>(_shapes.size());
  const Tiles tiles = Around(bounds);
  _shapes.push_back({bounds, tiles, effect});
  for (int row = tiles.top; row <= tiles.bottom; ++row)
    for (int column = tiles.left; column <= tiles.right; ++column) {
      Tile& tile = _tiles[size_t(row * _columns + column)];
      tile.looks.push_back(look);
      tile.shapes.push_back(shape);
    }
}

void Stills::Hide(const Rect& area) {
  const auto isInside = [](float from, float to, int tile, int size) {
    return from <= float(tile * kTile) && to >= float(std::min((tile + 1) * kTile, size));
  };
  const Tiles tiles = Around(area);
  for (int row = tiles.top; row <= tiles.bottom; ++row)
    for (int column = tiles.left; column <= tiles.right; ++column) {
      if (!isInside(area.min.x, area.max.x, column, _width) ||
          !isInside(area.min.y, area.max.y, row, _height))
        continue;
      Tile& tile = _tiles[size_t(row * _columns + column)];
      tile.looks.clear();
      tile.shapes.clear();
      _borders[size_t(row * _columns + column)].firstSeen = static_cast<int>(_shapes.size());
    }
}

std::optional<Stills::Step> Stills::StepOf(int shape) const {
  const Tiles& tiles = TilesOf(shape);
  const Step first = StepOf(tiles.left, tiles.top, shape);
  if (tiles.left == tiles.right && tiles.top == tiles.bottom) return first;
  Step step = first;
  bool isPartlyHidden = false;
  for (int row = tiles.top; row <= tiles.bottom; ++row)
    for (int column = tiles.left; column <= tiles.right; ++column) {
      const Step here = StepOf(column, row, shape);
      if (here == Step::Hidden) isPartlyHidden = true;
      if (step == Step::Hidden) step = here;
      if (here != step && here != Step::Hidden) return std::nullopt;
    }
  if (!isPartlyHidden || step == Step::Hidden) return step;
  // Where everything else comes later, a little more is painted faster than cut.
  const bool isSmall = tiles.right - tiles.left <= 1 && tiles.bottom - tiles.top <= 1;
  return isSmall && step == Step::Behind ? std::optional(step) : std::nullopt;
}

void Stills::Decide() {
  if (!_canKeep) return;
  float left = kPaintedPerFrame * float(_tiles.size());
  for (size_t i = 0; i < _tiles.size(); ++i) {
    const size_t index = (_first + i) % _tiles.size();
    Tile& tile = _tiles[index];
    Borders& borders = _borders[index];
    CountSteady(tile);
    const bool isKept = FindKept(tile);
    if (!isKept) tile.kept.clear();
    // More may have come to rest around what is kept: some look in each frame.
    if (left > 0 && (!isKept || i < kLooking)) {
      const float x = float(int(index) % _columns * kTile), y = float(int(index) / _columns * kTile);
      const Stretch best = FindBest(tile, {{x, y}, {x + kTile, y + kTile}});
      if (best.worth > (isKept ? tile.worth : 0) + kWorthKeeping) {
        const auto from = tile.looks.begin() + ptrdiff_t(best.from);
        tile.kept.assign(from, from + ptrdiff_t(best.count));
        tile.place = best.from, tile.worth = best.worth, tile.isGround = best.isGround;
        borders.isStale = true;
        left -= best.worth + 1;
      }
    }
    if (tile.kept.empty()) continue;
    borders.keptFrom = tile.shapes[tile.place];
    borders.keptTo = tile.shapes[tile.place + tile.kept.size() - 1] + 1;
  }
  _first = (_first + kLooking) % _tiles.size();
}

void Stills::CountSteady(Tile& tile) {
  const std::vector<uint64_t>&now = tile.looks, &before = tile.before;
  if (now == before && tile.steady.size() == now.size()) {
    for (int8_t& frames : tile.steady) frames = std::min<int8_t>(frames + 1, kStoodLong);
    return;
  }
  std::vector<int8_t> steady(now.size());
  if (tile.steady.size() == before.size()) {
    const auto isSame = [&](size_t i, size_t old) {
      if (now[i] != before[old]) return false;
      steady[i] = std::min<int8_t>(tile.steady[old] + 1, kStoodLong);
      return true;
    };
    if (now.size() == before.size()) {
      for (size_t i = 0; i < now.size(); ++i) {
        if (isSame(i, i)) continue;
        // One that is lifted in front of others only changes their order.
        const auto moved = std::ranges::find(before, now[i]);
        if (moved != before.end() && isSame(i, size_t(moved - before.begin()))) continue;
        const int8_t stood = tile.steady[i];
        steady[i] = (stood >= 0 && stood < kStands) || stood == kStoodLong ? 0 : kDoubtful;
      }
    } else {
      // Something has come or gone, which leaves what is behind and in front of it as it was.
      const size_t shorter = std::min(now.size(), before.size());
      size_t same = 0;
      while (same < shorter && isSame(same, same)) ++same;
      for (size_t i = 1; i <= shorter - same && isSame(now.size() - i, before.size() - i); ++i) {
      }
    }
  }
  tile.steady = std::move(steady);
}

bool Stills::FindKept(Tile& tile) {
  const size_t count = tile.kept.size();
  if (count == 0 || tile.looks.size() < count) return false;
  const auto begin = tile.looks.begin();
  if (tile.place + count <= tile.looks.size() &&
      std::equal(tile.kept.begin(), tile.kept.end(), begin + ptrdiff_t(tile.place)))
    return true;
  if (tile.isGround) return false;
  const auto found = std::search(begin, tile.looks.end(), tile.kept.begin(), tile.kept.end());
  tile.place = size_t(found - begin);
  return found != tile.looks.end();
}

Stills::Stretch Stills::FindBest(const Tile& tile, const Rect& area) const {
  Stretch best, now;
  Rect lit = kNowhere;
  for (size_t i = 0; i < tile.looks.size(); ++i) {
    if (tile.steady[i] < kSteady) {
      now = {i + 1, 0, 0};
      lit = kNowhere;
      continue;
    }
    const auto& [bounds, tiles, effect] = _shapes[size_t(tile.shapes[i])];
    const Rect shape = Common(bounds, area);
    // A pixel is never brighter than white, however much light is added, and what dims it then begins at
    // that white. A picture without what lies behind can't know where this happens.
    if (effect == Effect::Lights) {
      lit = {{std::min(lit.min.x, shape.min.x), std::min(lit.min.y, shape.min.y)},
             {std::max(lit.max.x, shape.max.x), std::max(lit.max.y, shape.max.y)}};
    } else if (effect == Effect::Dims && shape.min.x < lit.max.x && shape.max.x > lit.min.x &&
               shape.min.y < lit.max.y && shape.max.y > lit.min.y) {
      if (now.from == 0) {
        now.isGround = true;
      } else {
        now = {i, 0, 0};
        lit = kNowhere;
      }
    }
    if (now.count++ == 0) now.worth = -1;  // for the kept picture
    now.worth += shape.width() * shape.height() / (kTile * kTile);
    if (now.worth > best.worth) best = now;
  }
  return best;
}

}  // namespace gems
