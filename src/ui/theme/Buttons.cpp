#include "ui/theme/Buttons.h"

#include "platform/canvas/Layout.h"

namespace gems {
namespace {

using Kind = ButtonLook::Kind;
using Layer = Panel::Layer;

constexpr float kHaloPressed = 1.5f;  // times as bright
constexpr float kSmallestTarget = 110;

// Two solid steps, the inner one brighter, as the gem is cut.
struct Steps {
  Gradient outer;
  Layer outerRim;
  Gradient inner, innerPressed;
  Color innerRim;
  float top, bottom;  // how strong that rim is
};

Layer Rim(Color color, float top, float bottom, float inset = 0) {
  return {.kind = Panel::Rim,
          .fill = {color.WithAlpha(top), color.WithAlpha(bottom)},
          .inset = Stretch::All(inset)};
}

Steps StepsOf(Kind kind, const Mood& mood) {
  if (kind == Kind::Primary) {
    return {.outer = {Color::Hex(0xF6872A), Color::Hex(0xE8701C)},
            .outerRim = Rim(Color::Hex(0xFFE3A6), 0.75f, 0.25f),
            .inner = {Color::Hex(0xFFA238), Color::Hex(0xFFD27E)},
            .innerPressed = {Color::Hex(0xFFC767), Color::Hex(0xFFF0C4)},
            .innerRim = Color::Hex(0xFFF6DC),
            .top = 0.15f,
            .bottom = 0.9f};
  }
  const Color white = Color::White();
  return {.outer = {Mix(mood.deep, mood.light, 0.5f), Mix(mood.deep, mood.light, 0.35f)},
          .outerRim = Rim(white, 0.5f, 0.15f),
          .inner = {Mix(mood.deep, mood.light, 0.72f), Mix(mood.light, white, 0.25f)},
          .innerPressed = {Mix(mood.light, white, 0.1f), Mix(mood.light, white, 0.6f)},
          .innerRim = white,
          .top = 0.1f,
          .bottom = 0.8f};
}

}  // namespace

// ---------------------------------------------------------------- the look

ButtonLook::ButtonLook(Kind kind, Shape shape) : _kind(kind) {
  const float height = node().Height();
  _radius = shape.radius > 0 ? shape.radius : height < 92 ? height / 2 : 6 + height / 3;
  _lip = shape.lip > 0 ? shape.lip : kind != Kind::Plain ? std::round(2 + height / 14) : height < 106 ? 6 : 8;

  if (kind == Kind::Primary) _halo = node().Add<Panel>(_radius);
  _ground = node().Add<Panel>(_radius);
  Node& body = node().AddChild("Face", Stretch{});
  _body = body.Add<Panel>(_radius);
  _pressed = body.Add<Panel>(_radius);
  _face = body.AddChild("Content", Stretch{});
  _face->Add<CanvasGroup>();
  Wear(MoodOf(node()));
  Sink(0);
}

void ButtonLook::Wear(const Mood& mood) {
  if (_off) {
    _body->layers = {{.fill = mood.body.WithAlpha(0.9f)}, Rim(mood.dim, 0.12f, 0.22f)};
    return;
  }
  if (_kind == Kind::Plain) {
    const auto face = [&](float glow) {
      return Gradient{{Mix(Mix(mood.body, mood.raised, 0.45f), mood.light, glow / 2), 0},
                      {Mix(mood.raised, mood.light, glow), 0.62f},
                      {Mix(mood.raised, mood.light, 0.2f + glow), 1}};
    };
    _ground->layers = {{.kind = Panel::Soft,
                        .fill = mood.abyss.WithAlpha(0.7f),
                        .inset = {.left = 4, .right = 4},
                        .shift = {0, -12},
                        .blur = 26},
                       {.fill = Mix(mood.abyss, mood.raised, 0.4f), .shift = {0, -_lip}}};
    _body->layers = {{.fill = face(0)}, Rim(mood.light, 0.12f, 0.75f)};
    _pressed->layers = {{.fill = face(0.22f)}, Rim(mood.light, 0.12f, 0.75f)};
    return;
  }
  const Steps steps = StepsOf(_kind, mood);
  const Stretch inset = Stretch::All(_lip);
  const Layer rim = Rim(steps.innerRim, steps.top, steps.bottom, _lip);
  _body->layers = {{.fill = steps.outer}, steps.outerRim, {.fill = steps.inner, .inset = inset}, rim};
  _pressed->layers = {{.fill = steps.innerPressed, .inset = inset}, rim};
  if (_kind == Kind::Primary) {
    _halo->layers = {{.kind = Panel::Soft,
                      .fill = Warm::Deep.WithAlpha(0.5f * kHaloPressed),
                      .inset = {.left = 24, .bottom = 10, .right = 24},
                      .shift = {0, -20},
                      .blur = 80,
                      .additive = true}};
    _ground->layers = {{.fill = {Warm::Lip, Color::Hex(0x7C2C08)}, .shift = {0, -_lip}}};
  } else {
    _ground->layers = {{.kind = Panel::Soft,
                        .fill = mood.abyss.WithAlpha(0.8f),
                        .inset = {.left = 4, .right = 4},
                        .shift = {0, -16},
                        .blur = 30},
                       {.fill = Mix(mood.abyss, mood.light, 0.22f), .shift = {0, -_lip}}};
  }
}

void ButtonLook::ShowState(ControlState state, bool atOnce) {
  if (const bool off = state == ControlState::Disabled; off != _off) {
    _off = off;
    Wear(MoodOf(node()));
    Ink();
  }
  const bool down = state != ControlState::Normal;
  if (atOnce) {
    _motion.Kill();
    Sink(down ? 1 : 0);
  } else if (down) {
    if (state == ControlState::Pressed) Theme::Get().onPressed(node());
    _motion.Kill();
    _motion = Tween::Value(*this, _depth, 1, Pace::Press, Ease::Linear, [this](float depth) {
                Sink(depth);
              }).Unscaled();
  } else {
    // However short the tap was, the face goes all the way down first.
    const Seconds left = _motion.active() ? Pace::Press - _motion.elapsed() : 0s;
    _motion = Tween::Value(*this, 1, 0, Pace::Release, Ease::OutBack, [this](float depth) { Sink(depth); })
                  .Delay(left)
                  .Unscaled();
  }
}

// The way back up overshoots by a tenth: then the face grows by 4 percent, a wide one by less.
void ButtonLook::Sink(float depth) {
  _depth = depth;
  const float down = Clamp01(depth);
  Node& body = _body->node();
  body.SetAnchoredY(-down * (_kind == Kind::Plain ? _lip : _lip - 2));
  body.SetScale(1 + std::min(0.4f, 200 / node().Width()) * std::max(0.0f, -depth));
  _ground->SetEnabled(!_off);
  _pressed->SetEnabled(!_off && down > 0);
  _pressed->color.a = down;
  if (!_halo) return;
  _halo->SetEnabled(!_off);
  _halo->color.a = Lerp(1 / kHaloPressed, 1.0f, down);
}

// ---------------------------------------------------------------- what it says

void ButtonLook::Write(const Caption& caption) {
  const float height = node().Height();
  _icon = caption.icon;
  _locks = caption.lock;
  if (!caption.icon.empty() && caption.label.empty() && !caption.amount) {
    const float side = 0.69f * std::min(height, node().Width());
    icon = Picture(*_face, Place::Center({}, {side, side}), caption.icon);
    return Ink();
  }

  const bool spread = !caption.icon.empty() && caption.amount;  // a sentence, and what it brings at the end
  float size = caption.size > 0 ? caption.size : std::max(0.52f * height, 0.9f * height - 51);
  if (caption.size <= 0 && (spread || !caption.below.empty())) size *= 0.76f;
  if (caption.size <= 0 && !caption.icon.empty() && !spread) size *= 0.9f;

  const float side = _radius * (spread ? 0.8f : 0.6f);
  Node& line = _face->AddChild("Caption", Stretch{.left = side, .right = side});
  line.Add<RowLayout>(Flow{.spacing = height * 0.14f, .widths = Sizes::Fit, .heights = Sizes::Fill});
  if (!caption.icon.empty()) {
    icon = Picture(line, {}, caption.icon);
    icon->node().Add<LayoutElement>(Wish{.min = {height * 0.52f, 0}, .preferred = {height * 0.52f, 0}});
  }
  if (!caption.label.empty() || !caption.amount) {
    label = Label(line, {}, caption.label, Lettering{.size = size});
    if (spread) {
      label->style.align = TextAlign::Left;
      label->node().Add<LayoutElement>(Wish{.flexible = {1, 0}});
    }
  }
  if (caption.amount)
    amount = GemAmount(line, {.size = {0, height}}, *caption.amount, Lettering{.size = size * 0.9f});
  if (!caption.below.empty()) {
    line.SetPlace(Stretch{.left = side, .bottom = height * 0.32f, .right = side});
    below = Label(*_face, Place::Bottom({0, height * 0.12f}, {node().Width() - 2 * side, height * 0.3f}),
                  caption.below, Lettering{.size = height * 0.31f});
  }
  Ink();
}

void ButtonLook::Ink() {
  const Tone tone = _off                     ? Tone::Dim
                    : _kind == Kind::Primary ? Tone::WarmInk
                    : _kind == Kind::Video   ? Tone::Abyss
                                             : Tone::Ink;
  _face->Get<CanvasGroup>()->alpha = _off ? 0.75f : 1;
  if (label) SetTone(*label, tone);
  if (below) SetTone(*below, tone);
  if (amount) SetTone(*amount->text, tone);
  if (!icon) return;
  icon->sprite = Sprite::Load(_off && _locks ? "art/i-lock" : _icon);
  SetTone(*icon, tone);
}

// ---------------------------------------------------------------- making them

namespace {

Button& MakeButton(Node& parent, const Place& place, Kind kind, const Caption& caption) {
  Node& node = parent.AddChild(caption.label.empty() ? caption.icon : caption.label, place);
  node.Add<ButtonLook>(kind, ButtonLook::Shape{}).Write(caption);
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
Button& Video(Node& parent, const Place& place, const Caption& caption) {
  Caption filmed = caption;
  if (filmed.icon.empty()) filmed.icon = "art/i-video";
  return MakeButton(parent, place, Kind::Video, filmed);
}
Button& Plain(Node& parent, const Place& place, const Caption& caption) {
  return MakeButton(parent, place, Kind::Plain, caption);
}

Button& Primary(Node& parent, const Place& place, std::string_view label) {
  return Primary(parent, place, {.label = std::string(label)});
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

ButtonLook& LookOf(const Control& control) { return *Ref<ButtonLook>(control.Get<ButtonLook>()); }

void UnseenLook::ShowState(ControlState state, bool /*atOnce*/) {
  if (state == ControlState::Pressed) Theme::Get().onPressed(node());
}

}  // namespace gems
