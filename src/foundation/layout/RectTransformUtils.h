#pragma once

#include "platform/canvas/Layout.h"
#include "platform/canvas/Screen.h"
#include "platform/controls/ScrollView.h"
#include "platform/tween/Sequence.h"

namespace gems {

enum class ScrollDirection { Vertical, Horizontal };

namespace RectTransformUtils {

// What all screens and boards are designed for.
inline constexpr Vec2 ReferenceResolution = Screen::kReference;

// --- Centres

// The centre's place as seen from the parent's centre, whatever the rectangle's anchors and pivot.
Vec2 GetCenteredAnchoredPosition(const Node& rect);
void SetCenteredAnchoredPosition(Node& rect, Vec2 centerPos);
// How far the centre lies from the anchored position.
Vec2 GetCenterOffset(const Node& rect);

// In the parent's units, from its pivot.
Vec2 GetLocalCenter(const Node& rect);
inline Vec2 GetWorldCenter(const Node& rect) { return rect.WorldCenter(); }
void SetWorldCenter(Node& rect, Vec2 worldCenter);
// Where a finger would touch its pivot: canvas units around the screen's centre.
inline Vec2 GetScreenPosition(const Node& rect) { return rect.ToCanvas() * Vec2{}; }

// --- Lists

struct Showing {
  bool horizontally, vertically;
  bool operator==(const Showing&) const = default;
};
// Whether a part of the item can be seen in the window. Offsets are world units: those of the sides make the
// window narrower, those of top and bottom make it higher.
Showing IsShowing(const ScrollView& scrollView, const Node& item, float topOffset = 0, float bottomOffset = 0,
                  float leftOffset = 0, float rightOffset = 0);

struct ScrollOptions {
  float offset = 0;  // of the item from the window's edge
  Seconds duration{};
  // The item comes to rest at the far edge, not at the one where the list begins.
  bool reverseArrangement = false;
  ScrollDirection direction = ScrollDirection::Vertical;
};
void ScrollToItem(ScrollView& scrollView, const Node& item, const ScrollOptions& options);

// --- Grids

struct Division {
  int rows, columns;
  int paddingNeeded = 0;  // cells that stay empty
  bool operator==(const Division&) const = default;
};
// As square as it can be without an empty cell; as few of them as possible where there is no such division.
Division CalculateBestDivision(int itemCount);

enum class CellShape { Free, Square };
// Gives the grid so many rows and columns, and its cells the size with which they fill the content.
void FitCells(GridLayout& grid, const Node& content, Division division, CellShape shape = CellShape::Free);

// --- One rectangle like another

// Place, size, rotation and scale. Both have the same parent, or parents of the same size.
void PasteValuesFrom(Node& source, const Node& from);
// Ends what moves the rectangle, then brings it there. Whoever moves it next ends this.
Sequence PasteValuesFrom(Node& source, const Node& from, Seconds duration, Ease ease);

// Anchors it to that share of its parent's width, and puts it there.
void SetAnchorX(Node& rect, float normalizedX);

// --- Anywhere

// On a level line as wide as the rectangle.
Vec2 GenerateRandomPositionIn(const Node& rect);
// Where the child, with a pivot in its middle, fits into its parent.
Vec2 GetRandomPositionInParent(const Node& child);

// The place itself, or the nearest one beside it where the rectangle and all that it shows stay on the
// screen, drawn `factor` times as large. World units.
Vec2 ClampWorldPositionToScreenHorizontal(Vec2 startWorldPos, const Node& rect, float factor = 1);

}  // namespace RectTransformUtils
}  // namespace gems
