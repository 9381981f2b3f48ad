#pragma once

#include <stdexcept>
#include <string>

#include "platform/tasks/Task.h"

namespace gems {

// A service on the network could not be reached, or said no. What callers expect they tell by the reason.
class ServiceError : public std::runtime_error {
 public:
  enum class Reason { NoConnection, NotSignedIn, NotFound, Refused };

  ServiceError(Reason reason, const std::string& message) : std::runtime_error(message), reason(reason) {}

  Reason reason;
};

// The way to a server and back: ends in a later frame, and without a connection with a ServiceError.
Task<> RoundTrip();

}  // namespace gems
