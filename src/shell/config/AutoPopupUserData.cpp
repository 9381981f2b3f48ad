/*
 * Decides whether an automatic popup is due and notes when it was shown. Type picks the path, and
 * LastShown holds milliseconds or plays accordingly.
 */
#include "shell/config/AutoPopupUserData.h"

#include <stdexcept>

#include "foundation/util/DateUtils.h"
#include "platform/app/Clock.h"
#include "platform/data/Amounts.h"

namespace gems {

bool AutoPopupUserData::IsReady(int64_t totalPlayCount) const {
  switch (Type) {
    case AutoLBReadyType::Time: return IsTimeReady();
    case AutoLBReadyType::PlayCount: return IsPlayCountReady(totalPlayCount);
  }
  throw std::invalid_argument("An automatic popup has the unknown type " +
                              std::to_string(static_cast<int>(Type)) + ".");
}

// A showing further ahead than the interval is of a clock that was set back since.
bool AutoPopupUserData::IsTimeReady() const {
  const int64_t since = SubtractSaturated(DateUtils::CurrentUTCTimeToMillisecond(), LastShown);
  // With an Interval of 60000, a showing 20 s ago or 20 s ahead still blocks, one 90 s ahead
  // doesn't. Interval is widened first, because negating the smallest int would overflow.
  if (-int64_t{Interval} <= since && since <= Interval) return false;
  return Clock::Get().Time() * 1000 > static_cast<float>(InitialDelay);
}

bool AutoPopupUserData::IsPlayCountReady(int64_t totalPlayCount) const {
  // Last shown at play 40 with an Interval of 25, it is due from play 65 on.
  return totalPlayCount >= (LastShown >= 1 ? AddSaturated(LastShown, Interval) : InitialDelay);
}

void AutoPopupUserData::Showed(int64_t playCount) {
  LastShown = Type == AutoLBReadyType::Time ? DateUtils::CurrentUTCTimeToMillisecond() : playCount;
}

void AutoPopupUserData::OverrideData(const AutoPopupUserData& saved) {
  if (saved.Type == Type) LastShown = saved.LastShown;
}

}  // namespace gems
