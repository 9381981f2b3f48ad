/*
 * Shows a speech bubble beside a target for a while and then puts its node back where it came
 * from. Setup moves the node under the target, sizes the box, picks a side where it fits on the
 * canvas and waits for the time to pass or, if asked, for a touch. The size has to be set before
 * the side is chosen, because the offsets and the check both read it. BuildTooltip makes the node
 * tree and fills the references that Setup relies on.
 */
#include "ui/tooltips/Tooltip.h"

#include <algorithm>

#include "platform/canvas/Canvas.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/tasks/Waits.h"
#include "ui/animations/Animations.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Notes.h"

namespace gems {
namespace {

constexpr int kPlacements = 8;

struct Side {
  Vec2 direction;  // of the bubble, from its target
  float arrowAngle;
};
// In the order of Tooltip::Placement, whose value is the index. The angle turns an arrow that
// points up towards the target: a bubble above it needs 180, so that the arrow points down.
constexpr Side kSides[kPlacements] = {{{0, 1}, 180},   {{-1, 1}, -135}, {{1, 1}, 135},  {{0, -1}, 0},
                                      {{-1, -1}, -40}, {{1, -1}, 40},   {{-1, 0}, -90}, {{1, 0}, 90}};
const Side& SideOf(Tooltip::Placement placement) { return kSides[static_cast<size_t>(placement)]; }

}  // namespace

Task<> Tooltip::Setup(Args args) {
  // Ends the wait of an earlier Setup, which would otherwise hide the bubble that is now shown
  // anew.
  _run.Cancel();
  _run = CancellationSource::Linked(DestroyToken());
  const CancellationToken token = _run.token();

  // Kept from the first time only, since later the parent may be a target.
  if (!_home) _home = node().parent();
  messageText->SetText(args.Message);
  StandAbove(*args.Target);
  boxRect->SetSize(args.Size);
  SetBox(args);
  Show();
  _isOver = false;
  // Setup may run many times, so the old handler goes before a new one is added.
  TouchInput::Get().onDown.RemoveAll(*this);
  if (args.EndsWithTouch) TouchInput::Get().onDown.Add(*this, &Tooltip::OnTouched);
  const double end = Clock::Get().ExactTime() + ExactSeconds(args.ShowTime);
  co_await Until([this, end] { return _isOver || Clock::Get().ExactTime() >= end; }, token);
  co_await Hide();
  // A newer Setup may have begun during Hide. Then the node already stands at its new target, and
  // this run must not take it home.
  token.ThrowIfCancelled();
  node().SetParent(*_home);
}

// The target's later siblings would cover a mere child.
void Tooltip::StandAbove(Node& target) {
  node().SetParent(target);
  node().SetLocalPosition(target.LocalRect().center());
  const Canvas* below = target.GetInParents<Canvas>();
  auto& canvas = *Get<Canvas>();
  canvas.SetLayer(below ? below->layer() : kCanvasLayers[0]);
  // One above the canvas that holds the target.
  canvas.order = below ? below->order + 1 : 1;
  light->SetSize(target.Size() * 2.2f);
}

void Tooltip::SetBox(const Args& args) {
  const Placement placement = FindValidPlacement(args);
  boxRect->SetLocalPosition(GetOffsetForPlacement(placement, args));

  const auto& [direction, arrowAngle] = SideOf(placement);
  const float scale = std::min(1.0f, boxRect->Height() / 110);  // a low bubble can't hide a broad root
  const float inset = arrow->Height() * 0.1f * scale;
  arrow->SetScale(scale);
  // Against the direction of the bubble, so at the edge that faces the target, and a little
  // inside. With a box 130 high above its target and an arrow of 46, y is 4.6 - 65 = -60.4.
  arrow->SetAnchoredPosition(direction * (Vec2{inset, inset} - boxRect->Size() / 2));
  arrow->SetRotation(arrowAngle);
}

// The first that fits, from the wanted one on.
Tooltip::Placement Tooltip::FindValidPlacement(const Args& args) const {
  // Wraps around: from 6 on it tries 6, 7, 0 and so on up to 5. If none fits, the wanted one is
  // taken after all.
  for (int i = 0; i < kPlacements; ++i) {
    const auto placement = static_cast<Placement>((static_cast<int>(args.Placement) + i) % kPlacements);
    if (IsPlacementValid(placement, args)) return placement;
  }
  return args.Placement;
}

bool Tooltip::IsPlacementValid(Placement placement, const Args& args) const {
  const Vec2 center = node().ToCanvas() * Vec2{} + GetOffsetForPlacement(placement, args);
  const Rect box = Rect::FromCenter(center, boxRect->Size());
  // Centred on the origin, as the canvas coordinates above are measured from its middle.
  const Rect canvas = Rect::FromCenter({}, Scene::Get().root().Size());
  return box.min.x >= canvas.min.x && box.max.x < canvas.max.x && box.min.y >= canvas.min.y &&
         box.max.y < canvas.max.y;
}

Vec2 Tooltip::GetOffsetForPlacement(Placement placement, const Args& args) const {
  // From middle to middle. A target of 200 x 100, a box of 420 x 130 and an offset of 10 give 320
  // and 125; the direction then picks the signs and drops an axis that is 0.
  const Vec2 distance = (args.Target->Size() + boxRect->Size()) / 2 + Vec2{args.Offset, args.Offset};
  return SideOf(placement).direction * distance;
}

// --- The template

void BuildTooltip(Node& node) {
  auto& tooltip = node.Add<Tooltip>();
  node.Add<Canvas>().touchable = false;
  auto& group = node.Add<CanvasGroup>();
  group.ignoreParentGroups = true;  // to be read beside a dimmed button, too

  Panel& light = Glow(node, {}, Color::White());
  Dress(light.node(), [&light](const Mood& mood) { light.color = mood.light.WithAlpha(0.5f); });
  tooltip.light = light.node();
  const SpeechParts speech = Speech(node, Place::Center({}, {420, 130}));
  tooltip.boxRect = speech.box;
  tooltip.messageText = speech.text;
  tooltip.arrow = speech.tail;
  // SetBox measures the arrow's position from the middle of the box, so it can't stay anchored to
  // the lower edge.
  speech.tail.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});

  auto& appear = node.Add<FadeAnimation>();
  appear.canvasGroup = group;
  appear.duration = 0.15s;
  auto& grow = node.Add<ScaleAnimation>();
  grow.from = {0.9f, 0.9f};
  grow.to = {1, 1};
  grow.duration = 0.15s;
  grow.ease = Ease::OutCubic;
  // Joined to the fade, so both run together within the same 0.15 seconds.
  appear.flowItems = {{AnimationFlowItem::Join, grow}};
  tooltip.inAnimation = appear;

  auto& fade = node.Add<FadeAnimation>();
  fade.canvasGroup = group;
  fade.duration = 0.15s;
  fade.fromOpacity = {};
  fade.toOpacity = 0;
  tooltip.outAnimation = fade;
}

}  // namespace gems
