/*
 * Checks that records turn into JSON and back without loss, that gaps in the input keep the
 * defaults, and that errors say where they are. The sample types name their fields in Visit, which
 * serves both ToJson and FromJson. Wheel gathers many kinds of field, even a pointer to another
 * Wheel, so that one round trip covers them together.
 */
#include "platform/data/Records.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <limits>
#include <map>

namespace gems {
namespace {

enum class Product { Gem, RemoveAds };
enum class Colour { Red, Black };

}  // namespace

// A specialisation has to stand in a namespace that encloses its template, so the unnamed
// namespace is closed for it and opened again below.
template <>
struct EnumNames<Colour> {
  static constexpr std::pair<Colour, std::string_view> table[] = {{Colour::Red, "red"},
                                                                  {Colour::Black, "black"}};
  // With this set, a colour is saved by its name. A Product, by contrast, is saved as a number in
  // a field and by name as a map key.
  static constexpr bool writtenAsName = true;
};

namespace {

struct Item {
  Product product = Product::Gem;
  int64_t amount = 1;
  // The order of these calls is the order of the fields in the saved text.
  void Visit(auto& f) {
    f("product_type", product);
    f("value", amount);
  }
};

struct Wheel {
  float multiplier = 2;
  std::vector<Item> slices;
  std::map<Product, Item> owned;
  std::map<int, std::string> levels;
  std::optional<int> limit = 7;
  std::shared_ptr<Wheel> next;
  std::array<float, 2> range{0, 1};
  std::vector<bool> lit;
  Colour colour = Colour::Red;
  uint64_t seed = 0;
  void Visit(auto& f) {
    f("multiplier", multiplier);
    f("slices", slices);
    f("owned", owned);
    f("levels", levels);
    f("limit", limit);
    f("next", next);
    f("range", range);
    f("lit", lit);
    f("colour", colour);
    f("seed", seed);
  }
  // Runs on loading, for nested wheels too. What it throws comes out as a JsonError with the
  // wheel's place in front, as in "next: the multiplier is negative".
  void Validate() {
    if (multiplier < 0) throw std::runtime_error("the multiplier is negative");
  }
};

TEST(Records, AreTheSameAfterSavingAndLoading) {
  Wheel wheel;
  wheel.multiplier = 1.1f;
  // Both ends of the integer range must survive: this is the least int64_t, and seed below takes
  // the largest uint64_t, which no int64_t can hold.
  wheel.slices = {{Product::RemoveAds, std::numeric_limits<int64_t>::min()}};
  wheel.owned[Product::Gem].amount = (int64_t{1} << 53) + 1;  // A double has no such number.
  wheel.levels[-3] = "a \"quoted\"\n\\ line, \u20AC";
  wheel.limit.reset();
  wheel.next = std::make_shared<Wheel>();
  wheel.range = {0.1f, 7.038531e-26f};  // Read through a double, the second becomes its neighbour.
  wheel.lit = {true, false};
  wheel.colour = Colour::Black;
  wheel.seed = std::numeric_limits<uint64_t>::max();

  const std::string text = ToJson(wheel);
  EXPECT_EQ(
      text,
      R"({"multiplier":1.1,"slices":[{"product_type":1,"value":-9223372036854775808}],)"
      R"("owned":{"Gem":{"product_type":0,"value":9007199254740993}},)"
      R"("levels":{"-3":"a \"quoted\"\n\\ line, €"},"limit":null,)"
      R"("next":{"multiplier":2,"slices":[],"owned":{},"levels":{},"limit":7,"next":null,"range":[0,1],)"
      R"("lit":[],"colour":"red","seed":0},)"
      R"("range":[0.1,7.038531e-26],"lit":[true,false],"colour":"black","seed":18446744073709551615})");
  const Wheel loaded = FromJson<Wheel>(text);
  EXPECT_EQ(loaded.range, wheel.range);
  EXPECT_EQ(ToJson(loaded), text);
}

