/*
 * Turns a text with tags into glyphs, picture boxes, character boxes and lines with their
 * positions. Compose runs the steps in a fixed order: Read makes items, Shape gives them widths,
 * Shrink, Balance and Cut decide the lines, and Place writes the result into the layout. The steps
 * hand over their work through the composer's own vectors, where an index into the items ties
 * letters and lines together. One composer serves every call, so its vectors hold only the latest
 * text and calls must come one after another.
 */
#include "platform/draw/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <span>
#include <unordered_map>
#include <utility>

#include "platform/base/Color.h"
#include "platform/draw/Fonts.h"

namespace gems {
namespace {

constexpr uint32_t kDots = 0x2026;
constexpr float kPictureHeight = 0.9f;  // of the font size
constexpr float kPictureGap = 0.04f;
constexpr float kGapBeforeDigit = 0.14f;  // "Take (gem) 20" would read as one word

std::unordered_map<std::string, Sprite>& InlinePictures() {
  static std::unordered_map<std::string, Sprite> pictures;
  return pictures;
}

// Decodes one character of UTF-8 and moves `at` by at least one byte, so that the loop in Read
// comes to an end. Broken input gives U+FFFD. Beyond the end a byte reads as 0, which is no
// continuation, so a sequence that is cut short ends there as well.
uint32_t NextCharacter(std::string_view text, size_t& at) {
  const auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0u; };
  const uint32_t first = byte(at++);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  if (more == 0) return 0xFFFD;
  // Keeps the payload bits of the first byte: five, four or three of them for one, two or three
  // more bytes. E2 80 A6 starts with 2, becomes 0x80 and then 0x2026.
  uint32_t character = first & (0x3Fu >> more);
  for (int i = 0; i < more; ++i) {
    // The byte that doesn't belong here isn't consumed: C3 41 gives U+FFFD and then an A.
    if ((byte(at) & 0xC0) != 0x80) return 0xFFFD;
    character = character << 6 | (byte(at++) & 0x3F);
  }
  return character;
}

bool IsDigit(uint32_t c) { return c >= '0' && c <= '9'; }
bool IsSpace(uint32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
// Scripts without spaces may break anywhere.
bool IsIdeograph(uint32_t c) { return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00); }
// Joins, marks and punctuation go with the letters around them, so that a foreign name stays in one font.
bool GoesWithNeighbour(uint32_t c) {
  return (c < 'A' && !IsDigit(c)) || (c >= 0x300 && c < 0x370) || (c >= 0x200B && c < 0x2010) ||
         (c >= 0xFE00 && c < 0xFE10);
}
// These are dropped before they become items, so later indexes don't count them. Line ends and
// tabs stay, because Break needs them.
bool IsInvisible(uint32_t c) {
  return (c < ' ' && c != '\n' && c != '\t') || (c >= 0xFE00 && c < 0xFE10) || c == 0x200D || c == 0xFEFF;
}

// Red, green, blue, alpha from the highest byte to the lowest.
uint32_t Packed(Color color) {
  uint32_t packed = 0;
  for (float channel : {color.r, color.g, color.b, color.a}) {
    // Expects channels from 0 to 1; a larger one would spill into its neighbour's bits. Opaque red
    // becomes 0xFF0000FF.
    packed = packed << 8 | static_cast<uint32_t>(std::lround(channel * 255));
  }
  return packed;
}

}  // namespace

// Lays out one text. Everything is measured at the style's own size first; shrinking multiplies the result.
class TextComposer {
 public:
  void Compose(TextLayout& layout);
  float Width(std::string_view text, const TextStyle& style);

 private:
  // One character or one picture that was kept from the text. The size is in units of the style,
  // before any shrinking. The color is 0 outside every color tag. The advance is for size 1 while
  // a run is being shaped, and in units of the style afterwards.
  struct Item {
    uint32_t character;
    float size;
    uint32_t color;
    Fonts::Face face;
    bool rightToLeft = false;
    float advance = 0;
    Sprite picture = {};
  };
  // There needn't be one for each item: a ligature gives one glyph for several characters, and a
  // character may also consist of several glyphs.
  struct Letter {
    uint32_t glyph;
    int item;
    float x, y;  // from the left end of the item, at size 1
  };
  // Holds the items from `begin` up to, but without, `end`. The width leaves out spaces at the
  // end, the size is that of the largest item, and a cut line gets dots behind it.
  struct Line {
    int begin, end;
    float width = 0, size = 0;
    bool cut = false;
  };

