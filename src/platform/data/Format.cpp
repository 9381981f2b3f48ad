/*
 * Writes numbers by way of their decimal digits: ToDecimal splits the shortest form that reads
 * back, and Write rounds and pads these digits as a parsed pattern says. Rounding the digits and
 * not the binary value is what makes 1.005 give 1.01. FormatArguments scans a text for
 * placeholders and hands them to FillIn, which checks index and pattern before it calls
 * FormatNumber, so a bad placeholder stays in the text and raises no error.
 */
#include "platform/data/Format.h"

#include <charconv>
#include <cmath>
#include <optional>
#include <stdexcept>

namespace gems {
namespace {

// A number as it is written on paper.
struct Decimal {
  bool isNegative = false;
  std::string whole;  // without leading zeros: empty for 0.5
  std::string fraction;

  bool IsZero() const { return (whole + fraction).find_first_not_of('0') == std::string::npos; }

  // The sign is kept apart, so halves go away from zero on both sides. 9.996 with two decimals:
  // the 6 is cut off, 99 turns into 00, the carry turns 9 into 0, and a 1 goes in front, which
  // gives 10.00.
  void Round(size_t decimals) {
    if (fraction.size() <= decimals) return;
    const bool up = fraction[decimals] >= '5';
    fraction.resize(decimals);
    if (!up) return;
    // An empty part passes the carry on as if it were all nines: 0.7 without decimals has no digit
    // to raise, and the inserted 1 is the result.
    if (!Increment(fraction) && !Increment(whole)) whole.insert(0, 1, '1');
  }

