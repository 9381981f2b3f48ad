/*
 * Shows how a round ended: a gem, a cold stone or a supplied icon, with title and amount. Show and
 * ShowLarge both begin with Arrange, which stops old tweens and puts the reused nodes back in
 * place, so results can follow each other in any order. Show then plays a short pop or the fall of
 * the stone, while ShowLarge moves the parts to fit the given edge and adds heap, shine and
 * sparks. AddOutcomePicture builds the nodes once.
 */
#include "frame/popups/OutcomePicture.h"

#include <algorithm>

#include "foundation/util/NumberUtils.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

constexpr float kHero = 1320, kStone = 1230, kAmount = 880, kTitle = 1675;  // above the screen's lower edge
// The gem is built 380 wide and appears 460 wide in a large win, before the fit to the screen.
constexpr float kGrown = 460.0f / 380;  // what stands in the light of a large win

Color ColdOf(const Mood& mood) { return Mix(mood.dim, mood.raised, 0.35f); }

}  // namespace

void OutcomePicture::Show(const ResultMenuArgs& result) {
  Arrange(result);
  // Arrange has just decided this: the stone is active for an unpaid result without an icon.
  if (stone->active()) return Fall();
  Tween::Scale(result.IconTemplate ? drawn : gem, 1, 0.26s, Ease::OutBack).From(0.6f);
}

void OutcomePicture::ShowLarge(const ResultMenuArgs& result, float edge) {
  constexpr float kRoom = 724, kTopBar = 160;
  constexpr Seconds kDrop = 420ms, kCount = 600ms;
  Arrange(result);
  // With a height of 1800 and an edge at 800, 840 are left for a room of 724, which gives 1.16.
  // The hero then rests at about 1132 and the title at about 1567.
  const float size = std::clamp((node().Height() - kTopBar - edge) / kRoom, 1.0f, 1.25f);
  const float height = edge + 286 * size;
  hero->SetScale(size * kGrown);
  title->node().SetAnchoredY(height + 375 * size);
  for (const auto& part : {shine, Ref<Node>(amount->node())}) part->SetAnchoredY(edge - 170);
  heap->SetAnchoredY(edge);
  // Sparks are in this list too, so the check of the title has to come after the loop.
  for (const auto& part : forLargeWins) part->SetActive(true);
  sparks->SetActive(result.Title.empty());            // they would lie on it
  halos->node().children().back()->SetActive(false);  // would reach beyond the screen

  Tween::MoveY(hero, height, kDrop, Ease::OutBounce).From(edge + 520 * size);
  Seconds delay = 60ms;
  for (Node* small : heap->children()) {
    // Arrange doesn't stop the tweens of the single gems in the heap, so one from an earlier
    // showing is stopped here.
    KillTweens(*small);
    Tween::Scale(*small, 1, 0.3s, Ease::OutBack).From(0).Delay(delay);
    delay += 14ms;
  }
  // The sparks are a child of the hero, so the inverse cancels the growth meant for the gem. They
  // wait until the hero has landed.
  Tween::Scale(sparks, 1 / kGrown, 0.3s, Ease::OutBack).From(0).Delay(kDrop);
  // Runs on this component, so that Arrange can stop it; an old count would otherwise go on
  // overwriting the amount of the next result.
  Tween::Count(*this, 0, GetRewardValue(result.Rewards.Rewards), kCount, {},
               [this](int64_t sum) { ShowAmount(sum); });
  Tween::PunchScale(amount->node(), 0.08f, 0.3s).Delay(kCount);
}

void OutcomePicture::Arrange(const ResultMenuArgs& result) {
  // Two separate questions: warmth and gem go with any paid outcome, the halos only with a won
  // one.
  const bool isPaid = IsPaid(result.Outcome), isWon = result.Outcome == RoundOutcome::Won;
  const bool hasPicture = result.IconTemplate != nullptr;
  title->SetText(result.Title);
  ShowAmount(GetRewardValue(result.Rewards.Rewards));
  warmth->SetActive(isPaid);
  halos->node().SetActive(isWon);
  gem->SetActive(isPaid && !hasPicture);
  stone->SetActive(!isPaid && !hasPicture);
  ember->SetActive(stone->active());

  // Stopped before the values are set, or a running tween would move the parts away again.
  KillTweens(*this);
  for (const auto& part : {hero, gem, stone, drawn, ember, Ref<Node>(amount->node())}) {
    KillTweens(part);
    part->SetScale(1);
  }
  hero->SetAnchoredY(kHero);
  title->node().SetAnchoredY(kTitle);
  for (const auto& part : forLargeWins) part->SetActive(false);
  halos->node().children().back()->SetActive(true);
  amount->node().SetAnchoredY(kAmount);
  ShowCold(!isPaid);
  stone->SetRotation(-8);
  if (isWon) halos->Play();

  // Clears the icon of the previous result even if this one has none.
  drawn->DestroyChildren();
  if (!hasPicture) return;
  drawn->Build("Icon", result.IconTemplate);  // last, since it may look where it stands
  if (isPaid) return;
  // Multiplying keeps the differences between the icon's colors. The icon is built anew for each
  // result, so the tint is not applied twice.
  for (Graphic* part : drawn->GetAllInChildren<Graphic>(true))
    part->color = part->color * ColdOf(MoodOf(node()));
}

