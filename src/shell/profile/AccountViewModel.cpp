/*
 * Turns events into changes of the player's stored data and gems, and decides when they are saved.
 * Grants and spends become inventory operations; the inventory update that follows is summed into
 * balance changes, which move the leaderboard score and go to analytics. Inventory changes ask for
 * a save at the end of the frame, requested player data sets a flag that a five-second loop looks
 * at. InitializeAccount and InitializeInventory must both have run before gem events or the
 * welcome reward, since those handlers use the two services without a check.
 */
#include "shell/profile/AccountViewModel.h"

#include "foundation/components/ServiceManager.h"
#include "foundation/events/PlayEvents.h"
#include "foundation/util/DateUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/data/Amounts.h"
#include "platform/services/Device.h"
#include "platform/tasks/Waits.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {
namespace {

constexpr int64_t kBalanceReportIntervalMs = 10'000;
constexpr int64_t kTicksPerMs = 10'000;
// From the year 1 to 1970.
constexpr int64_t kTicksAtEpoch = 621'355'968'000'000'000;

// Raises an event instead of writing to the account service directly, so that other listeners hear
// of the change too.
template <typename Value>
void Request(const char* key, Value value) {
  Raise(PlayerDataUpdateRequestEvent{.Key = key, .Value = std::move(value)});
}

}  // namespace

AccountViewModel::AccountViewModel()
    : _balanceSender(kBalanceReportIntervalMs, [](int64_t balance) {
        // Analytics counts in 32 bits and gets the low ones.
        if (auto* reports = ServiceManager::TryGet<IProfileReports>())
          reports->BalanceUpdate(static_cast<int>(balance));
      }) {}

void AccountViewModel::InitializeAccount() {
  _account = Owned<PrefsAccountService>::Make();
  _account->Load();
  // Kept for the whole run: clearing the stored mark later does not change what IsFirstSession
  // answers. It must come after Load, or the default of true would be read.
  _isFirstSession = Read(PlayerDataKeys::FirstSession, true);

  Observer::Get<GemPurchasedEvent>().SubscribePrimary(*this, &AccountViewModel::OnGemsGranted);
  Observer::Get<GemSpentEvent>().SubscribePrimary(*this, &AccountViewModel::OnGemsSpent);
  // The account service subscribed as primary in its constructor, so the new value is stored
  // before this handler runs.
  Observer::Get<PlayerDataUpdateRequestEvent>().Subscribe(*this, &AccountViewModel::OnPlayerDataRequested);
  Observer::Get<InventoryUpdateEvent>().Subscribe(*this, &AccountViewModel::OnInventoryUpdated);
  Observer::Get<BalanceChangedEvent>().Subscribe(*this, &AccountViewModel::OnBalanceChanged);
  Observer::Get<LeaderboardResetEvent>().Subscribe(*this, &AccountViewModel::OnLeaderboardReset);
  Observer::Get<LoginCompletedEvent>().Subscribe(*this, &AccountViewModel::OnLoginCompleted);
  Observer::Get<PlayEvent>().Subscribe(*this, &AccountViewModel::OnPlay);
  Observer::Get<SpecialWheelSpanEvent>().Subscribe(*this, &AccountViewModel::OnSpecialWheelSpun);
  SaveEveryFiveSeconds().Forget();
}

void AccountViewModel::InitializeInventory() {
  _inventory = Owned<PrefsInventoryService>::Make();
  _inventory->Load();
}

void AccountViewModel::TryClaimFirstSessionReward() {
  if (_isFirstSession) Request(PlayerDataKeys::FirstSession, false);
  // Whoever has an account of gems has had them. The mark alone says nothing: a damaged file may have kept either.
  if (_inventory->Owns(ProductType::Gem)) return;
  // 1000 gems when the remote configuration has no usable amount.
  const auto amount = RemoteConfigManager::GetUsableConfig<int64_t>(RemoteConfigKeys::StartingChip, 1000);
  OnGemsGranted({.Items = {{ProductType::Gem, amount}}, .Place = EconomyPlace::Welcome});
}

// --- Saving

