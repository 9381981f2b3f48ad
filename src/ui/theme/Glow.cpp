/*
 * Builds the lights around and behind gems and wins, and the sign for waiting, as nodes added to a
 * parent. The plain lights are glow panels, either in a given colour or in colours worked out from
 * the mood. AddHalos stacks drawn shapes under one node and puts a Halos component on it, whose
 * Play later walks those children in the order they were added. HeroGem joins the pieces from back
 * to front, so the order of its calls is the order of its layers. Glows and halos have touch
 * switched off, so that they don't catch what is meant for things near them.
 */
#include "ui/theme/Glow.h"

#include <span>

#include "platform/app/Clock.h"
#include "platform/canvas/Line.h"
#include "platform/canvas/Screen.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"

namespace gems {

Panel& Glow(Node& parent, const Place& place, Color color) {
  Panel& glow = parent.AddChild("Glow", Centered(place))
                    .Add<Panel>(0, Panel::Layers{{.kind = Panel::Glow, .fill = color, .additive = true}});
  glow.touchable = false;
  return glow;
}

Panel& AddDarkness(Node& parent, const Place& place) {
  Panel& darkness = Dress(parent.AddChild("Darkness", Centered(place)), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss}};
  });
  darkness.touchable = false;
  return darkness;
}

Panel& AddWarmth(Node& parent, const Place& place) {
  // A share of 1 fills the place, less leaves a border and more reaches beyond it. With a size of
  // 1400, a share of 0.6 gives an inset of 280 and so 840 of light, while 1.25 gives -175 and so
  // 1750. The size is copied, so the function handed to Dress doesn't refer to the place.
  const auto light = [size = place.size](float share, Color color) {
    const Vec2 inset = size * ((1 - share) / 2);
    return Panel::Layer{.kind = Panel::Glow, .fill = color, .inset = {inset.x, inset.y, inset.x, inset.y}};
  };
  Panel& warmth = Dress(parent.AddChild("Warmth", Centered(place)), 0, [light](const Mood& mood) {
    // From back to front. The first two layers cover, the dark one standing out around the amber.
    // The additive layer has to stay last, because it is picked with back().
    Panel::Layers layers{light(1.25f, mood.abyss.WithAlpha(0.9f)), light(1, Color::Hex(0x8A3408, 0.95f)),
                         light(0.6f, Warm::Deep.WithAlpha(0.6f))};
    layers.back().additive = true;
    return layers;
  });
  warmth.touchable = false;
  return warmth;
}

// ---------------------------------------------------------------- halos

namespace {

// Of a square with sides of 1, from its middle.
constexpr Vec2 kGemCorners[] = {{-0.18f, 0.475f}, {0.18f, 0.475f},   {0.39f, 0.265f},   {0.39f, -0.265f},
                                {0.18f, -0.475f}, {-0.18f, -0.475f}, {-0.39f, -0.265f}, {-0.39f, 0.265f}};
// Tips and notches in turn, from the top. Both lists follow the rim without a jump, because Draw
// joins each corner to the next.
constexpr Vec2 kStarCorners[] = {{0, 0.45f},        {0.165f, 0.207f}, {0.447f, 0.125f}, {0.266f, -0.107f},
                                 {0.276f, -0.4f},   {0, -0.3f},       {-0.276f, -0.4f}, {-0.266f, -0.107f},
                                 {-0.447f, 0.125f}, {-0.165f, 0.207f}};

// A flat shape with a brighter edge. As a picture, the largest halo would fill a page of the atlas.
class Halo : public Graphic {
 public:
  // Keeps a view of the corners and no copy, so they must outlive the halo, as the constants above
  // do.
  explicit Halo(std::span<const Vec2> corners) : _corners(corners) { touchable = false; }

  void Draw(Painter& painter, const Rect& rect) override {
    constexpr float kFill = 0.2f, kEdge = 0.14f;
    std::vector<MeshPoint> fan{{.at = rect.center(), .color = Color::White().WithAlpha(kFill)}};
    std::vector<Vec2> outline;
    std::vector<uint16_t> indices;
    const size_t count = _corners.size();
    for (size_t i = 0; i < count; ++i) {
      outline.push_back(rect.center() + _corners[i] * rect.size());
      fan.push_back({.at = outline.back(), .color = fan.front().color});
      // One triangle for each side: the middle, which is point 0, this corner and the next. The
      // remainder leads the last corner back to the first: with 8 corners, i = 7 gives 0, 8, 1.
      for (const size_t corner : {size_t{0}, i + 1, (i + 1) % count + 1})
        indices.push_back(static_cast<uint16_t>(corner));
    }
    painter.Mesh({}, fan, indices);
    painter.Line(outline, rect.width() / 100, Color::White().WithAlpha(kEdge),
                 Color::White().WithAlpha(kEdge), true);
  }

 private:
  std::span<const Vec2> _corners;
};

}  // namespace

Halos& AddHalos(Node& parent, const Place& place, const std::vector<float>& widths, Halos::Shape shape,
                Color color) {
  std::span<const Vec2> corners = kGemCorners;
  if (shape == Halos::Shape::Star) corners = kStarCorners;
  Node& node = parent.AddChild("Halos", Centered(place));
  // Each halo is fainter than the one before: 0.7, 0.483, 0.333 and 0.23 for the four default
  // widths. The widths have to grow along the list if Play is to run outwards.
  float strength = 0.7f;
  for (const float width : widths) {
    auto& halo = node.AddChild("Halo", Place::Center({}, {width, width})).Add<Halo>(corners);
    halo.color = color.WithAlpha(strength);
    halo.additive = true;
    strength *= 0.69f;
  }
  return node.Add<Halos>();
}

