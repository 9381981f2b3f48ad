/*
 * Paints small scenes into a surface in memory and reads the pixels back, to test what the painter
 * draws and what it keeps from one frame to the next. Canvas::Frame puts each picture between
 * Begin and End, presents and reads it; At then looks up single points and Near compares them with
 * some tolerance. Where the saving of work matters, the tests look at the painter's statistics,
 * because the picture does not show it. The tests at the end need no canvas and deal with the
 * alpha of sprites, the letters of fonts and the layout of text.
 */
#include <SDL_render.h>
#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <functional>
#include <thread>

#include "platform/draw/Fonts.h"
#include "platform/draw/Painter.h"
#include "platform/draw/PixelTexture.h"
#include "platform/draw/Surface.h"

namespace gems {
namespace {

constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1};

// A canvas of 100 x 100 units without a display, two pixels to the unit.
class Canvas : public testing::Test {
 protected:
  Surface surface{{.width = 200, .height = 200, .inMemory = true}};
  // Built on the surface, so it has to be declared after it and goes away before it.
  Painter painter{surface};

  template <typename Draw>
  void Frame(Draw draw) {
    painter.Begin(2);
    draw();
    painter.End();
    surface.Present();
    // The picture is kept here, so At can be asked as often as needed until the next Frame
    // replaces it.
    _picture = surface.Read();
  }

  // In canvas units: the origin in the middle, y up.
  Color At(float x, float y) const {
    // The point (20, 39.5) becomes the pixel (140, 21). Points must stay inside the canvas: x from
    // -50 to just below 50, y from just above -50 to 50.
    const uint8_t* pixel = _picture.At(static_cast<int>(100 + x * 2), static_cast<int>(100 - y * 2));
    return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255};
  }

 private:
  Pixels _picture;
};

// Judges by the channel that is furthest off and leaves alpha out. The usual 0.03 allows about 7
// of 255 steps.
testing::AssertionResult Near(Color a, Color b, float tolerance = 0.03f) {
  const float difference = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
  if (difference <= tolerance) return testing::AssertionSuccess();
  return testing::AssertionFailure() << a.r << ' ' << a.g << ' ' << a.b << " is not " << b.r << ' ' << b.g
                                     << ' ' << b.b;
}

Pixels OneColor(int width, int height, Color color) {
  Pixels pixels(width, height);
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    // Fractions are cut off, not rounded: 0.5 becomes 127.
    pixels.bytes[i] = static_cast<uint8_t>(color.r * 255),
    pixels.bytes[i + 1] = static_cast<uint8_t>(color.g * 255);
    pixels.bytes[i + 2] = static_cast<uint8_t>(color.b * 255),
                     pixels.bytes[i + 3] = static_cast<uint8_t>(color.a * 255);
  }
  return pixels;
}

TEST_F(Canvas, BoxHasItsColoursFromTopToBottomAndRoundCorners) {
  Frame([&] { painter.Box({{0, 0}, {40, 40}}, 10, {{kRed, 0}, {kGreen, 0.5f}, {kBlue, 1}}); });
  // Half a unit below the edge the gradient has already gone 0.5 / 20 of the way from red to
  // green, hence the wider tolerance.
  EXPECT_TRUE(Near(At(20, 39.5f), kRed, 0.07f));
  EXPECT_TRUE(Near(At(20, 20), kGreen, 0.06f));
  EXPECT_TRUE(Near(At(20, 0.5f), kBlue, 0.07f));
  // Inside the box but outside its round corner: the point is about 13.4 from the corner's centre
  // at (10, 30), and the radius is 10.
  EXPECT_TRUE(Near(At(0.5f, 39.5f), Color::Black()));
  EXPECT_TRUE(Near(At(-0.5f, 20), Color::Black()));
  EXPECT_TRUE(Near(At(20, 40.5f), Color::Black()));
}