void AccountViewModel::SaveData(bool isSync) {
  if (!isSync) return SaveWithThisFrame();
  if (_account) _account->Save();
  if (_inventory) _inventory->Save();
  // Cleared only here, so a frame's save also spares the five-second loop a second one.
  _anyDataChanged = false;
}

void AccountViewModel::SaveWithThisFrame() {
  // The exchange sets the flag and returns what it was, so only the first call of a frame starts
  // the task.
  if (!std::exchange(_savesWithThisFrame, true)) SaveWhenFrameEnds().Forget();
}

// One save for all changes of a frame; the store makes one transaction of everything the frame has written.
Task<> AccountViewModel::SaveWhenFrameEnds() {
  co_await EndOfFrame(DestroyToken());
  // Lowered before saving, so that a later change can ask for a save of its own.
  _savesWithThisFrame = false;
  SaveData(true);
}

Task<> AccountViewModel::SaveEveryFiveSeconds() {
  while (true) {
    co_await RealDelay(5s, DestroyToken());
    if (_anyDataChanged) SaveData(false);
  }
}

// --- Gems

int64_t AccountViewModel::GetProductValue(ProductType productType) const {
  return _inventory ? _inventory->GetProductValue(productType) : 0;
}

void AccountViewModel::OnGemsGranted(const GemPurchasedEvent& grant) {
  _inventory->CreateOperation().AddItems(grant.Items).WithReason(grant).WithPlace(grant.Place).Execute();
  SaveWithThisFrame();
}

void AccountViewModel::OnGemsSpent(const GemSpentEvent& spent) {
  _inventory->CreateOperation().SubtractItems(spent.Items).WithReason(spent).WithPlace(spent.Place).Execute();
  SaveWithThisFrame();  // also when it stopped half-way, unannounced
}

void AccountViewModel::OnSpecialWheelSpun(const SpecialWheelSpanEvent& spin) {
  _inventory->CreateOperation()
      .SubtractItems({{ProductType::SpecialWheel, 1}})
      .WithReason(spin)
      .WithPlace(EconomyPlace::SpecialWheel)
      .Execute();
}

// Gains and losses are summed apart and announced apart: adding 100 and 50 and taking 30 gives
// +150, then -30, not +120. An update without gems is saved but announces nothing.
void AccountViewModel::OnInventoryUpdated(const InventoryUpdateEvent& update) {
  SaveWithThisFrame();
  if (!update.ContainsProduct(ProductType::Gem)) return;
  _balanceSender.Send(SoftCurrencyBalance());

  int64_t added = 0, spent = 0;
  for (const InventoryTransaction& transaction : update.Transactions) {
    if (transaction.ProductType != ProductType::Gem) continue;
    int64_t& sum = transaction.Operation == InventoryTransaction::OperationType::Add ? added : spent;
    sum = AddSaturated(sum, transaction.Amount);
  }
  if (added > 0) AnnounceChange(added, update.Place);
  if (spent > 0) AnnounceChange(-spent, update.Place);
}

void AccountViewModel::AnnounceChange(int64_t amount, EconomyPlace place) {
  // Raised before the report, so the score has already moved when analytics hears of it.
  Raise(BalanceChangedEvent{.Amount = amount});
  if (auto* reports = ServiceManager::TryGet<IProfileReports>()) {
    reports->BalanceChange(amount, "gem", StringUtils::ToSnakeCase(NameOf(place)));
  }
}

void AccountViewModel::OnBalanceChanged(const BalanceChangedEvent& change) {
  // A spend arrives as a negative amount and lowers the score: 1000 becomes 970 after -30. The sum
  // stops at the limits of 64 bits instead of wrapping.
  Request(PlayerDataKeys::LeaderboardScore, AddSaturated(LeaderboardScore(), change.Amount));
}

// --- Player data

void AccountViewModel::OnPlayerDataRequested(const PlayerDataUpdateRequestEvent& request) {
  _anyDataChanged = true;
  if (request.Key != PlayerDataKeys::Level) return;
  if (auto* reports = ServiceManager::TryGet<IProfileReports>()) reports->LevelUp(Level());
}

