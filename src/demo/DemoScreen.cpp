#include "demo/DemoScreen.h"

#include "demo/Pages.h"
#include "ui/theme/Frames.h"
#include "ui/theme/Pieces.h"

namespace gems {

void BuildDemoScreen(Node& screen) {
  Backdrop(screen, {.at = {0.5f, 0.53f}, .radius = {900, 1100}, .light = 0.08f});
  Node& page = screen.AddChild("Parts", Place::Top({}, {1080, 1920}));
  BackButton(page, Place::TopLeft({32, -32}, {110, 100}));
  Label(page, Place::TopLeft({172, -32}, {300, 100}), "Header", Type::ScreenTitle.Sized(70).Left());
  Balance(page, Place::TopRight({-32, -34}, {540, 100}), {.more = true}).amount.SetText("9.999.999.999");
  demo::BuildPartsPage(page);
}

}  // namespace gems