TEST_F(Canvas, ShadowOfAnySizeKeepsTheRestOfThePicture) {
  // The odd step lets the shadow's size fall on many fractions of a pixel. The point that is
  // checked lies 15 units left of the shadow, where the red must be untouched.
  for (float width = 20; width < 80; width += 0.37f) {
    Frame([&] {
      painter.Box({{-50, -50}, {50, 50}}, 0, kRed);
      painter.Soft({{-30, -30}, {width - 30, width - 30}}, 5, 6,
                   kBlue);  // the first one lies at the edge of its texture
    });
    ASSERT_TRUE(Near(At(-45, 45), kRed)) << width;
  }
}

TEST_F(Canvas, CoversOrAddsLightInTheOrderOfTheCalls) {
  Frame([&] {
    painter.Box({{-20, -20}, {20, 20}}, 0, kRed);
    painter.additive = true;
    painter.Box({{-20, -20}, {20, 20}}, 0, kGreen.WithAlpha(0.5f));
    painter.additive = false;
    painter.tint.a = 0.5f;
    painter.Box({{0, -20}, {20, 20}}, 0, kBlue);
  });
  // Half of the green light is added to red and gives (1, 0.5, 0). The tint then halves the blue,
  // which covers the right side by half: (0.5, 0.25, 0.5).
  EXPECT_TRUE(Near(At(-10, 0), {1, 0.5f, 0}));
  EXPECT_TRUE(Near(At(10, 0), {0.5f, 0.25f, 0.5f}));
}

TEST_F(Canvas, NothingLeavesTheClipEvenWhenItIsTurned) {
  const Sprite sprite = Sprite::FromPixels(OneColor(8, 8, kRed));
  TextLayout text;
  text.Set("MMMMMMMM", {.size = 30}, {100, 30});
  const std::array<MeshPoint, 3> mesh{{{{-50, -50}, kRed, {}}, {{50, -50}, kRed, {}}, {{0, 50}, kRed, {}}}};
  const std::array<uint16_t, 3> corners{0, 1, 2};
  Frame([&] {
    // The clip stays upright while the transform turns what is painted, so each of the three kinds
    // has to be cut along slanting lines.
    painter.clip = Rect{{-10, -10}, {10, 10}};
    painter.transform = {0.8f, 0.6f, -0.6f, 0.8f, 0, 0};
    painter.Image(sprite, {{-40, -5}, {40, 5}});
    painter.Text(text, {-50, 15}, {.color = kRed});
    painter.Mesh({}, mesh, corners);
  });
  for (int i = 0; i < 200; ++i)
    for (int j = 0; j < 200; ++j) {
      // The centres of the pixels: i = 0 gives -49.75 and i = 199 gives 49.75.
      const float x = float(i) / 2 - 49.75f, y = 49.75f - float(j) / 2;
      if (std::abs(x) > 10 || std::abs(y) > 10) ASSERT_TRUE(Near(At(x, y), Color::Black())) << x << ' ' << y;
    }
  // Makes sure that the clip did not simply remove everything.
  EXPECT_TRUE(Near(At(0, 0), kRed));
}

TEST_F(Canvas, AnAreaWithoutHeightPaintsNothing) {
  const Sprite sprite = Sprite::FromPixels(OneColor(8, 8, kRed));
  Frame([&] { painter.Image(sprite, {{-45, 0}, {45, 0}}); });
  EXPECT_EQ(painter.statistics().triangles, 0);
}

struct WithoutOpenGl {
  WithoutOpenGl() { setenv("SDL_VIDEODRIVER", "dummy", 1); }
  ~WithoutOpenGl() { unsetenv("SDL_VIDEODRIVER"); }
};
// WithoutOpenGl comes first among the bases, so the variable is set before Canvas opens its
// surface and is removed only after the surface is gone.
struct SoftwareCanvas : WithoutOpenGl, Canvas {};

