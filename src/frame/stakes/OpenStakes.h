#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "foundation/events/Products.h"
#include "platform/base/AppLocal.h"

namespace gems {

// What the player is owed: by rounds whose stake is spent and whose outcome is drawn, and by popups that show a
// reward. It is stored in the frame that decides it and leaves in the frame that pays, together with the
// balance. So a player whose phone dies in between gets, once, what was already his.
//
//   _stake = OpenStakes::Get().Open(win);      // with the bet
//   OpenStakes::Get().Change(_stake, newWin);  // in a round of several steps; 0 when all is lost
//   OpenStakes::Get().Close(_stake);           // with the credit
class OpenStakes {
 public:
  enum class Id : int64_t { None };

  OpenStakes();
  static OpenStakes& Get() { return AppLocal<OpenStakes>(); }

  Id Open(int64_t owed) { return Open(std::span(&owed, 1)).front(); }
  // For plays of many chips: one write for all.
  std::vector<Id> Open(std::span<const int64_t> owed);
  // Of a reward outside a round, such as that of a video.
  Id Promise(int64_t owed, EconomyPlace place);
  void Change(Id id, int64_t owed);
  void Close(Id id);
  // For rounds that ended without paying; tells what they owed in all. Promises stay.
  int64_t CloseAll();

  // Credits what an app that was cut off still owed. Once; the home screen does it when it is first shown.
  void PayLeftOver();

 private:
  struct Stake {
    Id id;
    int64_t owed;
    EconomyPlace place = EconomyPlace::Play;
    bool isPromise = false;
  };
  void Save() const;

  std::vector<Stake> _stakes;
  std::map<EconomyPlace, int64_t> _leftOver;
  int64_t _lastId = 0;
};

}  // namespace gems
