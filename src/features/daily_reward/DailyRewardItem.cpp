/*
 * Runs one card of the daily reward, from how it comes in to how it is claimed, and builds its two
 * layouts. A builder first makes the nodes and says which of them show in which state; Setup then
 * fills in a day, and AppearAt plays the entrance, which for the current day ends with the lock
 * breaking. A click on the current card turns it to Unlocked, raises the event and opens the
 * reward menu. The lock is switched by hand, apart from itemStates.
 */
#include "features/daily_reward/DailyRewardItem.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/NumberUtils.h"
#include "frame/popups/RewardArgs.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// The better the day, the larger the heap.
std::string PictureOf(int day) { return "art/pack-" + std::to_string(std::min(1 + day / 2, 4)); }

// Works on a copy, so the day keeps its plain rewards; a multiplier of 0 or less gives an empty
// list, not items worth 0.
std::vector<ProductItem> Multiplied(const std::vector<ProductItem>& rewards, float multiplier) {
  if (multiplier <= 0) return {};
  std::vector<ProductItem> multiplied = rewards;
  for (ProductItem& item : multiplied) item.Value = TimesTruncated(item.Value, multiplier);
  return multiplied;
}

}  // namespace

void DailyRewardItem::Setup(const DailyRewardDayModel& day, int index, DailyRewardState state) {
  // An entrance still under way from the last use would go on to animate the new day.
  _appearing.Cancel();
  _day = day;
  _dayIndex = index;
  _rewardCollected = false;
  dayText->SetText(Localized("DAILY_REWARD.DAY", index + 1));
  const std::string value = NumberUtils::ToAbbreviatedValue(GetRewardValue(day.Rewards));
  for (const auto& text : valueTexts) text->SetText(value);
  // The last day's card sets no picture here and keeps its own. Index 0 gives pack-1, index 4
  // gives 1 + 4 / 2 = 3, and from index 6 on it stays at pack-4.
  if (picture) picture->sprite = Sprite::Load(PictureOf(index));

  claimButton->interactable = state == DailyRewardState::Current;
  itemStates.Set(state);
  // The current day starts locked too: BreakLock opens it once the card has come in. That leaves
  // the scale at 0, hence the reset.
  lockRect->SetActive(state != DailyRewardState::Unlocked);
  lockRect->SetScale(1);
  lockRect->SetRotation(0);
}

void DailyRewardItem::OnClaimButtonClick() {
  // The mark is set only when the state is Current, so clicks on a locked card don't use it up; a
  // second click ends here.
  if (itemStates.state() != DailyRewardState::Current || std::exchange(_rewardCollected, true)) return;
  itemStates.Set(DailyRewardState::Unlocked);
  lockRect->SetActive(false);  // who is quick doesn't wait until it has broken
  Tween::PunchScale(node(), 0.08f, 0.3s);
  Raise(DailyRewardClaimedEvent{*this});
  // From here on the day counts as claimed, so the reward is noted in the same frame.
  MenuManager::Navigate(
      MenuType::RewardCollect,
      Promised({.Rewards = _day.Rewards,
                .AdRewards = Multiplied(_day.Rewards, Configs()->DailyRewardModel.RewardedMultiplier),
                .Place = EconomyPlace::DailyReward}),
      true);
}

// --- How it comes

void DailyRewardItem::AppearAt(double unscaledTime, const CancellationToken& token) {
  // Ends with the caller's token or with the card, whichever comes first, so the waiting task
  // doesn't outlive the node it animates.
  _appearing = CancellationSource::Linked(token, DestroyToken());
  KillTweens(group);
  KillTweens(node());
  const bool isLater = itemStates.state() == DailyRewardState::Locked;
  group->alpha = 0;
  node().SetScale(isLater ? 0.9f : 0.7f);
  // They can be seen in the dark before, or today's would stand alone for long.
  if (isLater) Tween::Fade(group, 0.3f, 0.15s).Delay(Pace::Enter).Unscaled();
  Appear(unscaledTime, _appearing.token()).Forget();
}

Task<> DailyRewardItem::Appear(double unscaledTime, CancellationToken token) {
  co_await Until([unscaledTime] { return Clock::Get().ExactUnscaledTime() >= unscaledTime; }, token);
  // The dim fade from AppearAt could otherwise still pull alpha to 0.3 against the one to 1.
  KillTweens(group);
  Tween::Fade(group, 1, 0.2s).Unscaled();
  co_await Tween::Scale(node(), 1, 0.35s, Ease::OutBack).Unscaled().Await(token);
  // Asked anew after the wait: a card claimed meanwhile is Unlocked and has no lock left to break.
  if (itemStates.state() == DailyRewardState::Current) co_await BreakLock(token);
}

