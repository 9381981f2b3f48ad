/*
 * Lays the amounts of a draw under the foil and follows what rubbing brings to light. The draw
 * settles the outcome in Setup; rubbing only reveals it. The mask's callbacks drive the rest: a
 * press raises the start event, and progress goes through the tracker, whose revealed cells decide
 * both the greeting of equal amounts and IsOver.
 */
#include "games/specialty/scratch/TarvoScratchCard.h"

#include "foundation/events/SkillGameEvents.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

void TarvoScratchCard::OnCreate() {
  _pool = {itemTemplate, gridLayoutGroup->node(), 4, ScratchCardModel::kMostCells};
  scratchMask->PointerDown.Add(*this, &TarvoScratchCard::OnPressed);
  scratchMask->onRubbed.Add(*this, &TarvoScratchCard::OnRubbed);
  scratchMask->RevealProgressChanged.Add(*this, &TarvoScratchCard::OnProgress);
}

void TarvoScratchCard::Setup(ScratchDraw draw, int64_t betAmount) {
  _draw = std::move(draw);
  const int count = static_cast<int>(_draw.multipliers.size());
  // Layout, mask and tracker all follow this division. With 6 columns and fewer rows, gridScale
  // below becomes (6 + 1) / 2 = 3.
  _division = RectTransformUtils::CalculateBestDivision(count);
  FitAmounts();
  _pool.ResetPool();
  _items.clear();
  for (int i = 0; i < count; ++i) _items.emplace_back(_pool.GetObject());
  // Only once _items is filled: ChangeBet walks through it and would find no cells to label.
  ChangeBet(betAmount);
  swapImage->Load(_draw.skin);
  goal->SetText(Localized("SCRATCH.GOAL", _draw.winningCount));
  goal->color.a = 1;

  hand->Stop();
  TouchInput::Get().LetGo(scratchMask->node());
  scratchMask->inputEnabled = false;
  // Each amount needs a part of the grid of its own.
  scratchMask->gridScale = std::max(2, (std::max(_division.rows, _division.columns) + 1) / 2);
  scratchMask->Restore();
  scratchCanvasGroup->alpha = 1;
  // The first rub turns it on again, in OnRubbed.
  gridLayoutGroup->node().SetActive(false);  // nobody sees it yet, and the phone would draw it all the same
  warmth->alpha = 0;
  _tracker.InitializeTracker(_division.rows, _division.columns);
}

void TarvoScratchCard::FitAmounts() {
  RectTransformUtils::FitCells(*gridLayoutGroup, gridLayoutGroup->node(), _division);
}

void TarvoScratchCard::ChangeBet(int64_t betAmount) {
  _betAmount = betAmount;
  for (int i = 0; i < ItemCount(); ++i) _items[i]->Configure(Pays(MultiplierOf(i)).Value);
}

ProductItem TarvoScratchCard::Pays(float multiplier) const {
  // Cells and rewards both come through here, so the amount on a winning cell is worked out like
  // the one paid.
  return {ProductType::Gem, TimesTruncated(_betAmount, multiplier)};
}

// --- Rubbing

void TarvoScratchCard::OnPressed() { Raise(ScratchStartEvent{}); }

void TarvoScratchCard::OnRubbed(Vec2 at) {
  gridLayoutGroup->node().SetActive(true);
  cat->Watch(at);
}

void TarvoScratchCard::OnProgress() {
  warmth->alpha = scratchMask->GetRevealProgress();
  for (const int index : _tracker.Update(scratchMask->Grid())) {
    // Five amounts in 2 rows of 3 leave index 5 empty, and MultiplierOf would throw for it.
    if (index >= ItemCount()) continue;  // a place without an amount
    FeedbackManager::Provider().Feed(HapticPreset::SoftImpact);
    GreetMatches(index);
  }
}

void TarvoScratchCard::GreetMatches(int index) {
  std::vector<Ref<ScratchItem>> equals;
  for (int i = 0; i < ItemCount(); ++i) {
    if (IsRevealed(i) && MultiplierOf(i) == MultiplierOf(index)) equals.push_back(_items[i]);
  }
  // The cell itself is among the equals, so fewer than 2 means it has no partner yet. The reveal
  // that ends the card isn't greeted, as ShowResult follows.
  if (equals.size() < 2 || IsOver()) return;
  for (const auto& item : equals) item->AnimateMatch();
  cat->HoldBreath();
  FeedbackManager::Provider().Feed(Feedback::GemReveal);
}

bool TarvoScratchCard::IsOver() const {
  for (int i = 0; i < ItemCount(); ++i) {
    // With 3 winners among 9 cells, the card is over when those 3 are seen, whatever else is
    // covered. Without a win, all 9 must be seen.
    if (!IsRevealed(i) && (IsWinner(i) || !IsWinning())) return false;
  }
  return true;
}

Task<> TarvoScratchCard::ShowResult() {
  hand->Stop();
  scratchMask->inputEnabled = false;
  IsWinning() ? cat->Rejoice() : cat->Grieve();
  if (!IsWinning()) Tween::Fade(goal, 0, 0.1s);  // what was lost takes its place
  co_await Tween::Fade(scratchCanvasGroup, 0, 0.3s).Await(DestroyToken());

  std::vector<Task<>> dances;
  for (int i = 0; i < ItemCount(); ++i) {
    ScratchItem& item = *_items[i];
    if (IsWinner(i)) {
      // Collected first and awaited together below, so the winners dance at the same time.
      dances.push_back(item.AnimateWin(4, 2s));
    } else {
      item.AnimateLose();
    }
  }
  if (dances.empty()) {
    Tween::Fade(warmth, 0, 0.3s);
    // A lost card has no dance to wait for; without this pause it would leave as soon as the foil
    // is gone.
    co_return co_await Delay(0.5s, DestroyToken());
  }
  co_await WhenAll(std::move(dances));
}

}  // namespace gems
