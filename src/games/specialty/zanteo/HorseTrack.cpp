/*
 * Builds the scene of the horse race and hands back the ZanteoManager that belongs to it.
 * AddHorseTrack works from back to front: sky and moon, then the field with hills, lanes, lane
 * lights, rail and lines, and last the runners. The helpers put the passing marks and the lights
 * into the machine's lists as they go, so the machine must exist before them. Its nearness is set
 * before the lanes too, since LowerEdge asks the machine where they lie.
 */
#include "games/specialty/zanteo/Horse.h"
#include "games/specialty/zanteo/RaceTracks.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kLanes = ZanteoModel::kMostHorses;
constexpr float kLane = 126, kRaceLane = 146, kFoot = kRacePanel + 22;
constexpr float kGrows = 0.5f;  // of what a taller screen has more, the lanes get so much

// Of the noses and of the lines, from the middle of the screen.
constexpr float kStart = -20, kFinish = 420, kStartLine = -10, kFinishLine = 396, kLineWidth = 78;

// It stands still, and the hills hide it until the track sinks.
void AddMoon(Node& scene) {
  // The field's upper edge once the race has begun, on a scene 1920 high: the foot has sunk from
  // 814 to 510, and lanes of kRaceLane stand on it. Stars that ended higher would leave a bare
  // strip then.
  constexpr float kLowestHills = kFoot + kRaceLane * kLanes - kRacePanelSinks;
  auto& stars = scene.AddChild("Stars", Stretch{.bottom = kLowestHills}).Add<Image>("art/flight/sky-stars");
  stars.tile = {720, 960};
  stars.color.a = 0.7f;
  stars.touchable = false;

  const auto circle = [&scene](Vec2 at, float width, float white, float alpha) {
    AddBody(scene, "Moon", {.anchor = {0.5f, 1}, .at = at, .size = {width, width}}, Panel::kPill,
            [white, alpha](const Mood& mood) {
              return Panel::Layers{{.fill = Mix(mood.light, Color::White(), white).WithAlpha(alpha)}};
            });
  };
  AddBody(scene, "MoonLight", {.anchor = {0.5f, 1}, .at = {270, -356}, .size = {600, 600}}, 0,
          [](const Mood& mood) {
            return Panel::Layers{{.kind = Panel::Glow, .fill = mood.light.WithAlpha(0.4f), .additive = true}};
          });
  circle({270, -356}, 180, 0.55f, 1);
  circle({238, -334}, 38, 0, 0.45f);
  circle({296, -384}, 52, 0, 0.4f);
}

// A strip across the whole width, counted from the top of the lanes.
Node& AddStrip(Node& field, std::string name, float bottom, float top) {
  Node& strip = field.AddChild(std::move(name));
  strip.SetAnchors({0, 1}, {1, 1});
  strip.SetOffsets({0, bottom}, {0, top});
  return strip;
}

// Of the lane that so many others lie before; as an anchor on the field.
float LowerEdge(const ZanteoManager& machine, int lane) {
  // Across is asked about a span one lane wider than the field, half a lane at either side; taking
  // off 0.5 leads back to the field. If Across gave back its argument unchanged, lane 2 of six
  // would come to (7 * 2.5 / 7 - 0.5) / 6, a third of the height.
  constexpr float kWithMargins = kLanes + 1;
  return (kWithMargins * machine.Across((static_cast<float>(lane) + 0.5f) / kWithMargins) - 0.5f) / kLanes;
}

void AddLanes(Node& field, ZanteoManager& machine) {
  for (int i = 0; i < kLanes; ++i) {
    const auto lane = static_cast<float>(i);
    Node& strip = field.AddChild("Lane");
    // The first strip is the uppermost, so lanes are counted backwards here. Neighbours get their
    // common edge from the same call, so no gap opens between them.
    strip.SetAnchors({0, LowerEdge(machine, kLanes - 1 - i)}, {1, LowerEdge(machine, kLanes - i)});
    strip.SetOffsets({}, {});
    Dress(strip, 0, [lane](const Mood& mood) {
      return Panel::Layers{{.fill = {Mix(mood.raised, mood.deep, 0.75f - lane * 0.11f),
                                     Mix(mood.raised, mood.light, 0.02f + lane * 0.018f)}}};
    });
    Node& edge = AddStrip(strip, "Edge", -4, 0);
    Dress(edge, 0, [](const Mood& mood) { return Panel::Layers{{.fill = mood.light.WithAlpha(0.3f)}}; });
    // Further down the marks are longer and lie deeper in their lane, and each row begins 137
    // later so that they do not line up. In the fourth strip they are 70 long and begin at 411,
    // which at a spacing of 390 is the same as 21.
    Node& grass = AddStrip(strip, "Grass", -30 - 9 * lane, -25 - 9 * lane);
    machine.raceTrack.emplace_back(AddMarks(grass, 46 + 8 * lane, 390, 137 * lane, 0.14f));
  }
  Node& below = field.AddChild("Below");
  below.SetAnchors({0, 0}, {1, LowerEdge(machine, 0)});
  below.SetOffsets({0, -120}, {0, 0});
  Dress(below, 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = Mix(mood.deep, mood.abyss, 0.3f)},
                         {.fill = mood.light.WithAlpha(0.45f), .inset = {.bottom = 112}}};
  });
}

