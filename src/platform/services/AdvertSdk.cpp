/*
 * Plays the part of an advert service without any real adverts: it waits, sets state and raises
 * the events a game listens to. Full-screen adverts go from Load through _ready to Show, which
 * stops time and sound, opens AdvertScreen and undoes it all at the end. A banner has a single
 * current advert, and its strip opens once it is both loaded and shown. ServiceSwitches chooses
 * which failures are played. The work runs in forgotten coroutines, so results arrive in later
 * frames and state may have changed after each wait.
 */
#include "platform/services/AdvertSdk.h"

#include <algorithm>

#include "platform/canvas/touch/TouchInput.h"
#include "platform/services/AdvertScreen.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/sound/Audio.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr Seconds kLoadTime = 500ms;
constexpr double kLength = 3, kPatience = 1;  // seconds

AdvertInfo Advert(std::string adUnitId, std::string format) {
  return {.adUnitId = std::move(adUnitId),
          .format = std::move(format),
          .network = "Placeholder",
          .creativeId = "lantern",
          .revenue = 0.01,
          .revenuePrecision = "estimated"};
}

// 0 when it can be loaded.
int LoadError() {
  // Being offline goes before a missing fill. Callers take any value but 0 as a failure.
  const ServiceSwitches& world = ServiceSwitches::Get();
  if (world.offline) return AdvertSdk::kNoNetwork;
  return world.adverts == AdvertTrouble::NoFill ? AdvertSdk::kNoFill : 0;
}

bool Is(AdvertTrouble trouble) { return ServiceSwitches::Get().adverts == trouble; }

}  // namespace

// ---------------------------------------------------------------- over the whole screen

void FullScreenAdverts::Load(const std::string& adUnitId) { LoadAsync(adUnitId).Forget(); }

// Takes the id by value, since the caller's string may be gone when the wait ends.
Task<> FullScreenAdverts::LoadAsync(std::string adUnitId) {
  co_await RealDelay(kLoadTime);
  if (const int error = LoadError()) {
    onLoadFailed(adUnitId, error);
  } else {
    _ready.insert(adUnitId);
    onLoaded(Advert(adUnitId, _format));
  }
}

void FullScreenAdverts::Show(const std::string& adUnitId, const std::string& placement) {
  AdvertInfo advert = Advert(adUnitId, _format);
  advert.placement = placement;
  TouchInput::Get().CancelAll();  // a finger that is down must not press what the advert covers
  ShowAsync(std::move(advert)).Forget();
}

Task<> FullScreenAdverts::ShowAsync(AdvertInfo advert) {
  co_await NextFrame();
  AdvertSdk& sdk = AdvertSdk::Get();
  // Checked before the erase below, so a Show that comes during another advert leaves its own one
  // loaded.
  if (sdk.showing()) co_return onDisplayFailed(AdvertSdk::kAlreadyShowing, advert);
  // The erase is both the test and the use: one load is good for one showing, even if the display
  // then fails.
  if (_ready.erase(advert.adUnitId) == 0) co_return onDisplayFailed(AdvertSdk::kNotReady, advert);
  if (Is(AdvertTrouble::Fail)) co_return onDisplayFailed(AdvertSdk::kDisplayFailed, advert);

  Clock& clock = Clock::Get();
  // Kept in the coroutine until the end, so a game that was already slowed or paused gets its own
  // scale back, not 1.
  const float timeScale = std::exchange(clock.timeScale, 0.0f);
  Audio::Get().Pause(Interruption::FullScreenAdvert);
  // Must come before Open, which reads from it whether there is a reward.
  sdk._showing = AdvertSdk::Showing{advert, _rewards, clock.ExactUnscaledTime() + kLength};
  AdvertScreen::Open();
  onDisplayed(advert);
  onRevenuePaid(advert);
  co_await NextFrame();

  // For the trouble Close, the advert is closed from here after 1 of its 3 seconds. Real time is
  // used, as scaled time stands still.
  const double patience = clock.ExactUnscaledTime() + kPatience;
  co_await Until([&] {
    if (Is(AdvertTrouble::Close) && clock.ExactUnscaledTime() >= patience) sdk.Close();
    return sdk._showing->closed || sdk._showing->SecondsLeft() <= 0;
  });
  // Only an advert that ran to its end is rewarded, and the reward is told a frame before
  // onHidden.
  if (_rewards && !sdk._showing->closed) {
    onRewardReceived(advert);
    co_await NextFrame();
  }

  // State, sound and time are restored before onHidden, so its listeners find the game running
  // again. The empty _showing is also what makes AdvertScreen remove itself.
  sdk._showing.reset();
  Audio::Get().Resume(Interruption::FullScreenAdvert);
  clock.timeScale = timeScale;
  onHidden(advert);
}

