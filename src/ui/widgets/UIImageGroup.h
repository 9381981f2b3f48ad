#pragma once

#include <vector>

#include "platform/canvas/Image.h"

namespace gems {

// Images that change their pictures together.
class UIImageGroup {
 public:
  struct Element {
    Ref<Image> image;
    std::vector<Sprite> graphic;  // one for each state
  };
  std::vector<Element> elements;

  int state() const { return _state; }
  // Raises out_of_range, and changes nothing, when some image has no picture for it.
  void SetState(int state);

 private:
  int _state = -1;
};

}  // namespace gems
