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

bool AutoPopupUserData::IsTimeReady() const {
  if (AddSaturated(LastShown, Interval) >= DateUtils::CurrentUTCTimeToMillisecond()) return false;
  return Clock::Get().Time() * 1000 > static_cast<float>(InitialDelay);
}

bool AutoPopupUserData::IsPlayCountReady(int64_t totalPlayCount) const {
  return totalPlayCount >= (LastShown >= 1 ? AddSaturated(LastShown, Interval) : InitialDelay);
}

void AutoPopupUserData::Showed(int64_t playCount) {
  LastShown = Type == AutoLBReadyType::Time ? DateUtils::CurrentUTCTimeToMillisecond() : playCount;
}

void AutoPopupUserData::OverrideData(const AutoPopupUserData& saved) {
  if (saved.Type == Type) LastShown = saved.LastShown;
}

}  // namespace gems
