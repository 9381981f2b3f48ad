/*
 * Drives the popups and feature buttons of the lobby through their public methods, stored player
 * data and raised events, and checks what is paid and what stays stored. LobbyPopups supplies the
 * level and chest tables and registers the menus; LevelUpPopup and LuckyChestPopup add a helper
 * that stores the player's state before it opens the popup. That order matters, since the popup
 * works out its reward from the stored values. Videos are never shown: the tests report their end
 * themselves.
 */
#include "foundation/events/AppEvents.h"
#include "frame/PopupsTest.h"
#include "frame/features/BaseTimedFeatureButton.h"
#include "frame/features/RewardedFeatureButton.h"
#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "frame/popups/CharacterSelection.h"
#include "frame/popups/LevelUp.h"
#include "frame/popups/LuckyChest.h"
#include "ui/tooltips/TooltipManager.h"

namespace gems {
namespace {

// An offer that was opened; the test answers it.
class FakeOffer : public BaseMenu {
 public:
  // Kept so that a test can call OnRewardCompleted later, as the real offer would after its video.
  BaseRewardedFeatureMenu::Args args;

  gems::MenuType MenuType() const override { return gems::MenuType::Shield; }
  void OnBeforeShow(const MenuParam& param) override {
    if (const auto* given = param.As<BaseRewardedFeatureMenu::Args>()) args = *given;
  }
};

struct LobbyPopups : PopupsTest {
  LobbyPopups() {
    auto& remote = ServiceSwitches::Get().remoteValues;
    // Reaching level L pays the entry at index L - 2: level 5 pays the 200 at index 3, and level 6
    // meets the empty entry at index 4.
    remote["level_models"] = Json::Parse(R"([{"experience": 1}, {"experience": 1},
        {"reward": {"product_type": "Gem", "value": 100}, "ad_multiplier": 2},
        {"reward": {"product_type": "Gem", "value": 200}, "ad_multiplier": 3},
        {}, {"reward": {"product_type": "Gem", "value": 50}},
        {"reward": {"product_type": "Gem", "value": 500}}])");
    // The segment follows the balance. The tests stay below 10000 gems, so the chests hold 10, 20
    // and 30 in turn.
    remote["lucky_chest_model"] = Json::Parse(R"({"segments": [
        {"min_balance": 0, "rewards": [{"value": 10}, {"value": 20}, {"value": 30}]},
        {"min_balance": 10000, "rewards": [{"value": 100}, {"value": 200}]}]})");
    Templates::Get().Register("Prefabs/Menu/LevelUp", BuildLevelUp);
    Templates::Get().Register("Prefabs/Menu/LuckyChest", BuildLuckyChest);
    Templates::Get().Register("Prefabs/Menu/CharacterSelection", BuildCharacterSelection);
    Templates::Get().Register("Prefabs/Menu/Shield", [](Node& node) { node.Add<FakeOffer>(); });
  }

  static void Store(const char* key, int value) { Raise(PlayerDataUpdateRequestEvent{key, value}); }
  // The account of these tests begins with 500 gems, so this is what the popups have paid so far.
  int64_t Won() const { return account->SoftCurrencyBalance() - 500; }
};

// --- New levels

struct LevelUpPopup : LobbyPopups {
  // Level is the one already reached, and pending counts the levels up to it that have not been
  // paid yet.
  LevelUp& Reach(int level, int pending) {
    Store(PlayerDataKeys::Level, level);
    Store(PlayerDataKeys::PendingLevelUpCount, pending);
    return Open<LevelUp>(MenuType::LevelUp);
  }
  static void CompleteVideo(LevelUp& menu) {
    RewardedVideoShowCompleteArgs show;
    show.Place = "level_up_rewarded";
    menu.adComp->VideoCompleted(show);
  }
};