TEST(Records, KeepDefaultsForWhatIsMissing) {
  const auto wheel = FromJson<Wheel>(
      R"( { "unknown" : [{}], "multiplier" : null, "slices" : [ {"product_type": "RemoveAds"} ], "limit" : null } )");
  // For a plain field null counts as a gap and the default stays, but an optional one is emptied
  // by it, although its default is 7.
  EXPECT_EQ(wheel.multiplier, 2);
  EXPECT_EQ(wheel.limit, std::nullopt);
  ASSERT_EQ(wheel.slices.size(), 1u);
  EXPECT_EQ(wheel.slices[0].product, Product::RemoveAds);
  EXPECT_EQ(wheel.slices[0].amount, 1);
}

TEST(Records, NameThePlaceOfAFault) {
  // Faults in a value name its path; faults in the syntax add line and column, both counted from
  // 1. The column is where reading stopped: for the leading zero it is 11, just behind the 02 in
  // columns 9 and 10.
  const struct {
    const char* text;
    const char* message;
  } faults[] = {
      {R"({"slices":[{},{"value":"many"}]})",
       R"(slices[1].value: expected a whole number that fits, found "many")"},
      {R"({"slices":[{"value":1.5}]})", "slices[0].value: expected a whole number that fits, found 1.5"},
      {R"({"seed":-1})", "seed: expected a whole number that fits, found -1"},
      {R"({"multiplier":1e300})", "multiplier: expected a number that fits, found 1e+300"},
      {R"({"slices":{}})", "slices: expected a list, found {}"},
      {R"({"colour":"green"})", R"(colour: unknown name "green")"},
      {R"({"levels":{"one":""}})", "levels.one: the key is no number that fits"},
      {R"({"range":[1]})", "range: expected 2 elements"},
      {R"({"next":{"multiplier":-1}})", "next: the multiplier is negative"},
      {R"({"slices":[{},null]})", "slices[1]: null is no element"},
      {R"({"owned":{"Gem":null}})", "owned.Gem: null is no element"},
      {R"({"range":[0,null]})", "range[1]: null is no element"},
      {R"({"items":)", "items: expected a value (line 1, column 10)"},
      {"{\"a\":\n{\"b\":[1,02]}}", "a.b[1]: number with a leading zero (line 2, column 11)"},
      {R"({"a":"open)", "a: text without an end (line 1, column 11)"},
      {R"({"a":1} x)", "text after the end (line 1, column 9)"},
      {"", "expected a value (line 1, column 1)"},
  };
  for (const auto& fault : faults) {
    try {
      FromJson<Wheel>(fault.text);
      ADD_FAILURE() << "accepted " << fault.text;
    } catch (const JsonError& error) {
      EXPECT_STREQ(error.what(), fault.message);
    }
  }
  // Deep nesting has to end in an error; a reader that calls itself for each bracket without a
  // limit would exhaust the stack.
  EXPECT_THROW(Json::Parse(std::string(100'000, '[')), JsonError);
}

TEST(Json, CanAlwaysBeSaved) {
  // Each byte that is not part of valid UTF-8 becomes one U+FFFD, so the cut sequence gives two
  // and the surrogate three.
  EXPECT_EQ(ToJson(std::string("cut \xE2\x82, lone \xFF, surrogate \xED\xA0\x80, \x01")),
            "\"cut \uFFFD\uFFFD, lone \uFFFD, surrogate \uFFFD\uFFFD\uFFFD, \\u0001\"");
  EXPECT_EQ(ToJson(std::vector<float>{std::nanf(""), INFINITY, 0.5f}), "[null,null,0.5]");
}

TEST(Json, ReadsEscapes) {
  EXPECT_EQ(FromJson<std::string>(R"("\u0041\/\ud83d\udc8e\t")"), "A/\U0001F48E\t");
  // A lone half of a surrogate pair becomes U+FFFD, and the first one must not swallow the escape
  // behind it: the A is still read.
  EXPECT_EQ(FromJson<std::string>(R"("\ud83d\u0041 \udc8e")"), "\uFFFDA \uFFFD");
}

}  // namespace
}  // namespace gems
