/*
 * Turns finger events into calls on the components under them. Down hit-tests the point and Press
 * picks the nodes for press, click and drag; Move may turn the touch into a drag; Up tells of the
 * release, the click and the end of the drag, in this order. Any handler may destroy or switch off
 * nodes or end the touch itself, so hearers are held by Ref, touches are copied before they are
 * handed out, and state is checked again after calls.
 */
#include "platform/canvas/touch/TouchInput.h"

#include <algorithm>

#include "platform/canvas/HitTest.h"
#include "platform/objects/Component.h"

namespace gems {
namespace {

template <typename T>
bool Hears(const Node& node) {
  return std::ranges::any_of(node.components(),
                             [](Component* c) { return c->onAir() && dynamic_cast<T*>(c) != nullptr; });
}

template <typename T>
Node* Nearest(Node* from) {
  while (from && !Hears<T>(*from)) from = from->parent();
  return from;
}

template <typename T>
std::vector<Ref<T>> HearersOn(const Node& node) {
  std::vector<Ref<T>> hearers;
  for (Component* component : node.components()) {
    if (T* hearer = component->onAir() ? dynamic_cast<T*>(component) : nullptr) hearers.emplace_back(hearer);
  }
  return hearers;
}

// The hearer comes by value, since the list it was in may change during the call. The argument
// types are taken from the handler alone, so that what is passed may convert to them.
template <typename T, typename... Args>
void Tell(Ref<T> hearer, const char* event, void (T::*handler)(Args...), std::type_identity_t<Args>... args) {
  T* object = hearer.get();
  if (!object) return;
  const KeepAll keep;
  Guarded(typeid(*object), event, [&] { (object->*handler)(args...); });
}

// The list may lose members while they are being told.
template <typename T>
void TellAll(const std::vector<Ref<T>>& hearers, const char* event, void (T::*handler)(const Touch&),
             const Touch& touch) {
  // By index and with the size read anew, because erasing would invalidate an iterator.
  for (size_t i = 0; i < hearers.size(); ++i) Tell(hearers[i], event, handler, touch);
}

// Tells those who are to hear no more, and forgets them.
template <typename T, typename IsOver>
void TellLast(std::vector<Ref<T>>& hearers, const char* event, void (T::*handler)(const Touch&),
              const Touch& touch, IsOver isOver) {
  for (size_t i = 0; i < hearers.size();) {
    if (!isOver(hearers[i])) {
      ++i;
      continue;
    }
    const Ref<T> last = hearers[i];
    // Taken out before it is told, so that a handler that leads back here does not make it hear
    // the event twice. The index stays, as the next member has moved into this place.
    hearers.erase(hearers.begin() + static_cast<std::ptrdiff_t>(i));
    Tell(last, event, handler, touch);
  }
}

constexpr auto kAll = [](const auto&) { return true; };
// A hearer that no longer exists counts as switched off too.
constexpr auto kSwitchedOff = [](const auto& hearer) {
  const auto* component = dynamic_cast<const Component*>(hearer.get());
  return !component || !component->onAir();
};

DragWish WishOf(const Node& node, const Touch& touch) {
  for (Component* component : node.components()) {
    if (!component->onAir()) continue;
    // The first active taker speaks for the whole node, even if it says no.
    if (const auto* taker = dynamic_cast<IDragTaker*>(component)) return taker->WishFor(touch);
  }
  return Hears<ITouchDrag>(node) ? DragWish::Yes : DragWish::No;
}

Node* NearestControl(Node* from) {
  while (from && !Hears<ITouchPress>(*from) && !Hears<ITouchClick>(*from)) from = from->parent();
  return from;
}

}  // namespace

// --- From the press to the release

TouchInput::Finger* TouchInput::Find(int finger) {
  for (Finger& known : _fingers) {
    if (known.down && known.touch.finger == finger) return &known;
  }
  return nullptr;
}

// Keeps two fingers from pressing or dragging the same node at once.
bool TouchInput::IsHeldByOther(const Finger& finger, const Node& node) const {
  return std::ranges::any_of(_fingers, [&](const Finger& other) {
    return &other != &finger && other.down && (other.press == &node || other.drag == &node);
  });
}

void TouchInput::Down(int id, Vec2 point) {
  if (Finger* held = Find(id)) Cancel(*held);  // its release got lost
  const auto finger = std::ranges::find(_fingers, false, &Finger::down);
  // With no slot free the finger is ignored: its later moves and release find nothing either.
  if (finger == _fingers.end()) return;
  finger->down = true;
  finger->touch = {.finger = id, .position = point, .pressPosition = point, .pressed = HitTest(point)};
  const auto* typing = dynamic_cast<Component*>(_focus.get());
  Node* hit = finger->touch.pressed.get();
  // Ends typing before the press is handed out, unless the touch is inside the field that has the
  // focus.
  if (typing && !(hit && hit->IsInside(typing->node()))) EndTyping();
  onDown(finger->touch);
  // Asked again, because the calls above may have destroyed the node.
  if (finger->touch.pressed) Press(*finger, *finger->touch.pressed);
}

void TouchInput::Press(Finger& finger, Node& hit) {
  const Touch touch = finger.touch;
  bool caught = false;
  for (Node* node = &hit; node; node = node->parent()) {
    // The call stands before the `||`, so every taker up to the root is asked even when one has
    // already caught the touch.
    for (const auto& taker : HearersOn<IDragTaker>(*node)) caught = taker->CatchMotion(touch) || caught;
  }
  // A caught touch gives no press and no click, but TryDrag can still make it a drag.
  if (caught) return;

  const Ref<Node> drag = Nearest<ITouchDrag>(&hit);
  Node* press = Nearest<ITouchPress>(&hit);
  if (press && IsHeldByOther(finger, *press)) return;
  finger.click = Nearest<ITouchClick>(&hit);
  finger.over = true;
  if (press) {
    finger.press = press;
    finger.pressed = HearersOn<ITouchPress>(*press);
    TellAll(finger.pressed, "::OnTouchDown", &ITouchPress::OnTouchDown, touch);
  }
  // The press handlers may have ended the touch or destroyed the node, so both are checked again.
  if (finger.down && drag && WishOf(*drag, touch) == DragWish::AtOnce) BeginDrag(finger, *drag);
}

void TouchInput::Move(int id, Vec2 point) {
  Finger* finger = Find(id);
  if (!finger || finger->touch.position == point) return;
  // First, so that hearers switched off meanwhile get their ending instead of another move.
  DropLost(*finger);
  finger->touch.delta = point - finger->touch.position;
  finger->touch.position = point;
  // Sliding off only clears `over`; the click node is kept, so coming back sets it again.
  finger->over = finger->click && Nearest<ITouchClick>(HitTest(point)) == finger->click.get();
  const Touch touch = finger->touch;
  onMove(touch);
  if (!finger->touch.isDrag) TryDrag(*finger);
  // A drag that has just begun gets this move as well, so its delta is not lost.
  TellAll(finger->dragging, "::OnDrag", &ITouchDrag::OnDrag, touch);
}

void TouchInput::TryDrag(Finger& finger) {
  const Touch& touch = finger.touch;
  if (Distance(touch.position, touch.pressPosition) < kDragThreshold) return;
  Node* second = nullptr;
  for (Node* node = touch.pressed.get(); node; node = node->parent()) {
    const DragWish wish = WishOf(*node, touch);
    // Depends on the order of DragWish: takes Yes and whatever ranks above it. The nearest such
    // node wins, and the nearest IfNobodyElse gets the drag only if there is none up to the root.
    if (wish >= DragWish::Yes) return BeginDrag(finger, *node);
    if (wish == DragWish::IfNobodyElse && !second) second = node;
  }
  if (second) BeginDrag(finger, *second);
}

void TouchInput::BeginDrag(Finger& finger, Node& node) {
  finger.touch.isDrag = true;
  finger.click = nullptr;
  const Touch touch = finger.touch;
  const Ref<Node> taker = node;
  // A node that is both pressed and dragged stays pressed until the finger lifts; any other press
  // ends here.
  if (!(finger.press == taker)) {
    finger.press = nullptr;
    TellLast(finger.pressed, "::OnTouchUp", &ITouchPress::OnTouchUp, touch, kAll);
  }
  // If another finger holds the node, nobody gets the drag, yet the touch remains one and can no
  // longer click.
  if (!taker || IsHeldByOther(finger, node)) return;
  finger.drag = taker;
  finger.dragging = HearersOn<ITouchDrag>(node);
  TellAll(finger.dragging, "::OnDragBegin", &ITouchDrag::OnDragBegin, touch);
}

void TouchInput::Up(int id, Vec2 point) {
  // Brings a drag to the point of release before it ends.
  Move(id, point);
  // Looked up only now, as handlers of the move may have ended the touch.
  Finger* held = Find(id);
  if (!held) return;
  DropLost(*held);
  // Empties the slot before anyone is told, so that a handler can neither end this touch a second
  // time nor find it still held.
  Finger finger = std::exchange(*held, {});
  Touch& touch = finger.touch;
  touch.delta = {};
  // Decided before the release is told, since its handlers may move or hide what is under the
  // finger.
  const bool clicks = finger.click && Nearest<ITouchClick>(HitTest(point)) == finger.click.get();
  onUp(touch);
  TellLast(finger.pressed, "::OnTouchUp", &ITouchPress::OnTouchUp, touch, kAll);
  if (clicks && finger.click) {
    for (const auto& hearer : HearersOn<ITouchClick>(*finger.click))
      Tell(hearer, "::OnTouchClick", &ITouchClick::OnTouchClick, touch);
  }
  TellLast(finger.dragging, "::OnDragEnd", &ITouchDrag::OnDragEnd, touch, kAll);
}

void TouchInput::Cancel(Finger& finger) {
  // Without a click node, Up tells of the release and the end of the drag but never of a click.
  finger.click = nullptr;
  Up(finger.touch.finger, finger.touch.position);
}

void TouchInput::CancelAll() {
  for (Finger& finger : _fingers) {
    if (finger.down) Cancel(finger);
  }
}

void TouchInput::Update() {
  for (Finger& finger : _fingers) {
    // For fingers that lie still: no Move would notice that their hearers were switched off.
    if (finger.down) DropLost(finger);
  }
}

void TouchInput::DropLost(Finger& finger) {
  if (finger.click && !Hears<ITouchClick>(*finger.click)) finger.click = nullptr;
  const Touch touch = finger.touch;
  TellLast(finger.pressed, "::OnTouchUp", &ITouchPress::OnTouchUp, touch, kSwitchedOff);
  TellLast(finger.dragging, "::OnDragEnd", &ITouchDrag::OnDragEnd, touch, kSwitchedOff);
}

void TouchInput::LetGo(const Node& node) {
  for (Finger& finger : _fingers) {
    const Touch touch = finger.touch;
    if (finger.click == &node) finger.click = nullptr;
    if (finger.press == &node) {
      // Cleared first, so that the node already counts as free while its hearers are told. The
      // finger itself stays down.
      finger.press = nullptr;
      TellLast(finger.pressed, "::OnTouchUp", &ITouchPress::OnTouchUp, touch, kAll);
    }
    if (finger.drag == &node) {
      finger.drag = nullptr;
      TellLast(finger.dragging, "::OnDragEnd", &ITouchDrag::OnDragEnd, touch, kAll);
    }
  }
}

void TouchInput::Wheel(Vec2 point, Vec2 steps) {
  Node* hit = HitTest(point);
  const Node* receiver = Nearest<IScrollWheel>(hit);
  if (!receiver) return;
  // Takes no finger slot, so there is nothing to release afterwards.
  const Touch touch{.finger = -1, .position = point, .pressPosition = point, .pressed = hit};
  for (const auto& hearer : HearersOn<IScrollWheel>(*receiver))
    Tell(hearer, "::OnWheel", &IScrollWheel::OnWheel, touch, steps);
}

// --- Questions

bool TouchInput::IsOver(const Node& pressed) const {
  return std::ranges::any_of(
      _fingers, [&](const Finger& finger) { return finger.down && finger.over && finger.click == &pressed; });
}

TapTarget TouchInput::TapTargetOf(Node& node) const {
  const Vec2 point = node.ToCanvas() * node.LocalRect().center();
  Node* control = NearestControl(&node);
  Node* hit = HitTest(point);
  // The last value tells whether a tap at the node's centre would reach its control: false if
  // another control is hit there.
  return {point, control, hit, control && NearestControl(hit) == control};
}

// --- Typing

void TouchInput::Focus(ITextInput& field) {
  if (_focus == &field) return;
  // The old field hears its end before the new one hears its beginning.
  EndTyping();
  _focus = field;
  Tell(_focus, "::OnTypingBegin", &ITextInput::OnTypingBegin);
}

void TouchInput::EndTyping() {
  // The focus is emptied before the call, so a handler that ends typing again does nothing.
  // Without a focus nobody is told.
  Tell(std::exchange(_focus, nullptr), "::OnTypingEnd", &ITextInput::OnTypingEnd);
}

void TouchInput::Type(std::string_view text) { Tell(_focus, "::OnType", &ITextInput::OnType, text); }
void TouchInput::Key(EditKey key) { Tell(_focus, "::OnKey", &ITextInput::OnKey, key); }

}  // namespace gems
