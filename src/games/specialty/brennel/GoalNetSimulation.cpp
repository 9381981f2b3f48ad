/*
 * Simulates a net as a grid of points tied to their neighbours, and writes their places into a
 * mesh. BuildNet must come first, as it makes points, ties and mesh together; without points the
 * rest does nothing. Hits and drags only shift points. OnUpdate then runs fixed steps in which
 * that shift turns into speed, while gravity, damping, a pull back to rest and the ties bring the
 * net to a halt. A point keeps its speed as the difference between its present and previous
 * position.
 */
#include "games/specialty/brennel/GoalNetSimulation.h"

#include <algorithm>
#include <cmath>

#include "platform/app/Clock.h"

namespace gems {
namespace {

// It swings the same at every frame rate. Where frames take too long, it swings more slowly.
constexpr Seconds kStep{1 / 60.0f};
// A step is due after about 16.5 ms instead of 16.67, so a frame that falls short by a rounding
// error does not put its step off to the next one.
constexpr Seconds kDue = kStep * 0.99f;  // sums of frames are not exact
// In one frame at most two steps run: of a frame of 100 ms about 33 ms count, and the rest is
// dropped.
constexpr float kMostSteps = 2;

constexpr float kDragRadius = 0.6f, kDragForce = 0.15f;  // as shares of those of a hit

// A negative value asks for the default; 0 is taken as it is.
float OrUsual(float value, float usual) { return value < 0 ? usual : value; }

}  // namespace

// --- The net at rest

void GoalNetSimulation::BuildNet() {
  const Rect rect = node().LocalRect();
  // Without an area there are no cells to lay out, so whatever net there was stays as it is.
  if (rect.width() <= 0 || rect.height() <= 0) return;
  const Vec2 cell = rect.size() / Vec2{static_cast<float>(columns), static_cast<float>(rows)};
  _points.clear();
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      const Vec2 at{rect.min.x + cell.x * static_cast<float>(column),
                    rect.max.y - cell.y * static_cast<float>(row)};
      // Row 0 is the top edge. Fixed points hold the net: impacts, drags, gravity and ties all
      // pass them over.
      const bool isFixed = (fixTop && row == 0) || (fixBottom && row == rows) || (fixLeft && column == 0) ||
                           (fixRight && column == columns);
      _points.push_back({at, at, at, isFixed});
    }
  }
  BuildConstraints();
  BuildMesh();
}

void GoalNetSimulation::BuildConstraints() {
  _constraints.clear();
  // The length at this moment becomes the length at rest, so the points must still be where
  // BuildNet has put them.
  const auto tie = [this](size_t a, size_t b) {
    _constraints.push_back({a, b, Distance(_points[a].position, _points[b].position)});
  };
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column < columns; ++column) tie(IndexOf(row, column), IndexOf(row, column + 1));
  }
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column <= columns; ++column) tie(IndexOf(row, column), IndexOf(row + 1, column));
  }
  // Both diagonals of each cell, without which a cell could lean over while its sides keep their
  // lengths. A net of 2 columns and 1 row has 4 ties along the rows, 3 down the columns and 4
  // across.
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      tie(IndexOf(row, column), IndexOf(row + 1, column + 1));
      tie(IndexOf(row, column + 1), IndexOf(row + 1, column));
    }
  }
}

void GoalNetSimulation::BuildMesh() {
  points.clear();
  indices.clear();
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      // The picture's vertical share runs from 1 in the top row to 0 in the bottom one, against
      // the count of the rows.
      const Vec2 share{static_cast<float>(column) / static_cast<float>(columns),
                       1 - static_cast<float>(row) / static_cast<float>(rows)};
      points.push_back({_points[IndexOf(row, column)].position, Color::White(), share});
    }
  }
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const auto above = static_cast<uint16_t>(IndexOf(row, column)),
                 below = static_cast<uint16_t>(IndexOf(row + 1, column));
      // Two triangles for each cell. With 2 columns a row has 3 points, so the first cell gives 0,
      // 3, 1 and 1, 3, 4. The indices have 16 bits, which limits the grid to 65536 points.
      for (const int corner : {above + 0, below + 0, above + 1, above + 1, below + 0, below + 1}) {
        indices.push_back(static_cast<uint16_t>(corner));
      }
    }
  }
}

void GoalNetSimulation::ResetNet() {
  _pendingImpacts.clear();
  // The previous position has to go back too, or the difference would send the net flying in the
  // next step.
  for (NetPoint& point : _points) point.position = point.previousPosition = point.restPosition;
  ShowPoints();
}

// --- What moves it

void GoalNetSimulation::ApplyBallImpact(Vec2 at, float radius, float force) {
  if (_points.empty()) return;
  const float time = impactDuration.count();
  // Only noted here; the steps spread the hit over impactDuration.
  _pendingImpacts.push_back(
      {at, OrUsual(radius, defaultImpactRadius), OrUsual(force, defaultImpactForce), time, time});
}

void GoalNetSimulation::ApplyBallImpactInstant(Vec2 at, float radius, float force) {
  const PendingImpact impact{at, OrUsual(radius, defaultImpactRadius), OrUsual(force, defaultImpactForce), 0,
                             0};
  const float time = Clock::Get().DeltaTime().count();
  // Acts at once, outside the steps. If no time has passed in this frame, 16 ms are assumed, since
  // the push is multiplied by time and would be nothing.
  ApplyImpactToPoints(impact, impact.force, time > 0 ? time : 0.016f);
}

