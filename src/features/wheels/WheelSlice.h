#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "shell/config/WheelModel.h"

namespace gems {

// In the mood of its room.
struct SlicePaint {
  Color face, text, outline;
};

// One slice, with what it pays. Its parts lie in layers: the amount and gem of one slice must not be covered by
// the next, and the shade that falls on the losing ones covers everything.
class WheelSlice : public Component {
 public:
  Ref<Image> face, blackFilter, splitter;
  Ref<Node> value;  // amount and gem, along the middle of the slice
  Ref<Text> rewardText;
  Ref<Node> rewardIcon;
  Ref<Graphic> shine;  // behind the gem

  void Fit(const FortuneWheelItemModel& item, int index, float angle);
  void Paint(const SlicePaint& paint, bool isWarm);
  void SetActive(bool isActive);
  void SetSelected(bool isSelected) { blackFilter->node().SetActive(!isSelected); }
  // The slice on which the wheel has ended lights up.
  void Glow();
};

}  // namespace gems
