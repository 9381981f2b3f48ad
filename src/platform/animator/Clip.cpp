/*
 * Builds up a clip out of tracks and timed calls. Each method pairs a way to read a property with
 * a way to write it, hands both with the keys to Change, and returns the clip so that calls can be
 * chained. The functions hold plain references, so nodes and graphics have to outlive the use of
 * the clip.
 */
#include "platform/animator/Clip.h"

#include <algorithm>

#include "platform/canvas/Graphic.h"
#include "platform/objects/Node.h"

namespace gems {

Clip& Clip::Repeat() {
  _repeats = true;
  return *this;
}

Clip& Clip::Move(const Ref<Node>& node, std::vector<Key<Vec2>> keys) {
  return Change<Vec2>(
      *node, [&node = *node] { return node.anchoredPosition(); },
      [&node = *node](Vec2 position) { node.SetAnchoredPosition(position); }, std::move(keys));
}

Clip& Clip::Scale(const Ref<Node>& node, std::vector<Key<Vec2>> keys) {
  return Change<Vec2>(
      *node, [&node = *node] { return node.scale(); }, [&node = *node](Vec2 scale) { node.SetScale(scale); },
      std::move(keys));
}

Clip& Clip::Rotate(const Ref<Node>& node, std::vector<Key<float>> keysAboutZ) {
  std::vector<Key<Vec3>> keys;
  // Keys about Z become full rotations with 0 for X and Y, so a tilt about those axes is
  // overwritten while the track plays.
  for (Key<float>& key : keysAboutZ) keys.push_back({key.time, {0, 0, key.value}, std::move(key.ease)});
  return Rotate(node, std::move(keys));
}

Clip& Clip::Rotate(const Ref<Node>& node, std::vector<Key<Vec3>> keys) {
  return Change<Vec3>(
      *node, [&node = *node] { return node.rotation(); },
      [&node = *node](Vec3 degrees) { node.SetRotation(degrees); }, std::move(keys));
}

Clip& Clip::Show(const Ref<Node>& node, std::vector<Key<bool>> keys) {
  return Change<bool>(
      *node, [&node = *node] { return node.active(); },
      [&node = *node](bool active) { node.SetActive(active); }, std::move(keys));
}

Clip& Clip::Tint(const Ref<Graphic>& graphic, std::vector<Key<Color>> keys) {
  return Change(graphic, &Graphic::color, std::move(keys));
}

Clip& Clip::Fade(const Ref<Graphic>& graphic, std::vector<Key<float>> keys) {
  // Writes the alpha alone and leaves the other channels as they are, whereas Tint sets the whole
  // colour.
  return Change<float>(
      *graphic, [&color = graphic->color] { return color.a; },
      [&color = graphic->color](float alpha) { color.a = alpha; }, std::move(keys));
}

Clip& Clip::Fade(const Ref<CanvasGroup>& group, std::vector<Key<float>> keys) {
  return Change(group, &CanvasGroup::alpha, std::move(keys));
}

Clip& Clip::Call(Seconds at, OwnedCall call) {
  // Keeps the calls sorted by time, which the animator relies on as it walks through them once.
  // Calls at the same time run in the order they were added: a new one at 0.2 goes between those
  // at 0.2 and 0.5.
  const auto later = std::upper_bound(_calls.begin(), _calls.end(), at.count(),
                                      [](float time, const TimedCall& other) { return time < other.time; });
  _calls.insert(later, {at.count(), std::move(call)});
  return *this;
}

}  // namespace gems
