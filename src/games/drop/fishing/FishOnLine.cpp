/*
 * Draws the line with its rings, moves the fish below the boat through lure, bite, reeling and
 * escape, and lets its double leap into the boat. Between rounds OnUpdate keeps the fish at its
 * resting place; from Bite until the end of Escape, _isOnLine leaves the height to SetReelProgress
 * and the tweens. _held and _dive are blended into the rotation each frame. The caller has to set
 * the line's rod and the fish's sheet before they are drawn or updated.
 */
#include "games/drop/fishing/FishOnLine.h"

#include <cmath>

#include "games/drop/climb/Figure.h"
#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kMouthX = 260, kHigh = -108;
constexpr Vec2 kLamp{-78, 142};  // of the large one, from its mouth

void DrawRing(Painter& painter, Vec2 middle, float age, Color color) {
  constexpr int kSteps = 28;
  const float radius = Lerp(24.0f, 110.0f, age);
  std::vector<Vec2> ring;
  for (int i = 0; i < kSteps; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kSteps;
    // A fifth as high as wide, so that the circle seems to lie flat on the water.
    ring.push_back(middle + Vec2{radius * std::cos(angle), radius * 0.2f * std::sin(angle)});
  }
  const Color fading = color.WithAlpha(color.a * (1 - age));
  painter.Line(ring, 4, fading, fading, true);
}

}  // namespace

void FishingLine::Draw(Painter& painter, const Rect&) {
  if (length <= 0) return;
  const Vec2 tip = rod->Tip(), end = Lerp(tip, mouth->anchoredPosition(), length);
  const Vec2 ends[] = {tip, end};
  painter.Line(ends, 4, color);
  if (end.y > 0) return;
  // The share of the line above y = 0: a tip at 200 and an end at -100 give 2/3. The 18 further
  // down is the middle height of the waves.
  const Vec2 middle = Lerp(tip, end, tip.y / (tip.y - end.y)) - Vec2{0, 18};
  const float beat = std::fmod(Clock::Get().Time(), 1.2f) / 1.2f;
  // The rings are a third of a life apart: a beat of 0.6 gives ages 0.2, 0.53 and 0.87. When the
  // beat starts again, each takes over where the next one began, and the oldest has faded out, so
  // nothing jumps.
  for (int ring = 0; ring < 3; ++ring)
    DrawRing(painter, middle, (static_cast<float>(ring) + beat) / 3, color);
}

float FishOnLine::RestingY() const {
  constexpr float kAboveSheet = 130;
  return sheet->RectIn(*node().parent()).max.y + kAboveSheet;
}

void FishOnLine::Lure(Seconds after, Seconds time) {
  Tween::To(line, &FishingLine::length, 1, time, Ease::InOutSine).Delay(after);
}

void FishOnLine::Bite() {
  KillTweens(*this);
  KillTweens(node());
  // A lure still under way would go on writing the length that is set below.
  KillTweens(line);
  _isOnLine = true;
  _dive = 0;
  line->length = 1;
  bubbles->Burst(node().anchoredPosition());
  Tween::To(*this, &FishOnLine::_held, 1, 0.18s, Ease::OutBack);
}

void FishOnLine::SetReelProgress(float progress) {
  // Both pieces meet at 0.5 when the progress is 0.2, and the second ends at 0.5 + 0.8 * 0.625 =
  // 1.
  const float way = progress < 0.2f ? progress * 2.5f : 0.5f + (progress - 0.2f) * 0.625f;
  node().SetAnchoredY(Lerp(RestingY(), kHigh, way));
}

// Head first; what is left of the line springs back to the rod.
void FishOnLine::Escape() {
  constexpr Seconds kDive = 0.35s;
  bubbles->Burst(node().anchoredPosition());
  Tween::To(line, &FishingLine::length, 0, 0.16s, Ease::OutQuad);
  Tween::To(*this, &FishOnLine::_held, 0, 0.1s);
  // Down and up again in two halves, so the dive is back at 0 when the fall is over.
  Tween::To(*this, &FishOnLine::_dive, 1, kDive / 2, Ease::OutSine).Loops(2, Loop::BackAndForth);
  // Cleared only on arrival: OnUpdate would otherwise put the fish at its resting place in the
  // next frame, and the fall would not be seen.
  Tween::MoveY(node(), RestingY(), kDive, Ease::InQuad).OnComplete({*this, [this] { _isOnLine = false; }});
}

void FishOnLine::Tint(Color color) {
  for (Graphic* part : node().GetAllInChildren<Graphic>(true)) part->color = color;
}

