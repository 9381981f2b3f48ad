#pragma once

#include <optional>

#include "platform/controls/RecyclingList.h"

namespace gems {

// A ranking in which the player's own row never gets lost: while it is out of sight, a copy of it is pinned
// to the edge behind which it lies.
//
//   ranks.userDataIndex = rank - 1;
//   ranks.Setup(entryCount);
class PinnedRowListView : public RecyclingList {
 public:
  // Over the list, and switched off at first; both may be missing.
  Ref<Node> pinnedTopRow, pinnedBottomRow;
  // A player who isn't listed stands before the first row.
  int userDataIndex = -1;
  // So far from the edge of the window the own row counts as gone. As a rule that is the height of a row, so
  // that the copy takes over where the row begins to leave. The bottom's is like the top's unless it is set.
  std::optional<float> topOffset, bottomOffset;

  void OnLateUpdate() override;

 private:
  enum class Pin { None, Top, Bottom };
  Pin FindPin() const;

  Pin _pin = Pin::None;
};

}  // namespace gems
