#include "games/drop/fishing/FishOnLine.h"

#include <cmath>

#include "games/drop/climb/Figure.h"
#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kMouthX = 260, kDeep = -498, kHigh = -108;

class LineToRod : public Graphic {
 public:
  Ref<FishingRod> rod;
  Ref<Node> mouth;

  LineToRod() { touchable = false; }

  void Draw(Painter& painter, const Rect&) override {
    const Vec2 ends[] = {rod->Tip(), mouth->anchoredPosition()};
    painter.Line(ends, 4, color);
    // Where it meets the water.
    const float share = ends[0].y / (ends[0].y - ends[1].y);
    const Vec2 middle = Lerp(ends[0], ends[1], share) - Vec2{0, 18};
    const float beat = std::fmod(Clock::Get().Time(), 1.2f) / 1.2f;
    for (int ring = 0; ring < 3; ++ring) DrawRing(painter, middle, (static_cast<float>(ring) + beat) / 3);
  }
  float Reach() const override { return kAnywhere; }

 private:
  void DrawRing(Painter& painter, Vec2 middle, float age) const {
    constexpr int kSteps = 28;
    const float radius = Lerp(24.0f, 110.0f, age);
    std::vector<Vec2> ring;
    for (int i = 0; i < kSteps; ++i) {
      const float angle = 2 * kPi * static_cast<float>(i) / kSteps;
      ring.push_back(middle + Vec2{radius * std::cos(angle), radius * 0.2f * std::sin(angle)});
    }
    const Color fading = color.WithAlpha(color.a * (1 - age));
    painter.Line(ring, 4, fading, fading, true);
  }
};

}  // namespace

void FishOnLine::OnCreate() {
  node().SetAnchoredPosition({kMouthX, kDeep});
  line->node().SetActive(false);
}

void FishOnLine::SetRod(FishingRod& rod) { static_cast<LineToRod&>(*line).rod = rod; }

void FishOnLine::Bite() {
  KillTweens(node());
  _isOnLine = true;
  line->node().SetActive(true);
}

void FishOnLine::SetReelProgress(float progress) {
  const float way = progress < 0.2f ? progress * 2.5f : 0.5f + (progress - 0.2f) * 0.625f;
  node().SetAnchoredY(Lerp(kDeep, kHigh, way));
}

void FishOnLine::Escape() {
  _isOnLine = false;
  line->node().SetActive(false);
  Tween::MoveY(node(), kDeep, 0.35s, Ease::InQuad);
}

// It fights; when nothing holds it, it only swims.
void FishOnLine::OnUpdate() {
  const float time = Clock::Get().Time();
  node().SetRotation(_isOnLine ? 3 * std::sin(time * 2 * kPi / 0.3f) : 2 * std::sin(time * 1.4f) - 24);
}

// --- How it looks

FishOnLine& AddFish(Node& surface) {
  Node& mouth = surface.AddChild("Fish", Place::Center({}, {}));
  auto& fish = mouth.Add<FishOnLine>();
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
    if (hasLamp) {
      Glow(body, Place::Center({53, 153}, {420, 420}), Warm::Ember.WithAlpha(0.7f));
      Glow(body, Place::Center({53, 153}, {180, 180}), Warm::Deep.WithAlpha(0.85f));
    }
    const Figure figure(body, each.canvas, each.mouth, each.scale, 24);
    if (hasLamp) figure.Add("art/flight/fish-lure");
    figure.Add(each.picture);
    fish.looks.Add(look, {body});
  }
  fish.looks.Set(0);

  auto& line = surface.AddChild("Line", Place::Center({}, {})).Add<LineToRod>();
  line.mouth = mouth;
  Dress(line.node(), [&line](const Mood& mood) { line.color = mood.ink.WithAlpha(0.9f); });
  fish.line = line;
  return fish;
}

}  // namespace gems
