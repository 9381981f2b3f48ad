/*
 * Shows how a round has ended on a sheet with a picture, an amount and a way on, and settles what
 * the round pays. OnBeforeShow stores the arguments and arms the pending reward, OnAfterShow lays
 * out the sheet from them, and the reward is then collected either plain, through Pay, or as the
 * video's, through OnRewardedCompleted. Pay may run several times for one showing, from the
 * button, from hiding and from quitting, as the pending reward lets only the first collection
 * through.
 */
#include "frame/popups/ResultMenu.h"

#include <stdexcept>

#include "foundation/util/NumberUtils.h"
#include "foundation/util/StringUtils.h"
#include "frame/popups/OutcomePicture.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {

void ResultMenu::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<ResultMenuArgs>();
  if (!args) throw std::invalid_argument("Argument must be of type ResultMenuArgs (object)");
  BaseRewardedFeatureMenu::OnBeforeShow(param);
  _args = *args;
  _reward.Show(_args.Rewards, picture->amount->node());
  // Only an outcome that pays is noted as an open stake; after a loss the plain rewards hold the
  // lost amount.
  if (IsPaid(_args.Outcome)) _reward.Keep();
}

void ResultMenu::OnAfterShow(const MenuParam& param) {
  collectButton->interactable = true;
  BaseRewardedFeatureMenu::OnAfterShow(param);
  constexpr int64_t kWorthAVideo = 10;
  // An offer of 9 hides the video button, one of 10 shows it; without the button the sheet is 240
  // lower.
  const bool hasOffer = GetRewardValue(_args.Rewards.AdRewards) >= kWorthAVideo;
  rewardedVideoButton->node().SetActive(hasOffer);
  resultState.Set(IsPaid(_args.Outcome) ? ResultType::Win : ResultType::Lose);
  const float edge = hasOffer ? 680 : 440;
  // NoGain is paid as well, but it never gets the large picture. With a balance of 20,000, a win
  // of 2,000 is large.
  if (_args.Outcome == RoundOutcome::Won &&
      IsLarge(GetRewardValue(_args.Rewards.Rewards), Account().SoftCurrencyBalance())) {
    constexpr float kAmount = 356;  // has room on the sheet
    sheet->SetSizeDelta({0, edge + kAmount});
    picture->ShowLarge(_args, edge + kAmount);
  } else {
    sheet->SetSizeDelta({0, edge});
    picture->Show(_args);
  }
}

void ResultMenu::OnBeforeHide() {
  // After a video nothing is pending any more, so this adds no plain reward to it.
  Pay();
  BaseRewardedFeatureMenu::OnBeforeHide();
}

void ResultMenu::OnAfterHide() {
  BaseRewardedFeatureMenu::OnAfterHide();
  if (_args.OnMenuShowCompleted) _args.OnMenuShowCompleted();
}

void ResultMenu::Pay() {
  // A loss is left out, or its negative sum would be booked as a reward.
  if (IsPaid(_args.Outcome)) _reward.Collect(false);
}

LocalizedString ResultMenu::Description() {
  return LocalizationUtils::GetStringReference(
      "RESULT.DESCRIPTION", StringUtils::ToDotNumber(GetRewardValue(_args.Rewards.AdRewards)));
}

void ResultMenu::OnCollectButtonClick() {
  if (MenuManager::Service().IsNavigating()) return;
  Pay();
  collectButton->interactable = false;
  ReturnPreviousMenu();
}

void ResultMenu::OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) {
  // Has to come before the menu hides, where Pay would use up the pending reward as the plain one.
  _reward.Collect(true);
  ReturnPreviousMenu();
}

// The game stays where it is behind it, and the way on lies where its play button was.
void BuildResultMenu(Node& screen) {
  auto& menu = screen.Add<ResultMenu>();
  PopupBackdrop(screen, 0.96f);
  menu.picture = AddOutcomePicture(screen);

  Node& sheet = Sheet(screen);
  menu.sheet = sheet;
  for (const auto& part : {menu.picture->shine, Ref<Node>(menu.picture->amount->node())})
    part->MoveTo(screen);  // the amount of a large win lies on it
  auto& video = Video(sheet, Spots::Video, "?");
  menu.rewardedVideoButton = AddRewardedVideo(video, AdPlaces::result_rewarded);
  menu.descriptionText = LookOf(video).label;
  menu.collectButton = Primary(sheet, Spots::Play, Localized("COLLECT.PLAIN"));
  menu.collectButton->onClick.Add(menu, &ResultMenu::OnCollectButtonClick);
  // Lies on the same spot as the collect button; resultState decides which of the two belongs to
  // the outcome.
  auto& goOn = Primary(sheet, Spots::Play, Localized("RESULT.CONTINUE"));
  goOn.onClick.Add(menu, &ResultMenu::OnRejectButtonClick);

  menu.resultState.Add(ResultMenu::ResultType::Win, {menu.collectButton->node()});
  menu.resultState.Add(ResultMenu::ResultType::Lose, {goOn.node()});
  const auto balance = Balance(screen);
  balance.node.Add<GemDisplay>().displayText = balance.amount;
  ComeAndGo(menu, sheet);
}

}  // namespace gems
