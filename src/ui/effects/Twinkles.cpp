/*
 * Lets a row of sparks flare up one after another in an endless round. AddTwinkles makes a picture
 * for each spot, and a component on their parent sets scale and opacity from the clock alone, with
 * no state of its own.
 */
#include "ui/effects/Twinkles.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/canvas/Image.h"
#include "ui/theme/Lettering.h"
#include "ui/theme/Mood.h"

namespace gems {
namespace {

class Twinkles : public Component {
 public:
  void OnUpdate() override {
    constexpr float kFlare = 1.2f;
    const auto sparks = node().children();
    const auto count = static_cast<float>(sparks.size());
    const float turn = std::fmod(Clock::Get().UnscaledTime() / kFlare, count);
    for (float i = 0; Node * spark : sparks) {
      // Flares since this spark's turn began. With three sparks at 1.8 s, `turn` is 1.5: the
      // second has passed 0.5 and is at its brightest, the others are past 1 and dim. Adding
      // `count` keeps the value from going negative.
      const float passed = std::fmod(turn - i++ + count, count);
      const float light = passed < 1 ? std::sin(passed * kPi) : 0;
      spark->SetScale(0.8f + 0.45f * light);
      // Every child needs an Image, so nothing else may be put under this node.
      spark->Get<Image>()->color.a = 0.45f + 0.55f * light;
    }
  }
};

}  // namespace

Node& AddTwinkles(Node& parent, const Place& place, std::initializer_list<SparkSpot> sparks) {
  Node& node = parent.AddChild("Twinkles", place);
  for (const auto& [at, size] : sparks) {
    Picture(node, Place::Center(at, {size, size}), "art/spark").color = Warm::Core;
  }
  node.Add<Twinkles>();
  return node;
}

}  // namespace gems
