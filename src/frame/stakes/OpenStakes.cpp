/*
 * Keeps the open amounts in memory and rewrites the stored copy when what is owed changes, so the
 * next start finds what was not closed. The constructor sums that copy by place into _leftOver.
 * These sums stay apart from new stakes, but are part of each Save until PayLeftOver raises them
 * as purchases.
 */
#include "frame/stakes/OpenStakes.h"

#include <algorithm>
#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

// A list of the amounts owed, and what each is owed for, up to the last that comes from no round.
constexpr const char* kKey = "open_stakes";
constexpr const char* kPlacesKey = "open_stakes_places";

}  // namespace

OpenStakes::OpenStakes() {
  const auto owed = PrefsUtils::GetValue(kKey, std::vector<int64_t>());
  auto places = PrefsUtils::GetValue(kPlacesKey, std::vector<EconomyPlace>());
  places.resize(owed.size(), EconomyPlace::Play);
  for (size_t i = 0; i < owed.size(); ++i) {
    if (owed[i] > 0) _leftOver[places[i]] = AddSaturated(_leftOver[places[i]], owed[i]);
  }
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

OpenStakes::Id OpenStakes::Promise(int64_t owed, EconomyPlace place) {
  _stakes.push_back({Id{++_lastId}, owed, place, true});
  Save();
  return _stakes.back().id;
}

void OpenStakes::Change(Id id, int64_t owed) {
  const auto stake = std::ranges::find(_stakes, id, &Stake::id);
  // A stake that is already closed is ignored, and an unchanged amount costs no write.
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
  // Amounts of 0 are not stored, so removing only such stakes needs no write.
  if (owed > 0) Save();
  return owed;
}

void OpenStakes::PayLeftOver() {
  if (_leftOver.empty()) return;
  // The sums are emptied before the first event is raised, so a call or a Save from within a
  // handler does not count them again.
  for (const auto& [place, owed] : std::exchange(_leftOver, {})) {
    Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, owed}}, .Place = place});
  }
  Save();
}

void OpenStakes::Save() const {
  std::vector<int64_t> amounts;
  std::vector<EconomyPlace> places;
  const auto note = [&](int64_t owed, EconomyPlace place) {
    if (owed <= 0) return;
    amounts.push_back(owed);
    if (place == EconomyPlace::Play) return;
    // Places are filled up only as far as needed: for 50 from a round, 20 from elsewhere and 30
    // from a round, two are stored. The constructor takes the missing third as Play.
    places.resize(amounts.size(), EconomyPlace::Play);
    places.back() = place;
  };
  for (const auto& [place, owed] : _leftOver) note(owed, place);
  for (const Stake& stake : _stakes) note(stake.owed, stake.place);
  PrefsUtils::SetValue(kKey, amounts);
  PrefsUtils::SetValue(kPlacesKey, places);
}

}  // namespace gems