  void Read(std::string_view text, const TextStyle& style);
  bool ReadTag(std::string_view tag, const TextStyle& style);
  void AddCharacter(uint32_t character, const TextStyle& style);
  void Shape(const TextStyle& style);
  void EvenOut(Item& item, int index);
  bool Break(const TextStyle& style, Vec2 room);
  void Finish(Line& line, const TextStyle& style);
  bool Cut(const TextStyle& style, Vec2 room);
  float Shrink(const TextStyle& style, Vec2 room);
  void Balance(const TextStyle& style, Vec2 room);
  float Height(const TextStyle& style) const;
  void Place(TextLayout& layout, float shrink);

  std::vector<Item> _items;
  std::vector<Letter> _letters;
  std::vector<Line> _lines;
  // Sizes and colors are stacks for nested tags. Their lowest entry belongs to the style and is
  // never popped, so back() is valid even after too many closing tags.
  std::vector<float> _sizes;
  std::vector<uint32_t> _colors;
  int _heavy = 0;
  std::vector<uint32_t> _run;
  std::vector<Fonts::Shaped> _shaped;
  // The left edge of each item; NAN for those that ended up on no line.
  std::vector<float> _left;
};

void TextComposer::Read(std::string_view text, const TextStyle& style) {
  _items.clear();
  // Starting afresh keeps a tag left open in one text from reaching into the next.
  _sizes.assign(1, style.size);
  _colors.assign(1, 0);
  _heavy = 0;
  for (size_t at = 0; at < text.size();) {
    if (style.tags && text[at] == '<') {
      const size_t end = text.find('>', at);
      // What is no known tag stays text: only its '<' is added, and reading goes on right behind
      // it. In "<3 <b>" the first '<' is drawn and the bold tag still works.
      if (end != std::string_view::npos && ReadTag(text.substr(at + 1, end - at - 1), style)) {
        at = end + 1;
        continue;
      }
    }
    AddCharacter(NextCharacter(text, at), style);
  }
}

void TextComposer::AddCharacter(uint32_t character, const TextStyle& style) {
  if (IsInvisible(character)) return;
  Fonts& fonts = Fonts::Get();
  const Font font = _heavy > 0 ? Font::ExtraBold : style.font;
  Fonts::Face face = static_cast<Fonts::Face>(font);
  if (character != '\n') {
    const bool follows = !_items.empty() && GoesWithNeighbour(character) && !_items.back().picture;
    const Fonts::Face neighbour = follows ? _items.back().face : face;
    // The neighbour's face is taken over only when its number is above 1 and it has this
    // character; otherwise FaceFor chooses one.
    face = neighbour > 1 && fonts.Has(neighbour, character) ? neighbour : fonts.FaceFor(font, character);
  }
  _items.push_back({character, _sizes.back(), _colors.back(), face});
}

// False when it is no tag but text.
bool TextComposer::ReadTag(std::string_view tag, const TextStyle& style) {
  const auto pop = [](auto& stack) {
    if (stack.size() > 1) stack.pop_back();
    return true;
  };
  if (tag == "/color") return pop(_colors);
  if (tag == "/size") return pop(_sizes);
  if (tag == "br") return AddCharacter('\n', style), true;
  // Counted, not switched, so that the inner one of two nested closing tags doesn't end the bold
  // text.
  if (tag == "b") return ++_heavy, true;
  if (tag == "/b") return _heavy = std::max(0, _heavy - 1), true;
  // Swallowed without effect, so that they don't show up as text.
  if (tag == "i" || tag == "/i" || tag == "u" || tag == "/u") return true;

  const size_t equals = tag.find('=');
  if (equals == std::string_view::npos) return false;
  const std::string_view name = tag.substr(0, equals);
  std::string_view value = tag.substr(equals + 1);
  if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
    value = value.substr(1, value.size() - 2);

  if (name == "color") {
    const auto color = Color::Parse(value);
    if (color) _colors.push_back(Packed(*color));
    return color.has_value();
  }
  if (name == "size") {
    // The sign may stand before or after the number.
    std::string digits;
    bool percent = false;
    char sign = 0;
    for (char c : value) {
      if (c == '%')
        percent = true;
      else if (c == '+' || c == '-')
        sign = c;
      else
        digits += c;
    }
    float number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // Refuses a value without digits or with anything left over, such as "12px"; the tag is then
    // drawn as text.
    if (error != std::errc() || end != digits.data() + digits.size()) return false;
    // Percentages and signs refer to the style's size, not to the enclosing tag. With a style of
    // size 40, "50%" gives 20, "+10" gives 50 and "-25%" gives 30.
    if (percent) number *= style.size / 100;
    if (sign) number = style.size + (sign == '-' ? -number : number);
    _sizes.push_back(std::max(number, 1.0f));
    return true;
  }
  if (name == "sprite name" || name == "sprite") {
    // A registered picture goes before a file of the same name.
    const auto known = InlinePictures().find(std::string(value));
    Item item{0xFFFC, _sizes.back(), _colors.back(), static_cast<Fonts::Face>(style.font)};
    item.picture =
        known != InlinePictures().end() ? known->second : Sprite::Load("art/" + std::string(value));
    // When there is no such picture the tag still disappears from the text, but leaves no item
    // behind.
    if (item.picture) _items.push_back(std::move(item));
    return true;
  }
  return false;
}

