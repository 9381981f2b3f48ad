/*
 * Plays a games service on the phone: sign-in, achievements and the screen that shows them. The
 * definitions come from a resource, cut down to those of this app, and the progress from the
 * store; Achievements joins the two by id. SignInAsync needs the player's leave, which the store
 * remembers, while being signed in lasts only for the run. Without a sign-in, progress is dropped,
 * loading gives nothing and server access throws.
 */
#include "platform/services/GamesService.h"

#include <algorithm>

#include "platform/data/Records.h"
#include "platform/data/Resources.h"
#include "platform/data/Store.h"
#include "platform/services/Device.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/PhoneLook.h"
#include "platform/services/ServiceError.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

constexpr std::string_view kDefinitions = "services/achievements";
constexpr std::string_view kProgress = "games_service.progress";
constexpr std::string_view kIsAllowed = "games_service.allowed";

struct Definition {
  std::string id, title, task;
  std::vector<std::string> apps;  // none: all
  void Visit(auto& f) {
    f("id", id);
    f("title", title);
    f("task", task);
    f("apps", apps);
  }
};

bool CanSignIn() {
  const ServiceSwitches& world = ServiceSwitches::Get();
  return Device::Get().IsOnline() && world.gamesSignInWorks && world.accounts != AccountTrouble::Fail;
}

}  // namespace

GamesService::GamesService() {
  if (Resources::Get().Has(kDefinitions)) {
    for (const Definition& each : FromJson<std::vector<Definition>>(Resources::Get().Read(kDefinitions))) {
      const bool isHere = each.apps.empty() || std::ranges::count(each.apps, Device::Get().appName) > 0;
      if (isHere) _known.push_back({each.id, each.title, each.task});
    }
  }
  const std::string saved = Store::Get().GetText(kProgress);
  if (!saved.empty()) Guarded(kProgress, [&] { _progress = FromJson<decltype(_progress)>(saved); });
}

Task<GamesSignInStatus> GamesService::SignInAsync(bool isSilent) {
  co_await NextFrame();
  // The order of the tests matters. When sign-in can't work, nobody is asked and the result is
  // InternalError, not Canceled. Leave given earlier skips the question; without it a silent try
  // is canceled at once, and any other try asks.
  _wasCanceled = CanSignIn() && !Store::Get().Has(kIsAllowed) && (isSilent || !co_await MayUseAccount());
  if (_wasCanceled) co_return GamesSignInStatus::Canceled;
  if (!CanSignIn()) co_return GamesSignInStatus::InternalError;  // perhaps only since he was asked
  // The exchange stands first so that a silent sign-in counts too. The greeting comes only when
  // the player wasn't signed in before and the try wasn't silent.
  if (!std::exchange(_signedIn, true) && !isSilent) Greet();
  co_return GamesSignInStatus::Success;
}

Task<bool> GamesService::MayUseAccount() {
  constexpr int kYes = 0;
  const int answer = co_await PhoneDialogs::Get().Ask(
      {"Games account", "Use a games account on this device?", {"Yes", "No"}});
  // Only a yes is remembered; after a no, the next sign-in that isn't silent asks again.
  if (answer == kYes) Store::Get().SetInteger(kIsAllowed, 1);
  co_return answer == kYes;
}

void GamesService::Greet() {
  Node& screen = PhoneLook::Cover("GamesGreeting", PhoneLook::Dialog);
  Node& card = screen.AddChild("Card", Place::Top({0, -24}, {460, 104}));
  card.Add<Panel>(Panel::kPill, PhoneLook::Card()).touchable = false;
  PhoneLook::Write(card, Place::Center({}, {400, 70}), "Signed in", 46);
  // In unscaled time, so the greeting also goes away while the game stands still.
  Tween::After(2s, {screen, [&screen] { screen.Destroy(); }}).Unscaled();
}

std::string GamesService::UserId() const {
  return _signedIn ? "g" + Device::Get().UniqueId().substr(0, 20) : std::string();
}

