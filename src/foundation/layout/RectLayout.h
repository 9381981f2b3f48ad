#pragma once

#include "platform/objects/Node.h"

namespace gems {

// Remembers how a rectangle lies in its parent, to put it or another one there later. An empty one changes
// nothing.
class RectLayout {
 public:
  RectLayout() = default;
  explicit RectLayout(const Node& rect)
      : _captured(true),
        _anchorMin(rect.anchorMin()),
        _anchorMax(rect.anchorMax()),
        _pivot(rect.pivot()),
        _anchoredPosition(rect.anchoredPosition()),
        _sizeDelta(rect.sizeDelta()) {}

  static RectLayout Capture(const Ref<Node>& rect) { return rect ? RectLayout(*rect) : RectLayout(); }

  void ApplyTo(const Ref<Node>& rect) const {
    if (!_captured || !rect) return;
    rect->SetAnchors(_anchorMin, _anchorMax);
    rect->SetPivot(_pivot);
    rect->SetAnchoredPosition(_anchoredPosition);
    rect->SetSizeDelta(_sizeDelta);
  }

 private:
  bool _captured = false;
  Vec2 _anchorMin, _anchorMax, _pivot, _anchoredPosition, _sizeDelta;
};

}  // namespace gems
