/*
 * Tutorials are followed from the player's seat: which words and hands appear, what can be touched
 * meanwhile, and what ends them. OpenAsNewcomer clears the data folder so that the welcome is due,
 * and OfferTutorialsAfter raises a play count to bring up later lessons. Whether the wheel can be
 * touched tells if a tutorial has the screen. Settings are written to remote.json before the app
 * is opened, and what has been learnt or won is checked by opening it again on the same folder.
 * The last two tests take single steps and swipes apart.
 */
#include "app/PlayedApp.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "games/cards/hilo/HiloMachine.h"
#include "tutorial/core/TutorialScript.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// One step of each kind.
class Lesson : public TutorialScript {
 public:
  // Both have to be set before the tutorial starts, since Play dereferences them at once.
  Ref<Node> first, second;
  gems::TutorialType TutorialType() const override { return TutorialType::FreePlay; }

 protected:
  // Each wait is one build step: CurrentBuildStep is 1 while the text is read, 2 until both
  // buttons are tapped, 3 until the swipe and 4 until a finish with a win.
  Routine Play() override {
    Highlight(*first);
    Highlight(*second);
    Say("Look at these two buttons.", *first);
    co_yield Read();
    co_yield AllTapped({first, second});
    co_yield Swiped(first, {.angle = 0.0f});
    co_yield Heard<FinishEvent>([](const FinishEvent& finish) { return finish.WinAmount > 0; });
  }
};

struct TutorialTest : PlayedApp {
  static constexpr const char* kWelcome = "Ready? Press Play!";

  bool SeesHand() { return seat.Sees("PointingHand"); }
  // The wheel serves as a probe: it lies on the main screen and is no part of what a tutorial
  // explains, so a tap reaches it only when nothing covers the screen.
  bool CanTouchTheWheel() {
    Node& wheel = *app->engine.scene.root().Descendant("art/i-wheel");
    return app->engine.touch.TapTargetOf(wheel).reached;
  }
  // An ASSERT that fails here leaves this helper but not the test that called it.
  void OpenAsNewcomer(std::string_view edition = "limbo") {
    std::filesystem::remove_all(folder);
    Open(edition);
    seat.Until(kWelcome, 5);
    ASSERT_FALSE(CanTouchTheWheel());
  }
  // After so many plays, and with nothing else in turn.
  void OfferTutorialsAfter(int plays) {
    auto& popups = GameConfigs::Instance()->AutoLB;
    popups.clear();
    popups.push_back({.Reason = AutoLBReason::Tutorial, .Type = AutoLBReadyType::PlayCount});
    // The count is announced by an event instead of being played for, so a test can go from 2 to 3
    // or 5 plays without a round.
    Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::TotalPlayCount, plays});
    Raise(NotificationPermissionResponseEvent{});
    seat.Wait(2);
  }
};

// A hand points at Play, but not for somebody who is busy, and never at what a popup covers.
TEST_F(TutorialTest, HandShowsPlayToWhoeverWaits) {
  // An untouched screen gets its hand between 3 and 6 seconds after opening.
  Open("limbo");
  seat.Wait(3);
  EXPECT_FALSE(SeesHand());
  seat.Wait(3);
  EXPECT_TRUE(SeesHand());

  seat.Tap("art/i-plus#3");  // another bet
  seat.Wait(0.1);
  EXPECT_FALSE(SeesHand());
  // Once the player has done something, the wait is longer: no hand after 13.1 seconds, but one
  // after 16.1.
  seat.Wait(13);
  EXPECT_FALSE(SeesHand());
  seat.Wait(3);
  EXPECT_TRUE(SeesHand());

  seat.Tap("art/i-settings");
  // Eight seconds would be enough for a hand on the untouched screen, so it is the open settings
  // that hold it back.
  seat.Wait(8);
  EXPECT_FALSE(SeesHand());
  MenuManager::ReturnPreviousMenu();
  seat.Wait(7);
  EXPECT_TRUE(SeesHand());

  seat.Tap("Play");
  seat.Wait(0.1);
  EXPECT_FALSE(SeesHand());
}

