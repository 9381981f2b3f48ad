/*
 * Draws a picture into a quad with four free corners and tests points against it. Draw divides
 * both sides of the flat rectangle into pieces, by borders or by tiles, cuts them for a linear
 * fill and sends each corner of the resulting grid through Map. ProjectiveTransform does the
 * perspective: Map goes forward through it, IsHit back through its inverse. Places are shares from
 * 0 to 1 until the rectangle's size is applied.
 */
#include "ui/widgets/PerspectiveImage.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace gems {

// ---------------------------------------------------------------- the transform

namespace {

constexpr float kEpsilon = 1e-6f;

}  // namespace

// Sends (0, 0) to p0, (1, 0) to p1, (1, 1) to p2 and (0, 1) to p3; empty when no such map can be
// computed.
std::optional<ProjectiveTransform> ProjectiveTransform::CreateUnitSquareToQuad(Vec2 p0, Vec2 p1, Vec2 p2,
                                                                               Vec2 p3) {
  const Vec2 sum = p0 - p1 + p2 - p3;
  // The sum is zero for a parallelogram: the two edges from p0 then describe the whole map, with
  // no perspective in it.
  if (std::abs(sum.x) < kEpsilon && std::abs(sum.y) < kEpsilon)
    return ProjectiveTransform{p1.x - p0.x, p3.x - p0.x, p0.x, p1.y - p0.y, p3.y - p0.y, p0.y};

  const Vec2 d1 = p1 - p2, d2 = p3 - p2;
  const float determinant = Cross(d1, d2);
  // The edges that meet at p2 lie on one line, and the division below would fail.
  if (std::abs(determinant) < kEpsilon) return {};
  // These two let the divisor change across the square; at (1, 0) it is 1 + g, which cancels the
  // same factor on p1.
  const float g = Cross(sum, d2) / determinant, h = Cross(d1, sum) / determinant;
  return ProjectiveTransform{p1.x - p0.x + g * p1.x,
                             p3.x - p0.x + h * p3.x,
                             p0.x,
                             p1.y - p0.y + g * p1.y,
                             p3.y - p0.y + h * p3.y,
                             p0.y,
                             g,
                             h,
                             1};
}

std::optional<Vec2> ProjectiveTransform::MultiplyPoint(Vec2 p) const {
  const float w = m20 * p.x + m21 * p.y + m22;
  // The point lies on the horizon, where the picture would run to infinity.
  if (std::abs(w) < kEpsilon) return {};
  return Vec2{m00 * p.x + m01 * p.y + m02, m10 * p.x + m11 * p.y + m12} / w;
}

std::optional<ProjectiveTransform> ProjectiveTransform::Inverse() const {
  // Cofactors of the first row; they give the determinant and also the first column of the
  // inverse.
  const float a = m11 * m22 - m12 * m21, b = m12 * m20 - m10 * m22, c = m10 * m21 - m11 * m20;
  const float determinant = m00 * a + m01 * b + m02 * c;
  if (std::abs(determinant) < kEpsilon) return {};
  const float k = 1 / determinant;
  return ProjectiveTransform{a * k, (m02 * m21 - m01 * m22) * k, (m01 * m12 - m02 * m11) * k,
                             b * k, (m00 * m22 - m02 * m20) * k, (m02 * m10 - m00 * m12) * k,
                             c * k, (m01 * m20 - m00 * m21) * k, (m00 * m11 - m01 * m10) * k};
}

// ---------------------------------------------------------------- the picture

void PerspectiveImage::ResetPerspective() {
  bottomLeft = {0, 0}, topLeft = {0, 1}, topRight = {1, 1}, bottomRight = {1, 0};
}

Vec2 PerspectiveImage::Map(Vec2 point) const {
  if (const auto perspective = Perspective()) {
    if (const auto seen = perspective->MultiplyPoint(point)) return *seen;
  }
  // Without a usable transform the corners are mixed evenly, first across, then upwards.
  return Lerp(Lerp(bottomLeft, bottomRight, point.x), Lerp(topLeft, topRight, point.x), point.y);
}

