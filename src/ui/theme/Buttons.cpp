/*
 * Makes buttons and draws their state from two numbers: _depth, how far the face is down, and
 * _off, how far the button has gone out. ShowState turns a control's state into tweens of the two;
 * Sink and GoOut store each new value and call Arrange, which moves the face and blends the
 * stacked panels by alpha. Wear refills those panels for a mood, Write adds the content, and Ink
 * picks its tones. MakeButton joins the look, its content, a touch area where one is needed and
 * the Button.
 */
#include "ui/theme/Buttons.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Layout.h"
#include "ui/theme/Bodies.h"

namespace gems {
namespace {

using Kind = ButtonLook::Kind;

constexpr float kHaloPressed = 1.5f;  // times as bright
constexpr float kSmallestTarget = 110;
// Seconds: by then a screen that opens has said which of its buttons are locked.
constexpr double kOpening = 0.05;

// Ground stays in place, while body and pressed move with the face. Pressed is blended in over
// body, which stays at full strength beneath it.
struct Dressing {
  Panel::Layers ground, body, pressed;
};

Dressing PlainDressing(const Mood& mood, float lip) {
  // Both faces have the same stops and rim, so blending them looks like a light coming on. With a
  // glow of 0.22 the stops are 0.11, 0.22 and 0.42 of the way to the light of the mood.
  const auto face = [&](float glow) {
    return Panel::Layers{{.fill = {{Mix(Mix(mood.body, mood.raised, 0.45f), mood.light, glow / 2), 0},
                                   {Mix(mood.raised, mood.light, glow), 0.62f},
                                   {Mix(mood.raised, mood.light, 0.2f + glow), 1}}},
                         Bodies::Rim(mood.light, 0.12f, 0.75f)};
  };
  return {.ground = {Bodies::Shadow(mood, 12, 26, 0.7f, 4),
                     {.fill = Mix(mood.abyss, mood.raised, 0.4f), .shift = {0, -lip}}},
          .body = face(0),
          .pressed = face(0.22f)};
}

// Two solid steps as the gem is cut; the inner one is as far in as the lip is high.
Panel::Layers InnerStep(const Gradient& fill, Panel::Layer rim, float inset) {
  // The rim is a copy, so the caller can pass the same one again for the pressed step.
  rim.inset = Stretch::All(inset);
  return {{.fill = fill, .inset = rim.inset}, rim};
}

// Pressed holds the inner step alone: the outer one belongs to body and stays in view around it
// when the button is down.
Dressing BrightDressing(const Mood& mood, float lip) {
  const Color white = Color::White();
  const Panel::Layer rim = Bodies::Rim(white, 0.1f, 0.8f);
  const auto inner = InnerStep({Mix(mood.deep, mood.light, 0.72f), Mix(mood.light, white, 0.25f)}, rim, lip);
  return {.ground = {Bodies::Shadow(mood, 16, 30, 0.8f, 4),
                     {.fill = Mix(mood.abyss, mood.light, 0.22f), .shift = {0, -lip}}},
          .body = {{.fill = {Mix(mood.deep, mood.light, 0.5f), Mix(mood.deep, mood.light, 0.35f)}},
                   Bodies::Rim(white, 0.5f, 0.15f),
                   inner[0],
                   inner[1]},
          .pressed = InnerStep({Mix(mood.light, white, 0.1f), Mix(mood.light, white, 0.6f)}, rim, lip)};
}

// Takes no mood, so its colors are the same in all of them. There is no shadow in the ground; the
// constructor puts a halo on a panel of its own, whose strength can change.
Dressing PrimaryDressing(float lip) {
  const Panel::Layer rim = Bodies::Rim(Color::Hex(0xFFF6DC), 0.15f, 0.9f);
  const auto inner = InnerStep({Color::Hex(0xFFA238), Color::Hex(0xFFD27E)}, rim, lip);
  return {.ground = {{.fill = {Warm::Lip, Color::Hex(0x7C2C08)}, .shift = {0, -lip}}},
          .body = {{.fill = {Color::Hex(0xF6872A), Color::Hex(0xE8701C)}},
                   Bodies::Rim(Color::Hex(0xFFE3A6), 0.75f, 0.25f),
                   inner[0],
                   inner[1]},
          .pressed = InnerStep({Color::Hex(0xFFC767), Color::Hex(0xFFF0C4)}, rim, lip)};
}

}  // namespace

// ---------------------------------------------------------------- the look

ButtonLook::ButtonLook(Kind kind, Shape shape) : _kind(kind) {
  const float height = node().Height();
  // Low buttons are pills, higher ones have flatter corners: a height of 80 gives a radius of 40,
  // and 120 gives 46.
  _radius = shape.radius > 0 ? shape.radius : height < 92 ? height / 2 : 6 + height / 3;
  // At a height of 120 a bright or primary button gets a lip of 11, from 2 + 8.57 rounded, and a
  // plain one gets 8.
  _lip = shape.lip > 0 ? shape.lip : kind != Kind::Plain ? std::round(2 + height / 14) : height < 106 ? 6 : 8;

  if (kind == Kind::Primary) {
    // Built at its pressed strength, an alpha of 0.75, which Arrange scales down to 0.5 at rest.
    // So the panel's own alpha need not go above 1.
    Panel::Layer halo = Bodies::Shine(Warm::Deep.WithAlpha(0.5f * kHaloPressed), 20, 80, 24);
    halo.inset.bottom = 10;
    _halo = node().Add<Panel>(_radius, Panel::Layers{halo});
  }
  // The ground sits on the button's node and the three faces on a child, so that Arrange can move
  // and scale them without it.
  _ground = node().Add<Panel>(_radius);
  Node& body = node().AddChild("Face", Stretch{});
  _body = body.Add<Panel>(_radius);
  _pressed = body.Add<Panel>(_radius);
  _out = body.Add<Panel>(_radius);
  _face = body.AddChild("Content", Stretch{});
  _face->Add<CanvasGroup>();
  Wear(MoodOf(node()));
  // Runs Arrange once, so that the pressed and the locked face start hidden.
  Sink(0);
}

void ButtonLook::Wear(const Mood& mood) {
  Dressing dressing = _kind == Kind::Primary  ? PrimaryDressing(_lip)
                      : _kind == Kind::Bright ? BrightDressing(mood, _lip)
                                              : PlainDressing(mood, _lip);
  // Only layers are replaced. Position and alphas belong to Arrange, so a change of mood in the
  // middle of a press doesn't disturb it.
  _ground->layers = std::move(dressing.ground);
  _body->layers = std::move(dressing.body);
  _pressed->layers = std::move(dressing.pressed);
  _out->layers = {{.fill = mood.body.WithAlpha(0.9f)}, Bodies::Rim(mood.dim, 0.12f, 0.22f)};
}

void ButtonLook::ShowState(ControlState state, bool atOnce) {
  const float off = state == ControlState::Disabled ? 1 : 0;
  const double now = Clock::Get().ExactUnscaledTime();
  // Starts the opening span anew, so the test below takes the direct way and no fade is started
  // that KillTweens would have to stop.
  if (atOnce) _inViewSince = now;
  // The fade that runs or waits is dropped first. A lock lifted before its delay is over therefore
  // never shows, and one lifted halfway turns back from where _off stands.
  _goingOut.Kill();
  if (now < _inViewSince + kOpening) {
    GoOut(off);
  } else if (off != _off) {
    // Going out waits for Pace::Locked, coming back starts without delay.
    _goingOut =
        Tween::Value(*this, _off, off, Pace::Swap, Ease::Linear, [this](float share) { GoOut(share); })
            .Delay(off > 0 ? Pace::Locked : 0s)
            .Unscaled();
  }

  // Stores the new state and yields the old one, so that motion starts only on a change between up
  // and down; a repeated state leaves it running.
  const bool wasDown = std::exchange(_isDown, state == ControlState::Pressed);
  if (atOnce) {
    KillTweens(*this);  // after a short tap it still goes down, and then up
    Sink(_isDown ? 1 : 0);
  } else if (_isDown && !wasDown) {
    Theme::Get().onPressed(node());
    _motion.Kill();
    _motion = Tween::Value(*this, _depth, 1, Pace::Press, Ease::Linear, [this](float depth) {
                Sink(depth);
              }).Unscaled();
  } else if (wasDown && !_isDown) {
    // However short the tap was, the face goes all the way down first.
    const Seconds left = _motion.active() ? Pace::Press - _motion.elapsed() : 0s;
    // The press tween isn't killed, so it can run out during the delay and this one takes over at
    // 1. If a press took 80 ms and was let go after 30, the way up would begin 50 ms later.
    // OutBack then carries the depth below 0, which Arrange turns into growth.
    _motion = Tween::Value(*this, 1, 0, Pace::Release, Ease::OutBack, [this](float depth) { Sink(depth); })
                  .Delay(left)
                  .Unscaled();
  }
}

void ButtonLook::Sink(float depth) {
  _depth = depth;
  Arrange();
}

void ButtonLook::GoOut(float share) {
  // Has to be worked out before _off is overwritten. Tones and the lock switch at the half and
  // don't blend: a step from 0.4 to 0.6 calls Ink, one from 0.6 to 0.8 doesn't.
  const bool changesInk = (share > 0.5f) != (_off > 0.5f);
  _off = share;
  Arrange();
  _face->Get<CanvasGroup>()->alpha = Lerp(1.0f, 0.75f, _off);
  if (changesInk) Ink();
}

// The way back up overshoots by a tenth: then the face grows by 4 percent, a wide one by less. One that is out lies
// flat.
void ButtonLook::Arrange() {
  const auto show = [](Panel& panel, float alpha) {
    panel.SetEnabled(alpha > 0);
    panel.color.a = alpha;
  };
  const float down = Clamp01(_depth), on = 1 - _off;
  Node& body = _body->node();
  // The stronger of the two wins, so pressing a button that is out moves it no further. Bright and
  // primary faces stop 2 short of the full lip: one of 11 lets them sink by 9.
  body.SetAnchoredY(-std::max(down, _off) * (_kind == Kind::Plain ? _lip : _lip - 2));
  // Only a negative depth adds to the scale. At -0.1 a button 500 wide grows by 4 percent and one
  // 1000 wide by 2, which is 20 units for both.
  body.SetScale(1 + std::min(0.4f, 200 / node().Width()) * std::max(0.0f, -_depth));
  show(*_ground, on);
  show(*_body, on);
  show(*_pressed, on * down);
  show(*_out, _off);
  if (_halo) show(*_halo, on * Lerp(1 / kHaloPressed, 1.0f, down));
}

// ---------------------------------------------------------------- what it says

void ButtonLook::Write(const Caption& caption) {
  const float height = node().Height();
  // Kept for Ink, which runs again long after the caption is gone.
  _locks = caption.lock;
  if (!caption.icon.empty() && caption.label.empty() && !caption.amount) {
    const float side = 0.69f * std::min(height, node().Width());
    icon = Picture(*_face, Place::Center({}, {side, side}), caption.icon);
    return Ink();
  }

  const bool spread = !caption.icon.empty() && caption.amount;  // a sentence, and what it brings at the end
  // The second term takes over above a height of about 134: 100 gives 52, and 160 gives 93. An
  // icon and a second line bring that 93 down to about 67. A size in the caption replaces all of
  // this.
  float size = std::max(0.52f * height, 0.9f * height - 51);
  if (!caption.icon.empty()) size *= 0.9f;
  if (spread || !caption.below.empty()) size *= 0.8f;
  if (caption.size > 0) size = caption.size;

  const float side = _radius * (spread ? 0.8f : 0.6f), under = caption.below.empty() ? 0 : height * 0.32f;
  Node& line = _face->AddChild("Caption", Stretch{.left = side, .bottom = under, .right = side});
  line.Add<RowLayout>(Flow{.spacing = height * 0.14f, .widths = Sizes::Fit, .heights = Sizes::Fill});
  if (!caption.icon.empty()) {
    const Vec2 width{height * 0.52f, 0};
    icon = Picture(line, {}, caption.icon);
    icon->node().Add<LayoutElement>(Wish{.min = width, .preferred = width});
  }
  // Without an amount there is a label even for an empty text, so that the caller can fill it
  // later. Only an amount without words leaves `label` unset.
  if (!caption.label.empty() || !caption.amount) {
    label = Label(line, {}, caption.label, Lettering{.size = size});
    if (spread) label->style.align = TextAlign::Left;
    // When spread, the label takes all the spare width and so pushes the amount to the far end.
    label->node().Add<LayoutElement>(Wish{.flexible = {spread ? 1.0f : 0.0f, 0}});
  }
  if (caption.amount)
    amount = GemAmount(line, {.size = {0, height}}, *caption.amount, Lettering{.size = size * 0.9f});
  if (!caption.below.empty()) {
    const Vec2 room{node().Width() - 2 * side, height * 0.3f};
    below = Label(*_face, Place::Bottom({0, height * 0.15f}, room), caption.below, Lettering{.size = room.y});
  }
  Ink();
}

void ButtonLook::Ink() {
  const bool isOut = _off > 0.5f;
  const Tone tone = isOut                    ? Tone::Dim
                    : _kind == Kind::Primary ? Tone::WarmInk
                    : _kind == Kind::Bright  ? Tone::Abyss
                                             : Tone::Ink;
  if (label) SetTone(*label, tone);
  if (below) SetTone(*below, tone);
  if (amount) SetTone(*amount->text, tone);
  if (icon) {
    // Only the override changes, so the icon's own picture is still there when the button comes
    // back.
    icon->overrideSprite = isOut && _locks ? Sprite::Load("art/i-lock") : Sprite{};
    SetTone(*icon, tone == Tone::Ink && label ? Tone::Light : tone);
  }
}

// ---------------------------------------------------------------- making them

namespace {

Button& MakeButton(Node& parent, const Place& place, Kind kind, const Caption& caption) {
  Node& node = parent.AddChild(caption.label.empty() ? caption.icon : caption.label, Centered(place));
  node.Add<ButtonLook>(kind, ButtonLook::Shape{}).Write(caption);
  // A button of 90 by 80 lacks 20 and 30, so its touch area reaches 10 past each side and 15 past
  // the top and bottom. What is seen keeps its size.
  const Vec2 missing{std::max(0.0f, kSmallestTarget - place.size.x),
                     std::max(0.0f, kSmallestTarget - place.size.y)};
  if (missing != Vec2{}) {
    Node& reach =
        node.AddChild("Touch", Stretch{-missing.x / 2, -missing.y / 2, -missing.x / 2, -missing.y / 2});
    reach.Add<TouchArea>();
  }
  return node.Add<Button>();
}

}  // namespace

Button& Primary(Node& parent, const Place& place, const Caption& caption) {
  return MakeButton(parent, place, Kind::Primary, caption);
}
Button& Bright(Node& parent, const Place& place, const Caption& caption) {
  return MakeButton(parent, place, Kind::Bright, caption);
}
Button& Video(Node& parent, const Place& place, const Caption& caption) {
  // Works on a copy, as the caller's caption is const. An icon already chosen is kept.
  Caption filmed = caption;
  if (filmed.icon.empty()) filmed.icon = "art/i-video";
  return Bright(parent, place, filmed);
}
Button& Plain(Node& parent, const Place& place, const Caption& caption) {
  return MakeButton(parent, place, Kind::Plain, caption);
}

Button& Primary(Node& parent, const Place& place, std::string_view label) {
  return Primary(parent, place, {.label = std::string(label)});
}
Button& Bright(Node& parent, const Place& place, std::string_view label) {
  return Bright(parent, place, {.label = std::string(label)});
}
Button& Video(Node& parent, const Place& place, std::string_view label) {
  return Video(parent, place, {.label = std::string(label)});
}
Button& Plain(Node& parent, const Place& place, std::string_view label) {
  return Plain(parent, place, {.label = std::string(label)});
}

Button& CloseButton(Node& parent, const Place& place) {
  Button& button = Plain(parent, place, {.icon = "art/i-close"});
  button.node().Add<LayoutElement>().ignored = true;  // in a card it stands in the corner, not in the column
  return button;
}
Button& BackButton(Node& parent, const Place& place) { return Plain(parent, place, {.icon = "art/i-back"}); }

// The control must have a ButtonLook; one that is shown by UnseenLook has none to return.
ButtonLook& LookOf(const Control& control) { return *Ref<ButtonLook>(control.Get<ButtonLook>()); }

void UnseenLook::ShowState(ControlState state, bool /*atOnce*/) {
  // Keeps no earlier state, so each call with Pressed reports a press, even one that is to be
  // shown at once.
  if (state == ControlState::Pressed) Theme::Get().onPressed(node());
}

}  // namespace gems
