/*
 * Reads JSON text into values and writes values as text. JsonParser goes through the text by
 * recursive descent: its methods start at _at, move it past what they have read, and leave through
 * Fail when the grammar is broken. The places handed down link each value to the one around it,
 * and a path is built from them only when something fails. Parsed numbers are held as int64_t,
 * uint64_t or a Real with a double and a float reading, and the As methods convert between these,
 * or give nothing when the value does not suit.
 */
#include "platform/data/Json.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace gems {
namespace {

// Takes the place of bytes that are no valid UTF-8 when writing, and of half a surrogate pair when
// reading.
constexpr std::string_view kReplacementCharacter = "\xEF\xBF\xBD";

// Length in bytes of the valid UTF-8 character at the start, 0 when there is none.
size_t CharacterLength(std::string_view text) {
  // Past the end this gives 0, which does not continue a character, so one that is cut off is
  // found invalid without further size checks.
  const auto at = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  const auto continues = [&](size_t i) { return (at(i) & 0xC0) == 0x80; };
  const unsigned first = at(0), second = at(1);
  // An empty text also ends up here and counts as one byte, so the caller must have content left.
  if (first < 0x80) return 1;
  // 0xC0 and 0xC1 could only begin overlong forms of characters below 0x80.
  if (first >= 0xC2 && first <= 0xDF) return continues(1) ? 2 : 0;
  if (first >= 0xE0 && first <= 0xEF) {
    // With 0xE0 a lower second byte would spell a character below 0x800, which has a shorter form.
    const bool overlong = first == 0xE0 && second < 0xA0;
    const bool surrogate = first == 0xED && second > 0x9F;
    return continues(1) && continues(2) && !overlong && !surrogate ? 3 : 0;
  }
  if (first >= 0xF0 && first <= 0xF4) {
    // The same for characters below 0x10000; the check after it stops at 0x10FFFF, the last
    // character there is.
    const bool overlong = first == 0xF0 && second < 0x90;
    const bool tooLarge = first == 0xF4 && second > 0x8F;
    return continues(1) && continues(2) && continues(3) && !overlong && !tooLarge ? 4 : 0;
  }
  return 0;
}

// Following bytes take six bits each, and the first takes the rest: 0xE9 becomes 0xC3 0xA9.
// Surrogates are not checked here; AppendCodeUnits keeps them out.
void AppendCharacter(std::string& text, uint32_t code) {
  if (code < 0x80) {
    text += static_cast<char>(code);
  } else if (code < 0x800) {
    text += static_cast<char>(0xC0 | code >> 6);
    text += static_cast<char>(0x80 | (code & 0x3F));
  } else if (code < 0x10000) {
    text += static_cast<char>(0xE0 | code >> 12);
    text += static_cast<char>(0x80 | (code >> 6 & 0x3F));
    text += static_cast<char>(0x80 | (code & 0x3F));
  } else {
    text += static_cast<char>(0xF0 | code >> 18);
    text += static_cast<char>(0x80 | (code >> 12 & 0x3F));
    text += static_cast<char>(0x80 | (code >> 6 & 0x3F));
    text += static_cast<char>(0x80 | (code & 0x3F));
  }
}

// Bytes from 0x80 up are not plain, so that AppendQuoted checks them as UTF-8.
bool IsPlain(char c) {
  return static_cast<unsigned char>(c) >= 0x20 && static_cast<unsigned char>(c) < 0x80 && c != '"' &&
         c != '\\';
}

// Copies runs of plain bytes in one go and treats one other character per round. Whatever bytes
// come in, what is appended is valid UTF-8.
void AppendQuoted(std::string& text, std::string_view content) {
  text += '"';
  while (!content.empty()) {
    size_t plain = 0;
    while (plain < content.size() && IsPlain(content[plain])) ++plain;
    text += content.substr(0, plain);
    content.remove_prefix(plain);
    if (content.empty()) break;

    const char c = content[0];
    size_t length = 1;
    switch (c) {
      case '"': text += "\\\""; break;
      case '\\': text += "\\\\"; break;
      case '\n': text += "\\n"; break;
      case '\r': text += "\\r"; break;
      case '\t': text += "\\t"; break;
      default:
        // Without the cast, bytes from 0x80 up would be negative where char is signed, and would
        // be escaped as control characters.
        if (static_cast<unsigned char>(c) < 0x20) {
          text += fmt::format("\\u{:04x}", static_cast<int>(c));
        } else if (const size_t valid = CharacterLength(content)) {
          text += content.substr(0, valid);
          length = valid;
        } else {
          // The length stays 1, so only the bad byte is replaced and a valid character right
          // behind it is kept.
          text += kReplacementCharacter;
        }
    }
    content.remove_prefix(length);
  }
  text += '"';
}

template <typename Number>
void AppendNumber(std::string& text, Number number) {
  // Enough for 20 characters of a 64-bit integer and 24 of the shortest form of a double.
  char digits[32];
  text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

template <typename Real>
void AppendReal(std::string& text, Real number) {
  if (std::isfinite(number)) {
    AppendNumber(text, number);
  } else {
    // JSON cannot write infinity or not-a-number, so such a value reads back as null.
    text += "null";
  }
}

template <typename Integer>
std::optional<Integer> WholeNumber(double value) {
  // Both limits are powers of two or 0 and therefore exact.
  const double end = std::ldexp(1.0, std::numeric_limits<Integer>::digits);
  // For int64_t the end is 2^63, one more than the largest value, hence >=. The range has to be
  // checked before the cast, which is undefined for a value that does not fit.
  if (value < static_cast<double>(std::numeric_limits<Integer>::min()) || value >= end) return std::nullopt;
  // Also catches not-a-number, which passes the range check but is unequal even to itself.
  if (value != std::trunc(value)) return std::nullopt;
  return static_cast<Integer>(value);
}

}  // namespace

// Reads one text, of which it holds only a view; names and texts are copied into the result.
class JsonParser {
 public:
  explicit JsonParser(std::string_view text) : _text(text) {}

