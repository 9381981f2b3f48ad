#pragma once

#include "platform/canvas/Touch.h"
#include "tutorial/ui/TutorialPointer.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

// Lets a hand point at what moves the player on when nothing has happened for a while. The hand only comes
// where a finger could press as well, so never to what lies under a popup or a tutorial.
class ClickAssist : public TarvoBehaviour {
 public:
  Ref<Node> pointerParent;

  // One at a time: the one before is forgotten.
  void Begin(IClickAssistProvider& provider);
  void End();
  // The wait begins anew, unless the hand is there already.
  void Postpone();

  void OnEnable() override;
  void OnDisable() override;

 private:
  Routine Remind();
  Ref<Node> FindTarget() const;
  void Hide();
  void OnTouched(const Touch& touch);

  Ref<IClickAssistProvider> _provider;
  Ref<Node> _target;  // while the hand is there
  Ref<TutorialPointer> _pointer;
  bool _isDeclined = false;
  RoutineHandle _reminder;
};

}  // namespace gems
