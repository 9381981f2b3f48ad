/*
 * Runs one mark on the goal: it shows a multiplier, raises a request with itself in it when
 * tapped, and draws whether the shot scores. Configure has to come first, because the id and the
 * draw read the model it keeps a pointer to, so that model must outlive its use here. The builder
 * makes one disc with its own label for each look, and the visual state switches between them.
 */
#include "games/specialty/brennel/ShootPoint.h"

#include "foundation/events/SkillGameEvents.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Blocks.h"

namespace gems {

void ShootPoint::Configure(const ShootPointModel& model, ShootPointVisuals look, Seconds delay) {
  _model = &model;
  _multiplier = look == ShootPointVisuals::Golden ? model.GoldenGoalMultiplier : model.Multiplier;
  // Both looks carry a label, so both get the text, whichever is showing.
  for (const auto& text : multiplierTexts) text->SetText(Format("x{0:0.##}", _multiplier));
  node().SetActive(true);
  // A delayed look from an earlier call would otherwise still arrive and replace this one.
  KillTweens(*this);
  if (delay <= 0s) return visualState.Set(look);
  Tween::After(delay, {*this, [this, look] { Show(look); }});
}

void ShootPoint::Show(ShootPointVisuals look) {
  visualState.Set(look);
  // Finishes a punch that is still running, so that the new one doesn't start from a half-grown
  // scale.
  CompleteTweens(node());
  Tween::PunchScale(node(), 0.2f, 0.25s, {.vibrato = 1});
}

void ShootPoint::ShowCovered(bool isCovered) { Tween::Fade(Get<CanvasGroup>(), isCovered ? 0.35f : 1, 0.2s); }

// Every call draws anew, so one shot should ask once and keep the answer. With a probability of
// 0.25 a draw of 0.2 scores and one of 0.25 doesn't.
bool ShootPoint::IsGoal() const {
  return Random::Default().Fraction() < static_cast<double>(_model->WinProbability);
}

void ShootPoint::OnShoot() { Raise(BrennelRequestEvent{.ShootPoint = this}); }

// --- How it looks

void BuildShootPoint(Node& node) {
  constexpr Vec2 kSize{120, 120};
  node.SetSize(kSize);
  auto& point = node.Add<ShootPoint>();
  node.Add<CanvasGroup>();
  node.Add<TouchArea>();
  node.Add<UnseenLook>();
  node.Add<Button>().onClick.Add(point, &ShootPoint::OnShoot);

  const auto addLook = [&](ShootPointVisuals look, std::function<Panel::Layers(const Mood&)> body,
                           Tone tone) {
    Node& disc = AddBody(node, "Look", Place::Center({}, kSize), Panel::kPill, std::move(body));
    disc.Get<Panel>()->touchable = false;
    point.multiplierTexts.emplace_back(
        Label(disc, Place::Center({}, {96, 70}), "", Type::Row.Sized(50).Toned(tone)));
    point.visualState.Add(look, {disc});
  };
  addLook(
      ShootPointVisuals::Default,
      [](const Mood& mood) {
        return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.7f)}, Bodies::Rim(mood.light, 1, 1, 5)};
      },
      Tone::Ink);
  addLook(
      ShootPointVisuals::Golden,
      [](const Mood&) {
        return Panel::Layers{
            Bodies::Shine(Warm::Ember.WithAlpha(0.8f), 0, 40, 0),
            {.fill = Warm::Lip, .shift = {0, -6}},
            {.fill = {Color::Hex(0xF6872A), Color::Hex(0xE8701C)}},
            {.fill = {Color::Hex(0xFFA238), Color::Hex(0xFFD27E)}, .inset = Stretch::All(9)}};
      },
      Tone::WarmInk);
}

}  // namespace gems
