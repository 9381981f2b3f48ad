/*
 * Builds what surrounds the game on the home screen and handles what happens there outside a
 * round. A change of gems may send a new score, and the event that follows lets the leaderboard
 * button show a bubble once the player can see it. Completed videos are turned into gem credits
 * here, while the flying gems are partly started by the buttons themselves. AddLobby has to run
 * first, as the functions after it look up the lobby and the column that it leaves on the menu.
 */
#include "frame/lobby/Lobby.h"

#include <utility>

#include "foundation/util/StringUtils.h"
#include "frame/controls/RewardedPlayButton.h"
#include "frame/features/OfferButton.h"
#include "frame/lobby/AccountLinking.h"
#include "frame/lobby/AutoPopups.h"
#include "frame/lobby/BoardFeatureReset.h"
#include "frame/lobby/Experience.h"
#include "frame/lobby/LeaderboardManager.h"
#include "frame/screens/RewardVideoRewardAnim.h"
#include "platform/app/Clock.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"
#include "platform/tasks/Waits.h"
#include "services/analytics/AnalyticButtonInfo.h"
#include "services/notifications/InGameNotification.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/effects/GemFlight.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {
namespace {

constexpr double kBetweenScores = 15;  // seconds
constexpr float kBetweenButtons = 10;

}  // namespace

void Lobby::OnEnable() {
  Subscribe(&Lobby::OnInventoryUpdate);
  Subscribe(&Lobby::OnRewardedVideoCompleted);
  Hear(PurchaseService::Get().onPurchaseCompleted, &Lobby::OnPurchaseCompleted);
}

void Lobby::OnInventoryUpdate(const InventoryUpdateEvent& update) {
  if (update.ContainsProduct(ProductType::Gem)) SendScoreToLeaderboard();
}

// Sends at most one score per pause. After a score at second 100, a change at 110 is dropped, not
// queued; the next change of gems after 115 sends what the score is by then. Both fields start at
// 0, so a clock that reads 15 or less sends nothing, and neither does a score of 0 before another
// was sent.
void Lobby::SendScoreToLeaderboard() {
  const double now = Clock::Get().ExactRealtime();
  if (now <= _lastScoreUpdateTime + kBetweenScores) return;
  // The pause starts even when the score turns out to be the same as before.
  _lastScoreUpdateTime = now;
  const int64_t score = Account().LeaderboardScore();
  if (score == _lastUpdatedScore) return;
  _lastUpdatedScore = score;
  // Without a leaderboard manager the event below is still raised, so its listeners have to check
  // for one themselves. The sending is not waited for.
  if (auto* leaderboards = AppContext::Get().leaderboardManager) {
    leaderboards->SetPlayerScoreAsync(static_cast<double>(score)).Forget();
  }
  Raise(LeaderboardScoreChangedEvent{});
}

// A failed video or an unknown place changes nothing. Two places bring gems here, in amounts from
// the configuration; the others just go on to the menu, which is told of every known place.
void Lobby::OnRewardedVideoCompleted(const RewardedVideoCompleteEvent& video) {
  if (!video.Args.IsSuccess()) return;
  // The name is lowered first, so its upper and lower case make no difference.
  const auto place = FromName<AdPlaces>(StringUtils::ToLower(video.Args.Place));
  if (!place) return;
  if (*place == AdPlaces::main_lobby_rewarded_video) {
    Raise(GemPurchasedEvent{.Items = Configs()->MainMenuRewardedVideoRewardAsProduct(),
                            .Place = EconomyPlace::Rewarded});
  } else if (*place == AdPlaces::insufficient_balance) {
    Raise(GemPurchasedEvent{.Items = Configs()->InsufficientBalance.RewardAsProduct(),
                            .Place = EconomyPlace::InsufficientBalance});
    FlyGemsToBalance(menu->node());  // where the offer lay
  }
  menu->OnRewardedVideoCompletedInternal(*place);
}

// What goes wrong once the phone's store is open it says itself.
void Lobby::OnPurchaseCompleted(const PurchaseNotice& purchase) {
  if (!purchase.HasOpenedStore()) InGameNotification::AddWithLocalizationUnique("STORE.NOT_OPENED");
}

// One button with two meanings: it leads to the offer until ads are removed, and from then on
// explains at the same spot that they are.
void Lobby::OnRemoveAdsBtnClicked() {
  if (!Account().HasRemoveAds()) return MenuManager::Navigate(MenuType::RemoveAds);
  TooltipManager::ShowTooltip({.Message = Localized("REMOVED_ADS_TOOLTIP"),
                               .Target = removeAdsTooltipParent,
                               .Placement = Tooltip::Placement::Top,
                               .ShowTime = 5s});
}

// --- How it looks

