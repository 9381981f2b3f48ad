/*
 * Checks the sound player and the built sound files. The AudioTest cases run once silent and once
 * with a speaker, and time passes only through Wait, which hands it to Audio in small portions, so
 * no real waiting is involved. The last test reads the samples of each file directly and measures
 * loudness, offset and the jumps at both ends.
 */
#include "platform/sound/Audio.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "platform/app/Engine.h"
#include "platform/data/Resources.h"

namespace gems {
namespace {

// Everything holds with and without a speaker. The speaker is one that nobody hears.
class AudioTest : public testing::TestWithParam<Audio::Output> {
 protected:
  // OpenAL Soft reads this variable when it opens a device, so it has to be set before the fixture
  // creates its Audio.
  static void SetUpTestSuite() { setenv("ALSOFT_DRIVERS", "null", 1); }

  void Wait(Seconds time) {
    for (; time > 0s; time -= 10ms) audio.Update(10ms);
  }

  // Members are built in this order: the resources must exist before the clips are looked up
  // through audio.
  Resources resources{{BuiltResources()}};
  Audio audio{GetParam()};
  const AudioClip& chime = *audio.Clip("Chime");
  const AudioClip& music = *audio.Clip("MusicLoop");
};
INSTANTIATE_TEST_SUITE_P(Outputs, AudioTest, testing::Values(Audio::Output::Silent, Audio::Output::Speaker));

TEST_P(AudioTest, SoundLastsItsLengthAtItsPitchAndLoopUntilStopped) {
  const SoundId plain = audio.Play(chime);
  // Twice the pitch takes half the time, so this one is over at 0.6 of the length, while the plain
  // one ends between 0.6 and 1.1.
  const SoundId fast = audio.Play(chime, {.pitch = 2});
  const SoundId loop = audio.Play(music, {.volume = 0.3f, .loop = true});
  Wait(chime.length * 0.6f);
  EXPECT_TRUE(audio.IsPlaying(plain));
  EXPECT_FALSE(audio.IsPlaying(fast));
  Wait(chime.length * 0.5f);
  EXPECT_FALSE(audio.IsPlaying(plain));
  Wait(music.length * 2);
  EXPECT_TRUE(audio.IsPlaying(loop));
  audio.Stop(music);
  EXPECT_FALSE(audio.IsPlaying(loop));
}

TEST_P(AudioTest, StaysPausedUntilEveryReasonIsGone) {
  const SoundId id = audio.Play(chime);
  audio.Pause(Interruption::FullScreenAdvert);
  audio.Pause(Interruption::AppInBackground);
  audio.Pause(Interruption::AppInBackground);
  // One Resume undoes both Pauses for the same reason: reasons are remembered, not counted. The
  // advert still holds the sound, so 60 s pass without ending it.
  audio.Resume(Interruption::AppInBackground);
  Wait(60s);
  EXPECT_TRUE(audio.IsPlaying(id));
  audio.Resume(Interruption::FullScreenAdvert);
  Wait(chime.length + 10ms);
  EXPECT_FALSE(audio.IsPlaying(id));
}

TEST_P(AudioTest, CrowdSilencesItsQuietestSoundButNotTheMusic) {
  const SoundId background = audio.Play(music, {.volume = 0.1f, .loop = true});
  const SoundId loud = audio.Play(chime, {.volume = 1});
  const SoundId quiet = audio.Play(chime, {.volume = 0.2f});
  // Three sounds play already, so counting from 3 fills the last free place exactly, and the next
  // Play has to push one out.
  for (int i = 3; i < Audio::kMostSounds; ++i) audio.Play(chime, {.volume = 0.5f});
  EXPECT_TRUE(audio.IsPlaying(quiet));
  const SoundId next = audio.Play(chime, {.volume = 0.5f});
  // The music is quieter still, 0.1 against 0.2, but it loops and is spared.
  EXPECT_FALSE(audio.IsPlaying(quiet));
  for (SoundId id : {background, loud, next}) EXPECT_TRUE(audio.IsPlaying(id));
}

// A crack, a hum of the speaker or a jump at the loop point would be heard thousands of times.
TEST(Sounds, AreCleanFromStartToEnd) {
  const Resources resources({BuiltResources()});
  const std::vector<std::string> paths = resources.List("Sounds");
  ASSERT_FALSE(paths.empty());
  for (const std::string& path : paths) {
    SCOPED_TRACE(path);
    const std::string file = resources.Read(path);
    // The samples begin after the 44 bytes of a plain WAV header and are 16 bits wide. A file with
    // additional header chunks would be measured wrongly here.
    const auto* begin = reinterpret_cast<const int16_t*>(file.data() + 44);
    const std::vector<int> wave(begin, begin + (file.size() - 44) / 2);
    int peak = 0, steepest = 0;
    double sum = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
      peak = std::max(peak, std::abs(wave[i]));
      if (i) steepest = std::max(steepest, std::abs(wave[i] - wave[i - 1]));
      sum += wave[i];
    }
    EXPECT_GT(peak, 5000);
    EXPECT_LT(peak, 29000);
    // The mean shows a constant offset, which has to stay below about a thousandth of full scale.
    EXPECT_LT(std::abs(sum / std::ssize(wave)), 33);
    EXPECT_LT(std::abs(wave.front()), 700);
    // A loop goes from its last sample straight to its first, so that jump may be no larger than
    // the steepest one inside the wave. Other sounds must fade out almost to zero.
    if (path.ends_with("Loop.wav"))
      EXPECT_LE(std::abs(wave.front() - wave.back()), steepest);
    else
      EXPECT_LT(std::abs(wave.back()), 30);
  }
}

}  // namespace
}  // namespace gems
