#include "ui/effects/BubbleVFX.h"

#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {

BubbleVFX& BubbleVFX::Setup(const Praise& praise) {
  constexpr std::string_view kTexts[] = {"BUBBLE_POP.NICE", "BUBBLE_POP.GREAT", "BUBBLE_POP.AMAZING"};
  Renew();
  feedbackText->SetText(Localized(kTexts[std::clamp(praise.phaseIndex, 0, 2)]));
  feedbackText->paint.color = Corners::TopToBottom(Color::White(), praise.color);
  _at = praise.at;
  _scale = praise.scale;
  return *this;
}

void BubbleVFX::Play() {
  Renew();
  node().SetWorldPosition(_at);
  node().SetScale(0);
  Sequence motion;
  motion.Append(Tween::Scale(node(), _scale, 0.15s, Ease::OutBack));
  motion.Join(Tween::MoveWorldY(node(), 0.8f, 0.75s, Ease::OutCubic).Relative());
  motion.Append(Tween::Scale(node(), 0, 0.2s, Ease::InCubic));
  Run(motion);
}

void BuildBubbleVFX(Node& node) {
  node.SetSize({600, 170});
  node.SetRotation(5);
  auto& effect = node.Add<BubbleVFX>();
  effect.feedbackText =
      Label(node, Place::Center({}, node.Size()), "", Type::ScreenTitle.Sized(136).Outlined(9));
}

}  // namespace gems
