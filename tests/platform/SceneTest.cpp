/*
 * Plays through the life of nodes and components and checks which callbacks run, and in which
 * order. Actors and listeners append words to the global story, and a test compares what has
 * gathered there since Story() last emptied it. Many of the callbacks destroy nodes, change
 * listener lists or call back into the running operation, to pin down what the rest of that
 * operation then does.
 */
#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/objects/Delegate.h"
#include "platform/objects/Scene.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

std::string story;

struct Actor : Component {
  std::string name;
  void Tell(const char* what) { story += name + "." + what + " "; }
  void OnCreate() override { Tell("create"); }
  void OnEnable() override { Tell("enable"); }
  void OnStart() override { Tell("start"); }
  void OnUpdate() override { Tell("update"); }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
};

struct SceneTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;

  // The story is global, so what an earlier test left in it has to go first.
  void SetUp() override { story.clear(); }
  std::string Story() { return std::exchange(story, {}); }
};

// Inside Build the callbacks wait until the building functions are done, so OnCreate already finds
// the name.
void BuildActor(Node& node, std::string name) { node.Add<Actor>().name = name; }
void BuildPair(Node& node) {
  node.Build("A", BuildActor, "a");
  node.Build("B", BuildActor, "b");
}

TEST_F(SceneTest, AllAreCreatedBeforeTheFirstIsEnabledAndNotBeforeTheirFieldsAreSet) {
  Node& pair = scene.root().Build("Pair", BuildPair);
  EXPECT_EQ(Story(), "a.create b.create a.enable b.enable ");
  scene.Update();
  EXPECT_EQ(Story(), "a.start b.start a.update b.update ");
  pair.SetActive(false);
  EXPECT_EQ(Story(), "a.disable b.disable ");
  pair.SetActive(true);
  EXPECT_EQ(Story(), "a.enable b.enable ");
  pair.Destroy();
  EXPECT_EQ(Story(), "a.disable b.disable a.destroy b.destroy ");
}

TEST_F(SceneTest, WhoIsSwitchedOffMayDestroyItsNode) {
  struct Leaver : Component {
    void OnDisable() override { node().Destroy(); }
  };
  Node& home = scene.root().AddChild("Home");
  home.Build("Guest", [](Node& guest) {
    guest.Add<Leaver>();
    guest.Build("A", BuildActor, "a");
  });
  home.SetActive(false);
  // The guest's node is destroyed while home is still being switched off. A must hear one disable,
  // not a second one from the destruction. The story is read after Update, so the test leaves open
  // which of the two calls tells of the destroy.
  scene.Update();
  EXPECT_EQ(Story(), "a.create a.enable a.disable a.destroy ");
}

TEST_F(SceneTest, TheRootMayBeDestroyedBeforeTheSceneEnds) {
  scene.root().Build("A", BuildActor, "a");
  Story();
  scene.root().Destroy();
  EXPECT_EQ(Story(), "a.disable a.destroy ");
}

TEST_F(SceneTest, AnInactiveObjectIsFoundAndUsableBeforeItsCreation) {
  scene.root().Build("Home", [](Node& node) {
    node.Add<Actor>().name = "home";
    node.SetActive(false);
  });
  EXPECT_EQ(Story(), "");
  Actor* home = scene.Find<Actor>();
  ASSERT_TRUE(home);
  EXPECT_EQ(scene.Find<Actor>(false), nullptr);
  home->node().SetActive(true);
  EXPECT_EQ(Story(), "home.create home.enable ");
}

TEST_F(SceneTest, AComponentAddedToAnActiveNodeIsCreatedInsideTheCall) {
  scene.root().AddChild("N").Add<Actor>();
  // Outside Build the callbacks run within Add, before a name can be set; hence the empty names.
  EXPECT_EQ(Story(), ".create .enable ");
}

struct Assassin : Component {
  Ref<Node> victim;
  void OnEnable() override { victim->Destroy(); }
  void OnUpdate() override { throw std::runtime_error("oops"); }
};

TEST_F(SceneTest, WhoDiesWhileOthersAreEnabledHearsNothingMoreAndErrorsStopNobody) {
  std::string error;
  SetLogListener([&](LogLevel, std::string_view text) { error = text; });
  scene.root().Build("Scene", [](Node& node) {
    auto& assassin = node.AddChild("X").Add<Assassin>();
    // The victim can still be set here, because OnEnable waits for the end of Build. X comes
    // first, so A dies between its creation and its turn to be enabled: it hears destroy, but
    // neither enable nor disable.
    assassin.victim = node.Build("A", BuildActor, "a");
    node.Build("B", BuildActor, "b");
  });
  EXPECT_EQ(Story(), "a.create b.create a.destroy b.enable ");
  scene.Update();
  EXPECT_EQ(Story(), "b.start b.update ");
  EXPECT_EQ(error, "(anonymous namespace)::Assassin::OnUpdate: oops (std::runtime_error)");
  SetLogListener(nullptr);
}

