/*
 * Shows a won amount with a look that fits its size. Setup stores the win; Play picks the look by
 * the effect type, places and fits the text, switches on the look's node and runs its animation.
 * CompleteAnimation switches the looks off again, so that the next Play finds none showing. The
 * text stands beside the looks in the tree, not inside them, and so is placed, scaled and faded on
 * its own.
 */
#include "ui/effects/SlotVFX.h"

#include "foundation/layout/RectTransformUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// A slot may be as dark as the screen: its amount is written in the light of that colour.
Corners LightOf(Color color) {
  // Scales the colour until its strongest channel is 1: {0.2, 0.1, 0.4} becomes {0.5, 0.25, 1}.
  // The floor of 0.01 keeps black from dividing by zero.
  const float brightest = std::max({color.r, color.g, color.b, 0.01f});
  const Color lit{color.r / brightest, color.g / brightest, color.b / brightest};
  return Corners::TopToBottom(Color::White(), Mix(lit, Color::White(), 0.2f));
}

// Warm light on a patch of darkness: on a bright screen it would only be pale.
void AddLight(Node& parent, Vec2 size) {
  Node& light = parent.AddChild("Light", Place::Center({}, size));
  Dress(light, 0, [](const Mood& mood) {
    return Panel::Layers{
        {.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)},
        {.kind = Panel::Glow, .fill = Warm::Ember, .inset = Stretch::All(20), .additive = true}};
  }).touchable = false;
}

void AddPieces(Node& parent, const Pieces& pieces) {
  parent.AddChild("Pieces", Stretch{}).Add<ParticleBurst>(pieces);
}

// Speed also sets the largest size: 24 + 900 * 0.04 = 60 at a speed of 900, but 34.4 at 260.
Pieces Sparks(int count, float speed) {
  return {.sprite = Sprite::Load("art/spark"),
          .count = count,
          .colors = {Warm::Core, Warm::Light, Warm::Main},
          .life = {0.5f, 1},
          .size = {14, 24 + speed * 0.04f},
          .endSize = 0.2f,
          .speed = {speed * 0.4f, speed},
          .drag = 3,
          .gravity = 120,
          .spin = {-90, 90}};
}

}  // namespace

SlotVFX& SlotVFX::Setup(Win win) {
  Renew();
  _win = std::move(win);
  return *this;
}

void SlotVFX::Play() {
  const auto type = static_cast<size_t>(_win.type);
  Renew();
  // A type without a look still completes, so whoever waits for `onComplete` hears of it and the
  // effect doesn't stay switched on.
  if (type >= looks.size()) return HideAndComplete();
  const Look& look = looks[type];
  PlaceAs(look);
  look.winObject->SetActive(true);
  for (auto* pieces : look.winObject->GetAllInChildren<ParticleBurst>()) pieces->Burst();
  // The fountain isn't a child of the win object, so the loop above doesn't reach it.
  if (look.gems) look.gems->Burst();
  Run(look.animation({node(), look.winObject, canvasGroup, displayText, _win.rise, _win.isGain}));
}

void SlotVFX::PlaceAs(const Look& look) {
  node().SetScale(1);  // flat, it would have no width
  node().SetWorldPosition(
      RectTransformUtils::ClampWorldPositionToScreenHorizontal(_win.at, node(), look.room));
  // Set after the clamp, which measures the node at full scale.
  node().SetScale(_win.startScale);

  displayText->SetText(_win.text);
  displayText->paint.color = LightOf(_win.color);
  displayText->node().SetLocalPosition(look.winObject->LocalPosition());
  displayText->style.size = look.textSize;
  const float width = displayText->PreferredSize().x, room = look.room * node().Width();
  // With a width of 120 and a room of 2 there are 240 units: an amount of size 46 that measures
  // 300 is set at 46 * 0.8 = 36.8. The size is taken afresh from the look on each Play, so the
  // shrinking doesn't add up.
  if (width > room) displayText->style.size *= room / width;
}

void SlotVFX::CompleteAnimation() {
  for (const Look& look : looks) look.winObject->SetActive(false);
  displayText->SetText("");
  HideAndComplete();
}

// --- The template

void BuildSlotVFX(Node& node) {
  node.SetSize({120, 80});
  auto& effect = node.Add<SlotVFX>();

  Node& behind = node.AddChild("Behind", Stretch{});
  effect.canvasGroup = behind.Add<CanvasGroup>();
  // The plainest look shows nothing behind the amount, but Play and CompleteAnimation use
  // `winObject` unchecked, so it needs a node too.
  Node& nothing = behind.AddChild("Nothing", Stretch{});

  Node& glow = behind.AddChild("Glow", Stretch{});
  AddLight(glow, {460, 320});
  AddPieces(glow, Sparks(8, 260));

  Node& ribbon = behind.AddChild("Ribbon", Place::Center({}, {330, 110}));
  AddLight(ribbon, {700, 420});
  AddPieces(ribbon, Sparks(14, 420));
  AddBody(ribbon, "Body", Place::Center({}, {330, 110}), Panel::kPill, Bodies::Toast);

  Node& stars = behind.AddChild("Stars", Place::Center({0, 150}, {100, 100}));
  AddWarmth(stars, Place::Center({}, {660, 540}));
  AddHalos(stars, Place::Center({}, {100, 100}), {260, 360, 480});
  AddPieces(stars, Sparks(30, 900));
  // The stars turn, which what falls doesn't.
  ParticleBurst& gems = AddGemFountain(behind);
  gems.node().SetAnchoredPosition({0, 150});

  effect.displayText = Label(node, Place::Center({}, node.Size()), "", Type::Value.Outlined(7));
  effect.displayText->style.minSize = 0;
  // Play uses the effect type as the index, so the order here has to follow the enum.
  effect.looks = {
      {nothing, 46,
       [](const SlotTextAnimationParams& win) { return DefaultAnimation(win.effect, {.upMove = win.rise}); }},
      {glow, 76, SmallSlotAnimation},
      {ribbon, 84, MediumSlotAnimation},
      {stars, 130, BigSlotAnimation, 4.5f, gems}};
  for (const auto& look : effect.looks) look.winObject->SetActive(false);
}

}  // namespace gems
