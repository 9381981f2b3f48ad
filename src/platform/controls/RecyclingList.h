#pragma once

#include <span>
#include <vector>

#include "platform/controls/ScrollView.h"

namespace gems {

class RecyclingList;

// One row on the screen, which shows one entry after the other while the list scrolls.
class ListRow : public Component {
 public:
  int index() const { return _index; }

  // The list gives it an entry to show, or wants it filled again; the list's own listeners come after it.
  virtual void OnFill(RecyclingList& list, int index);

 private:
  friend class RecyclingList;
  int _index = -1;
};

// Several items side by side: the children of its node. The last row may use fewer of them.
class GridRow : public ListRow {
 public:
  // Those in use. The first one shows item `index() * itemsPerRow` of the list.
  std::span<Node* const> Items() const;

  void OnFill(RecyclingList& list, int index) override;

 private:
  int _used = 0;
};

// Thousands of rows from the few that fit on the screen.
//
//   auto& list = window.Add<RecyclingList>();
//   list.rowTemplate = content.Build("Row", BuildRankRow);
//   list.onFill.Add(menu, &LeaderboardMenu::FillRow);
//   list.Setup(entryCount);
//
// The height of the content and the places of the rows are the list's. It can be set up and sent to a row
// while it is hidden, and is right when it is shown.
class RecyclingList : public Component {
 public:
  enum class Order { FromTop, FromBottom };
  // Where in the window the row comes to rest.
  enum class Align { Start, Center, End };

  Ref<ScrollView> scroll = Get<ScrollView>();
  Ref<Node> rowTemplate;  // made by Build; the list hides it and shows copies
  Order order = Order::FromTop;
  float spacing = 0;
  float rowHeight = 0;  // 0 is the template's
  int itemsPerRow = 1;  // more of them for a grid of GridRows
  // Show this entry on this row.
  Delegate<int, ListRow&> onFill;

  // From the first row on. The scroll view's listeners hear nothing of it.
  void Setup(int itemCount);
  // Stays where it was scrolled to, as far as there are rows.
  void SetupInPlace(int itemCount);
  // For entries that have changed and content that was moved by hand.
  void Refill();

  void JumpTo(int row, Align align = Align::Start);
  Tween ScrollTo(int row, Seconds time, Align align = Align::Start);

  int itemCount() const { return _itemCount; }
  int rowCount() const { return (_itemCount + itemsPerRow - 1) / itemsPerRow; }
  float RowHeight() const { return rowHeight > 0 ? rowHeight : rowTemplate->Height(); }
  // From one row to the next.
  float Stride() const { return RowHeight() + spacing; }

  // The rows that can be seen, from the first one up to the one before the end.
  int firstShown() const { return _first; }
  int endShown() const { return _end; }
  // None unless it can be seen.
  ListRow* Row(int index) const;

  void OnEnable() override;
  void OnRectChanged() override;

 protected:
  virtual void OnScrolled(Vec2 normalizedPosition);

 private:
  void Resize(int itemCount);
  void FitWindow();
  void Send(int row, Align align);
  // How far the first row has been scrolled out.
  float Passed() const;
  void SetPassed(float passed);
  float FarthestPassed() const;
  float PassedFor(int row, Align align) const;
  void ShowRows(bool refill);
  void Fill(ListRow& row, int index);

  int _itemCount = 0;
  int _first = 0, _end = 0;
  std::vector<Ref<ListRow>> _rows;  // row i is shown by _rows[i % size]
  int _runs = 0;
  bool _filledHidden = false;

  // Where it was last sent, to go there again when the window turns out to have another size.
  int _sentTo = 0;
  Align _sentAlign = Align::Start;
  float _sentPassed = 0;
};

}  // namespace gems
