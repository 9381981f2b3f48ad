/*
 * Covers nine prizes with a foil that is rubbed off pixel by pixel, and pays once enough of it is
 * gone. BuildScratchPage lays out the prizes, puts the Foil over them and gives it an image and a
 * meter. Renew paints a fresh foil in the colours of the mood; each touch or drag then goes
 * through Rub, which wipes the texture, moves the meter and ends the game.
 */
#include "demo/DemoScreen.h"
#include "platform/base/Random.h"
#include "platform/canvas/RawImage.h"
#include "platform/canvas/Touch.h"
#include "platform/data/Format.h"
#include "ui/theme/Bodies.h"

namespace gems::demo {
namespace {

constexpr int kWidth = 460, kHeight = 400;  // pixels of the foil
constexpr float kEnough = 0.55f;            // of it is gone

bool IsInCorner(int x, int y) {
  constexpr float kRadius = 20;
  // Folds the four corners into one by taking the distance to the nearer edge: x = 459 becomes 0.
  // There, pixel 0, 0 is 28.3 from 20, 20 and so outside the curve, while 10, 10 is 14.1 away and
  // inside.
  const Vec2 at{static_cast<float>(std::min(x, kWidth - 1 - x)),
                static_cast<float>(std::min(y, kHeight - 1 - y))};
  return at.x < kRadius && at.y < kRadius && Distance(at, {kRadius, kRadius}) > kRadius;
}

// Brushed metal in the mood's own colour.
Pixels MakeFoil(const Mood& mood) {
  Pixels foil(kWidth, kHeight);
  // The seed is fixed, so the strokes are the same on each foil.
  Random random(7);
  for (int y = 0; y < kHeight; ++y) {
    // One value for a whole row, which gives the long strokes of a brush.
    const float brushed = random.Between(-0.05f, 0.05f);
    for (int x = 0; x < kWidth; ++x) {
      const float sheen = 0.5f + 0.5f * std::sin(static_cast<float>(x + y) * 0.02f);
      // The sheen goes from 0 to 1, so the share of the second colour stays between about 0.2 and
      // 0.7.
      const Color color = Mix(mood.raised, mood.dim, Clamp01(0.25f + 0.4f * sheen + brushed));
      uint8_t* pixel = foil.At(x, y);
      pixel[0] = static_cast<uint8_t>(color.r * 255);
      pixel[1] = static_cast<uint8_t>(color.g * 255);
      pixel[2] = static_cast<uint8_t>(color.b * 255);
      pixel[3] = IsInCorner(x, y) ? 0 : 255;
    }
  }
  return foil;
}

// The finger rubs the foil away; when enough is gone, the rest goes by itself.
class Foil : public Component, public ITouchPress, public ITouchDrag {
 public:
  Ref<RawImage> image;
  Ref<Meter> meter;

  void OnEnable() override { Renew(); }
  void Renew() {
    // The last foil may still be fading, and that fade would take the new one with it.
    KillTweens(*image);
    image->color = Color::White();
    image->texture = std::make_shared<PixelTexture>(MakeFoil(MoodOf(node())));
    meter->Show(0);
    _done = false;
  }

  void OnTouchDown(const Touch& touch) override { Rub(touch.position, touch.position); }
  void OnTouchUp(const Touch&) override {}
  void OnDragBegin(const Touch&) override {}
  // Rubs from the last position to this one, so that a fast finger leaves a line and not single
  // dots.
  void OnDrag(const Touch& touch) override { Rub(touch.position - touch.delta, touch.position); }
  void OnDragEnd(const Touch&) override {}

 private:
  void Rub(Vec2 from, Vec2 to) {
    if (_done) return;
    const Affine toNode = node().ToCanvas().Inverse();
    const Rect rect = node().LocalRect();
    // From the node's units to pixels of the foil. The window is 1016 - 2 * 48 = 920 wide, so 200
    // units from the left edge become pixel 100.
    const Vec2 scale = Vec2{kWidth, kHeight} / rect.size();
    image->texture->Rub((toNode * from - rect.min) * scale, (toNode * to - rect.min) * scale, 34);
    // Measured against what is needed, not the whole foil: with 0.22 rubbed away the meter shows
    // 0.4, and it is full at 0.55.
    meter->Show(image->texture->RubbedAway() / kEnough);
    if (image->texture->RubbedAway() < kEnough) return;
    // From here on Rub returns at once, so a foil pays one time until Renew.
    _done = true;
    Tween::Fade(image, 0, 0.4s);
    GetInParents<DemoScreen>()->Earn(9000);
  }

  bool _done = false;
};

}  // namespace

void BuildScratchPage(Node& page) {
  Node& card = Card(page, Place::Top({0, -190}, {1016, 900}));
  Glow(card, Place::Center({}, {1100, 1000}), Warm::Deep.WithAlpha(0.5f));
  Node& window = card.AddChild("Window", Stretch::All(48));
  // 9000 is here three times, and it is the sum that Rub pays.
  constexpr int64_t kPrizes[] = {5000, 2000, 20000, 1500, 9000, 5000, 9000, 400, 9000};
  for (int i = 0; i < 9; ++i) {
    const float column = static_cast<float>(i % 3 - 1), row = static_cast<float>(i / 3 - 1);
    // The y axis points up, so the row is turned round: the first field goes to -304, 264, at the
    // top left.
    Node& field = Well(window, Place::Center({column * 304, row * -264}, {290, 250}));
    Gem(field, Place::Top({0, -28}, {120, 120}));
    Label(field, Place::Bottom({0, 24}, {250, 70}), FormatNumber(kPrizes[i], "#,0", kAmountStyle),
          Type::Row.Sized(56));
  }

  // Added after the fields, so that it lies over them.
  auto& foil = window.AddChild("Foil", Stretch{}).Add<Foil>();
  foil.image = foil.node().Add<RawImage>();
  foil.meter = Progress(page, Place::Top({0, -1130}, {1016, 60}));
  foil.meter->left->SetText("Rubbed away");
  Plain(page, Place::Top({0, -1230}, {1016, 112}), "Another card").onClick.Add(foil, &Foil::Renew);
}

}  // namespace gems::demo
