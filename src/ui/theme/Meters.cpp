/*
 * Builds the wells that show a number or a share: balances, progress bars, the level and a
 * countdown. Each starts as a pill-shaped body, on which gem, icon, bar and labels are placed by
 * the size of the place. The functions return references to the parts that callers fill in later,
 * while a Meter keeps its share and sets the width of its bar from it.
 */
#include "ui/theme/Meters.h"

#include "ui/theme/Bodies.h"
#include "ui/theme/Glow.h"

namespace gems {

// ---------------------------------------------------------------- balance

namespace {

BalanceParts MakeBalance(Node& parent, const Place& place, float free) {
  Node& node = AddBody(parent, "Balance", place, Panel::kPill, Bodies::Well);
  const float height = place.size.y, gem = height * 0.92f;
  node.Add<GemHome>().gem = Gem(node, Place::Left({2, 0}, {gem, gem})).node();
  // The words start where the square for the gem ends and stop short of the right end by free. In
  // a place of 400 by 100 with 28 free, they get 272. StoreBalance keeps 112 free, as its button
  // takes 96 and stands 6 from the end.
  const Vec2 room{place.size.x - height - free, height};
  return {node, Label(node, Place::Left({height, 0}, room), "0", Type::Balance.Left())};
}

}  // namespace

BalanceParts Balance(Node& parent, const Place& place) { return MakeBalance(parent, place, 28); }

StoreBalanceParts StoreBalance(Node& parent, const Place& place) {
  const auto balance = MakeBalance(parent, place, 112);
  const Place plus = Place::Right({-6, 2}, {96, place.size.y - 16});
  return {balance.node, balance.amount, Plain(balance.node, plus, {.icon = "art/i-plus"})};
}

Tween Bump(Node& node) {
  // The peak is reckoned from the present scale, so a bump still running is completed first;
  // otherwise each quick repeat would start from a swollen node.
  CompleteTweens(node);
  return Tween::Scale(node, node.scale() * 1.06f, Pace::Release, Ease::OutFlash).Unscaled();
}

// ---------------------------------------------------------------- progress

Meter& Progress(Node& parent, const Place& place) {
  Node& well = AddBody(parent, "Progress", place, Panel::kPill, Bodies::Well);
  Node& fill = well.AddChild("Bar", Stretch::All(7)).AddChild("Fill");
  // Held at the left end and as high as the bar, so that Show sets nothing but the width. The glow
  // hangs on the right end and so travels with the head.
  fill.SetPivot({0, 0.5f});
  fill.SetAnchors({0, 0}, {0, 1});
  Dress(fill, Panel::kPill, Bodies::Bar);
  Glow(fill, {.anchor = {1, 0.5f}, .at = {-20, 0}, .size = {80, 56}}, Color::White().WithAlpha(0.4f));

  auto& meter = well.Add<Meter>();
  // Each label ends at the middle of the well, so the two can't run into each other.
  const Vec2 room{place.size.x / 2 - 28, place.size.y};
  const Lettering type = Type::Row.Sized(36).Outlined(4);
  meter.fill = fill;
  meter.left = Label(well, Place::Left({28, 0}, room), "", type.Left());
  meter.right = Label(well, Place::Right({-28, 0}, room), "", type.Right());
  meter.Show(0);
  return meter;
}

void Meter::Show(float share) {
  _share = Clamp01(share);
  const Vec2 bar = fill->parent()->Size();
  // An empty bar is hidden, because its width would still be its height. In a bar of 586 by 46, a
  // share of 0.5 gives 316.
  fill->SetActive(_share > 0);
  fill->SetSizeDelta({Lerp(bar.y, bar.x, _share), 0});  // never narrower than its round ends
}

Tween Meter::MoveTo(float share, Seconds time) {
  // The goal is clamped beforehand: with a goal of 1.2, the bar would be full before the time is
  // up and then stand still.
  return Tween::To(*this, &Meter::share, &Meter::Show, Clamp01(share), time, Ease::OutCubic);
}

LevelParts LevelBar(Node& parent, const Place& place) {
  Meter& meter = Progress(parent, place);
  const float side = place.size.y * 2.05f;
  Node& star = meter.node().AddChild("Star", Place::Center({place.size.x / -2, 3}, {side, side}));
  // Bare images without a ToneSkin, so the Dress below is alone in colouring them. The face is a
  // little smaller than the edge, which is left showing as a dark rim.
  const auto layer = [&](float inset) -> Image& {
    Image& image = star.AddChild("Layer", Stretch::All(inset)).Add<Image>("art/i-star");
    image.touchable = false;
    return image;
  };
  Image &edge = layer(0), &face = layer(side * 0.055f);
  Dress(star, [&edge, &face](const Mood& mood) {
    edge.color = mood.abyss;
    face.color = Mix(mood.light, Color::White(), 0.42f);
  });
  const Place middle = Place::Center({0, side * -0.035f}, {side * 0.46f, side * 0.46f});
  return {Label(star, middle, "", Type::Row.Sized(side * 0.35f).Toned(Tone::Abyss)), meter, star};
}

Text& Countdown(Node& parent, const Place& place) {
  Node& well = AddBody(parent, "Countdown", place, Panel::kPill, Bodies::Well);
  // At a height of 100, the clock reaches from 22 to 89 and the text from 105 to 30 before the
  // right end.
  const float height = place.size.y, clock = height * 0.67f;
  Picture(well, Place::Left({height * 0.22f, 0}, {clock, clock}), "art/i-clock", Tone::Light);
  return Label(well, Place::Right({height * -0.3f, 0}, {place.size.x - height * 1.35f, height}), "",
               Type::Row.Sized(height * 0.61f));
}

}  // namespace gems
