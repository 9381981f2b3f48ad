/*
 * Builds a runner's head from three pictures and changes it as a race goes on. The tint tells
 * which runner it is, the picture and the height of the head tell how he fared. PlayResult and
 * ResetAnimation leave the tint alone, so what Show has set outlasts both.
 */
#include "games/specialty/zanteo/Rider.h"

#include "ui/theme/Blocks.h"

namespace gems {

Color RiderColor(int rider) {
  // `rider` has to be from 0 to 5, as many as ZanteoModel::kMostHorses; raising that needs another
  // colour here.
  constexpr uint32_t kColors[] = {0xF2CC62, 0x58CF93, 0xF0717C, 0x6D7890, 0x5FA6F7, 0xB083F0};
  return Color::Hex(kColors[rider]);
}

void RiderProfileView::Show(int rider) { face->color = RiderColor(rider); }

void RiderProfileView::PlayResult(bool isWinner) {
  face->sprite = isWinner ? _win : _lose;
  // A movement still under way would go on setting the same height.
  KillTweens(head);
  if (isWinner) {
    Tween::MoveY(head, 12, 0.16s, Ease::OutSine).From(0).Loops(6, Loop::BackAndForth);
  } else {
    Tween::MoveY(head, -6, 0.3s, Ease::OutSine);
  }
}

void RiderProfileView::ResetAnimation() {
  KillTweens(head);
  head->SetAnchoredY(0);
  face->sprite = _idle;
}

RiderProfileView& AddProfile(Node& parent, const ProfileLook& look, Vec2 at, float scale) {
  Node& node = parent.AddChild("Profile", Place::Center(at, {10, 10}));
  node.SetScale(look.scale * scale);
  auto& profile = node.Add<RiderProfileView>();
  profile._idle = Sprite::Load(look.idle);
  profile._win = Sprite::Load(look.win);
  profile._lose = Sprite::Load(look.lose);
  const Vec2 size = profile._idle.size();
  // The middle is measured from the top of the picture, the pivot from the bottom: 98 in a height
  // of 200 becomes 1 - 0.49 = 0.51.
  const Place place{.size = size, .pivot = {look.middle.x / size.x, 1 - look.middle.y / size.y}};
  profile.head = node.AddChild("Head", {.size = {10, 10}});
  profile.face = Picture(*profile.head, place, look.idle);
  return profile;
}

void AddRiderShadow(Node& parent, Vec2 at, Vec2 size) {
  AddBody(parent, "Shadow", Place::Center(at, size), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.75f)}};
  });
}

}  // namespace gems
