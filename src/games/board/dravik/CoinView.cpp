/*
 * Makes a solid, turning coin out of flat pictures. Turn sets the face, its width and the slices
 * of the edge for one angle; the idle turning in OnUpdate and the toss in Spin both go through it
 * and share _degrees, so a toss starts from where the idle turning stopped. ShowWon and ShowLost
 * change the light and the pose afterwards, and ResetLook takes that back before the coin is used
 * again.
 */
#include "games/board/dravik/CoinView.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kSlices = 7;
constexpr float kSliceWidth = 4.9f, kCrouch = -26, kRise = 160, kBounce = 14, kWarmth = 0.75f;

}  // namespace

void CoinView::OnUpdate() {
  if (_idleSpeed > 0) Turn(_degrees + _idleSpeed * Clock::Get().DeltaTime().count());
}

// Seen from the front, a slice further back lies further to the side that turns away.
void CoinView::Turn(float degrees) {
  // Whole turns drop out: 900 is kept as 180.
  _degrees = std::fmod(degrees, 360.0f);
  const float across = std::cos(_degrees * kDegToRad), away = std::sin(_degrees * kDegToRad);
  const float side = across >= 0 ? away : -away;
  const Vec2 narrowed{std::max(std::abs(across), 0.02f), 1};
  face->sprite = across >= 0 ? _tails : _heads;
  face->node().SetScale(narrowed);
  face->node().SetAnchoredX(-side * kSliceWidth * kSlices / 2);
  // The less of the edge is seen, the fewer slices make it; an odd step keeps its two colours taking turns.
  const int step = std::abs(away) > 0.1f ? static_cast<int>(1 / std::abs(away)) | 1 : kSlices;
  // At an away of 0.5 the step is 3 and slices 0, 3 and 6 stay; edge-on it is 1 and all seven do.
  // Slice 0 is there at every angle.
  for (int i = 0; i < std::ssize(edge); ++i) {
    Node& slice = *edge[i];
    slice.SetActive(i % step == 0);
    slice.SetScale(narrowed);
    // Edge-on, slice 0 lies at 17.15 and slice 6 at -12.25, and the face at -17.15 follows one
    // slice width further.
    slice.SetAnchoredX(side * kSliceWidth * (kSlices / 2.0f - static_cast<float>(i)));
  }
}

Task<> CoinView::Spin(CoinSpinData spin) {
  // Otherwise OnUpdate would go on turning the coin against the toss.
  _idleSpeed = 0;
  // Two loops that end on heads lead to 900, which shows the same side as 180.
  const float end = (spin.EndsOnHeads ? 180.0f : 0.0f) + 360.0f * static_cast<float>(spin.Loops);
  Sequence toss;
  toss.Append(
      Tween::Value(*this, _degrees, end, spin.Duration, Ease::InOutQuart, [this](float now) { Turn(now); }));
  // The turn begins slowly: until then it gathers itself to jump.
  toss.Insert(0s, Tween::MoveY(coinModel, kCrouch, spin.Duration * 0.1f, Ease::OutSine));
  // In a toss of 2 s it crouches until 0.2, rises until 1.0 and lands at 1.7; the turn runs on to
  // 2.0, and the small bounce follows.
  toss.Insert(spin.Duration * 0.1f, Tween::MoveY(coinModel, kRise, spin.Duration * 0.4f, Ease::InOutSine));
  toss.Insert(spin.Duration * 0.5f, Tween::MoveY(coinModel, 0, spin.Duration * 0.35f, Ease::InQuad));
  toss.Append(Tween::MoveY(coinModel, kBounce, 0.08s, Ease::OutSine));
  toss.Append(Tween::MoveY(coinModel, 0, 0.1s, Ease::InSine));
  co_await toss.Await(DestroyToken());
}

void CoinView::ShowWon() {
  sparks->Burst();
  Tween::PunchScale(coinModel, 0.12f, 0.45s, {.vibrato = 3});
  Tween::Fade(warmth, kWarmth, 0.9s, Ease::InQuad).From(1);
}

void CoinView::ShowLost(bool isWrong) {
  Tween::Tint(face, Color::Hex(isWrong ? 0x6A4C60 : 0x9A7A88), 0.3s);
  Tween::Fade(warmth, 0.25f, 0.3s);
  if (isWrong) Tween::MoveY(coinModel, -30, 0.4s, Ease::OutBounce);
}

void CoinView::ResetLook() {
  // The tweens go first, or a running one would overwrite the values set below. The angle and the
  // idle speed stay as they are.
  KillTweens(face);
  KillTweens(coinModel);
  KillTweens(warmth);
  warmth->color.a = kWarmth;
  face->color = Color::White();
  coinModel->SetAnchoredY(0);
  coinModel->SetScale(1);
}

void BuildCoinView(Node& node) {
  const Place all = Place::Center({}, {CoinView::kSize, CoinView::kSize});
  node.SetSize(all.size);
  auto& coin = node.Add<CoinView>();
  coin.warmth = AddWarmth(node, Place::Center({}, {980, 940}));
  coin.warmth->color.a = kWarmth;
  coin.coinModel = node.AddChild("Coin", all);
  // The slices are added before the face and so lie beneath it, the darkest at the back.
  for (int i = 0; i < kSlices; ++i) {
    Image& slice = Picture(*coin.coinModel, all, "art/skill/coin-edge");
    slice.color = i == 0 ? Color::Hex(0x6E2406) : i % 2 ? Color::Hex(0xB94F0F) : Color::Hex(0xE87B20);
    coin.edge.emplace_back(slice.node());
  }
  coin.face = Picture(*coin.coinModel, all, "art/skill/coin-tails");
  coin.sparks = node.AddChild("Sparks", all)
                    .Add<ParticleBurst>(Pieces{
                        .sprite = Sprite::Load("art/spark"),
                        .count = 26,
                        .colors = {Warm::Core, Warm::Light},
                        .life = {0.5f, 1},
                        .size = {26, 64},
                        .endSize = 0.3f,
                        .area = {300, 300},
                        .speed = {400, 1000},
                        .drag = 2.5f,
                        .gravity = 300,
                        .spin = {-120, 120},
                    });
}

}  // namespace gems
