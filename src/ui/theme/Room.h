#pragma once

#include <functional>

#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {

// Gives everything below its node a mood of its own.
class Room : public Component {
 public:
  explicit Room(const Mood& mood) : _mood(mood) {}

  const Mood& mood() const { return _mood; }
  // Everything takes the new colours, over a moment.
  void ChangeMood(const Mood& mood, Seconds time = Pace::Enter);

 private:
  void Show(const Mood& mood);

  Mood _mood;
  Tween _change;
};

// That of the nearest room around the node, else the app's.
const Mood& MoodOf(const Node& node);

// Takes its colours from the mood: when it is built, and again whenever the mood changes.
class Skin : public Component {
 public:
  virtual void Wear(const Mood& mood) = 0;
};

// A skin for what only needs some colours set: Dress(star, [&star](const Mood& mood) { star.color = ...; }).
// Runs at once.
void Dress(Node& node, std::function<void(const Mood&)> wear);

}  // namespace gems
