/*
 * Runs one bubble of a pool from its start to its return. Setup fills it anew, OnUpdate lets it
 * rise while it is active, and the Clicked and Escaped events tell its owner what happened. The
 * owner answers with PlayWobble, PopAndRelease or EscapeAndRelease, and the latter two end in
 * ReleaseToPool. Since that clears both events, the owner has to subscribe again after each Setup.
 */
#include "games/board/quistal/Bubble.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kLift = 0.5s;

}  // namespace

void Bubble::OnCreate() { button->onClick.Add(*this, &Bubble::OnTapped); }

void Bubble::Setup(const BubblePopModel& kind, const BubblePhaseModel& phase, int phaseIndex, Vec2 at,
                   float scale) {
  // Just the addresses are kept, so the models must live as long as the bubble uses them.
  _kind = &kind;
  _phase = &phase;
  _phaseIndex = phaseIndex;
  _age = {};

  node().SetAnchoredPosition(at);
  node().SetScale(scale);
  const Color color = phase.Color();
  bubbleImage->color = color;
  ShowMultiplier();
  ShowTreasure();
  light->SetActive(IsPrecious());
  // Ring and flash stay unseen until the bubble pops.
  ring->color = color.WithAlpha(0);
  flash->color.a = 0;
  drops->pieces.colors = {Mix(color, Color::White(), 0.4f)};

  // Always upwards, and never quite sideways.
  Random& random = Random::Default();
  // Between 5 and 175 degrees the sine is at least 0.087, so each bubble rises with no less than
  // about 9% of its speed.
  const float angle = random.Between(5.0f, 175.0f) * std::numbers::pi_v<float> / 180;
  _velocity =
      Vec2{std::cos(angle), std::sin(angle)} * random.Between(kind.MinBubbleSpeed, kind.MaxBubbleSpeed);
  // One that follows another is soon where it can be tapped.
  const Rect water = node().parent()->LocalRect();
  // The lift dies away exponentially, so in the end it carries the bubble by _lift times kLift.
  // For a share of 0.5 and water 1000 high that is 1000 per second at first, and 500 in all.
  _lift = at.y < water.min.y ? random.Between(0.15f, 0.75f) * water.height() / kLift.count() : 0;

  Breathe();
  SetInteractionEnabled(true);
  SetState(BubbleState::Active);
}

// A paused bubble keeps its velocity and can go on as it was. The other states take velocity and
// touch away, and only Setup gives them back.
void Bubble::SetState(BubbleState state) {
  if (_state == state) return;
  _state = state;
  if (state == BubbleState::Active || state == BubbleState::Paused) return;
  _velocity = {};
  SetInteractionEnabled(false);
}

void Bubble::SetInteractionEnabled(bool isEnabled) {
  button->interactable = canvasGroup->blocksTouches = isEnabled;
}

// Stops what could still act on a bubble that is out of play, including a pop under way, which
// carries this bubble as its id.
void Bubble::ReleaseToPool() {
  SetState(BubbleState::Inactive);
  Clicked.Clear();
  Escaped.Clear();
  KillTweens(*this);
  KillTweens(body);
  KillTweens(bubbleImage);
  node().SetActive(false);
}

void Bubble::ShowMultiplier() {
  // A return to the multiplier that ShowLoss has planned is no longer needed, and mustn't reach
  // into the bubble's next life.
  _saysLoss.Kill();
  multiplierText->color = Mix(_phase->Color(), Color::White(), 0.8f);
  multiplierText->SetText(Format("X{0}", _kind->Multiplier));
}

// The more it pays, the more of it can be seen.
void Bubble::ShowTreasure() {
  constexpr std::string_view kPictures[] = {"art/gem-m", "art/pack-1", "art/pack-2"};
  // Phases beyond the third share the last picture.
  gemImage->sprite = Sprite::Load(kPictures[std::clamp(_phaseIndex, 0, 2)]);
  gemImage->node().SetScale(_phaseIndex > 0 ? 1.35f : 1);
  gemImage->color = Color::White();
}

// --- Its way up

void Bubble::OnUpdate() {
  if (IsActive()) Rise(Clock::Get().DeltaTime());
}

void Bubble::Rise(Seconds time) {
  Vec2 at = node().anchoredPosition() + (_velocity + Vec2{0, _lift}) * time.count();
  // Decays by elapsed time and not by frames, so the way is much the same at any frame rate: about
  // 37% is left after 0.5 s.
  _lift *= std::exp(-time / kLift);
  const Rect water = node().parent()->LocalRect();
  const float radius = Radius();
  // The sign is set and not flipped, so a bubble that is still over the edge in the next frame
  // doesn't turn back into the wall.
  if (at.x < water.min.x + radius) _velocity.x = std::abs(_velocity.x);
  if (at.x > water.max.x - radius) _velocity.x = -std::abs(_velocity.x);
  node().SetAnchoredPosition(at);

  // Fades into the light at the top, below the balance.
  canvasGroup->alpha = Clamp01((water.max.y - at.y) / radius);
  _age += time;
  // Comes last, because the handler may send this bubble back to the pool. It has to end the
  // active state, or the event would come again in the next frame.
  if (at.y > water.max.y || _age > kLifeTime) Escaped(*this);
}

void Bubble::Push(Vec2 by) {
  const Rect water = node().parent()->LocalRect();
  const Vec2 to = node().anchoredPosition() + by;
  // Keeps the speed and takes the side of the push: -80 pushed by 3 becomes 80. A push of 0 has no
  // side and is left out.
  if (by.x != 0) _velocity.x = std::copysign(_velocity.x, by.x);
  node().SetAnchoredPosition({std::clamp(to.x, water.min.x + Radius(), water.max.x - Radius()), to.y});
}

