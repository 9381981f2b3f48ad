/*
 * Moves the scene along with a growing tower and shows what the tower is worth. Follow sinks each
 * layer by the height times its own factor; ShowWhole brings the layers back and shrinks the tower
 * until it fits, which the next Follow undoes. The multipliers are two fixed labels: their texts
 * move one entry along the list, and tweens make this look as if the labels themselves had moved.
 */
#include "games/board/glendor/GlendorView.h"

#include "foundation/layout/RectTransformUtils.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kFollowDelay = 0.1s, kFollow = 0.2s;
constexpr float kShake = 15;
constexpr int kMostClouds = 30;
constexpr float kFloorHeight = 180;
constexpr Seconds kExchange = 0.3s;

}  // namespace

// ---------------------------------------------------------------- the view

void GlendorView::OnCreate() { _clouds = ObjectPool<Image>(cloudTemplate, *cloudContainer, 0, kMostClouds); }

// The height is a total and not a step, so calls do not add up: at 360 a layer with a factor of
// 0.5 goes to -180.
Task<> GlendorView::Follow(float height) {
  for (const Layer& layer : layers) {
    Tween::MoveY(layer.root, -height * layer.parallaxFactor, kFollow, Ease::OutSine).Delay(kFollowDelay);
  }
  // Needed only after ShowWhole. It shares delay and duration with the layers, so the one wait
  // below covers both.
  if (tower->scale().x < 1) Tween::Scale(tower, 1, kFollow, Ease::OutSine).Delay(kFollowDelay);
  co_await Delay(kFollowDelay + kFollow, DestroyToken());
}

Task<> GlendorView::ShowWhole(float height) {
  constexpr float kLowest = -330;  // where its first floor is seen then
  constexpr Seconds kTime = 0.6s;
  // In a node 2000 high with the tower anchored at 0.5 this is 1000 + 330 = 1330, so a tower of
  // 2660 is scaled to 0.5. Lower towers than the room keep a scale of 1.
  const float room = node().Height() * (1 - tower->anchorMin().y) - kLowest;
  for (const Layer& layer : layers)
    Tween::MoveY(layer.root, layer.root == tower ? kLowest : 0, kTime, Ease::InOutCubic);
  Tween::Scale(tower, std::min(1.0f, room / height), kTime, Ease::InOutCubic);
  co_await Delay(kTime, DestroyToken());
}

// All of it together; only the scene moves, not its layers, which may be on their way.
void GlendorView::Shake() {
  // An earlier shake is finished first, as two would write the same position in turn.
  CompleteTweens(*this);
  const Ref<Node> scene = node();
  Tween::ShakeOffset(*this, 0.3s, {.strength = kShake},
                     [scene](Vec2 offset) { scene->SetAnchoredPosition(offset); });
}

void GlendorView::SpawnClouds() {
  const int count = Random::Default().Whole(1, 5);
  for (int i = 0; i < count; ++i) {
    Image* cloud = _clouds.GetObject();
    // The pool is made with a limit of 30; when it gives nothing, the rest of the clouds are left
    // out.
    if (!cloud) return;
    const bool isLarge = Random::Default().Whole(0, 2) == 0;
    cloud->sprite = Sprite::Load(isLarge ? "art/paths/cloud-1" : "art/paths/cloud-2");
    cloud->node().SetSize(cloud->sprite.size());
    cloud->color.a = Random::Default().Between(0.16f, 0.34f);
    // Above the edge of the screen, so that they sink into it with the next floors.
    const float above =
        -cloudContainer->anchoredPosition().y + 900 + Random::Default().Between(0, kFloorHeight);
    // With the container at -360, the height lies between 360 + 900 = 1260 and 1440.
    cloud->node().SetAnchoredPosition({Random::Default().Between(-560, 560), above});
  }
}

// ---------------------------------------------------------------- the multipliers

void GlendorMultipliers::LoadMultipliers(std::vector<float> multipliers) {
  _multipliers = std::move(multipliers);
  // Nothing is reached yet: the current label is hidden and the next one shows the first entry.
  _index = -1;
  Light();
  for (const auto& label : {current, next}) {
    // An exchange that is still running would otherwise go on moving the labels of the new tower.
    CompleteTweens(label);
    label->SetScale(1);
  }
  Show();
}

// The next one moves down to the floor that has just landed, and another one fades in above it.
void GlendorMultipliers::NextMultiplier() {
  ++_index;
  // The texts change at once. The current label then starts from 180, where the next one rests,
  // and so seems to be that label coming down.
  Show();
  CompleteTweens(current);
  CompleteTweens(next);
  Tween::MoveY(current, 0, kExchange, Ease::OutCubic).From(kFloorHeight);
  Tween::Scale(current, 1, kExchange, Ease::OutBack).From(0.53f);
  Tween::MoveY(next, kFloorHeight, kExchange, Ease::OutCubic).From(kFloorHeight + 60);
  Tween::Fade(nextText, 1, kExchange).From(0);
}

void GlendorMultipliers::Dim() { Tween::Fade(held, 0.35f, 0.15s); }
void GlendorMultipliers::Light() { Tween::Fade(held, 1, 0.15s); }

void GlendorMultipliers::Show() {
  const auto show = [this](Node& label, Text& text, int index) {
    // Hides the current label before the first floor and the next one after the last.
    const bool exists = index >= 0 && index < std::ssize(_multipliers);
    label.SetActive(exists);
    if (exists) text.SetText(Format("X{0:0.##}", _multipliers[index]));
  };
  show(*current, *currentText, _index);
  show(*next, *nextText, _index + 1);
}

// The group that Dim fades sits on the current mark alone, so the next multiplier keeps its
// strength when the tower is lost.
GlendorMultipliers& AddGlendorMultipliers(Node& parent, const Place& besideTheNextFloor) {
  Node& node = parent.AddChild("Multipliers", besideTheNextFloor);
  auto& shown = node.Add<GlendorMultipliers>();
  const auto addMark = [&](float y, Vec2 room, const Lettering& type, Color line, Ref<Text>& text) -> Node& {
    Node& mark = node.AddChild("Mark", {.anchor = {1, 0.5f}, .at = {0, y}, .size = room, .pivot = {1, 0.5f}});
    AddBody(mark, "Line", Place::Left({0, 0}, {56, 6}), 3,
            [line](const Mood&) { return Panel::Layers{{.fill = line}}; });
    text = Label(mark, Place::Right({}, {room.x - 70, room.y}), "", type.Right());
    return mark;
  };
  shown.current = addMark(0, {340, 130}, Type::Win.Sized(112), Warm::Light, shown.currentText);
  shown.held = shown.current->Add<CanvasGroup>();
  shown.next =
      addMark(kFloorHeight, {260, 80}, Lettering{.size = 66, .shadow = 3}, MoodOf(node).dim, shown.nextText);
  return shown;
}

}  // namespace gems
