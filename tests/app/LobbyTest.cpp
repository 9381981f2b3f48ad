/*
 * Plays what surrounds the games: experience, videos, offers, wheels, daily rewards, the endless
 * chain and the collecting of gems. The tests start in limbo with 1000 gems, bring the player into
 * the state they need through update events, and then touch the screen or let time pass. Many cut
 * the app off or touch twice at an awkward moment, and compare the gems with the noted claims,
 * which have to agree. Time is simulated, so the waits are part of the rules tested: a little more
 * or less can lie on the other side of a limit.
 */
#include <fmt/format.h>

#include "app/PlayedApp.h"
#include "features/daily_reward/DailyRewardItem.h"
#include "features/endless_chain/EndlessChainItem.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/lobby/Experience.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/popups/RewardArgs.h"
#include "frame/screens/MoreAppsItem.h"
#include "shell/config/GameConfigs.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct LobbyTest : PlayedApp {
  void SetUp() override {
    PlayedApp::SetUp();
    Open("limbo");
  }
  static AccountViewModel& Player() { return *AppContext::Get().account; }
  // Goes through the same event as the app's own changes, so whatever listens to the player's data
  // follows.
  static void Set(const char* key, Json value) { Raise(PlayerDataUpdateRequestEvent{key, std::move(value)}); }
  // None of them has been shown, and all may come at once.
  static void OfferInTurn(std::initializer_list<AutoLBReason> reasons) {
    auto& popups = GameConfigs::Instance()->AutoLB;
    popups.clear();
    for (const AutoLBReason reason : reasons)
      popups.push_back({.Reason = reason, .Type = AutoLBReadyType::PlayCount});
  }
};

