/*
 * Builds five glowing gems and moves them on a flat ellipse above a given point. All places follow
 * from the time since ShowAt, which OnUpdate adds up.
 */
#include "games/board/pollarn/GemRing.h"

#include <algorithm>
#include <cmath>

#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {

void GemRing::ShowAt(Vec2 hen) {
  node().SetWorldPosition(hen);
  node().SetActive(true);
  Get<CanvasGroup>()->alpha = 1;
  _shownFor = {};
  // Puts the gems in place at once, so that none is seen where the last show left it.
  OnUpdate();
}

void GemRing::Hide() {
  // The node stays active until the fade is over.
  Tween::Fade(Get<CanvasGroup>(), 0, Pace::Enter).OnComplete({*this, [this] { node().SetActive(false); }});
}

void GemRing::OnUpdate() {
  constexpr Seconds kRise = 0.4s, kBetween = 0.08s, kTurn = 2.4s;
  constexpr Vec2 kRadius{125, 36};
  constexpr float kAbove = 230;
  _shownFor += Clock::Get().DeltaTime();
  for (size_t i = 0; i < gems.size(); ++i) {
    const auto place = static_cast<float>(i);
    // Gem 0 has risen after 0.4 s, gem 4 starts at 0.32 s and arrives at 0.72 s.
    const float risen = std::clamp((_shownFor - place * kBetween) / kRise, 0.0f, 1.0f);
    const float angle = 2 * kPi * (_shownFor / kTurn + place / static_cast<float>(gems.size()));
    const Vec2 onRing{kRadius.x * std::cos(angle), kAbove + kRadius.y * std::sin(angle)};
    gems[i]->SetAnchoredPosition(onRing * std::sqrt(risen));
    gems[i]->SetScale(risen * (1 - 0.16f * std::sin(angle)));  // smaller behind her
  }
}

GemRing& AddGemRing(Node& parent) {
  Node& node = parent.AddChild("WonGems", Place::Bottom({}, {}));
  auto& ring = node.Add<GemRing>();
  node.Add<CanvasGroup>();
  for (int i = 0; i < 5; ++i) {
    Node& gem = *ring.gems.emplace_back(node.AddChild("Won", Place::Center({}, {})));
    Glow(gem, Place::Center({}, {110, 110}), Warm::Ember);
    Gem(gem, Place::Center({}, {64, 64}));
  }
  node.SetActive(false);
  return ring;
}

}  // namespace gems
