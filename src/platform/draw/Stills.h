#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

#include "platform/base/Math.h"

namespace gems {

// What stands still is painted only once. The surface is divided into tiles. Each knows what is drawn on it,
// from the back to the front, and for how long that has looked the same. The stretch of it that is most worth
// it is painted into a picture that is kept, and from then on the tile takes three steps: what moves behind,
// the kept picture, and what moves in front.
//
// This decides what belongs where; Batch paints.
class Stills {
 public:
  static constexpr int kTile = 128;  // pixels
  // The last two needn't be painted: the kept picture shows it already, or something covers it.
  enum class Step : uint8_t { Behind, Kept, Front, Shown, Hidden };
  // What a shape does to those behind it.
  enum class Effect : uint8_t { Covers, Dims, Lights };
  // From the first to the last, both included.
  struct Tiles {
    int left, top, right, bottom;
  };

  // `canKeep`: there is a picture to keep them in.
  void Begin(int width, int height, bool canKeep);
  // Whatever was kept may show something else by now.
  void Forget();

  // The next shape, in pixels. Two that have the same look give the same picture.
  void Add(const Rect& bounds, uint64_t look, Effect effect);
  // What comes next covers all of this area.
  void Hide(const Rect& area);
  // After the last shape.
  void Decide();

  int columns() const { return _columns; }
  int rows() const { return _rows; }
  const Tiles& TilesOf(int shape) const { return _shapes[size_t(shape)].tiles; }
  Step StepOf(int column, int row, int shape) const {
    const Borders& tile = _borders[size_t(row * _columns + column)];
    if (shape < tile.firstSeen) return Step::Hidden;
    if (shape < tile.keptFrom) return Step::Behind;
    if (shape >= tile.keptTo) return Step::Front;
    return tile.isStale ? Step::Kept : Step::Shown;
  }
  // The one to which a shape belongs on all its tiles; none when it has to be divided.
  std::optional<Step> StepOf(int shape) const;
  bool IsKept(int column, int row) const { return _borders[size_t(row * _columns + column)].keptTo > 0; }
  // The kept picture has to be painted anew in this frame.
  bool IsStale(int column, int row) const { return _borders[size_t(row * _columns + column)].isStale; }

 private:
  struct Shape {
    Rect bounds;
    Tiles tiles;
    Effect effect;
  };
  struct Tile {
    std::vector<int> shapes;
    std::vector<uint64_t> looks, before;  // in this frame and the last one
    std::vector<int8_t> steady;           // for how many frames each has looked the same
    std::vector<uint64_t> kept;
    size_t place = 0;       // of the kept ones among the looks
    bool isGround = false;  // looks right only with nothing behind it
    float worth = 0;
  };
  // Which shapes are drawn on a tile in which step.
  struct Borders {
    int firstSeen = 0, keptFrom = 0, keptTo = 0;
    bool isStale = false;
  };
  struct Stretch {
    size_t from = 0, count = 0;
    float worth = 0;  // how many times less the tile is painted
    bool isGround = false;
  };

  static void CountSteady(Tile& tile);
  static bool FindKept(Tile& tile);
  Stretch FindBest(const Tile& tile, const Rect& area) const;
  Tiles Around(const Rect& bounds) const;

  bool _canKeep = false;
  int _width = 0, _height = 0, _columns = 0, _rows = 0;
  size_t _first = 0;  // whose turn it is to be looked at first
  std::vector<Shape> _shapes;
  std::vector<Tile> _tiles;
  std::vector<Borders> _borders;
};

}  // namespace gems
