#include "frame/popups/ResultMenu.h"

#include <stdexcept>

#include "foundation/util/NumberUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/tween/Tween.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kSheet = 680, kSheetWithoutOffer = 440;

}  // namespace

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
  const bool hasOffer = GetRewardValue(_args.Rewards.AdRewards) > 0;
  rewardedVideoButton->node().SetActive(hasOffer);
  sheet->SetSizeDelta({0, hasOffer ? kSheet : kSheetWithoutOffer});
  const std::string amount = std::string(LocalizationUtils::Gem) + " " +
                             NumberUtils::ToAbbreviatedValue(GetRewardValue(_args.Rewards.Rewards));
  for (const auto& text : rewardTexts) text->SetText(amount);
  resultState.Set(_args.IsWin ? ResultType::Win : ResultType::Lose);
}

void ResultMenu::OnBeforeHide() {
  PayWin();
  BaseRewardedFeatureMenu::OnBeforeHide();
}

void ResultMenu::OnAfterHide() {
  BaseRewardedFeatureMenu::OnAfterHide();
  if (_args.OnMenuShowCompleted) _args.OnMenuShowCompleted();
}

// A win that was shown is the player's, whichever way he leaves it; a stake that was lost is not.
void ResultMenu::PayWin() {
  if (_args.IsWin) _reward.Collect(false);
}

LocalizedString ResultMenu::Description() {
  return LocalizationUtils::GetStringReference(
      "RESULT.DESCRIPTION", StringUtils::ToDotNumber(GetRewardValue(_args.Rewards.AdRewards)));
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

namespace {

constexpr float kGem = 1320, kAmount = 880;  // above the screen's lower edge

// The gem that was won springs up from behind the panel.
class WonGem : public Component {
 public:
  Ref<Node> gem;
  Ref<Halos> halos;

  void OnEnable() override {
    KillTweens(gem);
    Tween::Scale(gem, 1, 0.26s, Ease::OutBack).From({0.6f, 0.6f});
    halos->Play();
  }
};

// The gem that was lost tips over and goes out; only an ember is left in it.
class LostGem : public Component {
 public:
  Ref<Node> stone, ember;

  void OnEnable() override {
    KillTweens(stone);
    KillTweens(ember);
    Tween::Rotate(stone, -72, 0.35s, Ease::OutBounce).From({0, 0, -8});
    Tween::Scale(ember, 0.8f, 1s, Ease::InOutSine)
        .From({1, 1})
        .Loops(kEndless, Loop::BackAndForth)
        .EndWith(node());
  }
};

Text& AmountBelow(Node& outcome, const Lettering& type) {
  return Label(outcome, Place::Bottom({0, kAmount - 110}, {1000, 220}), "", type);
}

void BuildWin(Node& win, ResultMenu& menu) {
  auto& shown = win.Add<WonGem>();
  shown.gem = win.AddChild("Gem", Place::Bottom({0, kGem}, {}));
  shown.halos = HeroGem(*shown.gem, Place::Center({}, {380, 380}));
  menu.rewardTexts.push_back(AmountBelow(win, Type::Win));
}

void BuildLoss(Node& lose, ResultMenu& menu) {
  auto& shown = lose.Add<LostGem>();
  const Place middle = Place::Bottom({0, kGem - 90}, {});
  Glow(lose, Place{middle.anchor, middle.at, {1100, 1100}}, MoodOf(lose).deep.WithAlpha(0.9f));
  shown.stone = lose.AddChild("Gem", middle);
  Image& stone =
      shown.stone->AddChild("Stone", Place::Center({}, {360, 360})).Add<Image>("art/rewards/gem-cold");
  stone.touchable = false;
  Dress(stone.node(), [&stone](const Mood& mood) { stone.color = Mix(mood.dim, mood.raised, 0.15f); });
  shown.ember = lose.AddChild("Ember", middle);
  Glow(*shown.ember, Place::Center({}, {240, 240}), Warm::Deep);
  Glow(*shown.ember, Place::Center({}, {92, 92}), Warm::Light);
  menu.rewardTexts.push_back(AmountBelow(lose, Type::Win.Sized(180).Toned(Tone::Lost)));
}

}  // namespace

// The game stays where it is behind it, and the way on lies where its play button was.
void BuildResultMenu(Node& screen) {
  auto& menu = screen.Add<ResultMenu>();
  PopupBackdrop(screen, 0.82f);
  Node& win = screen.AddChild("Win", Stretch{});
  BuildWin(win, menu);
  Node& lose = screen.AddChild("Lose", Stretch{});
  BuildLoss(lose, menu);

  Node& sheet = Sheet(screen, kSheet);
  menu.sheet = sheet;
  auto& video = Video(sheet, Spots::Video, "?");
  menu.rewardedVideoButton = AddRewardedVideo(video, AdPlaces::result_rewarded);
  menu.descriptionText = LookOf(video).label;
  menu.collectButton = Primary(sheet, Spots::Play, LocalizationUtils::GetLocalizedString("COLLECT.PLAIN"));
  menu.collectButton->onClick.Add(menu, &ResultMenu::OnCollectButtonClick);
  auto& goOn = Primary(sheet, Spots::Play, LocalizationUtils::GetLocalizedString("RESULT.CONTINUE"));
  goOn.onClick.Add(menu, &ResultMenu::OnRejectButtonClick);

  menu.resultState.Add(ResultMenu::ResultType::Win, {win, menu.collectButton->node()});
  menu.resultState.Add(ResultMenu::ResultType::Lose, {lose, goOn.node()});
  ComeAndGo(menu, sheet);
}

}  // namespace gems
