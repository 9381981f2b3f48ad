/*
 * Lays out and colours one slice. Fit() gives it its sector and amount, Paint() its resting look,
 * and Glow() the look of the winner, which a later Paint() takes back.
 */
#include "features/wheels/WheelSlice.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/StringUtils.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Mood.h"

namespace gems {

void WheelSlice::Fit(const FortuneWheelItemModel& item, int index, float angle) {
  // Negative angles go clockwise from the top. With 8 slices of 45 degrees, slice 2 begins at -90
  // and its value lies along -112.5.
  const float begin = -angle * static_cast<float>(index);
  for (const auto& part : {face, blackFilter}) {
    part->node().SetRotation(begin);
    part->fill.amount = angle / 360;
  }
  splitter->node().SetRotation(begin);
  value->SetRotation(begin - angle / 2);
  // As wide as the slice at its lower edge.
  Node& amount = rewardText->node();
  const float edge = amount.anchoredPosition().y - amount.Height() / 2;
  // An amount at 300 with a height of 90 has its lower edge at 255, so a 45 degree slice gives it
  // a width of about 211. The limit of 90 degrees keeps the tangent finite when there are only one
  // or two slices.
  amount.SetSize({2 * edge * std::tan(std::min(angle, 90.0f) / 2 * kDegToRad), amount.Height()});
  rewardText->SetText(StringUtils::ToDotNumber(item.Reward.Value));
  SetSelected(true);
}

void WheelSlice::Paint(const SlicePaint& paint, bool isWarm) {
  face->color = paint.face;
  rewardText->paint.color = isWarm ? Warm::Ink : paint.text;
  rewardText->paint.outline = isWarm ? 0 : 4;
  rewardText->paint.outlineColor = paint.outline;
  rewardIcon->SetScale(1);
}

void WheelSlice::SetActive(bool isActive) {
  for (const auto& part : {face, splitter}) part->node().SetActive(isActive);
  value->SetActive(isActive);
  // Activating leaves the shade alone, since SetSelected() decides about it.
  if (!isActive) blackFilter->node().SetActive(false);
}

void WheelSlice::Glow() {
  Tween::Tint(face, Warm::Main, 0.2s);
  rewardText->paint.color = Color::White();
  rewardText->paint.outline = 6;
  rewardText->paint.outlineColor = Warm::Ink;
  Tween::Scale(rewardIcon, 1.08f, 0.2s, Ease::OutBack);
}

}  // namespace gems
