/*
 * Signs a guest in while the cloud is away or broken, and checks what the login event reports. The
 * fixture collects each LoginCompletedEvent, and time moves only through Wait. One test goes
 * through AuthenticationManager and its repeated tries, the other calls HybridBackend directly,
 * which falls back from the cloud to the saved preferences.
 */
#include "services/account/AuthenticationManager.h"

#include <gtest/gtest.h>

#include "foundation/events/Observer.h"
#include "platform/app/Engine.h"
#include "platform/services/CloudAccounts.h"
#include "platform/services/ServiceSwitches.h"

namespace gems {
namespace {

struct AccountTest : testing::Test, Object {
  Engine engine{{}};
  std::vector<LoginCompletedEvent> logins;

  void SetUp() override { Observer::Get<LoginCompletedEvent>().Subscribe(*this, &AccountTest::OnLogin); }
  void OnLogin(const LoginCompletedEvent& login) { logins.push_back(login); }
  void Wait(double seconds) {
    // Ten steps of 0.1 add up to slightly less than 1, so without the margin Wait(1) would run an
    // eleventh frame.
    for (double passed = 0; passed < seconds - 1e-9; passed += 0.1) engine.Frame(0.1);
  }
};

// The cloud is asked after 0, 2 and 6 seconds.
TEST_F(AccountTest, AnOutageAtTheStartCostsAFewSeconds) {
  const struct {
    double outage, signedInAfter;  // 0: not at all
  } cases[] = {{0, 0.5}, {1.5, 2.5}, {5, 6.5}, {8, 0}};
  // An outage of 1.5 s spoils the try at 0 and the one at 2 succeeds; 5 s spoil two, and the one
  // at 6 succeeds. After 8 s all three have failed and nobody is signed in.
  for (const auto& [outage, signedInAfter] : cases) {
    SCOPED_TRACE(outage);
    logins.clear();
    const auto accounts = Owned<AuthenticationManager>::Make();
    ServiceSwitches::Get().offline = outage > 0;
    const Task<> login = accounts->LoginAsync(AuthenticationType::Guest);
    Wait(outage);
    ServiceSwitches::Get().offline = false;
    if (signedInAfter > outage) Wait(signedInAfter - outage);
    EXPECT_TRUE(login.completed());
    // Even a login that failed for good ends without an exception; the event alone carries the
    // failure, with an empty id.
    EXPECT_NO_THROW(login.Result());
    EXPECT_EQ(accounts->IsLoggedIn(), signedInAfter > 0);
    ASSERT_EQ(logins.size(), 1u);
    EXPECT_EQ(logins[0].IsSuccess(), signedInAfter > 0);
    EXPECT_EQ(logins[0].UserID, signedInAfter > 0 ? CloudAccounts::Get().playerId() : "");
  }
}

struct BrokenBackend : CloudBackend {
  Task<> SignIn(IAuthenticationProvider&, CancellationToken) override {
    throw std::runtime_error("broken");
    // Never reached, but it makes this a coroutine, so the exception ends up in the task and not
    // with the caller.
    co_return;
  }
};

TEST_F(AccountTest, WhereTheCloudBreaksThePlayerKeepsHisId) {
  GuestPlatform guest;
  // False has to come first: once the cloud has answered, its id is saved and the "0" of an
  // unknown player can't be seen any more.
  for (const bool wasOnline : {false, true}) {
    if (wasOnline) {
      HybridBackend<CloudBackend, PrefsBackend> backend;
      const Task<> login = backend.SignIn(guest, {});
      Wait(1);
    }
    // Drops the event of the good login, so that the one counted below comes from the broken
    // backend.
    logins.clear();
    HybridBackend<BrokenBackend, PrefsBackend> backend;
    const Task<> login = backend.SignIn(guest, {});
    Wait(1);
    ASSERT_EQ(logins.size(), 1u);
    EXPECT_EQ(logins[0].UserID, wasOnline ? CloudAccounts::Get().playerId() : "0");
    EXPECT_TRUE(backend.LoggedIn());
  }
}

}  // namespace
}  // namespace gems