TEST_F(LevelUpPopup, CountsTheLevelsAndPaysThemOnce) {
  LevelUp& menu = Reach(5, 2);
  Wait(0.3);
  // With level 5 and two pending, the count passes 4 on its way to 5.
  EXPECT_EQ(menu.levelText->text(), "4");
  menu.regularButton->Click();
  EXPECT_EQ(Won(), 0) << "nothing can be pressed while it counts";
  Wait(0.5);
  EXPECT_EQ(menu.levelText->text(), "5");
  EXPECT_EQ(menu.regularRewardAmount->amount(), 300);
  // Level 4 brings 100 and level 5 brings 200, 300 together. A video multiplies each by its own
  // factor, 100 * 2 + 200 * 3 = 800, and 800 / 300 is shown as 2.7.
  EXPECT_EQ(menu.rewardedRewardAmount->amount(), 800);
  EXPECT_EQ(menu.adMultiplierText->text(), "x2.7 with a video");

  // One more level is gained while the popup is open.
  Store(PlayerDataKeys::PendingLevelUpCount, 3);
  CompleteVideo(menu);
  CompleteVideo(menu);
  menu.regularButton->Click();
  Wait(1);
  // Only the first completed video pays; the second one and the click come too late.
  EXPECT_EQ(Won(), 800);
  // Three are pending but two were counted and paid, so the third has to stay for the next popup.
  EXPECT_EQ(account->PendingLevelUpCount(), 1);
  EXPECT_FALSE(menu.IsShowing());
}

TEST_F(LevelUpPopup, EveryWayOutPaysWhatIsDue) {
  // The flags tell which buttons are there: onlyCloses swaps the regular button for the one
  // without a reward. For level 8 the entries are 200, 0, 50 and 500, and as only the 200 has a
  // multiplier, a video would bring 600 instead of 750.
  struct Row {
    int level, pending;
    int64_t won;
    bool offersVideo, onlyCloses;
  };
  int64_t before = 0;
  for (const Row& row : {Row{5, 2, 300, true, false},
                         {6, 1, 0, false, true},     // a level without a reward
                         {7, 1, 50, false, false},   // one without a multiplier
                         {8, 4, 750, false, false},  // several, for which a video brings less
                         {12, 3, 0, false, true},    // past the end of the table
                         {5, 0, 0, false, true},     // nothing new
                         {2, 9, 0, false, true}}) {  // more than there can be
    LevelUp& menu = Reach(row.level, row.pending);
    Wait(0.3);
    // Skips the counting, so that the buttons are settled when they are read.
    menu.OnSkipButtonClick();
    Wait(0.02);
    EXPECT_EQ(menu.rewardedButton->node().active(), row.offersVideo) << row.level;
    EXPECT_EQ(menu.noRewardButton->node().active(), row.onlyCloses) << row.level;
    EXPECT_NE(menu.regularButton->node().active(), row.onlyCloses) << row.level;
    // Going back instead of pressing a button must pay the regular reward all the same.
    menu.ReturnPreviousMenu();
    Wait(0.5);
    EXPECT_FALSE(menu.IsShowing());
    // The rows share one account, so each is measured by its gain: exchange hands out the total
    // before this row and stores the new one.
    EXPECT_EQ(Won() - std::exchange(before, Won()), row.won) << row.level;
    EXPECT_EQ(account->PendingLevelUpCount(), 0);
  }
}

TEST_F(LevelUpPopup, ClosedBeforeItCountsItKeepsTheLevels) {
  LevelUp& menu = Reach(5, 2);
  // No frame has been waited for since opening, so nothing was counted yet. Paying or clearing the
  // levels here would take them from a player who has not seen them.
  menu.ReturnPreviousMenu();
  Wait(0.5);
  EXPECT_FALSE(menu.IsShowing());
  EXPECT_EQ(account->PendingLevelUpCount(), 2);
}

// --- The chest

struct LuckyChestPopup : LobbyPopups {
  // The chest holds the reward after lastIndex, so -1 stands for a player who has had none. The
  // wait lets the chest arrive before a test touches it.
  LuckyChestMenu& Drop(int lastIndex) {
    Store(PlayerDataKeys::LastLuckyChestIndex, lastIndex);
    auto& menu = Open<LuckyChestMenu>(MenuType::LuckyChest);
    Wait(1.7);
    return menu;
  }
};

