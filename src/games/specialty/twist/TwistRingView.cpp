#include "games/specialty/twist/TwistRingView.h"

#include "foundation/layout/CircularLayoutUtils.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kBand = 62, kLabelInset = 31;

}  // namespace

void TwistRingView::ShowModel(const RingModel& model) {
  node().DestroyChildren();
  _steps.clear();
  _reached = 0;
  const int count = static_cast<int>(model.Steps.size());
  const float angle = 360.0f / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    auto& band = node().AddChild("Step", Stretch{}).Add<RingSector>();
    const float start = angle * static_cast<float>(i);
    band.SetShape({radius - kBand, radius, start, start + angle, 2, 6});
    band.color = inactiveColor;
    band.touchable = false;
    _steps.push_back({band, {}, {}});
  }
  _tip = Glow(node(), Place::Center({}, {84, 84}), Color::White());
  _tip->color.a = 0;
  for (int i = 0; i < count; ++i) {
    const RingStep& step = model.Steps[static_cast<size_t>(i)];
    const bool isInstant = step.Type == RingStepType::InstantReward;
    const auto location = CircularLayoutUtils::GetLocation(i, count, radius - kLabelInset, 0.5f);
    Node& place = node().AddChild("Label", Place::Center({}, {130, 48}));
    CircularLayoutUtils::ApplyTo(place, location, CircularLayoutUtils::GetReadableRotation(location.Angle));
    Node& plate = AddBody(place, "Plate", Place::Center({}, {108, 48}), Panel::kPill, Bodies::WarmPill);
    plate.SetActive(false);
    Step& shown = _steps[static_cast<size_t>(i)];
    shown.plate = plate;
    shown.label = Label(place, Place::Center({}, {120, 46}), Format(isInstant ? "+{0}X" : "{0}X", step.Value),
                        Lettering{.size = 36, .tone = isInstant ? Tone::Warm : Tone::Ink});
  }
}

Vec2 TwistRingView::PlaceOf(int step) const {
  return CircularLayoutUtils::GetLocation(step, static_cast<int>(_steps.size()), radius - kLabelInset, 0.5f)
      .AnchoredPosition;
}

void TwistRingView::ShowSteps(int reached, Seconds time) {
  if (std::exchange(_reached, reached) != reached) ShowTip(time);
  for (int i = 0; i < std::ssize(_steps); ++i) {
    const Step& step = _steps[static_cast<size_t>(i)];
    const Color lit = Mix(activeColor, Color::White(), 0.04f * static_cast<float>(i));
    Tween::Tint(step.band, i < reached ? lit : inactiveColor, time);
    const bool isTop = i == reached - 1;
    if (isTop && !step.plate->active()) Tween::Scale(step.plate, 1, 0.3s, Ease::OutBack).From(0.4f);
    step.plate->SetActive(isTop);
    const bool isLast = i + 1 == std::ssize(_steps);  // it pays at once
    SetTone(*step.label, isTop ? Tone::WarmInk : isLast ? Tone::Warm : Tone::Ink);
    if (!isLast) step.label->color = i < reached ? Color::White() : Mix(activeColor, Color::White(), 0.45f);
  }
}

void TwistRingView::ShowTip(Seconds time) {
  constexpr float kAlmostAtTheEnd = 0.94f;
  const int count = static_cast<int>(_steps.size());
  _tip->node().SetAnchoredPosition(
      CircularLayoutUtils::GetLocation(_reached - 1, count, radius - kLabelInset, kAlmostAtTheEnd)
          .AnchoredPosition);
  Tween::Fade(_tip, _reached > 0 ? 0.75f : 0, time).From(0);
}

TwistRingView& AddTwistRing(Node& parent, float radius, Color active, Color inactive) {
  auto& ring = parent.AddChild("Ring", Place::Center({}, {2 * radius, 2 * radius})).Add<TwistRingView>();
  ring.radius = radius;
  ring.activeColor = active;
  ring.inactiveColor = inactive;
  return ring;
}

}  // namespace gems
