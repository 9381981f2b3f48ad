/*
 * Builds the scenery behind the bubbles: beams of light, six weeds and a strip of sand. The beams
 * are a mesh worked out from the clock at each draw, the weeds rock by a looped animation, and the
 * sand lets go of a small bubble at random intervals. AddSeabed places it all above the given
 * height and has beams and weeds take their colours from the mood.
 */
#include "games/board/quistal/Seabed.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/draw/Painter.h"
#include "ui/animations/LoopedLocalZOscillationAnimation.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Light that falls in from above and wanders with the waves.
class Sunbeams : public Graphic {
 public:
  Sunbeams() {
    // The beams brighten what lies behind them, and let taps through.
    additive = true;
    touchable = false;
  }

  // Each beam is a strip of 9 rows with three points: clear at both edges and lit in the middle,
  // so that the sides are soft. That makes 108 points for the four beams, well within 16-bit
  // indices.
  void Draw(Painter& painter, const Rect& rect) override {
    constexpr struct {
      float top, bottom, width, light;
    } kBeams[] = {
        {-250, -350, 90, 0.24f}, {10, -60, 140, 0.32f}, {270, 190, 110, 0.24f}, {450, 360, 60, 0.18f}};
    constexpr int kRows = 8;
    constexpr float kSway = 36, kSpread = 1.6f;
    std::vector<MeshPoint> points;
    std::vector<uint16_t> indices;
    float phase = Clock::Get().Time() / 2;
    for (const auto& beam : kBeams) {
      // Sets each beam apart from the one before, so that they don't sway and flicker in step.
      phase += 2;
      // Varies by a quarter either way: 0.32 goes from 0.24 to 0.4.
      const float light = beam.light * (1 + std::sin(phase * 1.3f) / 4);
      for (int row = 0; row <= kRows; ++row) {
        const float down = static_cast<float>(row) / kRows;
        // The sway counts fully at the bottom and not at all at the top, so a beam swings from a
        // fixed upper end.
        const Vec2 at{Lerp(beam.top, beam.bottom + kSway * std::sin(phase), down),
                      Lerp(rect.max.y, rect.min.y, down)};
        const Vec2 side{beam.width / 2 * Lerp(1.0f, kSpread, down), 0};
        points.push_back({.at = at - side, .color = color.WithAlpha(0)});
        points.push_back({.at = at, .color = color.WithAlpha(light * (1 - down))});
        points.push_back({.at = at + side, .color = color.WithAlpha(0)});
        // The first row has none above it to be joined to.
        if (row == 0) continue;
        // Counted back from the newest point: 6, 5, 4 are the left, middle and right of the row
        // above, 3, 2, 1 those of this row. The first two triangles fill the left half, the other
        // two the right.
        for (const size_t back : {6, 5, 3, 5, 3, 2, 5, 4, 2, 4, 2, 1}) {
          indices.push_back(static_cast<uint16_t>(points.size() - back));
        }
      }
    }
    painter.Mesh({}, points, indices);
  }
};

// Now and then one comes out of the sand.
class SmallBubbles : public Component {
 public:
  Ref<ParticleBurst> rising;

  // The wait starts at zero, so the first bubble comes at the first update. Time overrun isn't
  // carried over, so even after a long frame there is just one.
  void OnUpdate() override {
    _untilNext -= Clock::Get().DeltaTime();
    if (_untilNext > 0s) return;
    _untilNext = Seconds(Random::Default().Between(0.2f, 0.7f));
    rising->Emit(1);
  }

 private:
  Seconds _untilNext{};
};

void AddWeed(Node& water, float x, float height, float sway, Seconds time) {
  constexpr float kFoot = 40;
  // x counts from the middle but is turned into a distance from the nearer edge: -496 becomes 44
  // from the left, 500 becomes -40 from the right. So the weeds keep to the edges whatever the
  // width. The pivot close to the foot lets them rock from the ground.
  Image& weed = Picture(water,
                        {.anchor = {x < 0 ? 0.0f : 1.0f, 0},
                         .at = {x < 0 ? x + 540 : x - 540, kFoot},
                         .size = {height * 100 / 360, height},
                         .pivot = {0.5f, 0.03f}},
                        "art/skill/weed");
  weed.touchable = false;
  Dress(weed.node(), [&weed](const Mood& mood) { weed.color = Mix(mood.raised, mood.light, 0.12f); });
  auto& rocking = weed.node().Add<LoopedLocalZOscillationAnimation>();
  rocking.halfAmplitudeDegrees = sway;
  rocking.duration = time;
}

}  // namespace

void AddSeabed(Node& screen, float ground) {
  Node& water = screen.AddChild("Seabed", Stretch{.bottom = ground});
  auto& beams = water.AddChild("Sunbeams", Stretch{.bottom = 420}).Add<Sunbeams>();
  Dress(beams.node(), [&beams](const Mood& mood) { beams.color = mood.light; });

  AddWeed(water, -496, 380, 4, 2.6s);
  AddWeed(water, -420, 250, 5, 2.2s);
  AddWeed(water, -352, 310, -4.5f, 2.4s);
  AddWeed(water, 362, 220, 5, 2.1s);
  AddWeed(water, 430, 290, -4.5f, 2.3s);
  AddWeed(water, 500, 400, 4, 2.6s);

  Node& sand = water.AddChild("Sand", Stretch{});
  // Anchored to the whole lower edge: a size delta of 0 then means full width, and 170 is the
  // plain height. The anchors come first because position and size are measured from them.
  sand.SetAnchors({0, 0}, {1, 0});
  sand.SetPivot({0.5f, 0});
  sand.SetAnchoredPosition({});
  sand.SetSizeDelta({0, 170});
  sand.Add<Image>("art/skill/seabed").touchable = false;

  auto& small = sand.Add<SmallBubbles>();
  // Must be linked before the first update, which emits from it. With a life of 4 to 7 seconds and
  // a new one about every 0.45, some 12 are on their way at a time.
  small.rising = sand.Add<ParticleBurst>(Pieces{
      .sprite = Sprite::Load("art/skill/bubble-ring"),
      .colors = {Color::White().WithAlpha(0.3f)},
      .life = {4, 7},
      .size = {12, 30},
      .area = {1000, 60},
      .spread = 16,
      .speed = {70, 120},
      .fadeFrom = 0.7f,
  });
}

}  // namespace gems
