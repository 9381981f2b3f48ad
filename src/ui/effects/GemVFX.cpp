/*
 * Takes one reusable gem through a run: a setup stores where it starts and how it moves, Play puts
 * it there and starts the sequence, and CompleteAnimation hides it and reports the arrival. Both
 * setups write the same start, target, callback and animation, so nothing of these is left over
 * from the gem's last use.
 */
#include "ui/effects/GemVFX.h"

#include "ui/effects/LightTrail.h"
#include "ui/theme/Blocks.h"

namespace gems {

GemVFX& GemVFX::SetupAttract(Attraction attraction) {
  Renew();
  icon->sprite = attraction.sprite;
  icon->node().SetRotation(Random::Default().Between(-20, 20));
  _from = attraction.from;
  _startScale = attraction.startScale;
  _attractor = attraction.attractor;
  _onArrival = attraction.onArrival;
  // Only the choice is made here. The sequence is built in Play, once the gem stands at `_from`,
  // because the curved flights read its position when they are built.
  _animation = [this, mode = attraction.mode] {
    if (mode == GemAttractMode::Arc) return AttractedArcMoveAnimation(node(), _attractor);
    if (mode == GemAttractMode::Direct) return DirectAttractMoveAnimation(node(), _attractor);
    if (mode == GemAttractMode::FromBelow) return FromBelowAttractMoveAnimation(node(), _attractor);
    return ReactiveAttractMoveAnimation(node(), _attractor);
  };
  return *this;
}

GemVFX& GemVFX::SetupRewardPopup(RewardPopup popup) {
  Renew();
  if (popup.sprite) icon->sprite = popup.sprite;
  displayText->SetText(popup.text);
  displayText->color = popup.color;
  _from = popup.at;
  _startScale = popup.startScale;
  _attractor = nullptr;
  _onArrival = {};
  _animation = [this, pop = popup.pop] { return DefaultAnimation(node(), pop); };
  return *this;
}

void GemVFX::Play() {
  // A setup has ended the old run already; this is for a Play that follows another without one.
  Renew();
  node().SetWorldPosition(_from);
  node().SetScale(_startScale);
  Run(_animation());
}

// Hidden first: who hears of the arrival may send out this very gem again.
void GemVFX::CompleteAnimation() {
  // A copy, since the call may lead back to SetupAttract on this gem, which assigns `_onArrival`
  // while the old one still runs.
  const OwnedCall arrived = _onArrival;
  displayText->SetText("");
  HideAndComplete();
  if (_attractor) Bump(*_attractor);
  arrived(" (gem)");
}

// --- The template

void BuildGemVFX(Node& node) {
  node.SetSize({72, 72});
  auto& gem = node.Add<GemVFX>();
  AddLightTrail(node, {90, 90});
  Glow(node, Place::Center({}, {170, 170}), Warm::Ember);
  gem.icon = Gem(node, Place::Center({}, {72, 72}));
  gem.displayText = Label(node, Place::Center({0, -66}, {240, 64}), "", Type::Value.Outlined(6));
}

}  // namespace gems
