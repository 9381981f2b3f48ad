/*
 * Builds small signs that carry words: badges, pills, bonus labels, toasts and speech bubbles. The
 * first three share AddNote and differ in body, tone and proportions; a Hug on the note then fits
 * its width to the text in each late update. Toast and Speech keep the size of their place and fit
 * the words into it.
 */
#include "ui/theme/Notes.h"

#include "ui/theme/Bodies.h"
#include "ui/theme/Glow.h"

namespace gems {
namespace {

// Keeps its node as wide as the text on it.
class Hug : public Component {
 public:
  // Fits the node at once, so it has the right width before the first late update.
  Hug(Text& text, float padding) : _text(text), _padding(padding) { OnLateUpdate(); }

  void OnLateUpdate() override {
    const Vec2 size = node().Size();
    // At least as wide as it is high, so a single digit stands in a circle. With a height of 40
    // and a padding of 12, a text of 10 gives 40 and one of 50 gives 74.
    const float width = std::max(size.y, _text->PreferredSize().x + 2 * _padding);
    if (width != size.x) node().SetSize({width, size.y});
  }

 private:
  Ref<Text> _text;
  float _padding;
};

// It grows away from where it is held.
Text& AddNote(Node& parent, const Place& place, std::string_view text, const Lettering& type, float padding,
              Panel::Layers (*body)(const Mood&)) {
  Node& note = parent.AddChild("Note", place);
  Dress(note, Panel::kPill, body);
  Text& label = Label(note, {}, text, type);
  // The label fills the note, whatever width Hug gives it. Of the size in place, the height is
  // what lasts.
  label.node().SetPlace(Stretch{});
  note.Add<Hug>(label, padding);
  return label;
}

}  // namespace

Text& Badge(Node& parent, const Place& place, std::string_view text) {
  const float height = place.size.y;
  return AddNote(parent, place, text, Type::Row.Sized(height * 0.66f).Toned(Tone::WarmInk), height * 0.3f,
                 Bodies::Badge);
}

Text& Pill(Node& parent, const Place& place, std::string_view text) {
  const float height = place.size.y;
  return AddNote(parent, place, text, Type::Row.Sized(height * 0.8f).Toned(Tone::WarmInk), height * 0.36f,
                 Bodies::WarmPill);
}

Text& BonusLabel(Node& parent, const Place& place, std::string_view text) {
  const float height = place.size.y;
  return AddNote(parent, place, text, Type::Row.Sized(height * 0.64f).Toned(Tone::Warm), height * 0.25f,
                 Bodies::WarmRim);
}

ToastParts Toast(Node& parent, const Place& place, std::string_view icon, std::string_view text) {
  Node& toast = AddBody(parent, "Toast", place, 60, Bodies::Toast);
  // At a height of 150, the sign reaches from 49.5 to 130.5 and the words begin at 171, ending 48
  // before the right edge.
  const float height = place.size.y, picture = height * 0.54f, words = height * 1.14f;
  Glow(toast, Place::Left({}, {height * 1.2f, height * 1.2f}), Warm::Deep.WithAlpha(0.9f));
  Image& sign = Picture(toast, Place::Left({height * 0.33f, 0}, {picture, picture}), icon, Tone::Warm);
  Text& label = Label(toast, Place::Left({words, 0}, {place.size.x - words - 48, height}), text,
                      Type::Row.Sized(50).Left());
  return {toast, label, sign};
}

SpeechParts Speech(Node& parent, const Place& place, std::string_view text) {
  // The tail lies over the shadow and under the body, which hides its root.
  Node& box = AddBody(parent, "Speech", place, 36,
                      [](const Mood& mood) { return Panel::Layers{Bodies::Shadow(mood, 14, 34, 0.85f)}; });
  Node& tail =
      box.AddChild("Tail", {.anchor = {0.5f, 0}, .at = {0, 3}, .size = {40, 30}, .pivot = {0.5f, 0}});
  // Turned about the middle of its lower edge, which lies 3 above that of the box, the tail hangs
  // down. Those 3 are what the body covers.
  tail.SetRotation(180);
  // The picture is larger than the tail's own box, 88 by 72 instead of 40 by 30. The extra 42 at
  // the bottom point upwards after the turn and so lie behind the body.
  Node& tip = tail.AddChild("Tip", Stretch{.left = -24, .bottom = -42, .right = -24});
  Image& picture = tip.Add<Image>("art/tail");
  Dress(tip, [&picture](const Mood& mood) { picture.color = Mix(mood.light, Color::White(), 0.74f); });

  Node& body = box.AddChild("Body", Stretch{});
  Dress(body, 36, Bodies::Speech);
  Text& words = Label(body, {}, text, Type::Row.Sized(44).Toned(Tone::Deep));
  words.node().SetPlace(Stretch{.left = 32, .bottom = 8, .right = 32, .top = 8});
  words.style.wrap = true;
  return {box, words, tail};
}

}  // namespace gems
