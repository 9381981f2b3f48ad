/*
 * Builds the scene of the penalty shot and wires its components to each other. Scenery hangs on
 * the scene; net, frame, keeper, points, floor, ball and effects hang on the goal, where the
 * components that move them sit as well. That common parent matters: positions of the ball are
 * handed to net and particles as they are, without conversion. The references are set here, once
 * the nodes they point to exist.
 */
#include "games/specialty/brennel/PenaltyArea.h"

#include "games/specialty/brennel/PenaltyGoalWinFeedback.h"
#include "ui/effects/LightTrail.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr Vec2 kScene{860, 1090}, kGoal{900, 520};
// Scales all that hangs on the goal: its 900 by 520 units take up 738 by 426.4 in the scene.
// Numbers for its children are given before this scale.
constexpr float kGoalScale = 0.82f;
constexpr Place kGoalPlace = Place::Top({0, -226}, kGoal);
// The goal reaches 260 below its middle, so the ball starts 340 units in front of its lower edge.
constexpr float kBall = 140, kSpot = -600;  // below the middle of the goal

// From the middle of the goal, by their ids.
constexpr Vec2 kPoints[ShootPointModel::kPoints] = {{-350, 170}, {350, 170}, {-200, 90}, {200, 90},
                                                    {-330, 0},   {0, -50},   {330, 0},   {-300, -150},
                                                    {0, -178},   {300, -150}};

Panel::Layers Post(const Mood& mood) {
  return {{.fill = mood.abyss.WithAlpha(0.8f), .inset = Stretch::All(-5)},
          {.fill = {Color::White(), Mix(mood.light, Color::White(), 0.6f)}}};
}

// Brighter with each goal in a row.
void AddFloodlights(Node& scene) {
  Node& lights = scene.AddChild("Floodlights", Stretch{});
  lights.Add<CanvasGroup>();
  for (const float x : {-390.0f, 390.0f}) {
    Glow(lights, Place::Top({x, 70}, {600, 500}), MoodOf(scene).light.WithAlpha(0.5f));
  }
}

GoalNetSimulation& AddNet(Node& goal) {
  const Mood& mood = MoodOf(goal);
  AddBody(goal, "Back", Place::Center({}, kGoal), 12,
          [](const Mood& felt) {
            return Panel::Layers{
                Bodies::Shine(felt.light.WithAlpha(0.3f), 0, 80, 20),
                {.fill = {felt.abyss.WithAlpha(0.78f), Mix(felt.abyss, felt.deep, 0.7f).WithAlpha(0.72f)}}};
          })
      .Get<Panel>()
      ->touchable = false;
  // Same middle and same size as the goal, so a position of the ball is also a position in the
  // net. Moving or scaling this node would put the dents beside the ball.
  auto& net = goal.AddChild("Net", Place::Center({}, kGoal)).Add<GoalNetSimulation>();
  net.sprite = Sprite::Load("art/skill/goal-net");
  net.color = Mix(mood.light, Color::White(), 0.45f).WithAlpha(0.4f);
  net.touchable = false;
  // Soft enough for a pocket that is seen, and still again in half a second.
  net.stiffness = 0.2f;
  net.solverIterations = 4;
  net.returnForce = 200;
  net.damping = 0.9f;
  net.defaultImpactForce = 1500;
  return net;
}

void AddFrame(Node& goal) {
  constexpr float kWidth = 27;
  for (const float side : {-1.0f, 1.0f}) {
    // The inner edges of the posts meet the edges of the goal: the middle lies at 463.5, half the
    // width is 13.5, which leaves 450. They reach from -270 up to 278.
    AddBody(goal, "Post", Place::Center({side * (kGoal.x + kWidth) / 2, 4}, {kWidth, kGoal.y + 28}), 14,
            Post);
  }
  // From 260 to 287 in height, so it overlaps the tops of the posts, and 954 wide, which is flush
  // with their outer sides at 477.
  AddBody(goal, "Bar", Place::Center({0, (kGoal.y + kWidth) / 2}, {kGoal.x + 2 * kWidth, kWidth}), 14, Post);
}

ParticleBurst& AddSparks(Node& goal) {
  // At the middle of the goal, because the flight passes the ball's position, counted from there,
  // to Burst. The puffs are placed in the same way.
  return goal.AddChild("Sparks", Place::Center({}, {10, 10}))
      .Add<ParticleBurst>(Pieces{
          .sprite = Sprite::Load("art/spark"),
          .count = 30,
          .colors = {Warm::Core, Warm::Light, Warm::Main},
          .life = {0.35f, 0.6f},
          .size = {24, 54},
          .endSize = 0.3f,
          .speed = {160, 620},
          .drag = 2,
          .spin = {-200, 200},
      });
}

