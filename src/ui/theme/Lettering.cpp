/*
 * Gives texts and pictures their colours by tone and mood, and sets an amount beside its gem.
 * Label and Picture put a ToneSkin on the node they make; it keeps the lettering and works out the
 * colours anew for each mood it wears. AmountText writes its number into a Label and then arranges
 * gem and text as one group. ChangeText swaps a text in motion, with a short-lived copy that shows
 * the old words.
 */
#include "ui/theme/Lettering.h"

#include "platform/canvas/Layout.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

constexpr float kSmallest = 16;

Color ColorOf(Tone tone, const Mood& mood) {
  switch (tone) {
    case Tone::Ink: return mood.ink;
    case Tone::Dim:
    case Tone::Lost: return mood.dim;
    case Tone::Light: return mood.light;
    case Tone::Abyss: return mood.abyss;
    case Tone::Deep: return mood.deep;
    case Tone::Warm: return Warm::Light;
    case Tone::WarmInk: return Warm::Ink;
    // Plain white is what a picture gets in this tone; for text, Paint replaces it with a run from
    // white to amber.
    case Tone::Value: return Color::White();
  }
  return mood.ink;
}

// Small pictures are drawn in white to take any colour, but for the gift.
bool IsWhite(std::string_view path) {
  // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole path is taken as
  // the name.
  const std::string_view name = path.substr(path.rfind('/') + 1);
  return name.starts_with("i-") && name != "i-gift";
}

// Colours one text or picture.
class ToneSkin : public Skin {
 public:
  explicit ToneSkin(const Lettering& type) : _type(type) {}

  // The tone is stored before the mood is worn, so that later moods keep it too.
  void SetTone(Tone tone) {
    _type.tone = tone;
    Wear(MoodOf(node()));
  }
  void Wear(const Mood& mood) override {
    if (auto* text = Get<Text>()) {
      text->paint = _type.Paint(mood);
    } else if (auto* image = Get<Image>(); image && IsWhite(image->Shown().path())) {
      // Pictures that aren't white are left as they are, so a colour that a caller has set on them
      // stays.
      image->color = ColorOf(_type.tone, mood);
    }
  }

 private:
  Lettering _type;
};

}  // namespace

TextStyle Lettering::Style() const {
  // The lower limit is never above the size itself: a size of 12 may shrink to 12, one of 48 to
  // 16. Digits of equal width stand loosely, so they are drawn together by 4% of the size, 12.4
  // for a size of 310.
  return {.font = font,
          .size = size,
          .minSize = std::min(size, kSmallest),
          .align = align,
          .evenDigits = counts,
          .letterSpacing = counts ? size * -0.04f : 0};
}

TextPaint Lettering::Paint(const Mood& mood) const {
  TextPaint paint{.color = ColorOf(tone, mood), .outline = outline, .outlineColor = mood.abyss};
  if (tone == Tone::Value) paint.color = Corners::TopToBottom(Color::White(), Color::Hex(0xFFC25A));
  if (tone == Tone::Lost) paint.color = Corners::TopToBottom(mood.dim, Mix(mood.dim, mood.raised, 0.35f));
  // This tone has a pale shadow of its own, whatever the lettering's shadow says, so it has to be
  // asked for before the general case.
  if (tone == Tone::WarmInk) {
    paint.shadow = {0, -3};
    paint.shadowColor = Color::Hex(0xFFF0C8, 0.8f);
  } else if (shadow > 0) {
    paint.shadow = {0, -shadow};
    paint.shadowColor = mood.abyss.WithAlpha(tone == Tone::Value ? 0.9f : 0.5f);
  }
  return paint;
}

Text& Label(Node& parent, const Place& place, std::string_view text, const Lettering& type) {
  Node& node = parent.AddChild(text.empty() ? "Label" : std::string(text), Centered(place));
  Text& label = node.Add<Text>(std::string(text), type.Style());
  label.touchable = false;
  node.Add<ToneSkin>(type).Wear(MoodOf(node));
  return label;
}

Image& Picture(Node& parent, const Place& place, std::string_view path, Tone tone) {
  Node& node = parent.AddChild(std::string(path), Centered(place));
  Image& image = node.Add<Image>(path);
  image.preserveAspect = true;
  image.touchable = false;
  node.Add<ToneSkin>(Lettering{.tone = tone}).Wear(MoodOf(node));
  return image;
}

