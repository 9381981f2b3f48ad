/*
 * Makes the tweens for things that are drawn or scrolled. Most name a way to read a value and a
 * way to set it, and leave the rest to To. Typing is a play of its own, since its state is a text
 * and a number of letters: it lays the words out once to learn its length and then writes them at
 * every step.
 */
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/controls/ScrollView.h"
#include "platform/tween/Tween.h"

namespace gems {

TweenOf<Color> Tween::Tint(const Ref<Graphic>& graphic, Color to, Seconds time, Ease ease) {
  // Changes the whole colour, alpha included, so it competes with a Fade of the same graphic.
  return To(graphic, &Graphic::color, to, time, ease);
}
TweenOf<float> Tween::Fade(const Ref<Graphic>& graphic, float alpha, Seconds time, Ease ease) {
  // Alpha lies inside the colour, where no single member pointer reaches, hence the two functions.
  // Red, green and blue stay as they are.
  return To(
      graphic, [](Graphic& g) { return g.color.a; }, [](Graphic& g, float a) { g.color.a = a; }, alpha, time,
      ease);
}
TweenOf<float> Tween::Fade(const Ref<CanvasGroup>& group, float alpha, Seconds time, Ease ease) {
  return To(group, &CanvasGroup::alpha, alpha, time, ease);
}
TweenOf<Vec2> Tween::Offset(const Ref<Image>& image, Vec2 to, Seconds time, Ease ease) {
  return To(image, &Image::offset, to, time, ease);
}
TweenOf<float> Tween::FontSize(const Ref<Text>& text, float to, Seconds time, Ease ease) {
  return To(
      text, [](Text& t) { return t.style.size; }, [](Text& t, float size) { t.style.size = size; }, to, time,
      ease);
}

namespace {

// The plain reference to the text holds because the text is also the owner: once it is gone,
// IsOver keeps MoveTo and PutBack from calling the hooks.
class Typing final : public detail::Play {
 public:
  Typing(Text& text, std::string words, Seconds perLetter)
      : detail::Play(&text, 0s), _text(text), _words(std::move(words)) {
    TextLayout layout;
    layout.Set(_words, text.style, {});
    _letters = layout.characterCount();
    // 10 letters at 0.05 s each take 0.5 s. The base was given 0 because the count is known only
    // after the layout.
    length = ExactSeconds(perLetter * static_cast<float>(_letters));
  }

 private:
  void TakeStart() override { _before = _text.text(); }
  void Restore() override { Write(_before, -1); }
  void Show(double at, bool) override {
    const float share = ease(Share(at));
    // Rounds down: a share of 0.55 of 10 letters shows 5. From a share of 1 on, -1 lifts the
    // limit; empty words have no length and get there at once.
    Write(_words, share >= 1 ? -1 : static_cast<int>(share * static_cast<float>(_letters)));
  }
  void Write(const std::string& words, int letters) {
    _text.SetText(words);
    _text.paint.firstCharacters = letters;
  }

  Text& _text;
  std::string _words, _before;
  int _letters = 0;
};

}  // namespace

Tween Tween::Type(const Ref<Text>& text, std::string words, Seconds perLetter) {
  return Tween(std::make_unique<Typing>(*text, std::move(words), perLetter));
}

TweenOf<float> Tween::ScrollX(const Ref<ScrollView>& view, float to, Seconds time, Ease ease) {
  // Reads one axis and sets only that one, so ScrollX and ScrollY can run side by side.
  return To(
      view, [](ScrollView& v) { return v.NormalizedPosition().x; }, &ScrollView::SetNormalizedX, to, time,
      ease);
}
TweenOf<float> Tween::ScrollY(const Ref<ScrollView>& view, float to, Seconds time, Ease ease) {
  return To(
      view, [](ScrollView& v) { return v.NormalizedPosition().y; }, &ScrollView::SetNormalizedY, to, time,
      ease);
}

}  // namespace gems
