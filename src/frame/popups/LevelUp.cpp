/*
 * Counts up the pending levels one by one, offers their summed gems and pays the sum once. After
 * the popup has come in, CountLevels adds up the total and starts the sequence that shows the
 * steps. The collect button, a completed video or leaving the menu then leads to Pay.
 * _pendingLevels guards that path: Pay sets it to zero first, so a later call in the same showing
 * does nothing. BuildLevelUp creates the nodes and connects the buttons.
 */
#include "frame/popups/LevelUp.h"

#include <algorithm>
#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "foundation/logging/Logger.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/effects/GemFlight.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {

void LevelUp::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Hear(adComp->VideoCompleted, &LevelUp::OnAdComplete);
  // Each showing gets its own source, because OnBeforeHide cancels it. It is what ends the wait in
  // ReturnSoon when the popup is hidden or destroyed early.
  _showing = CancellationSource::Linked(DestroyToken());
  levelText->SetText("");
  // Nothing can be offered yet: the total is known only once CountLevels has run, after the popup
  // has come in.
  UpdatePanel(false, false, false);
}

void LevelUp::OnAfterInAnimation(const MenuParam& param) {
  BaseMenu::OnAfterInAnimation(param);
  CountLevels();
}

void LevelUp::OnBeforeHide() {
  // Both the pending return and the running count belong to this showing and must not act on the
  // next one. Levels that Pay has not settled keep their number in the profile.
  _showing.Cancel();
  _count.Kill();
  _pendingLevels = 0;
  BaseMenu::OnBeforeHide();
}

// --- Counting

// Only gems are paid here. A level without a multiplier brings nothing for a video.
void LevelUp::Reward::Add(const UserLevelModel& level) {
  if (!level.Reward) return;
  if (level.Reward->ProductType != ProductType::Gem) {
    return Logger::LogError(fmt::format("Product type {} is not supported in level up rewards.",
                                        NameOf(level.Reward->ProductType)));
  }
  // A row of 100 with a video reward of 300, then a row of 50 without a multiplier, give plain 150
  // and rewarded 300.
  plain = AddSaturated(plain, level.Reward->Value);
  if (level.AdMultiplier > 0) rewarded = AddSaturated(rewarded, level.AdReward()->Value);
}

void LevelUp::CountLevels() {
  constexpr Seconds kStep = 0.2s;
  const auto& levels = Configs()->Levels;
  const int level = Account().Level();
  _pendingLevels = std::max(0, Account().PendingLevelUpCount());
  _pendingReward = {};

  // A level is paid when it is completed, by its own row; the last levels may have none.
  const int first = std::max(1, level - _pendingLevels);
  // The end is exclusive, since the level in progress is not completed. At level 7 with 3 pending,
  // levels 4, 5 and 6 are counted from rows 3, 4 and 5; with only 5 rows the end is 6, and levels
  // 4 and 5 are counted.
  const int end = std::min(level, static_cast<int>(levels.size()) + 1);
  Sequence count;
  for (int completed = first; completed < end; ++completed) {
    _pendingReward.Add(levels[completed - 1]);
    const Seconds at = kStep * (completed - first);
    // The running total is copied into the step, because _pendingReward already holds the final
    // sum when the first step plays. For levels 4 to 6 the steps come at 0, 0.2 and 0.4 seconds.
    count.CallAt(at, {*this, [this, completed, soFar = _pendingReward] { ShowLevel(completed + 1, soFar); }});
    for (Node* part : {star.get(), &regularRewardAmount->node(), &rewardedRewardAmount->node()}) {
      count.Insert(at, Tween::PunchScale(*part, 0.1f, kStep));
    }
  }
  count.OnComplete({*this, [this] { skipOverlay->SetActive(false); }});
  _count = count;

  // The text starts at the first completed level, from which the steps count upwards. With nothing
  // to count it shows the present level.
  levelText->SetText(std::to_string(first < end ? first : level));
  ShowReward({});
  // The panel goes by the final sums, not by the running ones. The video is offered only if it
  // brings more than the plain amount: 150 against 150 hides it.
  UpdatePanel(_pendingReward.plain > 0, _pendingReward.rewarded > _pendingReward.plain,
              _pendingReward.plain <= 0);
  skipOverlay->SetActive(true);
}