void OutcomePicture::ShowAmount(int64_t sum) { amount->text->SetText(NumberUtils::ToValue(sum)); }

// Sets sprite and colors in both cases, because the same nodes serve cold and warm results in
// turn.
void OutcomePicture::ShowCold(bool isCold) {
  const Mood& mood = MoodOf(node());
  Image& picture = *amount->gem->Get<Image>();
  picture.sprite = Sprite::Load(isCold ? "art/rewards/gem-cold" : "art/gem-l");
  picture.color = isCold ? ColdOf(mood) : Color::White();
  amount->text->paint.color =
      isCold ? Corners::TopToBottom(mood.dim, ColdOf(mood)) : Type::Win.Paint(mood).color;
}

void OutcomePicture::Fall() {
  constexpr Seconds kFall = 350ms;
  constexpr Seconds kUnseen = 160ms;  // until the popup has faded in so far
  // Tips over from the -8 degrees that Arrange has set.
  Tween::Rotate(stone, -72, kFall, Ease::OutBounce).Delay(kUnseen);
  Tween::MoveY(amount->node(), kAmount - 8, kFall, Ease::InOutSine).Delay(kUnseen);
  Tween::Scale(ember, 0.8f, 1s, Ease::InOutSine).From(1).Loops(kEndless, Loop::BackAndForth).EndWith(node());
}

OutcomePicture& AddOutcomePicture(Node& screen) {
  Node& node = screen.AddChild("Outcome", Stretch{});
  auto& picture = node.Add<OutcomePicture>();
  const auto above = [](float height, Vec2 size) {
    return Place{.anchor = {0.5f, 0}, .at = {0, height}, .size = size};
  };

  AddDarkness(node, above(kStone, {2400, 2400}));
  Glow(node, above(kStone, {1100, 1100}), MoodOf(node).deep.WithAlpha(0.9f));
  // Has no size, so its children lie around one point, and moving or scaling it takes them all
  // along. The stone stands outside, at its own height.
  Node& hero = node.AddChild("Hero", above(kHero, {}));
  picture.hero = hero;
  picture.warmth = AddWarmth(hero, Place::Center({}, {1400, 1400})).node();
  picture.halos = AddHalos(hero, Place::Center({}, {}));
  picture.halos->node().SetRotation(kAslant);
  picture.gem = Gem(hero, Place::Center({}, {380, 380})).node();
  picture.gem->SetRotation(kAslant);
  picture.drawn = hero.AddChild("Picture", Place::Center({}, {560, 560}));
  picture.sparks = AddSparks(hero, Place::Center({}, {}));
  picture.heap = GemHeap(node);
  picture.stone = node.AddChild("Stone", above(kStone, {360, 360}));
  Image& stone = picture.stone->Add<Image>("art/rewards/gem-cold");
  stone.touchable = false;
  Dress(stone.node(), [&stone](const Mood& mood) { stone.color = Mix(mood.dim, mood.raised, 0.15f); });
  picture.ember = node.AddChild("Ember", above(kStone, {}));
  Glow(*picture.ember, Place::Center({}, {240, 240}), Warm::Deep).layers[0].additive = false;
  Glow(*picture.ember, Place::Center({}, {92, 92}), Warm::Light);

  picture.title = Label(node, above(kTitle, {1000, 130}), "", Type::ScreenTitle.Sized(110));
  picture.shine = Glow(node, above(kAmount, {920, 420}), Warm::Deep.WithAlpha(0.6f)).node();
  picture.amount = GemAmount(node, above(kAmount, {1000, 220}), 0, Type::Win);
  // Arrange switches these off for every result, and ShowLarge switches them on.
  picture.forLargeWins = {picture.sparks, picture.heap, picture.shine};
  return picture;
}

}  // namespace gems
