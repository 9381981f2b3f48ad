/*
 * Builds the theme's input controls by hanging nodes, looks and handlers under a given parent. The
 * two steppers share one private builder, and so do the two pickers. The pips and the look of the
 * switch ask for the mood around their node as soon as they are constructed, so that node has to
 * hang in its tree before they are added. Tabs fills the lists of its strip, and OnCreate connects
 * what it finds there. Positions and sizes are in layout units, with y growing upwards.
 */
#include "ui/theme/Pickers.h"

#include "platform/canvas/RectMask.h"
#include "ui/theme/Bodies.h"

namespace gems {

// ---------------------------------------------------------------- stepper

namespace {

struct StepperFrame {
  Node& well;
  Button &less, &more;
  Text& label;
  Place value;
};

// Builds everything but the value, which the caller puts at the returned place because its type
// differs. The buttons take 118 units each and 40 stay free, so a stepper 1016 wide leaves 740 for
// its texts.
StepperFrame MakeStepper(Node& parent, const Place& place, std::string_view label) {
  Node& well = AddBody(parent, std::string(label), place, 44, Bodies::Well);
  const float height = place.size.y;
  const Vec2 side{118, height - 18};
  Button& less = Plain(well, Place::TopLeft({6, -5}, side), {.icon = "art/i-minus"});
  Button& more = Plain(well, Place::TopRight({-6, -5}, side), {.icon = "art/i-plus"});
  const float room = place.size.x - 2 * side.x - 40;
  Text& above = Label(well, Place::Center({0, height * 0.3f}, {room, 40}), label, Type::Label);
  return {well, less, more, above, Place::Center({0, height * -0.14f}, {room, 70})};
}

}  // namespace

StepperParts Stepper(Node& parent, const Place& place, std::string_view label) {
  const auto made = MakeStepper(parent, place, label);
  return {made.less, made.more, made.label, Label(made.well, made.value, "", Type::Bet)};
}

GemStepperParts GemStepper(Node& parent, const Place& place, std::string_view label) {
  const auto made = MakeStepper(parent, place, label);
  return {made.less, made.more, made.label, GemAmount(made.well, made.value, 0, Type::Bet)};
}

// ---------------------------------------------------------------- picker

RiskPips::RiskPips() {
  for (int i = 0; i < 3; ++i) {
    const float step = static_cast<float>(i);
    // The pips stand at 0, 27 and 54 and are 22, 36 and 50 high, which just fills the 74 x 50 that
    // RiskPicker gives them. They take no touches, so that a tap on them counts for the button.
    node().AddChild("Pip", Place::BottomLeft({step * 27, 0}, {20, 22 + step * 14})).Add<Panel>(8).touchable =
        false;
  }
  // _lit is still 1 here, so one pip is lit until Show is called.
  Wear(MoodOf(node()));
}

void RiskPips::Show(int risk, int count) {
  // The highest risk lights all three even where a game has fewer steps: of 2 risks, 0 lights one
  // pip and 1 lights three. Of 3 risks they light one, two and three.
  _lit = risk == count - 1 ? 3 : risk + 1;
  Wear(MoodOf(node()));
}

void RiskPips::Wear(const Mood& mood) {
  // The sibling index serves as the number of the pip, so this node may hold nothing but pips,
  // each with a Panel.
  for (Node* pip : node().children())
    pip->Get<Panel>()->color = pip->siblingIndex() < _lit ? mood.ink : mood.abyss.WithAlpha(0.6f);
}

namespace {

// taken is what the right side needs. The 94 of a plain picker are 24 of margin, 60 for the arrows
// and a gap of 10. The texts start at 108, 20 units past the icon, so a picker 498 wide leaves
// them 498 - 108 - 94 = 296.
PickerParts MakePicker(Node& parent, const Place& place, std::string_view icon, std::string_view label,
                       float taken) {
  Button& button = Plain(parent, place);
  button.node().name = label;
  Node& face = LookOf(button).face();
  Picture(face, Place::Left({24, 0}, {64, 64}), icon, Tone::Light);
  Picture(face, Place::Right({-24, 0}, {60, 60}), "art/i-updown", Tone::Dim);

  const float height = place.size.y, room = place.size.x - 108 - taken;
  Text& above = Label(face, Place::Left({108, height * 0.24f}, {room, 40}), label, Type::Label.Left());
  Text& value = Label(face, Place::Left({108, height * -0.16f}, {room, 60}), "", Type::Value.Left());
  return {button, above, value};
}

}  // namespace

PickerParts Picker(Node& parent, const Place& place, std::string_view icon, std::string_view label) {
  return MakePicker(parent, place, icon, label, 94);
}

RiskPickerParts RiskPicker(Node& parent, const Place& place, std::string_view label) {
  // The pips begin 104 + 74 = 178 units from the right edge, so 188 keeps the texts 10 clear of
  // them.
  const auto picker = MakePicker(parent, place, "art/i-risk", label, 188);
  Node& pips = LookOf(picker.button).face().AddChild("Pips", Place::BottomRight({-104, 22}, {74, 50}));
  return {picker.button, picker.label, picker.value, pips.Add<RiskPips>()};
}

// ---------------------------------------------------------------- tabs

TabStrip& Tabs(Node& parent, const Place& place, const std::vector<std::string>& labels) {
  Node& well = AddBody(parent, "Tabs", place, 50, Bodies::Well);
  auto& strip = well.Add<TabStrip>();

  // Equal shares, so there has to be at least one label. Four labels on 1016 units make tabs 254
  // wide and a plate of 238, 8 units in on either side.
  const float width = place.size.x / static_cast<float>(labels.size());
  // Added before the tabs, so that their labels are drawn over it.
  Node& plate = well.AddChild("Plate", Place::TopLeft({8, -6}, {width - 16, place.size.y - 20}));
  plate.Add<ButtonLook>(ButtonLook::Kind::Plain, ButtonLook::Shape{.radius = 42, .lip = 6});
  plate.AddChild("Mark", Place::Bottom({0, 8}, {70, 7})).Add<Panel>(3.5f).color = Warm::Main;
  strip.plate = plate;

  for (const std::string& label : labels) {
    // The number of buttons so far is the index of this tab, since each round adds its button
    // last.
    const float left = width * static_cast<float>(strip.buttons.size());
    Node& tab = well.AddChild(label, Place::TopLeft({left, 0}, {width, place.size.y}));
    tab.Add<TouchArea>();
    strip.labels.emplace_back(
        Label(tab, Place::Center({0, 3}, {width - 40, place.size.y}), label, Type::Row));
    tab.Add<UnseenLook>();
    strip.buttons.emplace_back(tab.Add<Button>());
  }
  return strip;
}

void TabStrip::OnCreate() {
  // Only buttons that are in the list by now get a handler, so the strip must be filled before
  // this runs.
  for (int i = 0; i < std::ssize(buttons); ++i) {
    buttons[i]->onClick.Add(*this, [this, i] {
      // A tap on the chosen tab changes nothing and tells nobody.
      if (i == _chosen) return;
      // First the choice, then the news: a listener that asks chosen() already gets the new tab.
      Choose(i);
      onChosen(i);
    });
  }
  Choose(_chosen);
}

// Doesn't call onChosen, so code can move the choice without setting off what a tap does. tab goes
// from 0 to one less than the number of labels.
void TabStrip::Choose(int tab) {
  _chosen = tab;
  for (int i = 0; i < std::ssize(labels); ++i) SetTone(*labels[i], i == tab ? Tone::Ink : Tone::Dim);
  // The 8 is the plate's margin from Tabs. Tab 2 of 4 on 1016 units starts at 508, so the plate
  // goes to 516.
  const float left = 8 + static_cast<float>(tab) * node().Width() / static_cast<float>(labels.size());
  Tween::MoveX(plate, left, Pace::Enter, Ease::OutCubic).Unscaled();
}

// ---------------------------------------------------------------- switch

namespace {

// The knob carries a check or a cross, and slides.
class SwitchLook : public Skin, public IControlLook {
 public:
  SwitchLook() {
    Dress(node(), 45, Bodies::Well);
    _on = Dress(node().AddChild("On", Stretch::All(7)), 38, Bodies::Bar);
    Node& knob = node().AddChild("Knob", Place::Left({kOff, 0}, {76, 76}));
    _knob = knob.Add<Panel>(38);
    _sign = Picture(knob, Place::Center({}, {52, 52}), "art/i-close");
    // Comes last, because it paints the knob and the sign made above.
    Wear(MoodOf(node()));
  }