// Shapes neighbours of the same face and size together, since kerning and joined letters depend on
// what stands beside them. A change of color doesn't end a run, so a word that is partly colored
// keeps its spacing.
void TextComposer::Shape(const TextStyle& style) {
  _letters.clear();
  const int count = static_cast<int>(_items.size());
  for (int begin = 0, end; begin < count; begin = end) {
    Item& first = _items[size_t(begin)];
    end = begin + 1;
    if (first.character == '\n') continue;
    if (first.picture) {
      const Vec2 size = first.picture.size();
      const float gap = end < count && IsDigit(_items[size_t(end)].character) ? kGapBeforeDigit : kPictureGap;
      // At size 50 and without letter spacing a square picture takes 50 * (0.9 + 0.04) = 47, or 50
      // * (0.9 + 0.14) = 52 before a digit.
      first.advance = first.size * (kPictureHeight * size.x / size.y + gap) + style.letterSpacing;
      continue;
    }
    while (end < count && _items[size_t(end)].face == first.face && _items[size_t(end)].size == first.size &&
           _items[size_t(end)].character != '\n' && !_items[size_t(end)].picture)
      ++end;

    _run.clear();
    for (int i = begin; i < end; ++i) _run.push_back(_items[size_t(i)].character);
    const Fonts::Spacing spacing = style.evenDigits ? Fonts::Spacing::Even : Fonts::Spacing::Kerned;
    const bool rightToLeft = Fonts::Get().Shape(first.face, _run, spacing, _shaped);
    for (int i = begin; i < end; ++i) _items[size_t(i)].rightToLeft = rightToLeft;
    for (const Fonts::Shaped& shaped : _shaped) {
      Item& item = _items[size_t(begin) + shaped.character];
      // Uses the advance gathered so far, so a second glyph of the same character starts where the
      // first one ended. The addition has to come afterwards.
      _letters.push_back(
          {shaped.glyph, begin + static_cast<int>(shaped.character), item.advance + shaped.x, shaped.y});
      item.advance += shaped.advance;
    }
    for (int i = begin; i < end; ++i) {
      Item& item = _items[size_t(i)];
      // Must come before the scaling below, because EvenOut measures at size 1.
      if (style.evenDigits && IsDigit(item.character)) EvenOut(item, i);
      // Marks and the swallowed parts of a ligature have no advance and get no letter spacing
      // either.
      if (item.advance > 0) item.advance = item.advance * item.size + style.letterSpacing;
    }
  }
}

// Centres a digit in the width of the widest one.
void TextComposer::EvenOut(Item& item, int index) {
  // Measured once for each face and then kept for all later texts.
  static std::unordered_map<Fonts::Face, float> widest;
  float& width = widest[item.face];
  if (width == 0) {
    static constexpr uint32_t kDigits[] = {'0', '1', '2', '3', '4', '5', '6', '7', '8', '9'};
    std::vector<Fonts::Shaped> digits;
    Fonts::Get().Shape(item.face, kDigits, Fonts::Spacing::Even, digits);
    for (const Fonts::Shaped& digit : digits) width = std::max(width, digit.advance);
  }
  // The letters of the whole run are there already, so this walks back from the end past those of
  // later items. A digit of 0.5 moves by 0.05 when the widest has 0.6.
  for (auto letter = _letters.rbegin(); letter != _letters.rend() && letter->item >= index; ++letter)
    if (letter->item == index) letter->x += (width - item.advance) / 2;
  item.advance = width;
}

