#pragma once

#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

namespace gems {

// The names of an enumeration's values, where they are data: keys of saved documents, advert places, texts
// for analytics. Specialise it beside the enumeration:
//
//   template <>
//   struct EnumNames<ProductType> {
//     static constexpr std::pair<ProductType, std::string_view> table[] = {
//         {ProductType::Gem, "Gem"},
//         {ProductType::RemoveAds, "RemoveAds"},
//     };
//   };
//
// JSON then reads names as well as numbers, and maps have the names as keys. Values are still written as
// numbers, unless the specialisation also says `static constexpr bool writtenAsName = true;`.
template <typename Enum>
struct EnumNames;

template <typename Enum>
concept NamedEnum = std::is_enum_v<Enum> && requires {
  EnumNames<Enum>::table;
};

// Empty for a value that the table lacks.
template <NamedEnum Enum>
constexpr std::string_view NameOf(Enum value) {
  for (const auto& [entry, name] : EnumNames<Enum>::table) {
    if (entry == value) return name;
  }
  return {};
}

template <NamedEnum Enum>
constexpr std::optional<Enum> FromName(std::string_view text) {
  for (const auto& [entry, name] : EnumNames<Enum>::table) {
    if (name == text) return entry;
  }
  return std::nullopt;
}

}  // namespace gems