Task<> DailyRewardItem::BreakLock(CancellationToken token) {
  Sequence breaking;
  breaking.Append(Tween::ShakePosition(lockRect, 0.3s, {.strength = 5, .vibrato = 15}));
  breaking.Join(Tween::PunchScale(lockRect, 0.3f, 0.4s));
  breaking.Append(Tween::Scale(lockRect, 1.5f, 0.2s, Ease::OutBack));
  breaking.Append(Tween::Scale(lockRect, 0, 0.25s, Ease::InBack));
  breaking.Unscaled();
  co_await breaking.Await(token);
  lockRect->SetActive(false);
}

// --- The cards

namespace {

// A disc in the corner.
Node& AddLock(Node& card, float size) {
  Node& disc = AddBody(card, "Lock", Place::TopRight({-14, -14}, {size, size}), Panel::kPill,
                       [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.75f)}}; });
  Picture(disc, Place::Center({}, Vec2{size, size} * 0.65f), "art/i-lock", Tone::Dim);
  return disc;
}

// Sets up what both cards share; the builder must still add the texts, the lock and the states,
// which Setup uses without asking.
DailyRewardItem& AddItem(Node& node) {
  auto& item = node.Add<DailyRewardItem>();
  item.group = node.Add<CanvasGroup>();
  node.Add<TouchArea>();
  node.Add<UnseenLook>();
  item.claimButton = node.Add<Button>();
  item.claimButton->onClick.Add(item, &DailyRewardItem::OnClaimButtonClick);
  return item;
}

// The button is the whole card; this only shows what it gives.
Text& AddClaim(Node& card, const Place& place, float size) {
  Node& pill = AddBody(card, "Claim", place, Panel::kPill, Bodies::WarmPill);
  // Returns the label, not the pill, so the builders reach the pill through parent().
  return Label(pill, Place::Center({}, place.size), "", Type::Row.Sized(size).Toned(Tone::WarmInk));
}

}  // namespace

void BuildDayCard(Node& node) {
  node.SetSize({300, 340});
  auto& item = AddItem(node);
  Node &plain = AddBody(node, "Body", Place::Center({}, {300, 340}), 52, Bodies::Row),
       &best = AddBody(node, "Today", Place::Center({}, {316, 356}), 60, Bodies::BestCard);
  Glow(best, Place::Center({0, 20}, {340, 280}), Warm::Ember.WithAlpha(0.9f));
  item.dayText = Label(node, Place::Top({0, -20}, {260, 56}), "", Type::Row.Sized(42).Toned(Tone::Dim));
  item.picture = Picture(node, Place::Top({0, -78}, {176, 176}), "art/pack-1");

  Text &value = Label(node, Place::Bottom({0, 14}, {260, 76}), "", Type::Row.Sized(62)),
       &claim = AddClaim(node, Place::Bottom({0, 12}, {264, 84}), 62);
  item.valueTexts = {value, claim};
  item.hintPlace = node.AddChild("Hint", Place::Bottom({106, 54}, {}));

  // What is over steps back behind the sign that it is.
  Node& past = AddBody(node, "Past", Place::Center({}, {300, 340}), 52,
                       [](const Mood& mood) { return Panel::Layers{{.fill = mood.body.WithAlpha(0.62f)}}; });
  Glow(past, Place::Center({0, 10}, {180, 180}), MoodOf(node).light.WithAlpha(0.35f));
  Picture(past, Place::Center({0, 10}, {120, 120}), "art/i-check", Tone::Light);
  item.lockRect = AddLock(node, 58);

  using State = DailyRewardState;
  // The value and the claim carry the same text, so each state shows just one of them. The lock
  // isn't listed, as in the current state it must stay until it has broken.
  item.itemStates.Add(State::Unlocked, {plain, value.node(), past});
  item.itemStates.Add(State::Current, {best, claim.node().parent()});
  item.itemStates.Add(State::Locked, {plain, value.node()});
}

void BuildLastDayCard(Node& node) {
  auto& item = AddItem(node);
  Dress(node, 56, Bodies::BestCard);
  Glow(node, Place::Left({-20, 0}, {440, 300}), Warm::Ember.WithAlpha(0.7f));
  Picture(node, Place::Left({54, 0}, {292, 292}), "art/pack-5");
  item.dayText = Label(node, Place::TopLeft({410, -40}, {380, 60}), "", Type::Row.Left().Toned(Tone::Dim));
  Text &value = Label(node, Place::TopLeft({406, -96}, {470, 150}), "", Type::Win.Sized(140).Left()),
       &claim = AddClaim(node, Place::BottomRight({-40, 40}, {474, 130}), 100);
  item.valueTexts = {value, claim};
  // Shares the corner with the lock; the two don't show together, as the check belongs to
  // Unlocked, where the lock is off.
  Image& check = Picture(node, Place::TopRight({-14, -14}, {72, 72}), "art/i-check", Tone::Light);
  item.lockRect = AddLock(node, 72);
  item.hintPlace = node.AddChild("Hint", Place::BottomRight({-90, 90}, {}));

  using State = DailyRewardState;
  item.itemStates.Add(State::Unlocked, {value.node(), check.node()});
  item.itemStates.Add(State::Current, {claim.node().parent()});
  item.itemStates.Add(State::Locked, {value.node()});
}

}  // namespace gems
