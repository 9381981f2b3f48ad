#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "platform/sound/Audio.h"
#include "ui/effects/EffectType.h"
#include "ui/effects/GemVFX.h"

namespace gems {

// Keeps copies of one effect and hands them out, so that play never waits for one to be made.
//
//   effects->Spawn<SlotVFX>()->Setup({.type = type, .text = "+500", .color = color, .at = position}).Play();
class VFXSpawner : public Component {
 public:
  Ref<VFX> effect;  // the template
  std::vector<const AudioClip*> sounds;
  std::vector<const AudioClip*> effectSounds;  // by effect type

  // With all of them in use it is the one that has played longest. None when the template is of another kind.
  template <typename T>
  Ref<T> Spawn() {
    return _pool.GetObject<T>();
  }
  // As long as any of its effects plays.
  bool IsPlaying() const;

  // That of a slot's win, or any of `sounds`.
  void PlaySoundForEffect(EffectType type) const;

  struct AttractBurst {
    Vec2 from;
    Ref<Node> attractor;
    Sprite sprite;
    int count = 1;
    Seconds interval{};
    GemAttractMode mode = GemAttractMode::Reactive;
    OwnedCall onArrival = {};  // of each
  };
  // Gems fly to the attractor, one after the other. Ends an interval after the last has started; that one is
  // still in the air.
  Task<> PlayAttractBurstAsync(AttractBurst burst);

  void OnCreate() override;

 private:
  ObjectPool<VFX> _pool;
};

// Over what was added to the parent before.
VFXSpawner& AddVFXSpawner(Node& parent, void (*buildEffect)(Node&));
// The same for a game's slots, with chimes that grow with the win.
VFXSpawner& AddSlotVFXSpawner(Node& parent);

}  // namespace gems
