#pragma once

#include <vector>

#include "platform/base/Random.h"
#include "platform/base/Time.h"
#include "platform/canvas/Graphic.h"
#include "platform/draw/Sprite.h"

namespace gems {

// Where a random value lies; a single number is always the same.
struct Between {
  float from = 0, to = 0;
  constexpr Between() = default;
  constexpr Between(float always) : from(always), to(always) {}
  constexpr Between(float from, float to) : from(from), to(to) {}
};

// How the pieces of a burst look and fly. Lengths are canvas units, angles degrees.
struct Pieces {
  Sprite sprite;  // none: a soft light
  int count = 24;
  std::vector<Color> colors{Color::White()};  // each piece has one of them
  Between life{0.5f, 0.9f};                   // seconds
  Between size{20, 40};                       // their width
  float endSize = 1;                          // as a share of the first size
  Vec2 area;                                  // they start anywhere in a rectangle of this size
  float direction = 90;                       // of the middle one; 90 is up
  float spread = 360;
  Between speed{300, 700};  // in a second
  float drag = 0;         // how quickly air slows them down; 3 leaves a twentieth of the speed after a second
  float gravity = 0;      // downwards, in a second squared
  Between turn;           // at first
  Between spin;           // in a second
  float fadeFrom = 0.5f;  // the share of its life after which a piece begins to fade
};

// Short-lived pieces that fly apart: sparks, confetti, gems. They are drawn as one graphic and move in game
// time, on the same ways at any frame rate.
class ParticleBurst : public Graphic {
 public:
  explicit ParticleBurst(Pieces pieces = {}) : pieces(std::move(pieces)) { touchable = false; }

  Pieces pieces;

  // From a point around the node's pivot.
  void Burst(Vec2 from = {}, Random& random = Random::Default()) { Emit(pieces.count, from, random); }
  // Only so many, for trails and fountains that get some in every frame.
  void Emit(int count, Vec2 from = {}, Random& random = Random::Default());
  void Clear() { _flying.clear(); }
  bool IsFlying() const;

  void OnDisable() override { Clear(); }
  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }

 private:
  struct Piece {
    double born;
    float life, size, turn, spin;
    Vec2 from, speed;
    Color color;
  };
  std::vector<Piece> _flying;
};

}  // namespace gems
