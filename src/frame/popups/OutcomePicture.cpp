#include "frame/popups/OutcomePicture.h"

#include "foundation/util/NumberUtils.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

constexpr float kGem = 1320, kStone = 1230, kAmount = 880, kTitle = 1675;  // above the screen's lower edge
constexpr Seconds kFall = 350ms;
constexpr Seconds kStillWarm = 160ms;  // until the popup has faded in so far that it is seen

Color ColdOf(const Mood& mood) { return Mix(mood.dim, mood.raised, 0.35f); }

}  // namespace

void OutcomePicture::Show(const ResultMenuArgs& result) {
  const bool isPaid = IsPaid(result.Outcome), isWon = result.Outcome == RoundOutcome::Won;
  const bool isLost = result.Outcome == RoundOutcome::StakeLost, hasPicture = result.IconTemplate != nullptr;
  title->SetText(result.Title);
  amount->text->SetText(NumberUtils::ToAbbreviatedValue(GetRewardValue(result.Rewards.Rewards)));
  warmth->SetActive(isPaid);
  halos->node().SetActive(isWon);
  gem->SetActive(isPaid && !hasPicture);
  stone->SetActive(!isPaid && !hasPicture);
  ember->SetActive(isLost && !hasPicture);
  drawn->DestroyChildren();
  if (hasPicture) {
    drawn->Build("Icon", result.IconTemplate);
    if (!isPaid) {
      for (Graphic* part : drawn->GetAllInChildren<Graphic>(true)) part->color = part->color * ColdOf(MoodOf(node()));
    }
  }

  for (const auto& part : {gem, stone, drawn, ember}) KillTweens(part);
  KillTweens(*this);
  ShowCold(isPaid || isLost ? 0 : 1);
  stone->SetRotation(-8);
  if (isWon) halos->Play();
  if (isLost) return GoCold();
  const Ref<Node> hero = hasPicture ? drawn : isPaid ? gem : stone;
  Tween::Scale(hero, 1, 0.26s, Ease::OutBack).From(0.6f);
}

void OutcomePicture::GoCold() {
  Tween::Rotate(stone, -72, kFall, Ease::OutBounce).Delay(kStillWarm);
  Tween::Value(*this, 0, 1, kFall, Ease::InOutSine, [this](float cold) { ShowCold(cold); }).Delay(kStillWarm);
  Tween::Scale(ember, 0.8f, 1s, Ease::InOutSine).From(1).Loops(kEndless, Loop::BackAndForth).EndWith(node());
}

void OutcomePicture::ShowCold(float cold) {
  constexpr float kSinks = 8;
  const Mood& mood = MoodOf(node());
  const Corners warm = Type::Win.Paint(mood).color;
  amount->text->paint.color =
      Corners::TopToBottom(Mix(warm.topLeft, mood.dim, cold), Mix(warm.bottomLeft, ColdOf(mood), cold));
  coldGem->color = ColdOf(mood).WithAlpha(cold);
  amount->node().SetAnchoredY(kAmount - kSinks * cold);
}

OutcomePicture& AddOutcomePicture(Node& screen) {
  Node& node = screen.AddChild("Outcome", Stretch{});
  auto& picture = node.Add<OutcomePicture>();
  const auto above = [](float height, Vec2 size) {
    return Place{.anchor = {0.5f, 0}, .at = {0, height}, .size = size};
  };

  AddDarkness(node, above(kStone, {2400, 2400}));
  Glow(node, above(kStone, {1100, 1100}), MoodOf(node).deep.WithAlpha(0.9f));
  picture.warmth = AddWarmth(node, above(kGem, {1400, 1400})).node();
  picture.halos = AddHalos(node, above(kGem, {}));
  picture.gem = Gem(node, above(kGem, {380, 380})).node();
  picture.stone = node.AddChild("Stone", above(kStone, {360, 360}));
  Image& stone = picture.stone->Add<Image>("art/rewards/gem-cold");
  stone.touchable = false;
  Dress(stone.node(), [&stone](const Mood& mood) { stone.color = Mix(mood.dim, mood.raised, 0.15f); });
  picture.ember = node.AddChild("Ember", above(kStone, {}));
  Glow(*picture.ember, Place::Center({}, {240, 240}), Warm::Deep).layers[0].additive = false;
  Glow(*picture.ember, Place::Center({}, {92, 92}), Warm::Light);
  picture.drawn = node.AddChild("Picture", above(kGem, {560, 560}));

  picture.title = Label(node, above(kTitle, {1000, 130}), "", Type::ScreenTitle.Sized(110));
  picture.amount = GemAmount(node, above(kAmount, {1000, 220}), 0, Type::Win);
  picture.coldGem = picture.amount->gem->AddChild("Cold", Stretch{}).Add<Image>("art/rewards/gem-cold");
  picture.coldGem->touchable = false;
  return picture;
}

}  // namespace gems
