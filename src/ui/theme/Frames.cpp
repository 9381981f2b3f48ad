/*
 * Builds what screens are framed with: a backdrop with its light, sheets, popups over a dimmed
 * shade, and lists that fade at their ends. Most of it is nodes dressed with functions of the
 * mood, so colors follow without further calls. StageLight moves by alpha alone: OnUpdate sets the
 * cool panel's from _level, and Flare tweens the warm one's. A popup's card has a fixed width,
 * from which Header and Paragraph take theirs, and grows in height with its content.
 */
#include "ui/theme/Frames.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Glow.h"
#include "ui/widgets/FadedVerticalScrollView.h"

namespace gems {
namespace {

Panel::Layer Light(Color color, float alpha, Vec2 inset = {}) {
  return {.kind = Panel::Glow,
          .fill = color.WithAlpha(alpha),
          .inset = {inset.x, inset.y, inset.x, inset.y},
          .additive = true};
}

}  // namespace

// ---------------------------------------------------------------- the room behind a screen

StageLight& Backdrop(Node& screen, const Shining& from) {
  Node& room = screen.AddChild("Backdrop", Stretch::All(-kBeyond));
  // Puts the room behind whatever the screen already holds, so Backdrop can be called at any point
  // while building.
  room.SetAsFirstSibling();
  Dress(room, 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = {{mood.abyss, 0.12f},
                                   {Mix(mood.abyss, mood.deep, 0.42f), 0.44f},
                                   {Mix(mood.abyss, mood.deep, 0.25f), 0.64f},
                                   {mood.abyss, 0.88f}}}};
  });

  // Takes back the margin of the room, so that `from.at` is a share of the screen and not of the
  // larger room.
  Node& stage = room.AddChild("Stage", Stretch::All(kBeyond));
  const Place place{.anchor = from.at, .size = from.radius * 2};
  auto& light = stage.Add<StageLight>();
  // `from` is captured by value, because the function runs again for later moods, when the
  // caller's Shining may be gone. The inner glow is inset by 0.28 of the radius on each side: of a
  // width of 1640 it covers about 1181.
  light.cool = Dress(stage.AddChild("Light", place), 0, [from](const Mood& mood) {
    return Panel::Layers{Light(mood.deep, 0.95f), Light(mood.light, from.strength, from.radius * 0.28f)};
  });
  light.cool->touchable = false;
  light.warm = AddWarmth(stage, place);
  // Unseen until Flare raises it; Flare also ends at 0.
  light.warm->color.a = 0;
  return light;
}

void StageLight::OnUpdate() {
  // One full wave takes Pace::Breath. The alpha swings between 0.88 and 1, times _level.
  const float breath = std::sin(Clock::Get().UnscaledTime() / Pace::Breath.count() * 2 * kPi);
  cool->color.a = _level * (0.94f + 0.06f * breath);
}

// Tweens _level and not the panel's alpha, which OnUpdate would overwrite on its next run. The
// breathing goes on meanwhile, at 0.7 of its strength at the lowest point.
void StageLight::Sink() {
  Sequence sink;
  sink.Append(Tween::To(*this, &StageLight::_level, 0.7f, 150ms));
  sink.Append(Tween::To(*this, &StageLight::_level, 1, 500ms, Ease::InOutSine));
}

void StageLight::Flare() {
  Sequence flare;
  flare.Append(Tween::Fade(warm, 0.6f, 120ms));
  flare.Append(Tween::Fade(warm, 0, 600ms, Ease::InOutSine));
}

// ---------------------------------------------------------------- full screens

Text& ScreenTitle(Node& screen, std::string_view title) {
  return Label(screen, Place::TopLeft({176, -44}, {620, 100}), title, Type::ScreenTitle.Left());
}

namespace {

Node& MakeSheet(Node& screen, float height, Panel::Layers (*body)(const Mood&)) {
  Node& sheet = screen.AddChild("Sheet");
  // Pivot and anchors lie on the screen's lower edge, so the height counts upward from there and
  // the width follows the screen.
  sheet.SetPivot({0.5f, 0});
  sheet.SetAnchors({0, 0}, {1, 0});
  sheet.SetSizeDelta({0, height});
  Dress(sheet, 60, body);
  return sheet;
}

}  // namespace

Node& Sheet(Node& screen, float height) { return MakeSheet(screen, height, Bodies::Sheet); }
Node& RewardSheet(Node& screen, float height) { return MakeSheet(screen, height, Bodies::RewardSheet); }

