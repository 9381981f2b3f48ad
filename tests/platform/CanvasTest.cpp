/*
 * Checks what the canvas draws, in which order, and what a finger hits, and that both agree. Most
 * tests build a small tree of marks, which write their names into a common string when drawn;
 * Drawn returns that string and Hit names the node under a point. Tests about the picture itself
 * read pixels from a surface in memory. The last two look at how Screen turns windows of different
 * shapes into canvas units.
 */
#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/CanvasRenderer.h"
#include "platform/canvas/HitTest.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/RectMask.h"
#include "platform/canvas/Screen.h"
#include "platform/draw/Surface.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

// Drawn empties this before each pass, so it holds the names of one pass, from back to front.
std::string drawn;

// Writes down when it is drawn, and how opaque.
struct Mark : Graphic {
  float reach = 0;
  void Draw(Painter& painter, const Rect&) override {
    drawn += node().name;
    // The opacity is written in percent and left out at full strength: half of a half gives
    // card25.
    if (painter.tint.a < 1) drawn += std::to_string(std::lround(painter.tint.a * 100));
    drawn += " ";
  }
  float Reach() const override { return reach; }
};

struct Broken : Graphic {
  void Draw(Painter&, const Rect&) override { throw std::runtime_error("no picture"); }
};

struct CanvasTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  Screen screen;
  // A tenth of 1080 x 1920, so one pixel covers ten canvas units.
  Surface surface{{.width = 108, .height = 192, .inMemory = true}};
  Painter painter{surface};
  CanvasRenderer renderer;

  CanvasTest() { screen.Resize(surface.width(), surface.height()); }

  // Marks are 100 x 100 and lie in the centre unless told otherwise, so they cover each other and
  // the order decides who is hit.
  Node& AddMark(Node& parent, const char* name, Vec2 at = {}) {
    Node& node = parent.AddChild(name, Place::Center(at, {100, 100}));
    node.Add<Mark>();
    return node;
  }
  std::string Drawn() {
    drawn.clear();
    renderer.Draw(painter);
    return drawn;
  }
  std::string Hit(Vec2 at = {}) {
    const Node* node = HitTest(at);
    return node ? node->name : "";
  }
  Pixels Picture() {
    renderer.Draw(painter);
    // The picture has to be presented before it is read back.
    surface.Present();
    return surface.Read();
  }
};

TEST_F(CanvasTest, ACanvasAddedAtRunTimeLiftsWhatIsBelowItForTheEyeAndTheFinger) {
  Node& bets = AddMark(scene.root(), "bets");
  Node& plus = AddMark(bets, "plus");
  Node& dim = AddMark(scene.root(), "dim");
  EXPECT_EQ(Drawn(), "bets plus dim ");
  EXPECT_EQ(Hit(), "dim");

  Canvas& canvas = bets.Add<Canvas>("Popover", 5);
  EXPECT_EQ(Drawn(), "dim bets plus ");
  EXPECT_EQ(Hit(), "plus");

  dim.Add<Canvas>("Popover", 5);  // the same place: the tree decides
  EXPECT_EQ(Drawn(), "bets plus dim ");
  // The layer name counts before the number: Toast at -1 still lies above Popover at 5.
  plus.Add<Canvas>("Toast", -1);
  EXPECT_EQ(Drawn(), "bets dim plus ");

  // The text stays the same for another reason: bets has lost its place in Popover and now lies
  // below dim, which has kept its own.
  canvas.ownOrder = false;
  EXPECT_EQ(Drawn(), "bets dim plus ");
  bets.Remove(canvas);
  // A disabled canvas hides its node instead of handing it back to the order of the tree, so plus
  // is gone.
  plus.Get<Canvas>()->SetEnabled(false);
  EXPECT_EQ(Drawn(), "bets dim ");
  EXPECT_THROW(bets.Add<Canvas>("Popovr"), std::invalid_argument);
}

TEST_F(CanvasTest, TouchesFallThroughACanvasThatTakesNone) {
  AddMark(scene.root(), "dim");
  Node& shown = AddMark(scene.root(), "shown");
  shown.Add<Canvas>("Tutorial").touchable = false;
  Node& button = AddMark(shown, "button");
  EXPECT_EQ(Hit(), "dim");
  // The button gets a canvas of its own, which takes touches again although the one above it does
  // not.
  button.Add<Canvas>("Tutorial", 1);
  EXPECT_EQ(Hit(), "button");
}

