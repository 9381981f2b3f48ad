/*
 * Registers the tutorials of the reel game with its menu. TwistNews explains an event by
 * highlighting what caused it and waits for a tap, while AddClick makes tutorials that lead the
 * player to a button. Both place their words by the play button, and both look up what they show
 * only when they run, so rings and amounts are those of that moment.
 */
#include "games/specialty/twist/TwistTutorials.h"

#include "games/specialty/twist/TwistMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ClickTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

// Of the element that came last, if it has one.
Ref<Node> OwnRing(const TwistMachine& machine) {
  // Gray and Black have no ring, and there may be no last element at all; the caller then
  // highlights no ring. Blue gives view 0 and Red view 2.
  const auto element = machine.LastElementType();
  if (!element || *element < ElementType::Blue || *element > ElementType::Red) return nullptr;
  return machine.ringViews[static_cast<size_t>(*element) - static_cast<size_t>(ElementType::Blue)]->node();
}

// Says something about what has just happened, until the player taps anywhere.
class TwistNews : public TutorialScript {
 public:
  // The enum needs its gems:: here, because the method TutorialType hides its name within the
  // class.
  TwistNews(TwistMenu& menu, gems::TutorialType type, std::string textKey)
      : _menu(menu), _type(type), _textKey(std::move(textKey)) {}
  gems::TutorialType TutorialType() const override { return _type; }

 protected:
  Routine Play() override {
    if (const Ref<Node> ring = OwnRing(*_menu->machine)) Highlight(*ring, false);
    // An instant reward is about the ring alone, so the reel and the price of the spin are left
    // out.
    if (_type != TutorialType::InstantRewardAndMoveBack) {
      Highlight(_menu->machine->twister->MiddleItem().node(), false);
      Highlight(_menu->machine->swallowed->node(), false);  // what it costs
    }
    Write(Localized(_textKey), {.of = _menu->ControlGroup().playButton->node()});
    co_yield Read();
  }

 private:
  Ref<TwistMenu> _menu;
  gems::TutorialType _type;
  std::string _textKey;
};

void AddClick(TwistMenu& menu, TutorialType type, Node& button, std::function<std::string()> words) {
  auto& tutorial = TutorialsOf(menu).Add<ClickTutorial>(type);
  // The lambda outlives this call, so it holds its own Ref to the button and not the reference
  // that was passed in.
  tutorial.findButtons = [target = Ref<Node>(button)] { return std::vector{target}; };
  tutorial.words = std::move(words);
  tutorial.wordsAt = WordsPlace{.of = menu.ControlGroup().playButton->node()};
  tutorial.isPointedAtFromAbove = true;  // below it stands what a black hole would take
}

// Puts the amount that the panel holds into the text. It is called from within the words
// functions, not at registration, when the amount would not yet be that of the round.
std::string Promise(std::string_view key, const AmountText& amount) {
  return Localized(key, LocalizationUtils::Gems(amount.amount()));
}

}  // namespace

void AddTwistTutorials(TwistMenu& menu) {
  const std::pair<TutorialType, const char*> news[] = {
      {TutorialType::EarthTwistElement, "TWIST.TUTORIAL_BLUE"},
      {TutorialType::SaturnTwistElement, "TWIST.TUTORIAL_GREEN"},
      {TutorialType::MarsTwistElement, "TWIST.TUTORIAL_RED"},
      {TutorialType::RocketTwistElement, "TWIST.TUTORIAL_ROCKET"},
      {TutorialType::BlackHoleTwistElement, "TWIST.TUTORIAL_BLACK_HOLE"},
      {TutorialType::InstantRewardAndMoveBack, "TWIST.TUTORIAL_INSTANT_REWARD"},
  };
  for (const auto& [type, textKey] : news) TutorialsOf(menu).Add<TwistNews>(menu, type, textKey);

  const TwistGameControlGroup& panel = menu.ControlGroup();
  // The panel is captured by reference, so the control group must live as long as these tutorials
  // can be shown.
  AddClick(menu, TutorialType::PartialCollect, panel.collectPartial->node(),
           [&panel] { return Promise("TWIST.TUTORIAL_PARTIAL", *panel.partialAmount); });
  AddClick(menu, TutorialType::Collect, panel.collectAll->node(),
           [&panel] { return Promise("TWIST.TUTORIAL_ALL", *panel.allAmount); });
  AddClick(menu, TutorialType::Rewind, menu.rewindButton->node(),
           [] { return Localized("TWIST.TUTORIAL_REWIND"); });
}

}  // namespace gems
