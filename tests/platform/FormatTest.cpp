/*
 * Pins down how a number becomes text under a pattern and how a template's placeholders are
 * filled. The patterns checked row by row in the first test are the same ones that Format takes
 * after the colon of a placeholder.
 */
#include "platform/data/Format.h"

#include <gtest/gtest.h>

namespace gems {
namespace {

TEST(FormatNumber, FollowsThePattern) {
  // Halves round away from zero, judged by the decimal digits and not by the binary value: 1.005
  // is stored slightly below itself, yet gives 1.01.
  const struct {
    FormatArgument number;
    const char* pattern;
    const char* text;
  } rows[] = {
      {1.5f, "0.##", "1.5"},
      {2, "0.##", "2"},
      {0.001, "0.##", "0"},
      {-0.001, "0.00", "0.00"},
      {1.005, "0.##", "1.01"},
      {1.125, "0.##", "1.13"},
      {-2.5, "0", "-3"},
      {99.999f, "0.#", "100"},
      {1.1f, "F2", "1.10"},
      {0.05f, "F1", "0.1"},
      {1234567, "N0", "1,234,567"},
      {999.5f, "N0", "1,000"},
      {7, "00", "07"},
      {1234, "000", "1234"},
      {0.5f, ".00", ".50"},
      {1234.5, "#,0", "1,235"},
      {-100, "#,##0", "-100"},
      {INT64_MIN, "N0", "-9,223,372,036,854,775,808"},
      {1e10f, "0.###", "10000000000"},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(FormatNumber(row.number, row.pattern), row.text) << row.pattern;
  }
  EXPECT_EQ(FormatNumber(1234567.5, "#,0.0", kAmountStyle), "1.234.567,5");
  EXPECT_THROW(FormatNumber(1, "0.0x"), std::invalid_argument);
}

TEST(Format, FillsPlaceholders) {
  EXPECT_EQ(Format("{1} x{0:0.##} = {2:N0}", 1.1f, "<b>", int64_t{27500}), "<b> x1.1 = 27,500");
  EXPECT_EQ(Format("l_s{0}_r{1}_t{2}", 0, 1, 0.1f), "l_s0_r1_t0.1");
  EXPECT_EQ(Format("{{{0}}}", 5), "{5}");
  // A placeholder without an argument or with an unknown pattern stays as written.
  EXPECT_EQ(Format("{1} {0:?} { {x} }", 5), "{1} {0:?} { {x} }");
}

}  // namespace
}  // namespace gems
