#include "frame/stakes/FreePlay.h"

#include <algorithm>

#include "foundation/saving/PrefsUtils.h"

namespace gems::FreePlay {
namespace {

constexpr const char* kKey = "free_play";

}  // namespace

int64_t Bet() { return std::max<int64_t>(0, PrefsUtils::GetValue(kKey, int64_t{0})); }

// There is only one at a time: of two, the better one.
void Keep(int64_t bet) { PrefsUtils::SetValue(kKey, std::max(bet, Bet())); }

void Use() {
  if (PrefsUtils::HasKey(kKey)) PrefsUtils::DeleteKey(kKey);
}

}  // namespace gems::FreePlay
