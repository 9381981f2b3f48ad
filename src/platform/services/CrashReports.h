#pragma once

#include <exception>
#include <string_view>

namespace gems {

// What the makers of the app get to see when something went wrong. Nothing that tells who the player is
// belongs in here.
namespace CrashReports {

// A line that comes with the next report.
void Log(std::string_view line);
// An error that the player did not notice.
void Record(std::exception_ptr error);

}  // namespace CrashReports
}  // namespace gems
