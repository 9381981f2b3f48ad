/*
 * Builds the water scene in layers: sky light and hills, the body of water, shafts of light,
 * streaks and bubbles. The waves are a separate step, so that the caller can put the boat in
 * between. Colours come from functions of the mood, while shapes and places are fixed. Only the
 * waves are drawn anew from the clock; the bubbles move by endless tweens.
 */
#include "games/drop/fishing/Water.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/canvas/Screen.h"
#include "platform/draw/Painter.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// Laps at the hull, and is clear enough to see it.
class Waves : public Graphic {
 public:
  Color crest;

  Waves() { touchable = false; }

  void Draw(Painter& painter, const Rect&) override {
    constexpr int kSteps = 80;  // in kWidth
    constexpr float kWidth = 1600, kLength = 270, kHeight = 6, kMiddle = -18, kFoot = -90;
    std::vector<Vec2> line;
    std::vector<MeshPoint> points;
    std::vector<uint16_t> indices;
    // From beyond one edge of the screen to beyond the other, however wide it is.
    const int last = static_cast<int>((Screen::Get().size().x / kWidth + 1) * kSteps / 2) + 1;
    // Mirrors the last step around the middle. A screen of 1600 gives steps -1 to 81, thus x from
    // -820 to 820, and a wider one gets more steps of the same 20 units.
    const int first = kSteps - last;
    for (int i = first; i <= last; ++i) {
      const float x = kWidth * (static_cast<float>(i) / kSteps - 0.5f);
      // The time is added to the place, so the crests wander to the left, one length in about 5.2
      // s.
      const float y = kMiddle + kHeight * std::sin(x * 2 * kPi / kLength + Clock::Get().Time() * 1.2f);
      line.push_back({x, y});
      points.push_back({.at = {x, y}, .color = color});
      points.push_back({.at = {x, kFoot}, .color = color.WithAlpha(0)});
      // The first column has none before it to be joined to.
      if (i == first) continue;
      // Counted from the end, 4 and 3 are the last column's top and foot, 2 and 1 this one's: two
      // triangles that fill the strip between them.
      for (const size_t back : {4, 3, 2, 3, 2, 1})
        indices.push_back(static_cast<uint16_t>(points.size() - back));
    }
    painter.Mesh({}, points, indices);
    painter.Line(line, 4, crest);
  }
  float Reach() const override { return kAnywhere; }
};

Node& AddShape(Node& parent, const Place& place, float radius, std::function<Gradient(const Mood&)> fill) {
  return AddBody(parent, "Shape", place, radius,
                 [fill = std::move(fill)](const Mood& mood) { return Panel::Layers{{.fill = fill(mood)}}; });
}

void AddBubbles(Node& surface) {
  const struct {
    Vec2 at;
    float size;
  } kBubbles[] = {
      {{-93, -225}, 34}, {{-47, -169}, 22}, {{387, -363}, 30}, {{413, -297}, 18}, {{-277, -471}, 26}};
  for (const auto& bubble : kBubbles) {
    Node& node =
        Picture(surface, Place::Center(bubble.at, {bubble.size, bubble.size}), "art/flight/bubble").node();
    // The larger, the slower: 3.2 s for a size of 34 and 2.4 s for 18, so they don't rise in step.
    Tween::MoveY(node, bubble.at.y + 26, Seconds(1.5f + bubble.size / 20), Ease::InOutSine)
        .Loops(kEndless, Loop::BackAndForth);
  }
}

}  // namespace

void AddSea(Node& surface) {
  Glow(surface, Place::Center({396, 276}, {480, 480}), Color::White());
  // Takes the glow as the newest child, so nothing may be added between these two lines.
  Panel& halo = *surface.children().back()->Get<Panel>();
  Dress(halo.node(), [&halo](const Mood& mood) { halo.color = mood.light.WithAlpha(0.4f); });
  AddShape(surface, Place::Center({396, 276}, {128, 128}), 64, [](const Mood& mood) {
    return Gradient{Mix(mood.light, Color::White(), 0.75f), Mix(mood.light, mood.deep, 0.2f)};
  });
  // As far as wide windows show them.
  for (const float further : {0.0f, -1800.0f, 1800.0f, -3600.0f, 3600.0f}) {
    // One group reaches from -780 to 1150 and the next begins at 1020, so the repeats overlap and
    // leave no gap.
    for (const Vec2 hill : {Vec2{-330, 10}, Vec2{250, 0}, Vec2{700, 24}}) {
      AddShape(surface, Place::Center(hill + Vec2{further, 0}, {900, 150}), 75,
               [](const Mood& mood) { return Gradient{Mix(mood.abyss, mood.deep, 0.8f)}; });
    }
  }
  // Hangs from the water line by its top edge and covers the lower part of the hills. At a height
  // of 1500 the stops below lie 0, 120, 390 and 720 deep.
  AddShape(surface, Place{{0.5f, 0.5f}, {}, {kGroundWidth, 1500}, {0.5f, 1}}, 0, [](const Mood& mood) {
    return Gradient{{Mix(mood.deep, mood.light, 0.5f), 0},
                    {Mix(mood.deep, mood.light, 0.16f), 0.08f},
                    {Mix(mood.abyss, mood.deep, 0.8f), 0.26f},
                    {mood.abyss, 0.48f}};
  });
  const struct {
    Vec2 at;
    float width, strength, degrees;
  } kShafts[] = {{{-310, -260}, 200, 0.17f, -7}, {{60, -260}, 280, 0.16f, 3}, {{420, -260}, 180, 0.15f, 9}};
  for (const auto& shaft : kShafts) {
    Panel& light = Glow(surface, Place::Center(shaft.at, {shaft.width, 720}), Color::White());
    light.node().SetRotation(shaft.degrees);
    Dress(light.node(),
          [&light, alpha = shaft.strength](const Mood& mood) { light.color = mood.light.WithAlpha(alpha); });
  }
  // Scattered around x = 396, right below the moon, as its reflection.
  for (const Vec2 streak : {Vec2{400, -17}, Vec2{376, -35}, Vec2{412, -53}}) {
    AddShape(surface, Place::Center(streak, {130, 6}), 3,
             [](const Mood& mood) { return Gradient{mood.ink.WithAlpha(0.45f)}; });
  }
  AddBubbles(surface);
}

void AddWeeds(Node& screen) {
  // On the screen and not on the surface, so the weeds keep to the bottom edge when the water line
  // moves with the screen's height.
  Picture(screen, Place::Bottom({-450, 370}, {120, 260}), "art/flight/weed").touchable = false;
  Picture(screen, Place::Bottom({469, 368}, {130, 282}), "art/flight/weed").touchable = false;
}

void AddWaves(Node& surface) {
  auto& waves = surface.AddChild("Waves", Place::Center({}, {})).Add<Waves>();
  Dress(waves.node(), [&waves](const Mood& mood) {
    // Thin enough for the hull to show through; Draw lets it run out to nothing at the foot.
    waves.color = Mix(mood.deep, mood.light, 0.5f).WithAlpha(0.85f);
    waves.crest = mood.ink.WithAlpha(0.55f);
  });
}

}  // namespace gems
