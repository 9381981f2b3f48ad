#pragma once

#include "platform/tween/Sequence.h"

// Tweens of a stretched rectangle's margins: its distances from the parent's edges, positive inwards.
namespace gems::RectTransformTweenExtensions {

Stretch GetStretchMargins(const Node& rect);

Tween DOStretchMargins(Node& rect, const Stretch& margins, Seconds duration);
TweenOf<float> DOLeft(Node& rect, float left, Seconds duration);
TweenOf<float> DORight(Node& rect, float right, Seconds duration);
TweenOf<float> DOTop(Node& rect, float top, Seconds duration);
TweenOf<float> DOBottom(Node& rect, float bottom, Seconds duration);

}  // namespace gems::RectTransformTweenExtensions
