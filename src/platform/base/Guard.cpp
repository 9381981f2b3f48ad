/*
 * Makes type names readable and writes caught exceptions to the log.
 */
#include "platform/base/Guard.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "platform/base/Log.h"

namespace gems {

std::string TypeName(const std::type_info& type) {
  int status = 0;
  // The demangler allocates its result with malloc, hence std::free as the deleter.
  std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                  std::free);
  // On failure the pointer is null, so the raw name stands in.
  std::string name = status == 0 ? readable.get() : type.name();
  if (name.starts_with("gems::")) name.erase(0, 6);
  return name;
}

void LogCurrentException(std::string_view place) { LogException(std::current_exception(), place); }

void LogException(std::exception_ptr error, std::string_view place) {
  try {
    // Throwing again is the way to reach the exception's real type; the pointer must not be null.
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    LogError("{}: {} ({})", place, e.what(), TypeName(typeid(e)));
  } catch (...) {
    LogError("{}: unknown error", place);
  }
}

}  // namespace gems
