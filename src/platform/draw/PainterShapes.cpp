#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/draw/PainterWork.h"
#include "platform/draw/Shapes.h"

namespace gems {
namespace {

// Radii and widths are told apart in eighths of a pixel.
constexpr float kFineness = 8;
int Key(float pixels) { return static_cast<int>(std::lround(pixels * kFineness)); }

}  // namespace

Color Gradient::At(float at) const {
  for (int i = 1; i < _count; ++i) {
    const Stop &from = _stops[i - 1], &to = _stops[i];
    if (at < to.at) return Mix(from.color, to.color, Clamp01((at - from.at) / (to.at - from.at)));
  }
  return _stops[_count - 1].color;
}

Rect Painter::Work::OnWholePixels(const Painter& painter, const Rect& rect) const {
  if (!OnlyMoves(painter.transform)) return rect;
  const Affine m = ToPixels(painter);
  const Vec2 upperLeft = m * Vec2{rect.min.x, rect.max.y};
  const Vec2 from{std::round(upperLeft.x), std::round(upperLeft.y)};
  const Vec2 size{std::max(1.0f, std::round(upperLeft.x + rect.width() * pixelsPerUnit) - from.x),
                  std::max(1.0f, std::round(upperLeft.y + rect.height() * pixelsPerUnit) - from.y)};
  const Vec2 min{(from.x - m.tx) / pixelsPerUnit, (m.ty - from.y - size.y) / pixelsPerUnit};
  return Rect::FromSize(min, size / pixelsPerUnit);
}

void Painter::Work::Symmetric(const Painter& painter, const Rect& rect, const Shape& shape,
                              const Atlas::Place& place, float scale, const Gradient& color, float reach) {
  Start(painter, place.page);
  const float unit = shape.step / scale;  // canvas units per pixel of the picture
  const float margin = float(shape.margin);
  constexpr float kTexel = 1.0f / Atlas::kPageSize;

  // Cuts are counted in pixels of the picture from the upper left corner. The last pixel of the quarter
  // stands for all that is further in, and the other half is a mirror image.
  struct Cuts {
    float at[5 + Gradient::kMaxStops];
    int count = 0;
    float length, inner, hole;
    void Add(float cut) {
      int i = count++;
      for (; i > 0 && at[i - 1] > cut; --i) at[i] = at[i - 1];
      at[i] = cut;
    }
    // Never beyond the surrounding pixel, not by a rounding either: the renderer drops everything that it was
    // given with a place outside the texture, and this picture may lie at its edge.
    float InPicture(float cut) const { return std::max(std::min({cut, length - cut, inner}), -1.0f); }
    bool IsInHole(int i) const { return at[i] >= hole && at[i + 1] <= length - hole; }
  };
  const auto cutsFor = [&](float length, int pixels) {
    Cuts cuts;
    cuts.length = length / unit + 2 * margin;
    cuts.inner = cuts.hole = float(pixels) - 0.5f;
    cuts.Add(-1);
    if (cuts.length > 2 * cuts.inner) {
      cuts.Add(cuts.inner), cuts.Add(cuts.length - cuts.inner);
    } else {
      constexpr float kLarge = 100;  // worth more triangles
      cuts.Add(cuts.length / 2);
      if (reach > 0 && cuts.length > kLarge)
        cuts.hole = reach, cuts.Add(reach), cuts.Add(cuts.length - reach);
    }
    cuts.Add(cuts.length + 1);
    return cuts;
  };
  const Cuts columns = cutsFor(rect.width(), place.width);
  Cuts rows = cutsFor(rect.height(), place.height);
  const float height = rect.height() / unit;
  if (color.stops().size() > 1)
    for (const Gradient::Stop& stop : color.stops())
      if (margin > 0 || (stop.at > 0 && stop.at < 1)) rows.Add(margin + stop.at * height);

  const Affine toPixels = ToPixels(painter);
  const Vec2 corner{rect.min.x - margin * unit, rect.max.y + margin * unit};
  const auto colorAt = [&](int row) {
    return batch.Pack(color.At((rows.at[row] - margin) / height) * painter.tint, painter.additive);
  };
  SDL_Color above = colorAt(0);
  for (int row = 0; row + 1 < rows.count; ++row) {
    const SDL_Color below = colorAt(row + 1);
    const float top = rows.at[row], bottom = rows.at[row + 1];
    for (int column = 0; column + 1 < columns.count && bottom > top; ++column) {
      if (reach > 0 && rows.IsInHole(row) && columns.IsInHole(column)) continue;
      const float left = columns.at[column], right = columns.at[column + 1];
      Quad(toPixels,
           {{corner.x + left * unit, corner.y - bottom * unit},
            {corner.x + right * unit, corner.y - top * unit}},
           {{place.left + columns.InPicture(left) * kTexel, place.top + rows.InPicture(top) * kTexel},
            {place.left + columns.InPicture(right) * kTexel, place.top + rows.InPicture(bottom) * kTexel}},
           {above, above, below, below});
    }
    above = below;
  }
}

bool Painter::Work::Covers(const Painter& painter, const Gradient& color) {
  return !painter.additive && painter.tint.a >= 1 &&
         std::ranges::all_of(color.stops(), [](const Gradient::Stop& stop) { return stop.color.a >= 1; });
}

// Two rectangles that lie crosswise inside its round corners, and one that touches them, which is all that a
// circle has. Without the soft pixel of its edge.
void Painter::Work::HideBehindBox(const Painter& painter, const Rect& rect, float radius) {
  const Affine toPixels = ToPixels(painter);
  if (toPixels.b != 0 || toPixels.c != 0) return;
  StartClip(painter);
  const float touching = radius * (1 - std::sqrt(0.5f));
  for (const Vec2 edge : {Vec2{radius, 0}, Vec2{0, radius}, Vec2{touching, touching}}) {
    const Vec2 a = toPixels * (rect.min + edge), b = toPixels * (rect.max - edge);
    batch.Hide(
        {{std::min(a.x, b.x) + 1, std::min(a.y, b.y) + 1}, {std::max(a.x, b.x) - 1, std::max(a.y, b.y) - 1}});
  }
}

void Painter::Box(const Rect& wanted, float radius, const Gradient& color) {
  if (wanted.width() <= 0 || wanted.height() <= 0) return;
  Work& work = *_work;
  const Rect rect = work.OnWholePixels(*this, wanted);
  const float scale = work.RasterScale(*this);
  radius = std::min({radius, rect.width() / 2, rect.height() / 2});
  if (work.Covers(*this, color)) work.HideBehindBox(*this, rect, radius);
  if (radius == 0 && work.AddVeil(*this, rect, color, false)) return;
  const int key = Key(radius * scale);
  const auto [shape, place] = work.FindShape({Work::ShapeKind::Box, key},
                                             [&](Work::Shape&) { return BoxCorner(float(key) / kFineness); });
  work.Symmetric(*this, rect, *shape, *place, scale, color);
}

void Painter::Rim(const Rect& wanted, float radius, float width, const Gradient& color) {
  if (wanted.width() <= 0 || wanted.height() <= 0) return;
  Work& work = *_work;
  const Rect rect = work.OnWholePixels(*this, wanted);
  const float scale = work.RasterScale(*this);
  radius = std::min({radius, rect.width() / 2, rect.height() / 2});
  const int key = Key(radius * scale), widthKey = std::max(1, Key(width * scale));
  const auto [shape, place] = work.FindShape({Work::ShapeKind::Rim, key, widthKey}, [&](Work::Shape&) {
    return RimCorner(float(key) / kFineness, float(widthKey) / kFineness);
  });
  // From the edge to a rectangle that touches the inner side of its corners.
  const float inside = std::max(radius - width, 0.0f) * (1 - std::sqrt(0.5f));
  work.Symmetric(*this, rect, *shape, *place, scale, color, (width + inside) * scale + 1);
}

void Painter::Soft(const Rect& rect, float radius, float blur, const Gradient& color) {
  if (rect.width() <= 0 || rect.height() <= 0) return;
  Work& work = *_work;
  const float scale = work.RasterScale(*this);
  radius = std::min({radius, rect.width() / 2, rect.height() / 2});
  // Beyond this size the sides don't touch each other and all boxes have the same corners.
  const float enough = 2 * (radius + 1.5f * blur);
  const int width = static_cast<int>(std::ceil(std::min(rect.width(), enough) * scale));
  const int height = static_cast<int>(std::ceil(std::min(rect.height(), enough) * scale));
  const int radiusKey = Key(radius * scale), blurKey = Key(blur * scale);
  const auto [shape, place] =
      work.FindShape({Work::ShapeKind::Soft, width, height, radiusKey, blurKey}, [&](Work::Shape& made) {
        SoftCorner corner = MakeSoftCorner(float(width), float(height), float(radiusKey) / kFineness,
                                           float(blurKey) / kFineness);
        made.step = corner.step, made.margin = corner.margin;
        return std::move(corner.pixels);
      });
  work.Symmetric(*this, rect, *shape, *place, scale, color);
}

void Painter::Glow(const Rect& rect, const Corners& color) {
  Work& work = *_work;
  const bool isEven = color.topLeft == color.topRight && color.bottomLeft == color.bottomRight;
  if (isEven && work.AddVeil(*this, rect, {color.topLeft, color.bottomLeft}, true)) return;
  const Atlas::Place& disc = work.FindGlow();
  work.Start(*this, disc.page);
  if (isEven)
    return work.PaintDisc(work.ToPixels(*this), rect, color.topLeft * tint, color.bottomLeft * tint,
                          additive);
  SDL_Color colors[4];
  work.PackCorners(*this, color, colors);
  work.Quad(work.ToPixels(*this), rect, {{disc.left, disc.top}, {disc.right, disc.bottom}}, colors);
}

// A strip of triangles that fades out over one pixel at both sides.
void Painter::Line(std::span<const Vec2> all, float width, Color from, Color to, bool closed) {
  Work& work = *_work;
  // Between two equal points there is no direction, and the next piece would begin as a spike.
  std::vector<Vec2>& points = work.way;
  points.clear();
  std::ranges::unique_copy(all, std::back_inserter(points));
  if (closed && points.size() > 1 && points.front() == points.back()) points.pop_back();
  const int count = static_cast<int>(points.size());
  if (count < 2) return;
  work.Start(*this, work.page);
  const Affine toPixels = work.ToPixels(*this);
  const float half = std::max(width * std::sqrt(std::abs(toPixels.Determinant())) / 2, 0.5f);

  const auto pixel = [&](int i) { return toPixels * points[size_t((i + count) % count)]; };
  const auto direction = [&](int i) { return (pixel(i + 1) - pixel(i)).Normalized(); };
  const auto across = [](Vec2 d) { return Vec2{-d.y, d.x}; };
  work.strip.clear();
  // So many that what should be round is nowhere off by more than a quarter of a pixel.
  const auto stepsFor = [&](float turn) {
    return static_cast<int>(std::abs(turn) * std::sqrt(half / 2)) + 1;
  };
  const int capSteps = stepsFor(kPi / 2);
  const auto cap = [&](Vec2 end, Vec2 outwards, Vec2 side, float along, bool begins) {
    for (int i = 0; i < capSteps; ++i) {
      const float angle = float(begins ? capSteps - i : i + 1) / float(capSteps) * kPi / 2;
      work.strip.push_back({end + outwards * (half * std::sin(angle)), side, half * std::cos(angle), along});
    }
  };
  if (!closed) cap(pixel(0), -direction(0), across(direction(0)), 0, true);
  for (int i = 0; i < count + (closed ? 1 : 0); ++i) {
    const bool isFirst = !closed && i == 0, isLast = !closed && i == count - 1;
    const Vec2 before = across(direction(isFirst ? i : i - 1)), after = across(direction(isLast ? i - 1 : i));
    const float along = float(i) / float(closed ? count : count - 1);
    if (Dot(before, after) > 0.7f) {
      // The strip is a little wider at a joint, so that its sides stay parallel.
      const Vec2 sum = before + after;
      work.strip.push_back({pixel(i), sum * (2 / sum.SquaredLength()), half, along});
      continue;
    }
    // Around a sharp corner it turns on the spot, which makes the corner round.
    const float turn = std::atan2(Cross(before, after), Dot(before, after));
    const int steps = stepsFor(turn);
    for (int step = 0; step <= steps; ++step) {
      const float angle = turn * float(step) / float(steps);
      work.strip.push_back(
          {pixel(i), before * std::cos(angle) + across(before) * std::sin(angle), half, along});
    }
  }
  if (!closed) cap(pixel(count - 1), direction(count - 2), across(direction(count - 2)), 1, false);

  Batch::Vertex last[4], next[4];
  for (const Work::Strip& s : work.strip) {
    const Color color = Mix(from, to, s.along) * tint;
    const SDL_Color full = work.batch.Pack(color, additive),
                    none = work.batch.Pack(color.WithAlpha(0), additive);
    const float inside = std::max(s.half - 0.5f, 0.0f), outside = s.half + 0.5f;
    const float offsets[] = {-outside, -inside, inside, outside};
    for (int k = 0; k < 4; ++k) {
      const Vec2 at = s.at + s.across * offsets[k];
      next[k] = {{at.x, at.y}, k == 1 || k == 2 ? full : none, {Atlas::kWhite, Atlas::kWhite}};
    }
    if (&s != &work.strip.front())
      for (int k = 0; k < 3; ++k) work.batch.Quad({last[k], last[k + 1], next[k + 1], next[k]});
    std::ranges::copy(next, last);
  }
}

}  // namespace gems
