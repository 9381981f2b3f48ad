/*
 * Writes log lines and caught errors into the report file under "crash_reports".
 */
#include "platform/services/CrashReports.h"

#include "platform/base/Guard.h"
#include "platform/services/ReportFile.h"

namespace gems {

void CrashReports::Log(std::string_view line) {
  ReportFile::Get().Write("crash_reports", "log", {{"line", line}});
}

void CrashReports::Record(std::exception_ptr error) {
  std::string type = "unknown", message;
  // Throwing it again reveals what the pointer holds, so it must not be null. What isn't a
  // std::exception stays "unknown" with no message.
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& exception) {
    type = TypeName(typeid(exception));
    message = exception.what();
  } catch (...) {
  }
  ReportFile::Get().Write("crash_reports", "exception", {{"type", type}, {"message", message}});
}

}  // namespace gems