TEST_F(SoftwareCanvas, LargePicturesFromTheEndOfTheAtlasShowThemselves) {
  const Color colors[] = {kGreen, kGreen, kGreen, kRed};
  // One corner is a little different, so this is not a single even tint, yet the difference of
  // 0.01 is too small for Near to mind.
  const Corners nearlyEven{Color::White(), Color::White(), Color::White(), Color(0.99f, 1, 1)};
  Frame([&] {
    // Each picture covers the one before, so the whole canvas must end up in the red of the last.
    for (const Color& color : colors)
      painter.Image(Sprite::FromPixels(OneColor(1000, 1000, color)), {{-500, -500}, {500, 500}}, nearlyEven);
  });
  for (float x = -45; x < 50; x += 10)
    for (float y = -45; y < 50; y += 10) ASSERT_TRUE(Near(At(x, y), kRed)) << x << ' ' << y;
}

TEST_F(Canvas, FillShowsThePartOnItsSide) {
  const Sprite sprite = Sprite::FromPixels(OneColor(8, 8, kRed));
  // Of a width of 40, an amount of 0.3 shows 12 units, from -20 to -8. A radial fill of 0.25 from
  // the top covers the quarter up to the right side, or up to the left one when it runs the other
  // way; from the right it goes on downwards.
  const struct {
    Fill fill;
    Vec2 shown, hidden;
  } cases[] = {
      {{.from = Fill::Side::Left, .amount = 0.3f}, {-15, 0}, {15, 0}},
      {{.from = Fill::Side::Top, .amount = 0.3f}, {0, 15}, {0, -15}},
      {{.kind = Fill::Kind::Radial, .from = Fill::Side::Top, .amount = 0.25f}, {10, 10}, {-10, 10}},
      {{.kind = Fill::Kind::Radial, .from = Fill::Side::Top, .amount = 0.25f, .clockwise = false},
       {-10, 10},
       {10, 10}},
      {{.kind = Fill::Kind::Radial, .from = Fill::Side::Right, .amount = 0.25f}, {10, -10}, {10, 10}},
  };
  for (const auto& [fill, shown, hidden] : cases) {
    Frame([&] { painter.Filled(sprite, {{-20, -20}, {20, 20}}, fill); });
    EXPECT_TRUE(Near(At(shown.x, shown.y), kRed));
    EXPECT_TRUE(Near(At(hidden.x, hidden.y), Color::Black()));
  }
}

TEST_F(Canvas, TilesScrollWithoutSeams) {
  // The left half of the tile is red and the right half blue. An offset of 0.5 moves it by half a
  // tile, so the area begins with blue.
  Pixels halves = OneColor(16, 16, kRed);
  for (int y = 0; y < 16; ++y)
    for (int x = 8; x < 16; ++x) halves.At(x, y)[0] = 0, halves.At(x, y)[2] = 255;
  const Sprite sprite = Sprite::FromPixels(halves);
  Frame([&] { painter.Tiled(sprite, {{-40, -40}, {40, 40}}, {20, 20}, {0.5f, 0}); });
  EXPECT_TRUE(Near(At(-35, 0), kBlue));
  EXPECT_TRUE(Near(At(-25, 0), kRed));
  EXPECT_TRUE(Near(At(-15, 0), kBlue));
  // Walks across the borders of the tiles at -20, 0 and 20, where a gap would let the black ground
  // through.
  for (float y = -39; y < 39; y += 0.5f) EXPECT_TRUE(Near(At(-25, y), kRed)) << y;

  // At 40 pixels its height is rounded down from 13.3, and the rasteriser makes it only 39 wide.
  const Sprite ground = Sprite::FromBytes(
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="30" height="10"><path d="M-9-9H39V19H-9Z" fill="#F00"/></svg>)");
  Frame([&] { painter.Tiled(ground, {{-40, -3}, {40, 3}}, {20, 6}, {}); });
  for (float x = -39; x < 39; x += 0.5f) EXPECT_TRUE(Near(At(x, 0), kRed)) << x;
}