TEST_F(CanvasTest, GroupsFadeAndBlockAllThatIsBelowThem) {
  AddMark(scene.root(), "back");
  Node& menu = scene.root().AddChild("menu");
  auto& outer = menu.Add<CanvasGroup>();
  Node& card = AddMark(menu, "card");
  auto& inner = card.Add<CanvasGroup>();

  outer.alpha = inner.alpha = 0.5f;
  EXPECT_EQ(Drawn(), "back card25 ");
  outer.alpha = 0;  // unseen, but still there for the finger
  EXPECT_EQ(Drawn(), "back ");
  EXPECT_EQ(Hit(), "card");
  outer.blocksTouches = outer.interactable = false;
  EXPECT_EQ(Hit(), "back");
  EXPECT_FALSE(IsInteractable(card));
  // The card now answers for itself: the parent's alpha of 0 and its switched-off touches no
  // longer count, and its own 0.5 remains.
  inner.ignoreParentGroups = true;
  EXPECT_EQ(Drawn(), "back card50 ");
  EXPECT_EQ(Hit(), "card");
  EXPECT_TRUE(IsInteractable(card));
}

TEST_F(CanvasTest, WhatIsOutsideItsMaskOrTheScreenIsNeitherDrawnNorTouched) {
  Node& list = scene.root().AddChild("list", Place::Center({}, {300, 300}));
  // The list reaches from -150 to 150, and 50 off the top leaves a window that ends at 100.
  list.Add<RectMask>(Stretch{.top = 50});
  AddMark(list, "inside", {100, 0});
  AddMark(list, "half", {-100, 100});  // from 50 to 150, and the window ends at 100
  AddMark(list, "outside", {0, 250});
  // The mark covers 650 to 750, and the screen ends at 540. With a reach of 200 it begins at 450
  // and has to be drawn.
  Node& far = AddMark(scene.root(), "far", {700, 0});
  EXPECT_EQ(Drawn(), "inside half ");
  EXPECT_EQ(Hit({-100, 95}), "half");
  EXPECT_EQ(Hit({-100, 105}), "");

  far.Get<Mark>()->reach = 200;  // its shadow is in sight
  EXPECT_EQ(Drawn(), "inside half far ");
  // Flattened to no height, the list has no area left that a finger could meet.
  list.SetScale({1, 0});
  EXPECT_EQ(Hit({100, 0}), "");
}

TEST_F(CanvasTest, AGraphicThatFailsLeavesTheOthersAlone) {
  scene.root().AddChild("broken").Add<Broken>();
  AddMark(scene.root(), "next");
  EXPECT_EQ(Drawn(), "next ");
}

TEST_F(CanvasTest, TouchesGoThroughTheHolesOfThePictureAsItIsShown) {
  Pixels halves(2, 1);  // the left one can't be seen
  // The fourth byte of a pixel is its opacity. The right half is solid, the left one stays at zero
  // and below the hitAlpha of 0.5.
  halves.At(1, 0)[3] = 255;
  AddMark(scene.root(), "behind").SetSize({200, 200});
  Node& node = scene.root().AddChild("picture", Place::Center({}, {200, 200}));
  auto& image = node.Add<Image>(Sprite::FromPixels(halves));
  image.hitAlpha = 0.5f;
  EXPECT_EQ(Hit({-50, 0}), "behind");
  EXPECT_EQ(Hit({50, 0}), "picture");
  EXPECT_EQ(Hit({50, 90}), "picture");
  // The picture is twice as wide as high, so it shrinks to 100 in height and ends at 50; a touch
  // at 90 passes above it.
  image.preserveAspect = true;  // 200 x 100
  EXPECT_EQ(Hit({50, 90}), "behind");
  image.flipX = true;
  EXPECT_EQ(Hit({-50, 0}), "picture");
}