  Json Document() {
    // The outermost place has nothing around it, so an error at this level is reported without a
    // path.
    Json value = Value({}, 0);
    SkipBlanks();
    if (_at < _text.size()) Fail({}, "text after the end");
    return value;
  }

 private:
  // Far more than any record needs, and far less than the stack of a worker holds.
  static constexpr int kMaxDepth = 200;

  Json Value(const JsonPlace& place, int depth) {
    // The outermost value has depth 0, so values up to 200 levels inside it are read.
    if (depth > kMaxDepth) Fail(place, "nested too deeply");
    SkipBlanks();
    // The first character decides the kind. At the end of the text Peek gives a zero character,
    // which goes to Number and fails there as a missing value.
    switch (Peek()) {
      case '{': return ObjectValue(place, depth);
      case '[': return ListValue(place, depth);
      case '"': return Quoted(place);
      case 't': return Word(place, "true", true);
      case 'f': return Word(place, "false", false);
      case 'n': return Word(place, "null", Json());
      default: return Number(place);
    }
  }

  Json ObjectValue(const JsonPlace& place, int depth) {
    Json::Object members;
    Take('{');
    SkipBlanks();
    // Only here may the brace come in place of a name: after a comma the loop insists on one, so
    // {"a":1,} is an error.
    if (Take('}')) return members;
    do {
      SkipBlanks();
      if (Peek() != '"') Fail(place, "expected a member name");
      std::string name = Quoted(place);
      SkipBlanks();
      if (!Take(':')) Fail({&place, name}, "expected ':'");
      Json value = Value({&place, name}, depth + 1);
      // The name is moved only now, because the place used while reading the value needed it.
      // Duplicate names are all kept, in their order.
      members.push_back({std::move(name), std::move(value)});
      SkipBlanks();
    } while (Take(','));
    if (!Take('}')) Fail(place, "expected ',' or '}'");
    return members;
  }

  Json ListValue(const JsonPlace& place, int depth) {
    Json::List items;
    Take('[');
    SkipBlanks();
    if (Take(']')) return items;
    do {
      // The size before the item is added is its index in error paths.
      items.push_back(Value({&place, {}, items.size()}, depth + 1));
      SkipBlanks();
    } while (Take(','));
    if (!Take(']')) Fail(place, "expected ',' or ']'");
    return items;
  }

