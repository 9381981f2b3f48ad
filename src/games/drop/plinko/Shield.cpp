/*
 * Moves a shield to its slot, runs its time there and lets it sink when the time is over. Fly only
 * brings it into place; StartCountdown makes it count, and AnimateMultiplier has to follow that
 * call, because Reset clears the text and its tweens. The slot learns of beginning and end through
 * ShieldStateChangedEvent.
 */
#include "games/drop/plinko/Shield.h"

#include "foundation/events/PlinkoEvents.h"
#include "platform/data/Format.h"
#include "shell/config/GameConfigs.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// The look is built in this size and then scaled: a slot 120 wide gives 120 * 1.12 / 96 = 1.4.
constexpr Vec2 kLook{96, 100};
constexpr float kOutline = 5;

}  // namespace

// Takes 2.31 s after the delay: 0.18 to appear, 0.6 to the arc, 1 to hover, 0.33 to the slot, and
// 0.2 to rest and settle. The time isn't running yet, so IsActive stays false.
Tween Shield::Fly(Vec2 fromWorld, Vec2 arcWorld, Seconds delay) {
  Reset();
  node().SetActive(true);
  node().SetWorldPosition(fromWorld);
  node().SetScale(0);

  Sequence flight;
  flight.Wait(delay);
  flight.Append(Tween::Scale(node(), 0.9f, 0.18s, Ease::OutQuad));
  flight.Append(Tween::MoveWorld(node(), arcWorld, 0.6s, Ease::OutBack));
  flight.Join(Tween::Scale(node(), 1.1f, 0.3s, Ease::OutSine));
  // An even number of loops ends at the height where the hovering began.
  flight.Append(
      Tween::MoveLocalY(node(), 20, 0.25s, Ease::InOutSine).Relative().Loops(4, Loop::BackAndForth));
  // The node is a child of the slot, so local zero is its place there.
  flight.Append(Tween::MoveLocal(node(), {}, 0.33s, Ease::InOutBack));
  flight.Wait(0.1s);
  flight.Append(Tween::Scale(node(), 1, 0.1s, Ease::InSine));
  // Kept as well as returned, so that Reset can stop the flight halfway.
  return _motion = flight;
}

// Starting anew raises no event for the old time, only another active one, which an already
// shielded slot ignores. Without a duration the shield is shown, but doesn't count and tells
// nobody.
void Shield::StartCountdown(int id, int64_t durationMs) {
  Reset();
  node().SetActive(true);
  _id = id;
  multiplierText->SetText(FormatArgument(Configs()->ShieldModel.Threshold).Plain());
  if (durationMs <= 0) return;
  _time.Start(durationMs);
  Raise(ShieldStateChangedEvent{.Id = _id, .IsActive = true});
}

void Shield::AnimateMultiplier(Seconds delay) {
  multiplierText->color.a = 0;
  multiplierText->node().SetScale(40);
  multiplierText->paint.outline = 0;  // so large, it would darken the board
  Tween::Fade(multiplierText, 1, 0.25s).Delay(delay).OnComplete({*this, [this] {
                                                                   multiplierText->paint.outline = kOutline;
                                                                 }});
  Tween::Scale(multiplierText->node(), 1, 0.33s, {Ease::OutBack, 0.5f}).Delay(delay);
}

void Shield::OnUpdate() {
  if (!_time.IsRunning()) return;
  const bool isOver = _time.Pass();
  fillImage->share = _time.Share();
  if (isOver) Drop();
}

// The event goes out first, so that the slot's box grows back while the shield sinks.
void Shield::Drop() {
  Raise(ShieldStateChangedEvent{.Id = _id, .IsActive = false});
  Sequence drop;
  drop.Append(Tween::MoveLocalY(node(), -100, 0.25s, Ease::InSine).Relative());
  drop.Join(Tween::Scale(node(), Vec2{0, 1}, 0.25s, Ease::InSine));
  // Switching the node off leads through OnDisable to Reset, which puts place and size back for
  // the next flight.
  drop.OnComplete({*this, [this] { node().SetActive(false); }});
  _motion = drop;
}

// Tweens are killed before the values are set, or they would write over them. It raises no event;
// whoever needs the end announced has to go through Drop.
void Shield::Reset() {
  _time.Stop();
  _motion.Kill();
  KillTweens(node());  // a chip makes it sink
  KillTweens(multiplierText);
  KillTweens(multiplierText->node());
  node().SetLocalPosition({});
  node().SetScale(1);
  fillImage->share = 1;
  multiplierText->SetText("");
}

// Gone with its slot, nobody hears of the end. When only the screen is hidden it goes on later.
void Shield::OnDisable() {
  if (!node().active()) Reset();
}

// --- How it looks

void Shield::OnRectChanged() { look->SetScale(node().Width() * 1.12f / kLook.x); }

void BuildShield(Node& node) {
  auto& shield = node.Add<Shield>();
  Node& look = node.AddChild("Look", Place::Center({}, kLook));
  shield.look = look;
  Panel& light = Glow(look, Place::Center({}, kLook * 1.7f), Color::White());
  Image& body = look.AddChild("Body", Stretch{}).Add<Image>("art/rewards/shield-l");
  body.touchable = false;
  shield.fillImage = look.AddChild("Time", Stretch{}).Add<TimeRing>();
  // Corners as shares of the box, from the middle of the top down to the tip and up the other
  // side. The halves mirror each other: 0.667 on one side faces 0.333 on the other.
  shield.fillImage->corners = {{0.5f, 0.964f},   {0.667f, 0.896f}, {0.875f, 0.868f}, {0.888f, 0.6f},
                               {0.825f, 0.368f}, {0.688f, 0.18f},  {0.5f, 0.056f},   {0.313f, 0.18f},
                               {0.175f, 0.368f}, {0.113f, 0.6f},   {0.125f, 0.868f}, {0.333f, 0.896f}};
  shield.multiplierText =
      Label(look, Place::Center({0, 4}, {62, 60}), "", Type::Row.Sized(46).Outlined(kOutline));
  Dress(look, [&light, &body](const Mood& mood) {
    light.color = mood.light.WithAlpha(0.45f);
    body.color = Mix(mood.light, Color::White(), 0.25f);
  });
}

}  // namespace gems
