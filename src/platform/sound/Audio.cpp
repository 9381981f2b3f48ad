/*
 * Keeps its own list of playing sounds and lets OpenAL follow it. Clip measures a file and hands
 * it to the Speaker; Play adds a sound, dropping another when the list is full; Update moves the
 * positions on, drops what has ended and passes the rest to the Speaker. Without a Speaker the
 * same list runs on unheard. A changed volume reaches the device with the next Update.
 */
#include "platform/sound/Audio.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <deque>
#include <filesystem>
#include <fstream>
#include <future>
#include <stdexcept>
#include <tuple>

#include "platform/base/Log.h"
#include "platform/data/Resources.h"

namespace gems {
namespace {

// All sounds are written alike: this header, then 16-bit samples of one channel.
constexpr int kSampleRate = 44100, kHeaderSize = 44;
constexpr char kFormat[] =
    "fmt \x10\0\0\0\x01\0\x01\0\x44\xAC\0\0\x88\x58\x01\0\x02\0\x10\0"
    "data";

// The length follows from the file size, at two bytes a sample: 88244 bytes less the header of 44
// are 88200, which is 44100 samples or 1 second. A file that can't be read leaves the buffer zero
// and fails the comparison.
Seconds LengthOf(const std::string& file) {
  char header[kHeaderSize] = {};
  std::ifstream(file, std::ios::binary).read(header, kHeaderSize);
  if (std::memcmp(header + 12, kFormat, sizeof kFormat - 1) != 0)
    throw std::runtime_error(fmt::format("Not a 16-bit mono sound at 44.1 kHz: {}", file));
  return Seconds(float(std::filesystem::file_size(file) - kHeaderSize) / 2 / kSampleRate);
}

std::vector<char> ReadSamples(const std::string& file) {
  std::vector<char> samples(std::filesystem::file_size(file) - kHeaderSize);
  std::ifstream in(file, std::ios::binary);
  in.seekg(kHeaderSize).read(samples.data(), std::ssize(samples));
  return samples;
}

unsigned Bit(Interruption reason) { return 1u << static_cast<int>(reason); }

}  // namespace

// The device behind Audio. It only follows: it never decides what plays.
class Audio::Speaker {
 public:
  static std::unique_ptr<Speaker> Open() {
    ALCdevice* device = alcOpenDevice(nullptr);
    if (device) return std::make_unique<Speaker>(device);
    LogWarning("No sound device, playing silently");
    return nullptr;
  }

  explicit Speaker(ALCdevice* device) : _device(device), _context(alcCreateContext(device, nullptr)) {
    alcMakeContextCurrent(_context);
    // Some more than sounds, so that one that has just ended can ring out.
    for (int i = 0; i < kMostSounds + 8; ++i) {
      ALuint source = 0;
      alGenSources(1, &source);
      if (alGetError() != AL_NO_ERROR) break;
      _idle.push_back(source);
    }
  }

  ~Speaker() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
  }

  // A short clip is read when it is first heard, a long one from now on and elsewhere.
  void Prepare(const AudioClip* clip, const std::string& file) {
    const auto when = clip->length > 5s ? std::launch::async : std::launch::deferred;
    _buffers[clip].samples = std::async(when, ReadSamples, file);
  }

  // Starts what has not been started yet and passes on volume and pitch.
  void Follow(const Sound& sound) {
    const auto found = _busy.find(sound.id);
    const ALuint source = found != _busy.end() ? found->second : Start(sound);
    if (!source) return;
    alSourcef(source, AL_GAIN, sound.how.volume);
    alSourcef(source, AL_PITCH, sound.how.pitch);
    // The lookup was made before Start, so it still tells whether the source is new. Playing comes
    // last, after volume and pitch are set, or the first moment would sound with those of the
    // source's previous sound.
    if (found == _busy.end()) alSourcePlay(source);
  }

  void RingOut(const Sound& sound) {
    const auto found = _busy.find(sound.id);
    if (found == _busy.end()) return;
    // The source goes on playing its last samples while it queues at the back. Start takes from
    // the front, so it gets the most time to finish.
    _idle.push_back(found->second);
    _busy.erase(found);
  }

  // Halting a source in the middle of a wave clicks. Turned down it fades within a few milliseconds, and runs
  // on unheard until it ends or is needed.
  void Hush(const Sound& sound) {
    const auto found = _busy.find(sound.id);
    if (found == _busy.end()) return;
    alSourcef(found->second, AL_GAIN, 0);
    alSourcei(found->second, AL_LOOPING, AL_FALSE);
    RingOut(sound);
  }

  void Pause() { alcDevicePauseSOFT(_device); }
  void Resume() { alcDeviceResumeSOFT(_device); }

 private:
  struct Buffer {
    std::future<std::vector<char>> samples;
    ALuint id = 0;
  };

  ALuint Start(const Sound& sound) {
    const ALuint buffer = BufferOf(sound.clip);
    if (!buffer || _idle.empty()) return 0;
    const ALuint source = _idle.front();
    _idle.pop_front();
    _busy[sound.id] = source;
    // The source may still be ringing out, and OpenAL refuses a new buffer on one that is playing.
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcei(source, AL_LOOPING, sound.how.loop);
    return source;
  }

