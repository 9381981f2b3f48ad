#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "app/App.h"
#include "drive/Seat.h"
#include "foundation/components/TarvoBehaviour.h"
#include "games/Games.h"
#include "platform/base/Random.h"
#include "platform/services/ServiceSwitches.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// The whole app with a data folder of its own, played from the player's seat.
struct PlayedApp : testing::Test {
  std::string folder = TestFolder("played_app");
  std::unique_ptr<App> app;
  Seat seat{[this]() -> Engine& { return app->engine; }};

  void SetUp() override {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    SetRemote({});
  }
  void TearDown() override { app.reset(); }

  // What the operator has set from afar, by its keys; for the starts that follow. Only their own tests are about
  // tutorials and about offers between the rounds.
  void SetRemote(const std::vector<std::pair<std::string, std::string>>& records) {
    std::ofstream file(folder + "/remote.json");
    file << R"({"tutorials": {"tutorials_data": []}, "auto_lb": [])";
    for (const auto& [key, record] : records) file << ", \"" << key << "\": " << record;
    file << "}";
  }
  // Up to the home screen, which is ready to play.
  void Open(std::string_view edition, int64_t utcNowMs = 1'767'225'600'000) {
    app = std::make_unique<App>(*FindEdition(edition),
                                Engine::Options{.dataFolder = folder, .utcNowMs = utcNowMs});
    Random::Default().Seed(++_starts);
    seat.Until("Play", 10);
    seat.Wait(0.5);
  }
  // By its button, once it has come.
  void Close(const char* button) {
    seat.Until(button, 5);
    seat.Wait(0.5);
    seat.Tap(button);
    seat.Wait(1);
  }
  // Without any farewell: only what the last frame has committed is left.
  void Kill() {
    app->engine.store->Flush();
    app.reset();
  }

  // What is left when he is cut off, and again right after the next start; `open` begins each of them.
  template <typename Start>
  int64_t GemsAfterKills(Start open) {
    Kill();
    open();
    const int64_t gems = Gems();
    Kill();
    open();
    EXPECT_EQ(Gems(), gems) << "at the second start";
    return gems;
  }

  static int64_t Gems() { return AppContext::Get().account->SoftCurrencyBalance(); }

 private:
  uint64_t _starts = 0;
};

}  // namespace gems
