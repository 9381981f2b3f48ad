/*
 * Builds the flying bug with its value plate and moves it through a round. AddGlowBug makes the
 * node tree and fills the references that the methods work on. MoveTo then sets the place, the
 * text and a wanted tilt, OnUpdate eases towards that tilt and beats the wings, and OnLateUpdate
 * shifts figure and plate back into the parent's rectangle. Each motion has its own nested node,
 * figure for the sideways shift, flight for loop and dive, body for the tilt, so they add up and
 * don't overwrite one another. Sink leaves flight under water, and Wait brings it back.
 */
#include "games/specialty/ormisk/GlowBug.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// In degrees, to either side.
constexpr float kMostTilt = 20;
constexpr float kWingspan = 140;  // to the left
constexpr float kPlateHeight = 136, kPlateAbove = 244;

}  // namespace

// Undoes whatever the last round left behind. The tweens on flight have to die before its place
// and rotation are set, or a dive still running would write over the zeros in the next frame.
void GlowBug::Wait() {
  _isFlying = false;
  beam->SetActive(false);
  _tilt = _wantedTilt = 0;
  KillTweens(flight);
  KillTweens(glow);
  flight->SetAnchoredPosition({});
  flight->SetRotation(0);
  Show(true);
}

void GlowBug::Fly() {
  _isFlying = true;
  beam->SetActive(true);
}

// Needs the pond at its place for this frame already, as its edge is read here.
void GlowBug::MoveTo(Vec2 world, float percent, float slope) {
  node().SetWorldPosition(world);
  // Only about a third of the line's real angle: a slope of 1 is 45 degrees and gives 15.75, a
  // slope of 2 would give 22.2 and is held at 20.
  _wantedTilt = std::clamp(std::atan(slope) * 0.35f * 180 / kPi, -kMostTilt, kMostTilt);
  const int64_t shown = ToInteger(std::floor(percent));  // a loss is never 0 %
  value->SetText(Format("{0}%", shown));
  // Above has no size, so its lower edge is the figure's centre, and an inset of -300 cuts
  // everything more than 300 below the bug. Sink dives to this same number.
  above->insets.bottom = pond->RectIn(*figure).max.y;
  // At 0 % it stays as it is, or it would flicker there.
  if (shown != 0 && _isPositive != (shown > 0)) Show(shown > 0);
}

// Not only when it moves: the screen can change its size at any time.
void GlowBug::OnLateUpdate() {
  // The plate grows with its text, 36 to spare on each side, and is at least 190 wide.
  const Vec2 size{std::max(value->PreferredSize().x + 72, 190.0f), kPlateHeight};
  const Rect room = node().parent()->LocalRect();
  const Vec2 at = node().LocalPosition();
  // The wings decide until the plate is wider than 280.
  const float side = std::max(size.x / 2, kWingspan);
  // The node stays on the tip of the line, only the figure is shifted. With the room's left edge
  // at -400, a side of 140 and the tip at -500, the figure stands at -260, which is a shift of
  // 240.
  figure->SetAnchoredX(std::clamp(at.x, room.min.x + side, room.max.x - side) - at.x);
  plate->SetSize(size);
  // Near the top the plate sinks towards the bug: with the room's edge at 600 and the bug at 400
  // it is 600 - 68 - 400 = 132 above it and not 244.
  plate->SetAnchoredY(std::min(kPlateAbove, room.max.y - size.y / 2 - at.y));
}

// Fades between the two bugs. The old fades are killed first, for the value can cross the stake
// again within one turn, and two fades would then pull at the same group.
void GlowBug::Show(bool isPositive) {
  _isPositive = isPositive;
  for (const auto& part : {glow, bright, dull}) KillTweens(part);
  Tween::Fade(glow, isPositive ? 1 : 0, kTurn);
  Tween::Fade(bright, isPositive ? 1 : 0, kTurn);
  Tween::Fade(dull, isPositive ? 0 : 1, kTurn);
  // The plate turns at once, as its writing does, which couldn't be read in between.
  warmPlate->node().SetActive(isPositive);
  const Mood& mood = MoodOf(node());
  tail->color = isPositive ? Color::Hex(0xFFD27E) : Mix(mood.raised, mood.light, 0.5f);
  SetTone(*value, isPositive ? Tone::WarmInk : Tone::Ink);
}

// The jump is twice 0.15 s, up and back, so it ends with the turn after 0.3 s and flight is where
// it began. The task waits for these two, not for the plate or the sparks.
Task<> GlowBug::Celebrate() {
  sparks->Burst();
  Tween::PunchScale(plate, 0.12f, 0.3s, {.vibrato = 2});
  Sequence loop;
  loop.Append(Tween::Turn(flight, 360, 0.3s, Ease::InOutSine));
  loop.Join(Tween::MoveY(flight, 60, 0.15s, Ease::OutSine).Loops(2, Loop::BackAndForth));
  return loop.Await(DestroyToken());
}

