/*
 * Builds the pieces of the phone's own screens: a cover on its own canvas, the layers of a card,
 * texts and buttons. The caller opens a Cover and hangs the rest below it; both kinds of button
 * get their body from AddBody and differ in fill, radius and what lies on top. No cover is
 * remembered here, so whoever opened one has to destroy it, as PhoneDialogs does.
 */
#include "platform/services/PhoneLook.h"

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

Panel::Layer Rim(float top, float bottom) {
  return {.kind = Panel::Rim, .fill = {PhoneLook::Light.WithAlpha(top), PhoneLook::Light.WithAlpha(bottom)}};
}

class Face : public Component, public IControlLook {
 public:
  explicit Face(Panel& panel) : _panel(panel) {}
  // Pressed turns the panel's color down to 0.8; the other states look alike, and atOnce makes no
  // difference.
  void ShowState(ControlState state, bool /*atOnce*/) override {
    _panel->color = state == ControlState::Pressed ? Color{0.8f, 0.8f, 0.8f} : Color::White();
  }

 private:
  Ref<Panel> _panel;
};

Button& AddBody(Node& parent, std::string_view name, const Place& place, float radius, const Gradient& fill) {
  const BuildScope scope;
  Node& node = parent.AddChild(std::string(name), place);
  node.Add<Face>(node.Add<Panel>(radius, Panel::Layers{{.fill = fill}, Rim(0.1f, 0.5f)}));
  return node.Add<Button>();
}

}  // namespace

Node& PhoneLook::Cover(std::string_view name, Order order) {
  Node& cover = Scene::Get().root().AddChild(std::string(name), Stretch{});
  cover.Add<Canvas>("Toast", order);
  Tween::Fade(cover.Add<CanvasGroup>(), 1, 200ms).From(0).Unscaled();
  return cover;
}

Panel::Layers PhoneLook::Card() {
  return {{.kind = Panel::Soft, .fill = Abyss.WithAlpha(0.8f), .shift = {0, -20}, .blur = 60},
          {.fill = {Mix(Body, Raised, 0.45f), Body}},
          Rim(0.5f, 0.12f)};
}

Text& PhoneLook::Write(Node& parent, const Place& place, std::string_view text, float size, Color color) {
  Node& node = parent.AddChild("Text", place);
  Text& written = node.Add<Text>(std::string(text), TextStyle{.size = size, .minSize = size / 3});
  written.color = color;
  // Else a label could catch the touches meant for its button.
  written.touchable = false;
  return written;
}

Button& PhoneLook::AddButton(Node& parent, const Place& place, std::string_view label, Answer kind) {
  const bool isMain = kind == Answer::Main;
  const Gradient fill =
      isMain ? Gradient{Color::White(), Light} : Gradient{Mix(Body, Raised, 0.6f), Mix(Body, Raised, 0.9f)};
  Button& button = AddBody(parent, label, place, 44, fill);
  // A button of 740 by 124 leaves its label 680 by 104, which is a margin of 30 at the sides and
  // 10 above and below.
  const Vec2 room = place.size - Vec2{60, 20};
  Write(button.node(), Place::Center({}, room), label, 48, isMain ? Abyss : Ink);
  return button;
}

Button& PhoneLook::AddClose(Node& parent, const Place& place) {
  Button& button = AddBody(parent, "Close", place, Panel::kPill, Mix(Body, Raised, 0.5f).WithAlpha(0.7f));
  button.node().AddChild("Cross", Place::Center({}, place.size * 0.5f)).Add<Image>("art/i-close").touchable =
      false;
  return button;
}

}  // namespace gems