void LevelUp::ShowLevel(int level, const Reward& soFar) {
  levelText->SetText(std::to_string(level));
  ShowReward(soFar);
  halos->Play();
  sparks->Burst();
  FeedbackManager::Provider().Feed(Feedback::ButtonClickLight);
}

void LevelUp::ShowReward(const Reward& reward) {
  regularRewardAmount->ShowAmount(reward.plain);
  rewardedRewardAmount->ShowAmount(reward.rewarded);
  // That of all levels together: each can have its own.
  const double multiplier = static_cast<double>(reward.rewarded) / std::max<int64_t>(1, reward.plain);
  // 150 plain and 300 rewarded give x2, 100 and 250 give x2.5. The divisor is at least 1, so the
  // empty reward at the start of the count gives x0 instead of dividing by zero.
  adMultiplierText->SetText(Localized("LEVEL_UP.VIDEO", Format("x{0:0.#}", multiplier)));
}

void LevelUp::UpdatePanel(bool regular, bool rewarded, bool noReward) {
  const auto show = [](Node& part, bool isWanted) {
    part.SetActive(isWanted);
    auto& group = part.GetOrAdd<CanvasGroup>();
    // Parts that were visible before start from zero too, so that each wanted part fades in anew.
    group.alpha = 0;
    if (isWanted) Tween::Fade(group, 1, Pace::Enter);
  };
  show(regularRewardAmount->node(), regular);
  show(*gemHeap, regular);
  show(regularButton->node(), regular);
  show(rewardedButton->node(), rewarded);
  show(noRewardButton->node(), noReward);
  // An earlier collect has locked the buttons, and they are used again in the next showing.
  SetInteractable(true);
}

void LevelUp::SetInteractable(bool interactable) {
  for (const auto& button : {regularButton, rewardedButton, noRewardButton})
    button->interactable = interactable;
}

// --- Paying

void LevelUp::OnCollectButtonClick(bool isRewarded) {
  // While the count runs the shown amounts are not final, so it has to end or be skipped first.
  // Zero pending levels mean that they were paid already or not counted yet.
  if (_pendingLevels == 0 || _count.active()) return;
  // Paid before the wait, so that the chosen amount is settled even if the popup is closed in the
  // meantime. The plain payment in ReturnPreviousMenu then finds nothing left.
  Pay(isRewarded);
  SetInteractable(false);
  ReturnSoon(_showing.token()).Forget();
}

void LevelUp::OnAdComplete(const RewardedVideoShowCompleteArgs& show) {
  if (show.IsSuccess() && show.Place == NameOf(adComp->adPlace)) OnCollectButtonClick(true);
}

// Levels that were gained while the popup was open stay pending.
void LevelUp::Pay(bool isRewarded) {
  // Taken before any event is raised, so that a handler that leads back here cannot pay twice.
  const int levels = std::exchange(_pendingLevels, 0);
  if (levels == 0) return;
  adComp->Withdraw();
  // Only the counted levels are taken off: with 3 counted and 4 in the profile by now, 1 remains.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::PendingLevelUpCount,
                                     std::max(0, Account().PendingLevelUpCount() - levels)});
  const int64_t amount = isRewarded ? _pendingReward.rewarded : _pendingReward.plain;
  // Comes after the profile update, so levels that bring no gems are settled as well.
  if (amount <= 0) return;
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, amount}}, .Place = EconomyPlace::LevelUp});
  FlyGemsToBalance((isRewarded ? rewardedRewardAmount : regularRewardAmount)->node());
}

Task<> LevelUp::ReturnSoon(CancellationToken token) {
  co_await Delay(0.2s, token);
  ReturnPreviousMenu();
}

void LevelUp::ReturnPreviousMenu() {
  // Leaving without a choice still pays the plain amount. This holds in the middle of the count
  // too, as the total is summed up before the first step plays.
  Pay(false);
  BaseMenu::ReturnPreviousMenu();
}

// --- The screen