namespace {

// The type goes onto the button's own node, as the name by which analytics knows it.
Button& ReportedButton(Node& parent, const Place& place, const Caption& caption, std::string type) {
  Button& button = Plain(parent, place, caption);
  button.node().Add<AnalyticButtonInfo>().buttonType = std::move(type);
  return button;
}

Button& ColumnButton(Node& column, std::string_view icon, std::string type) {
  return ReportedButton(column, {.size = kLobbyButton}, {.icon = std::string(icon)}, std::move(type));
}

// Screens that the edition does not have get no button.
Button* AddWayTo(MenuType target, Node& column, std::string_view icon, std::string type) {
  if (!MenuManager::Has(target)) return nullptr;
  Button& button = ColumnButton(column, icon, std::move(type));
  // The target is copied into the handler, which runs long after this function has returned.
  button.onClick.Add(button, [target] { MenuManager::Navigate(target); });
  return &button;
}

// Says at the way to the leaderboard that there is something new to see.
class LeaderboardButton : public TarvoBehaviour {
 public:
  Ref<BaseMainMenu> menu;
  Ref<GemDisplay> balance;

  void OnEnable() override { Subscribe(&LeaderboardButton::OnScoreChanged); }

 private:
  void OnScoreChanged(const LeaderboardScoreChangedEvent&) {
    const auto* leaderboards = AppContext::Get().leaderboardManager;
    // The flag is set last, and only when there is a board to show. If it were set first, a call
    // that returns for lack of a board would leave it on, and no later change could bring a
    // bubble. While one is waiting, further changes are covered by it.
    if (!leaderboards || !leaderboards->Available() || std::exchange(_isBubbleWaiting, true)) return;
    ShowBubble().Forget();
  }

  // It can cover the game, and is not seen behind a popup.
  Task<> ShowBubble() {
    // A stake changes the score, too, and its round begins after that. Gems that have changed it arrive first.
    co_await Delay(1.2s, DestroyToken());
    // All three have to hold at the same moment: no round, a balance that has finished counting,
    // and the main menu in front. The token ends the wait together with the button.
    co_await Until(
        [this] {
          return !menu->IsGameRunning() && !balance->IsCounting() &&
                 MenuManager::Service().CurrentMenu() == MenuType::Main;
        },
        DestroyToken());
    // Cleared before the bubble shows, so that a change from now on can ask for the next one.
    _isBubbleWaiting = false;
    TooltipManager::ShowTooltip({.Message = Localized("LEADERBOARD.TOOLTIP.RANK_CHANGE"),
                                 .Target = node(),
                                 .Placement = Tooltip::Placement::TopRight,
                                 .ShowTime = 4s,
                                 .Offset = 6,  // between balance and game
                                 .Size = {230, 56},
                                 .EndsWithTouch = true});
  }

  bool _isBubbleWaiting = false;
};

// In its corner: a video comes first.
void AddCamera(Button& button) {
  Node& badge =
      AddBody(LookOf(button).face(), "Video", Place::TopRight({10, 2}, {56, 44}), 16, Bodies::LitWell);
  Picture(badge, Place::Center({}, {40, 40}), "art/i-video");
}

// The pills are wider than their buttons, which matters where the column lies down.
constexpr Wish kOfferWish{.preferred = {134, 0}};

// The wish for width goes to the button's parent, because that is the node the column lays out.
void AddFreeGems(Node& column) {
  const auto offer = OfferButton(column, {.size = kOfferButtonSize}, "art/pack-1");
  offer.button.node().parent()->Add<LayoutElement>(kOfferWish);
  Node& gems = LookOf(offer.button).icon->node();  // lower and wider than other pictures
  gems.SetSize({84, 84});
  gems.SetAnchoredY(6);
  AddCamera(offer.button);
  // This only lets the gems fly from the button. They are credited in
  // Lobby::OnRewardedVideoCompleted, which therefore starts no flight for this place.
  AddRewardedVideo(offer.button, AdPlaces::main_lobby_rewarded_video)
      .VideoCompleted.Add(offer.button,
                          [&from = offer.button.node()](const auto&) { FlyGemsToBalance(from); });
  offer.text.SetText(Localized("MAIN.REWARDED.FREE"));
  offer.pill.Add<RewardVideoRewardAnim>().rewardText = offer.text;
}

// Below the level: the one place that no game needs.
void AddBestScore(Node& screen, BestScorePanel::BestScoreType type) {
  // The caption takes 64 from the left and the number 126 from the right: 190 of 196, which leaves
  // 6 between them.
  constexpr Vec2 kSize{196, 40};
  Node& row = screen.AddChild("BestScore", Place::TopLeft({702, -127}, kSize));
  const Lettering small = Type::Label.Sized(34);
  Label(row, Place::Left({}, {64, kSize.y}), Localized("BEST_SCORE"), small.Left());
  auto& best = row.Add<BestScorePanel>();
  best.type = type;
  best.scoreText = Label(row, Place::Right({}, {126, kSize.y}), "", small.Right().Toned(Tone::Ink));
  best.canvasGroup = row.Add<CanvasGroup>();
}

// Whatever adds to the lobby later comes through here and depends on an earlier AddLobby for the
// same menu.
Lobby& LobbyOf(const BaseMainMenu& menu) {
  return Required(Ref<Lobby>(menu.Get<Lobby>()), "The home screen's lobby");
}

}  // namespace

