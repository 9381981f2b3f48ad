#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace gems::NumberUtils {

// How amounts of gems are shown: 12.345.678 in full, and only from 100 million on 123,46M.
std::string ToValue(int64_t source);
// And where there is little room: 99.999, then 100K, 1,23M, 2,5B.
std::string ToAbbreviatedValue(int64_t source);
std::string ToAbbreviatedValue(int64_t source, bool includeDollar);

// The quotient with up to two decimals, then the suffix.
std::string FormatNumber(int64_t number, int64_t divisor, std::string_view suffix);

}  // namespace gems::NumberUtils
