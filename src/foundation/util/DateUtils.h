#pragma once

#include <chrono>
#include <cstdint>
#include <string>

// Stored moments are milliseconds since 1970-01-01 00:00:00 UTC.
namespace gems::DateUtils {

using Milliseconds = std::chrono::milliseconds;
using UtcTime = std::chrono::sys_time<Milliseconds>;
using LocalTime = std::chrono::local_time<Milliseconds>;

int64_t CurrentUTCTimeToMillisecond();
int64_t CurrentUTCTimeToSecond();
// How much the device's local time is ahead of UTC.
std::chrono::minutes UTCTimeOffset();

UtcTime MillisecondToUtcTime(double milliseconds);
LocalTime MillisecondToLocalTime(double milliseconds);
// Also takes a local time, and counts it as if it were UTC.
template <typename Clock, typename Duration>
int64_t UtcDateTimeToMillisecond(std::chrono::time_point<Clock, Duration> dateTime) {
  return std::chrono::duration_cast<Milliseconds>(dateTime.time_since_epoch()).count();
}
constexpr float MiliSecondsToSeconds(float value) { return value / 1000; }
constexpr int ToDay(int64_t ms) { return static_cast<int>(ms / Milliseconds(std::chrono::days(1)).count()); }

// Whether the local time of day is between the two full hours; never true at these hours themselves, nor for
// a range across midnight.
bool IsTimeInRange(int minHour, int maxHour);
bool IsToday(LocalTime dt);
template <typename Clock, typename Duration>
bool IsSameDay(std::chrono::time_point<Clock, Duration> a, std::chrono::time_point<Clock, Duration> b) {
  return std::chrono::floor<std::chrono::days>(a) == std::chrono::floor<std::chrono::days>(b);
}
bool IsSameYear(LocalTime a, LocalTime b);

// "125:05" for two hours, five minutes and five seconds.
std::string MilisToMMSS(int64_t millisecond);
// "02:05"
std::string ToStringHHMM(int64_t milliseconds);
// "02:05:05"
std::string ToStringHHDDMM(Milliseconds ts);
// "14:05" today, "24 December 14:05" on other days.
std::string ToStringDateOrHHMM(int64_t ms);

}  // namespace gems::DateUtils
