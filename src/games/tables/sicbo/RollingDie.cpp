/*
 * Paints a die at any stage of its roll. Turned works out the orientation from aslant, heading and
 * left; Draw applies it to the three axes, and from these gets the visible sides, their numbers,
 * light and order. Each side is drawn flat under a transform that slants it, eyes included.
 * Drawing changes none of the die's fields, so an animation only has to set them.
 */
#include "games/tables/sicbo/RollingDie.h"

#include <array>

#include "platform/draw/Painter.h"

namespace gems {
namespace {

struct Side {
  Vec3 right, up, normal;  // z is towards the player
  int number;
};

Vec2 Rotated(Vec2 point, float degrees) {
  const float sine = std::sin(degrees * kDegToRad), cosine = std::cos(degrees * kDegToRad);
  return {point.x * cosine - point.y * sine, point.x * sine + point.y * cosine};
}
Vec3 AboutZ(Vec3 point, float degrees) { return Vec3(Rotated(point.xy(), degrees), point.z); }
// Positive degrees turn up towards the player: {0, 1, 0} by 90 becomes {0, 0, 1}.
Vec3 AboutX(Vec3 point, float degrees) {
  const Vec2 turned = Rotated({point.y, point.z}, degrees);
  return {point.x, turned.x, turned.y};
}

// Like beads of glass in a hollow.
void DrawEyes(Painter& painter, int number, float half) {
  const float radius = (number == 1 ? 0.3f : 0.19f) * half, apart = 0.5f * half;
  const auto draw = [&](float column, float row) {
    const Vec2 at = Vec2{column, row} * apart;
    const auto dot = [&painter](Vec2 middle, float size, Color color) {
      painter.Box(Rect::FromCenter(middle, {2 * size, 2 * size}), size, color);
    };
    dot(at, radius, Color::Hex(0x5A0A1C));
    dot(at - Vec2{0, 0.18f * radius}, 0.74f * radius, Color::Hex(0xC2213F));
  };
  // The patterns add up: 3 is the middle and one diagonal, 5 adds the other diagonal, and 6 is
  // both diagonals and the two at half height.
  if (number % 2 == 1) draw(0, 0);
  if (number >= 2) draw(-1, 1), draw(1, -1);
  if (number >= 4) draw(-1, -1), draw(1, 1);
  if (number == 6) draw(-1, 0), draw(1, 0);
}

}  // namespace

// The first turn lines the heading up with the y axis, so that rolling is a turn about x, and the
// second turns it back. When left is 0 the two add up to aslant, so the die comes to lie the same
// way from wherever it rolled.
Vec3 RollingDie::Turned(Vec3 point) const {
  // Tips the top's normal from {0, 0, 1} to about {0, 0.45, 0.89}, which brings the side below it
  // into view.
  constexpr float kSeenFromAbove = -27;
  point = AboutX(AboutZ(point, aslant - heading - 90), left);
  return AboutX(AboutZ(point, heading + 90), kSeenFromAbove);
}

void RollingDie::Draw(Painter& painter, const Rect& rect) {
  const float half = rect.width() / 2, soft = 0.3f * half, flat = half - soft;
  const Vec3 axes[] = {Turned({1, 0, 0}), Turned({0, 1, 0}), Turned({0, 0, 1})};
  // Gives the other two axes numbers from pairs that the top doesn't use. For 6: min(6, 1) % 3 + 1
  // = 2, so the axes get 2, 3 and 6, and their far ends 5, 4 and 1. Needs a number from 1 to 6.
  const int pair = std::min(number, 7 - number) % 3 + 1;
  const int numbers[] = {pair, pair % 3 + 1, number};  // opposite sides have seven together
  std::vector<Side> sides;
  for (size_t i = 0; i < 3; ++i) {
    const Vec3 &axis = axes[i], &next = axes[(i + 1) % 3], &last = axes[(i + 2) % 3];
    // Sides seen almost edge-on are left out. For the far end of an axis, right and up swap
    // places, or its face would be mirrored.
    if (axis.z > 0.02f) sides.push_back({next, last, axis, numbers[i]});
    if (axis.z < -0.02f) sides.push_back({last, next, axis * -1, 7 - numbers[i]});
  }
  // The side that faces the player most is drawn last, over the edges of the others.
  std::ranges::sort(sides, {}, [](const Side& side) { return side.normal.z; });

  const Affine whole = painter.transform;
  for (const auto& [right, up, normal, eyes] : sides) {
    const float light = Clamp01(-0.28f * normal.x + 0.5f * normal.y + 0.86f * normal.z);
    const Color color = Mix(Color::Hex(0xB98A78), Color::Hex(0xFFFBF0), light);
    const Vec2 middle = normal.xy() * flat, along = right.xy() * flat, across = up.xy() * flat;
    const Vec2 corners[] = {middle - along - across, middle + along - across, middle + along + across,
                            middle - along + across};
    const Color edge = Mix(color, Color::Hex(0x9C6A5C), 0.22f);
    // The corners are inset by soft and the line is twice as thick, so the rounded edge reaches
    // out to half.
    painter.Line(corners, 2 * soft, edge, edge, true);

    const Vec2 face = normal.xy() * half;
    painter.transform = whole * Affine{right.x, right.y, up.x, up.y, face.x, face.y};
    const float size = 2 * (flat + 0.35f * soft);
    painter.Box(Rect::FromCenter({}, {size, size}), 1.1f * soft, color);
    DrawEyes(painter, eyes, half);
    // The next side's outline is already in the node's coordinates, so the slant must not stay.
    painter.transform = whole;
  }
}

}  // namespace gems