TEST_F(SceneTest, ACopyTakesActivityAndScaleAndNothingElse) {
  Node& original = scene.root().Build("Dot", BuildActor, "dot");
  original.SetActive(false);
  original.SetScale(2);
  original.SetAnchoredPosition({5, 5});
  original.Get<Actor>()->name = "changed";
  Story();
  // The copy's name is "dot" and not "changed": it is built anew by BuildActor with the argument
  // given at first, not taken from the original's fields.
  Node* copy = Clone(original);
  EXPECT_EQ(Story(), "");
  EXPECT_FALSE(copy->active());
  EXPECT_EQ(copy->scale(), (Vec2{2, 2}));
  EXPECT_EQ(copy->anchoredPosition(), Vec2{});
  EXPECT_EQ(copy->Get<Actor>()->name, "dot");
}

TEST_F(SceneTest, MovingBetweenActiveParentsFiresNothingAndCanKeepThePlaceOnScreen) {
  Node& root = scene.root();
  Node& left = root.AddChild("L", Place::Center({-100, 0}, {200, 200}));
  Node& right = root.AddChild("R", Place::Center({300, 50}, {50, 50}));
  right.SetScale(2);
  right.SetRotation(90);
  Node& moved = left.Build("M", BuildActor, "m");
  Story();
  moved.SetAnchoredPosition({10, 20});
  const Vec2 before = moved.WorldPosition();
  // MoveTo keeps the place on screen by changing the local values: under a parent scaled by 2 and
  // turned by 90 degrees the scale becomes 0.5 and the turn is undone, so a is 1. SetParent below
  // keeps the local values instead, which leaves 0.5 under left.
  moved.MoveTo(right);
  EXPECT_EQ(Story(), "");
  EXPECT_NEAR(moved.WorldPosition().x, before.x, 1e-5);
  EXPECT_NEAR(moved.WorldPosition().y, before.y, 1e-5);
  EXPECT_NEAR(moved.ToCanvas().a, 1, 1e-5);
  moved.SetParent(left);
  EXPECT_NEAR(moved.scale().x, 0.5, 1e-5);
}

TEST_F(SceneTest, RectanglesAreConsistentHoweverTheyAreSet) {
  scene.root().SetSize({1080, 1920});
  Node& node = scene.root().AddChild("N", Stretch{.left = 10, .bottom = 20, .right = 30, .top = 40});
  // The width is 1080 - 10 - 30, the height 1920 - 20 - 40. World positions count from the root's
  // centre, so the lower left corner lies at -540 + 10 and -960 + 20. Offsets at the upper right
  // are negative when they point inwards.
  EXPECT_EQ(node.Size(), (Vec2{1040, 1860}));
  EXPECT_EQ(node.OffsetMax(), (Vec2{-30, -40}));
  EXPECT_EQ(node.WorldCorners()[0], (Vec2{-530, -940} / kUnitsPerWorld));
  node.SetPivot({0, 1});
  node.SetOffsets({10, 20}, {-30, -40});
  // The pivot is now the upper left corner, so the position is that corner: 960 - 40 = 920.
  EXPECT_EQ(node.WorldPosition(), (Vec2{-530, 920} / kUnitsPerWorld));
  node.SetSize({100, 50});
  EXPECT_EQ(node.Size(), (Vec2{100, 50}));
  node.SetRotation({0, 180, 30});
  EXPECT_EQ(node.rotation(), (Vec3{0, 180, 30}));
  EXPECT_LT(node.ToCanvas().Determinant(), 0);  // seen from behind
}

struct Listener : Component {
  Delegate<int>* source = nullptr;
  Listener* other = nullptr;
  void Hear(int value) { story += node().name + std::to_string(value) + " "; }
  void RemoveOther(int) { source->Remove(*other, &Listener::Hear); }
  void AddOther(int) { source->Add(*other, &Listener::Hear); }
  void KillOther(int) { other->node().Destroy(); }
  void Throw(int) { throw std::runtime_error("deaf"); }
  void RaiseAgain(int value) {
    if (value > 0) (*source)(value - 1);
  }
};

