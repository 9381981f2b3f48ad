/*
 * Compares six easing curves side by side, throws sparks at a touch, and plays a win or a loss on
 * a big gem. BuildLightPage creates the parts and hands them to one component, which then answers
 * touches, drags and the two buttons. Win and Lose also reach up to the DemoScreen, the one to add
 * gems, the other to dim its light.
 */
#include "demo/DemoScreen.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/Touch.h"

namespace gems::demo {
namespace {

constexpr struct {
  const char* name;
  Ease::Kind ease;
} kEases[] = {{"Linear", Ease::Linear},   {"InOutSine", Ease::InOutSine},   {"OutCubic", Ease::OutCubic},
              {"OutBack", Ease::OutBack}, {"OutElastic", Ease::OutElastic}, {"OutBounce", Ease::OutBounce}};

// Sparks fly from wherever a finger touches the page, and trail behind it.
class LightPage : public Component, public ITouchPress, public ITouchDrag {
 public:
  Ref<ParticleBurst> sparks, gems, trail;
  Ref<Halos> halos;
  Ref<Node> gem;
  std::vector<Ref<Node>> balls;

  void OnEnable() override {
    // A ball and its curve share an index, so the list may not grow longer than kEases. The loops
    // have no end of their own, and EndWith ties them to this node.
    for (size_t i = 0; i < balls.size(); ++i) {
      Tween::MoveX(balls[i], 620, 1.4s, kEases[i].ease)
          .From(0)
          .Loops(kEndless, Loop::BackAndForth)
          .EndWith(node());
    }
  }

  void OnTouchDown(const Touch& touch) override { sparks->Burst(PointOf(touch)); }
  void OnTouchUp(const Touch&) override {}
  void OnDragBegin(const Touch&) override {}
  void OnDrag(const Touch& touch) override { trail->Emit(3, PointOf(touch)); }
  void OnDragEnd(const Touch&) override {}

  void Win() {
    halos->Play();
    gems->Burst();
    // Finishes a punch or shake that is still running, so the new one starts from the gem at rest.
    // Without it, quick taps would take a half-way scale or position as the resting one.
    CompleteTweens(*gem);
    Tween::PunchScale(gem, 0.16f, 0.6s, {.vibrato = 6, .elasticity = 0.6f});
    GetInParents<DemoScreen>()->Earn(1000);
  }
  void Lose() {
    CompleteTweens(*gem);
    Tween::ShakePosition(gem, 0.5s, {.strength = 24});
    GetInParents<DemoScreen>()->light->Sink();
  }

 private:
  // Turns a canvas position into one local to the sparks' node. The trail sits on the same node,
  // so the result holds for both.
  Vec2 PointOf(const Touch& touch) const { return sparks->node().ToCanvas().Inverse() * touch.position; }
};

}  // namespace

void BuildLightPage(Node& page) {
  page.Add<TouchArea>();
  auto& light = page.Add<LightPage>();

  Node& hero = page.AddChild("Hero", Place::Top({0, -540}, {}));
  light.halos = HeroGem(hero, Place::Center({}, {340, 340}));
  // The gem is the node that the halos hang on, so a punch or a shake carries them along.
  light.gem = light.halos->node().parent();
  light.gems = hero.AddChild("Flying").Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/gem-s"),
                                                                 .count = 16,
                                                                 .life = {0.9f, 1.4f},
                                                                 .size = {40, 64},
                                                                 .spread = 150,
                                                                 .speed = {900, 1700},
                                                                 .gravity = 3600,
                                                                 .turn = {0, 360},
                                                                 .spin = {-300, 300}});

  Primary(page, Place::Top({-259, -930}, {498, 132}), "Win").onClick.Add(light, &LightPage::Win);
  Plain(page, Place::Top({259, -930}, {498, 132}), "Lose").onClick.Add(light, &LightPage::Lose);

  Node& lanes = Well(page, Place::Top({0, -1110}, {1016, 560}));
  for (int i = 0; i < std::ssize(kEases); ++i) {
    // Lanes are 80 high and 88 apart: the third starts at -196, and the sixth ends at -540, inside
    // the well's 560.
    Node& lane = lanes.AddChild(kEases[i].name, Place::Top({0, -20 - 88 * static_cast<float>(i)}, {940, 80}));
    Label(lane, Place::Left({}, {220, 80}), kEases[i].name, Type::Row.Sized(38).Left().Toned(Tone::Dim));
    // With no width, its centre is also its left edge, so a ball at x = 0 sits 272 into the lane.
    // At 620 its right edge is at 272 + 620 + 32 = 924, still within 940.
    Node& way = lane.AddChild("Way", Place::Left({272, 0}, {0, 80}));
    light.balls.emplace_back(Picture(way, Place::Center({}, {64, 64}), "art/ball").node());
  }

  // Covers the page and is added after the hero and the lanes, and holds both the sparks and the
  // trail.
  Node& flying = page.AddChild("Flying", Stretch{});
  const Pieces spark{.sprite = Sprite::Load("art/spark"),
                     .count = 14,
                     .colors = {Warm::Core, Warm::Light, Color::White()},
                     .size = {24, 60},
                     .endSize = 0.2f,
                     .speed = {200, 800},
                     .drag = 3,
                     .spin = {-200, 200}};
  light.sparks = flying.Add<ParticleBurst>(spark);
  light.trail = flying.Add<ParticleBurst>(
      Pieces{.colors = {Warm::Deep}, .life = 0.6f, .size = {40, 90}, .endSize = 0.1f, .speed = {0, 90}});
  light.trail->additive = true;
}

}  // namespace gems::demo