TEST_F(TutorialTest, NoHandHurriesWhoeverHasJustClosedATutorial) {
  OpenAsNewcomer();
  // These 3.3 seconds and the 3 after closing are more than the 6 in which an untouched screen
  // gets its hand. It stays away only if closing starts the wait anew.
  seat.Wait(3.3);
  seat.Tap("CloseTutorial");
  seat.Wait(3);
  EXPECT_FALSE(SeesHand());
  seat.Wait(3);
  EXPECT_TRUE(SeesHand());
}

TEST_F(TutorialTest, NewcomersAreToldToPlayOnce) {
  OpenAsNewcomer();
  seat.Wait(8);
  // The tutorial may show a hand of its own, but the one for idle players must not join it.
  EXPECT_FALSE(seat.Sees("PointingHand#2"));
  seat.Tap("Play");
  seat.Wait(0.5);
  EXPECT_LT(Gems(), 1000);
  EXPECT_FALSE(seat.Sees(kWelcome));
  EXPECT_FALSE(SeesHand());
  seat.Wait(15);
  // The lesson has to be remembered on disk, so the app is killed and opened on the same folder,
  // not just looked at again.
  Kill();
  Open("limbo");
  seat.Wait(2);
  EXPECT_FALSE(seat.Sees(kWelcome));
  EXPECT_TRUE(CanTouchTheWheel());
}

// Whatever ends it, the screen belongs to the player again.
TEST_F(TutorialTest, NobodyIsLockedIn) {
  // The menu is looked up at each call, because every round of the loop builds a new app and a
  // stored reference would dangle.
  const auto home = [this]() -> BaseMainMenu& { return *app->engine.scene.Find<BaseMainMenu>(); };
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"closed", [this] { seat.Tap("CloseTutorial"); }},
      {"the button goes", [&] { home().ControlGroup().playButton->node().SetActive(false); }},
      {"the tutorial goes", [&] { home().node().Child("Tutorials")->SetActive(false); }},
  };
  for (const auto& [way, take] : ways) {
    SCOPED_TRACE(way);
    OpenAsNewcomer();
    take();
    seat.Wait(1);
    EXPECT_FALSE(seat.Sees(kWelcome));
    EXPECT_TRUE(CanTouchTheWheel());
    app.reset();
  }
}

// It can be used, and afterwards the tutorial is still there.
TEST_F(TutorialTest, OtherScreensLieInFront) {
  OpenAsNewcomer();
  MenuManager::Navigate(MenuType::Settings);
  seat.Wait(1);
  // The close button must be reachable while the tutorial is still going on behind the settings.
  EXPECT_TRUE(app->engine.touch.TapTargetOf(*app->engine.scene.root().Descendant("art/i-close")).reached);
  MenuManager::ReturnPreviousMenu();
  seat.Wait(1);
  EXPECT_TRUE(seat.Sees(kWelcome));
  seat.Tap("Play");
  seat.Wait(0.5);
  EXPECT_FALSE(seat.Sees(kWelcome));
}

TEST_F(TutorialTest, ChoicesAreShownWhenTheyAreNew) {
  OpenAsNewcomer("plinko");
  seat.Tap("CloseTutorial");
  const SelectionController& choice =
      *app->engine.scene.Find<BaseMainMenu>()->ControlGroup().selectionController;
  // The text is taken from the selector before the list is opened, so that the test can tell
  // whether the list is showing.
  const std::string moreRows = choice.boardSelector->Description(1);
  OfferTutorialsAfter(2);
  // The lesson about rows is due at 3 plays: at 2 nothing may appear yet.
  EXPECT_FALSE(SeesHand());
  OfferTutorialsAfter(3);
  EXPECT_TRUE(SeesHand());
  EXPECT_FALSE(seat.Sees(moreRows));  // nothing covers the board before the player opens the list
  seat.Tap("Rows");
  seat.Wait(0.5);
  seat.Tap(moreRows);  // for a video
  seat.Wait(8);
  EXPECT_EQ(choice.SelectedBoardIndex(), 1);
  EXPECT_TRUE(CanTouchTheWheel());

  seat.Tap("Low");  // it doesn't matter that the list is open when its turn comes
  // The list was opened by the tap before. When the lesson's turn comes, the list is closed again,
  // so the player opens it as part of the lesson.
  OfferTutorialsAfter(5);
  EXPECT_FALSE(seat.Sees("Medium"));
  seat.Tap("Low");
  seat.Wait(0.5);
  EXPECT_TRUE(seat.Sees("Medium"));
  app->engine.touch.Down(0, {});  // beside the list
  app->engine.touch.Up(0, {});
  seat.Wait(1);
  EXPECT_FALSE(seat.Sees("Medium"));
  EXPECT_TRUE(CanTouchTheWheel());
  EXPECT_TRUE(seat.Sees("Play"));  // the words stood in its place

  Kill();
  // Only tutorials may come up by themselves now, so a free wheel means that none of the finished
  // lessons is offered again.
  std::ofstream(folder + "/remote.json") << R"({"auto_lb": [{"reason": "Tutorial"}]})";
  Open("plinko");
  seat.Wait(2);
  EXPECT_TRUE(CanTouchTheWheel()) << "a lesson has come back";
}

