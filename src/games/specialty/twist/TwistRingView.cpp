/*
 * Draws one ring as a circle of bands, one for each step of its ladder, with a planet that flies
 * along them. AddTwistRing builds the fixed nodes, ShowModel fills them with a ladder, and
 * ShowSteps then lights the bands and moves the planet to match the progress. ShowModel leaves the
 * planet where it was, so a call of ShowSteps has to follow it.
 */
#include "games/specialty/twist/TwistRingView.h"

#include "foundation/layout/CircularLayoutUtils.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kBand = 78;

}  // namespace

void TwistRingView::ShowModel(const RingModel& model) {
  bands->DestroyChildren();
  _steps.clear();
  _reached = 0;
  const int count = static_cast<int>(model.Steps.size());
  // Validate allows no empty ladder, so this doesn't divide by zero. With 8 steps a band spans 45
  // degrees, and step 2 runs from 90 to 135.
  const float angle = 360.0f / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    auto& band = bands->AddChild("Step", Stretch{}).Add<RingSector>();
    const float start = angle * static_cast<float>(i);
    band.SetShape({radius - kBand, radius, start, start + angle, 2, 6, 0.7f});
    band.color = inactiveColor;
    band.touchable = false;
    _steps.push_back({band, {}, {}});
  }
  // A second pass, so that all labels come after all bands among the children and no neighbouring
  // band follows a label.
  for (int i = 0; i < count; ++i) {
    const RingStep& step = model.Steps[i];
    const bool isInstant = step.Type == RingStepType::InstantReward;
    const auto location = CircularLayoutUtils::GetLocation(i, count, radius - kBand / 2, 0.5f);
    Node& place = bands->AddChild("Label", Place::Center({}, {130, 56}));
    CircularLayoutUtils::ApplyTo(place, location, CircularLayoutUtils::GetReadableRotation(location.Angle));
    Node& plate = AddBody(place, "Plate", {}, Panel::kPill, Bodies::WarmPill);
    Text& label = Label(place, Place::Center({}, place.Size()),
                        Format("{0}{1}<size=70%>X</size>", isInstant ? "+" : "", step.Value),
                        Lettering{.size = count > 6 ? 40.0f : 48.0f});
    // The plate is made before the label to lie behind it, but can get its width only now that the
    // text is known.
    plate.SetPlace(Place::Center({}, {label.PreferredSize().x + 32, 54}));
    plate.SetActive(false);
    Step& shown = _steps[i];
    shown.plate = plate;
    shown.label = label;
  }
}

Vec2 TwistRingView::PlaceOf(int step) const {
  return CircularLayoutUtils::GetLocation(step, static_cast<int>(_steps.size()), radius - kBand / 2, 0.5f)
      .AnchoredPosition;
}

// The count is one more than the index of the top step. With 3 of 8 reached, the planet flies to
// 135 degrees, bands 0 to 2 are lit, and the plate stands behind label 2. With 0 no band is lit
// and no plate is shown.
void TwistRingView::ShowSteps(int reached, Seconds time) {
  _reached = reached;
  const float angle = 360.0f * static_cast<float>(reached) / static_cast<float>(_steps.size());
  // PlacePlanet keeps _angle up to date, so a new flight starts where the planet is now, even in
  // the middle of an earlier one.
  Tween::Value(*this, _angle, angle, time, Ease::InOutSine, [this](float now) { PlacePlanet(now); });
  for (int i = 0; i < std::ssize(_steps); ++i) {
    const Step& step = _steps[i];
    const Color lit = Mix(activeColor, Color::White(), 0.04f * static_cast<float>(i));
    Tween::Tint(step.band, i < reached ? lit : inactiveColor, time);
    const bool isTop = i == reached - 1;
    // Has to be asked before SetActive below: only a plate that was hidden pops up, not one that
    // stays on top.
    if (isTop && !step.plate->active()) Tween::Scale(step.plate, 1, 0.3s, Ease::OutBack).From(0.4f);
    step.plate->SetActive(isTop);
    const bool isLast = i + 1 == std::ssize(_steps);  // it pays at once
    SetTone(*step.label, isTop ? Tone::WarmInk : isLast ? Tone::Warm : Tone::Ink);
    // With 3 of 8 reached, labels 0 and 1 are darkened and 4 to 6 are tinted, while the top step
    // 2, the next step 3 and the last one stay white.
    const bool isPassed = i<reached - 1, isLater = i> reached && !isLast;
    step.label->color = isPassed  ? Mix(activeColor, Color::Black(), 0.55f)
                        : isLater ? Mix(activeColor, Color::White(), 0.3f)
                                  : Color::White();
  }
}

void TwistRingView::PlacePlanet(float angle) {
  _angle = angle;
  planet->SetAnchoredPosition(CircularLayoutUtils::GetAnchoredPosition(angle, radius - kBand / 2));
}

// The planet is a sibling of the bands and not their child, so it survives when ShowModel destroys
// them. The radius has to be set before ShowModel, which shapes the bands by it.
TwistRingView& AddTwistRing(Node& parent, float radius, Color active, Color inactive,
                            std::string_view planet) {
  Node& node = parent.AddChild("Ring", Place::Center({}, {2 * radius, 2 * radius}));
  auto& ring = node.Add<TwistRingView>();
  ring.radius = radius;
  ring.activeColor = active;
  ring.inactiveColor = inactive;
  ring.bands = node.AddChild("Bands", Stretch{});
  ring.planet = Picture(node, Place::Center({}, {78, 78}), planet).node();
  return ring;
}

}  // namespace gems
