/*
 * Plays the leaderboard with simulated touches and then checks what the player's account, the
 * service and the screen hold. The screen tests go from a started app to the board and its name
 * form, while ServiceSwitches makes the cloud fail or lag at chosen moments. The board tests leave
 * the screen out: they send scores and fetch straight from the service, let the calls run during a
 * short wait, and read the player's own entry. Name and balance outlive Kill, so a second start
 * shows what was really kept. The cleaning of names is tested without an app.
 */
#include "app/PlayedApp.h"
#include "features/leaderboard/DisplayName.h"
#include "features/leaderboard/Leaderboards.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "platform/services/CloudAccounts.h"
#include "shell/config/RemoteConfigManager.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct LeaderboardTest : PlayedApp {
  static constexpr int64_t kWeek = 7 * 24 * 3600;  // seconds

  // Looked up anew at each call, so it stays right after Kill and Open have put another app in
  // place.
  static AccountViewModel& Player() { return *AppContext::Get().account; }
  static Leaderboards& Boards() { return ServiceManager::Get<Leaderboards>(); }
  // The board must have been read before, with the player on it, since the entry found is
  // dereferenced at once. It refers into the board's list, so ask again after a Fetch instead of
  // keeping it.
  static const LeaderboardEntry& Own() {
    const auto& entries = Boards().First().entries();
    return *std::ranges::find(entries, true, &LeaderboardEntry::IsCurrentPlayer);
  }
  // The gems come in like a purchase, which moves balance and score together: 500 on top of the
  // first 1000 make the board show 1.500.
  static void Win(int64_t gems) { Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, gems}}}); }

  // Some seconds after the start, when the boards are there.
  void OpenLater() {
    Open("limbo");
    seat.Wait(3);
  }
  void OpenBoard() {
    seat.Tap("art/i-ranks");
    seat.Wait(1);
  }
  void NameYourself(std::string_view name) {
    seat.Tap("Field");
    seat.Type(name);
    seat.Tap("Save");
    seat.Wait(1);
  }
};

// --- The screen

TEST_F(LeaderboardTest, AsksForANameOnceAndShowsThePlayersPlace) {
  OpenLater();
  OpenBoard();
  NameYourself("  Big   Winner! ");
  // Outer spaces go, inner runs become one underscore and the exclamation mark is dropped, which
  // leaves ten characters. The eleventh is the # before the cloud's own suffix; the suffix itself
  // is not compared.
  EXPECT_EQ(CloudAccounts::Get().playerName().substr(0, 11), "Big_Winner#");
  EXPECT_TRUE(seat.Sees("Big_Winner"));
  EXPECT_EQ(Own().Score, 1000);

  Kill();
  OpenLater();
  Win(500);
  // No name is typed this time: it was kept over the kill, so the board comes up without the form.
  OpenBoard();
  EXPECT_TRUE(seat.Sees("Big_Winner"));
  EXPECT_TRUE(seat.Sees("1.500"));
}

TEST_F(LeaderboardTest, PinnedRowLeadsToTheOwnOneHoweverFarItIs) {
  OpenLater();
  OpenBoard();
  NameYourself("Otter");
  // Far enough down that the own entry can't be among the first rows. Otherwise there would be no
  // pinned row to test.
  ASSERT_GT(Own().Rank, 50);
  EXPECT_TRUE(seat.Sees("OwnRow"));
  seat.Tap("OwnRow");
  seat.Wait(3);
  EXPECT_FALSE(seat.Sees("OwnRow"));
  EXPECT_TRUE(seat.Sees("Otter"));
  // Three quick drags carry the list away from the own entry, and the pinned row has to come back.
  for (int i = 0; i < 3; ++i) seat.Drag("List", {0, -900}, 0.05);
  seat.Wait(3);
  EXPECT_TRUE(seat.Sees("OwnRow"));
}

TEST_F(LeaderboardTest, TypedNameStaysWhileAFlagIsChosen) {
  OpenLater();
  OpenBoard();
  seat.Tap("Field");
  seat.Type("Otter");
  seat.Tap("art/shell/i-pen");
  seat.Wait(0.5);
  seat.Tap("Option#1");
  seat.Tap("art/i-back");  // changes nothing
  EXPECT_EQ(Player().CountryCode(), "US");

  seat.Tap("art/shell/i-pen");
  seat.Wait(0.5);
  seat.Tap("Option#1");
  seat.Tap("Choose");
  seat.Tap("Save");
  seat.Wait(1);
  EXPECT_NE(Player().CountryCode(), "US");
  EXPECT_EQ(Own().PlayerName, "Otter");
  EXPECT_EQ(Own().CountryCode, Player().CountryCode());
}

