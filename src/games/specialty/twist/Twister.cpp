/*
 * Runs a reel of five cells that are reused for all that passes. SpinToAsync lays out a plan of
 * elements with the target in the right place, then a tween drives ShowAt, which turns a number of
 * steps into positions and pictures. The cells never travel further than one cell height; after
 * each whole step they jump back and take over the next elements of the plan.
 */
#include "games/specialty/twist/Twister.h"

#include <cmath>

#include "platform/base/Random.h"
#include "platform/canvas/RectMask.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kCells = 5, kSpinSteps = 10;
constexpr float kHeard = 0.7f;

ElementType AnyElement() { return static_cast<ElementType>(Random::Default().Whole(0, kElementTypes)); }

}  // namespace

void TwistItem::Show(ElementType element) {
  // Indexed by the value of the element, so the order has to be that of ElementType.
  static constexpr std::string_view kPictures[] = {"art/boards/ring-gray", "art/boards/ring-black",
                                                   "art/boards/ring-blue", "art/boards/ring-green",
                                                   "art/boards/ring-red"};
  elementType = element;
  image->sprite = Sprite::Load(kPictures[static_cast<size_t>(element)]);
}

// The black hole turns once, the rocket shrugs, and the planets jump.
void TwistItem::AnimateResult() {
  // A turn or punch that still runs is finished first, or the relative turn would start from a
  // crooked angle.
  CompleteTweens(image->node());
  if (elementType == ElementType::Black) {
    Tween::Turn(image->node(), -360, 0.7s, Ease::InOutSine).Relative();
  } else if (elementType == ElementType::Gray) {
    Tween::PunchRotation(image->node(), 10, Twister::kAppear, {.vibrato = 2});
  } else {
    Tween::PunchScale(image->node(), 0.25f, Twister::kAppear, {.vibrato = 4, .elasticity = 0.6f});
  }
}

// ---

void Twister::OnCreate() {
  for (int i = 0; i < kCells + kSpinSteps; ++i) _plan.push_back(AnyElement());
  ShowAt(0);
}

// What stands on the reel now is what passes first.
Task<> Twister::SpinToAsync(ElementType target) {
  std::vector<ElementType> plan;
  for (int i = 0; i < kSpinSteps; ++i) plan.push_back(AnyElement());
  // The five shown elements go to the end, at 10 to 14, where ShowAt reads at step 0, so the reel
  // starts without a jump.
  for (const auto& cell : cells) plan.push_back(cell->elementType);
  // After all 10 steps the cells show the first five of the plan, so index 2 ends up in the
  // middle.
  plan[kCells / 2] = target;
  _plan = std::move(plan);
  _shownSteps = -1;
  ShowAt(0);

  FeedbackManager::Provider().Feed(spinSound, {.volume = kHeard});
  co_await Tween::Value(*this, 0, kSpinSteps, kSpin, Ease::OutQuad, [this](float steps) {
    ShowAt(steps);
  }).Await(DestroyToken());
  FeedbackManager::Provider().Feed(stopSound, {.volume = kHeard});
  MiddleItem().AnimateResult();
  co_await Delay(kAppear, DestroyToken());
}

// Steps must stay within 0 and 10, or the plan is read out of bounds. At 3.25 the middle cell
// hangs 33.5 below the centre and shows _plan[9]. At 4 it is back in the centre with _plan[8],
// which the cell above it showed until then.
void Twister::ShowAt(float steps) {
  const int whole = static_cast<int>(steps);
  const float part = steps - static_cast<float>(whole);
  for (int i = 0; i < kCells; ++i) {
    TwistItem& cell = *cells[i];
    const float fromMiddle = static_cast<float>(kCells / 2 - i) - part, aside = Clamp01(std::abs(fromMiddle));
    cell.node().SetAnchoredY(kCellHeight * fromMiddle);
    cell.node().SetScale(Lerp(1.08f, 0.8f, aside));
    cell.image->color.a = Lerp(1.0f, 0.6f, aside);
    if (whole != _shownSteps) cell.Show(_plan[kSpinSteps - whole + i]);
  }
  _shownSteps = whole;
}

Twister& AddTwister(Node& parent) {
  Node& window = parent.AddChild("Reel", Place::Center({}, {330, 330}));
  window.Add<RectMask>();
  auto& twister = window.Add<Twister>();
  // The cells have to be there before OnCreate runs, since ShowAt reads all five. At rest the
  // outer ones are 268 from the middle, beyond the window's 165, so their pictures change out of
  // sight.
  for (int i = 0; i < kCells; ++i) {
    Node& cell = window.AddChild("Cell", Place::Center({}, {134, 134}));
    auto& item = cell.Add<TwistItem>();
    item.image = Picture(cell, Place::Center({}, {138, 138}), "art/boards/ring-gray");
    twister.cells.emplace_back(item);
  }
  twister.spinSound = Audio::Get().Clip("ReelSpin");
  twister.stopSound = Audio::Get().Clip("ReelStop");
  return twister;
}

}  // namespace gems
