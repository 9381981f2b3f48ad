/*
 * Looks at all nodes under a new touch and raises the event when none of them lies inside an
 * expected object.
 */
#include "ui/widgets/TouchExpectedItem.h"

#include <algorithm>

#include "platform/canvas/HitTest.h"
#include "platform/canvas/touch/TouchInput.h"

namespace gems {

void TouchExpectedItem::OnEnable() { Hear(TouchInput::Get().onDown, &TouchExpectedItem::DetectTouch); }

void TouchExpectedItem::DetectTouch(const Touch& touch) {
  if (touchExpectedObjects.empty()) return;
  const auto isExpected = [&](const Node* hit) {
    // An empty reference matches nothing, but still keeps the list from counting as empty.
    return std::ranges::any_of(touchExpectedObjects,
                               [&](const Ref<Node>& object) { return object && hit->IsInside(*object); });
  };
  if (std::ranges::none_of(HitTestAll(touch.position), isExpected))
    unexpectedTouchEvent("::unexpectedTouchEvent");
}

}  // namespace gems
