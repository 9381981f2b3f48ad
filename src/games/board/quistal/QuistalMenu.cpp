/*
 * Makes a whole round out of one tap. A tapped bubble comes in through the machine's delegate,
 * anything else through Play, and both end in Tap. That places the bet, lets the machine draw,
 * shows the prize or the loss, and closes the round at once. Effects that take longer run on by
 * themselves, so the next tap needn't wait for them.
 */
#include "games/board/quistal/QuistalMenu.h"

#include <algorithm>

#include "foundation/util/ListExtensions.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"
#include "ui/theme/Theme.h"

namespace gems {

// The machine and the puffer must be linked before this runs, as both are used here.
void QuistalMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  machine->OnTryToPopBubble.Add(*this, &QuistalMenu::OnTryToPopBubble);
  machine->onBubbleRises.Add(*puffer, &Puffer::Blow);
  Subscribe(&QuistalMenu::OnMenuChanged);
}

// --- The board

const std::vector<BubbleBoardModel>& QuistalMenu::Boards() {
  return ListExtensions::AtNearest(currentSegment().ModelsByRisk, SelectedRiskIndex()).Boards;
}

void QuistalMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  machine->Setup(MachineModel(), ListExtensions::AtNearest(Boards(), SelectedBoardIndex()));
}

// --- A tap, which is a whole round

bool QuistalMenu::Play(bool) {
  Bubble* bubble = machine->FrontMostBubble();
  return bubble && Tap(*bubble);
}

bool QuistalMenu::Tap(Bubble& bubble) {
  // Calls the base class by name, because this class's own Play would come back to Tap. If the
  // base refuses the round, neither the bubble nor the puffer reacts.
  if (!BaseMainMenuSegmented::Play(false)) return false;
  const float multiplier = bubble.kind().Multiplier;
  puffer->LookAt(bubble.node());
  if (machine->TryToPopBubble(bubble)) {
    const int64_t won = TimesTruncated(CurrentBet(), multiplier);
    // The dearer the bubble, the more gems fly: 3 for phase 0, 6 for phase 1, and 9 from phase 2
    // on.
    FlyGemsToBalance(bubble.gemImage->node(), 3 * (std::clamp(bubble.phaseIndex(), 0, 2) + 1));
    puffer->Cheer();
    ShowPrize(bubble, won);
    FinishAndGiveReward(won, multiplier, true);
  } else {
    bubble.ShowLoss(CurrentBet());
  }
  UpdateGameState(false);
  // Comes after the prize or the loss is shown, since both still need the bubble, and this sets
  // the machine up again.
  if (ProgressRemainingPlayCount()) UpdateBoard();
  return true;
}

// Where the bubble was. A dear one is praised over all others.
void QuistalMenu::ShowPrize(const Bubble& popped, int64_t won) {
  BubbleVFX::Praise praise{.phaseIndex = popped.phaseIndex(),
                           .color = popped.phase().Color(),
                           .scale = popped.phase().FeedbackScale};
  Vec2 at = popped.node().WorldCenter(), size{240, 180};
  // A precious bubble has its amount shown by an effect of its own, above the middle of the water,
  // with the praise below it. Any other has the amount handed to the praise, at the place where it
  // popped.
  if (popped.IsPrecious()) {
    const Vec2 middle = machine->node().WorldCenter();
    at = middle - Vec2{0, 0.8f};
    size = {290, 90};
    machine->Dim();
    amountCreator->Spawn<SlotVFX>()
        ->Setup(machine->words->PlaceAmount({.type = EffectType::SlotBigWin,
                                             .text = "+" + FormatNumber(won, "#,0", kAmountStyle),
                                             .color = Warm::Light,
                                             .at = middle + Vec2{0, 1.2f}}))
        .Play();
    amountCreator->PlaySoundForEffect(EffectType::SlotBigWin);
  } else {
    praise.won = won;
  }
  // The room asked for grows with the praise: at a scale of 1.5, 240 by 180 becomes 360 by 270.
  // The praise goes where Take says, which needn't be the place asked for.
  praise.at = machine->words->Take(at, size * praise.scale, 1.15s);
  PlayPopEffect(praise).Forget();
}

// The praise is taken by value, so the coroutine keeps its own copy after ShowPrize has returned,
// and doesn't depend on the popped bubble during the wait. The token ties that wait to the menu's
// life.
Task<> QuistalMenu::PlayPopEffect(BubbleVFX::Praise praise) {
  co_await Delay(0.2s, DestroyToken());
  if (const Ref<BubbleVFX> word = effectCreator->Spawn<BubbleVFX>()) word->Setup(praise).Play();
}

// The gems on their way don't cover the words, but a popup does.
void QuistalMenu::OnMenuChanged(const MenuChangedEvent& change) {
  wordCanvas->SetLayer(change.To == gems::MenuType::Main ? "Front" : "Default");
}

}  // namespace gems
