#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <string>

#include "platform/base/AppLocal.h"
#include "platform/data/Json.h"
#include "platform/tasks/Task.h"

namespace gems {

// Values that can be changed from afar. What was fetched counts only once it is activated, so that no value
// changes in the middle of a game.
class RemoteConfigService {
 public:
  // Numbers, flags and texts as they are; records and lists as their JSON text.
  using Values = std::map<std::string, Json, std::less<>>;
  enum class FetchStatus { None, Success, Failure };

  static RemoteConfigService& Get() { return AppLocal<RemoteConfigService>(); }
  RemoteConfigService();

  // Puts in force what was fetched last, also by an earlier run. False when it was in force already.
  Task<bool> ActivateAsync();
  // Without a connection an earlier answer will do that is younger than this. Fails with a ServiceError.
  Task<> FetchAsync(std::chrono::milliseconds largestAge);
  FetchStatus lastFetchStatus() const { return _lastFetchStatus; }

  // Nobody changes these any more, so workers may read them.
  std::shared_ptr<const Values> active() const { return _active; }

 private:
  struct Answer {
    int64_t receivedAtMs = 0;
    Values values;
    void Visit(auto& f) {
      f("received_at_ms", receivedAtMs);
      f("values", values);
    }
  };

  Task<Answer> AskServer(std::chrono::milliseconds largestAge);

  Answer _fetched;
  FetchStatus _lastFetchStatus = FetchStatus::None;
  std::shared_ptr<const Values> _active = std::make_shared<Values>();
};

}  // namespace gems
