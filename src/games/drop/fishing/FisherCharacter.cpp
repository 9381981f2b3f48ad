/*
 * Draws the rod as a curve, and poses the cat by turning her upper parts about the hip. Throw
 * plays the cast as one sequence of leaning and swinging, SetReelProgress sets lean and bend
 * directly with every step of the reeling, and Relax brings both back to rest. The rod's tip is
 * worked out from bend and swing on demand, so the line that hangs from it follows without being
 * told. AddFisher stacks the parts from back to front.
 */
#include "games/drop/fishing/FisherCharacter.h"

#include "games/drop/climb/Figure.h"
#include "platform/draw/Painter.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Mood.h"

namespace gems {
namespace {

constexpr Vec2 kCanvas{560, 460},
    kKeel{280, 392};  // that the figure is drawn on, and where it meets the water
constexpr Vec2 kBoat{-120, -6};
constexpr float kScale = 0.98f;
constexpr Vec2 kHand{300, 318}, kHip{225, 336};

// From the figure's canvas to the water line.
Vec2 OnWater(Vec2 point) { return kBoat + Vec2{point.x - kKeel.x, kKeel.y - point.y} * kScale; }

// Counterclockwise with y upwards: {1, 0} around the origin by 90 degrees becomes {0, 1}. So a
// positive swing takes the rod, which points right, up and back.
Vec2 Turned(Vec2 point, Vec2 around, float degrees) {
  const float sine = std::sin(degrees * kDegToRad), cosine = std::cos(degrees * kDegToRad);
  const Vec2 way = point - around;
  return around + Vec2{way.x * cosine - way.y * sine, way.x * sine + way.y * cosine};
}

}  // namespace

// --- The rod

Vec2 FishingRod::Tip() const {
  // The canvas counts downwards, so a full bend lowers the tip by 116 * 0.98, about 114.
  return Turned(OnWater({640, Lerp(90.0f, 206.0f, bend)}), OnWater(kHand), swing);
}

void FishingRod::Draw(Painter& painter, const Rect&) {
  constexpr int kSteps = 20;
  const Vec2 hand = OnWater(kHand);
  const Vec2 near = Turned(OnWater({400, 214}), hand, swing);
  // This point rises with the bend while the tip sinks, which makes the rod arch.
  const Vec2 far = Turned(OnWater({560, Lerp(120.0f, 60.0f, bend)}), hand, swing);
  std::vector<Vec2> curve;
  for (int i = 0; i <= kSteps; ++i) {
    const float t = static_cast<float>(i) / kSteps, left = 1 - t;
    // A cubic Bézier curve from the hand to the tip; the two points between only pull at it, with
    // weights of 3/8 each in the middle.
    curve.push_back(hand * (left * left * left) + near * (3 * left * left * t) + far * (3 * left * t * t) +
                    Tip() * (t * t * t));
  }
  painter.Line(curve, 13, Color::Hex(0x08303A));
  // Over the wider dark line, which leaves an edge of 3 on either side.
  painter.Line(curve, 7, Color::Hex(0x5CC9C4));
}

// --- The cat

void FisherCharacter::Lean(float degrees) {
  _lean = degrees;
  for (const auto& part : leaning) part->SetRotation(degrees);
}

Task<> FisherCharacter::Throw() {
  const auto lean = [this](float to, Seconds time, Ease ease) {
    return Tween::Value(*this, 0, 1, time, std::move(ease),
                        [this, to, from = std::optional<float>()](float way) mutable {
                          // Read at the first step and not when the sequence is built, because the
                          // leans follow each other: the second has to start from the -12 that the
                          // first one leaves.
                          if (!from) from = _lean;
                          Lean(Lerp(*from, to, way));
                        });
  };
  const auto swing = [this](float from, float to, Seconds time, Ease ease) {
    return Tween::Value(*this, from, to, time, std::move(ease),
                        [this](float degrees) { rod->swing = degrees; });
  };
  Sequence cast;
  cast.Append(lean(-12, 0.2s, Ease::OutSine));
  cast.Append(lean(14, 0.25s, Ease::InOutSine));
  cast.Join(swing(0, 62, 0.25s, Ease::OutSine));
  cast.Append(lean(0, 0.2s, Ease::InSine));
  cast.Join(swing(62, -8, 0.2s, Ease::InSine));
  cast.Append(swing(-8, 0, 0.15s, Ease::OutSine));
  co_await cast.Await(DestroyToken());
}

void FisherCharacter::SetReelProgress(float progress) {
  constexpr float kAtOnce = 0.3f;  // the bite
  // The root makes the pull grow fast at first: 0.3 at the start, 0.65 after a quarter, 1 at the
  // end. The progress must not be negative.
  const float pull = kAtOnce + (1 - kAtOnce) * std::sqrt(progress);
  Lean(12 * pull);
  rod->bend = pull;
}

void FisherCharacter::Relax() {
  Tween::Value(*this, _lean, 0, 0.5s, Ease::OutBack, [this](float degrees) { Lean(degrees); });
  Tween::Value(*this, rod->bend, 0, 0.5s, {Ease::OutElastic, 1.2f}, [this](float bend) { rod->bend = bend; });
}

// --- How she looks

FisherCharacter& AddFisher(Node& surface) {
  Node& boat = surface.AddChild("Fisher", Place::Center(kBoat, {}));
  auto& cat = boat.Add<FisherCharacter>();
  const auto lean = [&cat](Image& part) -> Node& { return *cat.leaning.emplace_back(part.node()); };

  const Figure back(boat, kCanvas, kKeel, kScale);
  back.Add("art/flight/cat-tail", {164, 322}).node().SetRotation(6);
  lean(back.Add("art/flight/cat-body", kHip));
  // Takes the boat's own offset back, since OnWater already counts from the water line. The hold
  // does the same.
  cat.rod = boat.AddChild("Rod", Place::Center(kBoat * -1, {})).Add<FishingRod>();
  cat.hold = boat.AddChild("Hold", Place::Center(kBoat * -1, {}));

  const Figure front(boat, kCanvas, kKeel, kScale);
  front.Add("art/flight/cat-boat");
  lean(front.Add("art/flight/cat-head", kHip));
  using Face = FisherCharacter::Face;
  // Every face leans, shown or not, so a change of face in the middle of a lean fits the head.
  cat.faces.Add(Face::Idle, {lean(front.Add("art/flight/cat-face-idle", kHip))});
  cat.faces.Add(Face::Reel, {lean(front.Add("art/flight/cat-face-reel", kHip))});
  cat.faces.Add(Face::Win, {lean(front.Add("art/flight/cat-face-win", kHip))});
  cat.faces.Add(Face::Lose, {lean(front.Add("art/flight/cat-face-lose", kHip))});
  cat.faces.Set(Face::Idle);
  lean(front.Add("art/flight/cat-hat", kHip));
  lean(front.Add("art/flight/cat-arm", kHip));
  return cat;
}

}  // namespace gems
