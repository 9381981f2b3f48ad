#include "frame/stakes/OpenStakes.h"

#include <algorithm>
#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

// A list of the amounts owed. Their order means nothing.
constexpr const char* kKey = "open_stakes";

}  // namespace

OpenStakes::OpenStakes() {
  for (int64_t owed : PrefsUtils::GetValue(kKey, std::vector<int64_t>())) _leftOver = AddSaturated(_leftOver, owed);
}

std::vector<OpenStakes::Id> OpenStakes::Open(std::span<const int64_t> owed) {
  std::vector<Id> ids;
  for (int64_t amount : owed) {
    ids.push_back(Id{++_lastId});
    _stakes.push_back({ids.back(), amount});
  }
  Save();
  return ids;
}

OpenStakes::Id OpenStakes::Promise(int64_t owed) {
  _stakes.push_back({Id{++_lastId}, owed, true});
  Save();
  return _stakes.back().id;
}

void OpenStakes::Change(Id id, int64_t owed) {
  const auto stake = std::ranges::find(_stakes, id, &Stake::id);
  if (stake == _stakes.end() || stake->owed == owed) return;
  stake->owed = owed;
  Save();
}

void OpenStakes::Close(Id id) {
  if (std::erase_if(_stakes, [id](const Stake& stake) { return stake.id == id; }) > 0) Save();
}

int64_t OpenStakes::CloseAll() {
  int64_t owed = 0;
  std::erase_if(_stakes, [&owed](const Stake& stake) {
    if (!stake.isPromise) owed = AddSaturated(owed, stake.owed);
    return !stake.isPromise;
  });
  if (owed > 0) Save();
  return owed;
}

void OpenStakes::PayLeftOver() {
  const int64_t owed = std::exchange(_leftOver, 0);
  if (owed <= 0) return;
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, owed}}, .Place = EconomyPlace::Play});
  Save();
}

void OpenStakes::Save() const {
  std::vector<int64_t> owed;
  for (const Stake& stake : _stakes) {
    if (stake.owed > 0) owed.push_back(stake.owed);
  }
  if (_leftOver > 0) owed.push_back(_leftOver);
  PrefsUtils::SetValue(kKey, owed);
}

}  // namespace gems
