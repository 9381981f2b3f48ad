#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

class RewardedPagingSelector;
class SteppedBoardSelector;
class UnfoldingSelector;

// Shows once that the risk or the board can be chosen, and which one is worth a try: what the next video unlocks,
// else the last one. Ends with any other choice, or with a tap beside the list.
class ChoiceTutorial : public TutorialScript {
 public:
  Ref<BaseMainMenu> menu;
  std::string textKey;

  explicit ChoiceTutorial(gems::TutorialType type) : _type(type) {}
  gems::TutorialType TutorialType() const override { return _type; }
  bool IsNeeded() const override;

  void Stop() override;

 protected:
  Routine Play() override;

 private:
  Ref<BaseSelector> Selector() const;
  void Fold();
  void Show(UnfoldingSelector& selector);
  void Show(RewardedPagingSelector& selector);
  void Show(SteppedBoardSelector& selector);

  gems::TutorialType _type;
  Ref<UnfoldingSelector> _unfolded;
};

}  // namespace gems