void TextComposer::Finish(Line& line, const TextStyle& style) {
  line.width = line.size = 0;
  float spaces = 0;
  for (int i = line.begin; i < line.end; ++i) {
    const Item& item = _items[size_t(i)];
    line.size = std::max(line.size, item.size);
    spaces += item.advance;
    // Spaces are held back until something visible follows: advances of 10, 4, 10 and 4 for "a b "
    // give 24, not 28.
    if (!IsSpace(item.character)) line.width += std::exchange(spaces, 0.0f);
  }
  // The last letter has spacing behind it that nobody sees.
  line.width = std::max(0.0f, line.width - style.letterSpacing);
  // An empty line still needs a height.
  if (line.size == 0) line.size = style.size;
}

// Fills the lines; false when a word had to be torn apart.
bool TextComposer::Break(const TextStyle& style, Vec2 room) {
  _lines.clear();
  const int count = static_cast<int>(_items.size());
  // The small extra keeps rounding errors from breaking a line that fits exactly.
  const float limit = style.wrap && room.x > 0 ? room.x + 0.01f : INFINITY;
  bool whole = true;
  int begin = 0, opportunity = -1;
  float width = 0;
  const auto close = [&](int end, int next) {
    Line line{begin, end};
    Finish(line, style);
    _lines.push_back(line);
    begin = next, opportunity = -1, width = 0;
  };
  for (int i = 0; i < count; ++i) {
    const Item& item = _items[size_t(i)];
    if (item.character == '\n') {
      close(i, i + 1);
      continue;
    }
    if (i > begin && IsIdeograph(item.character)) opportunity = i;
    width += item.advance;
    // Spaces may stick out, as Finish doesn't count them at the end. At least one item goes on
    // each wrapped line, however narrow the room, or this would never get on.
    if (width - style.letterSpacing > limit && !IsSpace(item.character) && i > begin) {
      const int end = opportunity > begin ? opportunity : i;
      whole = whole && opportunity > begin;
      close(end, end);
      // Goes back to the first item of the new line, whose width is counted from zero. With a
      // limit of 50 and advances of 10, "aaa bbb" overflows at its second b; the line ends behind
      // the space and reading resumes at the first b.
      i = end - 1;
      continue;
    }
    // Set only after the test above: a hyphen that doesn't fit itself can't be the last on its
    // line.
    if (IsSpace(item.character) || item.character == '-') opportunity = i + 1;
  }
  // Even an empty text gets one line here. Place relies on that when it takes the first one, and
  // so does Set.
  close(count, count);
  return whole;
}

float TextComposer::Height(const TextStyle& style) const {
  float height = 0;
  for (const Line& line : _lines)
    height +=
        line.size * (Fonts::kAscent + Fonts::kDescent) * (&line == _lines.data() ? 1 : style.lineSpacing);
  return height;
}

// Breaks the lines at the largest size that fits, and returns it as a part of the style's size.
float TextComposer::Shrink(const TextStyle& style, Vec2 room) {
  const auto fits = [&](float shrink) {
    // The items keep their size and the room grows instead: at a shrink of 0.5 a width of 100
    // counts as 200.
    const Vec2 larger = room / shrink;
    // A torn word counts as not fitting, so the text shrinks before words are divided.
    if (!Break(style, larger)) return false;
    for (const Line& line : _lines)
      if (room.x > 0 && line.width > larger.x + 0.01f) return false;
    return !style.wrap || room.y <= 0 || Height(style) <= larger.y + 0.01f;
  };
  if (style.minSize <= 0 || style.minSize >= style.size || fits(1)) {
    // Needed when shrinking is off, because then nothing has filled the lines yet.
    Break(style, room);
    return 1;
  }
  const float least = style.minSize / style.size;
  // The smallest size is taken even if the text doesn't fit at it; Cut and the overflow flag deal
  // with the rest.
  float shrink = least;
  if (!style.wrap) {
    float widest = 0;
    for (const Line& line : _lines) widest = std::max(widest, line.width);
    // Without wrapping the width alone decides, and one division is enough: 300 of room for a line
    // of 400 gives 0.75. The lines are those left by fits(1), which failed because one was too
    // wide.
    shrink = std::clamp(room.x / widest, least, 1.0f);
  } else {
    float tooLarge = 1;
    // Each step halves the range between a size that is accepted and one that is too large. From
    // 0.5 to 1, eight steps leave about 0.002.
    for (int i = 0; i < 8; ++i) {
      const float middle = (shrink + tooLarge) / 2;
      (fits(middle) ? shrink : tooLarge) = middle;
    }
  }
  // The last size tried may have been too large, so the lines have to be filled again.
  Break(style, room / shrink);
  return shrink;
}

