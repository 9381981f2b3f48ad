#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/pooling/ObjectPool.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// What one chip has brought, in the colour of its slot.
class WinHistoryItem : public Component {
 public:
  Ref<Panel> background;
  Ref<CanvasGroup> group;
  Ref<Text> multiplierText;

  void Setup(Color color, Color textColor, float multiplier);
};

// The latest chips beside the board, the newest on top.
class WinHistory : public TarvoBehaviour {
 public:
  Ref<WinHistoryItem> winHistoryItem;
  Ref<Node> well, winHistoryContainer;

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnChipCollected(const struct SlotCollectedChipEvent& collected);

  ObjectPool<WinHistoryItem> _pool;
};

WinHistory& AddWinHistory(Node& screen);

}  // namespace gems
