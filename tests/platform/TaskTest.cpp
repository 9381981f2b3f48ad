/*
 * Runs coroutine tasks, cancellation and component routines on a clock that moves when a test says
 * so. A coroutine runs inside the starting call up to its first real wait; after that Step
 * advances time and lets the scene, its routines and the scheduler catch up. Results are read from
 * task handles or from locals that coroutines write to, so those locals have to outlive the steps.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/objects/Scene.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

struct TaskTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  std::vector<std::string> errors;

  void SetUp() override {
    SetLogListener([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
  }
  // The listener holds this, so it has to go before the fixture is destroyed.
  void TearDown() override { SetLogListener(nullptr); }

  // Time moves first, so that the updates after it already see what has fallen due. Waiting tasks
  // resume in RunDue, after the scene and its routines.
  void Step(double seconds = 1.0 / 60) {
    clock.Advance(seconds);
    scene.Update();
    scene.routines().Update();
    scheduler.RunDue();
  }
};

Task<int> Add(int a, Task<int> b) { co_return a + co_await b; }
Task<int> After(Seconds time, int value) {
  co_await Delay(time);
  co_return value;
}

TEST_F(TaskTest, RunsInsideTheCallWhileNothingHasToBeWaitedFor) {
  EXPECT_EQ(Add(1, After(0s, 2)).Result(), 3);

  Task<int> late = Add(1, After(0.1s, 2));
  EXPECT_FALSE(late.completed());
  Step(0.11);
  EXPECT_EQ(late.Result(), 3);
}

TEST_F(TaskTest, DelaysOfOneLongFrameEndInTheOrderInWhichTheyFellDue) {
  std::string order;
  const auto wait = [](Seconds time, char name, std::string& order) -> Task<> {
    co_await Delay(time);
    order += name;
  };
  wait(0.3s, 'c', order).Forget();
  wait(0.1s, 'a', order).Forget();
  wait(0.2s, 'b', order).Forget();
  // One step passes all three due times. They were started as c, a, b, so the expected order comes
  // from the due times alone.
  Step(0.33);
  EXPECT_EQ(order, "abc");
}

TEST_F(TaskTest, ErrorsReachEveryWaiterAndAreLoggedOnlyWhenNobodyWaits) {
  const auto fail = []() -> Task<> {
    co_await NextFrame();
    throw std::runtime_error("no luck");
  };
  fail().Forget();
  Task<> awaited = fail();
  int caught = 0;
  const auto wait = [](Task<> task, int& caught) -> Task<> {
    try {
      co_await task;
    } catch (const std::runtime_error&) {
      ++caught;
    }
  };
  wait(awaited, caught).Forget();
  wait(awaited, caught).Forget();
  Step();
  Step();
  wait(awaited, caught).Forget();  // after its end
  // The steps resumed two waiters. The third met a task that had already failed and got the
  // exception inside its own call, with no step after it.
  EXPECT_EQ(caught, 3);
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_NE(errors[0].find("no luck"), std::string::npos);
}

TEST_F(TaskTest, ACompletionSourceResumesInTheNextUpdateNotInsideTheCall) {
  TaskSource<int> source;
  Task<int> sum = Add(1, source.task());
  EXPECT_TRUE(source.SetResult(4));
  // The first result stays: 1 + 4 makes the 5 expected below, where an accepted second value would
  // give 6.
  EXPECT_FALSE(source.SetResult(5));
  EXPECT_FALSE(sum.completed());
  Step();
  EXPECT_EQ(sum.Result(), 5);
}

TEST_F(TaskTest, ATokenEndsAWaitSilently) {
  CancellationSource source;
  const auto wait = [](CancellationToken token) -> Task<> { co_await Delay(100s, token); };
  Task<> task = wait(CancellationSource::Linked(source.token()).token());
  Task<> linkedAlive = wait(source.token());
  source.Cancel();
  Step();
  EXPECT_EQ(linkedAlive.status(), TaskStatus::Cancelled);
  EXPECT_TRUE(errors.empty());
}

TEST_F(TaskTest, WorkersHandTheirResultBackToTheMainThread) {
  Task<std::string> good = OnWorker([] { return std::string("parsed"); });
  Task<int> bad = OnWorker([]() -> int { throw std::runtime_error("broken"); });
  scheduler.WaitForWorkers();
  EXPECT_FALSE(good.completed());
  Step();
  EXPECT_EQ(good.Result(), "parsed");
  EXPECT_THROW(bad.Result(), std::runtime_error);
}

TEST_F(TaskTest, WhenAnyAnswersWithTheFirstAndWhenAllWaitsForTheLast) {
  // Both tasks return 0, so the 1 read below is the position of the one that ended first, counted
  // from 0.
  Task<int> first = WhenAny(After(0.3s, 0), After(0.1s, 0));
  Task<> all = WhenAll(After(0.3s, 0), After(0.1s, 0));
  Step(0.15);
  Step(0.01);  // the source of the first result resumes its waiters one update later
  EXPECT_EQ(first.Result(), 1);
  EXPECT_FALSE(all.completed());
  Step(0.2);
  EXPECT_TRUE(all.completed());
}

struct Patient : Component {
  int answer = 42;
  int* seen = nullptr;
  Task<> ReadLater() {
    co_await NextFrame();
    *seen = answer;  // the node is long gone
  }
  Task<> WaitForDestruction() { co_await Delay(100s, DestroyToken()); }
};

TEST_F(TaskTest, ADestroyedComponentsFieldsStayReadableForItsRunningTask) {
  int seen = 0;
  auto& patient = scene.root().AddChild("P").Add<Patient>();
  patient.seen = &seen;
  patient.ReadLater().Forget();
  Task<> waiting = patient.WaitForDestruction();
  Ref<Patient> handle = patient;
  patient.node().Destroy();
  EXPECT_FALSE(handle);
  Step();
  // ReadLater reaches answer through a bare this pointer, so reading 42 needs the component's
  // memory to last until the task has run, although its Ref is empty right after Destroy.
  EXPECT_EQ(seen, 42);
  EXPECT_EQ(waiting.status(), TaskStatus::Cancelled);
}

TEST_F(TaskTest, UnfinishedTasksReleaseWhatTheyHoldWhenTheAppEnds) {
  auto held = std::make_shared<int>(1);
  {
    // The parameter is taken by value, so the suspended frame owns a share of held until that
    // frame is destroyed.
    const auto hold = [](std::shared_ptr<int> kept) -> Task<> {
      co_await Delay(100s);
      (void)kept;
    };
    hold(held).Forget();
    EXPECT_GT(held.use_count(), 1);
    detail::DestroyAllFrames();
  }
  EXPECT_EQ(held.use_count(), 1);
}

struct Blinker : Component {
  std::string log;
  RoutineHandle handle;
  Routine Inner() {
    log += "i";
    co_yield OneFrame{};
    log += "j";
  }
  Routine Blink(std::shared_ptr<int> held) {
    log += "a";
    // Starts the inner routine within the same call and waits for it. When it ends, b follows in
    // the same update.
    co_yield Inner();
    log += "b";
    co_yield 0.1s;
    log += "c";
    handle.Stop();  // from inside: this is the last step
    log += "d";
    co_yield OneFrame{};
    log += "never";
    (void)held;
  }
};

TEST_F(TaskTest, RoutinesPlayStepByStepAndReleaseWhatTheyHold) {
  auto held = std::make_shared<int>(1);
  auto& blinker = scene.root().AddChild("B").Add<Blinker>();
  blinker.handle = blinker.StartRoutine(blinker.Blink(held));
  EXPECT_EQ(blinker.log, "ai");
  Step();
  EXPECT_EQ(blinker.log, "aijb");
  Step(0.11);
  EXPECT_EQ(blinker.log, "aijbcd");
  EXPECT_FALSE(blinker.handle.running());
  EXPECT_EQ(held.use_count(), 1);

  blinker.log.clear();
  blinker.StartRoutine(blinker.Blink(held));
  // Switching the node off ends the routine and frees its frame at once. Switching it on again
  // does not bring it back: a second later the log is still "ai".
  blinker.node().SetActive(false);
  EXPECT_EQ(held.use_count(), 1);
  blinker.node().SetActive(true);
  Step(1);
  EXPECT_EQ(blinker.log, "ai");
}

}  // namespace
}  // namespace gems