namespace {

// The star of the level bar, grown large.
Node& AddStar(Node& stage, Vec2 middle, LevelUp& menu) {
  const Vec2 size{690, 690};
  Node& star = stage.AddChild("Star", Place{.anchor = {0.5f, 0}, .at = middle, .size = size});
  for (const auto& [picture, whiteness] :
       {std::pair{"art/rewards/star-l", 0.1f}, {"art/rewards/star-core", 0.72f}}) {
    Image& part = star.AddChild(picture, Place::Center({0, 13}, size)).Add<Image>(picture);
    part.touchable = false;
    // The color is mixed again from the mood passed in. The outer star stays close to the mood's
    // light with 0.1 white, the core is mostly white with 0.72.
    Dress(part.node(), [&part, whiteness = whiteness](const Mood& mood) {
      part.color = Mix(mood.light, Color::White(), whiteness);
    });
  }
  Glow(star, Place::Center({0, -10}, {340, 340}), Color::White().WithAlpha(0.55f));
  menu.levelText =
      Label(star, Place::Center({0, -10}, {300, 240}), "", Lettering{.size = 230, .tone = Tone::Abyss});
  return star;
}

}  // namespace

void BuildLevelUp(Node& screen) {
  auto& menu = screen.Add<LevelUp>();
  PopupBackdrop(screen, 1);  // the star's light is added to what is behind it

  constexpr float kSheet = 1036;
  Node& stage = AddStageOn(kSheet, screen, {860, 724}, 1.25f);
  const Color light = MoodOf(screen).light;
  // Glows, halos, sparks and star all share this point, so moving it moves them together.
  const Place middle{.anchor = {0.5f, 0}, .at = {0, 344}, .size = {}};
  Glow(stage, Place{middle.anchor, middle.at, {1500, 1500}}, MoodOf(screen).deep);
  Glow(stage, Place{middle.anchor, middle.at, {1040, 1040}}, light.WithAlpha(0.3f));
  menu.halos = AddHalos(stage, middle, {1080, 1480}, Halos::Shape::Star, light);
  menu.sparks = stage.AddChild("Sparks", middle)
                    .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/spark"),
                                               .count = 12,
                                               .size = {24, 56},
                                               .endSize = 0.2f,
                                               .area = {400, 400},
                                               .speed = {300, 900},
                                               .drag = 3,
                                               .spin = {-200, 200}});
  menu.star = AddStar(stage, middle.at, menu);
  AddSparks(stage, middle).SetScale(1.05f);

  menu.gemHeap = GemHeap(screen, kSheet - 44);
  Node& sheet = RewardSheet(screen, kSheet);
  Label(sheet, Place::Top({0, -50}, {1000, 100}), Localized("LEVEL_UP.TITLE"), Type::ScreenTitle);
  menu.regularRewardAmount = GemAmount(sheet, Place::Top({0, -170}, {980, 190}), 0, Type::Win.Sized(170));

  // Label and amount are placeholders. Both texts are taken out of the button below, and
  // ShowReward fills them.
  menu.rewardedButton = Video(sheet, Spots::Video, {.label = "?", .amount = 0});
  menu.adComp = AddRewardedVideo(*menu.rewardedButton, AdPlaces::level_up_rewarded);
  menu.adMultiplierText = LookOf(*menu.rewardedButton).label;
  menu.rewardedRewardAmount = LookOf(*menu.rewardedButton).amount;
  menu.regularButton = Primary(sheet, Spots::Play, Localized("LEVEL_UP.COLLECT"));
  menu.regularButton->onClick.Add(menu, [&menu] { menu.OnCollectButtonClick(false); });
  // Stands on the same spot as the collect button. CountLevels shows one or the other, depending
  // on whether there are plain gems.
  menu.noRewardButton = Primary(sheet, Spots::Play, Localized("LEVEL_UP.CLOSE"));
  menu.noRewardButton->onClick.Add(menu, &LevelUp::ReturnPreviousMenu);

  // Added after the sheet, so that it lies over the buttons and takes the taps while levels are
  // counted. A tap completes the count, whose end switches it off again.
  menu.skipOverlay = screen.AddChild("Skip", Stretch{});
  menu.skipOverlay->Add<TouchArea>();
  menu.skipOverlay->Add<Button>().onClick.Add(menu, &LevelUp::OnSkipButtonClick);
  menu.skipOverlay->SetActive(false);
  AddPopupBalance(screen);
  ComeAndGo(menu, sheet);
}

}  // namespace gems