TEST_F(TutorialTest, NoChoiceIsShownThatABoostBlocks) {
  std::ofstream(folder + "/remote.json")
      << R"({"tutorials": {"tutorials_data": [{"tutorial_type": "RiskSelection", "enabled": true}]}, "auto_lb": []})";
  Open("plinko");
  seat.Wait(2);
  const SelectionController& choice =
      *app->engine.scene.Find<BaseMainMenu>()->ControlGroup().selectionController;
  // The shield is followed until the risk selector no longer takes touches. Offering the lesson
  // before that would test the ordinary case.
  Raise(ShieldEarnedEvent{});
  while (choice.RiskSelectorRoot()->Get<CanvasGroup>()->blocksTouches) seat.Wait(0.1);
  OfferTutorialsAfter(5);
  EXPECT_FALSE(seat.Sees("Choose your risk: more risk, bigger wins"));
}

// What isn't due yet, or waits for nonsense, leaves the turn to the next one. How to play can't wait.
TEST_F(TutorialTest, PlayCountsAreReadWithCare) {
  // Null, a word and a number in quotes are no play counts, and a real 5 isn't reached by a new
  // player. In all four cases the welcome has to come, although its own entry says 9.
  for (const char* count : {"null", R"("soon")", R"("5")", "5"}) {
    SCOPED_TRACE(count);
    std::ofstream(folder + "/remote.json") << R"({"tutorials": {"tutorials_data": [
        {"tutorial_type": "BoardSelection", "enabled": true, "properties": {"play_count": )"
                                           << count << R"(}},
        {"tutorial_type": "Play", "enabled": true, "properties": {"play_count": 9}}]}})";
    Open("plinko");
    seat.Wait(2);
    EXPECT_TRUE(seat.Sees(kWelcome));
    app.reset();
  }
}

// Each begins once the round before it has come that far.
TEST_F(TutorialTest, FirstStepsAreShownInTheRound) {
  const std::pair<const char*, const char*> games[] = {{"mines", "Tap a cell to find a gem"},
                                                       {"ferunt", "Pick a window to climb one row"}};
  for (const auto& [edition, words] : games) {
    SCOPED_TRACE(edition);
    OpenAsNewcomer(edition);
    seat.Tap("Play");
    seat.Until(words, 6);
    EXPECT_FALSE(CanTouchTheWheel());
    seat.Tap("CloseTutorial");
    seat.Wait(0.5);
    EXPECT_FALSE(seat.Sees(words));
    app.reset();
  }
}

// The tutorial ends with the tap that the game reacts to, also when another button takes its place.
TEST_F(TutorialTest, ATapOnWhatIsShownEndsIt) {
  const struct {
    const char* edition;
    const char* words;
    const char* button;
  } games[] = {{"vestrel", "Pick a lane: the dearer, the riskier", "Lane1"},
               {"dravik", "Heads or tails? Make your call", "Heads"}};
  for (const auto& game : games) {
    SCOPED_TRACE(game.edition);
    OpenAsNewcomer(game.edition);
    seat.Tap("Play");
    seat.Until(game.words, 6);
    seat.Tap(game.button);
    seat.Wait(0.5);
    EXPECT_FALSE(seat.Sees(game.words));
    app.reset();
  }
}

