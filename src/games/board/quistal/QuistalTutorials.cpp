/*
 * Two tutorials, written as coroutines that pause at each co_yield. Both hold the bubbles still
 * through a StillWater kept in an optional, so that its destructor sets them moving again when
 * Stop resets it. The first waits for a bubble and asks for a tap on it; the second explains the
 * choice of the board and leaves the steps to ChoiceTutorial.
 */
#include "games/board/quistal/QuistalTutorials.h"

#include <optional>

#include "games/board/quistal/QuistalMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/theme/Glow.h"

namespace gems {
namespace {

// For as long as it exists, no bubble gets away.
class StillWater {
 public:
  explicit StillWater(BubbleMachine& machine) : _machine(machine) {
    machine.SetActiveBubblesState(BubbleState::Paused);
  }
  ~StillWater() {
    // The machine may be gone before the tutorial is, and then there is nothing left to wake.
    if (_machine) _machine->SetActiveBubblesState(BubbleState::Active);
  }
  // A copy would wake the bubbles at its own end, while the other still means to hold them.
  StillWater(const StillWater&) = delete;
  StillWater& operator=(const StillWater&) = delete;

 private:
  Ref<BubbleMachine> _machine;
};

class QuistalPlayTutorial : public TutorialOn<QuistalMenu, TutorialType::Play> {
 public:
  void Stop() override {
    TutorialScript::Stop();
    // The glow hangs on a bubble, and bubbles are pooled, so it would otherwise come back with a
    // later one. It is still null if the tutorial stops before a bubble was chosen.
    if (_glow) _glow->Destroy();
    _still.reset();
  }

 protected:
  Routine Play() override {
    BubbleMachine& machine = *_menu->machine;
    Bubble* bubble = nullptr;
    // A new player looks at the water first. Meanwhile the bubble may have got away.
    while (!bubble) {
      co_yield Until([&machine] { return machine.GetFirstBubbleForTutorial() != nullptr; });
      Highlight(machine.node(), false);
      co_yield 1.5s;
      ClearHighlights();
      // Asked again instead of kept from before the pause; on null the loop starts over.
      bubble = machine.GetFirstBubbleForTutorial();
    }
    // Nothing yields between the choice and this line, so the chosen bubble can't leave in
    // between.
    _still.emplace(machine);
    Node& target = bubble->node();
    _glow =
        Glow(target, Place::Center({}, target.Size() * 1.7f), MoodOf(target).light.WithAlpha(0.7f)).node();
    // Puts the glow, 1.7 times the bubble's size, behind the bubble's other children.
    _glow->SetAsFirstSibling();
    Highlight(target);
    Write(Localized("QUISTAL.TAP_A_BUBBLE"), {.of = _menu->ControlGroup().betController->node()});
    PointAt(target, PointerArgs::On(target));
    co_yield Tapped(target);
  }

 private:
  std::optional<StillWater> _still;
  Ref<Node> _glow;
};

class QuistalBoardSelectionTutorial : public ChoiceTutorial {
 public:
  explicit QuistalBoardSelectionTutorial(QuistalMenu& menu)
      : ChoiceTutorial(menu, TutorialType::BoardSelection, "QUISTAL.TUTORIAL_PRIZE"), _menu(menu) {
    pictures = {"art/tutorial/small-prize", "art/tutorial/big-prize"};
  }

  void Stop() override {
    ChoiceTutorial::Stop();
    _still.reset();
  }

 protected:
  Routine Play() override {
    // Holds the bubbles before the first step of the inherited script, which then runs as a nested
    // routine. They stay still until Stop.
    _still.emplace(*_menu->machine);
    co_yield ChoiceTutorial::Play();
  }

 private:
  Ref<QuistalMenu> _menu;
  std::optional<StillWater> _still;
};

}  // namespace

void AddQuistalTutorials(QuistalMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  tutorials.Add<QuistalPlayTutorial>();
  tutorials.Add<QuistalBoardSelectionTutorial>(menu);
}

}  // namespace gems