TEST_F(LobbyTest, ExperienceBeyondALevelCountsForTheNext) {
  const int required = Experience::RequiredForLevelUp();
  // Ten short of the level, and 30 are added: the level takes 10 and 20 are left for the next.
  Set(PlayerDataKeys::Experience, required - 10);
  Experience::Progress(30);
  EXPECT_EQ(Player().Level(), 2);
  EXPECT_EQ(Player().PendingLevelUpCount(), 1);
  EXPECT_EQ(Player().Experience(), 20);

  Set(PlayerDataKeys::Level, 1'000);  // beyond the last one
  Experience::Progress(1'000'000);
  EXPECT_EQ(Player().Level(), 1'000);
}

TEST_F(LobbyTest, FreeGemsComeOnceForEachVideoThatWasWatched) {
  const int64_t reward = GameConfigs::Instance()->MainMenuRewardedVideoReward;
  // With a reward of 0 the sums below would hold even if nothing were paid.
  ASSERT_GT(reward, 0);
  seat.Wait(10);
  for (int videos = 1; videos <= 2; ++videos) {
    seat.Tap("art/pack-1");
    seat.Wait(8);
    EXPECT_EQ(Gems(), 1000 + videos * reward);
  }
}

TEST_F(LobbyTest, TheBestRoundIsSeenAgainAtTheNextStart) {
  // The same round is remembered differently: limbo shows its multiplier, mines the gems it won.
  for (const auto& [edition, best] : {std::pair{"limbo", "x2.5"}, {"mines", "5.000"}}) {
    Kill();
    Open(edition);
    Raise(FinishEvent{.WinAmount = 5000, .EarnedMultiplier = 2.5f});
    seat.Away(1);
    Kill();
    Open(edition);
    EXPECT_TRUE(seat.Sees(best)) << edition;
  }
}

// A day after the first of them, whatever is unlocked meanwhile, and also while the app is closed.
TEST_F(LobbyTest, WhatVideosHaveUnlockedIsLockedAgain) {
  constexpr int kHour = 3600;
  for (const bool isOpen : {true, false}) {
    Kill();
    Open("mines");
    const int64_t start = app->engine.clock.UtcNowMs();
    // The second unlocking comes after 11 hours and must not start the day anew. At 22 hours both
    // still hold; at 25 the first is over a day old, the second only 14 hours, and yet all is
    // locked.
    for (const int unlocked : {1, 2}) {
      Set(PlayerDataKeys::LastUnlockedBoardIndex, unlocked);
      seat.Away(11 * kHour);
      EXPECT_EQ(Player().UnlockedBoardIndex(), unlocked);
    }
    if (isOpen) {
      seat.Away(3 * kHour);
    } else {
      Kill();
      Open("mines", start + 25 * kHour * int64_t{1000});
    }
    seat.Wait(0.1);
    EXPECT_EQ(Player().UnlockedBoardIndex(), 0) << isOpen;
  }
}

TEST_F(LobbyTest, AVideoBeginsARoundThatCostsNothing) {
  for (const char* edition : {"mines", "ferunt", "thimbles"}) {
    Kill();
    Open(edition);
    seat.Wait(10);
    seat.Tap("100");
    seat.Wait(8);
    auto& menu = *app->engine.scene.Find<BaseMainMenu>();
    EXPECT_TRUE(menu.IsGameRunning()) << edition;
    EXPECT_EQ(menu.CurrentBet(), 100) << edition;
    // The bet is 100, but the balance hasn't moved: the video has paid the stake.
    EXPECT_EQ(Gems(), 1000) << edition;
  }
}

TEST_F(LobbyTest, OffersTakeTurnsAndThoseWithoutReasonAreSkipped) {
  OfferInTurn({AutoLBReason::RemoveAds, AutoLBReason::MoreApps, AutoLBReason::LevelUp,
               AutoLBReason::LuckyChest, AutoLBReason::Leaderboard});
  // One event sets off the whole row, and each return from a menu brings the next offer. LevelUp
  // never shows, since no level-up is waiting.
  const auto next = [&] {
    seat.Wait(2);
    const MenuType shown = MenuManager::Service().CurrentMenu();
    MenuManager::ReturnPreviousMenu();
    return shown;
  };
  Raise(NotificationPermissionResponseEvent{});
  EXPECT_EQ(next(), MenuType::RemoveAds);
  EXPECT_EQ(next(), MenuType::MoreApps);
  EXPECT_EQ(next(), MenuType::LuckyChest);
  EXPECT_EQ(next(), MenuType::Leaderboard);
  EXPECT_EQ(next(), MenuType::Main) << "before anything was played they would come back for ever";
  // Once ads are removed the first offer has lost its reason, so the new row begins with MoreApps.
  Raise(GemPurchasedEvent{.Items = {{ProductType::RemoveAds, 1}}});
  Set(PlayerDataKeys::TotalPlayCount, 1);
  Raise(NotificationPermissionResponseEvent{});
  EXPECT_EQ(next(), MenuType::MoreApps);

  GameConfigs::Instance()->AutoLB = {{.Reason = AutoLBReason::LuckyChest}};  // by time, without an interval
  Raise(NotificationPermissionResponseEvent{});
  EXPECT_EQ(next(), MenuType::LuckyChest);
  EXPECT_EQ(next(), MenuType::Main);
}

TEST_F(LobbyTest, AChainThatBeganWhileTheDateWasAheadBeginsAnew) {
  const int64_t now = app->engine.clock.UtcNowMs();
  // A minute ahead is let pass and the chain keeps step 2. A billion milliseconds are more than
  // eleven days, so the chain starts over, with -1 for no step claimed.
  for (const auto& [ahead, last] : {std::pair{60'000, 2}, {1'000'000'000, -1}}) {
    Set(PlayerDataKeys::EndlessChainUsage,
        ToJson(EndlessChainUsage{.LastClaimedStepIndex = 2, .ActivatedAt = now + ahead}));
    EXPECT_EQ(Player().EndlessChainUsage().LastClaimedStepIndex, last);
  }
}

TEST_F(LobbyTest, OffersWaitUntilTheWinHasBeenCounted) {
  OfferInTurn({AutoLBReason::RemoveAds});
  Set(PlayerDataKeys::TotalPlayCount, 1);
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 500}}});
  Raise(NotificationPermissionResponseEvent{});
  // At 0.9 seconds the 500 gems are still being counted and nothing may cover them; half a second
  // later the offer has to be there.
  seat.Wait(0.9);
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
  seat.Wait(0.5);
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::RemoveAds);
}