TEST_F(LeaderboardTest, NameCountsAsSetOnlyWhenItWasSaved) {
  OpenLater();
  OpenBoard();
  ServiceSwitches::Get().offline = true;
  NameYourself("Otter");
  EXPECT_FALSE(Player().IsNameSet());
  EXPECT_TRUE(seat.Sees("This didn't work. Please try again"));

  ServiceSwitches::Get().offline = false;
  // Nothing is typed again: the form has stayed open after the failure and still holds the name.
  seat.Tap("Save");
  seat.Wait(1);
  EXPECT_EQ(Own().PlayerName, "Otter");
}

TEST_F(LeaderboardTest, WhoseLettersTheCloudDoesNotTakeGetsANameFromIt) {
  OpenLater();
  OpenBoard();
  NameYourself("\u65E5\u672C");
  EXPECT_TRUE(Player().IsNameSet());
  // Only that there is some name is checked, not which, because the cloud chooses it.
  EXPECT_FALSE(Own().PlayerName.empty());
}

TEST_F(LeaderboardTest, WhoseNameCouldNotBeLoadedGetsItWhenHeSaves) {
  OpenLater();
  ServiceSwitches::Get().accounts = AccountTrouble::Fail;
  OpenBoard();
  seat.Tap("Save");
  seat.Wait(1);
  EXPECT_TRUE(seat.Sees("This didn't work. Please try again"));

  ServiceSwitches::Get().accounts = AccountTrouble::Slow;
  seat.Tap("Save");
  // The switch goes back while the request from Save is already under way, so that one stays slow
  // and later ones don't. What is typed meanwhile must still win.
  ServiceSwitches::Get().accounts = AccountTrouble::None;
  seat.Tap("Field");
  seat.Type("Otter");  // while the answer is on its way
  seat.Wait(25);
  EXPECT_TRUE(Player().IsNameSet());
  EXPECT_EQ(Own().PlayerName, "Otter");
}

TEST_F(LeaderboardTest, ASlowCloudKeepsNobodyWaiting) {
  OpenLater();
  OpenBoard();
  NameYourself("Otter");
  Kill();
  OpenLater();
  ServiceSwitches::Get().accounts = AccountTrouble::Slow;
  OpenBoard();
  // The screen has to give up within 12 seconds, though the cloud still hasn't answered.
  seat.Until("The leaderboard is not available right now", 12);
  ServiceSwitches::Get().accounts = AccountTrouble::None;
  seat.Until("Otter", 120);  // by itself
}

TEST_F(LeaderboardTest, FindsItsWayBackFromEveryFailure) {
  OpenLater();
  OpenBoard();
  NameYourself("Otter");
  Kill();

  // Nobody could sign in at the start.
  Open("limbo");
  ServiceSwitches::Get().offline = true;
  seat.Wait(30);
  EXPECT_FALSE(Boards().Available());
  OpenBoard();
  EXPECT_TRUE(seat.Sees("Try again"));
  ServiceSwitches::Get().offline = false;
  seat.Tap("Try again");
  seat.Until("Otter", 3);

  // The connection breaks off while it loads.
  seat.Tap("art/i-back");
  // Longer than the 60 seconds after which a board counts as old, so that opening it has to load
  // and there is something to break off.
  seat.Wait(70);
  MenuManager::Navigate(MenuType::Leaderboard);
  ServiceSwitches::Get().offline = true;
  seat.Until("The leaderboard is not available right now", 3);
  ServiceSwitches::Get().offline = false;

  // The cloud has forgotten the player.
  CloudAccounts::Get().ExpireSession();
  seat.Tap("Try again");
  seat.Until("Otter", 3);
}

TEST_F(LeaderboardTest, NewConfigurationAsksBeforeItTakesTheBoardAway) {
  OpenLater();
  OpenBoard();
  RemoteConfigManager::OnConfigChanged()();
  EXPECT_TRUE(seat.Sees("Save"));  // not while a name is typed
  NameYourself("Otter");
  // Either answer must lead back to the board with the question gone, and the second round shows
  // that the question can come again.
  for (const char* answer : {"Later", "Show me"}) {
    RemoteConfigManager::OnConfigChanged()();
    seat.Wait(0.5);
    seat.Tap(answer);
    seat.Until("Otter", 3);
    EXPECT_FALSE(seat.Sees(answer));
  }
}

// --- The boards

TEST_F(LeaderboardTest, LatestScoreCountsAndBeginsAnewEveryWeek) {
  OpenLater();
  for (const double score : {100, 300, 200}) Boards().SetPlayerScoreAsync(score).Forget();
  Boards().Fetch().Forget();
  seat.Wait(1);
  // The last one sent counts, not the highest, and the three calls keep their order though nobody
  // waits for them.
  EXPECT_EQ(Own().Score, 200);

  // Balance and score rise from 1000 to 6000 here, which is the very score sent below, after the
  // week has changed. It belongs to the old week and must not appear in the new one.
  Win(5000);
  seat.Away(kWeek);
  Boards().Fetch().Forget();
  // Still that of the last week, when it was raised.
  Boards().SetPlayerScoreAsync(6000).Forget();
  Boards().Fetch().Forget();
  seat.Wait(1);
  EXPECT_EQ(Player().LeaderboardScore(), 0);
  EXPECT_EQ(Own().Score, 0);
}

