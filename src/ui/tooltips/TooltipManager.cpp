/*
 * Runs messages through a pool of bubbles: Show enters the text in a set, borrows a tooltip, waits
 * for its Setup to end and takes the text out again.
 */
#include "ui/tooltips/TooltipManager.h"

namespace gems {

void TooltipManager::ShowTooltip(Tooltip::Args args) {
  if (TooltipManager* manager = Instance()) manager->Show(std::move(args)).Forget();
}

void TooltipManager::OnCreate() {
  SingletonBehaviour::OnCreate();
  Node& tooltipTemplate = node().Build("Tooltip", BuildTooltip);
  tooltipTemplate.SetActive(false);
  _pool = ObjectPool<Tooltip>(tooltipTemplate.Get<Tooltip>(), node(), 10, 20);
}

Task<> TooltipManager::Show(Tooltip::Args args) {
  if (!_activeMessages.insert(args.Message).second) co_return;
  const Ref<Tooltip> tooltip = _pool.GetObject();
  tooltip->node().SetActive(false);
  try {
    co_await tooltip->Setup(args);
  } catch (const OperationCancelled&) {
    // Its target is gone, or so many are shown that another one needed it.
  } catch (...) {
    LogCurrentException("Tooltip");
  }
  // Both handlers let the run come here; left in the set, this text would be refused from then on.
  _activeMessages.erase(args.Message);
}

}  // namespace gems
