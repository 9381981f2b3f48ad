/*
 * Sizes and places nodes by the layout components on them. A pass collects these components from
 * the parents down, then settles all widths before the heights. Rows and columns first work out
 * the sizes of their members and then their positions; grids give each member the same cell. Sizes
 * that are asked for travel the other way: a layout questions its members, which may question
 * layouts of their own.
 */
#include "platform/canvas/Layout.h"

#include <algorithm>
#include <numeric>
#include <optional>

#include "platform/canvas/Graphic.h"
#include "platform/canvas/Roles.h"

namespace gems {
namespace {

using Axis = Layout::Axis;

float Along(Vec2 v, Axis axis) { return axis == Layout::kX ? v.x : v.y; }
float Padding(const Borders& padding, Axis axis) {
  return axis == Layout::kX ? padding.left + padding.right : padding.bottom + padding.top;
}

const Wish* WishOf(const Node& node) { return FindRole<LayoutElement>(node, Role::LayoutElement); }

std::vector<Node*> Members(const Node& node, bool reversed) {
  std::vector<Node*> members;
  for (Node* child : node.children()) {
    if (!child->active()) continue;
    const Wish* wish = WishOf(*child);
    // Members that are ignored are neither counted, sized nor moved by the layout, so they stay
    // where they were put.
    if (!wish || !wish->ignored) members.push_back(child);
  }
  if (reversed) std::ranges::reverse(members);
  return members;
}

// What the node's own wish, its layout, or its text or picture ask for.
std::optional<float> Preferred(const Node& node, Axis axis) {
  // A positive wish on the node outranks its content. Otherwise the largest answer of its layouts
  // and graphics counts, and no value at all means that nothing had a wish.
  if (const Wish* wish = WishOf(node); wish && Along(wish->preferred, axis) > 0)
    return Along(wish->preferred, axis);
  std::optional<float> preferred;
  for (const Component* component : node.components()) {
    if (!component->enabled()) continue;
    const Role role = RoleOf(*component);
    if (role == Role::Layout) {
      const float size = static_cast<const Layout*>(component)->PreferredSize(axis);
      preferred = std::max(preferred.value_or(0), size);
    } else if (role == Role::Graphic) {
      const Vec2 size = static_cast<const Graphic*>(component)->PreferredSize();
      // A graphic without a preferred size must not turn "no wish" into a wish for zero.
      if (size != Vec2{}) preferred = std::max(preferred.value_or(0), Along(size, axis));
    }
  }
  return preferred;
}

bool FitsContent(const Node& node, Axis axis) {
  const auto* content = FindRole<ContentSize>(node, Role::ContentSize);
  // Each axis rules out only the value meant for the other one, so a setting that is neither Width
  // nor Height fits both.
  return content && content->fits != (axis == Layout::kX ? Fits::Height : Fits::Width);
}

// The size of a node that its parent leaves alone; its own content may still have to set it.
float OwnSize(const Node& node, Axis axis) {
  const float size = Along(node.Size(), axis);
  return FitsContent(node, axis) ? Preferred(node, axis).value_or(size) : size;
}

void SetSize(Node& node, Axis axis, float size) {
  const Vec2 now = node.Size();
  if (Along(now, axis) == size) return;
  node.SetSize(axis == Layout::kX ? Vec2{size, now.y} : Vec2{now.x, size});
}

// `start` is counted from the parent's left or upper side.
void SetStart(Node& child, Axis axis, float start) {
  const Rect parent = child.parent()->LocalRect();
  // The pivot offset depends on the child's size, so the size has to be set before the position.
  const Vec2 pivot = child.pivot() * child.Size();
  Vec2 at = child.LocalPosition();
  if (axis == Layout::kX) {
    at.x = parent.min.x + start + pivot.x;
  } else {
    // Here y grows upwards while `start` counts downwards. With the parent's top at 50, a start of
    // 10 and a child 20 high with its pivot in the middle, y becomes 50 - 10 - 10 = 30, and the
    // child's top lies at 40.
    at.y = parent.max.y - start - (child.Height() - pivot.y);
  }
  child.SetLocalPosition(at);
}

void Collect(Node& node, std::vector<Component*>& layouts) {
  // The content size comes before the layout of the same node, so that the layout arranges its
  // members in the final size. Parents come before children for the same reason.
  if (auto* content = FindRole<ContentSize>(node, Role::ContentSize)) layouts.push_back(content);
  if (auto* layout = FindRole<Layout>(node, Role::Layout)) layouts.push_back(layout);
  for (Node* child : node.children()) {
    if (child->active()) Collect(*child, layouts);
  }
}

}  // namespace

void RunLayouts() { RefreshLayout(Scene::Get().root()); }

void RefreshLayout(Node& node) {
  std::vector<Component*> layouts;
  Collect(node, layouts);
  // Heights can depend on widths: a grid without fixed columns or rows counts its columns from the
  // width, and its rows follow from that.
  for (const Axis axis : {Layout::kX, Layout::kY}) {
    for (Component* component : layouts) {
      if (RoleOf(*component) == Role::Layout) {
        static_cast<Layout*>(component)->Arrange(axis);
      } else {
        SetSize(component->node(), axis, OwnSize(component->node(), axis));
      }
    }
  }
}

// ---------------------------------------------------------------- rows and columns

// What a child asks for when its parent decides about its size. One without any wish keeps its size, or,
// where it will be stretched anyway, asks for nothing: else it could only ever grow.
FlowLayout::Need FlowLayout::NeedOf(const Node& child, Axis axis) const {
  const Wish* wish = WishOf(child);
  const float least = wish ? Along(wish->min, axis) : 0;
  const float flexible = wish ? Along(wish->flexible, axis) : 0;
  // The minimum also lifts the preferred size, so shrinking from preferred to least never has a
  // negative amount to give.
  if (const auto preferred = Preferred(child, axis)) return {least, std::max(least, *preferred), flexible};
  if (flexible > 0 || SizesOn(axis) == Sizes::Fill) return {least, least, flexible};
  const float own = Along(child.Size(), axis);
  return {own, own, 0};
}

float FlowLayout::PreferredSize(Axis axis) const {
  const auto members = Members(node(), false);
  if (members.empty()) return Padding(padding, axis);
  const float count = static_cast<float>(members.size());
  float sum = 0, largest = 0;
  for (const Node* child : members) {
    const float size = KeepsSizes(axis) ? OwnSize(*child, axis) : NeedOf(*child, axis).preferred;
    sum += size;
    largest = std::max(largest, size);
  }
  if (axis != _along) return Padding(padding, axis) + largest;
  // Children of 30 and 50 need 2 * 50 = 100 here, not 80, plus the spacing between them.
  if (SizesOn(axis) == Sizes::Fill) sum = largest * count;  // equal shares have to be enough for each
  return Padding(padding, axis) + sum + spacing * (count - 1);
}

void FlowLayout::Arrange(Axis axis) {
  const auto members = Members(node(), reversed);
  if (members.empty()) return;
  const float room = Along(node().Size(), axis) - Padding(padding, axis);
  const std::vector<float> sizes = axis == _along ? SizesAlong(members, room) : SizesAcross(members, room);
  for (size_t i = 0; i < members.size(); ++i) SetSize(*members[i], axis, sizes[i]);

  const float before = axis == kX ? padding.left : padding.top;
  // An `align.y` of 1 means the top, where nothing of the free room comes before the members.
  const float share = axis == kX ? align.x : 1 - align.y;  // of the free room, that comes before
  if (axis != _along) {
    for (size_t i = 0; i < members.size(); ++i)
      SetStart(*members[i], axis, before + (room - sizes[i]) * share);
    return;
  }
  const float gaps = static_cast<float>(members.size() - 1);
  const float sum = std::accumulate(sizes.begin(), sizes.end(), 0.0f);
  float gap = spacing;
  // Three members of 20 in a room of 100 leave 40 for two gaps, so each gap becomes 20 unless the
  // spacing is larger. A single member has no gap and is placed by `align` alone.
  if (SizesOn(axis) == Sizes::Spread && gaps > 0) gap = std::max(gap, (room - sum) / gaps);
  // When the members need more than the room, the rest is negative, and with a share of one half
  // they stick out equally on both sides.
  float start = before + (room - sum - gap * gaps) * share;
  for (size_t i = 0; i < members.size(); ++i) {
    SetStart(*members[i], axis, start);
    start += sizes[i] + gap;
  }
}

std::vector<float> FlowLayout::SizesAcross(std::span<Node* const> members, float room) const {
  const Axis axis = _along == kX ? kY : kX;
  std::vector<float> sizes;
  for (const Node* child : members) {
    if (KeepsSizes(axis)) {
      sizes.push_back(OwnSize(*child, axis));
      continue;
    }
    const Need need = NeedOf(*child, axis);
    const bool fills = SizesOn(axis) == Sizes::Fill || need.flexible > 0;
    // The minimum wins over the room: with 20 to give and a least size of 30, the child gets 30
    // and sticks out.
    sizes.push_back(fills ? room : std::max(need.least, std::min(room, need.preferred)));
  }
  return sizes;
}

std::vector<float> FlowLayout::SizesAlong(std::span<Node* const> members, float room) const {
  const bool fills = SizesOn(_along) == Sizes::Fill;
  std::vector<float> sizes;
  std::vector<Need> needs;
  float left = room - spacing * static_cast<float>(members.size() - 1), shares = 0, canGive = 0;
  for (const Node* child : members) {
    // This depends on the axis and not on the child, so `needs` ends up either empty or in step
    // with `sizes`. When it is empty, the second loop changes nothing.
    if (KeepsSizes(_along)) {
      sizes.push_back(OwnSize(*child, _along));
      continue;
    }
    Need need = NeedOf(*child, _along);
    // Starting from zero, everything is shared out by flexibility, and a child that names none
    // counts as 1. That gives equal parts unless a minimum or another flexibility intervenes.
    if (fills) need = {need.least, 0, need.flexible > 0 ? need.flexible : 1};
    needs.push_back(need);
    sizes.push_back(need.preferred);
    left -= need.preferred;
    shares += need.flexible;
    canGive += need.preferred - need.least;
  }
  for (size_t i = 0; i < needs.size(); ++i) {
    // Two members of 40 in a room of 140 without spacing leave 60; flexibilities of 1 and 2 turn
    // them into 60 and 80.
    if (left > 0 && shares > 0)
      sizes[i] = std::max(needs[i].least, sizes[i] + left * needs[i].flexible / shares);
    // Each gives in proportion to what it has above its minimum. For preferred sizes of 100 and
    // 60, least sizes of 50 and 60 and a room of 130, 30 of the 50 on offer are needed, so the
    // first drops to 70. The limit of 1 stops each at its minimum.
    if (left < 0 && canGive > 0) sizes[i] -= (sizes[i] - needs[i].least) * std::min(-left / canGive, 1.0f);
  }
  return sizes;
}

// ---------------------------------------------------------------- grids

GridLayout::Shape GridLayout::ShapeFor(int count) const {
  // Rounds up, so 7 members in 3 columns take 3 rows. Fixed columns go before fixed rows, and
  // without members both counts are 0.
  if (columns > 0) return {std::min(columns, count), (count + columns - 1) / columns};
  if (rows > 0) return {(count + rows - 1) / rows, std::min(rows, count)};
  // The last column needs no gap after it, so one spacing is added to the room: cells of 100 with
  // gaps of 10 fit (320 + 10) / 110 = 3 times into 320. The small extra keeps a rounding error
  // from losing a column.
  const float room = node().Width() - Padding(padding, kX) + spacing.x;
  const int fitting = std::max(1, static_cast<int>(room / (cellSize.x + spacing.x) + 0.001f));
  return {std::min(fitting, count), (count + fitting - 1) / fitting};
}

float GridLayout::PreferredSize(Axis axis) const {
  const int count = static_cast<int>(Members(node(), false).size());
  // The number of columns is taken from the width here, so the grid can't derive a width from it
  // and answers with the one it has.
  if (axis == kX && columns <= 0 && rows <= 0) return node().Width();
  return Padding(padding, axis) + LengthOf(ShapeFor(count), axis);
}

float GridLayout::LengthOf(Shape shape, Axis axis) const {
  const float cells = static_cast<float>(axis == kX ? shape.columns : shape.rows);
  // Without the check, an empty grid would come out one spacing short of nothing.
  return cells > 0 ? cells * Along(cellSize, axis) + (cells - 1) * Along(spacing, axis) : 0;
}

void GridLayout::Arrange(Axis axis) {
  const auto members = Members(node(), reversed);
  const Shape shape = ShapeFor(static_cast<int>(members.size()));
  const float free = Along(node().Size(), axis) - Padding(padding, axis) - LengthOf(shape, axis);
  const float start = axis == kX ? padding.left + free * align.x : padding.top + free * (1 - align.y);
  const float step = Along(cellSize + spacing, axis);
  for (int i = 0; i < std::ssize(members); ++i) {
    // With 3 columns, member 5 sits in column 2 of row 1; filled downwards with 3 rows, it sits in
    // column 1, row 2. The divisors are at least 1, as this loop runs only when there are members.
    const int column = downFirst ? i / shape.rows : i % shape.columns;
    const int row = downFirst ? i % shape.rows : i / shape.columns;
    Node& child = *members[i];
    SetSize(child, axis, Along(cellSize, axis));
    SetStart(child, axis, start + step * static_cast<float>(axis == kX ? column : row));
  }
}

}  // namespace gems
