#include "frame/popups/ResultMenu.h"

#include <stdexcept>

#include "foundation/util/NumberUtils.h"
#include "foundation/util/StringUtils.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Buttons.h"
#include "ui/theme/Frames.h"
#include "ui/theme/Blocks.h"

namespace gems {

void ResultMenu::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<ResultMenuArgs>();
  if (!args) throw std::invalid_argument("Argument must be of type ResultMenuArgs (object)");
  BaseRewardedFeatureMenu::OnBeforeShow(param);
  _args = *args;
  _reward.Show(_args.Rewards);
}

void ResultMenu::OnAfterShow(const MenuParam& param) {
  collectButton->interactable = true;
  BaseRewardedFeatureMenu::OnAfterShow(param);
  rewardedVideoButton->node().SetActive(GetRewardValue(_args.Rewards.AdRewards) > 0);
  const std::string amount = std::string(LocalizationUtils::Gem) + " " +
                             NumberUtils::ToAbbreviatedValue(GetRewardValue(_args.Rewards.Rewards));
  for (const auto& text : rewardTexts) text->SetText(amount);
  resultState.Set(_args.IsWin ? ResultType::Win : ResultType::Lose);
}

void ResultMenu::OnAfterHide() {
  BaseRewardedFeatureMenu::OnAfterHide();
  if (_args.OnMenuShowCompleted) _args.OnMenuShowCompleted();
}

// A win that was shown is the player's, and a stake that was lost is not.
void ResultMenu::OnQuit() {
  if (_args.IsWin) _reward.Collect(false);
}

LocalizedString ResultMenu::Description() {
  return LocalizationUtils::GetStringReference("RESULT.DESCRIPTION",
                                               StringUtils::ToDotNumber(GetRewardValue(_args.Rewards.AdRewards)));
}

void ResultMenu::OnCollectButtonClick() {
  if (MenuManager::Service().IsNavigating()) return;
  _reward.Collect(false);
  collectButton->interactable = false;
  ReturnPreviousMenu();
}

void ResultMenu::OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) {
  _reward.Collect(true);
  ReturnPreviousMenu();
}

// --- The screen

void BuildResultMenu(Node& screen) {
  auto& menu = screen.Add<ResultMenu>();
  Node& card = Popup(screen);

  Node& win = card.AddChild("Win", Place{.size = {860, 360}});
  Label(win, Place::Top({0, 0}, {860, 90}), LocalizationUtils::GetLocalizedString("RESULT.WIN"), Type::CardTitle);
  AddHalos(win, Place::Center({0, -20}, {10, 10}), {380, 520});
  menu.rewardTexts.push_back(Label(win, Place::Center({0, -40}, {800, 180}), "", Type::Win.Sized(130)));
  Node& lose = card.AddChild("Lose", Place{.size = {860, 260}});
  Label(lose, Place::Top({0, 0}, {860, 90}), LocalizationUtils::GetLocalizedString("RESULT.LOSE"), Type::CardTitle);
  menu.rewardTexts.push_back(Label(lose, Place::Center({0, -40}, {800, 120}), "", Type::Pack.Toned(Tone::Lost)));

  auto& video = Video(card, Place{.size = {760, 150}}, "?");
  menu.rewardedVideoButton = AddRewardedVideo(video, AdPlaces::result_rewarded);
  menu.descriptionText = LookOf(video).label;

  menu.collectButton = Primary(card, Spots::MainAnswer, LocalizationUtils::GetLocalizedString("COLLECT.PLAIN"));
  menu.collectButton->onClick.Add(menu, &ResultMenu::OnCollectButtonClick);
  auto& goOn = Plain(card, Spots::MainAnswer, LocalizationUtils::GetLocalizedString("RESULT.CONTINUE"));
  goOn.onClick.Add(menu, &ResultMenu::OnRejectButtonClick);

  menu.resultState.Add(ResultMenu::ResultType::Win, {win, menu.collectButton->node()});
  menu.resultState.Add(ResultMenu::ResultType::Lose, {lose, goOn.node()});
}

}  // namespace gems
