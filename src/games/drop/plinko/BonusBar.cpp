/*
 * Counts collected presents one at a time, pays a full bar and shows what the next one brings.
 * Collect events only raise _waiting and start the task CountCollected if none is running;
 * GiveRewards runs inside that task, so counting rests while a bar is paid. Progress lives in the
 * account's usage record, not in the bar: Share and Stage read it afresh, and a saved change has
 * to be in place when Raise returns, as the next step may already read it.
 */
#include "games/drop/plinko/BonusBar.h"

#include <algorithm>

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "foundation/util/NumberUtils.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"
#include "platform/data/Records.h"
#include "platform/tasks/Waits.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kBeforeClaim = 0.3s, kAfterRewards = 1s, kPreview = 3s;

// One for each type, in the order in which the types come up.
std::vector<ProductItem> SumByType(const std::vector<ProductItem>& rewards) {
  // Gem 50, wheel 1 and gem 30 become gem 80 and wheel 1; a sum that is too large stays at the
  // limit.
  std::vector<ProductItem> sums;
  for (const ProductItem& reward : rewards) {
    const auto same = std::ranges::find(sums, reward.ProductType, &ProductItem::ProductType);
    if (same == sums.end()) {
      sums.push_back(reward);
    } else {
      same->Value = AddSaturated(same->Value, reward.Value);
    }
  }
  return sums;
}

std::string AmountOf(const ProductItem& reward) {
  const bool isSurprise =
      reward.ProductType == ProductType::SpecialWheel || reward.ProductType == ProductType::LuckyChest;
  return isSurprise ? "???" : NumberUtils::ToAbbreviatedValue(reward.Value);
}

}  // namespace

void SaveBonusUsage(const BonusUsage& usage) {
  // Replaces the whole record. Callers copy the current one, change it and save it without a
  // co_await in between, or a change made meanwhile would be lost.
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::BonusUsage, .Value = ToJsonValue(usage)});
}

// Also pays a bar that was full when the app was closed.
void BonusBar::OnCreate() {
  UpdatePreview();
  progressBar->SetProgress(Share(), true);
  _counting = CountCollected();
}

void BonusBar::OnEnable() { Subscribe(&BonusBar::OnBonusCollect); }

// Presents that hang on the board still count when there are no more to come.
const BonusBarModel& BonusBar::Stage() {
  if (const auto& stages = Configs()->BonusModel.BonusBarModels; !stages.empty()) _stages = stages;
  const auto last = static_cast<int>(std::ssize(_stages)) - 1;
  // A stored index can lie beyond a list that has become shorter: 5 with three stages gives the
  // last, 2.
  return _stages[std::clamp(Account().BonusUsage().BarModelIndex, 0, last)];
}

float BonusBar::Share() {
  return static_cast<float>(Account().BonusUsage().CollectedCount) /
         static_cast<float>(Stage().RequiredCollectCount);
}

// --- Counting

void BonusBar::OnBonusCollect(const BonusCollectEvent&) {
  ++_waiting;
  // A task that is still running finds the raised count in its loop; a second one would count and
  // pay beside it.
  if (_counting.completed()) _counting = CountCollected();
}

Task<> BonusBar::CountCollected() {
  while (Share() >= 1 || _waiting > 0) {
    // A full bar goes first. With 9 of 10 and two waiting, the first fills the bar, the rewards
    // are paid, and the second counts as 1 in the next stage.
    if (Share() >= 1) {
      co_await GiveRewards();
      continue;
    }
    --_waiting;
    BonusUsage usage = Account().BonusUsage();
    ++usage.CollectedCount;
    SaveBonusUsage(usage);
    co_await WithToken(progressBar->SetProgressAsync(Share(), true), DestroyToken());
  }
}

// The next stage begins in the frame in which the gems are credited: a bar is never paid twice, whenever the app
// is closed.
Task<> BonusBar::GiveRewards() {
  // A copy, because BeginNextStage changes what Stage() returns.
  const std::vector<ProductItem> rewards = Stage().Rewards;
  std::vector<ProductItem> claims = SumByType(rewards);
  // Gems first, the others in their old order: wheel, gem, chest becomes gem, wheel, chest.
  std::ranges::stable_partition(claims,
                                [](const auto& claim) { return claim.ProductType == ProductType::Gem; });
  bool isPaid = false;
  for (const ProductItem& claim : claims) {
    if (claim.ProductType != ProductType::LuckyChest) co_await Delay(kBeforeClaim, DestroyToken());
    // Once, before the first claim. If the bar is destroyed during the first delay, the record
    // still says full, and OnCreate pays it.
    if (!std::exchange(isPaid, true)) BeginNextStage();
    Claim(claim);
  }
  // The full list, so that two gem rewards pop up separately though they were claimed as one sum.
  co_await ShowRewards(rewards);
  progressBar->SetProgress(0, false);
  UpdatePreview();
  co_await Delay(kAfterRewards, DestroyToken());
}

