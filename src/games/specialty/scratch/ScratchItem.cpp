/*
 * Shows one amount on a card and animates how it fares. Match, loss and win act on the body, the
 * light over it and a dark shade, and OnDisable sets these three back, so a cell that is shown
 * again starts plain.
 */
#include "games/specialty/scratch/ScratchItem.h"

#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {

void ScratchItem::Configure(int64_t amount) { label->SetText(FormatNumber(amount, "#,0", kAmountStyle)); }

void ScratchItem::AnimateMatch() {
  // Brings a running punch to its end first, or a second match would start from a scale in between
  // and the cell would stay off its size.
  CompleteTweens(animatable);
  Tween::PunchScale(animatable, 0.08f, 0.4s, {.vibrato = 2, .elasticity = 0.5f});
  Tween::Fade(light, 0, 0.6s, Ease::InQuad).From(1);
}

void ScratchItem::AnimateLose() {
  Tween::Fade(canvasGroup, 0.5f, 0.3s);
  Tween::Scale(animatable, 0.9f, 0.3s);
}

Task<> ScratchItem::AnimateWin(int loopCount, Seconds duration) {
  Tween::Fade(light, 1, 0.2s);
  // A loop is a way out and a way back, so the time is shared by twice as many: 3 loops in 1.2 s
  // make 6 ways of 0.2 s. loopCount must be above 0.
  const Seconds oneWay = duration / (2.0f * static_cast<float>(loopCount));
  co_await Tween::Scale(animatable, 1.05f, oneWay, Ease::OutBack)
      .Loops(2 * loopCount, Loop::BackAndForth)
      .Await(DestroyToken());
}

void ScratchItem::OnDisable() {
  // The tweens are ended before the values are set, as they would write over them otherwise.
  KillTweens(canvasGroup);
  KillTweens(animatable);
  KillTweens(light);
  canvasGroup->alpha = 0;
  light->color.a = 0;
  animatable->SetScale(1);
}

// --- How it looks

void BuildScratchItem(Node& node) {
  constexpr float kRadius = 30;
  auto& item = node.Add<ScratchItem>();
  Node& body = node.AddChild("Body", Stretch{});
  // The body is scaled, not the cell's own node, which the grid of the card lays out.
  item.animatable = body;
  body.Add<Panel>(kRadius, Panel::Layers{{.fill = {Color::Hex(0x5A1D0C), Color::Hex(0xB5480F)}},
                                         {.kind = Panel::Glow,
                                          .fill = Warm::Deep.WithAlpha(0.5f),
                                          .inset = {.bottom = 40},
                                          .additive = true},
                                         Bodies::Rim(Warm::Light, 0.3f, 0.85f)});
  item.light = body.AddChild("Light", Stretch{})
                   .Add<Panel>(kRadius, Panel::Layers{{.fill = Warm::Deep.WithAlpha(0.4f), .additive = true},
                                                      Bodies::Rim(Warm::Core, 1, 1, 6)});
  item.light->color.a = 0;

  // Drawn for a card of nine.
  Node& content = body.AddChild("Content", Place::Center({}, {221, 179}));
  content.Add<FitsRoom>().largest = 1.5f;
  Gem(content, Place::Top({0, -14}, {88, 88}));
  item.label = Label(content, Place::Bottom({0, 10}, {198, 66}), "",
                     Lettering{.size = 60, .tone = Tone::Value, .shadow = 4});

  // Added last, so that it darkens the gem and the amount along with the body.
  Node& shade = body.AddChild("Shade", Stretch{});
  shade.Add<Panel>(kRadius).color = MoodOf(node).abyss;
  item.canvasGroup = shade.Add<CanvasGroup>();
  item.canvasGroup->alpha = 0;
}

}  // namespace gems