TEST_F(Canvas, ScaleTweenReusesPixelsAndEndsSharp) {
  const Sprite gem = Sprite::Load("art/gem-m");
  int made = 0;
  const auto draw = [&](float scale) {
    Frame([&] {
      painter.transform = {scale, 0, 0, scale, 0, 0};
      painter.Image(gem, {{-20, -20}, {20, 20}});
    });
    made += painter.statistics().rasterised;
  };
  for (int i = 1; i <= 60; ++i) draw(float(i) / 60);
  // All 60 sizes of the growing picture share the pixels that were made once.
  EXPECT_EQ(made, 1);
  // When the size holds still, the picture is made once more to be sharp, and not again in each of
  // the 20 frames.
  for (int i = 0; i < 20; ++i) draw(0.4f);
  EXPECT_EQ(made, 2);
}

TEST_F(Canvas, TilesThatGrowKeepTheirPixels) {
  const Sprite gem = Sprite::Load("art/gem-m");
  int made = 0;
  for (float scale = 1; scale < 3; scale += 0.05f) {
    Frame([&] { painter.Tiled(gem, {{-50, -50}, {50, 50}}, gem.size() * scale); });
    made += painter.statistics().rasterised;
  }
  EXPECT_EQ(made, 1);
}

TEST_F(Canvas, PictureThatTakesTooLongAppearsInALaterFrame) {
  const Sprite red = Sprite::FromPixels(OneColor(60, 60, kRed));
  const auto draw = [&](float size) {
    Frame([&] { painter.Image(red, Rect::FromCenter({}, {size, size})); });
  };
  using namespace std::chrono_literals;
  // With no patience the painter does not wait for a picture that is not ready, so the first
  // frames may lack it. The loop gives it up to 200 frames with 5 ms between them.
  painter.SetPatience(0ms);
  draw(10);
  for (int frame = 0; frame < 200 && !Near(At(0, 0), kRed); ++frame) {
    std::this_thread::sleep_for(5ms);
    draw(10);
  }
  EXPECT_TRUE(Near(At(0, 0), kRed));
  // In another size it never goes away again.
  for (const float size : {30.0f, 60.0f}) {
    // Only one frame for each new size: until the right pixels are ready, those of another size
    // have to stand in.
    draw(size);
    EXPECT_TRUE(Near(At(0, 0), kRed)) << size;
  }
}

TEST_F(Canvas, FullAtlasMakesRoomAndStillShowsTheRightPictures) {
  for (int i = 0; i < 36; ++i) {
    // The lowest three bits of i are the channels: 5 gives red and blue. Red changes with each
    // step, so a picture left over from the step before would be noticed.
    const Color color{float(i % 2), float(i / 2 % 2), float(i / 4 % 2)};
    const Sprite sprite = Sprite::FromPixels(OneColor(1000, 1000, color));
    Frame([&] { painter.Image(sprite, {{-500, -500}, {500, 500}}); });
    ASSERT_TRUE(Near(At(0, 0), color)) << i;
  }
  // The 36 pictures must not each add to the atlas; old ones have to give up their place.
  EXPECT_LE(painter.statistics().atlasPages, 6);
}

TEST_F(Canvas, RubbedPictureShowsWhatIsBelow) {
  PixelTexture layer(OneColor(40, 40, kRed));
  const auto draw = [&] {
    painter.Box({{-20, -20}, {20, 20}}, 0, kGreen);
    painter.Texture(layer, {{-20, -20}, {20, 20}});
  };
  Frame(draw);
  EXPECT_TRUE(Near(At(-10, 10), kRed));
  // The line runs at a height of 30 and reaches 10 to either side, so it clears 20 to 40 of the 40
  // rows. On the canvas that is everything above 0.
  layer.Rub({0, 30}, {40, 30}, 10, 0);  // the upper half
  Frame(draw);
  EXPECT_TRUE(Near(At(-10, 10), kGreen));
  EXPECT_TRUE(Near(At(-10, -10), kRed));
  EXPECT_NEAR(layer.RubbedAway(), 0.5f, 0.03f);
}