  // Slides the knob and fades the bar, except right after a state that was shown at once: then
  // both jump, so a switch that comes up already on doesn't move. The flag is used up here, and
  // the next change is animated again.
  void Show(bool on) {
    // Wear picks the fill and the sign by this, so it has to be set first.
    _isOn = on;
    Wear(MoodOf(node()));
    const bool still = std::exchange(_hasJustComeUp, false);
    Tween::MoveX(_knob->node(), on ? kOn : kOff, still ? 0s : Pace::Release, Ease::OutBack).Unscaled();
    Tween::Fade(_on, on ? 1 : 0, still ? 0s : Pace::Swap).Unscaled();
  }

  void Wear(const Mood& mood) override {
    const Gradient fill = _isOn ? Gradient{Color::White(), Mix(mood.light, Color::White(), 0.8f)}
                                : Gradient{mood.raised, Mix(mood.raised, mood.dim, 0.4f)};
    _knob->layers = {Bodies::Shadow(mood, 8, 14, 0.7f, 3), {.fill = fill}};
    _sign->sprite = Sprite::Load(_isOn ? "art/i-check" : "art/i-close");
    SetTone(*_sign, _isOn ? Tone::Deep : Tone::Ink);
  }

  void ShowState(ControlState state, bool atOnce) override {
    _hasJustComeUp = atOnce;
    if (state == ControlState::Pressed) Theme::Get().onPressed(node());
    const bool isLocked = state == ControlState::Disabled;
    const Seconds delay = isLocked && !atOnce ? Pace::Locked : 0s;
    // Also stops a dimming that is still waiting. A switch that is disabled for 500 ms comes back
    // before the 900 ms are over and so never dims.
    _fade.Kill();
    _fade = Tween::Fade(node().GetOrAdd<CanvasGroup>(), isLocked ? 0.4f : 1, atOnce ? 0s : Pace::Swap)
                .Delay(delay)
                .Unscaled();
  }

