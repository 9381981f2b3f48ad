/*
 * Turns UTC milliseconds into local times, compares days and years, and formats durations and
 * moments as text. Local times go through OffsetAt, so each moment gets the offset in force at
 * that moment and not today's. The formatters cut off what is left of a smaller unit instead of
 * rounding.
 */
#include "foundation/util/DateUtils.h"

#include <fmt/format.h>
#include <time.h>

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/data/Amounts.h"
#include "platform/data/Strings.h"

namespace gems::DateUtils {
namespace {

using namespace std::chrono;

// The offset of the device's time zone at that moment, which daylight saving changes.
seconds OffsetAt(UtcTime moment) {
  // Rounds down also before 1970, where a plain cast would round towards zero: -1 ms belongs to
  // second -1.
  const time_t time = floor<seconds>(moment).time_since_epoch().count();
  tm local{};
  // Without a local time the moment counts as UTC.
  return localtime_r(&time, &local) ? seconds(local.tm_gmtoff) : 0s;
}

LocalTime ToLocal(UtcTime moment) { return LocalTime(moment.time_since_epoch() + OffsetAt(moment)); }

UtcTime Now() { return UtcTime(Milliseconds(CurrentUTCTimeToMillisecond())); }

year_month_day DateOf(LocalTime moment) { return year_month_day(floor<days>(moment)); }

}  // namespace

int64_t CurrentUTCTimeToMillisecond() { return Clock::Get().UtcNowMs(); }

int64_t CurrentUTCTimeToSecond() { return CurrentUTCTimeToMillisecond() / 1000; }

minutes UTCTimeOffset() { return ceil<minutes>(OffsetAt(Now())); }

UtcTime MillisecondToUtcTime(double milliseconds) {
  return UtcTime(Milliseconds(ToInteger(std::round(milliseconds))));
}

LocalTime MillisecondToLocalTime(double milliseconds) { return ToLocal(MillisecondToUtcTime(milliseconds)); }

bool IsTimeInRange(int minHour, int maxHour) {
  const LocalTime now = ToLocal(Now());
  const Milliseconds timeOfDay = now - floor<days>(now);
  // Both ends are excluded: from 9 to 17, exactly 9:00:00.000 is outside. minHour has to be the
  // smaller one.
  return timeOfDay > hours(minHour) && timeOfDay < hours(maxHour);
}

bool IsToday(LocalTime dt) { return IsSameDay(dt, ToLocal(Now())); }

bool IsSameYear(LocalTime a, LocalTime b) { return DateOf(a).year() == DateOf(b).year(); }

std::string MilisToMMSS(int64_t millisecond) {
  const int64_t seconds = millisecond / 1000;
  // Minutes don't wrap at the hour: 3,725,000 ms gives "62:05".
  return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

std::string ToStringHHMM(int64_t milliseconds) {
  const int64_t minutes = milliseconds / 60'000;
  // Hours don't wrap at the day: 90,000,000 ms gives "25:00".
  return fmt::format("{:02}:{:02}", minutes / 60, minutes % 60);
}

std::string ToStringHHDDMM(Milliseconds ts) {
  // 3,725,000 ms gives "01:02" from ToStringHHMM and 3725 % 60 = 5, so "01:02:05".
  return fmt::format("{}:{:02}", ToStringHHMM(ts.count()), ts.count() / 1000 % 60);
}

std::string ToStringDateOrHHMM(int64_t ms) {
  const LocalTime moment = ToLocal(UtcTime(Milliseconds(ms)));
  // The time since local midnight is formatted like a duration.
  const std::string time = ToStringHHMM((moment - floor<days>(moment)).count());
  if (IsToday(moment)) return time;
  const year_month_day date = DateOf(moment);
  const unsigned month = static_cast<unsigned>(date.month());
  // The month's number goes into the key without a leading zero, as in MONTH.3.
  return fmt::format("{:02} {} {}", static_cast<unsigned>(date.day()),
                     StringTable::Get().Text(fmt::format("MONTH.{}", month)), time);
}

}  // namespace gems::DateUtils
