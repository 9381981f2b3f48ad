#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/canvas/Text.h"
#include "platform/controls/RecyclingList.h"
#include "platform/sound/Audio.h"

namespace gems {

// One row of the wheel; the nearer it is to the middle, the larger and brighter.
class SnappyScrollPickerItem : public ListRow {
 public:
  Ref<Text> label;

  void SetValue(std::string_view text) { label->SetText(text); }
  void OnLateUpdate() override;
};

// An endless wheel of texts that comes to rest with one of them in its middle. That one is chosen.
//
// It sits on the list's scroll view. The list is filled from the bottom and shows all texts three times, the
// last one lowest, so that there is always something to scroll to.
class SnappyScrollPicker : public Component, public ITouchDrag {
 public:
  Ref<RecyclingList> scrollView = Get<RecyclingList>();
  Seconds snapDuration = 0.14s;
  const AudioClip* pickSound = nullptr;  // of each text that passes the middle
  // Each text that comes into the middle while it turns: StopAndSnap would choose it.
  Delegate<int> onPassing;
  // At the end of a turn, when it has changed the choice.
  Delegate<int> onSelectedIndexChanged;

  // Without a default the middle one is chosen.
  void Setup(std::vector<std::string> items, std::optional<int> defaultIndex = {});
  // For whoever is about to read the choice: nothing moves any more.
  void StopAndSnap();

  int selectedIndex() const { return _selectedIndex; }
  std::string SelectedItem() const { return _items.empty() ? "" : _items[_selectedIndex]; }

  void OnCreate() override;
  void OnEnable() override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& /*touch*/) override {}
  void OnDragEnd(const Touch& touch) override;

 private:
  int count() const { return static_cast<int>(_items.size()); }
  int LogicalIndex(int row) const;
  // Of the content, that has the row in the middle.
  float PositionOf(int row) const;
  int CenteredRow() const;

  void FillRow(int index, ListRow& row);
  void OnScrolled(Vec2 position);
  void TryRecenterLoop();
  Routine Settle();
  void Select(int index);

  std::vector<std::string> _items;
  int _selectedIndex = 0;
  int _lastPicked = -1;
  RoutineHandle _settling;
};

// With a band in its middle. Three texts can be seen.
SnappyScrollPicker& AddPicker(Node& parent, const Place& place);

}  // namespace gems
