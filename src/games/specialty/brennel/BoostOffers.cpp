/*
 * Draws the pictures of the two boost offers. The halos go in first, so that the frozen keeper or
 * the turning ball stands in front of them.
 */
#include "games/specialty/brennel/BoostOffers.h"

#include "games/specialty/brennel/Goalkeeper.h"
#include "ui/theme/Blocks.h"

namespace gems {

void FreezeOffer::AddPicture(Node& picture) {
  constexpr Color kIce = Color::Hex(0xB4F0FF);
  AddHalos(picture, Place::Center({0, 20}, {10, 10}), {700, 940, 1200}, Halos::Shape::Gem, kIce);
  AddGoalkeeper(picture, {0, 0}, 1.35f).SetFrozen(true);
}

void GoldenGoalOffer::AddPicture(Node& picture) {
  AddHalos(picture, Place::Center({0, 20}, {10, 10}), {620, 840, 1130}, Halos::Shape::Star);
  Glow(picture, Place::Center({0, 20}, {900, 860}), Warm::Ember);
  Image& ball = Picture(picture, Place::Center({0, 20}, {420, 420}), "art/skill/football");
  // A loop is one whole turn, 40 degrees a second, so the ball looks the same where one loop ends
  // and the next begins.
  Tween::Turn(ball.node(), -360, 9s, Ease::Linear).Loops(kEndless, Loop::Onward);
}

}  // namespace gems
