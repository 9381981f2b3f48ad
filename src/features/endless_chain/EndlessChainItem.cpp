/*
 * Turns one step of a chain into a card, lets it be claimed once and plays it off the screen.
 * Setup fills a pooled card and locks it; SetLocked opens it. A free step is claimed by its click,
 * while a video or a purchase answers through an event that each enabled card hears, so _isOpen
 * decides which card takes it. Claim then promises the reward, tells the menu, plays the farewell
 * and opens the reward screen, in that order.
 */
#include "features/endless_chain/EndlessChainItem.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/NumberUtils.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/popups/RewardArgs.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/UILineRenderer.h"

namespace gems {
namespace {

// One more than the number of thresholds reached: 199 gives pack-1, 500 gives pack-3, 20,000 gives
// pack-5.
std::string PictureOf(int64_t gems) {
  constexpr int64_t kFrom[] = {200, 500, 5'000, 20'000};
  return "art/pack-" +
         std::to_string(1 + std::ranges::count_if(kFrom, [&](int64_t from) { return gems >= from; }));
}

}  // namespace

void EndlessChainItem::OnEnable() {
  Subscribe(&EndlessChainItem::OnRewardedVideoComplete);
  Subscribe(&EndlessChainItem::OnPurchaseComplete);
  Hear(PurchaseService::Get().onCatalogueLoaded, &EndlessChainItem::OnStoreLoaded);
}

void EndlessChainItem::Setup(const EndlessChainStepModel& step, int index, int totalCount) {
  // The chain may be shown anew while this card still leaves it. The reward of that claim comes all the same.
  _leaving.Kill();
  // A farewell ends with the card small and transparent, so a card from the pool is restored here.
  // Its place is left to MoveAlong.
  node().SetScale(1);
  node().SetRotation(0);
  canvasGroup->alpha = 1;

  _step = step;
  _index = index;
  _totalCount = totalCount;
  const int64_t value = GetRewardValue(step.Rewards);
  valueText->SetText(NumberUtils::ToAbbreviatedValue(value));
  picture->sprite = Sprite::Load(PictureOf(value));
  states.Set(step.ClaimType);
  check->SetActive(false);
  ShowPrice();
  SetLocked(true);
}

// Called again once the catalogue is loaded, since a card set up before that may find no product
// and show N/A.
void EndlessChainItem::ShowPrice() {
  if (_step.ClaimType != ClaimType::Purchase) return;
  const IAPProductTemplate* product = PurchaseService::Get().FindProduct(_step.ProductId);
  for (const auto& text : priceTexts) text->SetText(product ? product->FormatedPrice : "N/A");
}

void EndlessChainItem::OnStoreLoaded(bool) { ShowPrice(); }

void EndlessChainItem::SetLocked(bool isLocked) {
  _isOpen = canvasGroup->interactable = canvasGroup->blocksTouches = !isLocked;
  highlight->SetActive(!isLocked);
  picture->color.a = isLocked ? 0.5f : 1;
  SetTone(*valueText, isLocked ? Tone::Ink : Tone::Value);
  // An unfinished breaking would go on shrinking the lock of a card that is locked again.
  KillTweens(lockRect);
  lockRect->SetActive(true);
  lockRect->SetScale(1);
  if (isLocked) return;

  Sequence breaking;
  breaking.Append(Tween::ShakePosition(lockRect, 0.3s, {.strength = 5, .vibrato = 15}));
  breaking.Join(Tween::PunchScale(lockRect, 0.3f, 0.4s));
  breaking.Append(Tween::Scale(lockRect, 1.5f, 0.2s, Ease::OutBack));
  breaking.Append(Tween::Scale(lockRect, 0, 0.3s, Ease::InBack));
  breaking.EndWith(lockRect);
}

// --- On the way

Task<> EndlessChainItem::MoveAlong(const std::vector<Vec2>& positions, CancellationToken token) {
  if (positions.empty()) co_return;
  node().SetAnchoredPosition(positions.front());
  const int smoothness = 2 * static_cast<int>(positions.size());
  std::vector<Vec2> points = UILineRenderer::InterpolatePoints(positions, smoothness);
  // The time grows with the ratio of points to smoothness: 18 points at a smoothness of 6 take 0.6
  // s. One position already gives a smoothness of 2, so there is no division by zero.
  const Seconds time = 0.2s * static_cast<float>(points.size()) / static_cast<float>(smoothness);
  co_await Tween::LocalPath(node(), std::move(points), time, Ease::OutSine).Await(token);
}

// --- The claim

void EndlessChainItem::OnRewardedVideoComplete(const RewardedVideoCompleteEvent& video) {
  const bool isOurs = video.Args.IsSuccess() && video.Args.Place == NameOf(AdPlaces::endless_chain_rewarded);
  if (isOurs && _isOpen) Claim().Forget();
}

void EndlessChainItem::OnPurchaseComplete(const PurchaseCompletedEvent& purchase) {
  const bool isOurs = purchase.IsSuccess && purchase.ProductId == _step.ProductId;
  if (isOurs && _isOpen) Claim().Forget();
}

// Once begun, it always ends with the reward, whatever becomes of the screen.
Task<> EndlessChainItem::Claim() {
  // The flag falls before the first wait, so a second click or event during the animation finds it
  // false and cannot claim twice.
  if (!std::exchange(_isOpen, false)) co_return;
  canvasGroup->blocksTouches = false;  // and its button keeps its look
  const bool isBought = _step.ClaimType == ClaimType::Purchase;
  RewardArgs reward{.Rewards = _step.Rewards, .Place = EconomyPlace::EndlessChain};
  // The lambda keeps its own copy of the id, as this card may hold another step by the time it is
  // called.
  if (isBought) {
    // Until it is paid the purchase itself stays open, so it must not be noted a second time.
    reward.CollectReward = [productId = _step.ProductId](int64_t gems) {
      Raise(GemPurchasedEvent{
          .Items = {{ProductType::Gem, gems}}, .Place = EconomyPlace::EndlessChain, .ProductId = productId});
    };
  }
  reward = Promised(std::move(reward));
  // The menu saves the account in answer to this event, so the reward has to be promised first.
  Raise(EndlessChainItemClaimEvent{.Item = *this, .ProductId = isBought ? _step.ProductId : std::string()});
  co_await PlayClaimAnimation();
  co_await Delay(0.5s);
  MenuManager::Navigate(MenuType::RewardCollect, std::move(reward));
}

// Takes 0.2 + 0.4 + 0.4 + 0.6 = 1.6 s, and the card fades out during the last 0.4 s. No token is
// taken, so hiding the menu does not cancel it.
Task<> EndlessChainItem::PlayClaimAnimation() {
  const Ref<Node> card = node();
  const Vec2 place = card->anchoredPosition();
  states.HideAll();
  check->SetActive(true);
  Tween::Scale(check, 1, 0.3s, Ease::OutBack).From(0);
  Tween::PunchScale(picture->node(), 0.4f, 0.6s, {.vibrato = 3, .elasticity = 0.6f});
  Sequence leaving;
  leaving.Append(Tween::Scale(card, 1.1f, 0.2s, Ease::OutBack));
  // An even number of loops ends at full alpha again.
  leaving.Append(Tween::Fade(canvasGroup, 0.85f, 0.1s).Loops(4, Loop::BackAndForth));
  leaving.Append(Tween::PunchRotation(card, 8, 0.4s));
  leaving.Append(Tween::MoveY(card, place.y + 50, 0.6s, Ease::OutQuint));
  leaving.Join(Tween::Scale(card, 0.2f, 0.6s, Ease::InBack));
  leaving.Insert(leaving.length() - 0.4s, Tween::Fade(canvasGroup, 0, 0.4s));
  leaving.OnComplete({card, [card] { card->SetActive(false); }});  // back to the pool
  _leaving = leaving;
  co_await leaving.Await();
}

// --- How it looks

void BuildChainItem(Node& node) {
  node.SetSize({300, 300});
  auto& item = node.Add<EndlessChainItem>();
  item.canvasGroup = node.Add<CanvasGroup>();
  Dress(node, 50, Bodies::Row);  // without a shadow, which would fall on the chain
  Node& highlight = node.AddChild("Highlight", Stretch{});
  AddBody(highlight, "Best", Place::Center({}, {300, 300}), 50, Bodies::BestCard);
  Glow(highlight, Place::Top({0, 26}, {300, 220}), Warm::Ember.WithAlpha(0.95f));
  item.highlight = highlight;
  item.picture = Picture(node, Place::Top({0, -2}, {172, 144}), "art/pack-1");
  item.valueText = Label(node, Place::Center({0, -24}, {264, 72}), "", Type::Row.Sized(62));

  const Place answer = Place::Bottom({0, 22}, {260, 70});
  const auto words = [](std::string label) { return Caption{.label = std::move(label), .size = 48}; };
  // The three buttons share one place, and states shows the one for the step's claim type.
  Button &free = Primary(node, answer, words(Localized("MAIN.REWARDED.FREE"))),
         &video = Video(node, answer, words(Localized("ENDLESS_CHAIN.VIDEO"))),
         &buy = Primary(node, answer, words("N/A"));
  free.onClick.Add(item, &EndlessChainItem::OnClaimButtonClick);
  // The card adds no click handler of its own here: the outcome reaches it as an event.
  AddRewardedVideo(video, AdPlaces::endless_chain_rewarded);
  buy.onClick.Add(item, &EndlessChainItem::OnPurchaseButtonClick);
  item.priceTexts = {LookOf(buy).label};
  item.states.Add(ClaimType::Free, {free.node()});
  item.states.Add(ClaimType::RewardedVideo, {video.node()});
  item.states.Add(ClaimType::Purchase, {buy.node()});
  item.check = Picture(node, Place::Bottom({0, 20}, {76, 76}), "art/i-check", Tone::Warm).node();

  item.lockRect = Picture(node, Place::Top({0, -40}, {80, 80}), "art/i-lock", Tone::Dim).node();
}

}  // namespace gems
