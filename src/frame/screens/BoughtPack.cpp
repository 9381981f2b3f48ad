/*
 * Lays a bought pack over a screen, counts its gems up and lets them fly to the balance, without
 * crediting anything itself. ShowBoughtPack builds the layer and calls Show, which starts the
 * animations and a timer. The layer removes itself through Leave: after its fade, on a tap, or
 * when it is disabled.
 */
#include "frame/screens/BoughtPack.h"

#include "platform/tween/Tween.h"
#include "ui/effects/GemFlight.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kTopBar = 150;  // the balance stays in view
constexpr Seconds kStays = 2s, kLeaves = 220ms;

class BoughtPack : public Component {
 public:
  Ref<Node> hero;
  Ref<Halos> halos;
  Ref<Image> picture;
  Ref<AmountText> amount;
  Ref<CanvasGroup> group;

  void Show(const Sprite& pack, int64_t gems) {
    picture->sprite = pack;
    halos->Play();
    Tween::Scale(picture->node(), 1, 0.5s, Ease::OutBack).From(0.4f);
    Tween::Count(amount, 0, gems, 0.9s);
    Tween::Fade(group, 1, 0.15s).From(0);
    // The fade starts after 2 s and takes 0.22 s; the layer is destroyed only when it has ended.
    Tween::After(kStays, {*this, [this] {
                            Tween::Fade(group, 0, kLeaves).OnComplete({*this, [this] { Leave(); }});
                          }});
    FlyGemsToBalance(*hero, 16);
  }
  void Leave() { node().Destroy(); }
  void OnDisable() override { Leave(); }  // with its screen
};

// Hides the list, softly where the balance is. What is hidden altogether is not painted.
void AddShade(Node& layer, BoughtPack& pack) {
  constexpr float kEdge = 140;
  // Leaves the upper 150 free for the balance and reaches out by kBeyond on the other three sides.
  Node& shade = layer.AddChild("Shade", Stretch{-kBeyond, -kBeyond, -kBeyond, kTopBar});
  shade.Add<TouchArea>();
  shade.Add<Button>().onClick.Add(pack, &BoughtPack::Leave);
  // The edge goes from clear to full colour over 140, and Dim carries on from there, so both have
  // to use kEdge.
  AddBody(shade, "Edge", Place::Top({}, {3000, kEdge}), 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = {mood.abyss.WithAlpha(0), mood.abyss}}};
  });
  Dress(shade.AddChild("Dim", Stretch{.top = kEdge}), 0,
        [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss}}; });
}

void BuildBoughtPack(Node& layer) {
  layer.SetPlace(Stretch{});
  auto& pack = layer.Add<BoughtPack>();
  pack.group = layer.Add<CanvasGroup>();
  // The shade comes first among the children, so that the pack and its amount are painted over it.
  AddShade(layer, pack);
  Node& hero = layer.AddChild("Hero", Place::Center({0, 160}, {560, 480}));
  pack.hero = hero;
  AddWarmth(hero, Place::Center({}, {1300, 1200}));
  pack.halos = AddHalos(hero, Place::Center({}, {}), {620, 840, 1130});
  pack.picture = Picture(hero, Place::Center({}, {560, 480}), "art/pack-1");
  AddSparks(hero, Place::Center({}, {}));
  pack.amount = GemAmount(layer, Place::Center({0, -250}, {1000, 220}), 0, Type::Win);
  pack.amount->before = "+";
}

}  // namespace

void ShowBoughtPack(Node& screen, const Sprite& pack, int64_t gems) {
  screen.Build("BoughtPack", BuildBoughtPack).Get<BoughtPack>()->Show(pack, gems);
}

}  // namespace gems
