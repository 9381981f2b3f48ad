#pragma once

#include <vector>

#include "platform/controls/Slider.h"
#include "platform/controls/TextField.h"
#include "platform/controls/Toggle.h"
#include "ui/theme/Buttons.h"

namespace gems {

// A value between a minus and a plus.
struct StepperParts {
  Button &less, &more;
  Text &label, &value;
};
StepperParts Stepper(Node& parent, const Place& place, std::string_view label);
// The same for an amount of gems, such as the bet.
struct GemStepperParts {
  Button &less, &more;
  Text& label;
  AmountText& amount;
};
GemStepperParts GemStepper(Node& parent, const Place& place, std::string_view label);

// A button that shows what is chosen and leads to the other choices.
struct PickerParts {
  Button& button;
  Text &label, &value;
};
PickerParts Picker(Node& parent, const Place& place, std::string_view icon, std::string_view label);

// Bars that grow with the risk; as many are lit as it is high, and all for the highest of a game.
class RiskPips : public Skin {
 public:
  RiskPips();
  void Show(int risk, int count);  // from 0 on, of so many

  void Wear(const Mood& mood) override;

 private:
  int _lit = 1;
};
struct RiskPickerParts {
  Button& button;
  Text &label, &value;
  RiskPips& pips;
};
RiskPickerParts RiskPicker(Node& parent, const Place& place, std::string_view label);

// Tabs side by side; a plate slides under the chosen one.
class TabStrip : public Component {
 public:
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Text>> labels;
  Ref<Node> plate;
  Delegate<int> onChosen;  // by the player

  int chosen() const { return _chosen; }
  void Choose(int tab);

  void OnCreate() override;

 private:
  int _chosen = 0;
};
TabStrip& Tabs(Node& parent, const Place& place, const std::vector<std::string>& labels);

// 168 x 90.
Toggle& Switch(Node& parent, const Place& place);
// 38 high; its knob is twice that.
Slider& SlideBar(Node& parent, const Place& place);
TextField& Field(Node& parent, const Place& place, std::string_view placeholder = {});

}  // namespace gems
