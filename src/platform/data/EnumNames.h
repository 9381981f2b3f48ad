#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>
#include <utility>

namespace gems {
namespace detail {

// As it stands in the source; empty for a number that is no enumerator.
template <auto value>
constexpr auto EnumeratorName() {
  // Ends in "value = gems::MenuType::Store]", or else in "value = (gems::MenuType)70]".
  std::string_view text = __PRETTY_FUNCTION__;
  text = text.substr(text.rfind(':') + 1);
  text.remove_suffix(1);
  return text.find(')') == text.npos ? text : std::string_view();
}

}  // namespace detail

// The names of an enumeration's values, where they are data: keys of saved documents, advert places, texts for
// analytics. They are the enumerators' own, which are found from -1 to 62. JSON reads names as well as numbers,
// and maps have the names as keys.
//
// An enumeration with other names or larger values has a table beside it:
//
//   template <>
//   struct EnumNames<ConfigTrouble> {
//     static constexpr std::pair<ConfigTrouble, std::string_view> table[] = {
//         {ConfigTrouble::None, "ok"},
//         {ConfigTrouble::Late, "late"},
//     };
//   };
//
// Values are still written as numbers, unless the specialisation also says `static constexpr bool writtenAsName =
// true;`.
template <typename Enum>
struct EnumNames {
  static constexpr auto table = []<int... i>(std::integer_sequence<int, i...>) {
    constexpr std::pair<Enum, std::string_view> all[] = {
        {Enum(i - 1), detail::EnumeratorName<Enum(i - 1)>()}...};
    constexpr auto isNamed = [](const auto& entry) { return !entry.second.empty(); };
    std::array<std::pair<Enum, std::string_view>, std::ranges::count_if(all, isNamed)> named;
    std::ranges::copy_if(all, named.begin(), isNamed);
    return named;
  }
  (std::make_integer_sequence<int, 64>());
};

// Empty for a value without a name.
template <typename Enum>
constexpr std::string_view NameOf(Enum value) {
  for (const auto& [entry, name] : EnumNames<Enum>::table) {
    if (entry == value) return name;
  }
  return {};
}

template <typename Enum>
constexpr std::optional<Enum> FromName(std::string_view text) {
  for (const auto& [entry, name] : EnumNames<Enum>::table) {
    if (name == text) return entry;
  }
  return std::nullopt;
}

}  // namespace gems