// A pool of warm light on each lane, which runs along with a horse that the player has backed.
void AddLaneLights(Node& field, ZanteoManager& machine) {
  for (int i = 0; i < kLanes; ++i) {
    Node& light = field.AddChild("LaneLight");
    // Only the height follows the lane. The width stays 1080, so the light keeps its shape when it
    // moves sideways.
    light.SetAnchors({0.5f, LowerEdge(machine, kLanes - 1 - i)}, {0.5f, LowerEdge(machine, kLanes - i)});
    light.SetOffsets({-540, 0}, {540, 0});
    Dress(light, 0, [](const Mood&) {
      return Panel::Layers{
          {.kind = Panel::Glow, .fill = Warm::Lip, .inset = {40, -60, 40, -30}},
          {.kind = Panel::Glow, .fill = Warm::Deep, .inset = {230, -24, 230, 10}, .additive = true}};
    });
    light.SetActive(false);
    machine.laneLights.emplace_back(light);
  }
}

void AddRail(Node& field, ZanteoManager& machine) {
  machine.raceTrack.emplace_back(AddMarks(AddStrip(field, "Posts", -10, 40), 12, 120, 30, 0.75f));
  // It looks the same all along, so it need not pass by as the posts do. Added after them, it
  // covers their tops from 32 to 40.
  Dress(AddStrip(field, "Rail", 32, 46), 7, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Color::White(), Mix(mood.light, Color::White(), 0.4f)}}};
  });
}

Ref<Node> AddLineAt(Node& field, float x) {
  Node& mark = field.AddChild("Mark");
  // The left side is at x, not the middle. The finish line reaches from 396 to 474, so a nose at
  // 420 is 24 past its near side.
  mark.SetAnchors({0.5f, 0}, {0.5f, 1});
  mark.SetOffsets({x, 0}, {x + kLineWidth, 0});
  return AddLine(mark, 3, 24);
}

}  // namespace

ZanteoManager& AddHorseTrack(Node& scene) {
  AddMoon(scene);
  Node& field = scene.AddChild("Field");
  field.SetPivot({0.5f, 0});
  field.SetAnchors({0, 0}, {1, kGrows});
  // On a scene 1920 high the halves cancel out and the field is kLane * kLanes high. On one of
  // 2120 it is 100 higher.
  field.SetOffsets({0, kFoot}, {0, kFoot + kLane * kLanes - kGrows * 1920});
  auto& machine = field.Add<ZanteoManager>();
  machine.nearness = 0.3f;
  // The view comes nearer for the race.
  machine.field = Moves(field, {}, [](Node& mark) {
    mark.SetAnchoredY(mark.anchoredPosition().y - kRacePanelSinks);
    mark.SetSizeDelta(mark.sizeDelta() + Vec2{0, (kRaceLane - kLane) * kLanes});
  });

  machine.background = AddStrip(field, "Hills", 0, 170).Add<Image>("art/skill/hills");
  machine.background->tile = {1080, 170};
  machine.background->touchable = false;
  AddLanes(field, machine);
  AddLaneLights(field, machine);
  AddRail(field, machine);
  machine.startLine = AddLineAt(field, kStartLine);
  machine.finishLine = AddLineAt(field, kFinishLine);

  constexpr float kHalfLane = 0.5f / kLanes;
  // Both points lie half a lane outside the field, the same margins that LowerEdge counts with;
  // change them together.
  machine.startPoint = field.AddChild("Start", Place{.anchor = {0.5f, -kHalfLane}, .at = {kStart, 0}});
  machine.endPoint = field.AddChild("End", Place{.anchor = {0.5f, 1 + kHalfLane}, .at = {kFinish, 0}});
  machine.trackLength = 5.5f;
  machine.laneWidth = kLane;
  AddRunners(machine, AddHorse, {-150, 0});
  machine.raceSound = Audio::Get().Clip("GallopLoop");
  return machine;
}

}  // namespace gems