// --- What happens to it

void Bubble::Breathe() {
  KillTweens(body);
  // Starts at one extreme and swings to the other, so the loop is even from its first breath.
  body->SetScale({0.97f, 1.03f});
  Tween::Scale(body, {1.03f, 0.97f}, 0.8s, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
}

void Bubble::PopAndRelease(OwnedCall onReleased) {
  constexpr Seconds kSwell = 60ms, kBurst = 300ms;
  SetState(BubbleState::Popped);
  KillTweens(body);
  Sequence pop;
  pop.Append(Tween::Scale(body, 1.12f, kSwell, Ease::OutSine));
  // The body vanishes at its largest, and the drops take its place while ring and flash fade for
  // 0.3 s.
  pop.Call({*this, [this] {
              body->SetScale(0);
              drops->Burst();
            }});
  pop.Append(Tween::Scale(ring->node(), 1.33f, kBurst, Ease::OutCubic).FromThen({1, 1}));
  pop.Join(Tween::Fade(ring, 0, kBurst).FromThen(0.75f));
  pop.Join(Tween::Fade(flash, 0, kBurst).FromThen(1));
  pop.Id(*this);
  pop.OnComplete({*this, [this, onReleased] {
                    // Released first, so that the bubble is out of play when onReleased brings on
                    // the next one.
                    ReleaseToPool();
                    onReleased(" (bubble)");
                  }});
}

// It holds, and its light goes out for a moment.
void Bubble::PlayWobble() {
  constexpr int kSwings = 3;
  constexpr Seconds kSwing = 400ms / (2 * kSwings);
  // A second tap may come while the tints still run. They start over, and the goal is taken from
  // the phase, not from the half-dark colour of the moment.
  for (const auto& image : {bubbleImage, gemImage}) KillTweens(image);
  KillTweens(body);
  body->SetScale(1);
  const Color color = _phase->Color();
  Tween::Tint(gemImage, Color::White(), 0.6s, Ease::InQuad).From(Color::Hex(0x44525A));
  Tween::Tint(bubbleImage, color, 0.6s, Ease::InQuad).From(Mix(color, MoodOf(node()).abyss, 0.7f));
  Sequence wobble;
  for (int i = 0; i < kSwings; ++i) {
    wobble.Append(Tween::Scale(body, {1.15f, 0.85f}, kSwing, Ease::InOutSine));
    wobble.Append(Tween::Scale(body, {0.87f, 1.13f}, kSwing, Ease::InOutSine));
  }
  // The wobble ended the breathing, so it has to be started again.
  wobble.OnComplete({*this, &Bubble::Breathe});
}

void Bubble::ShowLoss(int64_t bet) {
  multiplierText->color = MoodOf(node()).dim;
  multiplierText->SetText("−" + FormatNumber(bet, "#,0", kAmountStyle));
  // A second loss within 0.8 s gets its full time, too.
  _saysLoss.Kill();
  _saysLoss = Tween::After(0.8s, {*this, &Bubble::ShowMultiplier});
}

void Bubble::EscapeAndRelease() {
  const bool isOld = _age > kLifeTime;
  SetState(BubbleState::Escaped);
  // At the top it has already faded to nothing and can go at once. One that grew too old is still
  // in sight, and shrinks first.
  if (!isOld) return ReleaseToPool();
  Tween::Scale(body, 0, 0.3s, Ease::InSine).OnComplete({*this, &Bubble::ReleaseToPool});
}

// --- The template

void BuildBubble(Node& node) {
  node.SetSize({Bubble::kSize, Bubble::kSize});
  auto& bubble = node.Add<Bubble>();
  bubble.canvasGroup = node.Add<CanvasGroup>();
  bubble.button = node.Add<Button>();
  node.Add<TouchArea>();
  node.Add<UnseenLook>();

  const Place middle = Place::Center({}, {Bubble::kSize * 240 / 220, Bubble::kSize * 240 / 220});
  bubble.ring = Picture(node, middle, "art/skill/bubble-ring");
  bubble.flash = Glow(node, Place::Center({}, {480, 480}), Warm::Ember);
  bubble.drops = node.AddChild("Drops", middle)
                     .Add<ParticleBurst>(Pieces{
                         .count = 14,
                         .life = {0.3f, 0.42f},
                         .size = {34, 64},
                         .endSize = 0.4f,
                         .area = {130, 130},
                         .speed = {460, 860},
                         .drag = 3,
                         .fadeFrom = 0.7f,
                     });

  // Ring, flash and drops stay outside the body, or they would vanish with it when a pop sets its
  // scale to 0.
  bubble.body = node.AddChild("Body", Place::Center({}, node.Size()));
  bubble.light = Glow(*bubble.body, Place::Center({}, {390, 390}), Warm::Ember).node();
  bubble.bubbleImage = Picture(*bubble.body, middle, "art/skill/bubble");
  bubble.multiplierText =
      Label(*bubble.body, Place::Center({0, 20}, {190, 96}), "", Lettering{.size = 88, .outline = 6});
  Glow(*bubble.body, Place::Center({0, -54}, {120, 86}), Warm::Deep);
  bubble.gemImage = Picture(*bubble.body, Place::Center({0, -54}, {92, 72}), "art/gem-m");
  bubble.gemImage->preserveAspect = true;
}

}  // namespace gems