void FishOnLine::OnUpdate() {
  const float time = Clock::Get().Time();
  const float fighting = 3 * std::sin(time * 2 * kPi / 0.3f), swimming = 2 * std::sin(time * 1.4f) - 24;
  node().SetRotation(Lerp(swimming, fighting, _held) - 50 * _dive);
  if (!_isOnLine) node().SetAnchoredPosition({kMouthX, RestingY()});  // it goes down and up with the sheet
}

// --- In the boat

// Its head looks over the side. There is no room for the large ones as they are.
void CaughtFish::Leap(const FishOnLine& fish) {
  constexpr Vec2 kPlace{104, 132};
  constexpr float kDegrees = 14, kScales[FishOnLine::kLooks] = {1, 0.8f, 0.58f};
  looks.Set(fish.looks.state());
  // The fade of an earlier Leave could still be pulling the alpha to 0.
  KillTweens(group);
  group->alpha = 1;
  // The two fish hang from different parents, so the start goes through world space.
  const Vec2 from = node().parent()->PointFromWorld(fish.node().WorldPosition());
  // The arc below adds all of this halfway. From y = -268 it is 150 + 220 = 370, and the middle of
  // the path lies at -68 + 370 = 302, well above the place at 132.
  const float high = 150 + 0.55f * (kPlace.y - from.y);  // over the side, however deep it was
  const float degrees = fish.node().rotation().z, scale = kScales[looks.state()];
  Tween::Value(*this, 0, 1, 0.45s, Ease::Linear, [=, this](float way) {
    node().SetAnchoredPosition(Lerp(from, kPlace, way) + Vec2{0, 4 * high * way * (1 - way)});
    node().SetRotation(Lerp(degrees, kDegrees, way));
    node().SetScale(Lerp(1.0f, scale, way));
  });
}

// --- How it looks

namespace {

StateBy<int> AddLooks(Node& mouth) {
  StateBy<int> looks;
  const struct {
    const char* picture;
    Vec2 canvas, mouth;
    float scale;
  } kFish[FishOnLine::kLooks] = {{"art/flight/fish-small", {170, 90}, {160, 46}, 1.2f},
                                 {"art/flight/fish-medium", {280, 170}, {262, 82}, 1.05f},
                                 {"art/flight/fish-large", {460, 380}, {424, 226}, 0.96f}};
  for (int look = 0; look < FishOnLine::kLooks; ++look) {
    const auto& each = kFish[look];
    Node& body = mouth.AddChild("Look", Place::Center({}, {}));
    const bool hasLamp = look == FishOnLine::kLooks - 1;
    // Added before the pictures, so that the light lies behind them.
    if (hasLamp) {
      Glow(body, Place::Center(kLamp, {420, 420}), Warm::Ember.WithAlpha(0.7f));
      Glow(body, Place::Center(kLamp, {180, 180}), Warm::Deep.WithAlpha(0.85f));
    }
    const Figure figure(body, each.canvas, each.mouth, each.scale, 24);
    if (hasLamp) figure.Add("art/flight/fish-lure");
    figure.Add(each.picture);
    looks.Add(look, {body});
  }
  looks.Set(0);
  return looks;
}

}  // namespace

FishOnLine& AddFish(Node& surface) {
  Node& mouth = surface.AddChild("Fish", Place::Center({}, {}));
  auto& fish = mouth.Add<FishOnLine>();
  fish.looks = AddLooks(mouth);

  fish.bubbles = surface.AddChild("Bubbles", Place::Center({}, {}))
                     .Add<ParticleBurst>(Pieces{
                         .sprite = Sprite::Load("art/flight/bubble"),
                         .count = 9,
                         .life = {0.5f, 0.9f},
                         .size = {14, 34},
                         .spread = 150,
                         .speed = {120, 420},
                         .drag = 2.5f,
                         .gravity = -400,
                     });

  auto& line = surface.AddChild("Line", Place::Center({}, {})).Add<FishingLine>();
  // Line and mouth are both children of the surface with the same placing, so Draw can use the
  // mouth's position as it is.
  line.mouth = mouth;
  Dress(line.node(), [&line](const Mood& mood) { line.color = mood.ink.WithAlpha(0.9f); });
  fish.line = line;
  return fish;
}

CaughtFish& AddCaughtFish(Node& hold) {
  Node& mouth = hold.AddChild("CaughtFish", Place::Center({}, {}));
  auto& fish = mouth.Add<CaughtFish>();
  fish.looks = AddLooks(mouth);
  fish.group = mouth.Add<CanvasGroup>();
  // Unseen until Leap.
  fish.group->alpha = 0;
  return fish;
}

}  // namespace gems
