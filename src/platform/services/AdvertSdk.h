#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/AppLocal.h"
#include "platform/base/Color.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Task.h"

namespace gems {

struct AdvertInfo {
  std::string adUnitId, format, network, creativeId;
  std::string placement;  // the text that it was shown with
  double revenue = 0;     // US dollars
  std::string revenuePrecision;
};

// Interstitials, or videos with a reward. Loaded once, an advert can be shown once. Every notice comes in a
// frame of its own, on the main thread.
class FullScreenAdverts {
 public:
  FullScreenAdverts(std::string format, bool rewards) : _format(std::move(format)), _rewards(rewards) {}

  void Load(const std::string& adUnitId);
  bool IsReady(std::string_view adUnitId) const { return _ready.contains(adUnitId); }
  void Show(const std::string& adUnitId, const std::string& placement);

  Delegate<const AdvertInfo&> onLoaded, onDisplayed, onRewardReceived, onHidden, onRevenuePaid;
  Delegate<const std::string&, int> onLoadFailed;  // ad unit and error code
  Delegate<int, const AdvertInfo&> onDisplayFailed;

 private:
  Task<> LoadAsync(std::string adUnitId);
  Task<> ShowAsync(AdvertInfo advert);

  std::string _format;
  bool _rewards;
  std::set<std::string, std::less<>> _ready;
};

// The strip at the foot of the screen; there is one at a time.
class BannerAdverts {
 public:
  // Creating it also loads it.
  void Create(const std::string& adUnitId);
  // Of the whole width behind it.
  void SetBackgroundColor(const std::string& adUnitId, Color color);
  void Show(const std::string& adUnitId);
  void Hide(const std::string& adUnitId);
  void Destroy(const std::string& adUnitId);

  Delegate<const AdvertInfo&> onLoaded, onClicked, onExpanded, onCollapsed, onRevenuePaid;
  Delegate<const std::string&, int> onLoadFailed;

  bool IsVisible() const { return _loaded && _shown; }
  bool expanded() const { return _expanded; }
  Color background() const { return _background; }
  // A finger on it opens it, and closes it again.
  void Tap();

 private:
  Task<> LoadAsync();
  Task<> TellTap();
  void ShowStrip();

  AdvertInfo _advert;
  int _created = 0;  // how many so far
  Color _background = Color::Black();
  bool _loaded = false, _shown = false, _expanded = false;
};

// Loads and shows adverts of many networks. This one shows quiet placeholders, see AdvertScreen.
class AdvertSdk {
 public:
  // Error codes of its notices.
  static constexpr int kNoFill = 204, kNoNetwork = -1009, kDisplayFailed = -4205, kAlreadyShowing = -23,
                       kNotReady = -24;

  static AdvertSdk& Get() { return AppLocal<AdvertSdk>(); }

  void SetUserConsent(bool /*given*/) {}  // nothing here is tailored to anybody
  void Initialize(const std::vector<std::string>& adUnitIds);
  bool IsInitialized() const { return _initialized; }
  Delegate<bool> onInitialized;  // whether it worked

  FullScreenAdverts interstitials{"INTER", false}, rewardedVideos{"REWARDED", true};
  BannerAdverts banners;

  // The full-screen advert that is on now. Game time stands still meanwhile.
  struct Showing {
    AdvertInfo advert;
    bool rewards = false;
    double endsAt = 0;  // unscaled time
    bool closed = false;

    float SecondsLeft() const;
  };
  const Showing* showing() const { return _showing ? &*_showing : nullptr; }
  // The player has had enough; before the end there is no reward.
  void Close() {
    if (_showing) _showing->closed = true;
  }

 private:
  friend class FullScreenAdverts;

  Task<> InitializeAsync();

  bool _initialized = false;
  std::optional<Showing> _showing;
};

}  // namespace gems
