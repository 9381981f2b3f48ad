#pragma once

#include <functional>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/draw/Sprite.h"
#include "platform/tween/Tween.h"

namespace gems {

// A character that the player can choose, and what it looks like in the different places.
struct BaseCharacterData {
  int Id = 0;
  std::function<void(Node&)> Template;        // in the game; its node carries a BaseCharacter
  std::function<void(Node&)> FinishTemplate;  // at the finish
  Sprite ProgressIcon;
  Sprite ButtonIcon;
  Sprite ChoiceIcon;
  Sprite ChosenIcon;  // glad to be chosen; none: as before
};

// Who walks, jumps or flies for the player.
class BaseCharacter : public TarvoBehaviour {
 public:
  BaseCharacterData Data;

  void Setup(const BaseCharacterData& data) { Data = data; }
  // Ends whatever it is doing.
  Tween MoveToInitialPosition(Seconds duration) {
    KillTweens(node());
    return Tween::MoveLocal(node(), _initialLocalPosition, duration);
  }

  void OnCreate() override { _initialLocalPosition = node().LocalPosition(); }

 private:
  Vec2 _initialLocalPosition;
};

}  // namespace gems
