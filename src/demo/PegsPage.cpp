/*
 * Drops chips through a field of pegs into nine lanterns that pay by their multiplier. A touch on
 * the Board builds a chip, whose collider makes it fall and bounce; a Peg lights up when hit, and
 * a Lantern destroys the chip and pays the screen. BuildPegsPage sets up the pegs, the side walls
 * and the lanterns, with colliders on each.
 */
#include "demo/DemoScreen.h"
#include "platform/canvas/Touch.h"
#include "platform/contacts/Colliders.h"
#include "platform/data/Format.h"
#include "ui/theme/Bodies.h"

namespace gems::demo {
namespace {

constexpr int kRows = 11;
constexpr float kStepX = 84, kStepY = 92;

// Lights up when something hits it.
class Peg : public Component, public ICollisionListener {
 public:
  Ref<Panel> light;

  void OnCollisionEnter(const Touching&) override {
    // A second hit during the fade starts again from full light, without the old fade pulling at
    // it.
    KillTweens(*light);
    Tween::Fade(light, 0, 350ms).From(1);
  }
};

// Sinks under a chip, and swallows it.
class Lantern : public Component, public ITriggerListener {
 public:
  float multiplier = 1;

  void OnTriggerEnter(const Touching& touching) override {
    touching.other.node().Destroy();
    // Ends a running punch first, so that chips in quick succession don't shift the lantern from
    // its place.
    CompleteTweens(node());
    Tween::PunchPosition(node(), {0, -16}, 240ms, {.vibrato = 1, .elasticity = 0});
    if (multiplier > 1) GetInParents<DemoScreen>()->light->Flare();
    // The multiplier counts on a stake of 100: 1.5 pays 150, and 0.2 pays 20.
    GetInParents<DemoScreen>()->Earn(ToInteger(multiplier * 100));
  }
};

void BuildChip(Node& chip, Vec2 at) {
  chip.SetPlace(Place::Center(at, {54, 54}));
  Glow(chip, Place::Center({}, {140, 140}), Warm::Deep.WithAlpha(0.8f));
  Picture(chip, Place::Center({}, {54, 54}), "art/chip");
  auto& body = chip.Add<CircleCollider>();
  // One less than half of the picture's 54.
  body.radius = 26;
  body.motion = Motion::Falling;
  body.fall = {.gravity = 2600,
               .minRestitution = 0.35f,
               .maxRestitution = 0.55f,
               .minBounceSpeed = 120,
               .normalTurn = 0.25f};
}

// A chip falls from wherever the board is touched.
class Board : public Component, public ITouchClick {
 public:
  void OnTouchClick(const Touch& touch) override {
    // BuildChip places from the middle of the board, so the centre is taken off the local
    // position.
    Vec2 at = node().ToCanvas().Inverse() * touch.position - node().LocalRect().center();
    // No chip starts lower than 200 above the middle: a touch at -300 is lifted to 200, one at 500
    // stays.
    at.y = std::max(at.y, 200.0f);
    node().Build("Chip", BuildChip, at);
  }
};

}  // namespace

void BuildPegsPage(Node& page) {
  Node& board = Card(page, Place::Top({0, -190}, {1016, 1330}));
  board.Add<Board>();
  Label(board, Place::Top({0, -30}, {900, 60}), "Touch the board", Type::Row.Toned(Tone::Dim));

  for (int row = 0; row < kRows; ++row) {
    // Rows of 12 and 11 take turns, which shifts each by half a step: the first peg is at -462 in
    // one and at -420 in the next.
    const int count = row % 2 ? 11 : 12;
    for (int i = 0; i < count; ++i) {
      const Vec2 at{(static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kStepX,
                    -150 - static_cast<float>(row) * kStepY};
      Node& peg = board.AddChild("Peg", {.anchor = {0.5f, 1}, .at = at, .size = {26, 26}});
      auto& lit = peg.Add<Peg>();
      lit.light = Glow(peg, Place::Center({}, {160, 160}), Warm::Deep);
      // Dark until the first hit fades it from 1.
      lit.light->color.a = 0;
      Image& image = Picture(peg, Place::Center({}, {26, 26}), "art/peg");
      Dress(peg, [&image](const Mood& mood) { image.color = Mix(mood.light, Color::White(), 0.6f); });
      peg.Add<CircleCollider>().radius = 13;
    }
  }

  for (const float side : {-1.0f, 1.0f}) {
    // Centred at 528 and 40 wide, so the inner face is at 508, just at the edge of the board.
    Node& wall = board.AddChild("Wall", Place::Center({side * 528, 0}, {40, 1330}));
    // Reaches far above and below the board, beyond the node's own 1330.
    wall.Add<BoxCollider>().size = {40, 3000};
  }

  constexpr float kMultipliers[] = {11, 3, 1.5f, 0.5f, 0.2f, 0.5f, 1.5f, 3, 11};
  for (int i = 0; i < 9; ++i) {
    Node& slot = board.AddChild(
        "Slot", {.anchor = {0.5f, 0}, .at = {static_cast<float>(i - 4) * 110, 79}, .size = {102, 110}});
    auto& lantern = slot.Add<Lantern>();
    lantern.multiplier = kMultipliers[i];
    const bool wins = lantern.multiplier > 1;
    Dress(slot, 24, wins ? Bodies::WarmPill : Bodies::Card);
    Label(slot, Place::Center({}, {90, 90}), FormatNumber(lantern.multiplier, "0.#", kAmountStyle),
          Type::Row.Toned(wins ? Tone::WarmInk : Tone::Ink));
    auto& area = slot.Add<BoxCollider>();
    // As wide as the step from slot to slot, so no gap is left between neighbours, though the
    // pictures are 102 wide.
    area.size = {110, 80};
    // A trigger reports the chip to the Lantern instead of bouncing it.
    area.isTrigger = true;
  }
}

}  // namespace gems::demo
