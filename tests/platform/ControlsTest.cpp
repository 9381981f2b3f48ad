/*
 * Drives a whole Engine by hand, with touches and short frames, and checks what buttons, toggles,
 * sliders, text fields, scroll views and lists make of them. The fixtures build on each other:
 * ControlsTest has the engine and the gestures, ScrollTest adds a window with long content, and
 * ListTest puts a list on that same window. Touches reach the controls at once, while coasting,
 * springing back and timed scrolling need calls of engine.Frame. Sliders, text fields and windows
 * are built switched off and activated once they are wired up.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"
#include "platform/controls/RecyclingList.h"
#include "platform/controls/Slider.h"
#include "platform/controls/TextField.h"
#include "platform/controls/Toggle.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60;

struct ControlsTest : testing::Test {
  Engine engine{{}};
  // This and root refer into the engine, which therefore has to be declared before them.
  TouchInput& touch = engine.touch;
  Node& root = engine.scene.root();

  // Runs whole frames until the time is used up, so the last one may go a little past it.
  void Wait(double seconds, double frame = kFrame) {
    for (; seconds > 0; seconds -= frame) engine.Frame(frame);
  }
  // Runs a frame while the finger is down, so that whatever is updated once a frame sees the
  // press, and another one after the release.
  void Tap(Vec2 point) {
    touch.Down(0, point);
    engine.Frame(kFrame);
    touch.Up(0, point);
    engine.Frame(kFrame);
  }
  // Switched off until its controls have all that they need.
  Node& Hidden(const Place& place) {
    Node& node = root.AddChild("Hidden", place);
    node.SetActive(false);
    return node;
  }
  // At an even speed, without holding still at the end.
  void Flick(Vec2 from, Vec2 by, int frames) {
    touch.Down(0, from);
    for (int i = 1; i <= frames; ++i) {
      touch.Move(0, from + by * (static_cast<float>(i) / static_cast<float>(frames)));
      engine.Frame(kFrame);
    }
    touch.Up(0, from + by);
  }
};

// --- Buttons

struct Counter : Component {
  int clicks = 0;
  void OnClicked() { ++clicks; }
};
struct Look : Component, IControlLook {
  std::string seen;
  void ShowState(ControlState state, bool atOnce) override {
    seen += atOnce ? "!" : "";
    // Picks the letter by the number of the state: 0 gives N, 1 gives P and 2 gives D. A new order
    // of the states would change the strings the tests expect.
    seen += "NPD"[static_cast<int>(state)];
  }
};

TEST_F(ControlsTest, AButtonClicksOnlyWhenItWasUsableAllTheTime) {
  Node& screen = root.AddChild("Screen", Stretch{});
  Node& node = screen.AddChild("Button", Place::Center({}, {200, 100}));
  auto& counter = screen.Add<Counter>();
  auto& group = screen.Add<CanvasGroup>();
  auto& look = node.Add<Look>();
  node.Add<TouchArea>();
  auto& button = node.Add<Button>();
  button.onClick.Add(counter, &Counter::OnClicked);

  Tap({});
  EXPECT_EQ(counter.clicks, 1);
  // N is shown first and at once, then P under the finger and N after it. The exchange empties the
  // record for the next part.
  EXPECT_EQ(std::exchange(look.seen, {}), "!NPN");

  touch.Down(0, {});
  touch.Move(0, {0, 300});
  touch.Move(0, {});
  // The button is 100 high, so 300 is far above it. The finger came back in between, but the place
  // of the release decides.
  touch.Up(0, {0, 300});
  engine.Frame(kFrame);
  EXPECT_EQ(counter.clicks, 1) << "released beside it";

  look.seen.clear();
  touch.Down(0, {});
  group.interactable = false;
  // The frame lets the button notice that the group above it is blocked. The press is then lost
  // for good: the look goes from D to N, not back to P, though the finger is still down.
  engine.Frame(kFrame);
  group.interactable = true;
  engine.Frame(kFrame);
  touch.Up(0, {});
  EXPECT_EQ(counter.clicks, 1) << "blocked under the finger";
  EXPECT_EQ(look.seen, "PDN");

  button.interactable = false;
  // A click from code has to respect interactable as well.
  button.Click();
  touch.Down(0, {});
  button.interactable = true;
  touch.Up(0, {});
  EXPECT_EQ(counter.clicks, 1) << "usable only after the press";

  touch.Down(0, {});
  screen.SetActive(false);
  // Off and on without a frame in between must still end the press. The Tap afterwards shows that
  // the button is not stuck in it.
  screen.SetActive(true);
  touch.Up(0, {});
  EXPECT_EQ(counter.clicks, 1) << "off and on again under the finger";
  Tap({});
  EXPECT_EQ(counter.clicks, 2);
}

TEST_F(ControlsTest, AToggleTellsOfChangesUnlessTheyAreQuiet) {
  Node& node = root.AddChild("Toggle", Place::Center({}, {200, 100}));
  node.Add<TouchArea>();
  auto& toggle = node.Add<Toggle>();
  toggle.shownWhenOn = node.AddChild("On");
  toggle.shownWhenOff = node.AddChild("Off");
  std::string heard;
  toggle.onChanged.Add(toggle, [&](bool on) { heard += on ? "on " : "off "; });
  // Nothing is heard up to the first Tap: this change is quiet, and the Set(true) below changes
  // nothing. The two taps then give "off on ".
  toggle.SetQuietly(true);
  EXPECT_TRUE(toggle.shownWhenOn->active() && !toggle.shownWhenOff->active());
  toggle.Set(true);
  Tap({});
  Tap({});
  EXPECT_EQ(heard, "off on ");
}

// --- Sliders

struct Relay : Component, ITouchPress, ITouchDrag {
  std::string heard;
  void OnTouchDown(const Touch&) override { heard += "down "; }
  void OnTouchUp(const Touch&) override { heard += "up "; }
  void OnDragBegin(const Touch&) override {}
  void OnDrag(const Touch&) override {}
  void OnDragEnd(const Touch&) override { heard += "end "; }
};

struct SliderTest : ControlsTest {
  Slider& AddSlider(SliderDirection direction = SliderDirection::LeftToRight) {
    Node& bar = Hidden(Place::Center({}, {400, 400}));
    bar.Add<TouchArea>();
    auto& slider = bar.Add<Slider>();
    slider.direction = direction;
    slider.handle = bar.AddChild("Handle", Place::Center({}, {40, 40}));
    slider.fill = bar.AddChild("Fill", Stretch{});
    bar.SetActive(true);
    return slider;
  }
};

TEST_F(SliderTest, FollowsTheFingerInAllFourDirections) {
  struct {
    SliderDirection direction;
    float value;
    // The tap at (85, -163) on a bar from -200 to 200 lies at 285 / 400 = 0.7125 across and 37 /
    // 400 = 0.0925 up. Times 10 and rounded, that is 7 from the left, 3 from the right, 1 from
    // below and 9 from above. The fill for 7 ends at -200 + 0.7 * 400 = 80.
    Rect fill;
  } const cases[] = {{SliderDirection::LeftToRight, 7, {{-200, -200}, {80, 200}}},
                     {SliderDirection::RightToLeft, 3, {{80, -200}, {200, 200}}},
                     {SliderDirection::BottomToTop, 1, {{-200, -200}, {200, -160}}},
                     {SliderDirection::TopToBottom, 9, {{-200, -160}, {200, 200}}}};
  for (const auto& row : cases) {
    // The bars of the earlier rounds stay in the same place, so the newest one has to take the
    // tap.
    Slider& slider = AddSlider(row.direction);
    slider.SetRange(0, 10);
    slider.wholeSteps = true;
    Tap({85, -163});
    EXPECT_EQ(slider.value(), row.value);
    const Rect fill = slider.fill->RectIn(slider.node());
    EXPECT_NEAR(Distance(fill.min, row.fill.min) + Distance(fill.max, row.fill.max), 0, 0.01f);
    const Vec2 handle = slider.handle->RectIn(slider.node()).center();
    // Opposite directions put the handle in the same place, as 7 from the left is 3 from the
    // right.
    EXPECT_NEAR(Distance(handle, row.value == 7 || row.value == 3 ? Vec2{80, 0} : Vec2{0, -160}), 0, 0.01f);
  }
}

TEST_F(SliderTest, TheHandleIsTakenWhereItIsTouchedAndItsNeighboursHearOfIt) {
  Slider& slider = AddSlider();
  auto& relay = slider.node().Add<Relay>();
  std::vector<float> values;
  slider.onChanged.Add(slider, [&](float value) { values.push_back(value); });
  slider.SetQuietly(0.5f);
  // At 0.5 the handle covers -20 to 20. Taking it at 15 must not pull its centre under the finger,
  // so no value is told. The distance of 15 is kept during the drag: at 55 the centre is at 40,
  // and 240 / 400 = 0.6.
  touch.Down(0, {15, 0});
  EXPECT_TRUE(values.empty());
  touch.Move(0, {55, 700});  // far beside the bar it still holds
  touch.Move(0, {900, 0});
  // Released where the last move ended, so no third value follows. The move to 900 was held at the
  // end of the bar, which is 1.
  touch.Up(0, {900, 0});
  ASSERT_EQ(values.size(), 2u);
  EXPECT_NEAR(values[0], 0.6f, 1e-5f);
  EXPECT_EQ(values[1], 1);
  EXPECT_EQ(std::exchange(relay.heard, {}), "down up end ");
  // This touches the bar beside the handle, and the value jumps to the finger: x = 0 is 0.5, the
  // value expected again after the tap on the disabled slider.
  Tap({0, 100});
  EXPECT_EQ(relay.heard, "down up end ") << "a short touch has an end too";

  slider.interactable = false;
  Tap({-100, 0});
  EXPECT_EQ(slider.value(), 0.5f);
}

// --- Typing

TEST_F(ControlsTest, ATextFieldTakesWhatItsFilterLetsThrough) {
  Node& node = Hidden(Place::Center({}, {400, 100}));
  node.Add<TouchArea>();
  auto& field = node.Add<TextField>();
  Node& line = node.AddChild("Text", Stretch{});
  field.label = line.Add<Text>("", TextStyle{.align = TextAlign::Left});
  field.placeholder = node.AddChild("Hint", Stretch{}).Add<Text>("Your name");
  field.caret = line.AddChild("Caret", Place::Center({}, {4, 60}));
  node.SetActive(true);
  field.maxLength = 8;
  // A filter that returns 0 drops the character. This one drops all above 0xFFFF, like the gem;
  // the line break passes it and is left out by the field itself.
  field.filter = [](const std::string&, int, char32_t typed) { return typed > 0xFFFF ? 0 : typed; };
  std::string submitted;
  field.onSubmit.Add(field, [&](const std::string& text) { submitted = text; });

  touch.Type("nobody listens");
  Tap({});
  EXPECT_TRUE(field.focused());
  touch.Type("Zo\xC3\xAB\xF0\x9F\x92\x8E\n");  // with a diaeresis, a gem and a line break
  EXPECT_EQ(field.text(), "Zo\xC3\xAB");
  EXPECT_FALSE(field.placeholder->node().active());
  // Takes away the whole letter with the diaeresis, which is two bytes long, and leaves "Zo".
  // After Home and "<b>", Right steps over the Z and Delete removes the o.
  touch.Key(EditKey::Backspace);
  touch.Key(EditKey::Home);
  touch.Type("<b>");
  touch.Key(EditKey::Right);
  touch.Key(EditKey::Delete);
  EXPECT_EQ(field.text(), "<b>Z");
  // Four characters are there and maxLength is 8, so only 1234 still fits.
  touch.Type("123456");
  EXPECT_EQ(field.text(), "<b>Z1234");
  touch.Key(EditKey::Enter);
  EXPECT_EQ(submitted, "<b>Z1234");
  EXPECT_FALSE(field.focused());

  // A touch at the left edge puts the caret before the first letter. The x is refused there,
  // because the limit holds wherever the caret is.
  Tap({-195, 0});
  const float start = field.caret->RectIn(node).center().x;
  touch.Type("x");
  EXPECT_EQ(field.text(), "<b>Z1234") << "full";
  touch.Key(EditKey::End);
  EXPECT_NEAR(start, -200, 1);
  EXPECT_NEAR(field.caret->RectIn(node).center().x, start + TextWidth(field.text(), field.label->style), 1);
  // Zero means no limit.
  field.maxLength = 0;
  touch.Type(" and many more than there is room for");
  EXPECT_NEAR(field.caret->RectIn(node).center().x, 200, 1) << "long text moves along";
  Tap({0, 500});
  EXPECT_FALSE(field.focused()) << "a touch elsewhere ends it";
}

// --- Scrolling

struct ScrollTest : ControlsTest {
  // The window exists before the view that is added to it; the constructor then gives the view its
  // content and only after that switches the window on.
  Node& window = Hidden(Place::Center({}, {800, 600}));
  ScrollView& view = window.Add<ScrollView>();
  int notices = 0;
  ScrollTest() {
    view.content = window.AddChild("Content", Place::Top({}, {800, 3000}));
    view.onScrolled.Add(view, [this](Vec2) { ++notices; });
    window.SetActive(true);
  }
  // Zero at the top of the list, growing as the content is pushed up. With 3000 of content in a
  // window of 600 it ends at 2400.
  float y() const { return view.content->anchoredPosition().y; }
};

TEST_F(ScrollTest, AFlickRunsOnTheSameWayAtAnyFrameRateAndATouchCatchesIt) {
  engine.clock.timeScale = 0;  // lists move on under an advert
  Flick({0, -200}, {0, 200}, 6);
  const float released = y();
  const Vec2 speed = view.velocity;
  // 200 units in 6 frames of 1/60 second make 2000 units a second. Left alone, the list is
  // expected to run on for half that number, about 1000 units, which stays clear of the end at
  // 2400.
  EXPECT_NEAR(speed.y, 2000, 400);
  Wait(5);
  const float rest = y();
  EXPECT_NEAR(rest, released + speed.y / 2, 20);
  EXPECT_EQ(view.velocity, Vec2{});
  EXPECT_NEAR(view.NormalizedPosition().y, 1 - rest / 2400, 1e-4f);

  // The same start again with frames three times as long. The speed must fade with time and not by
  // a fixed share for each frame, or the list would rest elsewhere.
  view.content->SetAnchoredY(released);
  view.velocity = speed;
  Wait(5, 1.0 / 20);
  EXPECT_NEAR(y(), rest, 5);

  Node& row = view.content->AddChild("Row", Stretch{});
  row.Add<TouchArea>();
  auto& button = row.Add<Button>();
  auto& counter = row.Add<Counter>();
  button.onClick.Add(counter, &Counter::OnClicked);
  Flick({0, 200}, {0, -100}, 3);
  engine.Frame(kFrame);
  // The list is still coasting when this touch lands. It stops the list and is used up by that, so
  // the button in the row gets no click; the next Tap finds the list at rest and does click.
  Tap({});
  const float caught = y();
  Wait(1);
  EXPECT_EQ(y(), caught);
  EXPECT_EQ(counter.clicks, 0) << "the touch was for the list, not for the row";
  Tap({});
  EXPECT_EQ(counter.clicks, 1);
}

TEST_F(ScrollTest, GivesWayBeyondTheEdgeAndComesBackToRest) {
  touch.Down(0, {});
  touch.Move(0, {0, -300});
  engine.Frame(kFrame);
  // The finger went 300 beyond the edge, and the content follows by only a third to two thirds of
  // that.
  EXPECT_LT(y(), -100);
  EXPECT_GT(y(), -200);
  // The place follows from the finger's whole way since the press. Adding up softened steps would
  // not lead back to zero.
  touch.Move(0, {0, 0});
  EXPECT_NEAR(y(), 0, 0.1f) << "the finger finds the content where it took it";
  touch.Move(0, {0, -300});
  touch.Up(0, {0, -300});
  Wait(2);
  EXPECT_NEAR(y(), 0, 0.01f);
  notices = 0;
  Wait(1);
  EXPECT_EQ(notices, 0) << "at rest";
  view.elastic = false;
  Flick({0, -200}, {0, -100}, 3);
  EXPECT_NEAR(y(), 0, 0.01f);
}

TEST_F(ScrollTest, TheNearestViewThatCanMoveThatWayTakesTheDrag) {
  Node& inner = view.content->AddChild("Inner", Place::Top({}, {800, 400}));
  inner.SetActive(false);
  auto& row = inner.Add<ScrollView>();
  row.horizontal = true;
  row.vertical = false;
  row.content = inner.AddChild("Content", Place::Left({}, {2000, 400}));
  inner.SetActive(true);
  const auto moves = [&](Vec2 by) {
    const Vec2 outerBefore = view.content->anchoredPosition(), innerBefore = row.content->anchoredPosition();
    touch.Down(0, {0, 200});
    touch.Move(0, Vec2{0, 200} + by);
    touch.Up(0, Vec2{0, 200} + by);
    const bool outer = view.content->anchoredPosition() != outerBefore;
    const bool mine = row.content->anchoredPosition() != innerBefore;
    // Ends the coasting that the drag left behind, so that each call of moves starts from rest.
    view.Stop(), row.Stop();
    return std::string(outer ? "outer" : "") + (mine ? "inner" : "");
  };
  // The larger part of the way decides: 60 across against 20 up goes to the row, and the reverse
  // goes to the list around it.
  EXPECT_EQ(moves({-60, 20}), "inner");
  EXPECT_EQ(moves({20, 60}), "outer");
  row.vertical = true;  // but its content is no higher than its window
  EXPECT_EQ(moves({0, 60}), "outer");
}

// --- Long lists

void BuildRow(Node& node) {
  node.SetPlace(Place::Top({}, {800, 100}));
  node.Add<TouchArea>();
}

struct ListTest : ScrollTest {
  RecyclingList& list = window.Add<RecyclingList>();
  int filled = 0;
  ListTest() {
    // Rows are 100 high with a spacing of 10, so row i begins at i * 110, the distance that
    // ExpectRowsInPlace checks.
    list.rowTemplate = view.content->Build("Row", BuildRow);
    list.spacing = 10;
    list.onFill.Add(list, [this](int, ListRow&) { ++filled; });
  }
  // The window is covered, and every row stands where its entry belongs.
  void ExpectRowsInPlace() {
    for (int i = list.firstShown(); i < list.endShown(); ++i) ASSERT_TRUE(list.Row(i)) << i;
    for (const ListRow* row : view.content->GetAllInChildren<ListRow>()) {
      const Rect rect = row->node().RectIn(*view.content);
      // Measured from the end where row 0 lies: downwards from the top of the content, or upwards
      // from its bottom when the order is reversed.
      const float edge = list.order == RecyclingList::Order::FromTop ? -rect.max.y : rect.min.y;
      EXPECT_NEAR(edge, static_cast<float>(row->index()) * 110, 0.5f);
      EXPECT_LT(row->index(), list.rowCount());
    }
  }
};

TEST_F(ListTest, ShowsTenThousandRowsWithAFew) {
  for (const auto order : {RecyclingList::Order::FromTop, RecyclingList::Order::FromBottom}) {
    list.order = order;
    filled = 0;
    list.Setup(10'000);
    engine.Frame(kFrame);
    // Six rows cover the window, as 600 / 110 is 5.45. In the second round this also shows that
    // Setup goes back to the start and fills anew.
    EXPECT_EQ(filled, 6);
    EXPECT_EQ(list.firstShown(), 0);
    EXPECT_EQ(list.endShown(), 6);
    ExpectRowsInPlace();
    // The reversed list is scrolled by the opposite gestures, so the same numbers hold for both
    // orders.
    const float down = order == RecyclingList::Order::FromTop ? 1 : -1;
    for (int i = 0; i < 20; ++i) {
      Flick({0, -200 * down}, {0, 400 * down}, 4);
      Wait(0.2);
      ExpectRowsInPlace();
    }
    EXPECT_GT(list.firstShown(), 50);
    auto scrolled = list.ScrollTo(5'000, 2s, RecyclingList::Align::Center);
    // Stops halfway through the scroll of 2 seconds, where the rows must be right as well; the 1.1
    // seconds below carry it past the end.
    Wait(1);
    ExpectRowsInPlace();
    Wait(1.1);
    EXPECT_FALSE(scrolled.active());
    EXPECT_NEAR(list.Row(5'000)->node().RectIn(window).center().y, 0, 1);
    list.JumpTo(9'999);
    EXPECT_EQ(list.endShown(), 10'000);
    ExpectRowsInPlace();
  }
  // The nodes are used again: thousands of rows went by in both orders, and a handful of children
  // is left.
  EXPECT_LE(view.content->childCount(), 8);
}

TEST_F(ListTest, SetUpWhileHiddenItIsRightWhenShownAndTellsNobody) {
  root.SetPlace(Place::Center({}, {1080, 1920}));
  window.SetActive(false);
  // Without a height there is no centre to jump to, so the list has to remember the wish and carry
  // it out when the window gets its size.
  window.SetPlace(Place::Center({}, {800, 0}));
  list.Setup(100);
  list.JumpTo(50, RecyclingList::Align::Center);
  window.SetActive(true);
  window.SetPlace(Place::Center({}, {800, 600}));  // as a layout does in the first frame
  engine.Frame(kFrame);
  EXPECT_NEAR(list.Row(50)->node().RectIn(window).center().y, 0, 1);
  ExpectRowsInPlace();
  const int before = filled;
  engine.Frame(kFrame);
  // At rest, another frame must not fill rows again.
  EXPECT_EQ(filled, before);
  notices = 0;
  list.SetupInPlace(60);
  EXPECT_NEAR(list.Row(50)->node().RectIn(window).center().y, 0, 1);
  // Twenty rows end at 2190, far before the place of row 50, so the list has to move back to its
  // new end.
  list.SetupInPlace(20);
  EXPECT_EQ(list.endShown(), 20);
  list.Setup(3);
  engine.Frame(kFrame);
  ExpectRowsInPlace();
  EXPECT_EQ(notices, 0);
}

TEST_F(ListTest, MayBeSetUpAgainWhileItFillsARow) {
  list.onFill.Add(list, [this](int index, ListRow&) {
    // The second Setup starts inside the first one and fills row 3 again. The test for 50 items
    // keeps that from going round for ever, and the outer Setup must not carry on with its old
    // count.
    if (index == 3 && list.itemCount() == 50) list.Setup(5);
  });
  list.Setup(50);
  EXPECT_EQ(list.endShown(), 5);
  ExpectRowsInPlace();
}

TEST_F(ListTest, AGridsLastRowHasOnlyTheItemsThatAreLeft) {
  list.itemsPerRow = 4;
  list.rowTemplate = view.content->Build("Cells", [](Node& node) {
    BuildRow(node);
    node.Add<GridRow>();
    for (int i = 0; i < 4; ++i) node.AddChild("Cell");
  });
  list.Setup(10);
  // Ten items at four to a row make three rows. The last one holds 10 - 8 = 2, so its third cell
  // is switched off.
  EXPECT_EQ(list.endShown(), 3);
  const auto items = dynamic_cast<GridRow&>(*list.Row(2)).Items();
  EXPECT_EQ(items.size(), 2u);
  EXPECT_FALSE(list.Row(2)->node().children()[2]->active());
}

}  // namespace
}  // namespace gems