 private:
  // Left edge of the knob. Being 76 wide, it ends at 158 when on, within the 168 of the switch;
  // none of this scales with the place.
  static constexpr float kOff = 8, kOn = 82;

  Ref<Panel> _on, _knob;
  Ref<Image> _sign;
  bool _isOn = false, _hasJustComeUp = false;
  Tween _fade;
};

}  // namespace

Toggle& Switch(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Switch", place);
  auto& look = node.Add<SwitchLook>();
  auto& toggle = node.Add<Toggle>();
  toggle.onShown.Add(look, &SwitchLook::Show);
  return toggle;
}

// ---------------------------------------------------------------- slider

Slider& SlideBar(Node& parent, const Place& place) {
  Node& well = AddBody(parent, "Slider", place, Panel::kPill, Bodies::Well);
  // Reaches 36 units beyond the well on each side, so a bar 38 high can be touched over a height
  // of 110.
  well.AddChild("Touch", Stretch::All(-36)).Add<TouchArea>();
  Node& bar = well.AddChild("Bar", Stretch::All(6));
  Node& fill = bar.AddChild("Fill", Stretch{});
  Dress(fill, Panel::kPill, Bodies::Bar);

  Node& knob = bar.AddChild("Knob", Place::Left({}, {76, 76}));
  // Held in its middle, so that its position means its centre and not its left edge.
  knob.SetPivot({0.5f, 0.5f});
  Dress(knob, 38, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow,
                          .fill = mood.light.WithAlpha(0.6f),
                          .inset = Stretch::All(-52),
                          .additive = true},
                         Bodies::Shadow(mood, 10, 16, 0.8f, 3),
                         {.fill = {Color::White(), Mix(mood.light, Color::White(), 0.74f)}},
                         {.fill = mood.light, .inset = Stretch::All(20)}};
  });

  well.Add<UnseenLook>();
  auto& slider = well.Add<Slider>();
  slider.fill = fill;
  slider.handle = knob;
  return slider;
}

// ---------------------------------------------------------------- text field

TextField& Field(Node& parent, const Place& place, std::string_view placeholder) {
  Node& well = AddBody(parent, "Field", place, 50, Bodies::LitWell);
  const float size = place.size.y / 2;
  // Serves the window and both texts in it: centred and of the same size, they cover it exactly.
  // It leaves 48 units free at either end of the well.
  const Place line = Place::Center({}, {place.size.x - 96, place.size.y});
  Node& window = well.AddChild("Window", line);
  // Cuts off text that runs on. The 8 units more on the left and right leave room for the caret,
  // which is 7 wide, at the ends of the line.
  window.Add<RectMask>(Stretch{.left = -8, .right = -8});

  auto& field = well.Add<TextField>();
  field.placeholder = Label(window, line, placeholder, Type::Row.Sized(size * 0.8f).Toned(Tone::Dim));
  field.label = Label(window, line, "", Type::Row.Sized(size));
  field.label->style.minSize = 0;  // long text moves along instead
  // Hangs under the text, so it goes along when long text moves.
  Node& caret = field.label->node().AddChild("Caret", Place::Center({}, {7, size * 1.14f}));
  caret.Add<Panel>(3.5f).color = Warm::Main;
  field.caret = caret;
  return field;
}

}  // namespace gems
