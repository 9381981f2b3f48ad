/*
 * Pins down how loose Json values turn into typed ones, and the edges of two small containers. A
 * single value that does not fit gives the fallback, but broken text where a record is wanted
 * raises JsonError instead.
 */
#include "foundation/util/CollectionUtils.h"

#include <gtest/gtest.h>

#include <map>
#include <vector>

#include "foundation/util/DictionaryWithDefault.h"
#include "foundation/util/FixedSizedQueue.h"

namespace gems {
namespace {

using CollectionUtils::TryConvert;
using CollectionUtils::TryGetVariable;

TEST(CollectionUtils, ValuesConvertOrGiveTheFallback) {
  EXPECT_EQ(TryConvert(Json(int64_t{5}), -1), 5);
  // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
  EXPECT_EQ(TryConvert(Json(2.5), -1), 2);
  EXPECT_EQ(TryConvert(Json(3.5), -1), 4);
  EXPECT_EQ(TryConvert(Json("12"), -1), 12);
  EXPECT_EQ(TryConvert(Json(true), -1), 1);
  EXPECT_EQ(TryConvert(Json("True"), false), true);
  EXPECT_EQ(TryConvert(Json(0.5f), false), true);
  EXPECT_EQ(TryConvert(Json("0.25"), 1.0f), 0.25f);

  EXPECT_EQ(TryConvert(Json("abc"), -1), -1);
  EXPECT_EQ(TryConvert(Json("12 gems"), -1), -1);
  // 3e9 is beyond the 2147483647 an int can hold.
  EXPECT_EQ(TryConvert(Json(3e9), -1), -1);
  EXPECT_EQ(TryConvert(Json(1e30), int64_t{-1}), -1);
  EXPECT_EQ(TryConvert(Json(), -1), -1);
  EXPECT_EQ(TryConvert(Json("maybe"), true), true);
}

TEST(CollectionUtils, AVariableMayHoldARecordAsText) {
  // Text is parsed when a list is asked for, but "name", asked for as a string, comes back as it
  // stands. A parsed "null" gives an empty list, not the fallback.
  const std::map<std::string, Json> variables{
      {"list", "[1,2]"}, {"none", "null"}, {"broken", "[1,"}, {"name", "[1]"}, {"ready", Json::List{3}}};
  using Numbers = std::vector<int>;
  const Numbers fallback{9};
  EXPECT_EQ(TryGetVariable(variables, "list", fallback), (Numbers{1, 2}));
  EXPECT_EQ(TryGetVariable(variables, "ready", fallback), Numbers{3});
  EXPECT_EQ(TryGetVariable(variables, "none", fallback), Numbers{});
  EXPECT_EQ(TryGetVariable(variables, "absent", fallback), fallback);
  EXPECT_THROW(TryGetVariable(variables, "broken", fallback), JsonError);
  EXPECT_EQ(TryGetVariable(variables, "name", std::string("x")), "[1]");
}

TEST(FixedSizedQueue, TheOldestItemsMakeRoom) {
  FixedSizedQueue<int> queue(3);
  for (int i = 1; i <= 4; ++i) queue.Enqueue(i);
  EXPECT_EQ(std::vector(queue.begin(), queue.end()), (std::vector{2, 3, 4}));
  // With Limit at 1 the next Enqueue pushes out all older items, so 5 is the only one left.
  queue.Limit = 1;
  queue.Enqueue(5);
  EXPECT_EQ(queue.Dequeue(), 5);
  EXPECT_THROW(queue.Dequeue(), std::logic_error);
  queue.Limit = 0;
  EXPECT_THROW(queue.Enqueue(6), std::logic_error);
}

TEST(DictionaryWithDefault, AskingAddsNothing) {
  DictionaryWithDefault<std::string, int> prices(10);
  prices.insert_or_assign("spin", 3);
  EXPECT_EQ(prices["spin"], 3);
  EXPECT_EQ(prices["ball"], 10);
  // The question above did not store "ball", so its price follows the new default.
  prices.DefaultValue = 20;
  EXPECT_EQ(prices["ball"], 20);
  EXPECT_EQ(prices.size(), 1u);
}

}  // namespace
}  // namespace gems
