/*
 * Fills and builds the three kinds of marker on the streak bar: a plain number, a gem reward and a
 * boost offer. The bar calls Setup first, which keeps the reward or the menu, then SetState
 * whenever its progress changes, and later asks for the payment or the offer. All kinds share one
 * disc with a face for each progress state, and the reward and offer builders put their own
 * content on top of it.
 */
#include "games/specialty/brennel/StreakStep.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/NumberUtils.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/effects/GemFlight.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Setup takes the label from here and the builder takes the picture, so a new offer needs one row
// to get both.
constexpr struct {
  MenuType menu;
  const char* labelKey;
  std::string_view picture;
} kOffers[] = {{MenuType::Freeze, "BRENNEL.FREEZE", "art/skill/i-flake"},
               {MenuType::GoldenGoal, "BRENNEL.GOLDEN_GOAL", "art/skill/football"}};

}  // namespace

// --- What they do

void StreakStep::Setup(int displayIndex, const StreakBarStepModel&) {
  indexText->SetText(std::to_string(displayIndex));
}

void StreakStep::SetState(ProgressState state) {
  stepState.Set(state);
  SetTone(*indexText, state == ProgressState::Current  ? Tone::Abyss
                      : state == ProgressState::Passed ? Tone::Ink
                                                       : Tone::Dim);
}

void RewardStep::Setup(int displayIndex, const StreakBarStepModel& step) {
  StreakStep::Setup(displayIndex, step);
  _reward = step.Reward;
  rewardAmountText->SetText(NumberUtils::ToAbbreviatedValue(_reward));
}

// A passed reward has been paid already, so its amount and gem are dimmed; the current one stays
// bright.
void RewardStep::SetState(ProgressState state) {
  StreakStep::SetState(state);
  const bool isPaid = state == ProgressState::Passed;
  SetTone(*rewardAmountText, isPaid ? Tone::Dim : Tone::Warm);
  gem->color.a = isPaid ? 0.55f : 1;
}

// Pays whatever Setup stored last, and each call pays again: keeping it to one call per reached
// step is up to the bar.
void RewardStep::PayReward() {
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, _reward}}, .Place = EconomyPlace::StreakReward});
  FlyGemsToBalance(node());
}

void PopupStep::Setup(int displayIndex, const StreakBarStepModel& step) {
  StreakStep::Setup(displayIndex, step);
  _menuType = step.MenuType;
  featureVisualState.Set(_menuType);
  // A pooled marker may still show the label of its last use. Clearing it first also leaves a menu
  // without a row in the table blank.
  labelText->SetText("");
  for (const auto& offer : kOffers) {
    if (offer.menu == _menuType) labelText->SetText(Localized(offer.labelKey));
  }
}

// --- How they look

namespace {

constexpr Place kDisc = Place::Center({}, {70, 70});

// Adds the component and its three discs before the number, and the builders add their pictures
// after that, so that later children lie over the disc.
template <typename Step>
Step& AddStep(Node& node) {
  node.SetPlace(kDisc);
  auto& step = node.Add<Step>();
  const auto addLook = [&](ProgressState state, std::function<Gradient(const Mood&)> face) {
    // The inner lambda holds its own copy of face, because the parameter ends with this call.
    step.stepState.Add(state, {AddBody(node, "Disc", kDisc, Panel::kPill, [face](const Mood& mood) {
                         constexpr Stretch kInset = Stretch::All(4);
                         return Panel::Layers{
                             {.fill = mood.abyss},
                             {.fill = face(mood), .inset = kInset},
                             {.kind = Panel::Rim,
                              .fill = {mood.light.WithAlpha(0.25f), mood.light.WithAlpha(0.85f)},
                              .inset = kInset}};
                       })});
  };
  addLook(ProgressState::NotPassed, [](const Mood& mood) { return Gradient(mood.body, mood.raised); });
  addLook(ProgressState::Current, [](const Mood& mood) {
    return Gradient(Mix(mood.light, mood.deep, 0.15f), Mix(mood.light, Color::White(), 0.45f));
  });
  addLook(ProgressState::Passed, [](const Mood& mood) {
    return Gradient(Mix(mood.deep, mood.light, 0.25f), Mix(mood.deep, mood.light, 0.5f));
  });
  step.indexText = Label(node, kDisc, "", Type::Row.Sized(38));
  return step;
}

Text& TextBelow(Node& node, float width, float size) {
  return Label(node, Place::Center({0, -52}, {width, 40}), "", Type::Row.Sized(size));
}

}  // namespace

void BuildStreakStep(Node& node) { AddStep<StreakStep>(node); }

void BuildRewardStep(Node& node) {
  auto& step = AddStep<RewardStep>(node);
  // The number is hidden rather than left out, since the base Setup and SetState write to it for
  // every kind of marker.
  step.indexText->node().SetActive(false);
  step.gem = Gem(node, Place::Center({}, {44, 44}));
  step.rewardAmountText = TextBelow(node, 86, 34);
}

void BuildPopupStep(Node& node) {
  auto& step = AddStep<PopupStep>(node);
  step.indexText->node().SetActive(false);
  // The flake is white, and the present step is bright.
  node.AddChild("Plate", Place::Center({}, {54, 54})).Add<Panel>(Panel::kPill).color =
      MoodOf(node).abyss.WithAlpha(0.6f);
  for (const auto& offer : kOffers) {
    // One picture for each menu in the same place; the visual state that Setup sets decides which
    // of them shows.
    step.featureVisualState.Add(offer.menu,
                                {Picture(node, Place::Center({}, {46, 46}), offer.picture).node()});
  }
  step.labelText = TextBelow(node, 168, 32);
}

}  // namespace gems
