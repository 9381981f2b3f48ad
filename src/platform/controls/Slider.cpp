/*
 * Turns a touch into a share of the bar, the share into a value, and the value into anchors for
 * handle and fill. Values are clamped and shown in SetQuietly; Set adds the notice. A press has to
 * fix the grip before the value follows, since later drags use it too.
 */
#include "platform/controls/Slider.h"

#include <utility>

namespace gems {
namespace {

bool IsVertical(SliderDirection direction) {
  return direction == SliderDirection::BottomToTop || direction == SliderDirection::TopToBottom;
}
bool IsReversed(SliderDirection direction) {
  return direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
}

// The anchors along the bar; those across it stay.
void Span(Node& node, SliderDirection direction, float from, float to) {
  // Mirrors the span: 0 to 0.3 becomes 0.7 to 1.
  if (IsReversed(direction)) from = 1 - std::exchange(to, 1 - from);
  const Vec2 min = node.anchorMin(), max = node.anchorMax();
  if (IsVertical(direction)) {
    node.SetAnchors({min.x, from}, {max.x, to});
  } else {
    node.SetAnchors({from, min.y}, {to, max.y});
  }
}

}  // namespace

void Slider::SetRange(float min, float max) {
  _min = min;
  _max = std::max(min, max);
  SetQuietly(_value);
}

void Slider::Set(float value) {
  const float before = _value;
  SetQuietly(value);
  // Compared after rounding and clamping, so a drag within one step stays silent.
  if (_value != before) onChanged(_value);
}

void Slider::SetQuietly(float value) {
  // The limits come last and win over whole steps: with a maximum of 2.5, 2.6 becomes 3 and then
  // 2.5.
  _value = std::clamp(wholeSteps ? std::nearbyint(value) : value, _min, _max);
  ShowValue();
}

float Slider::Share() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

float Slider::ShareAt(const Touch& touch) const {
  const Node& bar = handle ? *handle->parent() : fill ? *fill->parent() : node();
  const Rect rect = bar.LocalRect();
  const Vec2 along = (bar.ToCanvas().Inverse() * touch.position - rect.min) / rect.size();
  const float share = IsVertical(direction) ? along.y : along.x;
  return IsReversed(direction) ? 1 - share : share;
}

void Slider::Follow(const Touch& touch) { Set(Lerp(_min, _max, Clamp01(ShareAt(touch) - _grip))); }

void Slider::OnTouchDown(const Touch& touch) {
  Control::OnTouchDown(touch);
  const bool onHandle = handle && handle->LocalRect().Contains(handle->ToCanvas().Inverse() * touch.position);
  // Keeps the handle from jumping: taken at 0.55 while it stands at 0.5, the grip is 0.05 and the
  // value stays.
  _grip = onHandle ? ShareAt(touch) - Share() : 0;
  if (Reacts()) Follow(touch);
}

void Slider::OnDrag(const Touch& touch) {
  if (Reacts()) Follow(touch);
}

DragWish Slider::WishFor(const Touch& /*touch*/) const {
  return IsUsable() ? DragWish::AtOnce : DragWish::No;
}

void Slider::OnEnable() {
  Control::OnEnable();
  ShowValue();
}

void Slider::ShowValue() {
  const float share = Share();
  if (handle) Span(*handle, direction, share, share);
  if (fill) Span(*fill, direction, 0, share);
}

}  // namespace gems