// The first shot can be watched without the dark, and only then the second step comes.
TEST_F(TutorialTest, PenaltyIsWatchedInTheLight) {
  // The folder is cleared by hand, since OpenAsNewcomer waits for the welcome and this game begins
  // with other words.
  std::filesystem::remove_all(folder);
  Open("brennel");
  seat.Until("Tap a target to shoot", 5);
  seat.Tap("x1.7#1");
  seat.Wait(0.5);
  EXPECT_FALSE(seat.Sees("Tap a target to shoot"));
  seat.Until("Or let luck choose the corner", 15);
  // The balance is read when the second step has come, after the first shot is over, so a win from
  // that shot can't hide the new stake.
  const int64_t gems = Gems();
  seat.Tap("Play");
  seat.Wait(0.2);
  EXPECT_LT(Gems(), gems);
  EXPECT_FALSE(seat.Sees("Or let luck choose the corner"));
}

// First the chips, then Play: who has closed the first has nothing to play for yet.
TEST_F(TutorialTest, TablesAreExplainedBetByBet) {
  const struct {
    const char* edition;
    std::vector<std::pair<const char*, const char*>> steps;  // what is said, and what is tapped then
    // Two chips of 20 unless a table says otherwise. In the second case one chip takes all 1000,
    // so the lesson about the number of cards is left out.
    int64_t spent = 2 * 20;
  } tables[] = {{"andarbahar",
                 {{"Choose a chip", "20"},
                  {"Pick the side that will match this card", "BAHAR#2"},
                  {"Guess how many cards it will take", "6 - 10"},
                  {kWelcome, "Play"}}},
                // Nothing is left for a second chip.
                {"andarbahar",
                 {{"Choose a chip", "1.000#2"},
                  {"Pick the side that will match this card", "BAHAR#2"},
                  {kWelcome, "Play"}},
                 1000},
                {"zanteo",
                 {{"Put a chip on your favourite", "Runner#1"},
                  {"Back a second one, too", "Runner#2"},
                  {kWelcome, "Play"}}}};
  for (const auto& table : tables) {
    SCOPED_TRACE(table.edition);
    std::filesystem::remove_all(folder);
    Open(table.edition);
    for (const auto& [words, target] : table.steps) {
      seat.Until(words, 5);
      seat.Wait(0.3);
      seat.Tap(target);
    }
    seat.Wait(0.5);
    EXPECT_EQ(Gems(), 1000 - table.spent);
    EXPECT_FALSE(seat.Sees(kWelcome));
    EXPECT_TRUE(app->engine.scene.Find<BaseMainMenu>()->IsGameRunning());
    app.reset();
  }

  // Every number waits for a video.
  std::filesystem::remove_all(folder);
  // Clearing has removed the folder itself, and a file stream doesn't create one. Without this
  // line the settings would silently not be written.
  std::filesystem::create_directories(folder);
  std::ofstream(folder + "/remote.json")
      << R"({"game_machine_model": {"bets": [20], "segments": [{"free_bet_count": 0,
      "multipliers": [{"type": "small", "multiplier": 1.95}]}]}})";
  Open("sicbo");
  seat.Until("Choose a chip", 5);
  seat.Tap("20");
  seat.Wait(1);
  // With no free bet there is nothing that a next step could ask for, so the tutorial has to end
  // after the chip instead of holding the screen.
  EXPECT_FALSE(ServiceManager::Get<ITutorialService>().IsTutorialActive());
  app.reset();

  std::filesystem::remove_all(folder);
  Open("zanteo");
  seat.Until("Put a chip on your favourite", 5);
  seat.Tap("CloseTutorial");
  seat.Wait(1);
  EXPECT_FALSE(seat.Sees(kWelcome));
}

// The slider moves by itself to show that it can be dragged, which must not change the bet.
TEST_F(TutorialTest, ShownBetIsNotChanged) {
  std::filesystem::remove_all(folder);
  app = std::make_unique<App>(*FindEdition("blackjack"), Engine::Options{.dataFolder = folder});
  seat.Until("Slide to choose your bet", 15);
  GameControlGroup& panel = app->engine.scene.Find<BaseMainMenu>()->ControlGroup();
  // The bet is read as soon as the words appear, before the slider has had time to move. It is
  // what must be back after the touch and what Deal must cost.
  const int64_t bet = panel.CurrentBet();
  seat.Wait(0.7);
  EXPECT_NE(panel.CurrentBet(), bet);
  EXPECT_FALSE(seat.Sees("Deal"));
  // A touch in the middle of the screen, away from the slider, ends the show.
  app->engine.touch.Down(0, {});
  app->engine.touch.Up(0, {});
  seat.Wait(0.5);
  EXPECT_EQ(panel.CurrentBet(), bet);
  seat.Tap("Deal");
  seat.Wait(0.5);
  EXPECT_EQ(Gems(), 1000 - bet);
}