// ---------------------------------------------------------------- popups

void PopupBackdrop(Node& screen, float dim, std::string_view layer) {
  screen.Add<Canvas>(layer);
  // The screen may have a CanvasGroup already, which is then kept.
  screen.GetOrAdd<CanvasGroup>();
  Node& shade = screen.AddChild("Shade", Stretch::All(-kBeyond));
  auto& backdrop = screen.Add<PopupDim>();
  backdrop.dim = dim;
  backdrop.shade =
      Dress(shade, 0, [dim](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(dim)}}; });
}

Node& Popup(Node& screen, float width) {
  // Has to come first: the light and the card are added after the shade and so lie over it.
  PopupBackdrop(screen);
  AddBody(screen, "Light", Place::Center({0, 120}, {1720, 1800}), 0,
          [](const Mood& mood) { return Panel::Layers{Light(mood.deep, 0.55f)}; });

  // The height of 0 is only a start, since ContentSize sets it from the column. The width must be
  // real from the beginning, as Header and Paragraph read it when they are called.
  Node& card = AddBody(screen, "Card", Place::Center({}, {width, 0}), 64, Bodies::Popup);
  card.Add<ColumnLayout>(Flow{.spacing = 36, .padding = {56, 60, 56, 36}});
  card.Add<ContentSize>(Fits::Height);
  return card;
}

Text& Header(Node& card, std::string_view title, const Lettering& type) {
  const bool left = type.align == TextAlign::Left;
  // 112 is the card's padding of 56 on both sides, so a card 920 wide has lines of 808. A title on
  // the left gives up another 100 for the button in the corner; a centered one gets 24 of free
  // height above it instead.
  const Vec2 line{card.Width() - 112, 64};
  Node& header = card.AddChild("Header", {.size = {line.x, left ? line.y : line.y + 24}});
  return Label(header, left ? Place::Left({}, line - Vec2{100, 0}) : Place::Bottom({}, line), title, type);
}

Text& Paragraph(Node& card, std::string_view text, const Lettering& type) {
  Text& paragraph = Label(card, {.size = {card.Width() - 112, 60}}, text, type);
  paragraph.style.wrap = true;
  paragraph.node().Add<ContentSize>(Fits::Height);
  return paragraph;
}

Node& SideBySide(Node& parent, const Place& place, float spacing) {
  Node& row = parent.AddChild("Row", place);
  row.Add<RowLayout>(Flow{.spacing = spacing, .widths = Sizes::Fit});
  return row;
}

// ---------------------------------------------------------------- lists

namespace {

// Across the upper (1) or lower (0) edge, darkest there.
Node& AddFade(Node& frame, float edge) {
  Node& fade = frame.AddChild("Fade");
  // The same number serves as pivot and anchor, so the strip of 120 reaches inward from either
  // edge.
  fade.SetPivot({0.5f, edge});
  fade.SetAnchors({0, edge}, {1, edge});
  fade.SetSizeDelta({0, 120});
  // The clear end is the same color at alpha 0, so only the opacity changes along the strip. It
  // isn't touchable, so that drags that start on it reach the list.
  Dress(fade, 0, [edge](const Mood& mood) {
    const Color dark = mood.abyss.WithAlpha(0.9f), clear = mood.abyss.WithAlpha(0);
    return Panel::Layers{{.fill = edge > 0 ? Gradient{dark, clear} : Gradient{clear, dark}}};
  }).touchable = false;
  return fade;
}

}  // namespace

ScrollParts ScrollFrame(Node& parent, const Stretch& place) {
  const BuildScope scope;
  Node& frame = parent.AddChild("List", place);
  Node& window = frame.AddChild("Window", Stretch{});
  window.Add<RectMask>();
  window.Add<TouchArea>();
  Node& content = window.AddChild("Content");
  // Held at the top with no height yet, so that the content grows downward as it is filled.
  content.SetPivot({0.5f, 1});
  content.SetAnchors({0, 1}, {1, 1});
  content.SetSizeDelta({});

  auto& view = window.Add<ScrollView>();
  view.content = content;
  auto& faded = frame.Add<FadedVerticalScrollView>();
  faded.scrollRect = view;
  // The fades belong to the frame and not to the window, so they stay put while the content
  // scrolls. Being added after the window, they lie over it.
  faded.fadeTop = AddFade(frame, 1);
  faded.fadeBottom = AddFade(frame, 0);
  return {view, content, *faded.fadeTop, *faded.fadeBottom};
}

}  // namespace gems