  Json Word(const JsonPlace& place, std::string_view word, Json value) {
    // What follows the word is left to the caller: in truex the x fails where a comma, a bracket
    // or the end has to be.
    if (!_text.substr(_at).starts_with(word)) Fail(place, "expected a value");
    _at += word.size();
    return value;
  }

  std::string Quoted(const JsonPlace& place) {
    Take('"');
    std::string content;
    while (true) {
      const size_t start = _at;
      while (_at < _text.size() && _text[_at] != '"' && _text[_at] != '\\') {
        if (static_cast<unsigned char>(_text[_at]) < 0x20)
          Fail(place, "line break or control character in a text");
        ++_at;
      }
      // Bytes between escapes are copied without a look at their UTF-8; AppendQuoted checks it
      // when the text is written.
      content += _text.substr(start, _at - start);
      if (Take('"')) return content;
      // The run above stops only at a quote, a backslash or the end, so here the text has ended.
      if (!Take('\\')) Fail(place, "text without an end");
      AppendEscaped(place, content);
    }
  }

  void AppendEscaped(const JsonPlace& place, std::string& content) {
    const char c = Peek();
    ++_at;
    switch (c) {
      case '"':
      case '\\':
      case '/': content += c; break;
      case 'b': content += '\b'; break;
      case 'f': content += '\f'; break;
      case 'n': content += '\n'; break;
      case 'r': content += '\r'; break;
      case 't': content += '\t'; break;
      case 'u': AppendCodeUnits(place, content); break;
      // The step back makes the error point at the unknown character, and undoes a step beyond the
      // end of the text.
      default: --_at; Fail(place, "unknown escape in a text");
    }
  }

  // Characters outside the basic plane come as two escapes; half of such a pair is replaced.
  void AppendCodeUnits(const JsonPlace& place, std::string& content) {
    const auto isHigh = [](uint32_t unit) { return unit >= 0xD800 && unit < 0xDC00; };
    const auto isLow = [](uint32_t unit) { return unit >= 0xDC00 && unit < 0xE000; };
    const uint32_t unit = FourHexDigits(place);
    if (isHigh(unit) && _text.substr(_at).starts_with("\\u")) {
      const size_t afterFirst = _at;
      _at += 2;
      const uint32_t second = FourHexDigits(place);
      if (isLow(second))
        return AppendCharacter(content, 0x10000 + ((unit - 0xD800) << 10) + (second - 0xDC00));
      // The second escape is no low half, so it is read again on its own: it may be an ordinary
      // character or begin another pair.
      _at = afterFirst;
    }
    if (isHigh(unit) || isLow(unit)) {
      content += kReplacementCharacter;
    } else {
      AppendCharacter(content, unit);
    }
  }

