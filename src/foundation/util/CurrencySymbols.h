#pragma once

#include <string_view>

namespace gems {

struct CurrencySymbol {
  std::string_view code, symbol;
};

// As people write it where the currency is used. Codes that are written out as they are need no row.
inline constexpr CurrencySymbol kCurrencySymbols[] = {
    {"AED", "د.إ"}, {"ARS", "$"},   {"AUD", "$"},    {"BDT", "৳"},   {"BGN", "лв."}, {"BOB", "Bs"},
    {"BRL", "R$"},  {"CAD", "$"},   {"CLP", "$"},    {"CNY", "¥"},   {"COP", "$"},   {"CRC", "₡"},
    {"CZK", "Kč"},  {"DKK", "kr."}, {"DZD", "د.ج"},  {"EGP", "ج.م"}, {"EUR", "€"},   {"GBP", "£"},
    {"GEL", "₾"}, {"GHS", "GH₵"}, {"HKD", "HK$"},  {"HUF", "Ft"},  {"IDR", "Rp"},  {"ILS", "₪"},
    {"INR", "₹"},   {"IQD", "د.ع"}, {"JOD", "د.أ"},  {"JPY", "¥"},   {"KES", "Ksh"}, {"KRW", "₩"},
    {"KZT", "₸"},   {"LKR", "රු."},  {"MAD", "د.م."}, {"MMK", "K"},   {"MXN", "$"},   {"MYR", "RM"},
    {"NGN", "₦"},   {"NOK", "kr"},  {"NZD", "$"},    {"PEN", "S/"},  {"PHP", "₱"},   {"PKR", "Rs"},
    {"PLN", "zł"},  {"PYG", "₲"},   {"QAR", "ر.ق"},  {"RUB", "₽"}, {"SAR", "ر.س"}, {"SEK", "kr"},
    {"SGD", "$"},   {"THB", "฿"},   {"TRY", "₺"},    {"TWD", "$"},   {"TZS", "TSh"}, {"UAH", "₴"},
    {"USD", "$"},   {"VND", "₫"},   {"ZAR", "R"},
};

}  // namespace gems