// For graphics from Label or Picture, since those carry the ToneSkin that is needed here.
void SetTone(Graphic& graphic, Tone tone) { Ref<ToneSkin>(graphic.Get<ToneSkin>())->SetTone(tone); }

// The limits belong to the smaller picture: 60 still takes gem-s and 150 still gem-m.
Image& Gem(Node& parent, const Place& place) {
  const float width = place.size.x;
  return Picture(parent, place, width <= 60 ? "art/gem-s" : width <= 150 ? "art/gem-m" : "art/gem-l");
}

// ---------------------------------------------------------------- amounts

AmountText& GemAmount(Node& parent, const Place& place, int64_t amount, const Lettering& type) {
  Node& node = parent.AddChild("Amount", Centered(place));
  auto& shown = node.Add<AmountText>();
  shown.gem = Gem(node, Place::Left({}, {type.size * 0.95f, type.size * 0.95f})).node();
  shown.text = Label(node, Place::Left({}, place.size), "", type);
  // Comes last, because it writes to the text and measures the gem, so both must be set.
  shown.ShowAmount(amount);
  return shown;
}

std::string AmountText::Written() const { return before + FormatNumber(_amount, "#,0", kAmountStyle); }

void AmountText::ShowAmount(int64_t amount) {
  _amount = amount;
  text->SetText(Written());
  Arrange();
}

void AmountText::ChangeAmount(int64_t amount) {
  _amount = amount;
  ChangeText(*text, Written());
}

void AmountText::OnLateUpdate() {
  // Catches what ShowAmount doesn't arrange itself: the new text of ChangeAmount, and text that
  // was set directly.
  if (text->text() != _arranged) Arrange();
}

void AmountText::Arrange() {
  _arranged = text->text();
  const Vec2 room = node().Size();
  const float picture = gem->Width(), gap = picture * 0.15f, words = text->PreferredSize().x;
  const float whole = picture + gap + words;
  // With 300 of room, a gem of 60, a gap of 9 and words of 331, the whole is 400 and fits is 0.75.
  // The gem is scaled to 45, while the text gets a narrower box and shrinks its own letters.
  const float fits = std::min(1.0f, room.x / whole);

  const TextAlign align = text->style.align;
  const float free = room.x - whole * fits;
  const float start = align == TextAlign::Left ? 0 : align == TextAlign::Center ? free / 2 : free;
  gem->SetScale(fits);
  gem->SetAnchoredX(start + picture * fits / 2);
  text->node().SetAnchoredX(start + (picture + gap + words / 2) * fits);
  text->node().SetSize({words * fits + 1, room.y});
  // The width before shrinking. If the shrunken one were reported, a layout could keep the group
  // small when there is room again.
  node().GetOrAdd<LayoutElement>().preferred.x = whole;
}

void ChangeText(Text& text, std::string_view to) {
  if (text.text() == to) return;
  Node& node = text.node();
  // The place of rest is read from the node, so a running move must end first, or quick changes
  // would shift the text little by little.
  CompleteTweens(node);
  constexpr float kWay = 12;
  const float rest = node.anchoredPosition().y;

  // The copy takes over place, style and paint while the text still has its old words, so this
  // must come before SetText. It stays out of the layout, so its neighbours don't move, and
  // destroys itself once it has faded.
  Node& leaving = node.parent()->AddChild(node.name);
  leaving.SetAnchors(node.anchorMin(), node.anchorMax());
  leaving.SetPivot(node.pivot());
  leaving.SetAnchoredPosition(node.anchoredPosition());
  leaving.SetSizeDelta(node.sizeDelta());
  leaving.Add<LayoutElement>().ignored = true;
  Text& old = leaving.Add<Text>(text.text(), text.style, text.paint);
  Tween::MoveY(leaving, rest + kWay, Pace::Swap, Ease::OutCubic).Unscaled();
  Tween::Fade(old, 0, Pace::Swap).Unscaled().OnComplete({leaving, &Node::Destroy});

  text.SetText(to);
  Tween::MoveY(node, rest, Pace::Swap, Ease::OutCubic).From(rest - kWay).Unscaled();
  Tween::Fade(text, 1, Pace::Swap).From(0).Unscaled();
}

}  // namespace gems
