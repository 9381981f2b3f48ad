#pragma once

#include <vector>

#include "ui/theme/Bodies.h"
#include "ui/theme/Buttons.h"

namespace gems {

// --- Things that hold others

Node& Well(Node& parent, const Place& place);
Node& Card(Node& parent, const Place& place);
// The one that matters; what it shows stands in warm light.
Node& BestCard(Node& parent, const Place& place);
Node& RowCard(Node& parent, const Place& place);

// --- Amounts

struct BalanceParts {
  Node& node;
  Text& amount;
  Button* more;  // none unless asked for
};
struct BalanceLook {
  bool more = false;
};
BalanceParts Balance(Node& parent, const Place& place, const BalanceLook& look = {});

// Light that fills a well, brightest at its head.
class Meter : public Component {
 public:
  Ref<Node> fill;
  Ref<Text> left, right;  // over the bar

  float share() const { return _share; }
  void Show(float share);
  Tween MoveTo(float share, Seconds time = Pace::Sheet);

  void OnRectChanged() override { Show(_share); }

 private:
  float _share = 0;
};
Meter& Progress(Node& parent, const Place& place);
// The player's level, at the beginning of its bar.
Text& LevelStar(Node& parent, const Place& place);

// --- Short notes. They are as wide as their text.

class Hug : public Component {
 public:
  Ref<Text> text;
  float padding = 24;

  void OnLateUpdate() override;
};
Text& Badge(Node& parent, const Place& place, std::string_view text = {});
Text& Pill(Node& parent, const Place& place, std::string_view text = {});
Text& BonusLabel(Node& parent, const Place& place, std::string_view text = {});
Text& Countdown(Node& parent, const Place& place);

struct ToastParts {
  Node& node;
  Text& text;
  Image& icon;
};
ToastParts Toast(Node& parent, const Place& place, std::string_view icon = "art/i-check",
                 std::string_view text = {});

// A tooltip, or what somebody says. The tail hangs from its lower edge; turn it to put it elsewhere.
struct SpeechParts {
  Node& box;
  Text& text;
  Node& tail;
};
SpeechParts Speech(Node& parent, const Place& place, std::string_view text = {});

// --- Light

// Steps of light in the shape of the gem, around a point.
class Halos : public Component {
 public:
  // They run outwards, one after the other.
  void Play();
};
Halos& AddHalos(Node& parent, const Place& place, const std::vector<float>& widths = {620, 840, 1130, 1500});
// A soft round light, additive unless it is dark.
Panel& Glow(Node& parent, const Place& place, Color color);

// Turns for as long as it is active.
Node& Spinner(Node& parent, const Place& place);

}  // namespace gems
