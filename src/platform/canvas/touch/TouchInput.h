#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "platform/base/Current.h"
#include "platform/canvas/Touch.h"
#include "platform/objects/Delegate.h"

namespace gems {

class Component;

// What follows the finger from the press on says AtOnce; the others are asked when it has moved.
enum class DragWish { No, IfNobodyElse, Yes, AtOnce };

// Beside ITouchDrag, for what can only be dragged some ways or moves by itself. Without it every drag is
// taken.
class IDragTaker {
 public:
  virtual ~IDragTaker() = default;
  // A finger went down on it or on something inside it. True: the finger caught it in motion, and the touch
  // presses nothing.
  virtual bool CatchMotion(const Touch& touch) = 0;
  // The nearest one up the tree that says yes gets the drag.
  virtual DragWish WishFor(const Touch& touch) const = 0;
};

enum class EditKey { Left, Right, Home, End, Backspace, Delete, Enter, Escape };

// What a component implements to be typed into while it has the focus.
class ITextInput {
 public:
  virtual ~ITextInput() = default;
  virtual void OnTypingBegin() = 0;
  virtual void OnTypingEnd() = 0;
  virtual void OnType(std::string_view text) = 0;
  virtual void OnKey(EditKey key) = 0;
};

// Where a tap on the middle of something would go.
struct TapTarget {
  Vec2 point;
  Ref<Node> control;  // what is meant to react; none when there is nothing to tap
  Ref<Node> hit;      // what the finger would touch there
  bool reached = false;
};

// Brings fingers, mouse and keys to the components they mean. Points are in canvas units around the screen's
// centre; the mouse is one more finger.
//
// All components on a node that implement an interface of Touch.h hear of it together, in their order. Who
// heard of a press or of the beginning of a drag also hears of its end, also when it was switched off under
// the finger.
class TouchInput : public Current<TouchInput> {
 public:
  // Canvas units that a finger may tremble without dragging.
  static constexpr float kDragThreshold = 20;

  void Down(int finger, Vec2 point);
  void Move(int finger, Vec2 point);
  void Up(int finger, Vec2 point);
  void Wheel(Vec2 point, Vec2 steps);
  // The phone has taken the app away: all fingers let go, nothing is clicked.
  void CancelAll();
  // Once a frame, before all updates: fingers let go of what was switched off under them.
  void Update();

  // Every touch, whatever it hits, before anything reacts to it.
  Delegate<const Touch&> onDown, onMove, onUp;

  // For a control that stops reacting: fingers let go of it inside the call.
  void LetGo(const Node& node);
  // Whether a finger that pressed it is still over it, so that letting go would click it.
  bool IsOver(const Node& pressed) const;

  void Focus(ITextInput& field);
  void EndTyping();
  // Where typed text goes; the phone shows its keyboard while there is one.
  ITextInput* focus() const { return _focus.get(); }
  void Type(std::string_view text);
  void Key(EditKey key);

  TapTarget TapTargetOf(Node& node) const;

 private:
  struct Finger {
    bool down = false;
    Touch touch;
    Ref<Node> press, click, drag;
    bool over = false;                      // what it would click
    std::vector<Ref<ITouchPress>> pressed;  // who heard of it
    std::vector<Ref<ITouchDrag>> dragging;
  };

  Finger* Find(int finger);
  bool IsHeldByOther(const Finger& finger, const Node& node) const;
  void Press(Finger& finger, Node& hit);
  void TryDrag(Finger& finger);
  void BeginDrag(Finger& finger, Node& node);
  void Cancel(Finger& finger);
  void DropLost(Finger& finger);

  std::array<Finger, 10> _fingers;
  Ref<ITextInput> _focus;
};

}  // namespace gems
