/*
 * Plays a round on the chart. StartChartAsync generates a line, ShowChart lays it out and measures
 * it into _line, and a plan made from those lengths drives one sequence: first the pointer moves,
 * then the chart below it. Each step goes through MoveOn, which has UpdatePointer renew
 * _currentPoint before the listeners are told, so what they read belongs to what is seen. Setup
 * has to come first, since everything else reads the two models.
 */
#include "games/specialty/ormisk/OrmiskMachine.h"

#include <cmath>

#include "games/specialty/ormisk/ChartPointsGenerator.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

// Keeps pointers to both models, so they have to outlive their use here. They are set before
// ShowIdle, which already needs scale and highest multiplier for the grid.
void OrmiskMachine::Setup(const OrmiskModel& model, const OrmiskRiskModel& risk) {
  SetReadyToUse(false);
  _model = &model;
  _risk = &risk;
  ShowIdle();
  AnimateMaxMultiplier();
}

void OrmiskMachine::ShowIdle() {
  StopChart();
  ShowChart({});
  pointer->Wait();
  SetReadyToUse(true);
}

// --- A round

Task<> OrmiskMachine::StartChartAsync() {
  StopChart();
  SetReadyToUse(false);
  const RawChartData chart = BuildRawChart();
  ShowChart(chart.Points);
  pointer->Fly();

  // Only after ShowChart: the plan reads its lengths from _line, which is filled there.
  const ChartPlaybackPlan plan = BuildPlaybackPlan(chart);
  Sequence playback;
  playback.Append(Tween::Value(*this, plan.PointerStartX, plan.PointerEndX, plan.IntroDuration,
                               plan.IntroCurve, [this](float x) { MoveOn(x); }));
  // The pointer stays in the middle, and the chart goes left below it.
  playback.Append(Tween::Value(*this, 0, -plan.ScrollDist, plan.ScrollDuration, plan.ScrollCurve,
                               [this, middle = plan.PointerEndX](float x) {
                                 chartContainer->SetAnchoredX(x);
                                 MoveOn(middle);
                               }));
  playback.OnComplete({*this, &OrmiskMachine::RunOut});
  // Kept before the wait, so that StopChart can end the round from outside.
  _playback = playback;
  co_await playback.Await(DestroyToken());
}

void OrmiskMachine::MoveOn(float viewportX) {
  UpdatePointer(viewportX);
  const int passed = ToInteger<int>(ViewportXToChartX(viewportX) / _model->PointStepSize);
  // On the last piece of the line: with 5 points that is from point 3 on, as 3 + 2 >= 5.
  const bool isLast = passed + 2 >= std::ssize(lineRenderer->points);
  if (isLast && CurrentMultiplier() <= 0) return RunOut();  // from an earlier dip it can climb out again
  onUpdate();
  // In the last fall each moment counts: a kill there must not bring back what the last point was worth.
  if (std::exchange(_passedPointCount, passed) != passed || isLast) onPointPassed();
}

// The value drops first, so both listeners already read a multiplier of 0. They are called even if
// no new point was passed.
void OrmiskMachine::RunOut() {
  _currentPoint = kNothingLeft;
  onUpdate();
  onPointPassed();
  StopChart();
}

RawChartData OrmiskMachine::BuildRawChart() const {
  const OrmiskChartModel& chart = _risk->GetChart();
  const int pointCount = Random::Default().Whole(chart.MinStep, chart.MaxStep);
  return {.Points = ChartPointsGenerator::Generate(chart, pointCount, _model->PointStepSize, _model->Scale),
          .ScrollDuration = Seconds(_model->DurationCoefficient * static_cast<float>(pointCount))};
}

// The line passes at one speed along its length: a steep piece takes longer than a flat one.
ChartPlaybackPlan OrmiskMachine::BuildPlaybackPlan(const RawChartData& chart) const {
  const auto viewportX = [this](const Ref<Node>& mark) { return mark->RectIn(*chartViewport).center().x; };
  const Rect window = chartViewport->LocalRect();
  // What is left of the chart once the pointer stands in the middle: a line of 2000 in a window of
  // 700 scrolls by 1650.
  ChartPlaybackPlan plan{.PointerStartX = viewportX(pointerStartReference),
                         .PointerEndX = viewportX(pointerEndReference),
                         .ScrollDist = std::max(chart.Width() - window.size().x / 2, 0.0f)};
  // From the window's coordinates to the chart's, which begin at the left edge: with an edge at
  // -350 the middle, 0, becomes 350.
  const float start = plan.PointerStartX - window.min.x, middle = plan.PointerEndX - window.min.x;
  const float end = middle + plan.ScrollDist;
  // In a second. A line that ends before the middle has no scroll to take its speed from.
  const float speed = plan.ScrollDist > 0 ? plan.ScrollDist / chart.ScrollDuration.count() : 1;
  // Length along the line by speed. If 1650 are to take 5.5 s, the speed is 300, and a stretch
  // that measures 1980 along its ups and downs takes 6.6 s.
  plan.IntroDuration = Seconds((_line.ArcFromX(middle) - _line.ArcFromX(start)) / speed);
  plan.ScrollDuration = Seconds((_line.ArcFromX(end) - _line.ArcFromX(middle)) / speed);
  plan.IntroCurve = _line.AtOneSpeed(start, middle, lineRenderer->lineSmoothness);
  plan.ScrollCurve = _line.AtOneSpeed(middle, end, lineRenderer->lineSmoothness);
  return plan;
}

// --- What is seen

