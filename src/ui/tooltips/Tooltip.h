#pragma once

#include <string>

#include "foundation/events/AppEvents.h"
#include "platform/canvas/Text.h"
#include "platform/canvas/Touch.h"
#include "ui/menus/UserInterface.h"

namespace gems {

// A short message in a bubble that stands next to what it is about and points there.
class Tooltip : public UserInterface {
 public:
  // Where the bubble stands, as seen from its target.
  enum class Placement { Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight, Left, Right };

  struct Args {
    std::string Message;
    Ref<Node> Target;
    Tooltip::Placement Placement{};  // if there is room
    Seconds ShowTime = 3s;
    float Offset = 0;  // more room between the two
    Vec2 Size{420, 130};
    bool EndsWithTouch = false;  // it may lie where the player has something else to do
  };

  Ref<Node> light;  // on the target
  Ref<Node> boxRect;
  Ref<Text> messageText;
  Ref<Node> arrow;  // points up, from the middle of its lower edge

  // Ends when it is hidden and back where it came from. Another call takes it away from the first.
  Task<> Setup(Args args);

  void OnEnable() override { Subscribe(&Tooltip::OnTutorialStarted); }

 private:
  void OnTouched(const Touch&) { _isOver = true; }
  // Its words say the same, or something else: both at once can't be read.
  void OnTutorialStarted(const TutorialStartedEvent&) { _isOver = true; }
  void StandAbove(Node& target);
  void SetBox(const Args& args);
  Placement FindValidPlacement(const Args& args) const;
  bool IsPlacementValid(Placement placement, const Args& args) const;
  Vec2 GetOffsetForPlacement(Placement placement, const Args& args) const;

  Ref<Node> _home;
  bool _isOver = false;
  CancellationSource _run;
};

void BuildTooltip(Node& node);

}  // namespace gems
