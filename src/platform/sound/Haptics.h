#pragma once

#include <string>
#include <vector>

namespace gems {

enum class HapticPreset {
  Selection,
  Success,
  Warning,
  Failure,
  LightImpact,
  MediumImpact,
  HeavyImpact,
  RigidImpact,
  SoftImpact,
};

// A pattern made for one moment of a game, where no preset will do.
struct HapticClip {
  struct Pulse {
    float at;         // seconds from the start
    float strength;   // 0 to 1
    float sharpness;  // 0 is a dull push, 1 a crisp tap
  };
  std::string name;
  std::vector<Pulse> pulses;
};

// Moves the phone in the player's hand.
class Haptics {
 public:
  virtual ~Haptics() = default;
  virtual void Play(HapticPreset preset) = 0;
  virtual void Play(const HapticClip& clip) = 0;
  virtual void Stop() = 0;
};

// A desktop cannot be felt; it remembers what would have been.
class RecordedHaptics : public Haptics {
 public:
  void Play(HapticPreset preset) override { Remember(presets, preset); }
  void Play(const HapticClip& clip) override { Remember(clips, clip.name); }
  void Stop() override { ++stops; }

  std::vector<HapticPreset> presets;
  std::vector<std::string> clips;
  int stops = 0;

 private:
  // Somebody may play all day.
  template <typename T>
  static void Remember(std::vector<T>& list, const T& entry) {
    constexpr size_t kMost = 1000;
    if (list.size() == kMost) list.erase(list.begin(), list.begin() + kMost / 2);
    list.push_back(entry);
  }
};

}  // namespace gems