namespace {

// A piece of one side: from and to which share of the rectangle it goes, and the shares of the picture that belong
// there. Where a tile ends, the next piece begins with the other end of the picture.
struct Piece {
  float from, to;
  float uvFrom, uvTo;
};

void AddPieces(std::vector<Piece>& pieces, const Piece& whole, int subdivisions) {
  for (int step = 0; step < subdivisions; ++step) {
    const float begin = static_cast<float>(step) / static_cast<float>(subdivisions);
    const float end = static_cast<float>(step + 1) / static_cast<float>(subdivisions);
    pieces.push_back({Lerp(whole.from, whole.to, begin), Lerp(whole.from, whole.to, end),
                      Lerp(whole.uvFrom, whole.uvTo, begin), Lerp(whole.uvFrom, whole.uvTo, end)});
  }
}

// `before` and `after` are the borders at both ends.
std::vector<Piece> PiecesAlong(float length, float pictureLength, float before, float after,
                               float borderScale, int subdivisions) {
  std::vector<Piece> pieces;
  // A border keeps its own size however long the side is: 20 of a picture of 100, on a side of 400
  // at a borderScale of 1, take 0.05 of the side but 0.2 of the picture.
  const float first = before * borderScale / length, last = 1 - after * borderScale / length;
  const float uvFirst = before / pictureLength, uvLast = 1 - after / pictureLength;
  if (before > 0) AddPieces(pieces, {0, first, 0, uvFirst}, subdivisions);
  AddPieces(pieces, {first, last, uvFirst, uvLast}, subdivisions);
  if (after > 0) AddPieces(pieces, {last, 1, uvLast, 1}, subdivisions);
  return pieces;
}

std::vector<Piece> TilesAlong(float length, float tile, float offset, int subdivisions) {
  std::vector<Piece> pieces;
  // Counted in tiles. A side of 250 with tiles of 100 and an offset of 0.25 runs from 0.25 to
  // 2.75: three pieces, which show 0.25 to 1, 0 to 1 and 0 to 0.75 of the picture.
  const float begin = offset - std::floor(offset), end = begin + length / tile;
  for (float cell = 0; cell < end; ++cell) {
    const float from = std::max(cell, begin), to = std::min(cell + 1, end);
    // An offset just below a whole number can round begin up to 1, and the first cell is then
    // empty.
    if (to <= from) continue;
    AddPieces(pieces, {(from - begin) / (end - begin), (to - begin) / (end - begin), from - cell, to - cell},
              subdivisions);
  }
  return pieces;
}

// What a filled picture shows of one side.
void Cut(std::vector<Piece>& pieces, float from, float to) {
  for (Piece& piece : pieces) {
    // A copy, since uvAt needs the old ends while they are being overwritten.
    const Piece whole = piece;
    const auto uvAt = [&whole](float at) {
      return Lerp(whole.uvFrom, whole.uvTo, (at - whole.from) / (whole.to - whole.from));
    };
    piece.from = std::clamp(whole.from, from, to);
    piece.to = std::clamp(whole.to, from, to);
    piece.uvFrom = uvAt(piece.from);
    piece.uvTo = uvAt(piece.to);
  }
  // Pieces outside the range have been clamped to no length.
  std::erase_if(pieces, [](const Piece& piece) { return piece.to <= piece.from; });
}

}  // namespace

void PerspectiveImage::Draw(Painter& painter, const Rect& rect) {
  const Vec2 size = rect.size(), picture = Shown().size();
  if (!Shown() || size.x <= 0 || size.y <= 0) return;
  // Inside a triangle the picture runs evenly, so the perspective is only as good as the pieces
  // are small.
  const int steps = std::clamp(subdivisions, 1, 24);
  const bool isTiled = tile.x > 0 && tile.y > 0;
  auto columns = isTiled ? TilesAlong(size.x, tile.x, offset.x, steps)
                         : PiecesAlong(size.x, picture.x, borders.left, borders.right, borderScale, steps);
  auto rows = isTiled ? TilesAlong(size.y, tile.y, offset.y, steps)
                      : PiecesAlong(size.y, picture.y, borders.bottom, borders.top, borderScale, steps);
  if (fill.kind == Fill::Kind::Linear && fill.amount < 1) {
    const bool isAcross = fill.from == Fill::Side::Left || fill.from == Fill::Side::Right;
    const bool isFromEnd = fill.from == Fill::Side::Right || fill.from == Fill::Side::Top;
    // Cut before the mapping, so the edge of the fill leans with the quad. An amount of 0.3 from
    // the right keeps 0.7 to 1.
    Cut(isAcross ? columns : rows, isFromEnd ? 1 - fill.amount : 0, isFromEnd ? 1 : fill.amount);
  }

  std::vector<MeshPoint> points;
  std::vector<uint16_t> indices;
  const auto add = [&](Vec2 at, Vec2 uv) {
    const Color above = Mix(corners.topLeft, corners.topRight, at.x);
    const Color below = Mix(corners.bottomLeft, corners.bottomRight, at.x);
    points.push_back({.at = rect.min + size * Map(at),
                      .color = Mix(below, above, at.y),
                      .uv = {flipX ? 1 - uv.x : uv.x, flipY ? 1 - uv.y : uv.y}});
  };
  for (const Piece& row : rows) {
    for (const Piece& column : columns) {
      // Cells share no points: at the seam of two tiles the same place needs the picture's end for
      // one and its beginning for the other.
      const size_t first = points.size();
      add({column.from, row.from}, {column.uvFrom, row.uvFrom});
      add({column.to, row.from}, {column.uvTo, row.uvFrom});
      add({column.from, row.to}, {column.uvFrom, row.uvTo});
      add({column.to, row.to}, {column.uvTo, row.uvTo});
      for (const size_t corner : {0, 1, 2, 1, 3, 2}) indices.push_back(static_cast<uint16_t>(first + corner));
    }
  }
  painter.Mesh(Shown(), points, indices, isTiled ? tile.x : 0);
}

bool PerspectiveImage::IsHit(Vec2 at) const {
  if (!correctRaycast) return Image::IsHit(at);
  const Rect rect = node().LocalRect();
  const auto perspective = Perspective();
  const auto inverse = perspective ? perspective->Inverse() : std::nullopt;
  const auto flat = inverse ? inverse->MultiplyPoint((at - rect.min) / rect.size()) : std::nullopt;
  constexpr float kTolerance = 1e-4f;
  // The tolerance admits points that rounding has put just outside an edge; they are clamped back
  // before Image tests them. Without a way back to the flat rectangle nothing is hit.
  if (!flat || !Rect{{0, 0}, {1, 1}}.Inset(-kTolerance).Contains(*flat)) return false;
  return Image::IsHit(rect.min + rect.size() * Vec2{Clamp01(flat->x), Clamp01(flat->y)});
}

}  // namespace gems