// Centred lines become as equal as they can be: the narrowest ones of which no more are needed. Else a last line
// of one word is left over.
void TextComposer::Balance(const TextStyle& style, Vec2 room) {
  const size_t lines = _lines.size();
  if (!style.wrap || style.align != TextAlign::Center || lines < 2 || room.x <= 0) return;
  float tooNarrow = 0, enough = room.x;
  // Four words of 40 with spaces of 10 break into 140 and 40 in a room of 150. The search narrows
  // that to about 90, where both lines hold two words. When no smaller width keeps the number of
  // lines and whole words, the full width stays.
  for (int i = 0; i < 8; ++i) {
    const float middle = (tooNarrow + enough) / 2;
    const bool fits = Break(style, {middle, room.y}) && _lines.size() == lines;
    (fits ? enough : tooNarrow) = middle;
  }
  Break(style, {enough, room.y});
}

// Drops what doesn't fit; true when something was dropped.
bool TextComposer::Cut(const TextStyle& style, Vec2 room) {
  const float limit = room.x > 0 ? room.x + 0.01f : INFINITY;
  bool cut = false;
  // One line is kept even when it is too high by itself. The one that becomes the last is marked,
  // so that it gets the dots.
  while (_lines.size() > 1 && room.y > 0 && Height(style) > room.y + 0.01f) {
    _lines.pop_back();
    _lines.back().cut = cut = true;
  }
  for (Line& line : _lines) {
    if (line.width > limit) line.cut = cut = true;
    if (!line.cut) continue;
    // The room reserved for the dots; Place reckons with the same 0.6.
    const float dots = line.size * 0.6f;
    // Takes away items until the dots fit too, and goes on past spaces so that the dots follow a
    // word directly. With a limit of 100 and a size of 20 the text may keep 88.
    while (line.end > line.begin &&
           (line.width + dots > limit || IsSpace(_items[size_t(line.end) - 1].character))) {
      --line.end;
      Finish(line, style);
    }
  }
  return cut;
}

// Turns the lines into positions, with y growing upwards from 0 at the top of the room, so that
// lines further down have smaller values. This is where shrinking is applied to everything
// measured before.
void TextComposer::Place(TextLayout& layout, float shrink) {
  const TextStyle& style = layout._style;
  const Vec2 room = layout._room;
  const size_t count = _items.size();
  layout._fontSize = style.size * shrink;
  layout._characters.assign(count, {});
  layout._pictures.clear();
  layout._lines.clear();
  layout._glyphs.clear();
  layout._size = {0, Height(style) * shrink};
  _left.assign(count, NAN);

  const float firstAscent = _lines.front().size * Fonts::kAscent * shrink;
  float toLastBaseline = firstAscent;
  for (size_t i = 1; i < _lines.size(); ++i)
    toLastBaseline += _lines[i].size * (Fonts::kAscent + Fonts::kDescent) * style.lineSpacing * shrink;
  float top = 0;
  if (style.anchor == TextAnchor::Bottom) top = -room.y + layout._size.y;
  // Puts the middle between the top of the first line's capitals and the last baseline at half the
  // room's height. Going by the full height would let the space for descenders push the text up.
  if (style.anchor == TextAnchor::Middle)
    top = (-room.y + firstAscent - _lines.front().size * Fonts::kCapHeight * shrink + toLastBaseline) / 2;

  float baseline = top - firstAscent;
  for (const Line& line : _lines) {
    if (&line != _lines.data())
      baseline -= line.size * (Fonts::kAscent + Fonts::kDescent) * style.lineSpacing * shrink;
    const float dots = line.cut ? line.size * 0.6f * shrink : 0;
    const float width = line.width * shrink + dots;
    float x = 0;
    if (style.align == TextAlign::Center) x = (room.x - width) / 2;
    if (style.align == TextAlign::Right) x = room.x - width;
    layout._lines.push_back({baseline, x, width, line.size * Fonts::kCapHeight * shrink});
    layout._size.x = std::max(layout._size.x, width);

    for (int i = line.begin; i < line.end;) {
      // Words of a script that runs to the left are placed from their right end.
      int end = i + 1;
      float wide = _items[size_t(i)].advance;
      const bool backwards = _items[size_t(i)].rightToLeft;
      while (backwards && end < line.end && _items[size_t(end)].rightToLeft)
        wide += _items[size_t(end++)].advance;
      // Each item takes its advance off the right end: widths of 10 and 20 starting at 0 are
      // placed at 20 and 0. Other items form a group of their own, and x simply moves on.
      float right = x + wide * shrink;
      for (; i < end; ++i) {
        const Item& item = _items[size_t(i)];
        const float advance = item.advance * shrink, size = item.size * shrink;
        _left[size_t(i)] = backwards ? right - advance : x;
        right -= advance;
        if (!backwards) x += advance;
        layout._characters[size_t(i)] = {{_left[size_t(i)], baseline - Fonts::kDescent * size},
                                         {_left[size_t(i)] + advance, baseline + Fonts::kAscent * size}};
        if (!item.picture) continue;
        const float height = kPictureHeight * size, wideness = item.picture.size().x / item.picture.size().y;
        // The gap stays on the right of the picture, and its middle is level with that of the
        // capitals.
        const Vec2 center{_left[size_t(i)] + height * wideness / 2, baseline + Fonts::kCapHeight * size / 2};
        layout._pictures.push_back({item.picture, Rect::FromCenter(center, {height * wideness, height}), i});
      }
      if (backwards) x += wide * shrink;
    }
    if (!line.cut) continue;
    const uint32_t kText[] = {kDots};
    // The dots take the color of the last item that is left, or of the one at the line's start
    // when nothing is left.
    const int last = std::max(line.end - 1, line.begin);
    const Item& item = _items[size_t(last)];
    const Fonts::Face face = Fonts::Get().FaceFor(style.font, kDots);
    Fonts::Get().Shape(face, kText, Fonts::Spacing::Even, _shaped);
    for (const Fonts::Shaped& shaped : _shaped)
      layout._glyphs.push_back({{x, baseline},
                                line.size * shrink,
                                shaped.glyph,
                                item.color,
                                last,
                                static_cast<uint16_t>(layout._lines.size() - 1),
                                face});
  }

  size_t line = 0;
  for (const Letter& letter : _letters) {
    const float left = _left[size_t(letter.item)];
    // Was cut off, so it isn't drawn.
    if (std::isnan(left)) continue;
    while (line + 1 < _lines.size() && letter.item >= _lines[line + 1].begin) ++line;
    while (letter.item < _lines[line].begin) --line;
    const Item& item = _items[size_t(letter.item)];
    const float size = item.size * shrink;
    layout._glyphs.push_back({{left + letter.x * size, layout._lines[line].baseline + letter.y * size},
                              size,
                              letter.glyph,
                              item.color,
                              letter.item,
                              static_cast<uint16_t>(line),
                              item.face});
  }
}

