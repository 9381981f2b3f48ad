#pragma once

#include <chrono>

#include "platform/base/Color.h"
#include "platform/data/Json.h"

// How records keep values that are no records themselves.
namespace gems {

template <typename T>
struct JsonForm;

// {"x":1,"y":2}. What is missing is 0.
template <>
struct JsonForm<Vec2> {
  static void Read(const Json& from, Vec2& into, const JsonPlace& place);
  static Json Write(Vec2 vector);
};
template <>
struct JsonForm<Vec3> {
  static void Read(const Json& from, Vec3& into, const JsonPlace& place);
  static Json Write(Vec3 vector);
};

// "#FFA63F", or {"r":1,"g":0.65,"b":0.25,"a":1}, where what is missing is 1.
template <>
struct JsonForm<Color> {
  static void Read(const Json& from, Color& into, const JsonPlace& place);
  static Json Write(Color color);
};

// "2025-03-01T08:30:00.0000000Z". An offset such as +02:00 is read, too; without one the time counts as UTC.
template <>
struct JsonForm<std::chrono::sys_time<std::chrono::milliseconds>> {
  using Moment = std::chrono::sys_time<std::chrono::milliseconds>;
  static void Read(const Json& from, Moment& into, const JsonPlace& place);
  static Json Write(Moment moment);
};

}  // namespace gems
