/*
 * Shows a long list with a few row nodes that are filled again and again. The distance scrolled
 * gives the range of visible entries, and entry i goes to slot i % size, so a row keeps its entry
 * while it stays in view. Setting up sizes the content before placing it, because the farthest
 * position depends on its height. Filling runs listeners, and these may set up the list again.
 */
#include "platform/controls/RecyclingList.h"

#include <utility>

namespace gems {

void ListRow::OnFill(RecyclingList& /*list*/, int index) { _index = index; }

std::span<Node* const> GridRow::Items() const {
  return node().children().first(static_cast<size_t>(std::min(_used, node().childCount())));
}

void GridRow::OnFill(RecyclingList& list, int index) {
  ListRow::OnFill(list, index);
  // Ten items at four a row leave 10 - 2 * 4 = 2 for row 2.
  _used = std::clamp(list.itemCount() - index * list.itemsPerRow, 0, list.itemsPerRow);
  for (int i = 0; i < node().childCount(); ++i) node().children()[i]->SetActive(i < _used);
}

// --- Setting up

void RecyclingList::Setup(int itemCount) {
  scroll->Stop();
  Resize(itemCount);
  Send(0, Align::Start);
  ShowRows(true);
}

void RecyclingList::SetupInPlace(int itemCount) {
  Resize(itemCount);
  SetPassed(std::clamp(Passed(), 0.0f, FarthestPassed()));
  scroll->MovedQuietly();
  ShowRows(true);
}

void RecyclingList::Refill() { ShowRows(true); }

void RecyclingList::Resize(int itemCount) {
  rowTemplate->SetActive(false);
  _itemCount = itemCount;
  Node& content = *scroll->content;
  const float edge = order == Order::FromTop ? 1 : 0;
  content.SetAnchors({content.anchorMin().x, edge}, {content.anchorMax().x, edge});
  content.SetPivot({content.pivot().x, edge});
  // Ten rows of 100 with a spacing of 10 take 10 * 110 - 10 = 1090, as no gap follows the last.
  // Without rows the negative spacing becomes 0.
  content.SetSizeDelta(
      {content.sizeDelta().x, std::max(static_cast<float>(rowCount()) * Stride() - spacing, 0.0f)});
}

void RecyclingList::OnEnable() {
  EndsByItself(scroll->onScrolled.AddFirst(*this, &RecyclingList::OnScrolled));
  FitWindow();
}

void RecyclingList::OnRectChanged() { FitWindow(); }

void RecyclingList::FitWindow() {
  if (_itemCount == 0) return;
  // An unchanged position means that nobody has scrolled since, so the row and its alignment are
  // worked out again for the new window.
  if (Passed() == _sentPassed) Send(_sentTo, _sentAlign);
  // The flag is cleared before the call, which raises it again if the list is still hidden.
  ShowRows(std::exchange(_filledHidden, false));
}

void RecyclingList::OnScrolled(Vec2 /*normalizedPosition*/) {
  if (_itemCount > 0) ShowRows(false);
}

// --- Where it is

float RecyclingList::Passed() const {
  const float y = scroll->content->anchoredPosition().y;
  return order == Order::FromTop ? y : -y;
}
void RecyclingList::SetPassed(float passed) {
  scroll->content->SetAnchoredY(order == Order::FromTop ? passed : -passed);
}

float RecyclingList::FarthestPassed() const {
  return std::max(scroll->content->Height() - scroll->viewport().Height(), 0.0f);
}

float RecyclingList::PassedFor(int row, Align align) const {
  // In a window of 500, row 10 with height 100 and stride 110 starts at 1100. Start passes 1100,
  // Center 1100 - 200 = 900 and End 1100 - 400 = 700, each then held within the content.
  const float free = scroll->viewport().Height() - RowHeight();
  const float before = align == Align::Start ? 0 : align == Align::Center ? free / 2 : free;
  return std::clamp(static_cast<float>(row) * Stride() - before, 0.0f, FarthestPassed());
}

void RecyclingList::JumpTo(int row, Align align) {
  scroll->Stop();
  Send(row, align);
  ShowRows(false);
}

void RecyclingList::Send(int row, Align align) {
  _sentTo = row;
  _sentAlign = align;
  _sentPassed = PassedFor(row, align);
  SetPassed(_sentPassed);
  scroll->MovedQuietly();
}

Tween RecyclingList::ScrollTo(int row, Seconds time, Align align) {
  scroll->Stop();
  const float farthest = FarthestPassed();
  const float share = farthest > 0 ? PassedFor(row, align) / farthest : 0;
  // Normalized positions count from the bottom, so a list from the top needs the rest of the way.
  return Tween::ScrollY(scroll, order == Order::FromTop ? 1 - share : share, time, Ease::InOutSine)
      .Unscaled();
}

// --- Rows

ListRow* RecyclingList::Row(int index) const {
  const bool shown = index >= _first && index < _end;
  return shown ? _rows[static_cast<size_t>(index) % _rows.size()].get() : nullptr;
}

void RecyclingList::ShowRows(bool refill) {
  const float passed = Passed(), window = scroll->viewport().Height();
  const auto row = [&](float strides) { return std::clamp(static_cast<int>(strides), 0, rowCount()); };
  // With height 100, spacing 10 and 100 passed, 110 / 110 makes row 1 the first, as only the gap
  // of row 0 is left. A window of 300 ends at 400 / 110, rounded up to 4.
  _first = row(std::floor((passed + spacing) / Stride()));
  _end = std::max(row(std::ceil((passed + window) / Stride())), _first);
  if (!onAir()) _filledHidden = true;

  if (_end - _first > std::ssize(_rows)) {
    // As many as can be seen at once, wherever it stands.
    const int needed = static_cast<int>(std::ceil(window / Stride())) + 1;
    while (std::ssize(_rows) < needed)
      _rows.emplace_back(Clone(rowTemplate, scroll->content.get())->GetOrAdd<ListRow>());
    // Another size changes i % size, so slots no longer match the entries they hold.
    refill = true;
  }

  // As many indices in a row as there are slots reach each slot once, wherever the range begins.
  const int run = ++_runs, size = static_cast<int>(_rows.size());
  for (int i = _first; i < _first + size; ++i) {
    ListRow& shown = *_rows[i % size];
    if (i < _end) {
      if (refill || shown._index != i) Fill(shown, i);
    } else if (refill) {  // else it lies outside the window, and may stay on for the next entry
      shown._index = -1;
      shown.node().SetActive(false);
    }
    if (run != _runs) return;  // filling a row has set up the list again
  }
}

void RecyclingList::Fill(ListRow& row, int index) {
  Node& node = row.node();
  const float edge = order == Order::FromTop ? 1 : 0, height = RowHeight();
  const float middle = static_cast<float>(index) * Stride() + height / 2;
  node.SetAnchors({node.anchorMin().x, edge}, {node.anchorMax().x, edge});
  node.SetSizeDelta({node.sizeDelta().x, height});
  // The anchored position is that of the pivot, not the middle: with height 100 and pivot 1, row 0
  // from the top gets -50 + 50 = 0.
  node.SetAnchoredY((order == Order::FromTop ? -middle : middle) + (node.pivot().y - 0.5f) * height);
  node.SetActive(true);
  row.OnFill(*this, index);
  onFill(index, row);
}

}  // namespace gems
