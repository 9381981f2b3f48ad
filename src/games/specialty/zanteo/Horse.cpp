/*
 * Builds a horse from jointed pictures and animates its gallop. Two values drive the pose: stride,
 * which counts gallop cycles and grows while the horse runs, and _reach, which blends from
 * standing at 0 to full gallop at 1. The methods that change the gait mostly tween _reach, and
 * OnUpdate draws the result through ShowStride for as long as _isRunning holds.
 */
#include "games/specialty/zanteo/Horse.h"

#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kStrideTime = 0.42f;  // seconds
constexpr float kScale = 0.6f;

// Degrees of a joint: standing, and in a gallop, where it swings about the middle.
struct Swing {
  float standing, middle, sine, cosine;
};
// The first joint stands at 46 degrees; in full gallop it swings by 8 about 8, so between 0 and
// 16.
constexpr Swing kSwings[Horse::kJoints] = {{46, 8, -8, 0},   {-3, -34, 0, -26}, {3, 58, 0, -22},
                                           {-64, -14, 5, 0}, {-4, -58, -22, 0}, {2, 34, -30, 0}};

}  // namespace

void Horse::Stand() {
  // A tween of _reach that is still under way would otherwise lift it from 0 again after this.
  KillTweens(*this);
  _isRunning = false;
  _reach = 0;
  ShowStride();
}

// The horse keeps running while its gallop fades, so that OnUpdate goes on drawing it; Stand then
// stops it in the standing pose.
void Horse::Arrive(Seconds time) {
  _isRunning = true;
  _reach = 1;
  Tween::To(*this, &Horse::_reach, 0, time, Ease::InQuad).OnComplete({*this, &Horse::Stand});
}

void Horse::Eager(Seconds time) {
  KillTweens(*this);
  _isRunning = true;
  Tween::To(*this, &Horse::_reach, 0.16f, time * 0.5f, Ease::InSine);
}

// Passing false only freezes the pose of the moment, since OnUpdate then returns early. Stand is
// what brings the legs down.
void Horse::SetAnimation(bool isRunning) {
  _isRunning = isRunning;
  if (isRunning) Tween::To(*this, &Horse::_reach, 1, 0.35s, Ease::OutSine);
}

void Horse::SetBacked(bool isBacked) {
  cloth->color = isBacked ? Warm::Light : Color::White();
  gem->SetActive(isBacked);
}

void Horse::OnUpdate() {
  if (!_isRunning) return;
  // One stride is a full cycle of 0.42 seconds, so after 0.21 seconds the phase has gone half way
  // round.
  stride += Clock::Get().DeltaTime().count() / kStrideTime;
  ShowStride();
}

void Horse::ShowStride() {
  const float phase = stride * 2 * kPi, sine = std::sin(phase), cosine = std::cos(phase);
  body->SetRotation(4 - 3 * sine * _reach);
  for (size_t i = 0; i < kJoints; ++i) {
    const Swing& swing = kSwings[i];
    joints[i]->SetRotation(
        Lerp(swing.standing, swing.middle + swing.sine * sine + swing.cosine * cosine, _reach));
  }
  // One puff after the other is left behind.
  for (size_t i = 0; i < dust.size(); ++i) {
    // Three puffs are a third of a stride apart: at stride 2.1 their shares are 0.1, 0.43 and
    // 0.77. Each drifts back, grows and fades, then starts anew.
    const float age = stride + static_cast<float>(i) / static_cast<float>(dust.size());
    const float share = age - std::floor(age);
    dust[i]->node().SetAnchoredPosition({-235 - 120 * share, -62 + 20 * share});
    dust[i]->node().SetScale(0.5f + 0.7f * share);
    // There is no dust up to a reach of 0.5, so an eager horse at 0.16 raises none.
    dust[i]->color.a = 0.5f * (1 - share) * Clamp01(_reach * 2 - 1);
  }
}

Rider& AddHorse(Node& track, int rider) {
  constexpr Vec2 kBody{220, 140}, kMiddle{105, 65}, kFromNose{-212, 24};
  Node& root = track.AddChild("Horse");
  Node& figure = root.AddChild("Figure", {.size = {10, 10}});
  figure.SetScale(kScale);
  auto& horse = root.Add<Horse>();
  const Color coat = RiderColor(rider), far = Mix(Color::Black(), coat, 0.62f);

  AddRiderShadow(figure, kFromNose + Vec2{6, -88}, {320, 48});
  for (int i = 0; i < 3; ++i) {
    Node& puff = AddBody(figure, "Dust", {.size = {30, 30}}, Panel::kPill, [](const Mood& mood) {
      return Panel::Layers{{.fill = Mix(mood.light, Color::White(), 0.3f)}};
    });
    horse.dust.emplace_back(puff.Get<Panel>());
  }

  horse.body = figure.AddChild(
      "Body", Place{.at = kFromNose, .size = kBody, .pivot = {kMiddle.x / kBody.x, 1 - kMiddle.y / kBody.y}});
  // Both are counted from the upper left, as in the drawings.
  const auto add = [&](std::string_view picture, Vec2 on, Vec2 joint, Color color) -> Node& {
    const std::string path = "art/skill/horse-" + std::string(picture);
    const Vec2 size = Sprite::Load(path).size();
    const Place place{{0, 1}, {on.x, -on.y}, size, {joint.x / size.x, 1 - joint.y / size.y}};
    Node& part = horse.body->AddChild("Part", place);
    auto& image = part.Add<Image>(path);
    image.color = color;
    image.touchable = false;
    return part;
  };
  // The order of these calls is that of the children: tail and far legs come before the body,
  // cloth and near legs after it.
  horse.joints[Horse::Tail] = add("tail", {18, 52}, {122, 32}, coat);
  horse.joints[Horse::FarHindLeg] = add("leg", {58, 98}, {34, 16}, far);
  horse.joints[Horse::FarFrontLeg] = add("leg", {176, 96}, {34, 16}, far);
  horse.joints[Horse::Head] = add("head-run", {176, 72}, {48, 160}, coat);
  add("body", {105, 68}, {105, 68}, coat);
  Node& cloth = add("cloth", {108, 40}, {45, 14}, Color::White());
  horse.cloth = cloth.Get<Image>();
  horse.gem = Gem(cloth, Place::Center({0, -2}, {54, 54})).node();
  horse.gem->SetActive(false);
  horse.joints[Horse::HindLeg] = add("leg", {38, 94}, {34, 16}, coat);
  horse.joints[Horse::FrontLeg] = add("leg", {166, 100}, {34, 16}, coat);
  // Shifts each rider's cycle, so that the horses don't gallop in step: rider 1 starts at 0.37,
  // rider 2 at 0.74.
  horse.stride = 0.37f * static_cast<float>(rider);
  // Has to come last, because it draws the pose and needs the body, all joints and the dust in
  // place.
  horse.Stand();
  return horse;
}

}  // namespace gems
