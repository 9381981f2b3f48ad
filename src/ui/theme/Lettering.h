#pragma once

#include <cstdint>
#include <string_view>

#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "ui/theme/Room.h"

namespace gems {

enum class Tone : uint8_t {
  Ink,
  Dim,
  Light,  // the mood's own light
  Abyss,  // on what shines in the mood
  Deep,   // on white
  Warm,
  WarmInk,  // on amber
  Value,    // from white to amber: what has been won
  Lost,
};

// A kind of writing. `Type::Row.Left().Toned(Tone::Dim)` is like Type::Row but for that.
struct Lettering {
  float size = 48;
  Tone tone = Tone::Ink;
  float shadow = 0;   // how far below
  float outline = 0;  // 4 to 7 for what stands over moving things
  TextAlign align = TextAlign::Center;
  Font font = Font::ExtraBold;
  bool counts = false;  // its digits are equally wide, so that it doesn't tremble

  constexpr Lettering Sized(float newSize) const { return With(&Lettering::size, newSize); }
  constexpr Lettering Toned(Tone newTone) const { return With(&Lettering::tone, newTone); }
  constexpr Lettering Outlined(float width) const { return With(&Lettering::outline, width); }
  constexpr Lettering Left() const { return With(&Lettering::align, TextAlign::Left); }
  constexpr Lettering Right() const { return With(&Lettering::align, TextAlign::Right); }

  TextStyle Style() const;
  TextPaint Paint(const Mood& mood) const;

 private:
  template <typename T>
  constexpr Lettering With(T Lettering::*field, T value) const {
    Lettering changed = *this;
    changed.*field = value;
    return changed;
  }
};

namespace Type {

inline constexpr Lettering Counter{.size = 310, .tone = Tone::Value, .shadow = 8, .counts = true};
inline constexpr Lettering Win{.size = 196, .tone = Tone::Value, .shadow = 8};
inline constexpr Lettering Pack{.size = 74, .shadow = 3};
inline constexpr Lettering ScreenTitle{.size = 84, .shadow = 4};
inline constexpr Lettering CardTitle{.size = 64, .shadow = 3};
inline constexpr Lettering Bet{.size = 66, .shadow = 3};
inline constexpr Lettering Balance{.size = 56, .shadow = 3};
inline constexpr Lettering Value{.size = 50};
inline constexpr Lettering Row{.size = 48};
inline constexpr Lettering Body{.size = 44, .tone = Tone::Dim, .font = Font::Bold};
inline constexpr Lettering Label{.size = 32, .tone = Tone::Dim, .font = Font::Bold};

}  // namespace Type

// Text that shrinks until it fits its place, whatever the amount or the language.
Text& Label(Node& parent, const Place& place, std::string_view text = {}, const Lettering& type = Type::Row);

// A picture in its own colours; the white ones take the tone. By its resource path.
Image& Picture(Node& parent, const Place& place, std::string_view path, Tone tone = Tone::Ink);
// Of one of these two.
void SetTone(Graphic& graphic, Tone tone);
// The gem, with as many facets as there is room for.
Image& Gem(Node& parent, const Place& place);

// An amount beside its gem; both are aligned as one, and shrink as one when there is little room.
// Tween::Count counts it up.
class AmountText : public Component {
 public:
  Ref<Text> text;  // may be set directly, too
  Ref<Node> gem;
  std::string before;  // such as a plus

  int64_t amount() const { return _amount; }
  void ShowAmount(int64_t amount);
  // The old one makes room for it, see ChangeText.
  void ChangeAmount(int64_t amount);

  void OnLateUpdate() override;
  void OnRectChanged() override { Arrange(); }

 private:
  std::string Written() const;
  void Arrange();

  int64_t _amount = 0;
  std::string _arranged;
};
AmountText& GemAmount(Node& parent, const Place& place, int64_t amount = 0,
                      const Lettering& type = Type::Bet);

// The old text leaves upwards and the new one follows it.
void ChangeText(Text& text, std::string_view to);

}  // namespace gems
