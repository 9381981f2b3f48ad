/*
 * Adds three tutorials to the menu: two choice tutorials, for rows and risk, that point out the
 * slots as what changes, and one that leads the player to the video button of a charged slot.
 */
#include "games/drop/plinko/PlinkoTutorials.h"

#include "frame/controls/ControlPanel.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "games/drop/plinko/SlotController.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

class BasketWithAdsTutorial : public TutorialOn<PlinkoMainMenu, TutorialType::BasketWithAds> {
 protected:
  // Ends at once when no slot is charged; otherwise it waits at the last line until the video
  // button is tapped.
  Routine Play() override {
    const Ref<Slot> slot = _menu->machine->slotController->ChargedSlot();
    if (!slot) co_return;
    Highlight(slot->node());
    // What the slot would pay after the video: 3 with a bonus of 2 is announced as 6.
    const float boosted = slot->Multiplier() * slot->Model().Bonus->BonusMultiplier;
    Write(Localized("BONUS_WITH_ADS.TUTORIAL.DESCRIPTION", boosted),
          {.of = ChoiceRow(_menu->ControlGroup())});
    Node& video = slot->rewardedBtn->node();
    PointAt(video, PointerArgs::On(video));
    co_yield Tapped(video);
  }
};

}  // namespace

void AddPlinkoTutorials(PlinkoMainMenu& menu) {
  // Collects the slots when it is called, not now, since another board brings other ones. It holds
  // the menu by reference.
  const auto allSlots = [&menu] {
    std::vector<Ref<Node>> slots;
    for (const auto& slot : menu.machine->slotController->SpawnedSlots()) slots.emplace_back(slot->node());
    return slots;
  };
  Node& tutorials = TutorialsOf(menu);
  auto& rows = tutorials.Add<ChoiceTutorial>(menu, TutorialType::BoardSelection, "PLINKO.TUTORIAL_ROWS");
  rows.findChanging = allSlots;
  rows.pictures = {"art/tutorial/few-rows", "art/tutorial/many-rows"};
  tutorials.Add<ChoiceTutorial>(menu, TutorialType::RiskSelection, "RISK_SELECTION.TUTORIAL").findChanging =
      allSlots;
  tutorials.Add<BasketWithAdsTutorial>();
}

}  // namespace gems
