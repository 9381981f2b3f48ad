#include "app/PlayedApp.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/canvas/Text.h"
#include "ui/effects/VFX.h"

namespace gems {
namespace {

struct QuickPlayTest : PlayedApp {
  // What is said over the game at this moment, on the screen.
  std::vector<Rect> Words() {
    std::vector<Rect> words;
    Node& root = app->engine.scene.root();
    for (const SequenceVFX* effect : root.GetAllInChildren<SequenceVFX>()) {
      const Text& text = *effect->GetInChildren<Text>();
      if (text.text().empty() || text.color.a < 0.9f) continue;
      const Affine toCanvas = text.node().ToCanvas();
      const Vec2 scale{toCanvas.Direction({1, 0}).Length(), toCanvas.Direction({0, 1}).Length()};
      const Vec2 letters = text.Layout().size() * Vec2{1, 0.7f};  // without the space between the lines
      words.push_back(Rect::FromCenter(toCanvas * text.node().LocalRect().center(), letters * scale));
    }
    return words;
  }
};

// Who doesn't wait for a result sees the next one beside it.
TEST_F(QuickPlayTest, EachResultCanBeRead) {
  for (const char* edition : {"tembrik", "quistal"}) {
    SCOPED_TRACE(edition);
    app = std::make_unique<App>(*FindEdition(edition), Engine::Options{.dataFolder = folder});
    Random::Default().Seed(1);
    seat.Wait(5);
    size_t most = 0;
    int covered = 0;
    for (int frame = 0; frame < 60 * 10; ++frame) {
      if (frame % 10 == 0) app->engine.scene.Find<BaseMainMenu>()->Play(false);
      seat.Wait(1 / 60.0);
      const std::vector<Rect> words = Words();
      most = std::max(most, words.size());
      for (size_t i = 0; i < words.size(); ++i) {
        for (size_t j = 0; j < i; ++j) covered += words[i].Overlaps(words[j]);
      }
    }
    EXPECT_GE(most, 3u);
    EXPECT_EQ(covered, 0);
    Kill();
  }
}

}  // namespace
}  // namespace gems
