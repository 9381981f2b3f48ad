/*
 * Plays the games and works out how loud everything heard would be together. Listen runs the
 * frames and notes when each sound began, how it was played and when it was last there. Peak then
 * reads the clips, mixes them at those times and returns the loudest sample. It uses what the
 * latest Listen left in heard, so the two belong together and should be given the same length.
 */
#include <cmath>
#include <map>

#include "app/PlayedApp.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/controls/Button.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

struct SoundTest : PlayedApp {
  static constexpr float kRate = 44100;

  // The name and the settings are copied when the sound is first seen, so the entry outlasts the
  // sound.
  struct Heard {
    std::string clip;
    Playback how;
    double from, to;  // seconds
  };
  std::vector<Heard> heard;

  BaseMainMenu& Menu() { return *app->engine.scene.Find<BaseMainMenu>(); }
  // Runs up to ten seconds of frames until the menu can be played. The seed is set once the app
  // exists, just before those frames.
  void OpenQuietly(TarvoApp edition) {
    app = std::make_unique<App>(edition, Engine::Options{.dataFolder = folder});
    Random::Default().Seed(1);
    for (int frame = 0; frame < 600 && !(Menu().IsShowing() && Menu().Machine().IsReadyToUse()); ++frame) {
      app->engine.Frame(1.0 / 60);
    }
  }

  // Calls act before every frame, so a sound that it starts is noted in that same frame.
  void Listen(double seconds, const std::function<void()>& act) {
    heard.clear();
    std::map<SoundId, size_t> playing;
    for (double now = 0; now < seconds; now += 1.0 / 60) {
      act();
      app->engine.Frame(1.0 / 60);
      for (const Audio::Sound& sound : app->engine.audio.sounds()) {
        // heard.size() is the index that a new entry is about to get. For a sound already known
        // the old index stays, and only its end moves on.
        const auto [known, isNew] = playing.try_emplace(sound.id, heard.size());
        if (isNew) heard.push_back({sound.clip->name, sound.how, now, now});
        heard[known->second].to = now;
      }
    }
  }

  std::vector<float> Samples(const std::string& clip) {
    // Expects a plain header of 44 bytes and then 16-bit samples of one channel at kRate. A file
    // of another form would be mixed wrongly.
    constexpr size_t kHeader = 44;
    const std::string file = app->engine.resources.Read("Sounds/" + clip + ".wav");
    std::vector<int16_t> samples((file.size() - kHeader) / 2);
    std::memcpy(samples.data(), file.data() + kHeader, samples.size() * 2);
    return {samples.begin(), samples.end()};
  }
  // Of all that was heard together; 1 is as much as a speaker can do.
  float Peak(double seconds) {
    std::vector<float> sum(static_cast<size_t>(seconds * kRate));
    std::map<std::string, std::vector<float>> clips;
    for (const Heard& sound : heard) {
      std::vector<float>& samples = clips[sound.clip];
      if (samples.empty()) samples = Samples(sound.clip);
      const auto first = static_cast<size_t>(sound.from * kRate);
      // A loop sounds until it was last seen. Any other sound plays to the end of its clip or of
      // the mix.
      const size_t end = sound.how.loop ? static_cast<size_t>(sound.to * kRate) : sum.size();
      for (size_t i = first; i < std::min(end, sum.size()); ++i) {
        // The pitch sets how fast the clip is read: at 2, sample 100 of the mix takes sample 200
        // of the clip, and the clip is over in half the time.
        auto at = static_cast<size_t>(static_cast<float>(i - first) * sound.how.pitch);
        if (sound.how.loop) at %= samples.size();
        if (at >= samples.size()) break;
        // Brings 16-bit samples into the range of -1 to 1 before the volume is applied.
        sum[i] += samples[at] / 32768 * sound.how.volume;
      }
    }
    float peak = 0;
    for (const float sample : sum) peak = std::max(peak, std::abs(sample));
    return peak;
  }
};

// What a newcomer is pointed at is pressed whenever there is something new.
TEST_F(SoundTest, NothingIsTooSoftToHearOrTooMuchForTheSpeaker) {
  constexpr double kRound = 9;
  for (const TarvoApp edition : PlayableEditions()) {
    SCOPED_TRACE(EditionName(edition));
    OpenQuietly(edition);
    Ref<Node> touched;
    Listen(kRound, [&] {
      const auto& provider = Menu().ControlGroup().clickAssistProvider;
      const Ref<Node> target = provider ? provider->GetHintTarget() : nullptr;
      // Without this a target that stays the same would be pressed in every frame.
      if (!target || target == touched) return;
      touched = target;
      if (auto* button = target->GetInChildren<Button>()) button->Click();
    });
    EXPECT_FALSE(heard.empty());
    for (const Heard& sound : heard) {
      // Loops may be softer, as they lie under the rest.
      if (!sound.how.loop) EXPECT_GE(sound.how.volume, 0.15f) << sound.clip;
    }
    EXPECT_LT(Peak(kRound), 1);
    // Ends this edition before the next is built.
    app.reset();
  }
}

TEST_F(SoundTest, FiftyChipsDoNotDrownEachOther) {
  OpenQuietly(TarvoApp::Plinko);
  int frame = 0;
  Listen(12, [&] {
    // Presses at frames 0, 7, 14 and so on up to 343, which makes fifty in under six seconds. The
    // rest of the time is for the chips that are still falling.
    if (frame++ % 7 == 0 && frame < 7 * 50) Menu().OnPlayButtonClick();
  });
  EXPECT_GT(heard.size(), 100u);
  EXPECT_LT(Peak(12), 1);
}

}  // namespace
}  // namespace gems
