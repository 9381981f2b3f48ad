#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Current.h"
#include "platform/base/Time.h"

namespace gems {

// One file of the folder "Sounds". Audio owns it; there is one clip for each name.
struct AudioClip {
  std::string name;
  Seconds length;
};

// Refers to one sound that was started. Once that has ended it refers to nothing, and using it does nothing.
enum class SoundId : uint32_t { None };

struct Playback {
  float volume = 1;
  float pitch = 1;  // also the speed: at 2 a sound is an octave higher and takes half its length
  bool loop = false;
};

// Why everything is silent for a while. Each reason is lifted on its own.
enum class Interruption { AppInBackground, FullScreenAdvert };

// Plays the sounds of the app. What plays and for how long is decided by the time passed to Update, so the
// app behaves the same on a device without a speaker.
class Audio : public Current<Audio> {
 public:
  enum class Output { Speaker, Silent };
  // When this many sounds play, the quietest one makes room for the next.
  static constexpr int kMostSounds = 24;

  explicit Audio(Output output);
  ~Audio();

  // "Peg1" is the resource Sounds/Peg1.wav. Raises FileNotFound. Get clips while a scene is built, above all
  // the music: a long one is read in the background from then on.
  const AudioClip* Clip(std::string_view name);

  SoundId Play(const AudioClip& clip, Playback how = {});
  void Stop(SoundId id);
  void Stop(const AudioClip& clip);
  void StopAll();

  bool IsPlaying(SoundId id) const;
  void SetVolume(SoundId id, float volume);

  void Pause(Interruption reason);
  void Resume(Interruption reason);

  void Update(Seconds unscaledDelta);

  struct Sound {
    SoundId id;
    const AudioClip* clip;
    Playback how;
    Seconds position;
  };
  // Everything that plays now, the oldest first.
  const std::vector<Sound>& sounds() const { return _sounds; }

 private:
  class Speaker;

  Sound* Find(SoundId id);
  template <typename Condition>
  void StopWhere(Condition condition);

  std::map<std::string, AudioClip, std::less<>> _clips;
  std::vector<Sound> _sounds;
  uint32_t _lastId = 0;
  unsigned _interruptions = 0;        // one bit for each reason
  std::unique_ptr<Speaker> _speaker;  // none: silent
};

}  // namespace gems