// While it is explained, no guess is wrong. What it wins is kept only when it can't be had again.
TEST_F(TutorialTest, SureGuessCannotBeRepeated) {
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::ifstream file("resources/config/hilo/hilo_model.json");
  std::string model{std::istreambuf_iterator<char>(file), {}};
  const std::string one = R"("first_step_tutorial_count": 1)";
  // If the setting isn't found in exactly this spelling, the replacement below can't work, so the
  // test stops here.
  ASSERT_NE(model.find(one), std::string::npos);
  model.replace(model.find(one), one.size(), R"("first_step_tutorial_count": 2)");
  std::ofstream(folder + "/remote.json")
      << R"({"auto_lb": [{"reason": "Tutorial"}], "hilo_model": )" << model << "}";
  // With two sure guesses, a kill after the first leaves the lesson unfinished and it can be had
  // again. So each opening must show 1000: the stake is back and the win isn't kept.
  for (int i = 0; i < 3; ++i) {
    Open("hilo");
    EXPECT_EQ(Gems(), 1000);
    if (i == 0) seat.Until(kWelcome, 5);
    seat.Tap("Play");
    seat.Wait(1);
    seat.Tap("Higher");
    seat.Wait(0.2);
    Kill();
  }
  Open("hilo");
  seat.Tap("Play");
  seat.Wait(1);
  seat.Tap("Higher");
  seat.Wait(2);
  // This is the second guess of the lesson. Now it can't be repeated, so the win must survive the
  // kill.
  seat.Tap("Lower");
  seat.Wait(2);
  Kill();
  Open("hilo");
  EXPECT_GT(Gems(), 1000);

  // One alone, as it is built in, is won at once.
  app.reset();
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::ofstream(folder + "/remote.json") << R"({"auto_lb": [{"reason": "Tutorial"}]})";
  // The first opening uses up the only sure guess. The second one finds the same folder, and its
  // guess must be an ordinary one.
  for (const bool isSure : {true, false}) {
    Open("hilo");
    if (isSure) seat.Until(kWelcome, 5);
    seat.Tap("Play");
    seat.Wait(1.2);
    EXPECT_EQ(ServiceManager::Get<ITutorialService>().IsPlaying(TutorialType::FirstStepTutorial), isSure);
    const auto [lower, higher] = app->engine.scene.Find<HiloMachine>()->Offers();
    if (isSure) EXPECT_GT(std::min(lower.Multiplier, higher.Multiplier), 1.5f) << "he sees what can be won";
    seat.Tap("Higher");
    seat.Wait(0.3);
    Kill();
  }
}

