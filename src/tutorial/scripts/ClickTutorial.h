#pragma once

#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows what to press now, and ends when the player has pressed it.
class ClickTutorial : public TutorialScript {
 public:
  // Asked when it begins: any of the buttons will do.
  std::function<std::vector<Ref<Node>>()> findButtons;
  std::function<std::string()> words;  // of the host, who stands on the first one
  std::vector<Ref<Node>> alsoLit;

  explicit ClickTutorial(gems::TutorialType type) : _type(type) {}
  gems::TutorialType TutorialType() const override { return _type; }

 protected:
  Routine Play() override;

 private:
  gems::TutorialType _type;
};

}  // namespace gems
