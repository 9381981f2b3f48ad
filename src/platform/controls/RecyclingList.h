#pragma once

#include <span>
#include <vector>

#include "platform/controls/ScrollView.h"

namespace gems {

class RecyclingList;

// One row on screen. It shows one entry after the other while the list scrolls.
class ListRow : public Component {
 public:
  int index() const { return _index; }

  // Called whenever the row gets an entry to show, before the list's onFill.
  virtual void OnFill(RecyclingList& list, int index);

 private:
  int _index = -1;
};

// A row of several items side by side: the children of its node, of which the last row may show fewer.
class GridRow : public ListRow {
 public:
  // The items in use; the first one shows item index() * itemsPerRow of the list.
  std::span<Node* const> Items() const;

  void OnFill(RecyclingList& list, int index) override;

 private:
  int _used = 0;
};

// Thousands of rows from the few that fit on the screen.
//
// The content's height and the rows' heights are the list's to set. It can be set up and sent to a row while
// it is hidden; the first showing is then right.
class RecyclingList : public Component {
 public:
  enum class Order { FromTop, FromBottom };
  // Where in the window a row comes to rest.
  enum class Align { Start, Center, End };

  Ref<ScrollView> scroll;
  Ref<Node> rowTemplate;  // made by Build, with a ListRow; switched off, its copies are the rows
  Order order = Order::FromTop;
  float spacing = 0;
  float rowHeight = 0;  // 0 is the template's
  int itemsPerRow = 1;  // more than 1 for a grid of GridRows
  // Show entry `index` on this row.
  Delegate<int, ListRow&> onFill;

  // Shows `itemCount` items from the first one on. No scroll notice is raised.
  void Setup(int itemCount);
  // The same, but stays where it was scrolled to as far as there are rows.
  void SetupInPlace(int itemCount);
  // Fills the shown rows again, after what they show has changed or the content was moved by hand.
  void Refill();

  void JumpTo(int row, Align align = Align::Start);
  void ScrollTo(int row, Seconds duration, Align align = Align::Start);

  int itemCount() const { return _itemCount; }
  int rowCount() const { return (_itemCount + itemsPerRow - 1) / itemsPerRow; }
  float RowHeight() const;
  // From one row to the next.
  float Stride() const { return RowHeight() + spacing; }

  // The rows on screen; the same twice when there are none.
  int firstShown() const { return _first; }
  int endShown() const { return _end; }
  // None while the row is not on screen.
  ListRow* Row(int index) const;

  void OnEnable() override;
  void OnDisable() override;
  void OnRectChanged() override;
  virtual void OnScrolled(Vec2 normalizedPosition);

 private:
  int _itemCount = 0;
  int _first = 0, _end = 0;
  std::vector<Ref<ListRow>> _rows;  // row i of the list is shown by _rows[i % size]
};

}  // namespace gems
