/*
 * Sets a bar's width, at once or with a tween, and builds its nodes; RoundLight fits the light to
 * the fill whenever that changes its size.
 */
#include "ui/widgets/DynamicProgressBar.h"

namespace gems {

Task<> DynamicProgressBar::SetProgressAsync(float value, bool animated) {
  _progress = Clamp01(value);
  // In a container of 300 with a rightOffset of 20, a value of 0.5 gives a width of 140.
  const Vec2 target{_progress * std::max(0.0f, container->Width() - rightOffset), fill->sizeDelta().y};
  // Also needed before the direct way, or a running tween would overwrite the width set there.
  KillTweens(fill);
  if (!animated || duration.count() <= 0) {
    fill->SetSizeDelta(target);
    co_return;
  }
  co_await Tween::To(fill, &Node::sizeDelta, &Node::SetSizeDelta, target, duration, ease).Await();
}

namespace {

// Round at both ends, however short the fill is.
class RoundLight : public Component {
 public:
  Ref<Node> light;

  void OnRectChanged() override {
    const Vec2 size = node().Size();
    light->SetActive(size.x > 0);
    // At 10 wide and 40 high the light is 40 wide, a full circle instead of a squeezed pill.
    light->SetSize({std::max(size.x, size.y), size.y});
  }
};

}  // namespace

void BuildProgressBar(DynamicProgressBar& bar, std::function<Panel::Layers(const Mood&)> light) {
  Dress(bar.node(), Panel::kPill, Bodies::Well);
  bar.container = bar.node().AddChild("Bar", Stretch::All(7));
  bar.fill = bar.container->AddChild("Fill");
  bar.fill->SetPivot({0, 0.5f});
  bar.fill->SetAnchors({0, 0}, {0, 1});
  bar.fill->SetSizeDelta({});
  auto& round = bar.fill->Add<RoundLight>();
  round.light = bar.fill->AddChild("Light", Place::Left({}, {}));
  Dress(*round.light, Panel::kPill, std::move(light));
  round.OnRectChanged();
}

}  // namespace gems