TEST_F(LeaderboardTest, ScoreThatDidNotArriveIsSentAgain) {
  OpenLater();
  ServiceSwitches::Get().offline = true;
  Boards().SetPlayerScoreAsync(700).Forget();
  seat.Wait(1);
  ServiceSwitches::Get().offline = false;
  // An unchanged score causes no new reading in the test below. Here the same 700 must still go
  // out, since the first attempt never arrived.
  Boards().SetPlayerScoreAsync(700).Forget();
  Boards().Fetch().Forget();
  seat.Wait(1);
  EXPECT_EQ(Own().Score, 700);
}

// Each reading is announced.
TEST_F(LeaderboardTest, BoardIsReadAgainWhenItIsOldOrTheScoreHasChanged) {
  struct Reader : Object {
    int readings = 0;
    void Count(const LeaderboardRankChangedEvent&) { ++readings; }
  };
  OpenLater();
  const auto reader = Owned<Reader>::Make();
  Observer::Get<LeaderboardRankChangedEvent>().Subscribe(*reader, &Reader::Count);
  const auto readingsAfterFetch = [&] {
    Boards().Fetch().Forget();
    seat.Wait(1);
    return reader->readings;
  };
  // The count runs on from the subscription: 1 for the first fetch, still 1 for a second fetch and
  // for the same score again, 2 once the score is 101, and 3 after a minute.
  Boards().SetPlayerScoreAsync(100).Forget();
  EXPECT_EQ(readingsAfterFetch(), 1);
  EXPECT_EQ(readingsAfterFetch(), 1);
  Boards().SetPlayerScoreAsync(100).Forget();
  EXPECT_EQ(readingsAfterFetch(), 1);
  Boards().SetPlayerScoreAsync(101).Forget();
  EXPECT_EQ(readingsAfterFetch(), 2);
  seat.Wait(60);
  EXPECT_EQ(readingsAfterFetch(), 3);
}

TEST_F(LeaderboardTest, RankingListsEverybodyOnceAndTrustsNobody) {
  OpenLater();
  const std::string own = CloudAccounts::Get().playerId();
  const auto entries = CloudRanking::ToEntries({
      {.playerId = "a", .playerName = "A\u202E\nb#12", .rank = 0, .metadata = R"({"flag": "de"})"},
      {.playerId = "b", .playerName = "#34", .rank = 7, .metadata = "no JSON"},
      {.playerId = "c", .playerName = "<size=900>", .rank = 5, .metadata = R"({"flag": ["de"]})"},
      {.playerId = "a", .playerName = "Again", .rank = 6},
  });
  // Three different ids and the player, who is added at the end with rank -1. The second "a" is
  // dropped, although its rank 6 would fit between 5 and 7. The check has to stop the test here,
  // because the loop uses the same index for the expected rows.
  ASSERT_EQ(entries.size(), 4u);
  const struct {
    std::string id, name, country;
    int rank;
  } expected[] = {
      {"a", "Ab", "de", 0}, {"c", "<size=900>", "", 5}, {"b", "Player", "", 7}, {own, "Player", "US", -1}};
  for (size_t i = 0; i < entries.size(); ++i) {
    EXPECT_EQ(entries[i].PlayerId, expected[i].id);
    EXPECT_EQ(entries[i].PlayerName, expected[i].name);
    EXPECT_EQ(entries[i].CountryCode, expected[i].country);
    EXPECT_EQ(entries[i].Rank, expected[i].rank);
  }
}

TEST(DisplayName, CleansWhatWasTyped) {
  const std::pair<const char*, const char*> names[] = {{"  Big   Winner! ", "Big_Winner"},
                                                       {"Old-Fox_7", "Old-Fox_7"},
                                                       {"J\u00FCrgen", "Jrgen"},
                                                       {" \u3000 ", ""},
                                                       {"", ""}};
  for (const auto& [typed, cleaned] : names) EXPECT_EQ(DisplayName::Cleaned(typed), cleaned) << typed;
  // Wider than Cleaned, which drops the same letter from a typed name, so neither can stand in for
  // the other.
  EXPECT_TRUE(DisplayName::CanHold(U'\u00FC'));
  EXPECT_FALSE(DisplayName::CanHold(U'\U0001F600'));
}

}  // namespace
}  // namespace gems
