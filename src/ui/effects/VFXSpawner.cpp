/*
 * Hands out pooled copies of one effect template, plays the sounds that go with them and sends out
 * bursts of gems. A burst is a coroutine that spawns, sets up and plays a gem, then waits before
 * the next.
 */
#include "ui/effects/VFXSpawner.h"

#include "foundation/components/ServiceManager.h"
#include "foundation/util/EnumerableUtils.h"
#include "platform/tasks/Waits.h"
#include "ui/effects/SlotVFX.h"
#include "ui/feedback/IFeedbackProvider.h"

namespace gems {

void VFXSpawner::OnCreate() { _pool = ObjectPool<VFX>(effect, node(), 50, 100); }

bool VFXSpawner::IsPlaying() const { return std::ranges::any_of(_pool.GetActiveObjects(), &VFX::IsPlaying); }

void VFXSpawner::PlaySoundForEffect(EffectType type) const {
  // Relies on the slot wins standing together in the enum, from small to big.
  const bool isSlotWin = type >= EffectType::SlotSmallWin && type <= EffectType::SlotBigWin;
  const auto index = static_cast<size_t>(type);
  const AudioClip* clip = isSlotWin && index < effectSounds.size() ? effectSounds[index] : nullptr;
  // Also reached by a slot win whose own clip is missing.
  if (!clip && !sounds.empty()) clip = EnumerableUtils::PickRandom(sounds);
  if (clip) ServiceManager::Get<IFeedbackProvider>().Feed(clip);
}

// Taken by value, because the burst has to outlive the caller's arguments across the waits.
Task<> VFXSpawner::PlayAttractBurstAsync(AttractBurst burst) {
  // A count of zero or less still sends one gem.
  const int count = std::max(1, burst.count);
  for (int i = 0; i < count; ++i) {
    // The screen may have gone meanwhile.
    const Ref<GemVFX> gem = destroyed() || !burst.attractor ? nullptr : Spawn<GemVFX>();
    if (!gem) co_return;
    gem->SetupAttract({.from = burst.from,
                       .attractor = burst.attractor,
                       .sprite = burst.sprite,
                       .mode = burst.mode,
                       .onArrival = burst.onArrival});
    gem->Play();
    // Waits after the last one too: eight gems at 60 ms set out within about 0.42 s, and the task
    // ends at about 0.48 s.
    co_await Delay(burst.interval);
  }
}

// --- The template

VFXSpawner& AddVFXSpawner(Node& parent, void (*buildEffect)(Node&)) {
  const BuildScope scope;
  Node& node = parent.AddChild("Effects", Stretch{});
  Node& effect = node.Build("Effect", buildEffect);
  effect.SetActive(false);
  auto& spawner = node.Add<VFXSpawner>();
  // OnCreate fills the pool from `effect`, so this must be set before it runs.
  spawner.effect = effect.Get<VFX>();
  return spawner;
}

VFXSpawner& AddSlotVFXSpawner(Node& parent) {
  VFXSpawner& spawner = AddVFXSpawner(parent, BuildSlotVFX);
  Audio& audio = Audio::Get();
  // The place in the list is the effect type's number.
  spawner.effectSounds = {nullptr, audio.Clip("WinChime1"), audio.Clip("WinChime2"), audio.Clip("WinChime3")};
  return spawner;
}

}  // namespace gems
