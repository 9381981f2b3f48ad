/*
 * Shows a figure around a stone, with halos and a name, which fade in after a short wait.
 * OnAfterShow makes the screen invisible and starts the wait, Appear brings it in, and
 * OnBeforeHide asks whether the wait still runs to choose between leaving at once and fading out.
 * BuildBoot supplies the fade as outAnimation, which OnBeforeHide only ever clears.
 */
#include "frame/screens/Boot.h"

#include "services/analytics/AnalyticFactory.h"
#include "ui/animations/Animations.h"
#include "ui/theme/Blocks.h"

namespace gems {

void Boot::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  AnalyticFactory::Instance().BootScreenOpened();
  Get<CanvasGroup>()->alpha = 0;
  _wait = Tween::After(0.3s, {*this, &Boot::Appear});
}

void Boot::Appear() {
  Tween::Fade(Get<CanvasGroup>(), 1, 0.3s, Ease::OutCubic);
  halos->Play();
  // Rises by 40 into the place it was built at: from -420 to -380.
  Tween::MoveY(name, name->anchoredPosition().y, Pace::Enter, Ease::OutCubic)
      .From(name->anchoredPosition().y - 40)
      .Delay(0.3s);
  Tween::Fade(name->Get<Image>(), 1, Pace::Enter).From(0).Delay(0.3s);
}

// The game is there already, and comes into view below it.
void Boot::OnBeforeHide() {
  if (_wait.active()) {
    // Within the first 0.3 s the screen is still at alpha 0, so there is nothing to fade out.
    outAnimation = {};
  } else {
    node().SetAsLastSibling();
  }
}

// --- The screen

namespace {

// Around the middle of the stone.
void AddBearer(Node& hero) {
  const auto piece = [&](const char* name, Vec2 at, Vec2 size) -> Image& {
    return Picture(hero, Place::Center(at, size), std::string("art/shell/") + name);
  };
  for (const float side : {-1.0f, 1.0f}) {
    Image& wing = piece("host-wing", {side * 302, 130}, {330, 433});
    // The picture is used unchanged on the right, so only the wing at x = -302 is mirrored.
    wing.flipX = side < 0;
    piece("host-leg", {side * 72, -275}, {90, 123});
  }
  piece("host-head", {0, 394}, {430, 328});
  piece("host-face-happy", {0, 394}, {430, 328});
  // Comes after wings, legs and head and before the paws: the stone covers the former, and the
  // paws lie on it.
  piece("mark", {}, {560, 560});
  for (const float side : {-1.0f, 1.0f}) {
    piece("host-paw", {side * 196, 176}, {96, 79}).node().SetRotation(-38 * side);
  }
}

}  // namespace

void BuildBoot(Node& screen) {
  auto& boot = screen.Add<Boot>();
  boot.isRoot = true;
  auto& leave = screen.Add<FadeAnimation>();
  leave.canvasGroup = screen.Add<CanvasGroup>();
  leave.fromOpacity = {};
  leave.toOpacity = 0;
  leave.duration = Pace::Enter;
  boot.outAnimation = leave;
  Backdrop(screen, {.at = {0.5f, 0.583f}, .radius = {900, 900}, .strength = 0.08f});

  const Vec2 stone{0, 160};
  Node& hero = screen.AddChild("Hero", Place::Center(stone, {}));
  AddWarmth(hero, Place::Center({0, 40}, {1400, 1520}));
  boot.halos = AddHalos(hero, Place::Center({0, 60}, {}), {900, 1200, 1560});
  boot.halos->node().Add<CanvasGroup>().alpha = 0.4f;
  AddBearer(hero);
  boot.name = Picture(screen, Place::Center({0, -380}, {660, 240}), "art/shell/mark-name").node();
}

}  // namespace gems
