/*
 * Builds the inside of a preview card: it gives the card the game's mood, paints light and stage
 * from that mood, stacks the hero pictures and sets the title.
 */
#include "frame/screens/GamePreview.h"

#include "ui/theme/Blocks.h"

namespace gems {

Node& BuildGamePreview(Node& card, const GamePreview& preview) {
  // Comes first, since MoodOf(card) is asked below for the colours of the lights and the stage.
  card.Add<Room>(preview.mood);
  Dress(card, 70, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.body, mood.deep, 0.85f), mood.abyss}},
                         Bodies::Rim(mood.light, 0.35f, 0.9f, 4)};
  });
  const Mood& mood = MoodOf(card);
  Glow(card, Place::Center({0, 190}, {780, 780}), mood.light.WithAlpha(0.6f));
  AddHalos(card, Place::Center({0, 200}, {10, 10}), {740, 900}, Halos::Shape::Gem,
           mood.light.WithAlpha(0.5f));
  Picture(card, Place::Center({0, -172}, {700, 186}), "art/shell/stage").color =
      Mix(mood.raised, mood.light, 0.55f);

  constexpr Vec2 kHero{680, 680};
  Node& hero = card.AddChild("Hero", Place::Center({0, 190}, kHero));
  // Equal place and size make the pictures one figure; with an empty list the hero is still
  // returned, just bare.
  for (const std::string_view picture : preview.hero) Picture(hero, Place::Center({}, kHero), picture);
  Label(card, Place::Bottom({0, 228}, {840, 150}), preview.title, Type::ScreenTitle.Sized(124));
  return hero;
}

}  // namespace gems