// A ground, a light that moves or not, things that cover and add light, and a picture that can be changed.
struct Scene {
  Painter& painter;
  PixelTexture texture{OneColor(8, 8, kBlue)};
  TextLayout text{};
  float light = 0, ball = 0;

  void operator()() {
    painter.Box({{-60, -60}, {60, 60}}, 0, {kGreen, kBlue});
    painter.additive = true;
    painter.Glow(Rect::FromCenter({light, 0}, {90, 90}), kRed.WithAlpha(0.5f));
    painter.additive = false;
    for (int i = 0; i < 5; ++i)
      painter.Box(Rect::FromCenter({-20 + float(i) * 9, 10}, {40, 50}), 8, kRed.WithAlpha(0.2f));
    painter.Texture(texture, {{10, -40}, {40, -10}}, {Color::White(), kRed, kRed, Color::White()});
    // Set in every frame, as a real caller may do; the same text in the same room counts as no
    // change.
    text.Set("Still", {.size = 30}, {90, 40});
    painter.Text(text, {-45, 30}, {.outline = 2});
    painter.Box(Rect::FromCenter({ball, -5}, {10, 10}), 5, Color::White().WithAlpha(0.9f));
  }
};

TEST_F(Canvas, WhatStandsStillIsPaintedOnceAndLooksTheSame) {
  Scene scene{painter};
  SDL_RendererInfo renderer{};
  SDL_GetRendererInfo(surface.renderer(), &renderer);
  // The check of the triangles is left out for the software renderer, while the picture must stay
  // the same with either.
  const bool isSoftware = renderer.flags & SDL_RENDERER_SOFTWARE;  // keeps nothing
  const auto whole = [&] {
    std::vector<Color> colors;
    for (int y = -49; y < 50; y += 2)
      for (int x = -49; x < 50; x += 2) colors.push_back(At(float(x), float(y)));
    return colors;
  };
  const auto expectSame = [](const std::vector<Color>& a, const std::vector<Color>& b) {
    for (size_t i = 0; i < a.size(); ++i) ASSERT_TRUE(Near(a[i], b[i], 3.5f / 255)) << "at " << i;
  };
  // The changes add up: the light stays at 20 when the ball moves. The first entry changes nothing
  // and tests the scene as it starts.
  const auto changes = std::to_array<std::function<void()>>({
      [] {},
      [&] { scene.light = 20; },  // behind what is kept
      [&] { scene.ball = 33; },   // in front of it, from one tile to another
      [&] {
        scene.texture.Rub({0, 4}, {8, 4}, 3, 0);
      },
  });
  for (const auto& change : changes) {
    change();
    // Frame takes its argument by value; the reference lets all frames paint from the same texture
    // and text layout.
    Frame(std::ref(scene));
    const std::vector<Color> first = whole();
    const int triangles = painter.statistics().triangles;
    for (int frame = 0; frame < 100; ++frame) Frame(std::ref(scene));
    expectSame(whole(), first);
    // Once the scene has stood still, less than half of the triangles may be left, as the resting
    // parts come from what was kept.
    if (!isSoftware) EXPECT_LT(painter.statistics().triangles, triangles / 2);
  }
}

TEST_F(Canvas, DimmedLightStaysAsBrightOverWhatMoves) {
  for (int frame = 0; frame < 30; ++frame) {
    Frame([&] {
      painter.Box(Rect::FromCenter({float(frame % 5), 0}, {80, 80}), 8, Color::White());
      painter.additive = true;
      painter.Box(Rect::FromCenter({}, {70, 70}), 8, Color::White());  // no whiter than white
      painter.additive = false;
      for (int i = 0; i < 4; ++i)
        painter.Box(Rect::FromCenter({}, {70, 70}), 8, Color::Black().WithAlpha(0.16f));
    });
    // White light on white stays at 1. Four layers of black at 0.16 then leave 0.84 to the fourth
    // power, which is about 0.498. Had the sum been kept above white, the result would be too
    // bright.
    ASSERT_TRUE(Near(At(-10, 10), Color::White() * Color(0.5f, 0.5f, 0.5f))) << "in frame " << frame;
  }
}

