/*
 * Builds the stacks of layers that panels draw, with fills mixed from the colors of a Mood or
 * taken from fixed warm ones. Small helpers make single layers, and the functions in Bodies list
 * them from the shadow or halo to the rim. Dress ties such a function to a node: it adds a Panel
 * and registers a callback that refills the panel's layers from the mood it is handed. AddBody
 * does this for a new child.
 */
#include "ui/theme/Bodies.h"

namespace gems {

using Layer = Panel::Layer;

Layer Bodies::Rim(Color color, float top, float bottom, float width) {
  return {.kind = Panel::Rim, .fill = {color.WithAlpha(top), color.WithAlpha(bottom)}, .width = width};
}
// The distance down is given as a positive number and negated, since y grows upward. Only the
// sides are inset, so the shadow is narrower than its panel but as high.
Layer Bodies::Shadow(const Mood& mood, float down, float blur, float alpha, float inset) {
  return {.kind = Panel::Soft,
          .fill = mood.abyss.WithAlpha(alpha),
          .inset = {.left = inset, .right = inset},
          .shift = {0, -down},
          .blur = blur};
}
Layer Bodies::Shine(Color color, float down, float blur, float inset) {
  return {.kind = Panel::Soft,
          .fill = color,
          .inset = {.left = inset, .right = inset},
          .shift = {0, -down},
          .blur = blur,
          .additive = true};
}

namespace {

Layer Box(const Gradient& fill, Stretch inset = {}) { return {.fill = fill, .inset = inset}; }
// The whole shape moved down, of which only a strip as high as `down` stays in view. The stacks
// here list it before the Box that covers the rest.
Layer Lip(const Gradient& fill, float down) { return {.fill = fill, .shift = {0, -down}}; }

const Gradient kAmber{Color::Hex(0xFFA238), Color::Hex(0xFFD27E)};
const Color kAmberRim = Color::Hex(0xFFF6DC);

// A sheet goes on below the screen, so that no notch and no swing shows its lower edge.
constexpr float kBelow = 260;

Panel::Layers SheetOf(const Mood& mood, const Gradient& fill, const Layer& rim) {
  Layer edge = rim;
  // The rim reaches past both sides by 4, no less than its own width of 3 or 4, and far below, so
  // that the upper edge is what shows of it.
  edge.inset = {.left = -4, .bottom = -kBelow, .right = -4};
  // This shift is positive, unlike the one in Shadow: the darkness goes up, over what lies behind
  // the sheet's upper edge.
  return {{.kind = Panel::Soft, .fill = mood.abyss.WithAlpha(0.8f), .shift = {0, 6}, .blur = 60},
          Box(fill, {.bottom = -kBelow}),
          edge};
}

}  // namespace

namespace Bodies {

Panel::Layers Well(const Mood& mood) {
  return {Box({mood.abyss.WithAlpha(0.86f), Mix(mood.abyss, mood.body, 0.75f).WithAlpha(0.86f)}),
          Rim(mood.light, 0.12f, 0.3f)};
}

Panel::Layers LitWell(const Mood& mood) {
  auto layers = Well(mood);
  // Relies on Well listing its rim last; a layer added after it there would be the one replaced
  // here.
  layers.back() = Rim(mood.light, 0.5f, 1, 4);
  return layers;
}

Panel::Layers Card(const Mood& mood) {
  return {Shadow(mood, 14, 34, 0.8f),
          Box({Mix(mood.body, mood.raised, 0.15f), Mix(mood.body, mood.raised, 0.75f)}),
          Rim(mood.light, 0.15f, 0.8f)};
}

Panel::Layers BestCard(const Mood& mood) {
  return {Shine(Warm::Ember.WithAlpha(0.4f), 20, 90, 28),
          Box({Mix(mood.abyss, mood.raised, 0.3f), Mix(mood.abyss, Warm::Deep, 0.24f)}),
          Rim(Warm::Light, 0.35f, 1, 4)};
}

Panel::Layers Row(const Mood& mood) {
  return {Box({Mix(mood.body, mood.raised, 0.2f), Mix(mood.body, mood.raised, 0.7f)}),
          Rim(mood.light, 0.1f, 0.5f)};
}

// The mood goes unused, but the parameter stays so that the function fits Dress and AddBody.
Panel::Layers OwnRow(const Mood&) {
  return {Shine(Warm::Deep.WithAlpha(0.55f), 16, 60, 14), Lip({Warm::Lip, Color::Hex(0x7C2C08)}, 8),
          Box(kAmber), Rim(kAmberRim, 0.4f, 0.95f, 4)};
}

Panel::Layers Popup(const Mood& mood) {
  return {Shadow(mood, 26, 70, 0.8f), Lip(Mix(mood.abyss, mood.raised, 0.4f), 12),
          Box({{Mix(mood.body, mood.raised, 0.75f), 0},
               {Mix(mood.body, mood.raised, 0.2f), 0.3f},
               {mood.body, 1}}),
          Rim(mood.light, 0.75f, 0.2f, 4)};
}

Panel::Layers Sheet(const Mood& mood) {
  return SheetOf(
      mood,
      {{Mix(mood.body, mood.raised, 0.28f), 0}, {mood.body, 0.3f}, {Mix(mood.abyss, mood.body, 0.45f), 0.9f}},
      Rim(mood.light, 0.55f, 0));
}

Panel::Layers RewardSheet(const Mood& mood) {
  return SheetOf(
      mood,
      {{Mix(mood.body, mood.raised, 0.55f), 0}, {mood.body, 0.3f}, {Mix(mood.abyss, mood.body, 0.5f), 0.9f}},
      Rim(Warm::Light, 0.9f, 0, 4));
}

Panel::Layers Toast(const Mood& mood) {
  return {Shadow(mood, 20, 50, 1), Shine(Warm::Deep.WithAlpha(0.4f), 20, 70, 20),
          Box({mood.abyss, mood.body}), Rim(Warm::Main, 0.4f, 0.95f, 4)};
}

Panel::Layers Speech(const Mood& mood) {
  return {Box({Color::White(), Mix(mood.light, Color::White(), 0.74f)})};
}

Panel::Layers WarmPill(const Mood&) { return {Box(kAmber), Rim(kAmberRim, 0.3f, 0.9f)}; }

Panel::Layers WarmRim(const Mood&) { return {Rim(Warm::Main, 0.5f, 0.95f)}; }

Panel::Layers Badge(const Mood& mood) {
  // The second box is 5 smaller on each side, which leaves a dark ring 5 wide.
  return {Box(mood.abyss), Box({Color::Hex(0xFFA238), Color::Hex(0xFFC25A)}, Stretch::All(5))};
}

Panel::Layers Bar(const Mood& mood) {
  return {Box({Mix(mood.light, mood.deep, 0.6f), Mix(mood.light, mood.deep, 0.12f)})};
}

}  // namespace Bodies

Panel& Dress(Node& node, float radius, std::function<Panel::Layers(const Mood&)> body) {
  Panel& panel = node.Add<Panel>(radius);
  // The callback holds the panel by reference, so the panel must live as long as the callback
  // does. Each run replaces all the layers, and changes made to them by hand are lost; color and
  // touchable aren't written and can be set on the returned panel.
  Dress(node, [&panel, body = std::move(body)](const Mood& mood) { panel.layers = body(mood); });
  return panel;
}

Node& AddBody(Node& parent, std::string name, const Place& place, float radius,
              std::function<Panel::Layers(const Mood&)> body) {
  Node& node = parent.AddChild(std::move(name), Centered(place));
  Dress(node, radius, std::move(body));
  return node;
}

}  // namespace gems