// The order of the calls is the order on the screen: buttons join the column from the top down,
// and later offers follow below them. The lobby keeps references to those parts that the functions
// after this one need again.
Lobby& AddLobby(BaseMainMenu& menu, BestScorePanel::BestScoreType bestScore) {
  const BuildScope scope;
  Node& screen = menu.node();
  auto& lobby = screen.Add<Lobby>();
  lobby.menu = menu;
  screen.Add<BoardFeatureReset>().menu = menu;

  GemDisplay& balance = AddGemDisplay(screen);
  auto& popups = screen.Add<AutoPopups>();
  popups.menu = menu;
  popups.balance = balance;
  // The store button is part of the balance display, so it is looked up there and not built.
  lobby.storeButton = balance.node().GetInChildren<Button>();
  lobby.storeButton->node().Add<AnalyticButtonInfo>().buttonType = "store";
  AddExperienceBar(screen);
  AddBestScore(screen, bestScore);
  lobby.settingsButton = ReportedButton(screen, Spots::UpperRight, {.icon = "art/i-settings"}, "settings");
  lobby.settingsButton->onClick.Add(lobby, [] { MenuManager::Navigate(MenuType::Settings); });

  Node& column = screen.AddChild("LobbyColumn", Place::TopLeft({28, -186}, {kLobbyButton.x, 1000}));
  // One group covers the whole column in a round, including buttons that join it later.
  menu.blockedPanelsWhilePlaying.emplace_back(column.Add<CanvasGroup>());
  lobby.column = column;
  column.Add<ColumnLayout>(Flow{.spacing = kBetweenButtons, .align = {0.5f, 1}});
  // Null when this edition has no leaderboard screen; then nothing listens for score changes to
  // show a bubble.
  if (Button* ranks = AddWayTo(MenuType::Leaderboard, column, "art/i-ranks", "leaderboard")) {
    auto& button = ranks->node().Add<LeaderboardButton>();
    button.menu = menu;
    button.balance = balance;
  }
  ColumnButton(column, "art/i-crown", "achievements").onClick.Add(lobby, ShowAchievements);
  ColumnButton(column, "art/i-games", "more_apps").onClick.Add(menu, &BaseMainMenu::RedirectToMoreApps);
  Button& removeAds = ColumnButton(column, "art/i-no-ads", "remove_ads");
  removeAds.onClick.Add(lobby, &Lobby::OnRemoveAdsBtnClicked);
  lobby.removeAdsTooltipParent = removeAds.node();
  // From here on, near the thumb, all of them bring gems.
  AddWayTo(MenuType::FortuneWheel, column, "art/i-wheel", "fortune_wheel");
  AddFreeGems(column);
  return lobby;
}

// The new node is empty. The caller fills it and may give it another size, as AddFreePlay does.
Node& AddToLobbyColumn(BaseMainMenu& menu, std::string name) {
  Node& offer = LobbyOf(menu).column->AddChild(std::move(name), {.size = kLobbyButton});
  offer.Add<LayoutElement>(kOfferWish);
  return offer;
}

// These two lie outside the column, whose group doesn't reach them, so each gets one of its own.
void KeepInRound(BaseMainMenu& menu) {
  const Lobby& lobby = LobbyOf(menu);
  for (const auto& button : {lobby.storeButton, lobby.settingsButton})
    menu.blockedPanelsWhilePlaying.emplace_back(button->node().Add<CanvasGroup>());
}

void AddFreePlay(BaseMainMenu& menu) {
  Node& offer = AddToLobbyColumn(menu, "FreePlay");
  offer.SetSize(kOfferButtonSize);
  auto& play = offer.Add<RewardedPlayButton>();
  // The question mark only holds the place: feeText points to this label, so that
  // RewardedPlayButton can fill it.
  Button& video = Bright(offer, Place::Top({}, kOfferFace), {.label = "?", .size = 34});
  AddCamera(video);
  play.rewardedVideoComp = AddRewardedVideo(video, AdPlaces::main_lobby_free_play);
  play.feeText = LookOf(video).label;
  play.feeText->node().parent()->SetPlace(Stretch{.left = 10, .bottom = 30, .right = 10, .top = 42});
  play.noteText = AddOfferPill(video);
}

// Needs at least as many children in the column as buttons are to stay. Their heights are added up
// once, now: two buttons of 100 give 2 * (100 + 10) = 220, with the gap below the last one
// included.
void ShortenLobbyColumn(BaseMainMenu& menu, int buttons) {
  constexpr float kAnywhere = -3000;  // their tooltips reach far
  Node& column = *LobbyOf(menu).column;
  const auto members = column.children();
  float height = 0;
  for (int i = 0; i < buttons; ++i) height += members[i]->Height() + kBetweenButtons;
  // Negative insets push the mask far out to the left, the right and the top, so only the lower
  // edge of the column cuts anything off.
  column.Add<RectMask>(Stretch{.left = kAnywhere, .right = kAnywhere, .top = kAnywhere});
  // The move changes the column's height and not its buttons: as the lower edge rises, those below
  // it disappear behind the mask.
  menu.ControlGroup().movers.emplace_back(Moves(column, {}, [height](Node& mark) {
    mark.SetSizeDelta({mark.Width(), height});
  }));
}

}  // namespace gems