  uint32_t FourHexDigits(const JsonPlace& place) {
    const std::string_view digits = _text.substr(_at, 4);
    uint32_t unit = 0;
    const auto [rest, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
    // from_chars stops without an error at the first character that is no hex digit, so 12g4 is
    // caught only by the comparison of rest.
    if (error != std::errc{} || digits.size() < 4 || rest != digits.data() + 4)
      Fail(place, "expected four hex digits");
    _at += 4;
    return unit;
  }

  // The grammar is checked by hand, since from_chars would also accept 01 or "1." with nothing
  // behind the point. Whole numbers become int64_t, those beyond it uint64_t, and still larger
  // ones a Real like all numbers with a point or exponent.
  Json Number(const JsonPlace& place) {
    const size_t start = _at;
    Take('-');
    const bool leadingZero = Peek() == '0';
    const size_t wholeDigits = SkipDigits();
    if (wholeDigits == 0) Fail(place, "expected a value");
    if (leadingZero && wholeDigits > 1) Fail(place, "number with a leading zero");
    bool isWhole = true;
    if (Take('.')) {
      isWhole = false;
      if (SkipDigits() == 0) Fail(place, "expected digits after the point");
    }
    if (Take('e') || Take('E')) {
      isWhole = false;
      if (!Take('-')) Take('+');
      if (SkipDigits() == 0) Fail(place, "expected digits of the exponent");
    }

    const char* first = _text.data() + start;
    const char* last = _text.data() + _at;
    const auto reads = [&](auto& number) { return std::from_chars(first, last, number).ec == std::errc{}; };
    if (isWhole) {
      if (int64_t number; reads(number)) return number;
      if (uint64_t number; reads(number)) return number;
    }
    Json result;
    // Both readings come from the text: going through a double first would round twice, and could
    // end at a neighbouring float.
    Json::Real real{};
    if (!reads(real.wide)) Fail(place, "number out of range");
    // Too large or too small for a float: infinity or 0.
    if (!reads(real.narrow)) real.narrow = static_cast<float>(real.wide);
    result._value = real;
    return result;
  }

  size_t SkipDigits() {
    const size_t start = _at;
    while (Peek() >= '0' && Peek() <= '9') ++_at;
    return _at - start;
  }

  void SkipBlanks() {
    while (Peek() == ' ' || Peek() == '\n' || Peek() == '\r' || Peek() == '\t') ++_at;
  }

  // The zero character at the end matches no digit or blank, so the loops above stop there by
  // themselves.
  char Peek() const { return _at < _text.size() ? _text[_at] : '\0'; }

  // Moves on only for a match, so after false the caller can try another character at the same
  // place.
  bool Take(char c) {
    if (_at >= _text.size() || _text[_at] != c) return false;
    ++_at;
    return true;
  }

  [[noreturn]] void Fail(const JsonPlace& place, std::string_view problem) const {
    const std::string_view before = _text.substr(0, std::min(_at, _text.size()));
    const auto line = std::count(before.begin(), before.end(), '\n') + 1;
    // Counted in bytes from 1. On the first line rfind gives npos, and npos + 1 wraps to 0, so
    // that line needs no case of its own.
    const size_t column = before.size() - (before.rfind('\n') + 1) + 1;
    place.Fail(fmt::format("{} (line {}, column {})", problem, line, column));
  }

  std::string_view _text;
  size_t _at = 0;
};

Json::Json() noexcept = default;
// Kept as a float so that it is written in its own shortest form: 0.1, where a double made from it
// would give 0.10000000149011612.
Json::Json(float number) : _value(number) {}
Json::Json(double number) : _value(Real{number, static_cast<float>(number)}) {}
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
Json::Json(const char* text) : _value(std::string(text)) {}
Json::Json(List items) : _value(std::move(items)) {}
Json::Json(Object members) : _value(std::move(members)) {}

Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

Json Json::Parse(std::string_view text) { return JsonParser(text).Document(); }

std::string Json::Text() const {
  std::string text;
  AppendTo(text);
  return text;
}

// Writes without blanks, and members in the order they are held, duplicates included.
void Json::AppendTo(std::string& text) const {
  if (IsNull()) {
    text += "null";
  } else if (const bool* flag = std::get_if<bool>(&_value)) {
    text += *flag ? "true" : "false";
  } else if (const int64_t* integer = std::get_if<int64_t>(&_value)) {
    AppendNumber(text, *integer);
  } else if (const uint64_t* large = std::get_if<uint64_t>(&_value)) {
    AppendNumber(text, *large);
  } else if (const float* number = std::get_if<float>(&_value)) {
    AppendReal(text, *number);
  } else if (const Real* real = std::get_if<Real>(&_value)) {
    AppendReal(text, real->wide);
  } else if (const std::string* content = AsString()) {
    AppendQuoted(text, *content);
  } else if (const List* items = AsList()) {
    text += '[';
    for (const Json& item : *items) {
      // The address tells whether this is the first item, the only one without a comma before it.
      if (&item != items->data()) text += ',';
      item.AppendTo(text);
    }
    text += ']';
  } else if (const Object* members = AsObject()) {
    text += '{';
    for (const Member& member : *members) {
      if (&member != members->data()) text += ',';
      AppendQuoted(text, member.name);
      text += ':';
      member.value.AppendTo(text);
    }
    text += '}';
  }
}

const std::string* Json::AsString() const { return std::get_if<std::string>(&_value); }
const Json::List* Json::AsList() const { return std::get_if<List>(&_value); }
const Json::Object* Json::AsObject() const { return std::get_if<Object>(&_value); }

std::optional<bool> Json::AsBool() const {
  const bool* flag = std::get_if<bool>(&_value);
  return flag ? std::optional(*flag) : std::nullopt;
}

// 5.0 gives 5 and 5.5 gives nothing. Nor does a uint64_t, which the parser makes only for numbers
// too large for int64_t.
std::optional<int64_t> Json::AsInteger() const {
  if (const int64_t* integer = std::get_if<int64_t>(&_value)) return *integer;
  if (const float* number = std::get_if<float>(&_value)) return WholeNumber<int64_t>(*number);
  if (const Real* real = std::get_if<Real>(&_value)) return WholeNumber<int64_t>(real->wide);
  return std::nullopt;
}

std::optional<uint64_t> Json::AsUnsigned() const {
  if (const uint64_t* large = std::get_if<uint64_t>(&_value)) return *large;
  if (const int64_t* integer = std::get_if<int64_t>(&_value)) {
    return *integer >= 0 ? std::optional(static_cast<uint64_t>(*integer)) : std::nullopt;
  }
  // Integers have returned above and so never pass through a double, which cannot hold each one
  // beyond 2^53.
  const auto real = AsDouble();
  return real ? WholeNumber<uint64_t>(*real) : std::nullopt;
}

std::optional<float> Json::AsFloat() const {
  if (const float* number = std::get_if<float>(&_value)) return *number;
  if (const int64_t* integer = std::get_if<int64_t>(&_value)) return static_cast<float>(*integer);
  if (const uint64_t* large = std::get_if<uint64_t>(&_value)) return static_cast<float>(*large);
  const Real* real = std::get_if<Real>(&_value);
  // A number such as 1e300 is infinite as a float and gives nothing here, while AsDouble still has
  // it.
  return real && std::isfinite(real->narrow) ? std::optional(real->narrow) : std::nullopt;
}

std::optional<double> Json::AsDouble() const {
  if (const Real* real = std::get_if<Real>(&_value)) return real->wide;
  if (const float* number = std::get_if<float>(&_value)) return *number;
  if (const int64_t* integer = std::get_if<int64_t>(&_value)) return static_cast<double>(*integer);
  if (const uint64_t* large = std::get_if<uint64_t>(&_value)) return static_cast<double>(*large);
  return std::nullopt;
}

const Json* Json::Find(std::string_view name) const {
  const Object* members = AsObject();
  if (!members) return nullptr;
  // Searched from the back, so that the last of several members with the same name counts. The
  // time grows with the number of members.
  const auto found =
      std::find_if(members->rbegin(), members->rend(), [&](const Member& m) { return m.name == name; });
  return found == members->rend() ? nullptr : &found->value;
}

std::string_view Json::KindName() const {
  // In the order of the variant's alternatives. The assertion compares only the counts, so a
  // change of order there has to be repeated here by hand.
  constexpr std::string_view names[] = {"null",     "true or false", "a number", "a number", "a number",
                                        "a number", "a text",        "a list",   "an object"};
  static_assert(std::size(names) == std::variant_size_v<Value>);
  return names[_value.index()];
}

void JsonPlace::Fail(std::string_view problem) const {
  std::string path;
  // Goes from the innermost place outwards and puts each step in front. For the name of the third
  // of some items, "name" becomes "[2].name" and then "items[2].name": no point goes before a
  // bracket.
  for (const JsonPlace* place = this; place->outer; place = place->outer) {
    std::string step = place->member.empty() ? fmt::format("[{}]", place->index) : std::string(place->member);
    if (!path.empty() && path[0] != '[') step += '.';
    path.insert(0, step);
  }
  throw JsonError(path.empty() ? std::string(problem) : fmt::format("{}: {}", path, problem));
}

void JsonPlace::FailExpecting(std::string_view expected, const Json& found) const {
  // As JSON a text keeps its quotes, so "5" can be told from the number 5 in the message.
  std::string shown = found.Text();
  // Enough to find it; a whole document would drown the message.
  if (shown.size() > 40) shown = found.KindName();
  Fail(fmt::format("expected {}, found {}", expected, shown));
}

}  // namespace gems
