#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace gems {

// Never taken from the phone's settings: two players who compare amounts see the same text.
struct NumberStyle {
  char decimalPoint = '.';
  char groupSeparator = ',';
};
// 1.234.567 and 1,5: how all amounts of gems are shown.
inline constexpr NumberStyle kAmountStyle{',', '.'};

class FormatArgument {
 public:
  FormatArgument(std::string text) : _value(std::move(text)) {}
  FormatArgument(std::string_view text) : _value(std::string(text)) {}
  FormatArgument(const char* text) : _value(std::string(text)) {}
  template <std::integral Integer>
  FormatArgument(Integer number) : _value(static_cast<int64_t>(number)) {}
  FormatArgument(float number) : _value(number) {}
  FormatArgument(double number) : _value(number) {}

  // The whole number or text as it is: reals in the shortest form that reads back, without an exponent.
  std::string Plain(const NumberStyle& style = {}) const;

 private:
  friend std::string FormatNumber(const FormatArgument&, std::string_view, const NumberStyle&);

  std::variant<std::string, int64_t, float, double> _value;
};

// Number patterns: "0.##" up to two decimals, "0.00" always two, "000" at least three digits, "#,0" with
// groups; "F2" is "0.00", "N0" is "#,0". Halves are rounded away from zero, as the shortest decimal form
// shows them: 1.005 gives 1.01. Another pattern is an invalid_argument.
std::string FormatNumber(const FormatArgument& number, std::string_view pattern,
                         const NumberStyle& style = {});

// Puts the arguments where the text says "{0}" or "{1:0.##}"; "{{" is a brace. A placeholder that cannot be
// filled stays readable: a text with a fault is better than a screen that does not open.
std::string FormatArguments(std::string_view text, std::span<const FormatArgument> arguments,
                            const NumberStyle& style = {});

template <typename... Arguments>
std::string Format(std::string_view text, const Arguments&... arguments) {
  const FormatArgument list[] = {arguments...};
  return FormatArguments(text, list);
}

}  // namespace gems