Task<std::string> GamesService::RequestServerAccessAsync(bool /*forceRefresh*/) {
  co_await RoundTrip();
  if (!_signedIn) throw ServiceError(ServiceError::Reason::NotSignedIn, "Not signed in to the games service");
  // Made from the user id, so it is the same at each request and never the empty code that
  // CloudAccounts refuses.
  co_return "code-" + UserId();
}

Task<std::optional<std::vector<GamesAchievement>>> GamesService::LoadAchievementsAsync() {
  co_await NextFrame();
  // No value means that nothing could be loaded; an empty list means that the app has no
  // achievements.
  if (!_signedIn || !Device::Get().IsOnline()) co_return std::nullopt;
  co_return Achievements();
}

std::vector<GamesAchievement> GamesService::Achievements() const {
  std::vector<GamesAchievement> all = _known;
  for (GamesAchievement& achievement : all) {
    const auto reached = _progress.find(achievement.id);
    if (reached != _progress.end()) achievement.percentCompleted = reached->second;
  }
  return all;
}

void GamesService::ReportProgress(std::string_view id, double percent) {
  // Unknown ids leave no trace, and what is reported while signed out is not made up for later.
  if (!_signedIn || !std::ranges::count(_known, id, &GamesAchievement::id)) return;
  // A new id starts at 0. After 40, a report of 25 leaves 40 and one of 130 gives 100.
  double& reached = _progress.try_emplace(std::string(id), 0).first->second;
  reached = std::max(reached, std::min(percent, 100.0));  // progress is never lost
  Store::Get().SetText(kProgress, ToJson(_progress));
}

void GamesService::ShowAchievements() {
  constexpr float kRow = 118, kWidth = 900;
  const std::vector<GamesAchievement> all = Achievements();
  Node& screen = PhoneLook::Cover("GamesAchievements", PhoneLook::Dialog);
  Node& shade = screen.AddChild("Shade", Stretch::All(-300));  // also behind notches
  shade.Add<Panel>().color = PhoneLook::Abyss.WithAlpha(0.85f);
  shade.Add<Button>().onClick.Add(screen, [&screen] { screen.Destroy(); });

  // 150 for the title, 118 for each row and 30 at the foot: five achievements make 770. The rows
  // below start at the same 150.
  const float height = 150 + kRow * static_cast<float>(all.size()) + 30;
  Node& card = screen.AddChild("Card", Place::Center({}, {kWidth + 60, height}));
  card.Add<Panel>(56, PhoneLook::Card());
  PhoneLook::Write(card, Place::Top({0, -36}, {600, 80}), "Achievements", 60);
  PhoneLook::AddClose(card, Place::TopRight({-30, -30}, {92, 92})).onClick.Add(screen, [&screen] {
    screen.Destroy();
  });

  float y = -150;
  for (const GamesAchievement& achievement : all) {
    Node& row = card.AddChild("Row", Place::Top({0, y}, {kWidth, kRow}));
    y -= kRow;
    const auto write = [&row](Vec2 at, Vec2 size, const std::string& text, float height, Color color) {
      Text& written = PhoneLook::Write(row, Place::TopLeft(at, size), text, height, color);
      written.style.align = TextAlign::Left;
    };
    write({20, -4}, {600, 46}, achievement.title, 40, PhoneLook::Ink);
    write({20, -48}, {600, 40}, achievement.task, 32, PhoneLook::Dim);
    const auto done = static_cast<float>(achievement.percentCompleted / 100);
    Node& bar = row.AddChild("Bar", Place::Right({-20, 8}, {230, 28}));
    bar.Add<Panel>(Panel::kPill).color = PhoneLook::Raised.WithAlpha(0.6f);
    if (done > 0) {
      // Never narrower than the bar is high, so that the pill keeps its round ends: 5 percent
      // would be 11.5 wide and becomes 28, 50 percent gives 115.
      const float width = std::max(28.0f, 230 * done);
      bar.AddChild("Done", Place::Left({}, {width, 28})).Add<Panel>(Panel::kPill).color = PhoneLook::Light;
    }
  }
}

}  // namespace gems