TEST_F(Canvas, LargeLightsLookTheSameTogetherAsOneByOne) {
  const Color blue = Color::Hex(0x102040), red = Color::Hex(0x301020);
  const auto draw = [&](const Gradient& ground, bool together) {
    const auto between = [&] {
      // A tiny box painted between two lights keeps them from being joined into one. It sits in
      // the corner at (48, 48), away from the points that are compared.
      if (!together) painter.Box(Rect::FromCenter({48, 48}, {1, 1}), 0.5f, kRed);
    };
    between();
    painter.Box({{-60, -60}, {60, 60}}, 0, ground);
    between();
    painter.additive = true;
    painter.Glow(Rect::FromCenter({10, 5}, {500, 500}), Color::Hex(0x305080, 0.8f));
    between();
    painter.additive = false;
    painter.Glow(Rect::FromCenter({-200, 0}, {460, 460}), Color::Hex(0x8A3408, 0.6f));
    between();
  };
  // One ground fades evenly, the other changes colour within a hundredth of its height, where
  // joined painting would most easily go wrong.
  for (const Gradient& ground : {Gradient{blue, red}, Gradient{{blue, 0.5f}, {red, 0.51f}}}) {
    Frame([&] { draw(ground, false); });
    std::vector<Color> apart;
    for (int x = -48; x < 48; x += 4) apart.push_back(At(float(x), float(x) / 2));
    Frame([&] { draw(ground, true); });
    for (int x = -48, i = 0; x < 48; x += 4, ++i)
      EXPECT_TRUE(Near(At(float(x), float(x) / 2), apart[size_t(i)], 4.5f / 255)) << x;
  }
}

TEST_F(Canvas, EverythingIsThereAgainAfterTheGraphicsMemoryWasLost) {
  const Sprite sprite = Sprite::FromPixels(OneColor(8, 8, kRed));
  const PixelTexture texture(OneColor(8, 8, kGreen));
  TextLayout letter;
  // A full block, so that the middle of the letter is solid colour and can be checked like a box.
  letter.Set("\u2588", {.size = 40}, {40, 40});
  const auto draw = [&] {
    painter.Image(sprite, {{-40, 0}, {0, 40}});
    painter.Texture(texture, {{0, 0}, {40, 40}});
    painter.Text(letter, {-40, 0}, {.color = kBlue});
  };
  for (int time = 0; time < 2; ++time) {
    Frame(draw);
    EXPECT_TRUE(Near(At(-20, 20), kRed));
    EXPECT_TRUE(Near(At(20, 20), kGreen));
    EXPECT_TRUE(Near(At(-20, -20), kBlue));
    // The second round uses the same sprite, texture and layout as before, so the painter must
    // bring all of them back by itself.
    painter.StartAgain();
  }
}

TEST(Sprite, TouchesMissTheTransparentParts) {
  const Sprite gem = Sprite::Load("art/gem-m");
  EXPECT_EQ(gem.AlphaAt({0.5f, 0.5f}), 1);
  // A corner of the picture, where the gem's outline leaves nothing to touch.
  EXPECT_EQ(gem.AlphaAt({0.02f, 0.98f}), 0);
  EXPECT_FALSE(Sprite::Load("art/no-such-picture"));
  EXPECT_FALSE(Sprite::FromBytes("not a picture"));
}

TEST(Fonts, KnowTheScriptsOfPeoplesNames) {
  Fonts& fonts = Fonts::Get();
  // The loop also runs over the zero that ends the literal, which the condition below leaves out.
  for (const char32_t letter : U"ZŽŁΩЖשعगกあ가漢")
    if (letter)
      EXPECT_TRUE(fonts.Has(fonts.FaceFor(Font::Bold, letter), letter)) << std::hex << uint32_t{letter};
}

