#include "ui/widgets/UVScrollController.h"

#include "platform/app/Clock.h"

namespace gems {

void UVScrollController::OnUpdate() {
  if (!_scrolls) return;
  const Vec2 offset = image->offset - speed * Clock::Get().DeltaTime().count();
  // Whole tiles make no difference, and small numbers stay exact all night.
  image->offset = {offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)};
}

}  // namespace gems
