/*
 * Lets the player set off win, gem and praise effects by touching buttons. The builder lays out
 * the buttons and adds one spawner for each kind of effect; the button callbacks go through
 * EffectsPage, which takes an effect from its spawner, sets it up at the button and plays it. Gems
 * also raise the balance of the DemoScreen above, and big wins flare its light.
 */
#include <array>

#include "demo/DemoScreen.h"
#include "platform/canvas/Canvas.h"
#include "platform/data/Format.h"
#include "ui/effects/BubbleVFX.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"
#include "ui/effects/VFXSpawner.h"

namespace gems::demo {
namespace {

class EffectsPage : public Component {
 public:
  Ref<VFXSpawner> wins, gems, praise;

  void Win(Node& slot, EffectType type, int64_t amount) {
    wins->Spawn<SlotVFX>()
        ->Setup({.type = type,
                 .text = "+" + FormatNumber(amount, "#,0", kAmountStyle),
                 .color = type == EffectType::Default ? MoodOf(slot).raised : Warm::Main,
                 .at = slot.WorldCenter()})
        .Play();
    if (type == EffectType::SlotBigWin) GetInParents<DemoScreen>()->light->Flare();
  }

  // Credits the gems as soon as the flight is started, while the overload below waits for the
  // burst to finish.
  void Collect(Node& from) {
    FlyGemsToBalance(from);
    GetInParents<DemoScreen>()->Earn(800);
  }
  // The node comes as a Ref by value, because the coroutine goes on after the click callback has
  // returned.
  Task<> Collect(Ref<Node> from, GemAttractMode mode) {
    const Ref<DemoScreen> demo = GetInParents<DemoScreen>();
    co_await gems->PlayAttractBurstAsync(
        {.from = from->WorldCenter(),
         .attractor = *demo->balance->node().parent()->Descendant("art/gem-m"),
         .sprite = Sprite::Load("art/gem-m"),
         .count = 8,
         .interval = 0.06s,
         .mode = mode});
    // The screen may be gone after the wait, so the Ref is tested, and nothing of this component
    // is used from here on.
    if (demo) demo->Earn(800);
  }

  void Praise(Node& from) {
    const std::array colors{MoodOf(from).light, Warm::Light, Warm::Main};
    // Goes round 0, 1, 2 with each touch, which gives the scales 0.8, 1.0 and 1.2 and a colour for
    // each.
    const int phase = _praised++ % 3;
    praise->Spawn<BubbleVFX>()
        ->Setup({.phaseIndex = phase,
                 .at = from.WorldCenter(),
                 .color = colors[phase],
                 .scale = 0.8f + 0.2f * static_cast<float>(phase)})
        .Play();
  }

 private:
  int _praised = 0;
};

}  // namespace

void BuildEffectsPage(Node& page) {
  auto& effects = page.Add<EffectsPage>();

  constexpr struct {
    const char* multiplier;
    EffectType type;
    int64_t amount;
  } kSlots[] = {{"33", EffectType::SlotBigWin, 33'000}, {"7", EffectType::SlotMediumWin, 7'000},
                {"2", EffectType::SlotSmallWin, 2'000}, {"0,5", EffectType::Default, 500},
                {"2", EffectType::SlotSmallWin, 2'000}, {"7", EffectType::SlotMediumWin, 7'000},
                {"33", EffectType::SlotBigWin, 33'000}};
  // Seven buttons of 136 at steps of 146.7: the last starts at 912.2 and ends at about 1048, which
  // leaves the same margin of 32 on the right as on the left of a 1080 wide page.
  float left = 32;
  for (const auto& slot : kSlots) {
    Button& button = Plain(page, At(left, 1000, 136, 140), slot.multiplier);
    // The slot is captured by copy, since the table ends with this function while the callback
    // stays. The button and the component live on with the page.
    button.onClick.Add(effects,
                       [&effects, &button, slot] { effects.Win(button.node(), slot.type, slot.amount); });
    left += 146.7f;
  }

  constexpr struct {
    const char* name;
    GemAttractMode mode;
  } kWays[] = {{"Up first", GemAttractMode::Reactive}, {"Straight", GemAttractMode::Direct}};
  Button& collect = Plain(page, At(32, 1200, 328, 140), {.icon = "art/gem-s", .label = "To the balance"});
  collect.onClick.Add(effects, [&effects, &collect] { effects.Collect(collect.node()); });
  left = 376;
  // Starts at 376, then 720, so the row ends at 1048 like the one above.
  for (const auto& way : kWays) {
    Button& button = Plain(page, At(left, 1200, 328, 140), {.icon = "art/gem-s", .label = way.name});
    button.onClick.Add(effects,
                       [&effects, &button, way] { effects.Collect(button.node(), way.mode).Forget(); });
    left += 344;
  }
  Button& praise = Plain(page, At(32, 1380, 1016, 140), "Praise");
  praise.onClick.Add(effects, [&effects, &praise] { effects.Praise(praise.node()); });

  // The callbacks read these when a button is touched, so it is enough to fill them after the
  // buttons are made.
  effects.wins = AddVFXSpawner(page, BuildSlotVFX);
  effects.praise = AddVFXSpawner(page, BuildBubbleVFX);
  effects.gems = AddVFXSpawner(page, BuildGemVFX);
  effects.gems->node().Add<Canvas>("Default", 1);  // over the header, where they fly to
}

}  // namespace gems::demo