// ---------------------------------------------------------------- at the foot of it

void BannerAdverts::Create(const std::string& adUnitId) {
  _advert = Advert(adUnitId, "BANNER");
  ++_created;
  _loaded = _shown = _expanded = false;
  LoadAsync().Forget();
}

Task<> BannerAdverts::LoadAsync() {
  // Tells this load from later ones: if Create made it 1 and Destroy then made it 2, the load
  // wakes with 1 and gives up without an event. A second Create outdates it likewise.
  const int created = _created;
  co_await RealDelay(kLoadTime);
  if (created != _created) co_return;  // destroyed meanwhile
  if (const int error = LoadError()) co_return onLoadFailed(_advert.adUnitId, error);
  _loaded = true;
  onLoaded(_advert);
  ShowStrip();
}

void BannerAdverts::SetBackgroundColor(const std::string& adUnitId, Color color) {
  // A colour for any other unit is dropped. The strip reads the colour when it opens, so a later
  // change doesn't reach one that is already there.
  if (adUnitId == _advert.adUnitId) _background = color;
}

void BannerAdverts::Show(const std::string& adUnitId) {
  // A repeated Show ends here, so it doesn't report revenue twice; Hide followed by Show does
  // report again.
  if (adUnitId != _advert.adUnitId || _shown) return;
  _shown = true;
  ShowStrip();
}

// Reached from both LoadAsync and Show, since either may come last.
void BannerAdverts::ShowStrip() {
  if (!IsVisible()) return;
  AdvertBanner::Open();
  // The advert is copied, because Destroy may have emptied _advert by the next update.
  Scheduler::Get().OnNextUpdate([this, advert = _advert] { onRevenuePaid(advert); });
}

void BannerAdverts::Hide(const std::string& adUnitId) {
  if (adUnitId == _advert.adUnitId) _shown = false;
}

void BannerAdverts::Destroy(const std::string& adUnitId) {
  if (adUnitId != _advert.adUnitId) return;
  _advert = {};
  ++_created;
  _loaded = _shown = _expanded = false;
}

void BannerAdverts::Tap() {
  if (IsVisible()) TellTap().Forget();
}

Task<> BannerAdverts::TellTap() {
  // Advert and direction are fixed before the wait; a Destroy or a second tap within that frame
  // would otherwise change what is reported.
  const AdvertInfo advert = _advert;
  _expanded = !_expanded;
  const bool opened = _expanded;
  co_await NextFrame();
  if (opened) {
    onClicked(advert);
    onExpanded(advert);
  } else {
    onCollapsed(advert);
  }
}

// ---------------------------------------------------------------- both

void AdvertSdk::Initialize(const std::vector<std::string>& /*adUnitIds*/) { InitializeAsync().Forget(); }

Task<> AdvertSdk::InitializeAsync() {
  co_await NextFrame();
  // Once true it stays true: a later call made offline still reports success, while a failed first
  // one can be tried again.
  _initialized = _initialized || (!ServiceSwitches::Get().offline && !Is(AdvertTrouble::NoStart));
  onInitialized(_initialized);
}

float AdvertSdk::Showing::SecondsLeft() const {
  // Never below 0, which is the value that ends the wait in ShowAsync.
  return static_cast<float>(std::max(0.0, endsAt - kHair - Clock::Get().ExactUnscaledTime()));
}

}  // namespace gems
