#pragma once

#include <optional>

#include "platform/canvas/Panel.h"
#include "platform/controls/Button.h"
#include "ui/theme/Lettering.h"

namespace gems {

// What a button says, from left to right. `Primary(sheet, Spots::Play, "Play")` is the short form.
struct Caption {
  std::string icon;  // resource path; alone it fills the button
  std::string label;
  std::optional<int64_t> amount;  // beside its gem
  std::string below;              // a second, smaller line
  float size = 0;                 // of the label; 0 goes with the button's height
  bool lock = false;              // while it can't be pressed, a lock stands for the icon
};

// The one button to press on a screen.
Button& Primary(Node& parent, const Place& place, const Caption& caption);
Button& Primary(Node& parent, const Place& place, std::string_view label = {});
// Second to it: what costs nothing, in the light of the mood.
Button& Bright(Node& parent, const Place& place, const Caption& caption);
Button& Bright(Node& parent, const Place& place, std::string_view label = {});
// The same with a camera: a video comes first.
Button& Video(Node& parent, const Place& place, const Caption& caption);
Button& Video(Node& parent, const Place& place, std::string_view label = {});
// All others.
Button& Plain(Node& parent, const Place& place, const Caption& caption);
Button& Plain(Node& parent, const Place& place, std::string_view label = {});

Button& CloseButton(Node& parent, const Place& place = Spots::UpperRight);
Button& BackButton(Node& parent, const Place& place = Spots::UpperLeft);

// How buttons are made and show their state: the face sinks onto its lip, glows, and comes up a little too
// far. One that is locked while it is in view goes out only when that lasts.
class ButtonLook : public Skin, public IControlLook {
 public:
  enum class Kind : uint8_t { Plain, Bright, Primary };
  struct Shape {
    float radius = 0;  // 0 goes with the height
    float lip = 0;
  };
  // On the button's node, which has its size already.
  ButtonLook(Kind kind, Shape shape);

  // What else stands on the button is a child of its face.
  Node& face() const { return *_face; }
  Ref<Text> label, below;
  Ref<AmountText> amount;
  Ref<Image> icon;

  void Write(const Caption& caption);

  void Wear(const Mood& mood) override;
  void ShowState(ControlState state, bool atOnce) override;

 private:
  void Sink(float depth);
  void GoOut(float share);
  void Arrange();
  void Ink();

  Kind _kind;
  float _radius, _lip;
  Ref<Node> _face;
  Ref<Panel> _halo, _ground, _body, _pressed, _out;
  bool _locks = false, _isDown = false;
  float _depth = 0;  // 0 is up, 1 is down
  float _off = 0;    // 1: it looks as if it can't be pressed
  double _inViewSince = 0;
  Tween _motion, _goingOut;
};

ButtonLook& LookOf(const Control& control);

// For controls that are seen some other way, such as a tab or a whole row: a press is only heard and felt.
class UnseenLook : public Component, public IControlLook {
 public:
  void ShowState(ControlState state, bool atOnce) override;
};

}  // namespace gems