// Falls from rest to the surface, then goes on below it at an even speed, where the mask hides it.
// Show(false) also ends the embers, as OnUpdate emits them only on the positive side.
Task<> GlowBug::Sink() {
  constexpr float kGravity = 4000, kHeight = 150;
  const float surface = std::min(above->insets.bottom, 0.0f);  // far below, if the line has ended in the air
  Show(false);
  Sequence dive;
  // The time of a free fall, the root of 2h/g: 500 down takes sqrt(1000 / 4000) = 0.5 s. InQuad is
  // the curve of an even acceleration. As surface is at most 0, the root is never taken of a
  // negative number.
  dive.Append(Tween::MoveY(flight, surface, Seconds(std::sqrt(-2 * surface / kGravity)), Ease::InQuad));
  dive.Call({*this, [this, surface] {
               splash->Burst({0, surface});
               FeedbackManager::Provider().Feed(Audio::Get().Clip("Splash"), {.volume = 0.7f});
             }});
  dive.Append(Tween::MoveY(flight, surface - kHeight, 0.3s, Ease::Linear));
  return dive.Await(DestroyToken());
}

void GlowBug::OnUpdate() {
  constexpr float kBeat = 0.18f, kRest = 1.6f;  // seconds
  const float time = Clock::Get().Time();
  // 14 degrees either way in a fast beat when flying, 3 in a slow one at rest. The wings get it
  // with opposite signs, so they open and close against each other.
  const float beat = _isFlying ? 14 * std::sin(time * 2 * kPi / kBeat) : 3 * std::sin(time * 2 * kPi / kRest);
  wings[0]->SetRotation(28 + beat);
  wings[1]->SetRotation(-16 - beat);
  // Covers the same share of the way in the same time at any frame rate: about 20 % in a frame of
  // 16 ms, 63 % after 0.07 s.
  _tilt += (_wantedTilt - _tilt) * (1 - std::exp(-Clock::Get().DeltaTime().count() / 0.07f));
  body->SetRotation(_tilt);

  // Runs on while nothing may be emitted, so the first ember comes as soon as the bug flies and
  // shines. A long frame still gives one ember, not several.
  _untilEmber -= Clock::Get().DeltaTime();
  if (!_isFlying || !_isPositive || _untilEmber > 0s) return;
  _untilEmber = 0.13s;
  embers->Emit(1);
}

// --- How it looks

namespace {

constexpr float kScale = 1.12f;

// The joint is in the picture's pixels from its top left corner, while a pivot counts from the
// bottom left in shares of the size. In a picture of 200 by 200 a joint of {100, 136} becomes
// {0.5, 0.32}. The piece turns and scales around it.
Node& AddPiece(Node& parent, std::string_view picture, Vec2 at, Vec2 joint, float scale, float degrees) {
  Image& image = Picture(parent, {}, picture);
  const Vec2 size = image.sprite.size();
  image.node().SetPlace({.at = at, .size = size, .pivot = {joint.x / size.x, 1 - joint.y / size.y}});
  image.node().SetScale(scale * kScale);
  image.node().SetRotation(degrees);
  image.touchable = false;
  return image.node();
}

// Lit and dark bug get the same places and angles, so that they cover each other while one fades
// into the other.
CanvasGroup& AddSide(Node& parent, std::string_view light, std::string_view head) {
  Node& body = parent.AddChild("Side", Place::Center({}, {}));
  AddPiece(body, light, {-26, -10}, {60, 60}, 1.06f, 24);
  AddPiece(body, head, {44, 26}, {76, 96}, 0.94f, -8);
  return body.Add<CanvasGroup>();
}

void AddPlate(GlowBug& bug) {
  Node& plate = bug.figure->AddChild("Value", Place::Center({0, kPlateAbove}, {190, kPlateHeight}));
  bug.plate = plate;
  Dress(plate.AddChild("Cool", Stretch{}), 60, [](const Mood& mood) {
    return Panel::Layers{{.fill = Mix(mood.abyss, mood.raised, 0.6f), .shift = {0, -8}},
                         {.fill = {mood.raised, Mix(mood.raised, mood.light, 0.5f)}},
                         Bodies::Rim(mood.light, 0.3f, 0.9f, 4)};
  });
  // Lies over the cool plate, which stays switched on: hiding this one is enough to change the
  // colour.
  bug.warmPlate = Dress(plate.AddChild("Warm", Stretch{}), 60, [](const Mood&) {
    return Panel::Layers{Bodies::Shine(Warm::Deep, 0, 68, 10),
                         {.fill = {Warm::Lip, Color::Hex(0x7C2C08)}, .shift = {0, -8}},
                         {.fill = {Color::Hex(0xFFA238), Color::Hex(0xFFD27E)}},
                         Bodies::Rim(Color::Hex(0xFFF6DC), 0.3f, 0.95f, 4)};
  });
  // Its upper half lies on the plate.
  Node& tail = plate.AddChild("Tail", Place::Center({0, -kPlateHeight / 2 + 10}, {46, 46}));
  // On its corner, the square reaches about 32 up and down from its centre at -58, so some 22 of
  // it look out below the plate.
  tail.SetRotation(45);
  bug.tail = tail.Add<Panel>(8.0f);
  bug.value =
      Label(plate, Place::Center({0, 4}, {500, 130}), "0%", Lettering{.size = 128, .tone = Tone::WarmInk});
}

}  // namespace

