#pragma once

#include "platform/base/Time.h"
#include "platform/canvas/MeshGraphic.h"

namespace gems {

// The net of the goal: points that hang on threads between the posts, drawn as one picture that bends with
// them. A ball dents it, and drags it along on its way down.
//
// Lengths and positions are in the node's own units, around its pivot.
class GoalNetSimulation : public MeshGraphic {
 public:
  static constexpr float kUsual = -1;  // the radius or force that is set here

  int columns = 24, rows = 18;
  bool fixTop = true, fixBottom = false, fixLeft = true, fixRight = true;  // tied to the frame

  float gravity = 120;
  float damping = 0.97f;  // the share of its speed that a point keeps
  int solverIterations = 8;
  float stiffness = 0.85f;
  float returnForce = 8;

  float defaultImpactRadius = 100, defaultImpactForce = 4000;
  Seconds impactDuration = 0.15s;
  float inwardPullStrength = 0.85f;  // the pocket around the ball
  float downwardBias = 0.15f;        // its weight
  float impactFalloff = 2.5f;
  float outerRingPull = 0.15f;

  // A hit comes on and fades within its duration.
  void ApplyBallImpact(Vec2 at, float radius = kUsual, float force = kUsual);
  // All of it in this frame.
  void ApplyBallImpactInstant(Vec2 at, float radius = kUsual, float force = kUsual);
  // What slides or sinks in the net takes it along; call it in each frame.
  void ApplyDragForce(Vec2 at, Vec2 direction, float radius = kUsual, float force = kUsual);
  void ResetNet();

  bool IsInsideNet(Vec2 at) const;
  // How far the nearest point is from where it rests.
  float GetDeformationAt(Vec2 at) const;
  float GetNetBottomLocalY() const { return node().LocalRect().min.y; }

  void OnEnable() override { BuildNet(); }
  void OnRectChanged() override { BuildNet(); }
  void OnUpdate() override;

 private:
  struct NetPoint {
    Vec2 position, previousPosition, restPosition;
    bool isFixed = false;
  };
  struct NetConstraint {
    size_t a, b;
    float restLength;
  };
  struct PendingImpact {
    Vec2 at;
    float radius, force;
    float remainingTime, totalTime;
  };

  void BuildNet();
  void BuildConstraints();
  void BuildMesh();
  size_t IndexOf(int row, int column) const { return static_cast<size_t>(row * (columns + 1) + column); }

  void Step(float time);
  void ProcessImpacts(float time);
  void IntegratePoints(float time);
  void SolveConstraints();
  void ApplyImpactToPoints(const PendingImpact& impact, float force, float time);
  void ShowPoints();

  std::vector<NetPoint> _points;  // row by row, from the top left
  std::vector<NetConstraint> _constraints;
  std::vector<PendingImpact> _pendingImpacts;
  Seconds _time{0};  // that has passed since the last step
};

}  // namespace gems