// A first version keeps the score that was gathered before; every later one starts at 0.
void AccountViewModel::OnLeaderboardReset(const LeaderboardResetEvent& reset) {
  // The old version has to be looked at before the next line replaces it.
  if (!LeaderboardVersionID().empty()) Request(PlayerDataKeys::LeaderboardScore, 0);
  Request(PlayerDataKeys::LeaderboardVersionID, reset.VersionId);
}

void AccountViewModel::OnLoginCompleted(const LoginCompletedEvent& login) {
  if (!login.IsSuccess()) return;
  // Taken before the stored date is overwritten, and only at the first sign-in of a run. The
  // default of 10 is not 0, so a second sign-in does not read this run's own date, and it lies
  // before 1970, so DaysSinceLastLogin gives a newcomer 0.
  if (_lastLoginTicks == 0) _lastLoginTicks = Read(PlayerDataKeys::LastLoginDate, int64_t{10});
  const int64_t now = kTicksAtEpoch + DateUtils::CurrentUTCTimeToMillisecond() * kTicksPerMs;
  _account->UpdateProperty(PlayerDataKeys::LastLoginDate, now);
  if (login.IsAccountLinking && login.AuthType == AuthenticationType::Google) {
    Request(PlayerDataKeys::IsPlayGamesLinked, true);
  }
}

int AccountViewModel::DaysSinceLastLogin() const {
  // Covers 0, before any sign-in, as well as the newcomer's 10.
  if (_lastLoginTicks < kTicksAtEpoch) return 0;
  return DateUtils::ToDay(DateUtils::CurrentUTCTimeToMillisecond() -
                          (_lastLoginTicks - kTicksAtEpoch) / kTicksPerMs);
}

void AccountViewModel::OnPlay(const PlayEvent&) {
  // TotalPlayCount never returns less than 0, so a negative stored count goes on from 1.
  _account->UpdateProperty(PlayerDataKeys::TotalPlayCount, AddSaturated(TotalPlayCount(), 1));
}

std::string AccountViewModel::CountryCode() const {
  // The device's region stands in until a country is stored.
  return Read(PlayerDataKeys::CountryCode, Device::Get().region);
}

// One that has begun further ahead than it stays open is of a clock that was set back since.
EndlessChainUsage AccountViewModel::EndlessChainUsage() const {
  // The gems:: is needed, as inside the class the plain name means this method.
  const auto usage = Read(PlayerDataKeys::EndlessChainUsage, gems::EndlessChainUsage());
  // Open for one hour but activated three hours from now: 3 is more than 1, so an unused record is
  // returned. A past activation leaves 0 and is kept. The stored record itself stays as it is.
  const bool isAhead =
      GetRemainingTimeFrom(usage.ActivatedAt) > GameConfigs::Instance()->EndlessChainModel.DurationMs;
  return isAhead ? gems::EndlessChainUsage() : usage;
}

int64_t AccountViewModel::GetRemainingTimeFrom(int64_t source) {
  return std::max<int64_t>(0, SubtractSaturated(source, DateUtils::CurrentUTCTimeToMillisecond()));
}

// More than the whole wait is left when the clock was set back: then it begins anew. It would else last for
// years, or be over, which gives a turn to everybody who touches the clock.
int64_t AccountViewModel::FortuneWheelRemainingTimeMs() const {
  const int64_t wait = std::max<int64_t>(0, GameConfigs::Instance()->FortuneWheel.IntervalMs);
  const int64_t remaining = GetRemainingTimeFrom(NextFortuneWheelRunTime());
  // With a wait of 24 hours, 10 left are returned as they are, while 30 left are replaced by 24.
  // Shortening the configured interval has the same effect on a longer wait already running.
  if (remaining <= wait) return remaining;
  // More than 0 is left here, so a time was read and _account is not null.
  _account->UpdateProperty(PlayerDataKeys::NextFortuneWheelRunTime,
                           AddSaturated(DateUtils::CurrentUTCTimeToMillisecond(), wait));
  // UpdateProperty does not set the flag of the five-second loop, so the new time is saved at
  // once.
  _account->Save();
  return wait;
}

}  // namespace gems
