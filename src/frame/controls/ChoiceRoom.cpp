#include "frame/controls/ChoiceRoom.h"

#include <algorithm>

#include "frame/controls/GameControlGroup.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

constexpr float kGap = 20;           // to the row above
constexpr float kBehindPanel = 100;  // so far may reach what begins behind the panel's edge

// Where it stands while a round runs doesn't depend on the choices.
bool IsPlaceInRound(const GameControlGroup& panel, Node& node) {
  return std::ranges::any_of(panel.movers, [&](const auto& mover) { return mover->states.back() == node; });
}

bool IsPlaceOfPanel(const GameControlGroup& panel, Node& node) {
  return node.Get<GameControlGroup>() == &panel || std::ranges::any_of(panel.movers, [&](const auto& mover) {
           return mover->targetRect == panel.node() && mover->states.front() == node;
         });
}

// What reaches the top of the screen grows instead.
void Lower(Node& node, float by) {
  const Vec2 fall{0, -by};
  node.SetOffsets(node.OffsetMin() + fall, node.OffsetMax() + (node.anchorMax().y > 0 ? Vec2{} : fall));
}

void MakeLower(Node& node, float by) { node.SetSizeDelta(node.sizeDelta() - Vec2{0, by}); }

}  // namespace

void ChoiceRoom::Show(bool isNeeded) {
  if (isNeeded == _isShown) return;
  _isShown = isNeeded;
  // After a round they may still be on their way to where they would have stood before.
  for (const auto& mover : panel->movers) CompleteTweens(mover->targetRect);
  const float room = node().Height() + kGap, by = isNeeded ? -room : room;
  if (!isNeeded) FindWhatFollows();
  for (const auto& part : _lowered) {
    if (part) Lower(*part, by);
  }
  for (const auto& place : _placesOfPanel) MakeLower(*place, by);
}

void ChoiceRoom::FindWhatFollows() {
  const auto standsAbove = [](const Node& part, float height) {
    return part.anchorMin().y == 0 && part.OffsetMin().y >= height;
  };
  _lowered.clear();
  _placesOfPanel.clear();
  for (Node* part : panel->node().children()) {
    if (standsAbove(*part, node().OffsetMax().y)) _lowered.emplace_back(part);
  }
  for (Node* part : panel->node().parent()->children()) {
    if (IsPlaceOfPanel(*panel, *part)) {
      _placesOfPanel.emplace_back(part);
    } else if (standsAbove(*part, panel->node().Height() - kBehindPanel) && !IsPlaceInRound(*panel, *part)) {
      _lowered.emplace_back(part);
    }
  }
}

}  // namespace gems
