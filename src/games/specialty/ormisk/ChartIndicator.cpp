/*
 * Shows one percentage line of the chart's grid. Configure sets its text and look by sign, with
 * the stake at 0 made larger and brighter, and each late update fades it by its distance from the
 * window's edge.
 */
#include "games/specialty/ormisk/ChartIndicator.h"

#include <cmath>

#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {

void ChartIndicator::Configure(int percent) {
  constexpr Tone kTones[] = {Tone::Dim, Tone::Ink, Tone::Warm};
  const OrmiskSign sign = SignOf(percent);
  const bool isStake = sign == OrmiskSign::Neutral;
  label->SetText(Format("{0}%", percent));
  label->style.size = isStake ? 46 : 40;
  // The tones stand in the order of OrmiskSign, so the two have to change together.
  SetTone(*label, kTones[static_cast<size_t>(sign)]);
  line->node().SetSizeDelta({line->node().sizeDelta().x, isStake ? 5.0f : 3.0f});
  line->color.a = isStake ? 0.6f : 0.28f;
}

void ChartIndicator::OnLateUpdate() {
  constexpr float kFade = 60;
  const float inside = window->Height() / 2 - std::abs(node().RectIn(*window).center().y);
  node().Get<CanvasGroup>()->alpha = Clamp01(inside / kFade);
}

// As wide as the screen; the line stands for the value, and the label beside it.
void BuildChartIndicator(Node& node, Ref<Node> window) {
  node.SetAnchors({0, 0.5f}, {1, 0.5f});
  node.SetSizeDelta({0, 60});
  node.Add<CanvasGroup>();
  auto& indicator = node.Add<ChartIndicator>();
  indicator.window = std::move(window);
  // The 200 left free hold the label: 160 wide and 36 from the edge.
  Node& line = node.AddChild("Line", Stretch{.right = 200});
  line.SetAnchors({0, 0.5f}, {1, 0.5f});
  indicator.line = line.Add<Panel>();
  indicator.line->color = MoodOf(node).light;
  indicator.line->touchable = false;
  indicator.label = Label(node, Place::Right({-36, 0}, {160, 60}), "", Type::Row.Sized(40).Right());
}

}  // namespace gems
