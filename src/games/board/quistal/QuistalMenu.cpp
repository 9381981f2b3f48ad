#include "games/board/quistal/QuistalMenu.h"

#include <algorithm>

#include "foundation/util/ListExtensions.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "ui/effects/BubbleVFX.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"
#include "ui/theme/Theme.h"

namespace gems {

void QuistalMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  machine->OnTryToPopBubble.Add(*this, &QuistalMenu::OnTryToPopBubble);
  machine->onBubbleRises.Add(*puffer, &Puffer::Blow);
}

// --- The board

const std::vector<BubbleBoardModel>& QuistalMenu::Boards() {
  return ListExtensions::AtNearest(currentSegment().ModelsByRisk, SelectedRiskIndex()).Boards;
}

std::vector<std::string> QuistalMenu::BoardOptionDescriptions() {
  std::vector<std::string> prizes;
  for (const BubbleBoardModel& board : Boards()) prizes.push_back(Format("X{0}", board.MaxMultiplier));
  return prizes;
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
  if (!BaseMainMenuSegmented::Play(false)) return false;
  const float multiplier = bubble.kind().Multiplier;
  puffer->LookAt(bubble.node());
  if (machine->TryToPopBubble(bubble)) {
    const int64_t won = TimesTruncated(CurrentBet(), multiplier);
    PlayPopEffect(bubble.phase(), bubble.phaseIndex(), bubble.node().WorldPosition()).Forget();
    FlyGemsToBalance(bubble.gemImage->node(), 3 * (std::clamp(bubble.phaseIndex(), 0, 2) + 1));
    puffer->Cheer();
    if (bubble.IsPrecious()) ShowPrize(won);
    FinishAndGiveReward(won, multiplier, true);
  } else {
    bubble.ShowLoss(CurrentBet());
  }
  UpdateGameState(false);
  if (ProgressRemainingPlayCount()) UpdateBoard();
  return true;
}

void QuistalMenu::ShowPrize(int64_t amount) {
  amountCreator->Spawn<SlotVFX>()
      ->Setup({.type = EffectType::SlotBigWin,
               .text = "+" + FormatNumber(amount, "#,0", kAmountStyle),
               .color = Warm::Light,
               .at = machine->node().WorldCenter()})
      .Play();
  amountCreator->PlaySoundForEffect(EffectType::SlotBigWin);
}

Task<> QuistalMenu::PlayPopEffect(const BubblePhaseModel& phase, int phaseIndex, Vec2 at) {
  constexpr Vec2 kMargin{290, 410};  // half a word at the sides, and above it the balance, to which it rises
  const Vec2 room = (node().Size() / 2 - kMargin) / kUnitsPerWorld;
  at = {std::clamp(at.x, -room.x, room.x), std::min(at.y, room.y)};
  const BubbleVFX::Praise praise{
      .phaseIndex = phaseIndex, .at = at, .color = phase.Color(), .scale = phase.FeedbackScale};
  co_await Delay(0.2s, DestroyToken());
  if (const Ref<BubbleVFX> word = effectCreator->Spawn<BubbleVFX>()) word->Setup(praise).Play();
}

}  // namespace gems
