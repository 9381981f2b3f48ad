#pragma once

#include <set>

#include "foundation/components/SingletonBehaviour.h"
#include "foundation/pooling/ObjectPool.h"
#include "ui/tooltips/Tooltip.h"

namespace gems {

// TooltipManager::ShowTooltip({.Message = text, .Target = button.node(), .ShowTime = 5s});
class TooltipManager : public SingletonBehaviour<TooltipManager> {
 public:
  // A text that is on screen already is not shown twice.
  static void ShowTooltip(Tooltip::Args args);

  void OnCreate() override;

 private:
  Task<> Show(Tooltip::Args args);

  ObjectPool<Tooltip> _pool;
  std::set<std::string> _activeMessages;
};

}  // namespace gems
