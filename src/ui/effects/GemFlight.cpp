/*
 * Sends bursts of gems across the screen, to the balance in front or to a node that the caller
 * names. One spawner under the scene's root, made on first use, serves both and is kept in
 * app-local state beside a flag. A flight to the balance raises the flag before its first gem
 * leaves, an arrival lowers it, and AreGemsAwaited reads it. Gatherings use the same spawner but
 * leave the flag alone.
 */
#include "ui/effects/GemFlight.h"

#include <tuple>

#include "platform/base/AppLocal.h"
#include "platform/canvas/Canvas.h"
#include "ui/effects/VFXSpawner.h"
#include "ui/theme/Meters.h"

namespace gems {
namespace {

// One for all screens, since gems outlive the popup that they come from.
struct Sky {
  Ref<VFXSpawner> gems;
  bool isFirstAwaited = false;
};

VFXSpawner& GemsInFlight() {
  Ref<VFXSpawner>& gems = AppLocal<Sky>().gems;
  if (!gems) {
    gems = AddVFXSpawner(Scene::Get().root(), BuildGemVFX);
    gems->node().Add<Canvas>("Front");
  }
  return *gems;
}

// Of several the one in front: screens that cover the home screen bring their own.
GemHome* VisibleBalance() {
  GemHome* visible = nullptr;
  std::tuple<int, int> front;
  for (GemHome* balance : Scene::Get().root().GetAllInChildren<GemHome>()) {
    const Canvas* canvas = balance->GetInParents<Canvas>();
    // Tuples compare the layer first and the order second, so {1, 0} is in front of {0, 9}. A
    // balance under no canvas counts as {0, 0}.
    const std::tuple<int, int> level{canvas ? canvas->layerIndex() : 0, canvas ? canvas->order : 0};
    // Equal levels aren't skipped: of two balances at {1, 0} the later in the list wins. Testing
    // `visible` lets the first one in even if its level is below {0, 0}.
    if (visible && level < front) continue;
    visible = balance;
    front = level;
  }
  return visible;
}

}  // namespace

Task<> FlyGemsToBalance(Vec2 from, int count, Seconds interval) {
  // While the app quits, or with no balance under the root, no gem sets out and the flag keeps its
  // value.
  const Ref<GemHome> balance = Scene::Get().quitting() ? nullptr : VisibleBalance();
  if (!balance) co_return;
  AppLocal<Sky>().isFirstAwaited = true;
  co_await GemsInFlight().PlayAttractBurstAsync({.from = from,
                                                 .attractor = balance->gem,
                                                 .sprite = Sprite::Load("art/gem-m"),
                                                 .count = count,
                                                 .interval = interval,
                                                 .mode = GemAttractMode::FromBelow,
                                                 .onArrival = [] {
                                                   AppLocal<Sky>().isFirstAwaited = false;
                                                   // The one that they set out for may have closed meanwhile.
                                                   if (GemHome* arrived = VisibleBalance())
                                                     Bump(arrived->node());
                                                 }});
}

void FlyGemsToBalance(Node& from, int count, Seconds interval) {
  FlyGemsToBalance(from.WorldCenter(), count, interval).Forget();
}

Task<> GatherGems(Vec2 from, Node& where, int count, Seconds interval) {
  return GemsInFlight().PlayAttractBurstAsync({.from = from,
                                               .attractor = where,
                                               .sprite = Sprite::Load("art/gem-m"),
                                               .count = count,
                                               .interval = interval,
                                               .mode = GemAttractMode::FromBelow});
}

bool AreGemsAwaited() {
  const Sky& sky = AppLocal<Sky>();
  // The flag would stay up if the gems were gone before one arrived, so something must be playing
  // as well.
  return sky.isFirstAwaited && sky.gems && sky.gems->IsPlaying();
}

}  // namespace gems
