#pragma once

#include "platform/canvas/touch/TouchInput.h"
#include "platform/objects/Component.h"
#include "platform/tween/Tween.h"

namespace gems {

// Moves its content behind a window, which is the content's parent: with the finger, on by itself when it is
// let go, and back from beyond the edges. All of that runs on unscaled time.
//
// Normalized positions run from 0 at the left and the bottom to 1 at the right and the top. What sits beside
// it on its node hears of the drag too.
class ScrollView : public Component, public ITouchDrag, public IDragTaker, public IScrollWheel {
 public:
  Ref<Node> content;
  // Which ways it can be dragged; code can always move it.
  bool horizontal = false;
  bool vertical = true;
  bool elastic = true;  // gives way beyond its edges
  bool inertia = true;
  // Canvas units a second; wears off by itself.
  Vec2 velocity;
  // Once a frame when the content or the window has changed its place or size, whoever did it. With the
  // normalized position.
  Delegate<Vec2> onScrolled;

  Node& viewport() const { return *content->parent(); }
  bool dragging() const { return _finger != kNone; }

  Vec2 NormalizedPosition() const;
  // Ends what moves it at the moment, except for tweens.
  void SetNormalizedPosition(Vec2 position);
  void SetNormalizedX(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
  void SetNormalizedY(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }
  // Ends its tweens too.
  void Stop();
  // Whoever has moved the content says so when its listeners need not hear of it.
  void MovedQuietly() { _told = Now(); }

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  bool CatchMotion(const Touch& touch) override;
  DragWish WishFor(const Touch& touch) const override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  void OnWheel(const Touch& touch, Vec2 steps) override;

 private:
  static constexpr int kNone = -1;

  // Both in the window's units. Content that is smaller than the window counts as filling it.
  struct Place {
    Rect window, content;
    bool operator==(const Place&) const = default;

    Vec2 Hidden() const { return content.size() - window.size(); }
    // How far the content has left its edge behind.
    Vec2 Beyond() const;
  };
  Place Now() const;
  void MoveBy(Vec2 way) { content->SetAnchoredPosition(content->anchoredPosition() + way); }
  void FollowFinger(float seconds);
  void Coast(float Vec2::*axis, float seconds);

  int _finger = kNone;
  Vec2 _dragged;  // since the last frame
  Place _told;
  Tween _wheel;
  float _wheelTarget = 0;
};

}  // namespace gems
