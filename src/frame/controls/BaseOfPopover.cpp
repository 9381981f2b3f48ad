#include "frame/controls/BaseOfPopover.h"

#include <utility>

#include "platform/canvas/Graphic.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {
namespace {

constexpr std::string_view kLayer = "Popover";
constexpr int kTargetOrder = 5;

}  // namespace

void BaseOfPopover::Show() {
  if (IsOnScreen()) return;
  for (const Ref<Node>& target : sortingTargets) Lift(*target);
  background->SetActive(true);
  node().SetActive(true);
  Tween::Fade(node().GetOrAdd<CanvasGroup>(), 1, Pace::Enter).From(0).Unscaled();
}

void BaseOfPopover::Hide() {
  node().SetActive(false);
  background->SetActive(false);
}

// Also when the whole screen is switched off.
void BaseOfPopover::OnDisable() {
  if (!Scene::Get().quitting()) RestoreCanvases();
}

void BaseOfPopover::Lift(Node& target) {
  Canvas* canvas = target.Get<Canvas>();
  CanvasRestoreData before{.created = !canvas};
  if (canvas) {
    before = {.layer = canvas->layer(),
              .order = canvas->order,
              .ownOrder = canvas->ownOrder,
              .enabled = canvas->enabled()};
  } else {
    canvas = &target.Add<Canvas>();
  }
  before.canvas = canvas;
  _canvasRestoreData.push_back(before);

  canvas->SetLayer(kLayer);
  canvas->order = kTargetOrder;
  canvas->ownOrder = true;
  canvas->SetEnabled(true);
}

void BaseOfPopover::RestoreCanvases() {
  for (const CanvasRestoreData& before : std::exchange(_canvasRestoreData, {})) {
    if (!before.canvas) continue;
    Canvas& canvas = *before.canvas;
    if (before.created) {
      canvas.node().Remove(canvas);
      continue;
    }
    canvas.SetLayer(before.layer);
    canvas.order = before.order;
    canvas.ownOrder = before.ownOrder;
    canvas.SetEnabled(before.enabled);
  }
}

}  // namespace gems