TEST_F(CanvasTest, PiecesFlyTheSameWayAtAnyFrameRateAndThenAreGone) {
  auto& burst = scene.root().AddChild("burst").Add<ParticleBurst>(
      Pieces{.life = 0.5f, .size = 200, .drag = 1, .gravity = 500});
  const Pixels empty = Picture();
  const auto play = [&](int frames) {
    // The same seed for each run gives the same pieces, so any difference would come from the
    // number of frames.
    Random random(5);
    burst.Clear();
    burst.Burst({}, random);
    // Nothing but the clock moves between the frames. A sixteenth of 0.25 is exact in binary, so
    // both runs end at the very same time and the pictures can be compared byte by byte.
    for (int i = 0; i < frames; ++i) clock.Advance(0.25 / frames);
    return Picture();
  };
  const Pixels once = play(1);
  EXPECT_NE(once.bytes, empty.bytes);
  EXPECT_EQ(play(16).bytes, once.bytes);
  EXPECT_TRUE(burst.IsFlying());
  // 0.25 + 0.3 is more than the life of 0.5.
  clock.Advance(0.3);
  EXPECT_FALSE(burst.IsFlying());
  EXPECT_EQ(Picture().bytes, empty.bytes);
}

TEST_F(CanvasTest, ThePanelsLayersLieOnEachOther) {
  Node& node = scene.root().AddChild("panel", Place::Center({}, {400, 400}));
  node.Add<Panel>(0.0f,
                  Panel::Layers{{.fill = Color{1, 0, 0}},
                                {.fill = Color{0, 1, 0}, .inset = Stretch::All(100)},
                                {.fill = Color{0, 0, 1}, .inset = Stretch::All(100), .additive = true}});
  const Pixels picture = Picture();
  const auto colorAt = [&](int x) {
    const uint8_t* p = picture.At(x, 96);
    return Color{p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f};
  };
  // 15 pixels are 150 units, outside the inner layers, which end 100 from the centre. In the
  // centre green covers red, and blue is added to it.
  EXPECT_EQ(colorAt(54 - 15), (Color{1, 0, 0}));
  EXPECT_EQ(colorAt(54), (Color{0, 1, 1}));
}

TEST(Screen, TheCanvasFitsEveryWindow) {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  Screen screen;
  struct {
    int width, height;
    float match;
    Vec2 size;
  } const windows[] = {
      {1080, 1920, 0, {1080, 1920}},
      {540, 1200, 0, {1080, 2400}},   // a taller phone
      {1536, 2048, 1, {1440, 1920}},  // a tablet
      {2160, 1920, 0.5f, {1527.35f, 1357.65f}},
  };
  // Match 0 keeps the width at 1080: 1200 x 1080 / 540 = 2400. Match 1 keeps the height at 1920:
  // 1536 x 1920 / 2048 = 1440. At 0.5 the two scales, 2 and 1, are averaged as powers, which gives
  // 1.4142, and 2160 / 1.4142 = 1527.35.
  for (const auto& window : windows) {
    screen.Resize(window.width, window.height);
    screen.SetMatch(window.match);
    EXPECT_NEAR(scene.root().Width(), window.size.x, 0.01f) << window.width;
    EXPECT_NEAR(scene.root().Height(), window.size.y, 0.01f) << window.width;
  }
}

TEST(Screen, TheSafeAreaFollowsTheNotchAndPointsAreConverted) {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  Screen screen;
  Node& safe = scene.root().AddChild("safe");
  safe.Add<SafeArea>();
  screen.Resize(540, 1200, {.bottom = 20, .top = 50});
  // One pixel is two units here. The canvas runs from -1200 to 1200, the bottom inset takes 40 and
  // the notch 100.
  EXPECT_EQ(safe.RectIn(scene.root()), (Rect{{-540, -1160}, {540, 1100}}));
  EXPECT_EQ(screen.safeArea(), safe.RectIn(scene.root()));
  // Pixels count down from the top and canvas units up from the centre, so pixel row 0 is 1200.
  EXPECT_EQ(screen.CanvasFromPixel({540, 0}), (Vec2{540, 1200}));
  // The centre of the safe area lies at -30, and (1200 + 30) / 2 = 615.
  EXPECT_EQ(screen.PixelFromCanvas(safe.WorldCenter() * kUnitsPerWorld), (Vec2{270, 615}));
}

}  // namespace
}  // namespace gems
