/*
 * Measures the content in its parent's units and moves it by adding to its anchored position. A
 * drag moves it right at the touch and collects the distance; the late update makes a speed of
 * that or, without a finger, lets the speed wear off and brings the content back from beyond its
 * edges. Then listeners hear of a place that differs from the one last told. A drag or a wheel
 * step first ends the speed and the tweens at work.
 */
#include "platform/controls/ScrollView.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Graphic.h"

namespace gems {
namespace {

constexpr float kSpeedAfterASecond = 0.135f;
constexpr float kSpringPerSecond = 15;
constexpr float kFingerMemory = 0.04f;  // seconds over which the finger's speed is taken
constexpr float kCatchSpeed = 100;      // slower lists are taken for resting ones
constexpr float kWheelStep = 160;

// Pulled beyond its edge, content follows the finger less and less, and never by a whole window.
float Give(float pulled, float window) { return pulled / (std::abs(pulled) * 0.55f / window + 1) * 0.55f; }
// The reverse of Give: in a window of 100, a pull of 100 gives 35.5, and 35.5 / (0.55 * 0.645) is
// 100 again. The limit of 0.99 keeps the divisor above zero for content that is a whole window
// out.
float PulledFor(float given, float window) {
  return given / (0.55f * (1 - std::min(std::abs(given) / window, 0.99f)));
}
Vec2 Give(Vec2 pulled, Vec2 window) { return {Give(pulled.x, window.x), Give(pulled.y, window.y)}; }
Vec2 PulledFor(Vec2 given, Vec2 window) {
  return {PulledFor(given.x, window.x), PulledFor(given.y, window.y)};
}

}  // namespace

// --- Where it is

ScrollView::Place ScrollView::Now() const {
  const Affine toWindow = content->ToParent();
  const Rect rect = content->LocalRect();
  Place place{viewport().LocalRect(), {toWindow * rect.min, toWindow * rect.max}};
  const Vec2 room = place.window.size() - place.content.size();
  const Vec2 missing{std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
  // The pivot decides where small content rests: 60 in a window of 100 lacks 40, and with pivot 1
  // all of it is added below, which keeps the content at the top.
  place.content.min -= missing * content->pivot();
  place.content.max += missing * (Vec2{1, 1} - content->pivot());
  return place;
}

Vec2 ScrollView::Place::Beyond() const {
  const auto beyond = [&](float Vec2::*axis) {
    // A gap at the left or bottom is positive, one at the right or top negative, so moving by the
    // negated value closes either.
    if (content.min.*axis > window.min.*axis) return content.min.*axis - window.min.*axis;
    return std::min(content.max.*axis - window.max.*axis, 0.0f);
  };
  return {beyond(&Vec2::x), beyond(&Vec2::y)};
}

Vec2 ScrollView::NormalizedPosition() const {
  const Place now = Now();
  const Vec2 hidden = now.Hidden(), passed = now.window.min - now.content.min;
  // With nothing hidden there is nothing to divide by; the content then counts as being at the
  // left and the top.
  return {hidden.x > 0 ? passed.x / hidden.x : 0, hidden.y > 0 ? passed.y / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  const Place now = Now();
  MoveBy(now.window.min - now.Hidden() * position - now.content.min);
  velocity = {};
}

void ScrollView::Stop() {
  velocity = {};
  KillTweens(*this);
}

// --- Moving

void ScrollView::OnCreate() {
  Required(content, "content");
  // Gaps between the rows can be dragged too.
  if (!viewport().Get<Graphic>()) viewport().Add<TouchArea>();
}

void ScrollView::OnLateUpdate() {
  const float seconds = Clock::Get().UnscaledDeltaTime().count();
  if (seconds > 0 && dragging()) FollowFinger(seconds);
  if (seconds > 0 && !dragging()) {
    Coast(&Vec2::x, seconds);
    Coast(&Vec2::y, seconds);
  }
  const Place now = Now();
  if (now == _told) return;
  _told = now;
  onScrolled(NormalizedPosition());
}

void ScrollView::FollowFinger(float seconds) {
  // The blend depends on time, not on the number of frames: after 0.04 seconds about 63 percent of
  // the speed is new.
  const float news = 1 - std::exp(-seconds / kFingerMemory);
  velocity = Lerp(velocity, std::exchange(_dragged, {}) / seconds, news);
}

void ScrollView::Coast(float Vec2::*axis, float seconds) {
  float& speed = velocity.*axis;
  const float beyond = Now().Beyond().*axis;
  const bool inside = std::abs(beyond) < 0.01f;  // as exactly as floats can tell
  Vec2 way;
  if (!inside && elastic) {
    // The exact motion of a critically damped spring over the frame, so a long frame can't make it
    // overshoot wildly as adding up small forces would.
    const float pull = speed + kSpringPerSecond * beyond, left = std::exp(-kSpringPerSecond * seconds);
    const float next = (beyond + pull * seconds) * left;
    speed = (speed - kSpringPerSecond * pull * seconds) * left;
    // Near alone is not enough, or content that crosses the edge fast would stop dead there.
    const bool arrived = std::abs(next) < 0.5f && std::abs(speed) < 20;
    if (arrived) speed = 0;
    way.*axis = (arrived ? 0 : next) - beyond;
  } else if (!inside || !inertia) {
    speed = 0;
    way.*axis = inside ? 0 : -beyond;
  } else if (speed != 0) {
    const float left = std::pow(kSpeedAfterASecond, seconds);
    // The speed summed up over the frame while it decays: 1000 units a second cover about 432 in
    // the first second, however it is cut into frames.
    way.*axis = speed * (left - 1) / std::log(kSpeedAfterASecond);
    speed = std::abs(speed) > 5 ? speed * left : 0;
  }
  if (way.*axis != 0) MoveBy(way);
}

// --- Touches

bool ScrollView::CatchMotion(const Touch& /*touch*/) {
  return std::exchange(velocity, {}).Length() > kCatchSpeed;
}

DragWish ScrollView::WishFor(const Touch& touch) const {
  const Vec2 way = touch.position - touch.pressPosition;
  const bool sideways = std::abs(way.x) > std::abs(way.y);
  if (!(sideways ? horizontal : vertical)) return DragWish::No;
  const auto axis = sideways ? &Vec2::x : &Vec2::y;
  const Place now = Now();
  // Moving right or up uncovers what is hidden at the left or bottom, and the other way round.
  const float hidden = way.*axis > 0 ? now.window.min.*axis - now.content.min.*axis
                                     : now.content.max.*axis - now.window.max.*axis;
  if (hidden > 0.5f) return DragWish::Yes;
  return elastic ? DragWish::IfNobodyElse : DragWish::No;
}

void ScrollView::OnDragBegin(const Touch& touch) {
  Stop();
  _finger = touch.finger;
  _dragged = {};
}

void ScrollView::OnDrag(const Touch& touch) {
  if (touch.finger != _finger) return;
  Vec2 way = viewport().ToCanvas().Inverse().Direction(touch.delta);
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  _dragged += way;
  // As if there were no edges, then what the edges give.
  const Vec2 window = viewport().Size(), given = Now().Beyond();
  // Give must act on the whole pull, not on what it has already damped. In a window of 100,
  // content 35.5 out stands for a pull of 100; 10 more make 110, which gives 37.7.
  MoveBy(PulledFor(given, window) - given + way);
  const Vec2 pulled = Now().Beyond();
  MoveBy((elastic ? Give(pulled, window) : Vec2{}) - pulled);
}

void ScrollView::OnDragEnd(const Touch& touch) {
  if (touch.finger != _finger) return;
  const float seconds = Clock::Get().UnscaledDeltaTime().count();
  // Movement since the last frame still counts towards the speed. Without any, another blend would
  // only slow the list down.
  if (!(_dragged == Vec2{}) && seconds > 0) FollowFinger(seconds);
  _finger = kNone;
}

void ScrollView::OnDisable() {
  _finger = kNone;
  velocity = {};
}

void ScrollView::OnWheel(const Touch& /*touch*/, Vec2 steps) {
  const auto axis = vertical ? &Vec2::y : &Vec2::x;
  const float hidden = Now().Hidden().*axis;
  if (hidden <= 0 || !(vertical || horizontal)) return;
  // A step becomes a share of the hidden length: with 800 hidden, 160 units are 0.2. A list that
  // only goes sideways also obeys the vertical wheel.
  const float step = (vertical ? steps.y : steps.x - steps.y) * kWheelStep / hidden;
  // Quick steps add up from the running tween's target, not from where it has got to. This has to
  // be read before Stop ends that tween.
  _wheelTarget = Clamp01((_wheel.active() ? _wheelTarget : NormalizedPosition().*axis) + step);
  Stop();
  _wheel = vertical ? Tween::ScrollY(this, _wheelTarget, 0.15s) : Tween::ScrollX(this, _wheelTarget, 0.15s);
  _wheel.Unscaled();
}

}  // namespace gems
