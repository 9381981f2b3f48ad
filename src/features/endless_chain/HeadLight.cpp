/*
 * Builds the light behind the head of a chain and runs its three changes: it fades in, flares up
 * while the gem grows, or goes dark at once. All three share one tween handle and kill what it
 * holds before they set anything, so that a change cut short can't write over the next.
 */
#include "features/endless_chain/HeadLight.h"

#include "platform/tween/Sequence.h"
#include "ui/effects/Twinkles.h"
#include "ui/theme/Glow.h"

namespace gems {

void HeadLight::Come() {
  _change.Kill();
  gem->SetScale(0);
  group->node().SetActive(true);
  // FlareUp() leaves the halos at 1.15, and GoOut() doesn't set them back.
  halos->SetScale(1);
  halos->Get<Halos>()->Play();
  _change = Tween::Fade(group, 1, 0.2s).From(0);
}

// The gem comes out of the card that leaves.
void HeadLight::FlareUp() {
  _change.Kill();
  Sequence flare;
  flare.Append(Tween::Scale(halos, 1.15f, 0.2s, Ease::OutBack));
  // The halos are done at 0.2 s; the gem starts at 1.2 s and is full at 1.6 s.
  flare.Insert(1.2s, Tween::Scale(gem, 1, 0.4s, Ease::OutBack));
  _change = flare;
}

void HeadLight::GoOut() {
  _change.Kill();
  gem->SetScale(0);
  group->node().SetActive(false);
}

HeadLight& AddHeadLight(Node& parent) {
  auto& light = parent.AddChild("HeadLight", Place::Center({}, {})).Add<HeadLight>();
  // Stays when the light goes, or the room would flare up.
  AddDarkness(light.node(), Place::Center({}, {1600, 1500})).color.a = 0.6f;
  Node& node = light.node().AddChild("Light", Place::Center({}, {}));
  light.group = node.Add<CanvasGroup>();
  AddWarmth(node, Place::Center({}, {800, 760}));
  light.halos = AddHalos(node, Place::Center({}, {}), {496, 672, 904}).node();
  AddTwinkles(node, Place::Center({}, {}),
              {{{-222, 150}, 34}, {{232, 186}, 44}, {{-276, -30}, 26}, {{264, -70}, 30}});
  node.SetActive(false);
  return light;
}

}  // namespace gems