// Children added later lie in front: the plate comes last and covers the bug, the glow comes first
// and stays behind it.
GlowBug& AddGlowBug(Node& parent, Ref<Node> pond) {
  Node& node = parent.AddChild("GlowBug", Place::Center({}, {}));
  auto& bug = node.Add<GlowBug>();
  bug.visibility = node.Add<CanvasGroup>();
  // Hangs from its upper end, and from the node rather than the figure, so it stays at the tip of
  // the line when the figure is shifted aside.
  bug.beam =
      AddBody(node, "Beam", {.at = {}, .size = {3, 1000}, .pivot = {0.5f, 1}}, 0, [](const Mood& mood) {
        return Panel::Layers{
            {.fill = {Mix(mood.light, Color::White(), 0.4f).WithAlpha(0.5f), mood.light.WithAlpha(0)}}};
      });
  bug.figure = node.AddChild("Figure", Place::Center({}, {}));
  Node& glow = bug.figure->AddChild("Glow", Place::Center({}, {}));
  bug.glow = glow.Add<CanvasGroup>();
  Glow(glow, Place::Center({}, {460, 460}), Warm::Deep.WithAlpha(0.7f));
  Glow(glow, Place::Center({-20, -10}, {260, 260}), Warm::Deep.WithAlpha(0.8f));

  bug.embers = bug.figure->AddChild("Embers", Place::Center({-40, -30}, {10, 10}))
                   .Add<ParticleBurst>(Pieces{.colors = {Warm::Deep, Warm::Main},
                                              .life = {0.5f, 1},
                                              .size = {22, 40},
                                              .endSize = 0.3f,
                                              .area = {70, 50},
                                              .direction = 190,
                                              .spread = 60,
                                              .speed = {110, 240},
                                              .gravity = 90});
  bug.embers->additive = true;
  bug.splash = bug.figure->AddChild("Splash", Place::Center({}, {10, 10}))
                   .Add<ParticleBurst>(Pieces{.count = 26,
                                              .colors = {MoodOf(node).light, MoodOf(node).ink},
                                              .life = {0.35f, 0.6f},
                                              .size = {24, 60},
                                              .endSize = 0.5f,
                                              .area = {120, 10},
                                              .spread = 100,
                                              .speed = {350, 900},
                                              .gravity = 2200});
  bug.pond = std::move(pond);
  Node& above = bug.figure->AddChild("Above", Place::Center({}, {}));
  // Wide open on all sides until MoveTo sets the lower edge. Splash, sparks and plate are outside
  // of it and aren't cut at the surface.
  bug.above = above.Add<RectMask>(Stretch::All(-1000));
  bug.flight = above.AddChild("Flight", Place::Center({}, {}));
  bug.body = bug.flight->AddChild("Body", Place::Center({}, {}));
  // 28 and -16 are the angles around which OnUpdate beats the wings. Both places must agree.
  bug.wings[0] = AddPiece(*bug.body, "art/skill/bug-wing", {2, 26}, {100, 136}, 0.98f, 28);
  bug.wings[1] = AddPiece(*bug.body, "art/skill/bug-wing", {14, 30}, {100, 136}, 1.05f, -16);
  bug.dull = AddSide(*bug.body, "art/skill/bug-light-down", "art/skill/bug-head-down");
  bug.bright = AddSide(*bug.body, "art/skill/bug-light-up", "art/skill/bug-head-up");
  bug.sparks = bug.figure->AddChild("Sparks", Place::Center({}, {10, 10}))
                   .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/spark"),
                                              .count = 14,
                                              .colors = {Warm::Light, Warm::Main, Warm::Core},
                                              .life = {0.4f, 0.8f},
                                              .size = {24, 44},
                                              .endSize = 0.3f,
                                              .speed = {300, 640},
                                              .drag = 2.5f});
  for (const auto& wing : bug.wings) wing->Get<Image>()->color.a = 0.75f;
  AddPlate(bug);
  return bug;
}

}  // namespace gems