TEST_F(LobbyTest, ASecondTapTurnsDownNoOfferThatHasJustComeUp) {
  MenuManager::Navigate(MenuType::InsufficientBalance);
  // The first tap comes 0.4 seconds after the offer and does nothing. The second comes some 1.3
  // seconds after it and closes the offer.
  for (const auto& [time, left] : {std::pair{0.4, MenuType::InsufficientBalance}, {0.8, MenuType::Main}}) {
    seat.Wait(time);
    seat.Tap("No thanks");
    seat.Wait(0.1);
    EXPECT_EQ(MenuManager::Service().CurrentMenu(), left);
  }
}

TEST_F(LobbyTest, AShortRoundTurnsThePanelDarkOnlyWhereItIsTouched) {
  const GameControlGroup& panel = app->engine.scene.Find<BaseMainMenu>()->ControlGroup();
  const auto& touched = *panel.betController->Get<CanvasGroup>();
  const auto& other = *panel.selectionController->RiskSelectorRoot()->Get<CanvasGroup>();
  seat.Tap("Play");
  seat.Wait(1);
  EXPECT_EQ(touched.alpha, 1);
  // The centre of the group's own rectangle is carried over into canvas coordinates, which is what
  // touches are given in.
  app->engine.touch.Down(0, touched.node().ToCanvas() * touched.node().LocalRect().center());
  app->engine.touch.Up(0, {});
  seat.Wait(0.4);
  EXPECT_LT(touched.alpha, 0.5f);
  // Only the touched group goes dark, and it comes back when the round is over.
  EXPECT_EQ(other.alpha, 1);
  seat.Wait(5);
  EXPECT_EQ(touched.alpha, 1);
}

// The free turn, and a bought one, though the app is killed while it turns, and again while its result is up.
TEST_F(LobbyTest, WheelsPayOnceForEachTurn) {
  seat.Wait(10);
  const auto turn = [&] {
    seat.Until("SPIN", 5);
    seat.Wait(1);
    seat.Tap("SPIN");
    seat.Wait(8);
  };
  seat.Tap("art/i-wheel");
  turn();
  seat.Tap("Collect");
  seat.Wait(2);
  const int64_t afterFree = Gems();
  EXPECT_GT(afterFree, 1000);
  EXPECT_GT(Player().FortuneWheelRemainingTimeMs(), 0);

  // The free turn is used up until its time has run, so the same button now leads to the purchase.
  seat.Tap("SPIN");
  seat.Until("Buy", 5);
  seat.Tap("Buy");
  seat.Wait(2);
  EXPECT_TRUE(Player().HasSpecialWheel());
  // The bought turn outlives both kills, and the balance stays as it was, because gems and turn
  // are only settled by Collect. The second kill falls on a result that is already up but not
  // collected.
  for (int kill = 0; kill < 2; ++kill) {
    Kill();
    Open("limbo", 1'767'225'660'000);  // a minute later
    EXPECT_EQ(Gems(), afterFree);
    seat.Wait(10);
    seat.Tap("art/i-wheel");
    turn();
  }
  seat.Tap("Collect");
  seat.Wait(2);
  EXPECT_GE(Gems(), afterFree + 2000);
  EXPECT_FALSE(Player().HasSpecialWheel());
}

