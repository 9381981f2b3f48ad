#include "app/OffscreenRound.h"

#include "app/PlayedApp.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/app/Display.h"

namespace gems {
namespace {

using OffscreenRoundTest = PlayedApp;

// One of each kind: with a single button, with decisions on a board and on the panel, without a button, and
// tables that want a chip first.
TEST_F(OffscreenRoundTest, IsOneWholeRoundWithAPictureInEveryKindOfGame) {
  Display display({.width = 270, .height = 480, .inMemory = true});
  for (const TarvoApp edition : {TarvoApp::Limbo, TarvoApp::Mines, TarvoApp::Thimbles, TarvoApp::Vestrel,
                                 TarvoApp::Blackjack, TarvoApp::Quistal, TarvoApp::SicBo, TarvoApp::Zanteo}) {
    const std::string picture = folder + "/" + EditionName(edition) + ".png";
    app = std::make_unique<App>(edition, Engine::Options{});  // as a newcomer sees it
    EXPECT_TRUE(PlayOffscreenRound(*app, display, picture)) << EditionName(edition);
    EXPECT_FALSE(app->engine.scene.Find<BaseMainMenu>()->IsPlayerAwaited()) << EditionName(edition);
    EXPECT_TRUE(std::filesystem::exists(picture)) << EditionName(edition);
    EXPECT_EQ(AppContext::Get().account->TotalPlayCount(), 1) << EditionName(edition);
    app.reset();
  }
}

}  // namespace
}  // namespace gems
