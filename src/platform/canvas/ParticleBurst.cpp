/*
 * Keeps a list of pieces with random starting values and works out place, size and fade of each
 * from its age at every draw. Nothing is stepped from frame to frame, so a piece is never changed
 * once it has been added. Emit adds pieces and removes those whose life is over, while Draw and
 * IsFlying merely pass over them.
 */
#include "platform/canvas/ParticleBurst.h"

#include <algorithm>
#include <cmath>

#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"

namespace gems {
namespace {

float Pick(Random& random, Between range) { return random.Between(range.from, range.to); }

Affine Turned(float degrees, float scale, Vec2 at) {
  const float c = std::cos(degrees * kDegToRad) * scale, s = std::sin(degrees * kDegToRad) * scale;
  return {c, s, -s, c, at.x, at.y};
}

}  // namespace

void ParticleBurst::Emit(int count, Vec2 from, Random& random) {
  const double now = Clock::Get().ExactTime();
  // Draw leaves the dead in the list; without this a fountain would make it grow without end.
  std::erase_if(_flying, [&](const Piece& piece) { return now - piece.born >= piece.life; });
  for (int i = 0; i < count; ++i) {
    // Half the spread lies on either side: direction 90 and spread 60 give 60 to 120 degrees.
    const float direction = pieces.direction + pieces.spread * random.Between(-0.5f, 0.5f);
    const float speed = Pick(random, pieces.speed);
    const Vec2 start = Vec2{random.Between(-0.5f, 0.5f), random.Between(-0.5f, 0.5f)} * pieces.area;
    _flying.push_back({
        .born = now,
        .life = Pick(random, pieces.life),
        .size = Pick(random, pieces.size),
        .turn = Pick(random, pieces.turn),
        .spin = Pick(random, pieces.spin),
        .from = from + start,
        .speed = Vec2{std::cos(direction * kDegToRad), std::sin(direction * kDegToRad)} * speed,
        .color = pieces.colors.empty() ? Color::White()
                                       : pieces.colors[random.Whole<size_t>(0, pieces.colors.size())],
    });
  }
}

bool ParticleBurst::IsFlying() const {
  const double now = Clock::Get().ExactTime();
  return std::ranges::any_of(_flying, [&](const Piece& piece) { return now - piece.born < piece.life; });
}

void ParticleBurst::Draw(Painter& painter, const Rect& /*rect*/) {
  const Affine ownTransform = painter.transform;
  const double now = Clock::Get().ExactTime();
  // All are drawn from one size of the picture and scaled down.
  const Vec2 picture = pieces.sprite ? pieces.sprite.size() : Vec2{1, 1};
  // At least 1, because each piece's size is divided by it.
  const float largest = std::max({pieces.size.from, pieces.size.to, 1.0f});
  const Rect rect = Rect::FromCenter({}, Vec2{1, picture.y / picture.x} * largest);
  for (const Piece& piece : _flying) {
    const float age = static_cast<float>(now - piece.born), share = age / piece.life;
    if (share >= 1) continue;
    // The way covered while the speed decays by exp(-drag * age): with drag 3 it approaches a
    // third of the speed. Without drag the formula would divide by zero, so the age itself counts.
    const float way = pieces.drag > 0 ? (1 - std::exp(-pieces.drag * age)) / pieces.drag : age;
    const Vec2 at = piece.from + piece.speed * way + Vec2{0, -pieces.gravity * age * age / 2};
    // Full at first, then evenly down to 0: with fadeFrom 0.5, a piece at 0.75 of its life has
    // half its alpha.
    const float fade = pieces.fadeFrom < 1 ? std::min((1 - share) / (1 - pieces.fadeFrom), 1.0f) : 1;
    const float size = piece.size * Lerp(1.0f, pieces.endSize, share) / largest;
    painter.transform = ownTransform * Turned(piece.turn + piece.spin * age, size, at);
    const Color color = piece.color.WithAlpha(piece.color.a * fade);
    if (pieces.sprite) {
      painter.Image(pieces.sprite, rect, color);
    } else {
      painter.Glow(rect, color);
    }
  }
}

}  // namespace gems
