#pragma once

#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// Who takes part in a race. He stands with his nose where his node is.
class Rider : public Component {
 public:
  // In his place before the start. `Eager`: the lights are on.
  virtual void Stand() = 0;
  // Into it, in that time.
  virtual void Arrive(Seconds /*time*/) {}
  virtual void Eager(Seconds time) = 0;
  // Not running he freezes in the middle of the movement.
  virtual void SetAnimation(bool isRunning) = 0;
  virtual void SetLeading(bool isLeading) = 0;
  // By the player's chips.
  virtual void SetBacked(bool isBacked) = 0;
};

// Yellow, green, red, black, blue and purple, from the first runner on.
Color RiderColor(int rider);

// A runner's head. After the race one sees whose it is.
class RiderProfileView : public Component {
 public:
  struct Look {
    std::string_view idle, win, lose;  // pictures
    Vec2 middle;                       // of the face, in the picture
    float scale;
  };

  Ref<Node> head;
  Ref<Image> face;

  void Show(int rider);
  void PlayResult(bool isWinner);
  void ResetAnimation();

 private:
  friend RiderProfileView& AddProfile(Node& parent, const Look& look, Vec2 at, float scale);
  Sprite _idle, _win, _lose;
};

using ProfileLook = RiderProfileView::Look;
inline constexpr ProfileLook kHorseProfile{
    "art/skill/horse-head-run", "art/skill/horse-head-win", "art/skill/horse-head-lose", {102, 98}, 0.7f};
inline constexpr ProfileLook kDriverProfile{
    "art/skill/driver-idle", "art/skill/driver-win", "art/skill/driver-lose", {85, 85}, 0.68f};

// `scale` 1 is the size that a card of the betting table has room for.
RiderProfileView& AddProfile(Node& parent, const ProfileLook& look, Vec2 at, float scale = 1);

// Below a runner, or what belongs to him.
void AddRiderShadow(Node& parent, Vec2 at, Vec2 size);

}  // namespace gems