TEST_F(LuckyChestPopup, OpensForAVideoAndPaysOnce) {
  LuckyChestMenu& menu = Drop(1);
  // Collecting does nothing while the chest is closed, and neither a skipped video nor one from
  // another place opens it.
  menu.Collect();
  WatchVideo(AdPlaces::lucky_chest_rewarded, StatusCode::UserSkipped);
  WatchVideo(AdPlaces::level_up_rewarded);
  Wait(1);
  EXPECT_EQ(menu.chestStates.state(), LuckyChestMenu::ChestState::Closed);

  WatchVideo(AdPlaces::lucky_chest_rewarded);
  Wait(2);
  EXPECT_EQ(menu.chestStates.state(), LuckyChestMenu::ChestState::Open);
  // The last index was 1, so this chest holds the entry at index 2. It is paid only when
  // collected, and only once.
  EXPECT_EQ(menu.rewardText->amount(), 30);
  EXPECT_EQ(Won(), 0);
  menu.Collect();
  menu.Collect();
  Wait(0.5);
  EXPECT_EQ(Won(), 30);
  EXPECT_EQ(account->LastLuckyChestIndex(), 2);
  EXPECT_FALSE(menu.IsShowing());

  // The menu is the same object when it opens again, so it has to close the chest anew.
  Drop(2);
  EXPECT_EQ(menu.chestStates.state(), LuckyChestMenu::ChestState::Closed);
  WatchVideo(AdPlaces::lucky_chest_rewarded);
  menu.ReturnPreviousMenu();
  Wait(0.5);
  EXPECT_EQ(Won(), 60) << "the last reward comes again, also to those who just leave";
  EXPECT_EQ(account->LastLuckyChestIndex(), 2);
}

TEST_F(LuckyChestPopup, AnOpenChestIsPaidWhenTheAppCloses) {
  Drop(-1);
  engine.Quit();
  // Quitting pays nothing for a closed chest.
  EXPECT_EQ(Won(), 0);
  WatchVideo(AdPlaces::lucky_chest_rewarded);
  engine.Quit();
  // No frame runs between the video and the quit, so the 10 gems are due as soon as the video is
  // complete, not when the lid has moved.
  EXPECT_EQ(Won(), 10);
}

// --- The character

TEST_F(LobbyPopups, ACharacterIsChosenAndKept) {
  const CharacterSelectionMenu::Args four{std::vector<BaseCharacterData>(4)},
      two{std::vector<BaseCharacterData>(2)};
  auto& menu = Open<CharacterSelectionMenu>(MenuType::CharacterSelection, four);
  EXPECT_TRUE(menu.handAnimation->active());
  EXPECT_FALSE(menu.confirmButton->interactable);
  const auto tap = [&](int index) {
    menu.itemsParent->Child("Character " + std::to_string(index))->Get<Button>()->Click();
  };
  Wait(3);
  // The later tap replaces the earlier one, so index 2 is highlighted. Nothing is stored until the
  // confirm button is pressed.
  tap(0);
  tap(2);
  EXPECT_FALSE(menu.handAnimation->active());
  EXPECT_TRUE(menu.confirmButton->interactable);
  MenuManager::ReturnPreviousMenu();
  Wait(0.5);
  EXPECT_FALSE(account->IsCharacterSelected()) << "closing chooses nobody";

  Open<CharacterSelectionMenu>(MenuType::CharacterSelection, four);
  EXPECT_TRUE(menu.confirmButton->interactable) << "the highlight is still there";
  menu.confirmButton->Click();
  Wait(0.5);
  EXPECT_EQ(account->SelectedCharacterIndex(), 2);
  EXPECT_FALSE(menu.IsShowing());

  Open<CharacterSelectionMenu>(MenuType::CharacterSelection, two);
  // The remembered index 2 does not fit a list of two, so it must not be confirmed until another
  // character is tapped.
  EXPECT_FALSE(menu.confirmButton->interactable) << "this game has no third character";
  tap(1);
  menu.confirmButton->Click();
  EXPECT_EQ(account->SelectedCharacterIndex(), 1);
}

// --- Buttons of features

struct ShieldEarned {
  static constexpr std::string_view EventName = "test_shield_earned";
};

class ShieldButton : public BaseTimedFeatureButton<ShieldModel, ShieldEarned> {
 public:
  ShieldModel model;

  gems::MenuType TargetMenu() const override { return gems::MenuType::Shield; }
  // A hidden button must also leave the layout, or it would keep an empty gap in its row.
  bool isShown() const { return container->active() && !layoutElement->ignored; }
  void Refresh() { UpdateVisibility(); }

 protected:
  const ShieldModel& Config() const override { return model; }
  Tooltip::Placement TooltipPlacement() const override { return Tooltip::Placement::Right; }
  std::string CooldownTooltipKey() const override { return "PLAIN.READY"; }
  int64_t LastUsageTime() const override { return Account().LastShieldUsageTime(); }
  std::string LastUsageTimeDataKey() const override { return PlayerDataKeys::LastShieldUsageTime; }
};

