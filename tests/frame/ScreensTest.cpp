#include "foundation/events/AppEvents.h"
#include "frame/PopupsTest.h"
#include "frame/popups/RewardArgs.h"
#include "frame/screens/ChanceInfoPanel.h"
#include "frame/screens/FinishMenu.h"
#include "frame/screens/FortuneWheelMenu.h"
#include "frame/screens/InfoBox.h"
#include "frame/screens/MoreAppsMenu.h"
#include "frame/screens/RateUsComponent.h"
#include "frame/screens/RatingMenu.h"
#include "frame/screens/SettingsMenu.h"
#include "frame/screens/StoreItemLoader.h"
#include "frame/screens/StoreMenu.h"
#include "platform/data/Resources.h"
#include "platform/services/Links.h"
#include "platform/services/PurchaseService.h"

namespace gems {
namespace {

// What a finished video opens.
class FakeCollect : public BaseMenu {
 public:
  RewardArgs args;
  gems::MenuType MenuType() const override { return gems::MenuType::RewardCollect; }
  // Keeps a copy, so a test can look at the rewards after the navigation. The parameter is
  // dereferenced unchecked: this menu has to be opened with RewardArgs.
  void OnBeforeShow(const MenuParam& param) override { args = *param.As<RewardArgs>(); }
};

// A wheel that only knows its kind. It gets no turning of its own here, so the test itself reports
// the start and the end of a spin.
template <BaseWheel::WheelType type>
class FakeWheel : public BaseWheel {
 public:
  WheelType TWheel() const override { return type; }
  static void Build(Node& node) { node.Add<FakeWheel>(); }
};
using FreeWheel = FakeWheel<BaseWheel::WheelType::Free>;
using PaidWheel = FakeWheel<BaseWheel::WheelType::Special>;

struct Screens : PopupsTest {
  Screens() {
    // Has to be set in the constructor, because SetUp fetches the remote values. The second item
    // has a blank bundle and no link, for a page that can't get a preview.
    ServiceSwitches::Get().remoteValues["more_apps_model"] = Json::Parse(
        R"({"items": [{"bundle": "flight", "link": "https://gems.example/flight"}, {"bundle": " "}]})");
    AppLocal<ContentCatalogue>() = ContentCatalogue({{"flight", "Previews/Flight"}});
    auto& templates = Templates::Get();
    templates.Register("Previews/Flight", [](Node& node) { node.name = "Flight"; });
    templates.Register("Prefabs/Menu/Settings", BuildSettings);
    templates.Register("Prefabs/Menu/Rating", BuildRating);
    templates.Register("Prefabs/Menu/InfoBox", BuildInfoBox);
    templates.Register("Prefabs/Menu/Store", BuildStore);
    templates.Register("Prefabs/Menu/RemoveAds", BuildRemoveAds);
    templates.Register("Prefabs/Menu/Finish", BuildFinish);
    templates.Register("Prefabs/Menu/MoreApps", BuildMoreApps);
    templates.Register("Prefabs/Menu/RewardCollect", [](Node& node) { node.Add<FakeCollect>(); });
    templates.Register("Prefabs/Menu/FortuneWheel",
                       [](Node& node) { BuildFortuneWheel(node, FreeWheel::Build, PaidWheel::Build); });
  }

  template <typename Menu>
  Menu& Open(MenuType type, MenuParam param = {}) {
    // Hides the static Open of the base to add half a second, in which the menu can finish opening
    // before a test touches it.
    Menu& menu = PopupsTest::Open<Menu>(type, std::move(param));
    Wait(0.5);
    return menu;
  }
  void Back() {
    MenuManager::ReturnPreviousMenu();
    Wait(0.5);
  }
  static MenuType Current() { return MenuManager::Service().CurrentMenu(); }
  static bool IsSeen(const Node& node) { return node.activeInHierarchy(); }
};

// --- Settings

TEST_F(Screens, SwitchesShowWhatIsStoredAndStoreWhatIsSwiped) {
  // Stored before the menu opens, so the switch has to take its state from the account rather than
  // from a default.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::VibrationSetting, false});
  auto& settings = Open<SettingsMenu>(MenuType::Settings);
  EXPECT_TRUE(settings.soundToggle->isOn());
  EXPECT_FALSE(settings.vibrationToggle->isOn());

  const Vec2 middle = settings.soundToggle->node().WorldCenter() * kUnitsPerWorld;
  constexpr struct {
    float way;
    // The rows build on each other, starting from on. A swipe counts from 40 units: -39 changes
    // nothing, -40 switches off, and 40 switches on again. A swipe towards the state it already
    // has, such as -200 after -40, leaves it. The last row is a plain tap without any way, which
    // flips on to off.
    bool isOn;
  } kTouches[] = {{-39, true}, {-40, false}, {-200, false}, {39, false}, {40, true}, {200, true}, {0, false}};
  for (const auto& [way, isOn] : kTouches) {
    engine.touch.Down(0, middle);
    engine.touch.Up(0, middle + Vec2{way, 0});
    EXPECT_EQ(settings.soundToggle->isOn(), isOn) << way;
    EXPECT_EQ(account->Sound(), isOn) << way;
  }
}

// --- Rating

TEST_F(Screens, OnlyGoodRatingsLeadToTheStore) {
  for (int stars = 1; stars <= 5; ++stars) {
    auto& menu = Open<RatingMenu>(MenuType::Rating);
    auto& rating = *menu.GetInChildren<RateUsComponent>();
    rating.OnEmojiClicked(stars);
    // Choosing a rating lights every star up to it, so the number of lit ones equals the rating.
    EXPECT_EQ(
        std::ranges::count_if(rating.rateSelectedItems, [](const auto& star) { return star->active(); }),
        stars);
    rating.OnRateBtnClicked();
    Wait(0.5);
    EXPECT_EQ(Current(), MenuType::Main);
    // The links add up over the loop: none after ratings 1 to 3, one after 4 and two after 5.
    EXPECT_EQ(std::ssize(NotedLinks()), std::max(0, stars - 3)) << stars;
  }
  EXPECT_EQ(account->LastRatedAppVersion(), "1.0.0");
}

TEST_F(Screens, WhoRatesWithoutAStarIsShownWhereTheyAre) {
  auto& rating = *Open<RatingMenu>(MenuType::Rating).GetInChildren<RateUsComponent>();
  rating.OnRateBtnClicked();
  Wait(1);
  EXPECT_EQ(Current(), MenuType::Rating);
  EXPECT_TRUE(IsSeen(*rating.result) && IsSeen(*rating.handAnimation));
  // Even the smallest swipe gives the first star, and with a star chosen the hint and the hand
  // disappear.
  rating.slider->Set(0.01f);
  EXPECT_FALSE(IsSeen(*rating.result) || IsSeen(*rating.handAnimation));
  EXPECT_TRUE(rating.rateSelectedItems[0]->active());

  // The next showing knows nothing of this one, and the same swipe counts again.
  Back();
  Open<RatingMenu>(MenuType::Rating);
  // The reference was taken at the first opening and still serves, since the menu is shown again
  // and not built anew. That is why the star and the slider have to be reset.
  EXPECT_FALSE(rating.rateSelectedItems[0]->active());
  rating.slider->Set(0.01f);
  EXPECT_TRUE(rating.rateSelectedItems[0]->active());
}

// --- The information box

TEST_F(Screens, ABoxTakesOneAnswerAndWhatThatOpensStays) {
  int accepted = 0, rejected = 0;
  InfoBoxArgs args{"TITLE", "TEXT", "YES", "NO"};
  // The answer itself navigates. The box must close without taking the settings opened here along
  // with it.
  args.OnAccepted = [&] {
    ++accepted;
    MenuManager::Navigate(MenuType::Settings);
  };
  args.OnRejected = [&] { ++rejected; };
  auto& box = Open<InfoBox>(MenuType::InfoBox, args);
  EXPECT_FALSE(IsSeen(box.bodyImage->node()) || IsSeen(box.rewardedIcon->node()));
  box.OnAcceptBtnClicked();
  // A second press and the opposite answer come before any frame has run, so the box has to
  // remember at once that it was answered.
  box.OnAcceptBtnClicked();
  box.OnRejectBtnClicked();
  Wait(0.5);
  EXPECT_EQ(accepted, 1);
  EXPECT_EQ(rejected, 0);
  EXPECT_EQ(Current(), MenuType::Settings);

  Back();
  Open<InfoBox>(MenuType::InfoBox);  // there is nothing to ask
  // Without arguments the box does not stay open, and the player is back on the home screen.
  EXPECT_EQ(Current(), MenuType::Main);
}

// --- The store

TEST_F(Screens, LeavingTheStoreGivesWhatIsMissingForTheGame) {
  constexpr struct {
    MenuType screen;
    // The balance carries over from row to row. With 500 gems, a need of 0 or 500 adds nothing; a
    // need of 620 adds 120, and a need of 700 then adds 80. The last row leaves by the offer to
    // remove adverts, where the same rule holds.
    int64_t needed, balance;
  } kCases[] = {{MenuType::Store, 0, 500},
                {MenuType::Store, 500, 500},
                {MenuType::Store, 620, 620},
                {MenuType::RemoveAds, 700, 700}};
  for (const auto& [screen, needed, balance] : kCases) {
    account->MinBalanceForPlay = needed;
    Open<StoreMenu>(screen);
    Back();
    EXPECT_EQ(account->SoftCurrencyBalance(), balance) << needed;
  }
}

TEST_F(Screens, TheStoreListsItsProductsOnceTheirPricesAreKnown) {
  ServiceSwitches::Get().Set("purchase nocatalogue");
  auto& store = Open<StoreMenu>(MenuType::Store);
  auto& loader = *store.GetInChildren<StoreItemLoader>(true);
  Wait(1);
  EXPECT_FALSE(IsSeen(loader.node()));
  ServiceSwitches::Get().Set("purchase ok");
  // The first opening found no catalogue and kept the list hidden. Opening the store again is
  // enough to get it.
  Back();
  Open<StoreMenu>(MenuType::Store);
  Wait(1);

  const auto shown = [&] {
    std::vector<std::string> texts;
    for (Node* tile : loader.contentParent->children()) {
      // Inactive tiles stay among the children without being offered, so they are left out of the
      // comparison.
      if (!tile->active()) continue;
      const auto* item = tile->Get<StoreItem>();
      // A tile without a StoreItem is the one for a video, which shows its reward in place of a
      // product and a price.
      texts.push_back(item ? item->Product().ProductId + " " + item->priceText->text()
                           : tile->Get<RewardedStoreItem>()->productText->text());
    }
    return texts;
  };
  const std::vector<std::string> expected{"100",
                                          "gems_300k 49.99 EUR",
                                          "gems_100k 19.99 EUR",
                                          "gems_40k 9.99 EUR",
                                          "gems_15k 4.99 EUR",
                                          "gems_5k 1.99 EUR"};
  EXPECT_EQ(shown(), expected);
  // Counts the hidden tiles too: opening the store again must reuse what is there, not add a
  // second set.
  const int tiles = loader.contentParent->childCount();
  Back();
  Open<StoreMenu>(MenuType::Store);
  EXPECT_EQ(shown(), expected);
  EXPECT_EQ(loader.contentParent->childCount(), tiles);

  // Every finished video is announced to all listeners, so the store has to look at the place.
  // This one belongs to the chest and opens nothing here.
  WatchVideo(AdPlaces::lucky_chest_rewarded);
  EXPECT_EQ(Current(), MenuType::Store);
  WatchVideo(AdPlaces::store_rewarded_video);
  Wait(0.5);
  ASSERT_EQ(Current(), MenuType::RewardCollect);
  const auto& collect = static_cast<FakeCollect&>(*MenuManager::Service().GetMenu(MenuType::RewardCollect));
  // The same amount as the first tile promises.
  EXPECT_EQ(GetRewardValue(collect.args.Rewards), 100);
  EXPECT_EQ(collect.args.Place, EconomyPlace::Rewarded);
}

TEST_F(Screens, APurchaseClosesTheOfferWithoutAdverts) {
  Open<RemoveAdsMenu>(MenuType::RemoveAds);
  Raise(PurchaseCompletedEvent{.ProductId = "remove_ads", .IsSuccess = true});
  Wait(0.5);
  EXPECT_EQ(Current(), MenuType::Main);
}

// --- A second chance

TEST_F(Screens, ALostRoundHearsExactlyOneAnswer) {
  std::string answers;
  FinishMenu::Args args;
  args.OnRejected = [&] { answers += "lost "; };
  args.OnRewardCompleted = [&] { answers += "saved "; };
  // A round can be answered by refusing, by watching the video or by simply going back, and going
  // back counts as a refusal.
  const struct {
    void (*leave)(FinishMenu&);
    const char* answer;
  } kWays[] = {{[](FinishMenu& menu) { menu.OnRejectButtonClick(); }, "lost "},
               {[](FinishMenu& menu) { menu.rewardedVideoButton->VideoCompleted({}); }, "saved "},
               {[](FinishMenu&) { MenuManager::ReturnPreviousMenu(); }, "lost "}};
  for (const auto& [leave, answer] : kWays) {
    answers.clear();
    auto& menu = Open<FinishMenu>(MenuType::Finish, args);
    leave(menu);
    // Checked before any frame runs: the answer has to arrive within the call, not after the menu
    // has closed.
    EXPECT_EQ(answers, answer);
    // A late press on a menu that has already answered must not add a second word, neither after
    // \"saved\" nor after \"lost\".
    menu.OnRejectButtonClick();
    Wait(0.5);
    EXPECT_EQ(answers, answer);
    EXPECT_EQ(Current(), MenuType::Main);
  }
}

// --- The wheels

TEST_F(Screens, WheelsAreOfferedWhenTheyCanTurnAndHeldWhileTheyDo) {
  auto& menu = Open<FortuneWheelMenu>(MenuType::FortuneWheel);
  BaseWheel &free = *menu.wheels[FortuneWheelMenu::Free], &special = *menu.wheels[FortuneWheelMenu::Special];
  EXPECT_TRUE(free.IsShowing() && IsSeen(*menu.tabs));

  // From the first turn to the claim there is nowhere else to go.
  free.OnSpinStart();
  EXPECT_FALSE(IsSeen(*menu.tabs) || IsSeen(*menu.closeButton));
  free.SpinComplete(BaseWheel::WheelType::Free);
  // The end of the spin is not yet the claim, so the tabs remain hidden.
  EXPECT_FALSE(IsSeen(*menu.tabs));
  // Stands for the claim: the next free turn is now a minute away. The menu hears of the stored
  // time, changes to the special wheel and brings the tabs back.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::NextFortuneWheelRunTime,
                                     engine.clock.UtcNowMs() + 60'000});
  Wait(0.5);
  EXPECT_TRUE(special.IsShowing() && !free.IsShowing() && IsSeen(*menu.tabs));

  Back();
  Open<FortuneWheelMenu>(MenuType::FortuneWheel);
  // Hardly a second or two of that minute has passed, so a new opening begins with the special
  // wheel as well.
  EXPECT_TRUE(special.IsShowing() && !free.IsShowing());
  // With the special wheel unavailable the menu goes back to the free one, even though its wait is
  // not over.
  special.OnUnavailable();
  Wait(0.5);
  EXPECT_TRUE(free.IsShowing() && !special.IsShowing());
}

TEST_F(Screens, ChancesAreListedInTheirOrder) {
  Node& node = root.Build("Chances", BuildChanceInfoPanel);
  node.SetActive(false);
  auto& panel = *node.Get<ChanceInfoPanel>();
  // With nothing to list, Show refuses and says so by its result.
  EXPECT_FALSE(panel.Show());
  // The long list comes first on purpose: when the single chance follows, rows of the earlier
  // showing must not turn up among those found.
  for (const auto& chances : {std::vector<std::pair<int64_t, float>>{{2500, 12.345f}, {100, 80}, {50, 7.5f}},
                              std::vector<std::pair<int64_t, float>>{{100, 100}}}) {
    ASSERT_TRUE(panel.Show(ChanceInfoPanel::Args{chances}));
    std::string shown;
    for (const auto* row : panel.contentParent->GetAllInChildren<ChanceInfoListItem>()) {
      // The amount begins with the gem sprite, which is cut off by its length to leave the number.
      shown += row->amountText->text().substr(LocalizationUtils::Gem.size()) + " " + row->chanceText->text() +
               "\n";
    }
    // Thousands are set apart by a dot, and a chance has at most one decimal, without a trailing
    // zero: 12.345 becomes 12.3%, and 80 stays 80%.
    EXPECT_EQ(shown, chances.size() > 1 ? "2.500 12.3%\n100 80%\n50 7.5%\n" : "100 100%\n");
    panel.HideButtonClicked();
    Wait(0.5);
  }
}

// --- Other games

TEST_F(Screens, PreviewsOfOtherGamesAreFetchedOnceTheNetworkIsThere) {
  ServiceSwitches::Get().offline = true;
  auto& menu = Open<MoreAppsMenu>(MenuType::MoreApps);
  const auto pages = menu.scrollPaging->node().GetAllInChildren<MoreAppsItem>();
  ASSERT_EQ(pages.size(), 2u);
  MoreAppsItem& flight = *pages[0];
  // The page with the blank bundle offers a retry at once, while the other is still waiting for
  // the network.
  EXPECT_EQ(pages[1]->moreAppsItemState.state(), UIStates::Retry);
  EXPECT_EQ(flight.moreAppsItemState.state(), UIStates::Loading);
  Wait(20);
  EXPECT_EQ(flight.moreAppsItemState.state(), UIStates::Retry);

  ServiceSwitches::Get().offline = false;
  flight.OnRetryBtnClicked();
  // Checked without a frame in between: once the network is there, the retry brings the preview
  // within the call.
  EXPECT_EQ(flight.moreAppsItemState.state(), UIStates::Ready);
  EXPECT_EQ(flight.parent->childCount(), 1);
  flight.RedirectApp();
  EXPECT_EQ(NotedLinks(), std::vector<std::string>{"https://gems.example/flight"});

  Back();
  Open<MoreAppsMenu>(MenuType::MoreApps);
  // The second opening must not add the pages again.
  EXPECT_EQ(menu.scrollPaging->node().GetAllInChildren<MoreAppsItem>().size(), 2u);
}

}  // namespace
}  // namespace gems