// From its beginning. Without points nothing but the grid is there.
void OrmiskMachine::ShowChart(const std::vector<Vec2>& points) {
  // Smoothed just as the renderers draw it, or the pointer would leave the visible line between
  // two points.
  _line = ArcTable(UILineRenderer::InterpolatePoints(points, lineRenderer->lineSmoothness));
  for (const auto& line : {lineEdge, lineRenderer}) line->points = points;
  chartContainer->SetAnchoredPosition({});
  indicatorsParent->SetAnchoredY(0);
  RebuildIndicators();
  UpdatePointer(pointerStartReference->RectIn(*chartViewport).center().x);
}

float OrmiskMachine::ViewportXToChartX(float viewportX) const {
  // With the window's edge at -350 and the chart scrolled to -600, the middle of the window is
  // chart x 950.
  return viewportX - chartViewport->LocalRect().min.x - chartContainer->anchoredPosition().x;
}

void OrmiskMachine::UpdatePointer(float viewportX) {
  const Rect window = chartViewport->LocalRect();
  const float x = ViewportXToChartX(viewportX), y = _line.InterpolateY(x);
  // Scale is the height of one percent. At a scale of 2 a y of -250 would be -125 %, and is held
  // at -100.
  _currentPoint = std::max(y / _model->Scale, kNothingLeft);

  // Up and down the chart moves only when the pointer would come too near to the edge.
  const float band = 0.4f * window.size().y;
  // Keeps the pointer within 0.4 of the height from the middle. In a window of 1000 with y at 600,
  // a chart standing at 0 goes down to -200, and the pointer is seen at 400.
  const float chartY = std::clamp(chartContainer->anchoredPosition().y, -band - y, band - y);
  chartContainer->SetAnchoredY(chartY);
  indicatorsParent->SetAnchoredY(chartY);
  pond->SetAnchoredY(chartY + kNothingLeft * _model->Scale);
  constexpr float kFarAway = 0.25f;
  // The offset counts in tiles: 1080 of scrolling move the hills by a quarter of a tile, 270.
  hills->offset.x = -chartContainer->anchoredPosition().x * kFarAway / hills->tile.x;

  // Whoever saw further than the pointer would know the future.
  uncovered->SetOffsets(uncovered->OffsetMin(), {viewportX - window.max.x, uncovered->OffsetMax().y});
  ApplyPointerColors(y >= 0);
  constexpr float kBehind = 12;
  // Chart and pond must have been moved by now, for the world position comes from the one and the
  // bug's mask from the other. The slope looks back over the last 12 units: 6 higher is 0.5.
  pointer->MoveTo(chartContainer->PointToWorld({x, y}), CurrentPoint(),
                  (y - _line.InterpolateY(x - kBehind)) / kBehind);
}

void OrmiskMachine::ApplyPointerColors(bool isPositive) {
  const ChartVisual& visual = isPositive ? positive : negative;
  lineEdge->lineColor = visual.edge;
  lineRenderer->lineColor = visual.line;
  lineEdge->fillColor = visual.fill;
  lineEdge->bottomFillColor = visual.fillBottom;
}

void OrmiskMachine::AnimateMaxMultiplier() {
  constexpr Seconds kStep = 0.1s;
  const std::string text = Format("{0} {1}%", Localized("ORMISK.MAX_MULTIPLIER"), _risk->MaxMultiplier());
  // A pop still running is finished first, so the new one doesn't start from a half-grown label.
  // The text changes while the label is at its largest.
  CompleteTweens(maxMultiplierLabel->node());
  Sequence pop;
  pop.Append(Tween::Scale(maxMultiplierLabel->node(), 1.2f, kStep, Ease::OutBack));
  pop.Call({maxMultiplierLabel, [label = maxMultiplierLabel, text] { label->SetText(text); }});
  pop.Wait(kStep);
  pop.Append(Tween::Scale(maxMultiplierLabel->node(), 1, kStep, Ease::OutBack));
}

// --- The grid

int OrmiskMachine::CalculateNiceStep(int minStep) {
  for (const int step : {1, 2, 5, 10, 20, 25, 50, 100, 200, 250, 500, 1000}) {
    if (step >= minStep) return step;
  }
  // Above 1000, the next full hundred: 1001 gives 1100, and 1100 stays.
  return (minStep + 99) / 100 * 100;
}

void OrmiskMachine::RebuildIndicators() {
  constexpr int kMostIndicators = 500;
  if (!_indicatorPool) {
    _indicatorPool = ObjectPool<ChartIndicator>(indicatorTemplate, *indicatorsParent, 0, kMostIndicators);
  }
  _indicatorPool.ResetPool();
  const float scale = _model->Scale, height = chartViewport->Height();
  const float leastHeight = std::max(height / static_cast<float>(maxVisibleIndicators), minIndicatorHeight);
  // The cap keeps the number within an int. At a scale of 2, a least height of 210 is 105 %, which
  // makes steps of 200.
  const int step = CalculateNiceStep(static_cast<int>(std::ceil(std::min(leastHeight / scale, 1e6f))));
  // As high as the line can climb, at least as high as the window, and down to the pond.
  const float highest = std::max(static_cast<float>(_risk->MaxMultiplier()), height / scale / 2);
  // At most 249 lines above the stake. With the zero and no more than 100 below, the pool's 500
  // are enough.
  const int count =
      std::clamp(ToInteger<int>(std::ceil(highest / static_cast<float>(step))), 1, kMostIndicators / 2 - 1);
  // The division drops the rest: steps of 20 go down to -5, which is -100 %, while steps of 200
  // end at 0 and leave no line below the stake.
  for (int i = count; i >= static_cast<int>(kNothingLeft) / step; --i) {
    ChartIndicator& indicator = *_indicatorPool.GetObject();
    indicator.Configure(i * step);
    indicator.node().SetAnchoredY(static_cast<float>(i * step) * scale);
  }
}

}  // namespace gems
