/*
 * Runs a shown number towards its end as a coroutine, one step each frame.
 */
#include "foundation/util/EnumerableUtils.h"

#include "platform/app/Clock.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Routine.h"

namespace gems::EnumerableUtils {

Routine CountTo(int64_t current, int64_t changeAmount, std::function<void(int64_t, int64_t)> onValueUpdate,
                Seconds targetTime) {
  if (changeAmount != 0) {
    // A target time of zero skips the loop, and with it the division.
    for (Seconds elapsed{}; elapsed < targetTime; elapsed += Clock::Get().DeltaTime()) {
      // Taken from the whole change each time, so rounding errors don't add up.
      const int64_t part = TimesTruncated(changeAmount, elapsed / targetTime);
      onValueUpdate(AddSaturated(current, part), SubtractSaturated(changeAmount, part));
      co_yield OneFrame{};
    }
  }
  onValueUpdate(AddSaturated(current, changeAmount), 0);
}

}  // namespace gems::EnumerableUtils