TEST_F(SceneTest, ListenersMayChangeWhileTheyAreBeingCalled) {
  Delegate<int> source;
  const auto make = [&](const char* name) -> Listener& {
    auto& listener = scene.root().AddChild(name).Add<Listener>();
    listener.source = &source;
    return listener;
  };
  Listener &a = make("a"), &b = make("b"), &c = make("c");
  a.other = &b;
  c.other = &b;

  source.Add(a, &Listener::RemoveOther);
  source.Add(a, &Listener::Throw);
  source.Add(b, &Listener::Hear);
  source.Add(c, &Listener::Hear);
  // b is removed before its turn and hears nothing, while the exception from a does not keep c
  // from being called.
  source(1);
  EXPECT_EQ(Story(), "c1 ");

  source.Clear();
  source.Add(a, &Listener::AddOther);
  source(2);
  EXPECT_EQ(Story(), "");  // added meanwhile: hears the next one
  source.Clear();

  source.Add(c, &Listener::RaiseAgain);
  source.Add(b, &Listener::Hear);
  // The inner call with 0 runs to its end within c's turn, so b hears 0 before the outer 1.
  source(1);
  EXPECT_EQ(Story(), "b0 b1 ");
  source.Clear();

  source.Add(c, &Listener::RemoveOther);
  source.Add(c, &Listener::AddOther);
  source.Add(b, &Listener::Hear);
  source(4);
  EXPECT_EQ(Story(), "b4 ");  // removed and added again: keeps its turn
  source.Clear();

  // This case comes last, because the plain pointers to b must not be used once it is destroyed.
  // The list still names b, yet the call passes it over.
  source.Add(c, &Listener::KillOther);
  source.Add(b, &Listener::Hear);
  source(3);
  EXPECT_EQ(Story(), "");
}

// A board that tells of the end of its round, and whoever hears it lays out the next one.
struct Board : Component {
  Delegate<> onFinished;
  int rounds = 0;
  void Finish() {
    onFinished();
    // A listener may have destroyed this board by now. The count is written all the same, so the
    // object must stay in memory until the method returns.
    ++rounds;
  }
};
struct Table : Component {
  Ref<Board> board;
  void Deal() {
    node().DestroyChildren();
    board = node().AddChild("Board").Add<Board>();
    board->onFinished.Add(*this, &Table::Deal);
  }
  // Finish leads back into Deal, which assigns board anew while the old board's method is still
  // running.
  void OnUpdate() override { board->Finish(); }
};

TEST_F(SceneTest, ASenderMayBeReplacedByWhoeverHearsIt) {
  auto& table = scene.root().AddChild("Table").Add<Table>();
  table.Deal();
  const Ref<Board> first = table.board;
  scene.Update();
  EXPECT_FALSE(first);
  EXPECT_EQ(table.board->rounds, 0);
  EXPECT_EQ(table.node().childCount(), 1);
}

struct Ear : Component {
  Delegate<int>* source = nullptr;
  // Listening begun here ends when the component is disabled, so it has to begin again at each
  // enabling. Were the old entry kept, the second round would be heard twice.
  void OnEnable() override { Hear(*source, &Ear::OnTold); }
  void OnTold(int value) { story += std::to_string(value) + " "; }
};

TEST_F(SceneTest, WhatBeginsInOnEnableIsHeardUntilOnDisable) {
  auto source = std::make_unique<Delegate<int>>();
  Node& node = scene.root().AddChild("Ear");
  // Switched off before Add, so that source is set by the time OnEnable reads it.
  node.SetActive(false);
  node.Add<Ear>().source = source.get();
  for (int round = 1; round <= 2; ++round) {
    node.SetActive(true);
    (*source)(round);
    node.SetActive(false);
    (*source)(-round);
  }
  EXPECT_EQ(Story(), "1 2 ");

  node.SetActive(true);
  source = nullptr;  // what it hears may go first
  node.SetActive(false);
}

struct Last : Component {
  // Calls the very operation that is destroying this node, so DestroyChildren has to cope with
  // running inside itself.
  void OnDestroy() override { node().parent()->DestroyChildren(); }
};
struct Stubborn : Component {
  void OnDisable() override { node().SetActive(true); }
};

TEST_F(SceneTest, CallbacksMayUndoOrRepeatWhatCallsThem) {
  Node& parent = scene.root().AddChild("Parent");
  parent.AddChild("A").Add<Last>();
  parent.AddChild("B").Add<Last>();
  parent.DestroyChildren();
  EXPECT_EQ(parent.childCount(), 0);

  Node& stays = scene.root().AddChild("Stays");
  stays.Add<Stubborn>();
  const auto& actor = stays.Add<Actor>();
  // Stubborn switches the node on again while it is being switched off. The inner call wins, and
  // the actor beside it must end up on air too, whether or not it was disabled in between.
  stays.SetActive(false);
  EXPECT_TRUE(stays.activeInHierarchy());
  EXPECT_TRUE(actor.onAir());
}

}  // namespace
}  // namespace gems
