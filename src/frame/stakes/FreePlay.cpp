#include "frame/stakes/FreePlay.h"

#include <algorithm>

#include "foundation/saving/PrefsUtils.h"

namespace gems::FreePlay {
namespace {

constexpr const char *kKey = "free_play", *kChipsKey = "free_play_chips";

}  // namespace

int64_t Bet() { return std::max<int64_t>(0, PrefsUtils::GetValue(kKey, int64_t{0})); }

int Chips() { return std::max(0, PrefsUtils::GetValue(kChipsKey, 0)); }

// There is only one at a time: of two, the better one.
void Keep(int64_t bet, int chips) {
  PrefsUtils::SetValue(kKey, std::max(bet, Bet()));
  if (chips > 0) PrefsUtils::SetValue(kChipsKey, std::max(chips, Chips()));
}

void Use() {
  for (const char* key : {kKey, kChipsKey}) {
    if (PrefsUtils::HasKey(key)) PrefsUtils::DeleteKey(key);
  }
}

}  // namespace gems::FreePlay
