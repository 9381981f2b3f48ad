/*
 * Builds the theme's display pieces: holders, amounts, short notes and light. Many get their node
 * and body from Piece and derive their inner measures from the given place, often as shares of its
 * height. What goes on after building is left to components: Meter sets the width of its fill, Hug
 * follows its text, Halos plays when asked and Turning follows the clock. Later children are drawn
 * over earlier ones, so the order in which parts are added matters.
 */
#include "ui/theme/Pieces.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Line.h"

namespace gems {
namespace {

// body makes the layers out of a mood, so one kind of piece can be painted for any of them. The
// node is hung under its parent first, because its place in the tree decides which mood holds.
Node& Piece(Node& parent, const Place& place, const char* name, float radius,
            Panel::Layers (*body)(const Mood&)) {
  Node& node = parent.AddChild(name, place);
  Dress(node, radius, body);
  return node;
}

}  // namespace

Node& Well(Node& parent, const Place& place) { return Piece(parent, place, "Well", 44, Bodies::Well); }
Node& Card(Node& parent, const Place& place) { return Piece(parent, place, "Card", 52, Bodies::Card); }
Node& BestCard(Node& parent, const Place& place) {
  return Piece(parent, place, "Card", 60, Bodies::BestCard);
}
Node& RowCard(Node& parent, const Place& place) { return Piece(parent, place, "Row", 42, Bodies::Row); }

// ---------------------------------------------------------------- amounts

BalanceParts Balance(Node& parent, const Place& place, const BalanceLook& look) {
  Node& node = Piece(parent, place, "Balance", Panel::kPill, Bodies::Well);
  const float height = place.size.y, gem = height * 0.92f;
  Gem(node, Place::Left({2, 0}, {gem, gem}));
  // The text starts one height in, just past the gem. At 540 x 104 with a button it gets 540 - 104
  // - 112 = 324 units and ends at 428, 10 before the button; without one it ends 28 before the
  // edge.
  const float room = place.size.x - height - (look.more ? 112 : 28);
  Text& amount = Label(node, Place::Left({height, 0}, {room, height}), "0", Type::Balance.Left());
  Button* more = nullptr;
  if (look.more) more = &Plain(node, Place::Right({-6, 2}, {96, height - 16}), {.icon = "art/i-plus"});
  return {node, amount, more};
}

Meter& Progress(Node& parent, const Place& place) {
  Node& well = Piece(parent, place, "Progress", Panel::kPill, Bodies::Well);
  Node& bar = well.AddChild("Bar", Stretch::All(7));
  Node& fill = bar.AddChild("Fill");
  fill.SetPivot({0, 0.5f});
  // Tied to the left edge over the full height, so in the size delta that Meter::Show sets, x is
  // the width itself and a y of 0 means as high as the bar.
  fill.SetAnchors({0, 0}, {0, 1});
  Dress(fill, Panel::kPill, Bodies::Bar);
  // Anchored to the right end of the fill, so it travels with the head.
  Glow(fill, {.anchor = {1, 0.5f}, .at = {-20, 0}, .size = {80, 56}}, Color::White().WithAlpha(0.4f));

  auto& meter = well.Add<Meter>();
  const Vec2 room{place.size.x / 2 - 28, place.size.y};
  meter.fill = fill;
  meter.left = Label(well, Place::Left({28, 0}, room), "", Type::Row.Sized(36).Outlined(4).Left());
  meter.right = Label(well, Place::Right({-28, 0}, room), "", Type::Row.Sized(36).Outlined(4).Right());
  // Show works on fill, so that has to be set before.
  meter.Show(0);
  return meter;
}

// Takes any share and clamps it. At 0 the fill is hidden, as a dot as wide as the bar is high
// would remain. In a bar of 248 x 38, a share of 0.5 gives 38 + 0.5 * 210 = 143. The width comes
// from the bar's current size, which is why OnRectChanged shows the same share again.
void Meter::Show(float share) {
  _share = Clamp01(share);
  const Vec2 bar = fill->parent()->Size();
  fill->SetActive(_share > 0);
  fill->SetSizeDelta({Lerp(bar.y, bar.x, _share), 0});  // never narrower than its round ends
}

// Each step goes through Show. The goal is clamped here as well: on the way from 0 to a goal of 2,
// the bar would be full at half the distance and then stand still.
Tween Meter::MoveTo(float share, Seconds time) {
  return Tween::To(*this, &Meter::share, &Meter::Show, Clamp01(share), time, Ease::OutCubic);
}

Text& LevelStar(Node& parent, const Place& place) {
  Node& star = parent.AddChild("Level", place);
  const auto part = [&](float inset) -> Image& {
    return star.AddChild("Star", Stretch::All(inset)).Add<Image>("art/i-star");
  };
  // The same star twice. The smaller one on top leaves a rim of 5.5 percent of the width, about 6
  // units on a star of 110.
  Image &edge = part(0), &face = part(place.size.x * 0.055f);
  // The captured references name the images themselves, not locals of this function. The images
  // hang under star, so its skin can still colour them after the return.
  Dress(star, [&edge, &face](const Mood& mood) {
    edge.color = mood.abyss;
    face.color = Mix(mood.light, Color::White(), 0.42f);
  });
  const Vec2 room = place.size * 0.46f;
  return Label(star, Place::Center({0, place.size.y * -0.035f}, room), "",
               Type::Row.Sized(place.size.x * 0.35f).Toned(Tone::Abyss));
}

// ---------------------------------------------------------------- short notes

void Hug::OnLateUpdate() {
  const Vec2 size = node().Size();
  // At a height of 60 and a padding of 18, a text of 20 would need 56 and gets 60, which keeps the
  // ends round; a text of 50 gets 86.
  const float width = std::max(size.y, text->PreferredSize().x + 2 * padding);
  // As this runs again and again, the size is only set when it really differs.
  if (width != size.x) node().SetSize({width, size.y});
}

namespace {

// The node must have its height already, since Hug takes that as the least width.
Text& Note(Node& node, const Lettering& type, std::string_view text, float padding) {
  auto& hug = node.Add<Hug>();
  hug.padding = padding;
  hug.text = Label(node, {}, text, type);
  hug.text->node().SetPlace(Stretch{});
  // Called once by hand, so the width is right from the start and not only after the first late
  // update. It needs the padding and the text set above.
  hug.OnLateUpdate();
  return *hug.text;
}

}  // namespace

Text& Badge(Node& parent, const Place& place, std::string_view text) {
  Node& badge = parent.AddChild("Badge", place);
  Panel& body = badge.Add<Panel>(Panel::kPill);
  // Only the rim follows the mood; the warm fill, 5 units further in, stays the same in all of
  // them.
  Dress(badge, [&body](const Mood& mood) {
    body.layers = {{.fill = mood.abyss},
                   {.fill = {Color::Hex(0xFFA238), Color::Hex(0xFFC25A)}, .inset = Stretch::All(5)}};
  });
  return Note(badge, Type::Row.Sized(place.size.y * 0.66f).Toned(Tone::WarmInk), text, place.size.y * 0.3f);
}

Text& Pill(Node& parent, const Place& place, std::string_view text) {
  Node& pill = Piece(parent, place, "Pill", Panel::kPill, Bodies::WarmPill);
  return Note(pill, Type::Row.Sized(place.size.y * 0.8f).Toned(Tone::WarmInk), text, place.size.y * 0.36f);
}

Text& BonusLabel(Node& parent, const Place& place, std::string_view text) {
  Node& label = Piece(parent, place, "Bonus", Panel::kPill, Bodies::WarmRim);
  return Note(label, Type::Row.Sized(place.size.y * 0.64f).Toned(Tone::Warm), text, place.size.y * 0.3f);
}

Text& Countdown(Node& parent, const Place& place) {
  Node& well = Piece(parent, place, "Countdown", Panel::kPill, Bodies::Well);
  const float height = place.size.y, icon = height * 0.67f;
  // At 300 x 60 the clock covers 13 to 53, and the digits get 300 - 81 = 219 units, from 63 to
  // 282.
  Picture(well, Place::Left({height * 0.22f, 0}, {icon, icon}), "art/i-clock", Tone::Light);
  return Label(well, Place::Right({height * -0.3f, 0}, {place.size.x - height * 1.35f, height}), "",
               Type::Row.Sized(height * 0.61f));
}

ToastParts Toast(Node& parent, const Place& place, std::string_view icon, std::string_view text) {
  Node& toast = Piece(parent, place, "Toast", 60, Bodies::Toast);
  const float height = place.size.y;
  // Its middle is 0.6 of the height from the left edge, as is that of the sign (0.33 + 0.54 / 2),
  // so the light sits right behind it.
  Glow(toast, Place::Left({0, 0}, {height * 1.2f, height * 1.2f}), Warm::Deep.WithAlpha(0.9f));
  Image& sign =
      Picture(toast, Place::Left({height * 0.33f, 0}, {height * 0.54f, height * 0.54f}), icon, Tone::Warm);
  const float from = height * 1.14f;
  Text& words = Label(toast, Place::Left({from, 0}, {place.size.x - from - 48, height}), text,
                      Type::Row.Sized(50).Left());
  return {toast, words, sign};
}

SpeechParts Speech(Node& parent, const Place& place, std::string_view text) {
  Node& box = Piece(parent, place, "Speech", 36, Bodies::Speech);
  Node& tail = box.AddChild("Tail", {.anchor = {0.5f, 0}, .at = {0, 4}, .size = {46, 46}});
  // A square turned by 45 degrees stands on its corner, and that corner is the tip.
  tail.SetRotation(45);
  Panel& tip = tail.Add<Panel>(8);
  Dress(tail, [&tip](const Mood& mood) { tip.color = Mix(mood.light, Color::White(), 0.74f); });
  // Added after the tail, so that the words are drawn over it.
  Text& words = Label(box, {}, text, Type::Row.Sized(44).Toned(Tone::Deep));
  words.node().SetPlace(Stretch{.left = 32, .bottom = 8, .right = 32, .top = 8});
  words.style.wrap = true;
  return {box, words, tail};
}

// ---------------------------------------------------------------- light

Panel& Glow(Node& parent, const Place& place, Color color) {
  Panel& glow = parent.AddChild("Glow", place)
                    .Add<Panel>(0, Panel::Layers{{.kind = Panel::Glow, .fill = color, .additive = true}});
  // Light must not catch touches meant for what lies under or around it.
  glow.touchable = false;
  return glow;
}

Halos& AddHalos(Node& parent, const Place& place, const std::vector<float>& widths) {
  Node& node = parent.AddChild("Halos", place);
  constexpr float kStrength[] = {0.7f, 0.5f, 0.34f, 0.22f, 0.12f};
  for (size_t i = 0; i < widths.size(); ++i) {
    Image& halo = node.AddChild("Halo", Place::Center({}, {widths[i], widths[i]})).Add<Image>("art/halo");
    // From the sixth halo on, the last strength of 0.12 is kept, so the list of widths may be
    // longer than the table.
    halo.color = Warm::Deep.WithAlpha(kStrength[std::min(i, std::size(kStrength) - 1)]);
    halo.additive = true;
    halo.touchable = false;
  }
  return node.Add<Halos>();
}

void Halos::Play() {
  // Each halo starts 90 ms after the one before it. With the four default widths the last starts
  // at 270 ms and is done at 590 ms.
  Seconds delay = 0s;
  for (Node* halo : node().children()) {
    Image& light = *halo->Get<Image>();
    const float strength = light.color.a;
    CompleteTweens(light);
    Tween::Scale(*halo, 1, Pace::Sheet, Ease::OutCubic).From(0.7f).Delay(delay);
    Tween::Fade(light, strength, Pace::Sheet).From(0).Delay(delay);
    delay += Pace::Between;
  }
}

namespace {

struct Turning : Component {
  // The angle comes from the clock, so all spinners turn in step. It wraps after 6 seconds at 1800
  // degrees, which is five whole turns, so no jump shows.
  void OnUpdate() override { node().SetRotation(-300 * std::fmod(Clock::Get().UnscaledTime(), 6.0f)); }
};

}  // namespace

Node& Spinner(Node& parent, const Place& place) {
  Node& spinner = parent.AddChild("Spinner", place);
  // With half the line's width on top, the ring reaches 0.42 + 0.055 = 0.475 of the size and stays
  // inside its place.
  const float radius = place.size.x * 0.42f;
  std::vector<Vec2> arc;
  for (int i = 0; i <= 40; ++i) {
    // From 0 to 288 degrees in 40 steps. With sine as x and cosine as y, the arc starts at the top
    // and runs clockwise, the way Turning turns, so its bright end leads.
    const float angle = static_cast<float>(i) / 40 * 1.6f * kPi;
    arc.push_back(Vec2{std::sin(angle), std::cos(angle)} * radius);
  }
  Line& line = spinner.Add<Line>(place.size.x * 0.11f, arc);
  Dress(spinner, [&line](const Mood& mood) { line.from = mood.light.WithAlpha(0), line.to = mood.light; });
  // The last point is the bright end of the line. As a child of the spinner, the glow turns along
  // with it.
  Glow(spinner, Place::Center(arc.back(), place.size * 0.5f), Color::White().WithAlpha(0.6f));
  spinner.Add<Turning>();
  return spinner;
}

}  // namespace gems