void BonusBar::BeginNextStage() {
  BonusUsage usage = Account().BonusUsage();
  const auto last = static_cast<int>(std::ssize(_stages)) - 1;
  // The last stage repeats: with three stages index 2 stays 2.
  usage.BarModelIndex = std::clamp(usage.BarModelIndex + 1, 0, last);
  usage.CollectedCount = 0;
  SaveBonusUsage(usage);
}

void BonusBar::Claim(const ProductItem& reward) {
  switch (reward.ProductType) {
    case ProductType::Gem:
      return Raise(GemPurchasedEvent{.Items = {reward}, .Place = EconomyPlace::BonusBar});
    case ProductType::RemoveAds: return MenuManager::Navigate(MenuType::RemoveAds);
    case ProductType::SpecialWheel:
      Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::NextFortuneWheelRunTime, .Value = 0});
      return MenuManager::Navigate(MenuType::FortuneWheel);
    case ProductType::LuckyChest: return MenuManager::Navigate(MenuType::LuckyChest);
  }
  LogError("Product type '{}' is not supported as bonus reward", static_cast<int>(reward.ProductType));
}

Task<> BonusBar::ShowRewards(std::vector<ProductItem> rewards) {
  for (const ProductItem& reward : rewards) {
    const Ref<GemVFX> popup = effects->Spawn<GemVFX>();
    popup->SetupRewardPopup({.at = rewardDisplayRoot->WorldPosition(),
                             .text = std::to_string(reward.Value),
                             .color = Color::White(),
                             .sprite = icons[reward.ProductType],
                             .pop = {.upMove = 0.3f, .downMove = 0}});
    popup->Play();
    // The popup may be gone before it is asked again, which counts as finished.
    co_await Until([popup] { return !popup || !popup->IsPlaying(); }, DestroyToken());
  }
}

// --- What the next full bar brings

// Several rewards take turns.
void BonusBar::UpdatePreview() {
  // An old cycle would go on swapping the icon beside the new preview.
  _previewCycle.Kill();
  const std::vector<ProductItem> rewards = SumByType(Stage().Rewards);
  if (rewards.size() == 1) return Preview(rewards.front());
  Sequence cycle;
  Seconds turn = 0s;
  for (const ProductItem& reward : rewards) {
    for (Node* part : {&rewardIcon->node(), &amountText->node()}) {
      cycle.Insert(turn, Tween::Scale(*part, 0, 0.1s));
      cycle.Insert(turn + 0.1s, Tween::Scale(*part, 1, 0.25s, Ease::OutBack));
    }
    // Swaps while both parts are at scale 0, between shrinking and growing.
    cycle.CallAt(turn + 0.1s, {*this, [this, reward] { Preview(reward); }});
    turn += kPreview;
  }
  // Two rewards: the second turn starts at 3 s and its growing ends at 3.35 s, so 2.65 s are added
  // to fill 6 s.
  cycle.Wait(turn - cycle.length());
  _previewCycle = cycle.Loops(kEndless);
}

void BonusBar::Preview(const ProductItem& reward) {
  rewardIcon->sprite = icons[reward.ProductType];
  amountText->SetText(AmountOf(reward));
}

// --- The template

BonusBar& AddBonusBar(Node& screen) {
  const BuildScope scope;
  Node& node = screen.AddChild("BonusBar", Spots::BonusBar);
  node.SetActive(false);  // until the board stands
  auto& bar = node.Add<BonusBar>();
  bar.icons = {{ProductType::Gem, Sprite::Load("art/gem-m")},
               {ProductType::RemoveAds, Sprite::Load("art/i-no-ads")},
               {ProductType::SpecialWheel, Sprite::Load("art/i-wheel")},
               {ProductType::LuckyChest, Sprite::Load("art/i-gift")}};

  bar.progressBar = node.Add<DynamicProgressBar>();
  BuildProgressBar(*bar.progressBar);
  bar.progressBar->rightOffset = 36;  // under the icon
  const Lettering type = Type::Row.Sized(36).Outlined(4);
  Label(node, Place::Left({28, 0}, {220, 60}), Localized("PLINKO.BONUS"), type.Left());
  bar.amountText = Label(node, Place::Right({-60, 0}, {160, 60}), "", type.Right());
  bar.rewardIcon = Picture(node, Place::Right({40, 2}, {84, 84}), "art/gem-m");
  bar.rewardDisplayRoot = node.AddChild("Rewards", Place::Right({0, -120}, {}));
  // The items on the board spawn their effects here as well.
  bar.effects = AddVFXSpawner(screen, BuildGemVFX);
  return bar;
}

}  // namespace gems
