/*
 * Builds the tube in which a round is played and moves its ring and sparks. AddLimboStage creates
 * the nodes and links them to the two components, whose callbacks use these links and so must not
 * run before it has set them. The order of the children puts the ball in front of the far half of
 * the ring and behind the near one. The sparks move by themselves in each frame; the ring moves
 * when Follow or Return is called, and both go through MoveTo so that its halves stay together.
 */
#include "games/drop/limbo/LimboStage.h"

#include <cmath>
#include <numbers>

#include "platform/app/Clock.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr Vec2 kTube{320, 606};
constexpr float kRingRadius = 196, kRingDepth = 44;

// Half an ellipse; the near one hangs down.
class HalfRing : public Graphic {
 public:
  explicit HalfRing(bool isNear) : _isNear(isNear) { touchable = false; }

  void Draw(Painter& painter, const Rect& rect) override {
    constexpr int kSteps = 32;
    std::vector<Vec2> arc;
    // Both ends count, which makes 33 points from -196 to 196; halfway the near arc is 44 below
    // the centre and the far one 44 above.
    for (int i = 0; i <= kSteps; ++i) {
      const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / kSteps;
      arc.push_back(rect.center() + Vec2{-kRingRadius * std::cos(angle),
                                         (_isNear ? -kRingDepth : kRingDepth) * std::sin(angle)});
    }
    painter.Line(arc, _isNear ? 18 : 12, color);
  }
  // The arc goes far beyond its rect, which is only 10 units wide.
  float Reach() const override { return kRingRadius; }

 private:
  bool _isNear;
};

Node& AddHalf(Node& parent, float y, bool isNear) {
  Node& node = parent.AddChild(isNear ? "NearHalf" : "FarHalf", Place::Bottom({0, y}, {10, 10}));
  auto& half = node.AddChild("Line", Stretch{}).Add<HalfRing>(isNear);  // grows without what hangs on it
  node.Add<CanvasGroup>();
  Dress(node, [&half, isNear](const Mood& mood) {
    half.color = isNear ? Mix(mood.light, Color::White(), 0.5f) : Mix(mood.deep, mood.light, 0.45f);
  });
  return node;
}

}  // namespace

// --- Sparks

void RisingSparks::OnCreate() {
  constexpr int kCount = 9;
  for (int i = 0; i < kCount; ++i) {
    const float share = static_cast<float>(i) / kCount;
    // Fixed factors scatter the sparks the same way each time: spark 1 has share 1/9, so 0.59 is
    // left of 1/9 * 5.3 and its size is about 35.
    const float size = 26 + 16 * std::fmod(share * 5.3f, 1.0f);
    Node& spark = node().AddChild("Spark", Place::Bottom({}, {size, size}));
    _sparks.push_back({.node = spark,
                       .halo = Glow(spark, Place::Center({}, {size * 1.7f, size * 1.7f}), Warm::Deep),
                       .core = Glow(spark, Place::Center({}, {size * 0.7f, size * 0.7f}), Warm::Light),
                       .x = std::fmod(share * 7.7f, 1.0f) - 0.5f,
                       .phase = share,
                       .pace = 0.7f + 0.6f * std::fmod(share * 3.1f, 1.0f)});
  }
}

void RisingSparks::OnUpdate() {
  const Vec2 room = node().Size();
  for (Spark& spark : _sparks) {
    // Phase is the share of the way up, so units are divided by the height: with 446 units, speed
    // 60 and pace 1 a rise takes about 7.4 seconds. fmod then sends the spark back to the foot.
    spark.phase =
        std::fmod(spark.phase + spark.pace * speed * Clock::Get().DeltaTime().count() / room.y, 1.0f);
    const float sway = std::sin((spark.phase + spark.x) * 9) * 12;
    spark.node->SetAnchoredPosition({spark.x * room.x + sway, spark.phase * room.y});
    // Dark at both ends of the way and brightest halfway, which hides the jump from the top to the
    // foot.
    const float light = std::sin(spark.phase * std::numbers::pi_v<float>);
    spark.halo->color.a = spark.core->color.a = light * _heat;
  }
  embers->color.a = _heat;
}

void RisingSparks::Sink() {
  // Only _heat is tweened here; OnUpdate carries it to the sparks and the embers.
  Sequence sink;
  sink.Append(Tween::To(*this, &RisingSparks::_heat, 0.1f, 150ms));
  sink.Append(Tween::To(*this, &RisingSparks::_heat, 1, 500ms, Ease::InSine));
}

// --- The ring

void TargetRing::OnCreate() { _home = _height = nearHalf->anchoredPosition().y; }

void TargetRing::ShowTarget(float multiplier) {
  _target = multiplier;
  target->SetText(Format("x{0:0.##}", multiplier));
}

void TargetRing::Follow(float multiplier, float ballHeight) {
  // Return may still be moving the ring home, and its tween would fight over the height.
  KillTweens(*this);
  // Below the ball it goes on as fast, and stays in the tube.
  const float left = 1 - multiplier / _target;
  // With home 478, the ball at 280 and a target of 4, the ring is at 454 for a multiplier of 2 and
  // at 280 for 4. For 5 it is at 193, and for 6 the lower limit of 160 replaces 106.
  MoveTo(std::max(ballHeight + (_home + 150 - ballHeight) * left, 160.0f));
  if (multiplier >= _target && !std::exchange(_isPassed, true)) Flash();
}