TEST(TextLayout, FitsItsRoom) {
  const std::string sentence = "One sentence that is far too long for a single line of this room";
  const struct {
    const char* name;
    TextStyle style;
    int lines;
    bool overflows;
  } cases[] = {
      {"sticks out", {.size = 40}, 1, true},
      {"wraps", {.size = 40, .wrap = true}, 4, false},
      {"shrinks to one line", {.size = 40, .minSize = 8}, 1, false},
      {"shrinks and wraps", {.size = 90, .minSize = 8, .wrap = true}, 4, false},
      {"is cut with dots", {.size = 40, .cut = true}, 1, true},
      {"is cut after the last line that fits", {.size = 60, .wrap = true, .cut = true}, 2, true},
  };
  for (const auto& [name, style, lines, overflows] : cases) {
    TextLayout layout;
    layout.Set(sentence, style, {360, 210});
    EXPECT_EQ(layout.lineCount(), lines) << name;
    EXPECT_EQ(layout.overflows(), overflows) << name;
    // Text that overflows without being cut sticks out of its room, so only the other rows must
    // keep within it. Text cut with dots counts as overflowing and still has to fit.
    if (!overflows || style.cut) EXPECT_LE(layout.size().x, 360.5f) << name;
    if (!overflows || style.cut) EXPECT_LE(layout.size().y, 210.5f) << name;
  }
}

TEST(TextLayout, ReadsTagsUnlessTheTextIsSomebodyElses) {
  const struct {
    const char* text;
    bool tags;
    int characters;
  } cases[] = {
      {"<color=#FF0000>ab</color>", true, 2},
      {"<color=#FF0000>ab</color>", false, 25},
      {"a<br>b", true, 3},
      {"<i>a</i><b>b</b>", true, 2},
      {"1 <2> 3", true, 7},
      {"a < b", true, 5},
      {"<sprite name=\"gem-m\"> 5", true, 3},
      {"\xFF\xC3", true, 2},  // broken UTF-8
  };
  // Without tags each character counts: 15 for the opening tag, 2 for the text and 8 for the
  // closing one make 25. A line break or a sprite counts as one, an unknown tag such as <2> stays
  // as text, and each broken byte becomes one character.
  for (const auto& [text, tags, characters] : cases) {
    TextLayout layout;
    layout.Set(text, {.tags = tags}, {});
    EXPECT_EQ(layout.characterCount(), characters) << text;
  }
}

TEST(TextLayout, SizeTagsTakeEverySpelling) {
  // From a size of 40, 150%, +20 and +50% all lead to 60.
  const TextStyle style{.size = 40};
  for (const char* tag :
       {"<size=60>", "<size=150%>", "<size=%150>", "<size=+20>", "<size=20+>", "<size=+50%>"})
    EXPECT_NEAR(TextWidth(std::string(tag) + "Gems", style), TextWidth("Gems", {.size = 60}), 0.01f) << tag;
}

TEST(TextLayout, CounterKeepsItsWidthWithEvenDigits) {
  const TextStyle style{.evenDigits = true};
  // Without even digits a 1 is usually narrower than an 8, and a running counter would tremble.
  EXPECT_FLOAT_EQ(TextWidth("1.111", style), TextWidth("8.888", style));
}

TEST(TextLayout, SettingTheSameAgainChangesNothing) {
  TextLayout layout;
  EXPECT_TRUE(layout.Set("Play", {}, {100, 50}));
  EXPECT_FALSE(layout.Set("Play", {}, {100, 50}));
  // The room belongs to the comparison too, since the same text may break or shrink differently in
  // 90 than in 100.
  EXPECT_TRUE(layout.Set("Play", {}, {90, 50}));
}

}  // namespace
}  // namespace gems