  // 0 while a long clip is still being read.
  ALuint BufferOf(const AudioClip* clip) {
    Buffer& buffer = _buffers[clip];
    // A short clip's future is deferred, which is not a timeout, so get() reads the file right
    // here. A long clip yields 0 until its thread is done, and Follow tries again at each Update.
    // After get() the future is no longer valid, and later calls return the finished id.
    if (!buffer.samples.valid() || buffer.samples.wait_for(0s) == std::future_status::timeout)
      return buffer.id;
    const std::vector<char> samples = buffer.samples.get();
    alGenBuffers(1, &buffer.id);
    alBufferData(buffer.id, AL_FORMAT_MONO16, samples.data(), static_cast<ALsizei>(samples.size()),
                 kSampleRate);
    return buffer.id;
  }

  ALCdevice* _device;
  ALCcontext* _context;
  std::map<const AudioClip*, Buffer> _buffers;
  std::map<SoundId, ALuint> _busy;
  std::deque<ALuint> _idle;  // the one that has been idle longest comes first
};

Audio::Audio(Output output) : _speaker(output == Output::Speaker ? Speaker::Open() : nullptr) {}

Audio::~Audio() = default;

const AudioClip* Audio::Clip(std::string_view name) {
  if (const auto known = _clips.find(name); known != _clips.end()) return &known->second;
  const std::string& file = Resources::Get().FileOf(fmt::format("Sounds/{}.wav", name));
  // From here on the clip is known by its address, which the sounds and the Speaker's buffers
  // hold. That works because a map does not move its entries when it grows.
  const AudioClip& clip = _clips.emplace(name, AudioClip{std::string(name), LengthOf(file)}).first->second;
  if (_speaker) _speaker->Prepare(&clip, file);
  return &clip;
}

SoundId Audio::Play(const AudioClip& clip, Playback how) {
  // False sorts before true, then the lower volume wins: of a loop at 0.1 and single sounds at 0.4
  // and 0.9, the one at 0.4 goes. Among equals it is the oldest.
  if (std::ssize(_sounds) == kMostSounds) {
    // Loops are missed when they are gone, so they go last.
    const auto least = std::ranges::min_element(
        _sounds, {}, [](const Sound& sound) { return std::tuple(sound.how.loop, sound.how.volume); });
    Stop(least->id);
  }
  _sounds.push_back({SoundId(++_lastId), &clip, how, 0s});
  if (_speaker) _speaker->Follow(_sounds.back());
  return _sounds.back().id;
}

template <typename Condition>
void Audio::StopWhere(Condition condition) {
  std::erase_if(_sounds, [&](const Sound& sound) {
    if (!condition(sound)) return false;
    if (_speaker) _speaker->Hush(sound);
    return true;
  });
}

void Audio::Stop(SoundId id) {
  StopWhere([=](const Sound& sound) { return sound.id == id; });
}

void Audio::Stop(const AudioClip& clip) {
  StopWhere([&](const Sound& sound) { return sound.clip == &clip; });
}

void Audio::StopAll() {
  StopWhere([](const Sound&) { return true; });
}

Audio::Sound* Audio::Find(SoundId id) {
  const auto found = std::ranges::find(_sounds, id, &Sound::id);
  return found != _sounds.end() ? &*found : nullptr;
}

bool Audio::IsPlaying(SoundId id) const {
  return std::ranges::find(_sounds, id, &Sound::id) != _sounds.end();
}

void Audio::SetVolume(SoundId id, float volume) {
  if (Sound* sound = Find(id)) sound->how.volume = volume;
}

// The reasons form a set, not a count. With the app in the background (1) and an advert (2) the
// bits are 3, and the device goes on only when both are lifted. Pausing twice for one reason is
// undone by one Resume.
void Audio::Pause(Interruption reason) {
  if (!_interruptions && _speaker) _speaker->Pause();
  _interruptions |= Bit(reason);
}

void Audio::Resume(Interruption reason) {
  if (!(_interruptions & Bit(reason))) return;
  _interruptions &= ~Bit(reason);
  if (!_interruptions && _speaker) _speaker->Resume();
}

void Audio::Update(Seconds unscaledDelta) {
  // Positions have to stand still with the paused device, or sounds would leave the list before
  // they were heard to their end.
  if (_interruptions) return;
  std::erase_if(_sounds, [&](Sound& sound) {
    // The position is time within the clip, not time passed: at pitch 2 a clip of 3 seconds ends
    // after 1.5 seconds of updates.
    sound.position += unscaledDelta * sound.how.pitch;
    const bool ended = sound.position >= sound.clip->length && !sound.how.loop;
    if (ended && _speaker) _speaker->RingOut(sound);
    return ended;
  });
  for (Sound& sound : _sounds) {
    // Keeps the rest when a loop wraps, also over several rounds: 7.5 seconds in a clip of 3
    // become 1.5.
    if (sound.how.loop)
      sound.position = Seconds(std::fmod(sound.position.count(), sound.clip->length.count()));
    if (_speaker) _speaker->Follow(sound);
  }
}

}  // namespace gems
