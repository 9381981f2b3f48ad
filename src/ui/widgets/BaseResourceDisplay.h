#pragma once

#include <optional>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/EconomyEvents.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// Shows how much the player has of something, and counts up or down when that changes. Gems that are on their way
// arrive first.
class BaseResourceDisplay : public TarvoBehaviour {
 public:
  Ref<Text> displayText;

  virtual int64_t ResourceValue() const = 0;
  // Counts from what is shown at the moment.
  void UpdateText();
  void SetDisplayText(int64_t value);
  // Or is about to.
  bool IsCounting() const { return _latestStart || _textTween.active(); }

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void OnInventoryUpdate(const InventoryUpdateEvent&) { UpdateText(); }

  Tween _textTween;
  int64_t _shownValue = 0;
  std::optional<double> _latestStart;  // of a count that is due
};

}  // namespace gems
