/*
 * Stores values through PrefsUtils and compares both the raw text in the store and the value read
 * back. Values are kept as JSON under the member "d". They are read once within the same run and
 * once through AfterRestart, which has only the store to go by. Further tests cover older plain
 * entries, unreadable ones, and saves that finish after a younger change.
 */
#include "foundation/saving/PrefsUtils.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/data/JsonForms.h"

namespace gems {
namespace {

struct PrefsUtilsTest : testing::Test {
  Engine engine{{}};
  Store& store = *engine.store;

  // What a run after this one reads: the store stays, what the run knew is gone.
  template <typename T>
  T AfterRestart(std::string_view key, T fallback) {
    // The fresh locals have to stay in scope until GetValue has returned, although nothing names
    // them again.
    const AppLocals next;
    return PrefsUtils::GetValue(key, fallback);
  }
};

TEST_F(PrefsUtilsTest, KeepsEveryKindOfValueAcrossRuns) {
  const auto check = [&](const auto& value, const char* text) {
    PrefsUtils::SetValue("key", value);
    EXPECT_EQ(store.GetText("key"), text);
    // Each value checked differs from this empty default, so a read that silently fell back to it
    // would fail.
    const std::remove_cvref_t<decltype(value)> fallback{};
    EXPECT_EQ(PrefsUtils::GetValue("key", fallback), value);
    EXPECT_EQ(AfterRestart("key", fallback), value) << text;
  };
  check(true, R"({"d":true})");
  check(INT64_MIN, R"({"d":-9223372036854775808})");
  // The shortest text that gives the same float again is stored, not the longer digits of its
  // double value.
  check(0.1f, R"({"d":0.1})");
  check(std::string("a\"b"), R"({"d":"a\"b"})");
  check(std::vector<float>{1.5f, 2}, R"({"d":[1.5,2]})");
  check(Vec3(1, 2.5f, -3), R"({"d":{"x":1,"y":2.5,"z":-3}})");
  check(std::chrono::sys_time<std::chrono::milliseconds>(std::chrono::milliseconds(1'740'817'800'007)),
        R"({"d":"2025-03-01T08:30:00.0070000Z"})");
}

TEST_F(PrefsUtilsTest, ReadsValuesOfOlderVersionsAndRewritesThem) {
  store.SetInteger("int", 7);
  EXPECT_EQ(PrefsUtils::GetValue("int", 0), 7);
  EXPECT_EQ(store.GetText("int"), R"({"d":7})");
  store.SetInteger("flag", 1);
  EXPECT_TRUE(PrefsUtils::GetValue("flag", false));
  EXPECT_EQ(store.GetText("flag"), R"({"d":true})");
  store.SetInteger("off", 0);
  EXPECT_FALSE(PrefsUtils::GetValue("off", false));
  EXPECT_EQ(store.GetInteger("off", 5), 0);  // left alone: it says no more than the default
  store.SetText("long", "12");
  EXPECT_EQ(PrefsUtils::GetValue("long", int64_t{0}), 12);
  // Parts that are no numbers are dropped, and the rest keep their order: "1,a,3" becomes 1 and 3.
  store.SetText("list", "1,a,3");
  EXPECT_EQ(PrefsUtils::GetValue("list", std::vector<int>()), (std::vector<int>{1, 3}));
  store.SetText("text", "hello");
  EXPECT_EQ(PrefsUtils::GetValue("text", std::string()), "hello");
  EXPECT_EQ(store.GetText("text"), R"({"d":"hello"})");
}

TEST_F(PrefsUtilsTest, WhatCannotBeReadGivesTheDefaultAndStays) {
  // In turn: no JSON at all, JSON cut short, a value of another type, and a number beyond 64 bits.
  // The stored text must stay as it was.
  for (const char* text : {"x", R"({"d":)", R"({"d":"x"})", R"({"d":99999999999999999999})"}) {
    store.SetText("key", text);
    EXPECT_EQ(PrefsUtils::GetValue("key", int64_t{5}), 5) << text;
    EXPECT_EQ(store.GetText("key"), text);
  }
  PrefsUtils::SetValue("name", std::string("a"));
  // A value set in this run and read as another type throws, whereas a mismatch found in the
  // store, as above, gives the default.
  EXPECT_THROW(PrefsUtils::GetValue("name", 5), JsonError);
  PrefsUtils::DeleteKey("name");
  EXPECT_EQ(PrefsUtils::GetValue("name", 5), 5);
}

TEST_F(PrefsUtilsTest, ALateSaveNeverLandsOnAYoungerOne) {
  const auto saveOnWorker = [](int balance) {
    PrefsUtils::Save("owned", Json::Object{{"gems", balance}}).Forget();
  };
  // The save is started but not awaited, so the younger SetValue comes before its end. The frame
  // lets the save run on, and 800 must still stand.
  saveOnWorker(900);
  PrefsUtils::SetValue("owned", std::string(R"({"gems":800})"));
  engine.Frame(0.1);
  EXPECT_EQ(PrefsUtils::GetValue("owned", std::string()), R"({"gems":800})");

  saveOnWorker(700);
  saveOnWorker(600);
  engine.Frame(0.1);
  engine.Frame(0.1);
  // The object is stored as text within the JSON string, hence the escaped quotes. Of two pending
  // saves the one started last wins.
  EXPECT_EQ(store.GetText("owned"), R"({"d":"{\"gems\":600}"})");

  saveOnWorker(500);
  // Deleting counts as a younger change too: the pending 500 must not bring the key back.
  PrefsUtils::DeleteKey("owned");
  engine.Frame(0.1);
  engine.Frame(0.1);
  EXPECT_FALSE(store.Has("owned"));
}

}  // namespace
}  // namespace gems
