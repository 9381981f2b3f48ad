/*
 * Plays a first round in order: a chip, one bet for each step, then the inherited Play tutorial.
 * Pause clears the screen after each part, so the next one starts from nothing lit or said.
 */
#include "tutorial/scripts/TableBetTutorial.h"

#include "frame/bets/CarouselBetController.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

Routine TableBetTutorial::Play() {
  co_yield ChooseChip();
  for (const BetStep& step : _steps) co_yield PlaceChip(step);
  // If all steps were skipped and the table is empty, there is no round to begin.
  if (_menu->TotalBet() > 0) co_yield PlayTutorial::Play();
}

Routine TableBetTutorial::ChooseChip() {
  // The cast is to a reference, so a menu with another kind of bet controller throws
  // std::bad_cast.
  auto& row = dynamic_cast<CarouselBetController&>(*_menu->ControlGroup().betController);
  std::vector<Ref<Node>> chips;
  for (const auto& chip : row.Items()) chips.emplace_back(chip->node());
  Highlight(row.node());
  Say(Localized("TABLE.CHOOSE_A_CHIP"), row.node());
  PointAt(*chips.front(), PointerArgs::On(*chips.front()));
  co_yield AnyTapped(chips);
  co_yield Pause();
}

Routine TableBetTutorial::PlaceChip(const BetStep& step) {
  std::vector<Ref<Node>> fields;
  for (size_t i = step.firstField; i < step.firstField + step.fieldCount; ++i) {
    if (!_menu->UnlockBit(static_cast<int>(i))) fields.emplace_back(_menu->betButtons.at(i)->node());
  }
  // Nobody is sent to the store for an explanation.
  if (fields.empty() || Account().SoftCurrencyBalance() < _menu->CurrentBet()) co_return;
  Highlight(step.alsoLit, false);
  Highlight(fields);
  Write(Localized(step.textKey), {.of = _menu->ControlGroup().playButton->node()});
  // Of three fields this is the second, of four the third.
  Node& middle = *fields[fields.size() / 2];
  PointAt(middle, PointerArgs::FromAbove(middle));
  // Any rise of the total ends the step, whichever field the chip lands on.
  co_yield Until([this, before = _menu->TotalBet()] { return _menu->TotalBet() > before; });
  co_yield Pause();
}

Routine TableBetTutorial::Pause() {
  ClearPointers();
  ClearWords();
  ClearHighlights();
  co_yield 0.3s;
}

}  // namespace gems
