/*
 * Turns vectors, colours and moments into JSON values and back. ReadJson and ToJsonValue try these
 * forms ahead of their other branches, the one for null included, so each Read settles for itself
 * what null means: vectors and colours fall back to their defaults, while a moment reports an
 * error. Members go through FieldReader, which adds their names to the path in error messages.
 */
#include "platform/data/JsonForms.h"

#include <fmt/core.h>

#include <cstdio>
#include <optional>

#include "platform/data/Records.h"

namespace gems {
namespace {

using namespace std::chrono;
using Moment = sys_time<milliseconds>;

std::optional<Moment> ParseMoment(const std::string& text) {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, length = 0;
  // %n sets length only after all six numbers have matched, so 0 marks a text that broke off
  // early.
  std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d%n", &year, &month, &day, &hour, &minute, &second,
              &length);
  const year_month_day date = std::chrono::year(year) / month / day;
  // ok() turns away days such as 30 February, which sys_days would carry over into March.
  if (length == 0 || !date.ok()) return std::nullopt;
  Moment moment = sys_days(date) + hours(hour) + minutes(minute) + seconds(second);

  const char* rest = text.c_str() + length;
  if (*rest == '.') {
    // The digits count 100, 10 and 1 ms: .25 adds 200 + 50. From the fourth digit on, unit is 0
    // and nothing is added.
    for (int unit = 100; *++rest >= '0' && *rest <= '9'; unit /= 10)
      moment += milliseconds(unit * (*rest - '0'));
  }
  char sign = 0;
  // A closing Z gives fewer than three matches and leaves the time alone. The offset is taken off
  // again to reach UTC: 08:30+02:00 becomes 06:30.
  if (std::sscanf(rest, "%c%2d:%2d", &sign, &hour, &minute) == 3) {
    const minutes offset = hours(hour) + minutes(minute);
    moment += sign == '-' ? offset : -offset;
  }
  return moment;
}

}  // namespace

void JsonForm<Vec2>::Read(const Json& from, Vec2& into, const JsonPlace& place) {
  // FieldReader leaves missing members untouched, so old content has to go first.
  into = {};
  FieldReader fields(from, place);
  fields("x", into.x);
  fields("y", into.y);
}

Json JsonForm<Vec2>::Write(Vec2 vector) { return Json::Object{{"x", vector.x}, {"y", vector.y}}; }

void JsonForm<Vec3>::Read(const Json& from, Vec3& into, const JsonPlace& place) {
  into = {};
  FieldReader fields(from, place);
  fields("x", into.x);
  fields("y", into.y);
  fields("z", into.z);
}

Json JsonForm<Vec3>::Write(Vec3 vector) {
  return Json::Object{{"x", vector.x}, {"y", vector.y}, {"z", vector.z}};
}

void JsonForm<Color>::Read(const Json& from, Color& into, const JsonPlace& place) {
  into = {};
  if (const std::string* text = from.AsString()) {
    const auto color = Color::Parse(*text);
    if (!color) place.FailExpecting("a colour", from);
    into = *color;
    return;
  }
  FieldReader fields(from, place);
  fields("r", into.r);
  fields("g", into.g);
  fields("b", into.b);
  fields("a", into.a);
}

Json JsonForm<Color>::Write(Color color) {
  return Json::Object{{"r", color.r}, {"g", color.g}, {"b", color.b}, {"a", color.a}};
}

void JsonForm<Moment>::Read(const Json& from, Moment& into, const JsonPlace& place) {
  const std::string* text = from.AsString();
  const auto moment = text ? ParseMoment(*text) : std::nullopt;
  if (!moment) place.FailExpecting("a date and time", from);
  into = *moment;
}

Json JsonForm<Moment>::Write(Moment moment) {
  // Rounds down rather than towards zero, so that the time of day is not negative before 1970.
  const auto day = floor<days>(moment);
  const year_month_day date(day);
  const hh_mm_ss time(moment - day);
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}0000Z", int(date.year()),
                     unsigned(date.month()), unsigned(date.day()), time.hours().count(),
                     time.minutes().count(), time.seconds().count(), time.subseconds().count());
}

}  // namespace gems
