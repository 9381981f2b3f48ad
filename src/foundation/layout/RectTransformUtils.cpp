/*
 * Converts between anchored, centred and world positions, scrolls lists to an item, divides grids,
 * and copies or picks places for rectangles. Reading and setting a centred position both go
 * through GetCenterOffset, so one undoes the other. CalculateBestDivision gives a Division that
 * FitCells can take to size the cells. The tweened PasteValuesFrom brings the same properties to
 * the same values as the immediate one, but over time.
 */
#include "foundation/layout/RectTransformUtils.h"

#include <cmath>
#include <stdexcept>

#include "platform/base/Random.h"

namespace gems::RectTransformUtils {

// --- Centres

Vec2 GetCenterOffset(const Node& rect) {
  const Vec2 half{0.5f, 0.5f};
  // The anchor point as a share of the parent; between stretched anchors the pivot decides where
  // it lies. A 100 wide rectangle with pivot and anchors at 0 in a 400 wide parent gets 0.5 * 100
  // - 0.5 * 400 = -150.
  const Vec2 anchor = rect.anchorMin() + (rect.anchorMax() - rect.anchorMin()) * rect.pivot();
  const Vec2 parent = rect.parent() ? rect.parent()->Size() : Vec2{};
  return (half - rect.pivot()) * rect.Size() + (anchor - half) * parent;
}
Vec2 GetCenteredAnchoredPosition(const Node& rect) { return rect.anchoredPosition() + GetCenterOffset(rect); }
void SetCenteredAnchoredPosition(Node& rect, Vec2 centerPos) {
  rect.SetAnchoredPosition(centerPos - GetCenterOffset(rect));
}

Vec2 GetLocalCenter(const Node& rect) { return rect.ToParent() * rect.LocalRect().center(); }

void SetWorldCenter(Node& rect, Vec2 worldCenter) {
  rect.SetWorldPosition(worldCenter - (rect.WorldCenter() - rect.WorldPosition()));
}

// --- Lists

Showing IsShowing(const ScrollView& scrollView, const Node& item, float topOffset, float bottomOffset,
                  float leftOffset, float rightOffset) {
  const auto corners = item.WorldCorners();
  const auto window = scrollView.viewport().WorldCorners();
  const Rect shown{corners[0], corners[2]};
  const Rect area = Rect{window[0], window[2]}.Inset(leftOffset, -bottomOffset, rightOffset, -topOffset);
  return {.horizontally = area.max.x > shown.min.x && shown.max.x > area.min.x,
          .vertically = area.max.y > shown.min.y && shown.max.y > area.min.y};
}

void ScrollToItem(ScrollView& scrollView, const Node& item, const ScrollOptions& options) {
  const bool sideways = options.direction == ScrollDirection::Horizontal;
  const Node& content = *scrollView.content;
  const Rect list = content.LocalRect(), shown = item.RectIn(content);
  const float length = sideways ? list.width() : list.height();
  const float window = sideways ? scrollView.viewport().Width() : scrollView.viewport().Height();
  // Distance of the item from the beginning of the list: from the left, or from the top, as y
  // grows upwards.
  const float start = sideways ? shown.min.x - list.min.x : list.max.y - shown.max.y;
  const float end = start + (sideways ? shown.width() : shown.height());

  // The length to scroll past. With a 1000 long list, a 400 long window, an item from 500 to 600
  // and an offset of 20 this is 480, a share of 0.8; reversed it is 220.
  const float passed = options.reverseArrangement ? end + options.offset - window : start - options.offset;
  // A list that fits its window has nothing to scroll; the check also avoids dividing by 0.
  const float share = length > window ? Clamp01(passed / (length - window)) : 0;

  scrollView.Stop();
  const bool atOnce = options.duration.count() <= 0;
  if (sideways && atOnce) {
    scrollView.SetNormalizedX(share);
  } else if (sideways) {
    Tween::ScrollX(scrollView, share, options.duration, Ease::InOutSine);
  } else if (atOnce) {
    // Vertically 1 is the top, so the share counted from there is turned round.
    scrollView.SetNormalizedY(1 - share);
  } else {
    Tween::ScrollY(scrollView, 1 - share, options.duration, Ease::InOutSine);
  }
}

// --- Grids

Division CalculateBestDivision(int itemCount) {
  if (itemCount < 1) throw std::invalid_argument("itemCount must be positive");
  const float root = std::sqrt(static_cast<float>(itemCount));
  // Goes down from the root, so the first divisor gives the squarest full grid: 12 starts at 3 and
  // returns 3 rows of 4. Only primes and 1 get past the loop; 5 becomes 2 rows of 3 with 1 cell
  // empty.
  for (int rows = static_cast<int>(root); rows > 1; --rows) {
    if (itemCount % rows == 0) return {rows, itemCount / rows};
  }
  const int rows = std::max(static_cast<int>(std::nearbyint(root)), 2);
  const int columns = (itemCount + rows - 1) / rows;
  return {rows, columns, rows * columns - itemCount};
}

void FitCells(GridLayout& grid, const Node& content, Division division, CellShape shape) {
  if (division.rows <= 0 || division.columns <= 0) return;
  const Vec2 count{static_cast<float>(division.columns), static_cast<float>(division.rows)};
  const Vec2 padding{grid.padding.left + grid.padding.right, grid.padding.bottom + grid.padding.top};
  // There is one gap fewer than cells: a width of 320, paddings of 10, spacing of 20 and 4 columns
  // give (320 - 20 - 60) / 4 = 60.
  Vec2 size = (content.Size() - padding - grid.spacing * (count - Vec2{1, 1})) / count;
  if (shape == CellShape::Square) size.x = size.y = std::min(size.x, size.y);
  grid.cellSize = size;
  grid.columns = division.columns;
}

// --- One rectangle like another

void PasteValuesFrom(Node& source, const Node& from) {
  source.SetAnchors(from.anchorMin(), from.anchorMax());
  source.SetPivot(from.pivot());
  source.SetSizeDelta(from.sizeDelta());
  source.SetAnchoredPosition(from.anchoredPosition());
  source.SetRotation(from.rotation());
  source.SetScale(from.scale());
}

Sequence PasteValuesFrom(Node& source, const Node& from, Seconds duration, Ease ease) {
  KillTweens(source);
  // SetAnchors writes both ends, so each setter passes on the other end's current value; the two
  // tweens can then run together.
  const auto setAnchorMin = [](Node& rect, Vec2 min) { rect.SetAnchors(min, rect.anchorMax()); };
  const auto setAnchorMax = [](Node& rect, Vec2 max) { rect.SetAnchors(rect.anchorMin(), max); };
  Sequence move;
  move.Join(Tween::To(source, &Node::anchorMin, setAnchorMin, from.anchorMin(), duration, ease))
      .Join(Tween::To(source, &Node::anchorMax, setAnchorMax, from.anchorMax(), duration, ease))
      .Join(Tween::To(source, &Node::pivot, &Node::SetPivot, from.pivot(), duration, ease))
      .Join(Tween::To(source, &Node::sizeDelta, &Node::SetSizeDelta, from.sizeDelta(), duration, ease))
      .Join(Tween::Move(source, from.anchoredPosition(), duration, ease))
      .Join(Tween::Rotate(source, from.rotation(), duration, ease))
      .Join(Tween::Scale(source, from.scale(), duration, ease));
  move.Id(source);
  return move;
}

void SetAnchorX(Node& rect, float normalizedX) {
  // Both x anchors meet in one line, so the width no longer follows the parent's; the vertical
  // anchors stay.
  rect.SetAnchors({normalizedX, rect.anchorMin().y}, {normalizedX, rect.anchorMax().y});
  rect.SetAnchoredX(0);
}

// --- Anywhere

Vec2 GenerateRandomPositionIn(const Node& rect) {
  const float middle = rect.anchoredPosition().x, half = rect.Width() / 2;
  return {Random::Default().Between(middle - half, middle + half), 0};
}

Vec2 GetRandomPositionInParent(const Node& child) {
  if (!child.parent()) return {};
  const Rect room = child.parent()->LocalRect();
  const Vec2 half = child.Size() / 2;
  // Half the child's size is kept off each side: a 100 wide child in a room from -200 to 200 gets
  // -150 to 150.
  const float x = Random::Default().Between(room.min.x + half.x, room.max.x - half.x);
  return {x, Random::Default().Between(room.min.y + half.y, room.max.y - half.y)};
}

namespace {

// Around everything below `part`, in the units of `whole`.
Rect BoundsIn(const Node& whole, const Node& part) {
  Rect bounds = part.RectIn(whole);
  for (const Node* child : part.children()) {
    // An inactive child is left out with everything below it.
    if (!child->active()) continue;
    const Rect inner = BoundsIn(whole, *child);
    bounds = {{std::min(bounds.min.x, inner.min.x), std::min(bounds.min.y, inner.min.y)},
              {std::max(bounds.max.x, inner.max.x), std::max(bounds.max.y, inner.max.y)}};
  }
  return bounds;
}

}  // namespace

Vec2 ClampWorldPositionToScreenHorizontal(Vec2 startWorldPos, const Node& rect, float factor) {
  const float half = BoundsIn(rect, rect).width() / 2 * factor / kUnitsPerWorld;
  const float edge = Screen::Get().size().x / 2 / kUnitsPerWorld;
  // With half = 2 and edge = 5, an x of 4 would reach 6 and is moved to 3. The width counts as
  // equal on both sides of the position.
  if (startWorldPos.x - half < -edge) return {half - edge, startWorldPos.y};
  if (startWorldPos.x + half > edge) return {edge - half, startWorldPos.y};
  return startWorldPos;
}

}  // namespace gems::RectTransformUtils
