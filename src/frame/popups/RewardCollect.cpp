/*
 * Presents an amount that counts up, then offers it plain or, for a video, as a larger one.
 * OnBeforeShow arms the pending reward, OnAfterShow resets the screen and starts AnimateAsync, and
 * a button, a finished video, hiding or quitting settles that reward, whichever comes first. The
 * animation runs under a token that is cancelled when the screen hides, is disabled or is
 * destroyed. BuildRewardCollect makes the nodes that these methods scale and switch.
 */
#include "frame/popups/RewardCollect.h"

#include <stdexcept>

#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/menus/PopupCloseButton.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {
namespace {

// From the sheet's upper edge.
constexpr float kRewardAboveOffer = -100, kRewardAlone = -200;
// The hero is built 460 wide; this scale brings it down to 300.
constexpr float kSmallHero = 300.0f / 460;

}  // namespace

void RewardCollect::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<RewardArgs>();
  if (!args) throw std::invalid_argument("Argument must be of type RewardArgs (param)");
  BaseMenu::OnBeforeShow(param);
  _reward.Show(*args, *rewardTransform);
  // Noted at once and without a condition, since the plain reward is owed however the player
  // leaves.
  _reward.Keep();
}

void RewardCollect::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Hear(rewardedVideoComp->VideoCompleted, &RewardCollect::OnRewardedVideoCompleted);
  Hear(rewardedVideoComp->RequestEnded, &RewardCollect::OnRewardedVideoEnded);
  UpdateButtonsInteractable(true);
  title->SetText(args().Title);
  SizeFeast();
  // Linked to the destroy token, so that the animation also ends with its node and not only
  // through the explicit cancels.
  _animation = CancellationSource::Linked(DestroyToken());
  AnimateAsync(_animation.token()).Forget();
}

void RewardCollect::OnBeforeHide() {
  _animation.Cancel();
  // Pays the plain reward if the player leaves without a choice; after Collect nothing is pending
  // and this does nothing.
  _reward.Collect(false);
  BaseMenu::OnBeforeHide();
}

void RewardCollect::OnDisable() { _animation.Cancel(); }

void RewardCollect::Collect(bool isRewarded) {
  _reward.Collect(isRewarded);
  ReturnPreviousMenu();
}

void RewardCollect::SizeFeast() {
  // A reward with a title keeps the small picture, however large its amount is.
  const bool isLarge =
      args().Title.empty() && IsLarge(GetRewardValue(args().Rewards), Account().SoftCurrencyBalance());
  hero->SetScale(isLarge ? 1 : kSmallHero);
  for (const auto& part : forLargeWins) part->SetActive(isLarge);
}

// First the buttons, then the video: a refusal answers inside the call and gives them back.
void RewardCollect::OnRewardedCollectButtonClick() {
  UpdateButtonsInteractable(false);
  rewardedVideoComp->OnWatchRewardClicked();
}

void RewardCollect::OnRewardedVideoCompleted(const RewardedVideoShowCompleteArgs& show) {
  // The event names its place, and only a success at this button's own place pays the larger
  // amount.
  if (show.IsSuccess() && show.Place == NameOf(rewardedVideoComp->adPlace)) Collect(true);
}

void RewardCollect::UpdateButtonsInteractable(bool interactable) {
  collectButton->interactable = adCollectButton->interactable = interactable;
}

