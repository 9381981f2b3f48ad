/*
 * Switches all images to one numbered state, checking each of them before the first is changed.
 */
#include "ui/widgets/UIImageGroup.h"

#include <stdexcept>

namespace gems {

void UIImageGroup::SetState(int state) {
  // _state starts at -1, so the first SetState(0) does get through.
  if (state == _state) return;
  if (state < 0)
    throw std::out_of_range("State can not smaller then zero ! value : " + std::to_string(state));
  for (const Element& element : elements) {
    if (state >= std::ssize(element.graphic))
      throw std::out_of_range("There is no picture for state " + std::to_string(state));
  }
  for (const Element& element : elements) element.image->overrideSprite = element.graphic[state];
  _state = state;
}

}  // namespace gems
