/*
 * Turns the configuration values into a set of records and makes it the one that operator-> reads.
 * Load waits for the values, reads them on a worker, carries over from the set before what must
 * survive, then appends the new set and raises the event for a changed game. ReloadFromRemote
 * takes the same path once more after the sync. Save keeps the popups' showings, which the first
 * Load of the next run picks up.
 */
#include "shell/config/GameConfigs.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/base/Log.h"
#include "platform/services/PurchaseService.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {
namespace {

constexpr std::string_view kSavedPopups = "auto_lb_user";
constexpr Seconds kLongestWait = 3s;

// Reads one record after the other. One that can't be read costs only itself: the built-in one takes its
// place, or else it stays as it is.
class RecordReader {
 public:
  explicit RecordReader(const RemoteConfigValues& values) : _values(values) {}

  template <typename T>
  void Read(std::string_view key, T& record) const {
    FirstUsable(key, [&](const Json& value) { record = RemoteConfigValues::Convert(value, record); });
  }

  // For what no app can do without: then nothing, or a record without the member that it is all about, is as
  // bad as an unreadable one.
  template <typename T>
  void ReadNeeded(std::string_view key, T& record, std::string_view member = {}) const {
    const bool found = FirstUsable(key, [&](const Json& value) {
      const Json json = RemoteConfigValues::Convert(value, Json());
      // Throwing rejects this value only, and the next one for the key gets its turn.
      if (json.IsNull() || (!member.empty() && !json.Find(member))) throw std::invalid_argument("is empty");
      record = FromJsonValue<T>(json);
    });
    if (!found) LogError("There is no usable \"{}\".", key);
  }

  void ReadMachine(const GameKind& game, GameRecords& records) const {
    const bool found = FirstUsable(game.modelKey, [&](const Json& value) {
      std::string json = RemoteConfigValues::Convert(value, std::string());
      // The model is read before the text is moved away. If no value can be read, both members
      // stay empty, and Load then keeps the machine of the set before.
      records.machineModel = game.readModel(json);
      records.machineJson = std::move(json);
    });
    if (!found) LogError("There is no usable \"{}\".", game.modelKey);
  }

 private:
  template <typename F>
  bool FirstUsable(std::string_view key, F read) const {
    // Stops at the first value that is read without an exception, so the order in which Find lists
    // them decides. A key without values gives false.
    return std::ranges::any_of(_values.Find(key),
                               [&](const Json* value) { return Guarded(key, [&] { read(*value); }); });
  }

  // Not a copy: the values must outlive the reader.
  const RemoteConfigValues& _values;
};

std::vector<AutoPopupUserData> SavedPopups() {
  std::vector<AutoPopupUserData> saved;
  const auto text = PrefsUtils::GetValue(kSavedPopups, std::string());
  // Unreadable text leaves the list empty, and the popups then count as never saved.
  if (!text.empty()) Guarded(kSavedPopups, [&] { saved = FromJson<std::vector<AutoPopupUserData>>(text); });
  return saved;
}

void TakeOverShowings(const std::vector<AutoPopupUserData>& earlier, std::vector<AutoPopupUserData>& popups) {
  for (AutoPopupUserData& popup : popups) {
    // The new configuration decides which popups exist: an earlier one that it no longer lists is
    // dropped, and one that it adds keeps what it was read with.
    const auto same = std::ranges::find(earlier, popup.Reason, &AutoPopupUserData::Reason);
    if (same != earlier.end()) popup.OverrideData(*same);
  }
}

// Runs on a worker, so it works only on its arguments and a set that nobody else sees yet.
GameRecords ReadRecords(const RemoteConfigValues& values, const GameKind& game) {
  using Keys = RemoteConfigKeys;
  GameRecords records;
  const RecordReader reader(values);
  reader.ReadMachine(game, records);
  reader.Read(Keys::PelmarExperience, records.PelmarExperience);
  reader.Read(Keys::BoardFeaturesResetInterval, records.BoardFeaturesResetIntervalMs);
  reader.Read(Keys::DownloadAppUrl, records.DownloadAppUrl);
  reader.Read(Keys::MainMenuRewardedVideoReward, records.MainMenuRewardedVideoReward);
  reader.ReadNeeded(Keys::Rating, records.Rating);
  reader.Read(Keys::InsufficientBalance, records.InsufficientBalance);
  reader.Read(Keys::MoreAppsModel, records.MoreAppsModel);
  reader.Read(Keys::LuckyChest, records.LuckyChest);
  // A wheel without "items" is refused even if the rest of it could be read.
  reader.ReadNeeded(Keys::FortuneWheel, records.FortuneWheel, "items");
  reader.Read(Keys::SpecialWheel, records.SpecialWheel);
  reader.Read(Keys::Levels, records.Levels);
  reader.ReadNeeded(Keys::Products, records.ProductList, "products");
  reader.Read(Keys::EndlessChainModel, records.EndlessChainModel);
  reader.Read(Keys::DailyRewardModel, records.DailyRewardModel);
  reader.Read(Keys::Tutorials, records.TutorialsConfig);
  reader.Read(Keys::ShieldModel, records.ShieldModel);
  reader.Read(Keys::Character, records.Character);
  reader.Read(Keys::IsRewardedLockClickable, records.IsRewardedLockClickable);
  reader.Read(Keys::FreeBallsModel, records.FreeBallsModel);
  reader.Read(Keys::ControlGroupDesign, records.ControlGroupDesign);
  reader.Read(Keys::MultiplyGateModel, records.MultiplyGateModel);
  reader.Read(Keys::JackpotModel, records.JackpotModel);
  reader.Read(Keys::HyperDriveModel, records.HyperDriveModel);
  reader.Read(Keys::RemoveCupModel, records.RemoveCupModel);
  reader.Read(Keys::MultiSelectModel, records.MultiSelectModel);
  reader.Read(Keys::StreakBarModel, records.StreakBarModel);
  reader.Read(Keys::FreezeModel, records.FreezeModel);
  reader.Read(Keys::GoldenGoalModel, records.GoldenGoalModel);
  reader.Read(Keys::BonusModel, records.BonusModel);
  reader.Read(Keys::AutoLB, records.AutoLB);
  return records;
}

}  // namespace

