#pragma once

#include <vector>

#include "platform/objects/Component.h"

namespace gems {

class GameControlGroup;

// On the panel's row of choices. Where nothing is left to choose, the row's place goes to the game: what stands above
// it comes down, the panel is lower, and what stands on the panel follows.
class ChoiceRoom : public Component {
 public:
  Ref<GameControlGroup> panel;

  void Show(bool isNeeded);

 private:
  void FindWhatFollows();

  bool _isShown = true;
  std::vector<Ref<Node>> _lowered;  // when the row went last
  std::vector<Ref<Node>> _placesOfPanel;
};

}  // namespace gems
