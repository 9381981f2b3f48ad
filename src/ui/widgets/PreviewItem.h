#pragma once

#include "platform/controls/Button.h"

namespace gems {

// The dot of one page.
class PreviewItem : public Component {
 public:
  Ref<Node> selected, deselected;  // its looks

  void SetSelected(bool isSelected) {
    selected->SetActive(isSelected);
    deselected->SetActive(!isSelected);
  }
  Button& GetButtonComponent() { return node().GetOrAdd<Button>(); }
};

}  // namespace gems