void Halos::Play() {
  Seconds delay = 0s;
  for (Node* halo : node().children()) {
    Graphic& light = *halo->Get<Graphic>();
    // The fade ends at the alpha that the light has now, so a running fade is completed first.
    // Otherwise a second Play in the middle of the first would take a half-faded strength as its
    // goal and keep it.
    CompleteTweens(light);
    Tween::Scale(*halo, 1, Pace::Sheet, Ease::OutCubic).From(0.7f).Delay(delay);
    Tween::Fade(light, light.color.a, Pace::Sheet).From(0).Delay(delay);
    delay += Pace::Between;
  }
}

// ---------------------------------------------------------------- gems

Halos& HeroGem(Node& parent, const Place& place) {
  Node& hero = parent.AddChild("Hero", Centered(place));
  AddDarkness(hero, Place::Center({}, {2400, 2400}));
  AddWarmth(hero, Place::Center({}, {1400, 1400}));
  // This node has no size, since each halo brings its own. It is turned as a whole, by the same
  // angle as the gem below, so that the sides of both stay parallel.
  Halos& halos = AddHalos(hero, Place::Center({}, {}));
  halos.node().SetRotation(kAslant);
  Glow(hero, Place::Center({}, place.size * 1.45f), Warm::Main.WithAlpha(0.8f));
  Gem(hero, Place::Center({}, place.size)).node().SetRotation(kAslant);
  return halos;
}

Node& GemHeap(Node& screen, float edge) {
  // From the middle of the edge. The last ones lie in front.
  constexpr struct {
    float x, y, size, turn;
  } kGems[] = {{-62, 104, 122, -12}, {64, 108, 126, 18},  {4, 62, 130, 26},     {-66, 40, 118, 8},
               {-234, 92, 124, 16},  {238, 94, 128, -18}, {-328, 56, 130, -22}, {332, 54, 126, 26},
               {-418, 22, 112, 12},  {418, 18, 108, -14}, {-138, 78, 130, -30}, {144, 78, 126, 30},
               {-502, -16, 96, -24}, {500, -18, 100, 18}, {-372, 0, 134, 30},   {368, -6, 134, -20},
               {-248, 12, 146, -10}, {250, 8, 142, 12},   {-110, -6, 132, 20},  {120, -8, 138, -26},
               {6, -16, 124, -4}};
  Node& heap = screen.AddChild("Gems", Place::Bottom({0, edge}, {}));
  // The heap grows with a screen wider than the reference, 1.5 times as wide giving a scale of
  // 1.5, but doesn't shrink on a narrower one, where the outer gems go past the sides. The width
  // is read once, here.
  heap.SetScale(std::max(1.0f, screen.Width() / Screen::kReference.x));
  // The sizes lie between 96 and 146, so Gem takes its middle picture for each. The scale of the
  // heap has no part in that choice.
  for (const auto& gem : kGems)
    Gem(heap, Place::Center({gem.x, gem.y}, {gem.size, gem.size})).node().SetRotation(gem.turn);
  return heap;
}

ParticleBurst& AddGemFountain(Node& win) {
  // One picture serves all the pieces, from 44 to 84, whereas Gem would change to its smallest one
  // at 60 and below.
  return win.AddChild("Fountain", Place::Center({}, {}))
      .Add<ParticleBurst>(Pieces{
          .sprite = Sprite::Load("art/gem-m"),
          .count = 32,
          .life = {1.1f, 1.5f},
          .size = {44, 84},
          .spread = 130,
          .speed = {600, 1500},
          .gravity = 2400,
          .turn = {0, 360},
          .spin = {-300, 300},
          .fadeFrom = 0.8f,
      });
}

Node& AddSparks(Node& parent, const Place& place) {
  constexpr struct {
    Vec2 at;
    float size;
  } kSparks[] = {{{260, 360}, 50}, {{390, -40}, 44}, {{-290, -20}, 30}, {{-120, 300}, 40}, {{340, 160}, 34}};
  Node& sparks = parent.AddChild("Sparks", place);
  // The colour set here lasts through a change of mood: the name of this picture doesn't begin
  // with "i-", so its ToneSkin leaves it alone.
  for (const auto& [at, size] : kSparks)
    Picture(sparks, Place::Center(at, {size, size}), "art/spark").color = Warm::Core;
  return sparks;
}

// ---------------------------------------------------------------- waiting

namespace {

class Turning : public Component {
 public:
  // The angle comes straight from the clock, so no error adds up. One turn takes 1.2 seconds, and
  // the 6 seconds after which the time starts again are exactly 5 turns, so there is no jump.
  // Another period must also hold whole turns.
  void OnUpdate() override { node().SetRotation(-300 * std::fmod(Clock::Get().UnscaledTime(), 6.0f)); }
};

}  // namespace

Node& Spinner(Node& parent, const Place& place) {
  Node& spinner = parent.AddChild("Spinner", Centered(place));
  const float radius = place.size.x * 0.42f;
  std::vector<Vec2> arc;
  // Clockwise from the top, in radians. The last point is at 4.92, about 282 degrees, which leaves
  // a gap between head and tail.
  for (float angle = 0; angle < 5; angle += 0.12f)
    arc.push_back(Vec2{std::sin(angle), std::cos(angle)} * radius);
  Line& line = spinner.Add<Line>(place.size.x * 0.11f, arc);
  // The line runs from nothing at its tail to the full light at its head, where the glow below
  // sits. That glow is a child of the spinner and so turns with it.
  Dress(spinner, [&line](const Mood& mood) { line.from = mood.light.WithAlpha(0), line.to = mood.light; });
  Glow(spinner, Place::Center(arc.back(), place.size * 0.5f), Color::White().WithAlpha(0.6f));
  spinner.Add<Turning>();
  return spinner;
}

}  // namespace gems
