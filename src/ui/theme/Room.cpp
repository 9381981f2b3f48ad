/*
 * Hands a mood to the skins below a room and finds the mood that holds for a node. A change
 * repaints the skins at each step of a tween. Every skin asks for its nearest room, so a room
 * within another keeps its own colours.
 */
#include "ui/theme/Room.h"

namespace gems {
namespace {

class SimpleSkin : public Skin {
 public:
  explicit SimpleSkin(std::function<void(const Mood&)> wear) : _wear(std::move(wear)) {}
  void Wear(const Mood& mood) override { _wear(mood); }

 private:
  std::function<void(const Mood&)> _wear;
};

}  // namespace

void Room::ChangeMood(const Mood& mood, Seconds time) {
  _change.Kill();
  if (!onAir() || time <= 0s) return Show(mood);
  // Starts from the mood as it is shown now, so a change that cuts off another goes on without a
  // jump.
  _change = Tween::Value(*this, 0, 1, time, Ease::Linear, [this, from = _mood, mood](float t) {
              Show(t < 1 ? Mix(from, mood, t) : mood);
            }).Unscaled();
}

void Room::Show(const Mood& mood) {
  // Set first, as MoodOf reads it for the skins below.
  _mood = mood;
  for (Skin* skin : node().GetAllInChildren<Skin>(true)) skin->Wear(MoodOf(skin->node()));
}

const Mood& MoodOf(const Node& node) {
  const Room* room = node.GetInParents<Room>();
  return room ? room->mood() : Theme::Get().mood;
}

void Dress(Node& node, std::function<void(const Mood&)> wear) {
  node.Add<SimpleSkin>(std::move(wear)).Wear(MoodOf(node));
}

}  // namespace gems
