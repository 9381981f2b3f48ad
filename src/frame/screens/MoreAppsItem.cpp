/*
 * Fetches the preview of another game into a page and opens the game's link when the page is
 * pressed. Init and the retry button both lead to Spawn, which checks the bundle, shows Loading
 * and starts SpawnAsync. That waits for a connection, instantiates the preview and ends in Ready
 * or Retry. _isSpawning keeps two fetches from overlapping, and disabling the page cancels the one
 * under way.
 */
#include "frame/screens/MoreAppsItem.h"

#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/data/Resources.h"
#include "platform/objects/Templates.h"
#include "platform/services/Device.h"
#include "platform/tasks/Waits.h"
#include "services/device/NativeUtilsFactory.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr double kSpawnTimeoutSeconds = 20;

// Also true for an empty text, in which nothing is found either.
bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == std::string::npos; }

}  // namespace

void MoreAppsItem::Init(AppPreviewModel model) {
  _appPreview = std::move(model);
  Spawn();
}

void MoreAppsItem::RedirectApp() {
  if (IsBlank(_appPreview.Link)) return LogWarning("MoreAppsItem Link is missing.");
  NativeUtilsFactory::OpenUrl(_appPreview.Link);
}

void MoreAppsItem::Spawn() {
  if (_isSpawning) return;
  // The retry button comes back to this check, so with a blank bundle the page stays at Retry.
  if (IsBlank(_appPreview.Bundle)) {
    LogError("Bundle is not valid for MoreAppsItem.");
    return moreAppsItemState.Set(UIStates::Retry);
  }
  moreAppsItemState.Set(UIStates::Loading);
  // Set before the task starts, because the task clears it and may end without a wait when there
  // is a connection.
  _isSpawning = true;
  // Each attempt gets its own source, as a cancelled one can't be used again. Linked to the
  // destroy token, it ends with the component as well as through OnDisable.
  _fetching = CancellationSource::Linked(DestroyToken());
  SpawnAsync(_fetching.token()).Forget();
}

// The content comes over the network: without one it is waited for, but not for ever.
Task<> MoreAppsItem::SpawnAsync(CancellationToken token) {
  // Real time, so a paused or slowed game doesn't stretch the wait: begun at 100, it gives up at
  // 120.
  const double latest = Clock::Get().ExactRealtime() + kSpawnTimeoutSeconds;
  const auto isOnline = [] { return Device::Get().IsOnline(); };
  bool isThere = false;
  try {
    co_await Until([=] { return isOnline() || Clock::Get().ExactRealtime() >= latest; }, token);
    // Asked again, since the wait also ends when the time is up.
    if (isOnline()) {
      Templates::Get().Instantiate(AppLocal<ContentCatalogue>().PathOf(_appPreview.Bundle), *parent);
      isThere = true;
    }
  } catch (const OperationCancelled&) {
    // After destruction no member may be touched. If the page was merely disabled, it goes on to
    // Retry and isn't left at Loading with the flag set.
    if (destroyed()) co_return;
  } catch (...) {
    LogCurrentException("MoreAppsItem");
  }
  // Success, timeout, error and disabling all come through here, so the next Spawn can start.
  _isSpawning = false;
  moreAppsItemState.Set(isThere ? UIStates::Ready : UIStates::Retry);
}

// --- The page

void BuildMoreAppsItem(Node& page) {
  page.SetPlace(Place{.size = {1080, 1470}});
  auto& item = page.Add<MoreAppsItem>();
  Node& card = AddBody(page, "Card", Place::Top({0, -10}, {920, 1440}), 70, Bodies::Card);

  Node& ready = card.AddChild("Ready", Stretch{});
  // The whole page is a button with the same effect as the one at its foot.
  ready.Add<TouchArea>();
  ready.Add<UnseenLook>();
  ready.Add<Button>().onClick.Add(item, &MoreAppsItem::RedirectApp);
  item.parent = ready.AddChild("Preview", Stretch{});
  Primary(ready, Place::Bottom({0, 46}, Spots::MainAnswer.size), Localized("MORE_APPS.GET"))
      .onClick.Add(item, &MoreAppsItem::RedirectApp);

  Node& loading = Spinner(card, Place::Center({}, {180, 180}));
  Node& retry = card.AddChild("Retry", Stretch{});
  Label(retry, Place::Center({0, 80}, {760, 60}), Localized("MORE_APPS.UNAVAILABLE"), Type::Body);
  Plain(retry, Place::Center({0, -50}, Spots::OtherAnswer.size), Localized("MORE_APPS.RETRY"))
      .onClick.Add(item, &MoreAppsItem::OnRetryBtnClicked);

  // Each state lists the nodes that belong to it. Inactive has none here.
  item.moreAppsItemState.Add(UIStates::Loading, {loading});
  item.moreAppsItemState.Add(UIStates::Ready, {ready});
  item.moreAppsItemState.Add(UIStates::Retry, {retry});
}

}  // namespace gems
