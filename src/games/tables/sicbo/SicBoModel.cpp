/*
 * Checks the settings of Sic Bo and turns the written names of bets into bet types. The Validate
 * methods throw on most values that a round could not work with, and the lookup of a multiplier
 * reads the names through the same Type().
 */
#include "games/tables/sicbo/SicBoModel.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <stdexcept>

namespace gems {
namespace {

// Lower case and without underscores, as Type() compares them, and in the enum's order, since
// index + 1 is the type.
constexpr std::string_view kTypeNames[] = {"one", "two",          "three",     "four",      "five",
                                           "six", "alldifferent", "anydouble", "anytriple", "small",
                                           "big", "odd",          "even"};

}  // namespace

SicBoBetType SicBoBetOption::Type() const {
  int number = 0;
  const char* end = TypeName.data() + TypeName.size();
  // The whole text must be a number from 1 to 13. So 13 is Even, while 14 or an empty text goes on
  // to the names and throws.
  if (std::from_chars(TypeName.data(), end, number).ptr == end && number >= 1 && number <= kSicBoBetTypes) {
    return static_cast<SicBoBetType>(number);
  }
  std::string plain;
  for (const char letter : TypeName) {
    if (letter != '_') plain += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  const auto name = std::ranges::find(kTypeNames, plain);
  if (name == std::end(kTypeNames)) throw std::runtime_error("unknown bet: " + TypeName);
  // For example any_triple becomes anytriple, which is at index 8 and so is type 9.
  return static_cast<SicBoBetType>(name - std::begin(kTypeNames) + 1);
}

void DiceChanceItem::Validate() const {
  const bool areFaces = std::ranges::all_of(DiceNumbers, [](int face) { return face >= 1 && face <= 6; });
  if (DiceNumbers.size() != 3 || !areFaces) throw std::runtime_error("an outcome has three faces");
}

void SicBoSegmentModel::Validate() {
  constexpr int kLongestMs = 60'000;
  if (RollTime < 1 || std::max(RollTime, GapBetweenDices) > kLongestMs || GapBetweenDices < 0)
    throw std::runtime_error("an impossible time for a roll");
  // Brought into range rather than refused, as there are six numbers.
  FreeBetCount = std::clamp(FreeBetCount, 0, 6);
  float sum = 0;
  // Negated below so that a sum that is not a number fails too; the missing 0.0001 is room for
  // rounding.
  for (const gems::DiceChanceItem& item : DiceChanceItems) sum += item.WinProbability;
  if (!DiceChanceItems.empty() && !(sum >= 0.9999f))
    throw std::runtime_error("outcomes that don't add up to 1");
}

float SicBoSegmentModel::GetMultiplier(SicBoBetType type) const {
  // Of two entries for one type the first counts; without an entry the multiplier is 0.
  const auto option = std::ranges::find(Multipliers, type, &SicBoBetOption::Type);
  return option == Multipliers.end() ? 0 : option->Multiplier;
}

}  // namespace gems