ParticleBurst& AddPuffs(Node& goal) {
  return goal.AddChild("Puffs", Place::Center({}, {10, 10}))
      .Add<ParticleBurst>(Pieces{
          .count = 12,
          .colors = {Color::Hex(0xC9D6D0, 0.7f), Color::Hex(0x93A39B, 0.6f)},
          .life = {0.3f, 0.4f},
          .size = {50, 90},
          .endSize = 1.6f,
          .speed = {120, 320},
          .drag = 3,
          .fadeFrom = 0,
      });
}

Node& AddBall(Node& goal) {
  // Trail, glow and picture are children of the ball and follow its place, turn and scale; whoever
  // moves it has this one node to deal with.
  Node& ball = goal.AddChild("Ball", Place::Center({0, kSpot}, {kBall, kBall}));
  AddLightTrail(ball, {kBall * 0.8f, kBall * 0.8f});
  Glow(ball, Place::Center({}, {290, 290}), Warm::Ember.WithAlpha(0.6f));
  Picture(ball, Place::Center({}, {kBall, kBall}), "art/skill/football");
  return ball;
}

}  // namespace

BrennelMachine& AddPenaltyArea(Node& room) {
  // On long screens there is more of the ground before the goal, and more sky behind it.
  Node& scene = room.AddChild("Scene", Place::At({0.5f, 0.35f}, {}, kScene));
  scene.Add<FitsRoom>();
  // In wide windows it is seen how stands and pitch go on, from a little behind the edges of the picture.
  for (const float side : {-1.0f, 1.0f}) {
    constexpr Vec2 kTile{410, 1120};
    constexpr float kWidth = 10 * kTile.x;
    // Ten tiles on each side, 4100 units wide. The inner edge lies at 818, while the picture in
    // the middle ends at 820, so they overlap by 2 and no gap shows between them.
    Picture(scene, Place::Top({(818 + kWidth / 2) * side, -290}, {kWidth, kTile.y}), "art/skill/stands")
        .tile = kTile;
  }
  Picture(scene, Place::Top({0, -290}, {1640, 1120}), "art/skill/penalty-area").touchable = false;
  AddFloodlights(scene);
  Node& goal = scene.AddChild("Goal", Centered(kGoalPlace));
  goal.SetScale(kGoalScale);
  auto& machine = goal.Add<BrennelMachine>();

  GoalNetSimulation& net = AddNet(goal);
  AddFrame(goal);
  machine.goalkeeperAnimator = goal.Add<PenaltyGoalkeeperAnimator>();
  PenaltyGoalWinFeedback& feedback = AddGoalWinFeedback(goal);
  Goalkeeper& keeper = AddGoalkeeper(goal, {0, -51}, 1.1f);
  machine.goalkeeperAnimator->goalkeeper = keeper;
  machine.freezeController = goal.Add<FreezeController>();
  machine.freezeController->machine = machine;
  machine.freezeController->goalkeeper = keeper;

  Node& points = goal.AddChild("Points", Place::Center({}, kGoal));
  machine.shootPointsCanvasGroup = points.Add<CanvasGroup>();
  // The place in kPoints is the id, and shootPoints is filled in the same order. Reordering the
  // table changes which id belongs to which corner.
  for (const Vec2 at : kPoints) {
    Node& point = points.Build("ShootPoint", BuildShootPoint);
    point.SetAnchoredPosition(at);
    machine.shootPoints.emplace_back(point.Get<ShootPoint>());
  }

  // The lower edge of the goal, and the height at which the middle of the ball comes to rest. It
  // needs the same parent as the ball, since its local height is used for the ball directly.
  Node& floor = goal.AddChild("Floor", Place::Bottom({}, {kGoal.x, 2}));
  machine.ball = AddBall(goal);
  machine.ballFlight = goal.Add<PenaltyBallFlight>();
  // The ball arrives 98 units wide instead of 140. PenaltyBallPostImpact holds an end scale of its
  // own, 1 until Init sets it, and the two must agree or the ball changes size as it hits the net.
  machine.ballFlight->ballEndScale = 0.7f;
  machine.ballFlight->successParticleSystem = AddSparks(goal);
  machine.ballFlight->failParticleSystem = AddPuffs(goal);
  machine.ballPostImpact = goal.Add<PenaltyBallPostImpact>();
  machine.ballPostImpact->floor = floor;
  machine.ballPostImpact->netSlideSpeed = 400;
  // All four work on the same node: the flight brings it in, the post impact takes over from where
  // it is, and the feedback reads its position to place the light.
  for (Ref<Node>* ball : {&machine.ballFlight->ball, &machine.ballPostImpact->ball,
                          &machine.goalkeeperAnimator->ball, &feedback.ball}) {
    *ball = machine.ball;
  }
  machine.kickSound = Audio::Get().Clip("PenaltyKick");
  machine.netSound = Audio::Get().Clip("NetRustle");
  // Flight and post impact use the net without asking whether it is set, the flight even in Kill,
  // so both need it before the first shot.
  machine.ballFlight->goalkeeperNet = machine.ballPostImpact->goalkeeperNet = net;
  return machine;
}

}  // namespace gems