// The special wheel comes a moment after the gems. Who looks away just then may turn the free one again by then.
TEST_F(LobbyTest, NothingTakesTheWheelAwayWhileItTurns) {
  seat.Wait(10);
  seat.Tap("art/i-wheel");
  seat.Until("SPIN", 5);
  seat.Wait(1);
  seat.Tap("SPIN");
  seat.Wait(8);
  seat.Tap("Collect");
  seat.Wait(0.2);
  // Almost 28 hours, gone by 0.2 seconds after the free win was collected.
  seat.Away(100'000);
  seat.Tap("SPIN");
  seat.Wait(8);
  EXPECT_TRUE(seat.Sees("Collect"));
}

// The claim counts from the touch on, so the gems must, too.
TEST_F(LobbyTest, DailyRewardIsPaidOnceWhenTheAppIsKilled) {
  MenuManager::Navigate(MenuType::DailyReward);
  seat.Wait(3);
  seat.Tap("Day 1");
  // No time passes between the touch and the first kill, so claim and gems must both be kept at
  // once. Day 1 pays 100.
  EXPECT_EQ(GemsAfterKills([&] { Open("limbo"); }), 1100);
  EXPECT_EQ(Player().DailyRewardUsage().LastClaimedDayIndex, 0);
}

// With two fingers, or a moment apart. What is paid is noted, and what isn't is still there.
TEST_F(LobbyTest, ARewardTouchedTogetherWithTheCloseButtonIsPaidOnce) {
  // The first button that can be used and belongs to a reward: a day carries its item on the
  // button itself, a chain step further up. Having none is an error of the setup, so it throws
  // instead of returning nothing.
  const auto claim = [](Node& screen) -> Node& {
    for (Button* button : screen.GetAllInChildren<Button>()) {
      const auto* day = button->Get<DailyRewardItem>();
      const auto* step = button->GetInParents<EndlessChainItem>();
      if (button->IsUsable() && (day || step)) return button->node();
    }
    throw std::logic_error("There is nothing to claim");
  };
  for (const MenuType menu : {MenuType::DailyReward, MenuType::EndlessChain}) {
    const bool isDaily = menu == MenuType::DailyReward;
    for (const double apart : {0.0, 0.1}) {
      for (const bool closesFirst : {true, false}) {
        SCOPED_TRACE(fmt::format("{}, {} s apart, closes first: {}", NameOf(menu), apart, closesFirst));
        // Back to nothing claimed, so that each of the eight combinations finds its first reward
        // on offer.
        Set(isDaily ? PlayerDataKeys::DailyRewardUsage : PlayerDataKeys::EndlessChainUsage,
            isDaily ? ToJson(DailyRewardUsage()) : ToJson(EndlessChainUsage()));
        MenuManager::Navigate(menu);
        seat.Wait(4);
        Node& screen = MenuManager::Service().GetMenu(menu)->node();
        TouchInput& touch = app->engine.touch;
        Vec2 points[] = {touch.TapTargetOf(*screen.Descendant("art/i-close")).point,
                         touch.TapTargetOf(claim(screen)).point};
        // Finger 0 is lifted first, so the order of the points decides which button acts first.
        // Both fingers are down before either is lifted.
        if (!closesFirst) std::swap(points[0], points[1]);
        const int64_t before = Gems();
        for (int finger : {0, 1}) touch.Down(finger, points[finger]);
        touch.Up(0, points[0]);
        seat.Wait(apart);
        touch.Up(1, points[1]);
        seat.Wait(8);
        // A claim may have left a popup or the screen itself open, and the next combination has to
        // begin in the lobby.
        while (MenuManager::Service().CurrentMenu() != MenuType::Main) {
          MenuManager::ReturnPreviousMenu();
          seat.Wait(1);
        }
        // The index is -1 before the first claim, so this counts claims. If the close button came
        // first there is none and no gems; otherwise there is one, worth 100 for the day or 50 for
        // the step.
        const int claimed = 1 + (isDaily ? Player().DailyRewardUsage().LastClaimedDayIndex
                                         : Player().EndlessChainUsage().LastClaimedStepIndex);
        EXPECT_EQ(claimed, closesFirst ? 0 : 1);
        EXPECT_EQ(Gems() - before, claimed * (isDaily ? 100 : 50));
      }
    }
  }
}

TEST_F(LobbyTest, RewardsThatComeTogetherAreCollectedOneAfterTheOther) {
  for (const int64_t gems : {300, 70, 5}) {
    // Nobody collects in between, so the second and third have to wait their turn without
    // replacing the first.
    MenuManager::Navigate(MenuType::RewardCollect, RewardArgs{.Rewards = {{ProductType::Gem, gems}}});
  }
  for (const int64_t total : {1300, 1370, 1375}) {
    seat.Until("Collect", 5);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(0.5);
    EXPECT_EQ(Gems(), total);
  }
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
}

// Play lies where Collect was.
TEST_F(LobbyTest, ASecondTapOnCollectStartsNoRound) {
  MenuManager::Navigate(MenuType::RewardCollect, RewardArgs{.Rewards = {{ProductType::Gem, 100}}});
  seat.Until("Collect", 5);
  seat.Wait(1);
  TouchInput& touch = app->engine.touch;
  // Found once, while the popup still covers it, and used as a bare point: the same touch collects
  // first and would play later.
  const Vec2 play = touch.TapTargetOf(*app->engine.scene.root().Descendant("Play")).point;
  const auto tap = [&] {
    touch.Down(0, play);
    seat.Wait(0.05);
    touch.Up(0, play);
  };
  tap();
  // Three more taps within about 0.3 seconds. The balance has to stay at 1100, as a round would
  // take its stake.
  for (int i = 0; i < 3; ++i) {
    seat.Wait(0.05);
    tap();
  }
  seat.Wait(0.2);
  EXPECT_EQ(Gems(), 1100);
  // After a short pause the same tap does start a round, so Play was only held back and not
  // disabled.
  tap();
  EXPECT_LT(Gems(), 1100);
}

// A free step and a bought one, each cut off right after it was claimed.
TEST_F(LobbyTest, ChainStepsArePaidOnceWhenTheAppIsKilled) {
  // Carried on from step to step: 1050 after the free one, 6050 after the bought one.
  int64_t expected = 1000;
  for (const int step : {0, 4}) {
    // The step before counts as the last one claimed, which puts the wanted step next: -1 for step
    // 0, 3 for step 4.
    Set(PlayerDataKeys::EndlessChainUsage, ToJson(EndlessChainUsage{.LastClaimedStepIndex = step - 1}));
    seat.Wait(10);
    seat.Tap("art/i-gift");
    seat.Wait(3);
    const bool isBought = step == 4;
    seat.Tap(isBought ? "€1.99#1" : "FREE#1");
    if (isBought) {
      seat.Until("Buy", 5);
      seat.Tap("Buy");
      seat.Wait(1);
    }
    expected += isBought ? 5000 : 50;
    const auto open = [&] {
      Open("limbo");
      seat.Wait(10);
    };
    EXPECT_EQ(GemsAfterKills(open), expected) << "step " << step;
    EXPECT_EQ(Player().EndlessChainUsage().LastClaimedStepIndex, step);
  }
}

TEST_F(LobbyTest, EveryEditionCanBeShownToPlayersOfTheOthers) {
  std::string items;
  for (const TarvoApp edition : PlayableEditions()) {
    // Doubled braces come out as single ones, and the comma goes before every item but the first.
    items += fmt::format(R"({}{{"bundle": "{}"}})", items.empty() ? "" : ", ", EditionName(edition));
  }
  // The temporary stream is closed at the end of this statement, so the file is complete before
  // the app starts anew and reads it. The empty auto_lb keeps offers from covering the menu.
  std::ofstream(folder + "/remote.json")
      << R"({"auto_lb": [], "more_apps_model": {"items": [)" << items << "]}}";
  Kill();
  Open("limbo");
  MenuManager::Navigate(MenuType::MoreApps);
  seat.Wait(2);
  const auto pages = app->engine.scene.root().GetAllInChildren<MoreAppsItem>();
  size_t shown = 0;
  for (const MoreAppsItem* page : pages) shown += page->moreAppsItemState.state() == UIStates::Ready;
  EXPECT_EQ(shown, PlayableEditions().size());
}

}  // namespace
}  // namespace gems