void TextComposer::Compose(TextLayout& layout) {
  const TextStyle& style = layout._style;
  Read(layout._text, style);
  Shape(style);
  const float shrink = Shrink(style, layout._room);
  // Balance and Cut compare with unshrunk widths, so they need the enlarged room; Place gets the
  // shrink to undo that.
  const Vec2 room = layout._room / shrink;
  Balance(style, room);
  layout._overflows = style.cut && Cut(style, room);
  Place(layout, shrink);
  // Also reports text that sticks out without having been cut, for example when the style doesn't
  // allow cutting.
  layout._overflows |= (layout._room.x > 0 && layout._size.x > layout._room.x + 0.1f) ||
                       (layout._room.y > 0 && layout._size.y > layout._room.y + 0.1f);
}

float TextComposer::Width(std::string_view text, const TextStyle& style) {
  Read(text, style);
  Shape(style);
  TextStyle unlimited = style;
  // Only line breaks in the text itself still divide it; the widest of those lines counts.
  unlimited.wrap = false;
  Break(unlimited, {});
  float widest = 0;
  for (const Line& line : _lines) widest = std::max(widest, line.width);
  return widest;
}

namespace {

TextComposer& Composer() {
  static TextComposer composer;
  return composer;
}

}  // namespace

bool TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 room) {
  // A composed layout has at least one line, so an empty list means that this is the first call,
  // even if the text is empty.
  if (!_lines.empty() && text == _text && style == _style && room == _room) return false;
  _text = text;
  _style = style;
  _room = room;
  Composer().Compose(*this);
  for (Drawn& drawn : _drawn) drawn.painter = 0;
  return true;
}

float TextWidth(std::string_view text, const TextStyle& style) { return Composer().Width(text, style); }

// Replaces an earlier picture of that name for texts composed from now on. A layout that already
// shows the old one keeps it until its text, style or room changes.
void RegisterInlinePicture(std::string name, Sprite sprite) {
  InlinePictures()[std::move(name)] = std::move(sprite);
}

}  // namespace gems
