#pragma once

#include "ui/theme/Buttons.h"

namespace gems {

// Part of every balance: where gems arrive that the player gets.
class GemHome : public Component {
 public:
  Ref<Node> gem;
};

struct BalanceParts {
  Node& node;
  Text& amount;
};
BalanceParts Balance(Node& parent, const Place& place = Spots::Balance);
// With a way to the store.
struct StoreBalanceParts {
  Node& node;
  Text& amount;
  Button& store;
};
StoreBalanceParts StoreBalance(Node& parent, const Place& place = Spots::Balance);
// Something has arrived there, such as gems at the balance.
Tween Bump(Node& node);

// Light that fills a well, brightest at its head.
class Meter : public Component {
 public:
  Ref<Node> fill;
  Ref<Text> left, right;  // stand over it

  float share() const { return _share; }
  void Show(float share);
  Tween MoveTo(float share, Seconds time = Pace::Sheet);

  void OnRectChanged() override { Show(_share); }

 private:
  float _share = 0;
};
Meter& Progress(Node& parent, const Place& place);

// The way to the next level, with the present one in a star over its beginning.
struct LevelParts {
  Text& level;
  Meter& meter;
  Node& star;
};
LevelParts LevelBar(Node& parent, const Place& place = Spots::Level);

// A clock and the time that is left.
Text& Countdown(Node& parent, const Place& place);

}  // namespace gems
