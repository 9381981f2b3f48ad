/*
 * Shows the sprite of a country's flag or, when Flags::Of() finds none, a plain panel in its
 * place, so that just one of the two nodes is active.
 */
#include "features/leaderboard/FlagPicture.h"

#include "platform/draw/Flags.h"
#include "ui/theme/Bodies.h"

namespace gems {

void FlagPicture::Show(std::string_view countryCode) {
  flag->sprite = Flags::Of(countryCode);
  flag->node().SetActive(static_cast<bool>(flag->sprite));
  plainFlag->SetActive(!flag->sprite);
}

FlagPicture& AddFlag(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Flag", Centered(place));
  auto& picture = node.Add<FlagPicture>();
  picture.plainFlag = node.AddChild("Plain", Stretch{});
  Dress(*picture.plainFlag, place.size.x * 0.06f, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.raised, mood.light, 0.4f), mood.raised}},
                         Bodies::Rim(mood.light, 0.7f, 0.4f)};
  }).touchable = false;
  picture.flag = node.AddChild("Cloth", Stretch{}).Add<Image>();
  // Neither layer takes touches, so a button that holds the flag, as in the flag picker, gets
  // them.
  picture.flag->touchable = false;
  // Settles which node is seen before a code is given.
  picture.Show("");
  return picture;
}

}  // namespace gems
