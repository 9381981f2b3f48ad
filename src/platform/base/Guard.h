#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <typeinfo>

namespace gems {

// The readable name of a type, without the project's namespace.
std::string TypeName(const std::type_info& type);

// Logs what is being thrown at this moment, with its place. Only inside a catch block.
void LogCurrentException(std::string_view place);
void LogException(std::exception_ptr error, std::string_view place);

// Runs foreign code (a callback, a click, an event handler). One that throws is logged with its place and
// must not take the frame down with it. Returns false then.
template <typename F>
bool Guarded(std::string_view place, F&& run) {
  try {
    run();
    return true;
  } catch (...) {
    LogCurrentException(place);
    return false;
  }
}

// The same for a member of some type; the place is put together only when it is needed.
template <typename F>
bool Guarded(const std::type_info& type, std::string_view member, F&& run) {
  try {
    run();
    return true;
  } catch (...) {
    LogCurrentException(TypeName(type).append(member));
    return false;
  }
}

}  // namespace gems
