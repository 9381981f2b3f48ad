/*
 * Shows what text can do: a rising counter, a counting amount, a line that shrinks to fit, and
 * typed text with tags and several scripts. BuildWritingPage makes the labels and hands them to
 * WritingPage, whose methods answer the buttons and the slider. OnEnable already uses the labels,
 * so it must not run before they are set.
 */
#include "demo/DemoScreen.h"
#include "platform/data/Format.h"

namespace gems::demo {
namespace {

class WritingPage : public Component {
 public:
  Ref<Text> counter, letter;
  Ref<AmountText> amount;
  Ref<Node> narrow;
  Ref<StageLight> light;

  void OnEnable() override {
    Rise();
    Write();
  }

  void Rise() {
    // Without this a second press would leave two tweens writing to the same label.
    KillTweens(*counter);
    // InCubic starts slowly: after one of the two seconds the counter stands at 1 + 4.8 * 0.125 =
    // 1.6.
    Tween::Value(counter, 1, 5.8f, 2s, Ease::InCubic, [this](float x) {
      counter->SetText(Format("{0:0.00}", x));
    }).OnComplete({counter, [this] { Bump(counter->node()); }});
  }
  void Write() {
    Tween::Type(letter,
                "Tags colour <color=#FFD27A>a word</color>, <size=130%>raise</size> it, or put a <sprite "
                "name=\"gem\"> into "
                "the line. Ελληνικά, Русский and العربية stand beside each other.",
                25ms);
  }
  void Narrow(float share) { narrow->SetSize({Lerp(120.0f, 952.0f, share), narrow->Height()}); }
  void Raise() {
    // The amount picks the goal: from 8462 it counts to the large one, from there to 8462 again,
    // both times starting at 0.
    Tween::Count(amount, 0, amount->amount() > 1'000'000 ? 8462 : 9'999'999'999, Pace::Count, Ease::OutCubic);
  }
};

}  // namespace

void BuildWritingPage(Node& page) {
  auto& writing = page.Add<WritingPage>();
  writing.counter = Label(page, Place::Top({0, -190}, {1000, 280}), "1.00", Type::Counter);

  writing.amount = GemAmount(page, Place::Top({0, -500}, {900, 170}), 0, Type::Win.Sized(150));
  writing.amount->before = "+";
  writing.amount->ShowAmount(8462);
  Plain(page, Place::Top({-262, -706}, {492, 112}), "Rise again").onClick.Add(writing, &WritingPage::Rise);
  Plain(page, Place::Top({262, -706}, {492, 112}), "Count up").onClick.Add(writing, &WritingPage::Raise);

  Node& shrinking = Well(page, Place::Top({0, -860}, {1016, 250}));
  writing.narrow = RowCard(shrinking, Place::Top({0, -32}, {952, 100}));
  Text& words = Label(*writing.narrow, {}, "What is too long grows smaller", Type::Row.Sized(60));
  words.node().SetPlace(Stretch{.left = 30, .right = 30});
  Slider& slider = SlideBar(shrinking, Place::Bottom({0, 44}, {900, 38}));
  // 1 stands for the full width of 952 at which the card was built.
  slider.SetQuietly(1);
  slider.onChanged.Add(writing, &WritingPage::Narrow);

  Node& letter = Card(page, Place::Top({0, -1146}, {1016, 350}));
  writing.letter = Label(letter, {}, "", Type::Row.Sized(52).Left());
  writing.letter->node().SetPlace(Stretch::All(44));
  writing.letter->style.wrap = true;
  writing.letter->style.anchor = TextAnchor::Top;

  Node& field = Field(page, Place::Top({0, -1540}, {1016, 130}), "Your name").node();
  field.Get<TextField>()->maxLength = 40;
}

}  // namespace gems::demo