void GoalNetSimulation::ApplyDragForce(Vec2 at, Vec2 direction, float radius, float force) {
  const float time = Clock::Get().DeltaTime().count();
  const float reach = OrUsual(radius, defaultImpactRadius * kDragRadius);
  // Scaled by the frame's time, so calls on every frame add up to about the same pull at any frame
  // rate.
  const float pull = OrUsual(force, defaultImpactForce * kDragForce) * time;
  for (NetPoint& point : _points) {
    const float distance = Distance(at, point.position);
    if (point.isFixed || distance >= reach) continue;
    const float closeness = 1 - distance / reach;
    const Vec2 inwards = distance > 0.001f ? (at - point.position) / distance : Vec2{};
    // The square makes the pull fade quickly: halfway to the edge a quarter of it is left.
    point.position += (direction + inwards * 0.3f) * (pull * closeness * closeness);
  }
}

// --- How it swings

void GoalNetSimulation::OnUpdate() {
  // The time left over after the steps is carried into the next frame, so short frames add up
  // until a step is due.
  _time = std::min(_time + Clock::Get().DeltaTime(), kStep * kMostSteps);
  if (_points.empty() || _time < kDue) return;
  for (; _time >= kDue; _time -= kStep) Step(kStep.count());
  ShowPoints();
}

void GoalNetSimulation::Step(float time) {
  // The order matters: impacts shift the points, the integration reads the shift as speed, and the
  // ties then draw the result together. More solver passes make the net stiffer.
  ProcessImpacts(time);
  IntegratePoints(time);
  for (int i = 0; i < solverIterations; ++i) SolveConstraints();
}

void GoalNetSimulation::ProcessImpacts(float time) {
  for (PendingImpact& impact : _pendingImpacts) {
    // The force follows half a sine wave: none at the start, all of it when half the time has
    // passed, and back towards none at the end, so the net isn't jerked.
    ApplyImpactToPoints(impact, impact.force * std::sin((1 - impact.remainingTime / impact.totalTime) * kPi),
                        time);
    impact.remainingTime -= time;
  }
  std::erase_if(_pendingImpacts, [](const PendingImpact& impact) { return impact.remainingTime <= 0; });
}

// Only positions change; the next step takes that for speed.
void GoalNetSimulation::ApplyImpactToPoints(const PendingImpact& impact, float force, float time) {
  for (NetPoint& point : _points) {
    const float distance = Distance(impact.at, point.position);
    if (point.isFixed || distance >= impact.radius) continue;
    const float share = distance / impact.radius;
    const float falloff = std::pow(1 - share, impactFalloff);
    // The falloff goes from 1 at the centre to 0 at the edge. The second part is strongest halfway
    // out and nothing at both ends, so a ring around the ball is drawn in as well.
    const float pull = falloff + std::sin(share * kPi) * outerRingPull;
    // A point right under the ball has no direction to go, and dividing by its distance would blow
    // up; it is only pushed down.
    const Vec2 inwards = distance > 0.001f ? (impact.at - point.position) / distance : Vec2{};
    point.position +=
        (inwards * (pull * inwardPullStrength) - Vec2{0, falloff * downwardBias}) * (force * time);
  }
}

void GoalNetSimulation::IntegratePoints(float time) {
  for (NetPoint& point : _points) {
    if (point.isFixed) continue;
    const Vec2 acceleration = (point.restPosition - point.position) * returnForce - Vec2{0, gravity};
    const Vec2 speed = (point.position - point.previousPosition) * damping;
    // Saved after the speed is taken and before the point moves: earlier the speed would be 0,
    // later the next step would find none.
    point.previousPosition = point.position;
    point.position += speed + acceleration * (time * time);
  }
}

void GoalNetSimulation::SolveConstraints() {
  for (const NetConstraint& constraint : _constraints) {
    NetPoint &a = _points[constraint.a], &b = _points[constraint.b];
    const Vec2 way = b.position - a.position;
    const float distance = way.Length();
    if (distance < 0.0001f) continue;
    // Half of the error for each end. A tie of 10 stretched to 12 at stiffness 1 moves both ends
    // by 1. If one end is fixed only half is made good, and later passes close in on the rest.
    const Vec2 correction = way * (stiffness * (distance - constraint.restLength) / distance * 0.5f);
    if (!a.isFixed) a.position += correction;
    if (!b.isFixed) b.position -= correction;
  }
}

void GoalNetSimulation::ShowPoints() {
  // The mesh was filled in the same order as the net, so the same index means the same point.
  for (size_t i = 0; i < _points.size(); ++i) points[i].at = _points[i].position;
}

// --- What others ask

bool GoalNetSimulation::IsInsideNet(Vec2 at) const {
  const Rect rect = node().LocalRect();
  // The left and bottom edges belong to the net, the right and top ones do not.
  return at.x >= rect.min.x && at.x < rect.max.x && at.y >= rect.min.y && at.y < rect.max.y;
}

float GoalNetSimulation::GetDeformationAt(Vec2 at) const {
  if (_points.empty()) return 0;
  // The nearest point is sought by its place at rest, so a swinging net does not change which
  // point answers for a spot.
  const NetPoint& nearest = *std::ranges::min_element(
      _points, {}, [at](const NetPoint& point) { return (point.restPosition - at).SquaredLength(); });
  return Distance(nearest.position, nearest.restPosition);
}

}  // namespace gems