void BuildShieldButton(Node& node) {
  auto& button = node.Add<ShieldButton>();
  button.model.Enabled = true;
  button.model.IntervalMs = 60'000;
  BuildTimedButtonLook(button, "art/i-gift");
}

TEST_F(LobbyPopups, ATimedButtonComesWithTheFirstLookAndCountsDownAfterEachUse) {
  Node& main = MenuManager::Service().GetMenu(MenuType::Main)->node();
  auto& button = *main.Build("Shield", BuildShieldButton).Get<ShieldButton>();
  // Enabled is not enough: the button waits until the offer was opened once, unless
  // ShowButtonAlways is set.
  EXPECT_FALSE(button.isShown());
  button.model.ShowButtonAlways = true;
  Raise(RemoteConfigSyncedEvent{});
  EXPECT_TRUE(button.isShown());
  button.model.ShowButtonAlways = false;

  Open<FakeOffer>(MenuType::Shield);
  MenuManager::ReturnPreviousMenu();
  EXPECT_TRUE(button.isShown());
  EXPECT_EQ(button.timerText->text(), "Ready");

  // The time of use is stored before ShieldEarned is raised, so the button finds it when it hears
  // the event: 60 seconds of interval less 10 leave 50.
  const int64_t tenSecondsAgo = engine.clock.UtcNowMs() - 10'000;
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::LastShieldUsageTime, tenSecondsAgo});
  Raise(ShieldEarned{});
  EXPECT_EQ(button.timerText->text(), "00:00:50");
  // During the countdown a click shows a tooltip and leaves the main menu in place.
  button.OnClick();
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
  EXPECT_NE(root.GetInChildren<Tooltip>(), nullptr);

  button.model.Enabled = false;
  button.Refresh();
  EXPECT_FALSE(button.isShown());
  button.model.Enabled = true;
  button.Refresh();
  // Switching the feature off and on again does not ask for another first look.
  EXPECT_TRUE(button.isShown());
  Wait(50.1);
  EXPECT_EQ(button.timerText->text(), "Ready");
  button.OnClick();
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Shield);
}

TEST_F(LobbyPopups, AFeatureIsOfferedOnceItIsUnlockedAndThenEveryFewPlays) {
  struct Listener : Object {
    int earned = 0;
    void OnEarned(const RewardedFeatureEarnedEvent& event) {
      earned += event.Feature == RewardedFeatureType::MultiSelect;
    }
  };
  const auto listener = Owned<Listener>::Make();
  Observer::Get<RewardedFeatureEarnedEvent>().Subscribe(*listener, &Listener::OnEarned);

  auto& feature = root.AddChild("Feature").Add<RewardedFeatureButton>();
  feature.feature = RewardedFeatureType::MultiSelect;
  feature.button = root.AddChild("Button").Add<Button>();
  AutoPopupPlayCountFeatureModel model;
  model.PlayCountThreshold = 3;
  model.PlayCountInterval = 2;
  std::string offers;
  const auto play = [&](int rounds) {
    for (int i = 0; i < rounds; ++i) {
      Raise(PlayEvent{});
      feature.SetButtonActive(true);
      const bool came = feature.ShowAutoPopup();
      // One mark for each round: "!" if the offer came by itself, "+" if only the button is there,
      // "-" if the feature is still locked.
      offers += came ? '!' : feature.button->node().active() ? '+' : '-';
      if (came) MenuManager::ReturnPreviousMenu();
    }
    return std::exchange(offers, {});
  };
  feature.Setup(model, MenuType::Shield);
  EXPECT_EQ(play(1), "-");
  model.Enabled = true;
  feature.Setup(model, MenuType::Shield);
  // The round played while the feature was disabled counts too, so these are rounds 2 to 7: the
  // offer comes at 3 and then after every second round, at 5 and 7.
  EXPECT_EQ(play(6), "-!+!+!");

  feature.ShowPopup();
  static_cast<FakeOffer*>(MenuManager::Service().GetMenu(MenuType::Shield))->args.OnRewardCompleted();
  EXPECT_EQ(listener->earned, 1);
}

}  // namespace
}  // namespace gems
