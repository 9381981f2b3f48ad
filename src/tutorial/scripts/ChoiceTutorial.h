#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

class UnfoldingSelector;

// Shows once that the risk or the board can be chosen, and which one is worth a try: what the next video unlocks,
// else the last one. Ends with any other choice, or with a tap beside the list.
class ChoiceTutorial : public TutorialScript {
 public:
  std::function<std::vector<Ref<Node>>()> findChanging;  // what will look different afterwards; it is lit
  std::optional<TwoPictures> pictures;                   // of a smaller and a larger choice

  // Of the risk or of the board.
  ChoiceTutorial(BaseMainMenu& menu, gems::TutorialType type, std::string textKey)
      : _menu(menu), _type(type), _textKey(std::move(textKey)) {}
  gems::TutorialType TutorialType() const override { return _type; }
  bool IsNeeded() const override;

  void Stop() override;

 protected:
  Routine Play() override;

 private:
  Ref<BaseSelector> Selector() const;
  void Fold();
  void Explain(const WordsPlace& place);
  Routine Unfold(UnfoldingSelector& selector);

  Ref<BaseMainMenu> _menu;
  gems::TutorialType _type;
  std::string _textKey;
  Ref<UnfoldingSelector> _unfolded;
};

}  // namespace gems
