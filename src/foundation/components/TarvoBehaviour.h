#pragma once

#include "foundation/components/ServiceManager.h"
#include "foundation/events/Observer.h"
#include "platform/objects/Component.h"

namespace gems {

class AccountViewModel;
class AuthenticationManager;
class GameConfigs;
class ITutorialService;
class LeaderboardManager;

// What the start-up object holds for everybody. It exists before the first component of the game is created.
struct AppContext : Current<AppContext> {
  AccountViewModel* account = nullptr;
  GameConfigs* configs = nullptr;
  AuthenticationManager* authManager = nullptr;
  LeaderboardManager* leaderboardManager = nullptr;  // an edition may have none
};

// Base of nearly every component of the game: what all of them read, and the events.
class TarvoBehaviour : public Component {
 public:
  AccountViewModel& Account() const { return *AppContext::Get().account; }
  GameConfigs& Configs() const { return *AppContext::Get().configs; }
  // A template only so that those who use it include the interface, and nobody else does.
  template <typename Service = ITutorialService>
  Service& TutorialService() const {
    return ServiceManager::Get<Service>();
  }

 protected:
  // Subscribe(&Board::OnPlay) with `void OnPlay(const PlayEvent&)`. It ends by itself as Hear does.
  template <Event T, typename Self>
  void Subscribe(void (Self::*handler)(const T&)) {
    EndsByItself(Observer::Get<T>().Subscribe(static_cast<Self&>(*this), handler));
  }
  template <Event T, typename Self>
  void SubscribePrimary(void (Self::*handler)(const T&)) {
    EndsByItself(Observer::Get<T>().SubscribePrimary(static_cast<Self&>(*this), handler));
  }
  // For what ends earlier.
  template <Event T, typename Self>
  void Unsubscribe(void (Self::*handler)(const T&)) {
    Observer::Get<T>().Unsubscribe(static_cast<Self&>(*this), handler);
  }
};

}  // namespace gems
