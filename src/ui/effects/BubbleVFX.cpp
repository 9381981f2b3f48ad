/*
 * Setup fills in the words, colours, place and scale of a bubble, and Play then runs its motion
 * from them, so Setup comes first. BuildBubbleVFX makes the label that Setup writes to.
 */
#include "ui/effects/BubbleVFX.h"

#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {

BubbleVFX& BubbleVFX::Setup(const Praise& praise) {
  constexpr std::string_view kTexts[] = {"BUBBLE_POP.NICE", "BUBBLE_POP.GREAT", "BUBBLE_POP.AMAZING"};
  Renew();
  // Phases beyond the last keep the strongest praise, and negative ones get the first.
  std::string words = Localized(kTexts[std::clamp(praise.phaseIndex, 0, 2)]);
  if (praise.won > 0)
    words += "<br><color=#FFD27A>+" + FormatNumber(praise.won, "#,0", kAmountStyle) + "</color>";
  feedbackText->SetText(words);
  feedbackText->paint.color = Corners::TopToBottom(Color::White(), praise.color);
  _at = praise.at;
  _scale = praise.scale;
  return *this;
}

void BubbleVFX::Play() {
  Renew();
  // Starts lower by kRise because the relative move below adds just that, which makes it end at
  // the given place.
  node().SetWorldPosition(_at - Vec2{0, kRise});
  node().SetScale(0);
  Sequence motion;
  motion.Append(Tween::Scale(node(), _scale, 0.15s, Ease::OutBack));
  motion.Join(Tween::MoveWorldY(node(), kRise, 0.75s, Ease::OutCubic).Relative());
  // Follows the longer rise, not the pop: it shrinks from 0.75 s to 0.95 s.
  motion.Append(Tween::Scale(node(), 0, 0.2s, Ease::InCubic));
  Run(motion);
}

void BuildBubbleVFX(Node& node) {
  node.SetSize({330, 180});
  node.SetRotation(5);
  auto& effect = node.Add<BubbleVFX>();
  effect.feedbackText =
      Label(node, Place::Center({}, node.Size()), "", Type::ScreenTitle.Sized(72).Outlined(7));
}

}  // namespace gems
