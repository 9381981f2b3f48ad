#pragma once

#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "frame/machines/BaseMachine.h"
#include "games/specialty/ormisk/ArcTable.h"
#include "games/specialty/ormisk/ChartIndicator.h"
#include "games/specialty/ormisk/GlowBug.h"
#include "games/specialty/ormisk/OrmiskModel.h"
#include "platform/tween/Sequence.h"
#include "ui/widgets/UILineRenderer.h"

namespace gems {

// What the line looks like above the stake, or below it.
struct ChartVisual {
  Color edge, line;
  Color fill, fillBottom;  // at the line, and at the stake
};

// The line of one round, before anybody has seen it.
struct RawChartData {
  std::vector<Vec2> Points;
  Seconds ScrollDuration{};  // that a flat line would take

  float Width() const { return Points.back().x; }
};

// How the pointer runs to the middle of the window, and then the line runs through below it.
struct ChartPlaybackPlan {
  float PointerStartX = 0, PointerEndX = 0;  // in the window
  Seconds IntroDuration{}, ScrollDuration{};
  float ScrollDist = 0;
  Ease IntroCurve, ScrollCurve;
};

// Draws a price line and plays it. What the pointer stands on is what the player can take.
class OrmiskMachine : public BaseMachine {
 public:
  // The window, and in it from the outside in: what may be seen of the line already, and the line. Chart x 0
  // is the window's left edge, y 0 its middle.
  Ref<Node> chartViewport, uncovered, chartContainer;
  Ref<UILineRenderer> lineEdge, lineRenderer;  // the wider one also fills the area up to the stake
  ChartVisual positive, negative;
  Ref<Node> pointerStartReference, pointerEndReference;
  Ref<GlowBug> pointer;
  Ref<Text> maxMultiplierLabel;
  Ref<Node> indicatorsParent;
  Ref<ChartIndicator> indicatorTemplate;
  Ref<Node> pond;    // its surface, at which nothing is left of the stake
  Ref<Image> hills;  // on its far shore
  float minIndicatorHeight = 40;
  int maxVisibleIndicators = 5;

  // In each frame of a round, and once for each point that the line passes; both once more when it has run
  // out.
  Delegate<> onUpdate, onPointPassed;

  // Ready, with an empty chart.
  void Setup(const OrmiskModel& model, const OrmiskRiskModel& risk);
  void ShowIdle();
  // Ends when the line does, when it falls into the pond for good, or when somebody stops it: then the
  // pointer stays where it is.
  Task<> StartChartAsync();
  void StopChart() { _playback.Kill(); }
  bool IsChartRunning() const { return _playback.active(); }

  // Under the pointer, in percent. Nothing is left in the pond, nor when the line has run out.
  float CurrentPoint() const { return _currentPoint; }
  float CurrentMultiplier() const { return (_currentPoint - kNothingLeft) / 100; }

  // Percents from one label of the grid to the next: the first round number that isn't below.
  static int CalculateNiceStep(int minStep);
  RawChartData BuildRawChart() const;
  ChartPlaybackPlan BuildPlaybackPlan(const RawChartData& chart) const;

 private:
  static constexpr float kNothingLeft = -100;

  void ShowChart(const std::vector<Vec2>& points);
  void RebuildIndicators();
  void AnimateMaxMultiplier();
  void MoveOn(float viewportX);
  void RunOut();
  float ViewportXToChartX(float viewportX) const;
  void UpdatePointer(float viewportX);
  void ApplyPointerColors(bool isPositive);

  const OrmiskModel* _model = nullptr;
  const OrmiskRiskModel* _risk = nullptr;
  ObjectPool<ChartIndicator> _indicatorPool;
  ArcTable _line;
  Tween _playback;
  float _currentPoint = 0;
  int _passedPointCount = 0;
};

}  // namespace gems
