/*
 * Checks the order in which events reach subscribed components, and that a singleton component
 * exists once at most. Each Ear appends its node's name and the amount to one shared text; Finish
 * raises an event and takes that text out, so an expected string covers a single delivery.
 */
#include <gtest/gtest.h>

#include "foundation/components/SingletonBehaviour.h"
#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "platform/app/Clock.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

std::string heard;

struct Ear : TarvoBehaviour {
  Ear* other = nullptr;
  void Hear(const FinishEvent& event) { heard += node().name + std::to_string(event.WinAmount) + " "; }
  void Restless(const FinishEvent&) {
    other->Unsubscribe(&Ear::Hear);
    other->Subscribe(&Ear::Hear);
  }
  using TarvoBehaviour::Subscribe, TarvoBehaviour::SubscribePrimary, TarvoBehaviour::Unsubscribe;
};

struct ObserverTest : testing::Test {
  Clock clock{0};
  AppLocals locals;
  Scheduler scheduler;
  Scene scene;

  void SetUp() override { heard.clear(); }
  Ear& Make(const char* name) { return scene.root().AddChild(name).Add<Ear>(); }
  std::string Finish(int64_t amount) {
    Raise(FinishEvent{.WinAmount = amount});
    return std::exchange(heard, {});
  }
};

TEST_F(ObserverTest, DeliversInOrderWithPrimarySubscribersFirst) {
  // Each new primary subscriber goes to the very front, so c comes before b. The repeated
  // subscription of a adds nothing, or a1 would appear twice.
  Ear &a = Make("a"), &b = Make("b"), &c = Make("c");
  a.Subscribe(&Ear::Hear);
  a.Subscribe(&Ear::Hear);
  b.SubscribePrimary(&Ear::Hear);
  c.SubscribePrimary(&Ear::Hear);
  a.SubscribePrimary(&Ear::Hear);  // listed already: keeps its place
  EXPECT_EQ(Finish(1), "c1 b1 a1 ");
  b.Unsubscribe(&Ear::Hear);
  c.node().Destroy();
  EXPECT_EQ(Finish(2), "a2 ");
}

TEST_F(ObserverTest, WhoLeavesAndReturnsDuringADeliveryKeepsItsTurn) {
  // While a is being served, it removes b and adds it again. Hearing b exactly once shows that the
  // change neither skips b in this delivery nor serves it twice.
  Ear &a = Make("a"), &b = Make("b");
  a.other = &b;
  a.Subscribe(&Ear::Restless);
  b.Subscribe(&Ear::Hear);
  EXPECT_EQ(Finish(1), "b1 ");
  EXPECT_EQ(Finish(2), "b2 ");
}

struct Host : SingletonBehaviour<Host> {};

TEST_F(ObserverTest, ASingletonIsFoundOrMadeOnceAndASecondCopyGoes) {
  Host* host = Host::Instance();
  ASSERT_TRUE(host);
  EXPECT_EQ(host, Host::Instance());
  Node& second = scene.root().AddChild("Second");
  // Only the surplus component goes: its node remains and can still be asked for a Host.
  second.Add<Host>();
  EXPECT_EQ(second.Get<Host>(), nullptr);
  EXPECT_EQ(Host::Instance(), host);
  host->node().Destroy();
  // With its host destroyed, Instance() would have to make a new one; after Quit it returns null
  // instead.
  scene.Quit();
  EXPECT_EQ(Host::Instance(), nullptr);
}

}  // namespace
}  // namespace gems
