#include "games/board/quistal/QuistalMenu.h"

#include <algorithm>

#include "foundation/util/ListExtensions.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "ui/effects/BubbleVFX.h"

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
  if (machine->TryToPopBubble(bubble)) {
    PlayPopEffect(bubble.phase(), bubble.phaseIndex(), bubble.node().WorldPosition()).Forget();
    gemCreator
        ->PlayAttractBurstAsync({.from = bubble.gemImage->node().WorldPosition(),
                                 .attractor = balance,
                                 .sprite = Sprite::Load("art/gem-m"),
                                 .mode = GemAttractMode::Arc})
        .Forget();
    puffer->Cheer();
    FinishAndGiveReward(TimesTruncated(CurrentBet(), multiplier), multiplier, true);
  }
  UpdateGameState(false);
  if (ProgressRemainingPlayCount()) UpdateBoard();
  return true;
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
