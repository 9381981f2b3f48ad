/*
 * Pins the wall clock to chosen moments in one time zone and compares what the date helpers
 * answer. The fixture sets the zone before each of its tests and puts UTC back afterwards; a Clock
 * built inside a test supplies "now". The spans at the end need neither zone nor clock.
 */
#include "foundation/util/DateUtils.h"

#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include "platform/app/Clock.h"
#include "platform/data/Resources.h"
#include "platform/data/Strings.h"

namespace gems::DateUtils {
namespace {

using namespace std::chrono;

constexpr int64_t Utc(year_month_day date, Milliseconds timeOfDay) {
  return (sys_days(date) + timeOfDay).time_since_epoch().count();
}

// The phone of a player in Athens, whose clocks are two hours ahead in winter and three in summer.
class DatesInAthens : public testing::Test {
 protected:
  DatesInAthens() { SetZone("EET-2EEST,M3.5.0/3,M10.5.0/4"); }
  ~DatesInAthens() override { SetZone("UTC0"); }

 private:
  static void SetZone(const char* zone) {
    setenv("TZ", zone, 1);
    // The C library takes over a changed TZ when tzset runs, so it has to follow setenv.
    tzset();
  }
};

TEST_F(DatesInAthens, AMomentOfTodayShowsOnlyItsTime) {
  const Resources resources({"resources"});
  const StringTable texts(resources);
  const Clock clock(Utc(2025y / March / 30, 22h));  // local 01:00 of the 31st, one day into daylight saving
  EXPECT_EQ(UTCTimeOffset(), 180min);
  // 21:05 UTC plus three hours is 00:05 on the 31st, which is today; 20:59 is still 23:59 of the
  // 30th and gets its date.
  EXPECT_EQ(ToStringDateOrHHMM(Utc(2025y / March / 30, 21h + 5min)), "00:05");
  EXPECT_EQ(ToStringDateOrHHMM(Utc(2025y / March / 30, 20h + 59min)), "30 March 23:59");
  // 2 March lies before the clocks change, so 9:00 UTC becomes 11:00 although today's offset is
  // three hours.
  EXPECT_EQ(ToStringDateOrHHMM(Utc(2025y / March / 2, 9h)), "02 March 11:00");
}

TEST_F(DatesInAthens, AnHourRangeExcludesItsEnds) {
  const struct {
    Milliseconds localTime;
    bool isInRange;
  } cases[] = {{9h, false}, {9h + 1ms, true}, {17h - 1ms, true}, {17h, false}};
  for (const auto& [localTime, isInRange] : cases) {
    const Clock clock(Utc(2025y / January / 15, localTime - 2h));
    EXPECT_EQ(IsTimeInRange(9, 17), isInRange) << localTime.count();
    EXPECT_FALSE(IsTimeInRange(17, 9));
  }
}

TEST_F(DatesInAthens, MillisecondsAndDates) {
  EXPECT_EQ(UtcDateTimeToMillisecond(MillisecondToUtcTime(86'400'000.5)), 86'400'001);
  // Local fields are read back as if they were UTC, which adds the two winter hours: 86,400,000 +
  // 7,200,000.
  EXPECT_EQ(UtcDateTimeToMillisecond(MillisecondToLocalTime(86'400'000)), 93'600'000);
  EXPECT_TRUE(IsSameYear(MillisecondToLocalTime(0), MillisecondToLocalTime(1e10)));
}

TEST(DateUtils, SpansAsText) {
  EXPECT_EQ(MilisToMMSS(125'999), "02:05");
  // Minutes do not roll over into hours here: 7,505 seconds are 125 minutes and 5 seconds.
  EXPECT_EQ(MilisToMMSS(7'505'000), "125:05");
  EXPECT_EQ(ToStringHHMM(7'505'000), "02:05");
  EXPECT_EQ(ToStringHHDDMM(100h + 2min + 5s), "100:02:05");
  EXPECT_EQ(ToDay(172'799'999), 1);
}

}  // namespace
}  // namespace gems::DateUtils