Task<> RewardCollect::AnimateAsync(CancellationToken token) {
  // The video has to give more than the plain reward: 500 against 500 hides its button, and the
  // amount then stands 200 below the sheet's edge instead of 100.
  const bool hasOffer = GetRewardValue(args().AdRewards) > GetRewardValue(args().Rewards);
  adCollectButton->node().SetActive(hasOffer);
  rewardTransform->SetAnchoredPosition({0, hasOffer ? kRewardAboveOffer : kRewardAlone});
  LookOf(*adCollectButton).amount->ShowAmount(GetRewardValue(args().AdRewards));
  SetRewardText(0);
  const Ref<Node> plain = collectButton->node(), video = adCollectButton->node();
  for (const auto& part : {plain, video, rewardTransform, headerTransform}) {
    // A tween left from an earlier showing would go on scaling the node, so it is stopped before
    // the scale is set to 0.
    KillTweens(part);
    part->SetScale(0);
  }

  skipOverlay->SetActive(true);
  halos->Play();
  Tween::Scale(headerTransform, 1, 0.5s, Ease::OutBack);
  const Ease spring{Ease::OutBack, 0.6f};  // for what is nearly as wide as the screen
  // At 9,999 the amount grows to 1.15 and settles at 1 after the count; from 10,000 it goes
  // straight to 1, as it would otherwise become too wide.
  const bool isWide = GetRewardValue(args().Rewards) >= 10'000;
  Tween::Scale(rewardTransform, isWide ? 1 : 1.15f, 1s, isWide ? spring : Ease::OutBack);
  _count = Tween::Count(*this, 0, GetRewardValue(args().Rewards), 1s, {},
                        [this](int64_t amount) { SetRewardText(amount); });
  // A tap on the overlay completes _count and so ends this wait early. Then the overlay has to go,
  // as it lies over the buttons.
  co_await _count.Await(token);
  skipOverlay->SetActive(false);
  Tween::Scale(rewardTransform, 1, 0.2s, Ease::OutBack);
  if (hasOffer) {
    Tween::Scale(video, 1, 0.5s, spring);
    co_await Delay(1s, token);
  }
  // With an offer the plain button comes a second after the video's, without one as soon as the
  // count ends.
  Tween::Scale(plain, 1, 0.5s, spring);
}

// --- The screen

void BuildRewardCollect(Node& screen) {
  auto& menu = screen.Add<RewardCollect>();
  screen.SetPlace(Stretch{});
  PopupBackdrop(screen, 0.96f);

  constexpr float kSheet = 1036;
  Node& stage = AddStageOn(kSheet, screen, {860, 724}, 1.25f);
  menu.halos = HeroGem(stage, Place::Bottom({0, 64}, {460, 460}));
  menu.headerTransform = menu.halos->node();
  menu.hero = menu.headerTransform->parent();
  const auto rings = menu.headerTransform->children();
  // Takes the children after the first one, which stays visible for small wins too. There must be
  // at least one child, or begin() + 1 would pass the end.
  menu.forLargeWins.assign(rings.begin() + 1, rings.end());
  menu.forLargeWins.emplace_back(AddSparks(stage, Place::Bottom({0, 294}, {})));

  menu.title = Label(stage, Place::Top({0, -40}, {1000, 130}), "", Type::ScreenTitle.Sized(110));

  Node& panel = screen.AddChild("Panel", Stretch{});
  // Added before the sheet, so that the sheet is painted over it.
  menu.forLargeWins.emplace_back(GemHeap(panel));
  Node& sheet = RewardSheet(panel, kSheet);
  menu.rewardTransform = sheet.AddChild("Reward", Place::Top({0, kRewardAboveOffer}, {980, 220}));
  Glow(*menu.rewardTransform, Place::Center({}, {920, 420}), Warm::Deep.WithAlpha(0.75f));
  menu.rewardText = GemAmount(*menu.rewardTransform, Place::Center({}, {980, 220}), 0, Type::Win);
  menu.rewardText->before = "+";

  menu.adCollectButton = Video(sheet, Spots::Video, {.label = Localized("COLLECT.VIDEO"), .amount = 0});
  menu.adCollectButton->onClick.Add(menu, &RewardCollect::OnRewardedCollectButtonClick);
  menu.rewardedVideoComp = AddRewardedVideo(*menu.adCollectButton, AdPlaces::reward_collect_rewarded);
  menu.collectButton = Primary(sheet, Spots::Play, Localized("COLLECT.PLAIN"));
  menu.collectButton->onClick.Add(menu, &RewardCollect::OnCollectButtonClick);

  Node& skip = screen.AddChild("Skip", Stretch{});  // a tap anywhere ends the count
  skip.Add<TouchArea>();
  skip.Add<Button>().onClick.Add(menu, &RewardCollect::OnSkipButtonClick);
  menu.skipOverlay = skip;

  // Added after the skip overlay, so the balance and the close button lie above it while the
  // amount counts.
  AddPopupBalance(screen);
  CloseButton(screen).node().Add<PopupCloseButton>();
  ComeAndGo(menu, panel, -sheet.Height(), Pace::Sheet);
}

}  // namespace gems
