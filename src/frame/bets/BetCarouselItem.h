#pragma once

#include <cstdint>

#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "ui/widgets/PagingController.h"

namespace gems {

// A chip in the row of bets. The chosen one is larger and lit.
class BetCarouselItem : public Component {
 public:
  Ref<Image> gemImage;
  Ref<Text> amountText;
  Ref<Graphic> light;
  float selectedScale = 1.3f;

  void Setup(int index, int64_t bet, const Sprite& sprite, const Ref<PagingController>& paging);
  void SetSelected(bool isSelected);
  // Bound to a tap on it.
  void Select();

  const Sprite& ChipSprite() const { return gemImage->sprite; }
  Vec2 ChipWorldPosition() const { return gemImage->node().WorldPosition(); }

 private:
  Ref<PagingController> _paging;
  int _index = 0;
  bool _isSelected = false;
};

}  // namespace gems