void TargetRing::Flash() {
  FeedbackManager::Provider().Feed(HapticPreset::LightImpact);
  for (const auto& half : {farHalf, nearHalf}) {
    const Ref<Graphic> line = half->GetInChildren<HalfRing>();
    Tween::Tint(line, line->color, 0.6s, Ease::InSine).From(Warm::Light);
    // The line stays this large until Return scales it back.
    Tween::Scale(line->node(), 1.25f, 0.3s, Ease::OutCubic);
  }
}

void TargetRing::GoOut() {
  // The tag with the target fades too, being a child of the near half.
  for (const auto& half : {farHalf, nearHalf}) Tween::Fade(half->Get<CanvasGroup>(), 0, 0.08s);
}

void TargetRing::Return() {
  _isPassed = false;
  for (const auto& half : {farHalf, nearHalf}) {
    Tween::Fade(half->Get<CanvasGroup>(), 1, 0.3s);
    Tween::Scale(half->GetInChildren<HalfRing>()->node(), 1, 0.3s, Ease::OutCubic);
  }
  // Starts from the last height that MoveTo stored, wherever the round left the ring.
  Tween::Value(*this, _height, _home, 0.3s, Ease::OutCubic, [this](float y) { MoveTo(y); });
}

void TargetRing::MoveTo(float y) {
  _height = y;
  for (const auto& part : {farHalf, nearHalf}) part->SetAnchoredY(y);
}

// --- The tube

LimboStage AddLimboStage(Node& parent, const Place& place) {
  Node& stage = parent.AddChild("Stage", place);
  const auto at = [](float x, float y, float width, float height) {
    return Place::Bottom({x, y}, {width, height});
  };

  AddBody(stage, "Tube", at(0, 22, kTube.x, kTube.y), 160, [](const Mood& mood) {
    return Panel::Layers{
        {.kind = Panel::Soft,
         .fill = mood.light.WithAlpha(0.22f),
         .inset = Stretch::All(10),
         .blur = 90,
         .additive = true},
        {.fill = {mood.abyss.WithAlpha(0.75f), Mix(mood.abyss, mood.deep, 0.6f).WithAlpha(0.75f)}},
        Bodies::Rim(mood.light, 0.5f, 0.9f, 4)};
  });
  Node& embers = AddBody(stage, "Embers", at(0, 30, kTube.x - 16, kTube.y - 16), 152, [](const Mood&) {
    return Panel::Layers{{.fill = {{Color::Hex(0xFF4A1C, 0), 0.36f},
                                   {Color::Hex(0xFF5A2C, 0.26f), 0.62f},
                                   {Color::Hex(0xFF9A3C, 0.85f), 1}}}};
  });
  auto& ring = stage.Add<TargetRing>();
  const float ringHeight = 478;
  ring.farHalf = AddHalf(stage, ringHeight, false);

  Node& sparkRoom = stage.AddChild("Sparks", at(0, 110, kTube.x - 90, kTube.y - 160));
  auto& sparks = sparkRoom.Add<RisingSparks>();
  sparks.embers = embers.Get<Panel>();

  // The foot swallows the spring when the ground falls away below the ball.
  Node& shaft = stage.AddChild("Shaft", at(0, 60, kTube.x, kTube.y));
  // Clips the environment and the spring in it; the ball is a child of the stage and stays whole.
  shaft.Add<RectMask>();
  Node& environment = shaft.AddChild("Environment", at(0, 0, kTube.x, kTube.y));
  Node& spring = Picture(environment, at(0, -60, 220, 374 * 0.88f), "art/spring").node();
  Node& ball = stage.AddChild("Ball", at(0, 280, 184, 184));
  Glow(ball, Place::Center({}, {460, 460}), Warm::Deep.WithAlpha(0.8f));
  Picture(ball, Place::Center({}, {184, 184}), "art/ball");

  ring.nearHalf = AddHalf(stage, ringHeight, true);
  Node& tag = AddBody(*ring.nearHalf, "Tag", Place::Left({kRingRadius + 11, 0}, {196, 76}), 38, Bodies::Card);
  Picture(tag, Place::Left({14, 0}, {50, 50}), "art/i-target", Tone::Light);
  ring.target = Label(tag, Place::Right({-14, 0}, {116, 60}), "", Type::Row.Sized(46));

  AddBody(stage, "Foot", at(0, 50, 300, 68), 28, Bodies::Card);
  Node& base = AddBody(stage, "Base", at(0, 0, 412, 62), 31, Bodies::Card);
  Glow(base, Place::Center({}, {240, 88}), Warm::Deep.WithAlpha(0.9f));
  base.AddChild("Lamp", Place::Center({}, {120, 12})).Add<Panel>(6).color = Warm::Light;
  return {ball, spring, environment, sparks, ring};
}

}  // namespace gems
