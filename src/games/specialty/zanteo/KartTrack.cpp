/*
 * Builds the road for the kart race, seen from above, and hands back its ZanteoManager. The road
 * is a fixed window with a mask, and everything that belongs to the race lies on a field inside
 * it, which sinks by kRacePanelSinks. What is to be seen at the top during the race is therefore
 * placed above the road's upper edge. Marks, lights and lines are added before the runners, so
 * that the karts lie on top of them.
 */
#include "games/specialty/zanteo/Kart.h"
#include "games/specialty/zanteo/RaceTracks.h"
#include "platform/canvas/RectMask.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kLane = 124, kLanes = 6, kRoad = kLane * kLanes, kKerb = 16;
constexpr float kTop = 268, kBottom = 440;  // the road's ends, from those of the screen
constexpr float kLineHeight = 75;

// Along the whole road; `x` from its middle. Far enough up to be seen when the field has sunk.
Node& AddStripe(Node& field, float x, float width) {
  Node& stripe = field.AddChild("Stripe");
  stripe.SetAnchors({0.5f, 0}, {0.5f, 1});
  stripe.SetOffsets({x - width / 2, 0}, {x + width / 2, 2 * kRacePanelSinks});
  return stripe;
}

void AddRoadMarks(Node& field, ZanteoManager& machine) {
  const auto add = [&](Node& parent, float x, float width, float length, float spacing, float first,
                       float white) {
    // It hands the marks back so that the caller can still set how they grow or how fast they
    // pass.
    PassingMarks& marks = AddMarks(AddStripe(parent, x, width), length, spacing, first, white);
    marks.isVertical = true;
    machine.raceTrack.emplace_back(marks);
    return Ref<PassingMarks>(marks);
  };
  for (const float side : {-1.0f, 1.0f}) add(field, side * (kRoad + kKerb) / 2, kKerb, 44, 88, 0, 0.85f);
  // Five lines between six lanes, at -248, -124, 0, 124 and 248. At full haste the marks grow from
  // 48 to 96, still less than the spacing of 140, so gaps remain.
  for (float lane = 1; lane < kLanes; ++lane)
    add(field, lane * kLane - kRoad / 2, 8, 48, 140, 30, 0.42f)->grows = 2;

  Node& fast = field.AddChild("SpeedLines", Stretch{});
  machine.speedLines = fast.Add<CanvasGroup>();
  for (int i = 0; i < 8; ++i) {
    const auto line = static_cast<float>(i);
    // Faster than the ground, they seem nearer than the road. Steps of 611 at a spacing of 1300
    // scatter them: the first four begin at 0, 611, 1222 and 533.
    add(fast, 97 * line - 330, 5, 130, 1300, 611 * line, 0.3f)->speed = 1.7f;
  }
}

// Each runner's card shines up his lane: one sees which kart is whose.
void AddCardLights(Node& field) {
  // The foot is at 332 in the field, 772 on the screen, so 20 of the light lie behind the panel's
  // upper edge and no gap shows between them.
  const Place place = Place::Bottom({0, kRacePanel - kBottom - 20}, {kRoad, 320});
  Panel::Layers lights;
  for (int i = 0; i < ZanteoModel::kMostHorses; ++i) {
    // One panel holds all the lights, and the insets leave a single lane for each. For the third,
    // 248 on the left and 372 on the right leave 124 of 744.
    const float left = kLane * static_cast<float>(i);
    lights.push_back({.fill = {RiderColor(i).WithAlpha(0), RiderColor(i).WithAlpha(0.4f)},
                      .inset = {.left = left, .right = kRoad - kLane - left}});
  }
  field.AddChild("CardLights", place).Add<Panel>(0, std::move(lights));
}

// Runs along with a kart that the player has backed.
void AddLaneLights(Node& field, ZanteoManager& machine) {
  for (int i = 0; i < ZanteoModel::kMostHorses; ++i) {
    Node& light = field.AddChild("LaneLight", {.size = {290, 560}});
    Dress(light, 0, [](const Mood&) {
      return Panel::Layers{
          {.kind = Panel::Glow, .fill = Warm::Lip},
          {.kind = Panel::Glow, .fill = Warm::Deep, .inset = {35, 60, 35, 60}, .additive = true}};
    });
    light.SetActive(false);
    machine.laneLights.emplace_back(light);
  }
}

Ref<Node> AddLineAt(Node& field, const Place& place) { return AddLine(field.AddChild("Mark", place), 30, 3); }

}  // namespace

ZanteoManager& AddKartTrack(Node& scene) {
  Node& road = scene.AddChild("Road");
  road.SetAnchors({0.5f, 0}, {0.5f, 1});
  road.SetOffsets({-kRoad / 2 - kKerb, kBottom}, {kRoad / 2 + kKerb, -kTop});
  Dress(road, 30, [](const Mood& mood) {
    return Panel::Layers{
        {.fill = {Mix(mood.abyss, mood.raised, 0.5f), Mix(mood.raised, mood.light, 0.12f)}},
        {.fill = {mood.abyss, Mix(mood.body, mood.raised, 0.45f)}, .inset = {.left = kKerb, .right = kKerb}}};
  });
  // Cuts off what reaches beyond the road, such as the finish line, which lies above its upper
  // edge until the field has sunk.
  road.Add<RectMask>();

  Node& field = road.AddChild("Field", Stretch{});
  auto& machine = field.Add<ZanteoManager>();
  machine.isVertical = true;
  machine.field =
      Moves(field, {}, [](Node& mark) { mark.SetAnchoredY(mark.anchoredPosition().y - kRacePanelSinks); });
  AddCardLights(field);
  AddRoadMarks(field, machine);
  AddLaneLights(field, machine);

  // The noses begin behind the one line and end at the other.
  constexpr float kStart = 718, kFinish = kRacePanelSinks - 66;
  // Half a lane outside the road: 434 from the middle, where the road itself ends at 372. The
  // start lies on one side and the finish on the other.
  const float corner = kLane * (kLanes + 1) / 2;
  machine.startPoint = field.AddChild("Start", Place{.anchor = {0.5f, 0}, .at = {corner, kStart}});
  machine.endPoint = field.AddChild("End", Place{.anchor = {0.5f, 1}, .at = {-corner, kFinish}});
  machine.startLine =
      AddLineAt(field, {.anchor = {0.5f, 0}, .at = {0, kStart + 84}, .size = {kRoad, kLineHeight}});
  // Its middle is 262 above the road's upper edge and comes to lie 42 below it when the field
  // sinks by 304. The noses then stop at 66 below, just inside the line's lower edge at 79.5.
  machine.finishLine =
      AddLineAt(field, {.anchor = {0.5f, 1}, .at = {0, kFinish + 24}, .size = {kRoad, kLineHeight}});
  for (int i = 0; i < ZanteoModel::kMostHorses; ++i) {
    machine.startPlaces.emplace_back(field.AddChild("Place", {.size = {10, 10}}));
    // The frame reaches from 16 before its place to 164 behind it, which leaves room around a
    // standing kart, 151 long, with its nose there.
    AddBody(*machine.startPlaces.back(), "Frame", Place::Center({0, -74}, {108, 180}), 12,
            [](const Mood&) { return Panel::Layers{Bodies::Rim(Color::White(), 0.6f, 0, 6)}; });
  }
  machine.laneWidth = kLane;
  AddRunners(machine, AddKart, {0, -90});
  machine.raceSound = Audio::Get().Clip("RollingLoop");
  return machine;
}

}  // namespace gems