 private:
  // False when all digits were nines, and have become zeros.
  static bool Increment(std::string& digits) {
    for (size_t i = digits.size(); i-- > 0;) {
      // The raised digit is a character from '1' to '9', so it counts as true.
      if (digits[i] != '9') return ++digits[i];
      digits[i] = '0';
    }
    return false;
  }
};

template <typename Number>
Decimal ToDecimal(Number number) {
  char text[400];  // The smallest double has 324 decimals.
  char* end = nullptr;
  if constexpr (std::integral<Number>) {
    end = std::to_chars(text, std::end(text), number).ptr;
  } else {
    end = std::to_chars(text, std::end(text), number, std::chars_format::fixed).ptr;
  }
  std::string_view digits(text, static_cast<size_t>(end - text));
  Decimal decimal;
  decimal.isNegative = digits.starts_with('-');
  if (decimal.isNegative) digits.remove_prefix(1);
  const size_t point = digits.find('.');
  decimal.whole = digits.substr(0, point);
  // Write puts the zero back where the pattern asks for it: 0.5 is .5 with "#.#" and 0.5 with
  // "0.#".
  if (decimal.whole == "0") decimal.whole.clear();
  if (point != std::string_view::npos) decimal.fraction = digits.substr(point + 1);
  return decimal;
}

struct NumberPattern {
  size_t wholeDigits = 0;
  size_t requiredDecimals = 0;
  size_t decimals = 0;
  bool isGrouped = false;
};

std::optional<NumberPattern> ParsePattern(std::string_view text) {
  // Just one digit may follow the letter. "F10" goes on to the loop below and is refused there for
  // its F.
  if (text.size() == 2 && (text[0] == 'F' || text[0] == 'N') && text[1] >= '0' && text[1] <= '9') {
    const size_t decimals = static_cast<size_t>(text[1] - '0');
    return NumberPattern{1, decimals, decimals, text[0] == 'N'};
  }
  NumberPattern pattern;
  const size_t point = text.find('.');
  for (const char c : text.substr(0, point)) {
    if (c == '0') {
      ++pattern.wholeDigits;
    } else if (c == ',') {
      pattern.isGrouped = true;
    } else if (c != '#') {
      return std::nullopt;
    }
  }
  if (point == std::string_view::npos) return pattern;
  for (const char c : text.substr(point + 1)) {
    if (c != '0' && c != '#') return std::nullopt;
    ++pattern.decimals;
    // The last 0 decides, even behind a #: "0.#0" requires two decimals.
    if (c == '0') pattern.requiredDecimals = pattern.decimals;
  }
  return pattern;
}

std::string Write(Decimal number, const NumberPattern& pattern, const NumberStyle& style) {
  // Rounding comes first because it can leave zeros to drop: 1.999 with "0.##" becomes 2.00 and
  // then 2.
  number.Round(pattern.decimals);
  while (number.fraction.size() > pattern.requiredDecimals && number.fraction.ends_with('0'))
    number.fraction.pop_back();
  if (number.fraction.size() < pattern.requiredDecimals)
    number.fraction.resize(pattern.requiredDecimals, '0');
  if (number.whole.size() < pattern.wholeDigits)
    number.whole.insert(0, pattern.wholeDigits - number.whole.size(), '0');

  // Decided after rounding, so that -0.001 with "0.00" gives 0.00 without a minus sign.
  std::string text = number.isNegative && !number.IsZero() ? "-" : "";
  for (size_t i = 0; i < number.whole.size(); ++i) {
    const size_t left = number.whole.size() - i;
    // In 1234567 the separators go in where 6 and 3 digits are left; the test of i keeps one from
    // the front of 123456.
    if (pattern.isGrouped && i > 0 && left % 3 == 0) text += style.groupSeparator;
    text += number.whole[i];
  }
  if (!number.fraction.empty()) text += style.decimalPoint + number.fraction;
  return text;
}

// "1:0.##" of "{1:0.##}". None when there is no such argument, or the pattern is unknown.
std::optional<std::string> FillIn(std::string_view placeholder, std::span<const FormatArgument> arguments,
                                  const NumberStyle& style) {
  size_t index = 0;
  const char* end = placeholder.data() + placeholder.size();
  const auto [rest, error] = std::from_chars(placeholder.data(), end, index);
  if (error != std::errc{} || index >= arguments.size()) return std::nullopt;
  if (rest == end) return arguments[index].Plain(style);
  const std::string_view pattern(rest + 1, end);
  // The pattern has to be valid even when the argument is a text, which FormatNumber then returns
  // unchanged.
  if (*rest != ':' || !ParsePattern(pattern)) return std::nullopt;
  return FormatNumber(arguments[index], pattern, style);
}

}  // namespace

std::string FormatArgument::Plain(const NumberStyle& style) const {
  // More decimals than a double can have, so nothing is rounded away.
  constexpr NumberPattern everything{.wholeDigits = 1, .decimals = 400};
  return std::visit(
      [&](const auto& value) -> std::string {
        if constexpr (std::same_as<decltype(value), const std::string&>) {
          return value;
        } else {
          return Write(ToDecimal(value), everything, style);
        }
      },
      _value);
}

std::string FormatNumber(const FormatArgument& number, std::string_view pattern, const NumberStyle& style) {
  const auto parsed = ParsePattern(pattern);
  if (!parsed) throw std::invalid_argument("Unknown number pattern " + std::string(pattern));
  return std::visit(
      [&](const auto& value) -> std::string {
        if constexpr (std::same_as<decltype(value), const std::string&>) {
          return value;
        } else {
          return Write(ToDecimal(value), *parsed, style);
        }
      },
      number._value);
}

std::string FormatArguments(std::string_view text, std::span<const FormatArgument> arguments,
                            const NumberStyle& style) {
  std::string result;
  while (!text.empty()) {
    const size_t brace = text.find_first_of("{}");
    result += text.substr(0, brace);
    if (brace == std::string_view::npos) break;
    text.remove_prefix(brace);

    size_t used = 1;
    if (text.starts_with("{{") || text.starts_with("}}")) {
      result += text[0];
      used = 2;
    } else if (const size_t end = text.find('}'); text[0] == '{' && end != std::string_view::npos) {
      const auto filled = FillIn(text.substr(1, end - 1), arguments, style);
      used = end + 1;
      // What was filled in is not scanned again, so braces inside an argument stay as they are.
      result += filled ? *filled : text.substr(0, used);
    } else {
      // A lone closing brace, or an opening one without an end, is ordinary text.
      result += text[0];
    }
    text.remove_prefix(used);
  }
  return result;
}

}  // namespace gems