std::string GameConfigs::ContentCatalogUrl() const {
  // Version 3 appends "v3", with a slash before it unless the address already ends in one. A
  // version of 0 or less leaves the address as it is.
  if (ContentDataVersion <= 0 || _contentCatalogUrl.empty()) return _contentCatalogUrl;
  const char* separator = _contentCatalogUrl.ends_with('/') ? "" : "/";
  return _contentCatalogUrl + separator + "v" + std::to_string(ContentDataVersion);
}

void GameConfigs::SetContentCatalogUrl(std::string_view address) {
  if (!address.empty()) _contentCatalogUrl = address;
}

// The first game that lists the edition wins. The reference points into Games, so it holds only as
// long as that list isn't changed.
const GameKind& GameConfigs::GetMachine() const {
  for (const GameKind& game : Games) {
    if (std::ranges::find(game.editions, TarvoApp) != game.editions.end()) return game;
  }
  throw std::logic_error("Unknown app type for initialize data model: " + std::string(NameOf(TarvoApp)));
}

Task<> GameConfigs::Load() {
  const Task<bool> activated = RemoteConfigManager::Activated();
  const double latest = Clock::Get().ExactTime() + kLongestWait.count();
  // Without the remote values there is a game, without the built-in ones there is none.
  co_await Until([=] {
    // Only the end of the activation counts here, not its result. The time limit lets go only when
    // the built-in values are there: if they come after 5 s, the wait ends then and not at 3 s.
    return activated.completed() ||
           (RemoteConfigManager::Values().builtIn && Clock::Get().ExactTime() >= latest);
  });

  // Both captures are copies, so the worker doesn't depend on what happens to the originals
  // meanwhile.
  GameRecords records = co_await OnWorker(
      [values = RemoteConfigManager::Values(), game = GetMachine()] { return ReadRecords(values, game); });
  // Taken after the worker is done, so that showings noted during the reading are carried over as
  // well.
  const GameRecords& before = *_loaded.back();
  // The list starts with one empty set, so a size of 1 means that this is the first load and the
  // showings come from the prefs. Later the set in memory is the more recent source.
  TakeOverShowings(_loaded.size() > 1 ? before.AutoLB : SavedPopups(), records.AutoLB);
  if (!records.machineModel.has_value()) {
    records.machineModel = before.machineModel;
    records.machineJson = before.machineJson;
  }
  // The texts are compared because std::any has no comparison. A machine taken over from before
  // has the same text and so counts as unchanged. This has to come before the records are moved.
  const bool machineChanged = records.machineJson != before.machineJson;
  _loaded.push_back(std::make_shared<const GameRecords>(std::move(records)));

  for (const InAppProduct& product : _loaded.back()->ProductList.Products) {
    PurchaseService::Get().Register(product.ProductId);
  }
  // Raised after the new set is in place, so that listeners already read it through operator->.
  if (machineChanged) Raise(MachineConfigChangedEvent{});
}

Task<> GameConfigs::ReloadFromRemote() {
  co_await RemoteConfigManager::IsSynced();
  co_await Load();
  // Comes after each reload, even if no record differs.
  Raise(RemoteConfigSyncedEvent{});
}

void GameConfigs::Save() const {
  // Before the first load there is only the empty set, and writing its list would wipe out the
  // saved showings.
  const bool loaded = _loaded.size() > 1;
  if (loaded) PrefsUtils::SetValue(kSavedPopups, ToJson(_loaded.back()->AutoLB));
}

}  // namespace gems
