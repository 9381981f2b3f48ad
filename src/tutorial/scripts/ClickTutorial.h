#pragma once

#include <optional>

#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows what to press now, and ends when the player has pressed it.
class ClickTutorial : public TutorialScript {
 public:
  // Asked when it begins: any of the buttons will do. Without one there is nothing to show.
  std::function<std::vector<Ref<Node>>()> findButtons;
  // The host says them, standing on the first button.
  std::function<std::string()> words;
  // Where he would be in the way, they stand alone.
  std::optional<WordsPlace> wordsAt;
  std::vector<Ref<Node>> alsoLit;
  bool isPointedAtFromAbove = false;

  explicit ClickTutorial(gems::TutorialType type) : _type(type) {}
  gems::TutorialType TutorialType() const override { return _type; }
  bool IsNeeded() const override;

 protected:
  Routine Play() override;

 private:
  gems::TutorialType _type;
};

}  // namespace gems
