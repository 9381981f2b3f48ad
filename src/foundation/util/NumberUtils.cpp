/*
 * Writes amounts in full or shortened with a translated suffix. The public functions differ in the
 * amount from which they shorten; Abbreviate picks the unit and FormatNumber does the division.
 */
#include "foundation/util/NumberUtils.h"

#include <exception>

#include "foundation/util/StringUtils.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/data/Strings.h"

namespace gems::NumberUtils {
namespace {

struct Abbreviation {
  int64_t unit;
  std::string_view suffixKey;
};
// Must stay sorted from large to small, as the search takes the first unit that fits.
constexpr Abbreviation kAbbreviations[] = {
    {1'000'000'000'000, "NUMBER_ABBREVIATION.TRILLION"},
    {1'000'000'000, "NUMBER_ABBREVIATION.BILLION"},
    {1'000'000, "NUMBER_ABBREVIATION.MILLION"},
    {1'000, "NUMBER_ABBREVIATION.THOUSAND"},
};

std::string Abbreviate(int64_t amount, int64_t from) {
  // The sign is set apart so that the limits apply to the size of the amount; a plain minus would
  // overflow for the smallest int64_t.
  if (amount < 0) return "-" + Abbreviate(SubtractSaturated(0, amount), from);
  if (amount < from) return StringUtils::ToDotNumber(amount);
  // The search has no end check: it relies on `from` being at least 1'000, the smallest unit.
  // 1'234'567 stops at the million.
  const auto* fitting = std::begin(kAbbreviations);
  while (amount < fitting->unit) ++fitting;
  return FormatNumber(amount, fitting->unit, StringTable::Get().Text(fitting->suffixKey));
}

// A failure, such as one while fetching the suffix, is logged and gives an empty text instead of
// reaching the caller.
std::string TryAbbreviate(int64_t amount, int64_t from) {
  try {
    return Abbreviate(amount, from);
  } catch (const std::exception& error) {
    LogError("Error in AbbreviateNumber: {}", error.what());
    return {};
  }
}

}  // namespace

std::string ToValue(int64_t source) { return TryAbbreviate(source, 100'000'000); }
std::string ToAbbreviatedValue(int64_t source) { return TryAbbreviate(source, 100'000); }

std::string ToAbbreviatedValue(int64_t source, bool includeDollar) {
  return (includeDollar ? "$" : "") + ToAbbreviatedValue(source);
}

std::string FormatNumber(int64_t number, int64_t divisor, std::string_view suffix) {
  const double quotient = static_cast<double>(number) / static_cast<double>(divisor);
  return gems::FormatNumber(quotient, "0.##", kAmountStyle).append(suffix);
}

}  // namespace gems::NumberUtils