TEST_F(TutorialTest, StepsFollowEachOther) {
  std::ofstream(folder + "/remote.json") << R"({"tutorials": {"tutorials_data": [
      {"tutorial_type": "FreePlay", "enabled": true, "can_show_close_button": false}]}})";
  Open("limbo");
  GameControlGroup& panel = app->engine.scene.Find<BaseMainMenu>()->ControlGroup();
  // The lesson joins the running scene, and its buttons are set before StartTutorial makes use of
  // them.
  auto& lesson = app->engine.scene.root().AddChild("Lesson").Add<Lesson>();
  lesson.first = panel.betController->nextBetButton->node();
  lesson.second = panel.betController->prevBetButton->node();
  auto& tutorials = ServiceManager::Get<ITutorialService>();
  ASSERT_TRUE(tutorials.StartTutorial(
      {.TutorialType = TutorialType::FreePlay, .Condition = [] { return true; }}, false));

  const auto tap = [&](Vec2 at) {
    app->engine.touch.Down(0, at);
    app->engine.touch.Up(0, at);
    seat.Wait(0.1);
  };
  // Nodes give their centre in world units, while touches are given in the units of the screen.
  const auto middle = [](const Ref<Node>& node) { return node->WorldCenter() * kUnitsPerWorld; };
  seat.Wait(0.1);
  // The first tap only completes the text that is still being written. It takes a second one to go
  // on.
  tap({});  // the rest of the text
  EXPECT_EQ(lesson.CurrentBuildStep, 1);
  tap({});
  EXPECT_EQ(lesson.CurrentBuildStep, 2);
  // Blocked for a moment, it can't have been learnt.
  CanvasGroup& bets = *panel.betController->Get<CanvasGroup>();
  // Both buttons are tapped while their group doesn't react, and neither tap may count towards the
  // step.
  bets.interactable = false;
  tap(middle(lesson.first));
  tap(middle(lesson.second));
  EXPECT_EQ(lesson.CurrentBuildStep, 2);
  bets.interactable = true;
  // One of the two isn't enough: the step stays at 2 until the second button has been tapped as
  // well.
  tap(middle(lesson.first));
  EXPECT_EQ(lesson.CurrentBuildStep, 2);
  tap(middle(lesson.second));
  EXPECT_EQ(lesson.CurrentBuildStep, 3);
  // A swipe of 100 to the right, which is the angle 0 that the lesson waits for.
  app->engine.touch.Down(0, {});
  app->engine.touch.Move(0, {100, 0});
  app->engine.touch.Up(0, {100, 0});
  seat.Wait(0.1);
  EXPECT_EQ(lesson.CurrentBuildStep, 4);
  // A round that wins nothing is heard but doesn't meet the condition, so the lesson goes on
  // waiting.
  Raise(FinishEvent{.WinAmount = 0});
  seat.Wait(0.1);
  EXPECT_TRUE(tutorials.IsTutorialActive());
  Raise(FinishEvent{.WinAmount = 5});
  seat.Wait(0.1);
  EXPECT_TRUE(lesson.IsCompleted);
  EXPECT_FALSE(tutorials.IsTutorialActive());
  EXPECT_FALSE(lesson.first->Get<Canvas>());  // as it was before
}

TEST_F(TutorialTest, SwipesCountWhenTheyGoTheRightWay) {
  Open("limbo");
  Node& screen = app->engine.scene.root();
  const auto waypoint = [&](Vec2 at) { return Ref<Node>(screen.AddChild("Waypoint", Place{.at = at})); };
  const std::vector<Ref<Node>> three{waypoint({0, 0}), waypoint({300, 0}), waypoint({300, 300})};
  // Angles are in degrees, 0 to the right and 90 upwards. A path with waypoints takes them in any
  // order unless inOrder is set.
  const SwipePath up{.angle = 90.0f}, right{.angle = 350.0f}, past{.waypoints = three},
      along{.waypoints = three, .inOrder = true};
  const struct {
    const char* name;
    SwipePath path;
    std::vector<Vec2> way;
    // By angle, (10, 100) is about 6 degrees off upwards and counts, while (60, 60) is 45 off and
    // doesn't. (98, 17) points to about 10 degrees, only 20 from 350, which holds only if the
    // difference is taken across zero. A length of 40 is too short even in the right direction.
    // Among the waypoints, touching the second one too early does no harm as long as all three
    // follow in order later.
    bool counts;
  } swipes[] = {
      {"nearly up", up, {{0, 0}, {10, 100}}, true},
      {"aslant", up, {{0, 0}, {60, 60}}, false},
      {"too short", up, {{0, 0}, {0, 40}}, false},
      {"across the zero", right, {{0, 0}, {98, 17}}, true},
      {"one missed", past, {{300, 300}, {0, 0}}, false},
      {"from the other end", past, {{300, 300}, {300, 0}, {0, 0}}, true},
      {"in order", along, {{0, 0}, {300, 0}, {300, 300}}, true},
      {"not in order", along, {{300, 300}, {300, 0}, {0, 0}}, false},
      {"came back", along, {{300, 0}, {0, 0}, {300, 0}, {300, 300}}, true},
  };
  for (const auto& swipe : swipes) {
    // Each swipe gets a fresh detector, so nothing that an earlier one has recorded can count.
    const auto& detector = screen.AddChild("Detector").Add<SwipeDetector>(swipe.path);
    TouchInput& touch = app->engine.touch;
    touch.Down(0, swipe.way.front());
    for (const Vec2 point : swipe.way) touch.Move(0, point);
    touch.Up(0, swipe.way.back());
    EXPECT_EQ(detector.IsDone(), swipe.counts) << swipe.name;
  }
}

}  // namespace
}  // namespace gems
