/*
 * Plays the phone's owner: tests request permissions or a review, answer the dialog that opens,
 * and check the status the game then sees. Requests finish only after the answer and some frames,
 * so Answer wraps waiting, answering and waiting again. Permission tests depend on the number of
 * refusals so far, which makes the order of answers part of each case.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/services/Device.h"
#include "platform/services/Links.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/ServiceSwitches.h"
#include "services/device/NativeUtilsFactory.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {
namespace {

constexpr int kAllow = 0, kRefuse = 1;

struct DeviceTest : testing::Test {
  std::unique_ptr<Engine> engine = std::make_unique<Engine>(Engine::Options{});

  NativeUtilsFactory& phone() { return *NativeUtilsFactory::Instance(); }
  void Wait(double seconds) {
    for (; seconds > 0.001; seconds -= 0.01) engine->Frame(0.01);
  }
  // The first wait lets the dialog open, the second lets the answer reach whoever asked. A failed
  // ASSERT_TRUE leaves only this helper; the test itself goes on.
  void Answer(int answer) {
    Wait(0.5);
    ASSERT_TRUE(PhoneDialogs::Get().open());
    PhoneDialogs::Get().Answer(answer);
    Wait(0.1);
  }
};

TEST_F(DeviceTest, NotificationsAreAskedForUntilThePlayerHasRefusedTwice) {
  using enum NOTIFICATION_PERMISSION_STATUS;
  // Below level 33 Android has no runtime permission for notifications, so they count as granted
  // without a question.
  Device::Get().apiLevel = 32;
  EXPECT_EQ(phone().NotificationPermissionStatus(), Granted);
  Device::Get().apiLevel = 33;
  // Dismissing the dialog is no refusal: after it and one refusal the game can still ask, and only
  // the second refusal makes it Denied.
  const std::pair<int, NOTIFICATION_PERMISSION_STATUS> kAnswers[] = {
      {PhoneDialogs::kDismissed, CanAsk}, {kRefuse, CanAsk}, {kRefuse, Denied}};
  for (const auto& [answer, status] : kAnswers) {
    EXPECT_EQ(phone().NotificationPermissionStatus(), CanAsk);
    const auto request = phone().RequestNotificationPermission();
    Answer(answer);
    EXPECT_EQ(request.Result(), status);
  }
  phone().OpenNotificationSettings();
  Answer(kAllow);
  EXPECT_EQ(phone().NotificationPermissionStatus(), Granted);
}

TEST_F(DeviceTest, AfterTheSystemTheGameItselfAsksForTheMicrophone) {
  using enum MICROPHONE_PERMISSION_RESULT;
  std::vector<MICROPHONE_PERMISSION_RESULT> updates;
  int asked = 0;
  phone().OnPermissionUpdate.Add(phone(), [&](auto result) { updates.push_back(result); });
  phone().AskInGamePermission = [&] { ++asked; };
  Wait(0.1);
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(phone().HasMicrophonePermission(), Undetermined);
    phone().RequestMicrophonePermission().Forget();
    Answer(kRefuse);
  }
  EXPECT_EQ(phone().HasMicrophonePermission(), Denied);
  // After two refusals the request no longer opens the system's dialog but calls
  // AskInGamePermission, once.
  phone().RequestMicrophonePermission().Forget();
  EXPECT_EQ(asked, 1);

  // The player changes his mind in the phone's settings.
  engine->SetFocus(false);
  phone().OpenSettings();
  Answer(kAllow);
  engine->SetFocus(true);
  // The first refusal leaves the permission Undetermined and is not announced, so there are two
  // updates, not three.
  EXPECT_EQ(updates, (std::vector{Denied, Granted}));
}

struct ReviewTest : DeviceTest {
  struct Rules {
    void Visit(auto&) {}
  };
  // Each step builds on the one before: the remote value must be there when the manager fetches,
  // and fetched when the configs load. The waits let each finish.
  void Configure(bool useNativeDialog) {
    GameConfigs& configs = GameConfigs::Instance();
    configs.Games = {GameKind::Of<Rules>("rules", {configs.TarvoApp})};
    ServiceSwitches::Get().remoteValues["rating"] = Json::Object{{"use_native_dialog", useNativeDialog}};
    RemoteConfigManager::InitializeAsync().Forget();
    Wait(2);
    configs.Load().Forget();
    Wait(1);
  }
};

TEST_F(ReviewTest, TheStoresPromptComesOnceThenItsPage) {
  Configure(true);
  phone().PrepareReview();
  phone().OpenReview("https://gems.example/rate");
  // Fails unless a dialog is open, which shows that the prompt came instead of the page.
  Answer(0);
  EXPECT_TRUE(NotedLinks().empty());
  phone().OpenReview("https://gems.example/rate");
  EXPECT_EQ(NotedLinks().size(), 1u);
}

TEST_F(ReviewTest, WithoutThePromptThePageOpens) {
  Configure(false);
  phone().OpenReview("https://gems.example/rate");
  EXPECT_EQ(NotedLinks().size(), 1u);
}

}  // namespace
}  // namespace gems
