#pragma once

#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// Whether a price is below, at or above the stake.
enum class OrmiskSign { Negative, Neutral, Positive };

constexpr OrmiskSign SignOf(int64_t percent) {
  return percent < 0 ? OrmiskSign::Negative : percent > 0 ? OrmiskSign::Positive : OrmiskSign::Neutral;
}

// A line of the chart's grid.
class ChartIndicator : public Component {
 public:
  Ref<Text> label;
  Ref<Panel> line;
  Ref<Node> window;

  void Configure(int percent);

  // It comes and goes softly at the edges of the chart's window.
  void OnLateUpdate() override;
};

void BuildChartIndicator(Node& node, Ref<Node> window);

}  // namespace gems
