/*
 * Lays out nine small rooms in a grid of three by three, each in a mood of its own. BuildMoodsPage
 * builds them from a table and ties the button in each to MoodsPage, which changes the mood of the
 * whole screen.
 */
#include "demo/DemoScreen.h"
#include "platform/canvas/RectMask.h"
#include "ui/theme/Bodies.h"

namespace gems::demo {
namespace {

class MoodsPage : public Component {
 public:
  // Looks upwards from the page, so it finds the Room beside the DemoScreen and not one of the
  // small ones, which are below.
  void Take(const Mood& mood) { GetInParents<DemoScreen>()->Get<Room>()->ChangeMood(mood); }
};

// A game in small, in a room of its own; touched, its light fills the whole screen.
void BuildSmallRoom(Node& page, const Place& place, const char* name, const char* picture, const Mood& mood) {
  Node& room = page.AddChild(name, place);
  room.Add<Room>(mood);
  // Cuts off the glows, which at up to 560 are wider than the room's 324.
  room.Add<RectMask>(Stretch::All(2));
  auto& frame = room.AddChild("Wall", Stretch{}).Add<Panel>(40);
  frame.layers = {{.fill = {{mood.abyss, 0}, {Mix(mood.abyss, mood.deep, 0.5f), 0.45f}, {mood.abyss, 1}}}};
  Glow(room, Place::Top({0, 60}, {560, 620}), mood.deep.WithAlpha(0.95f));
  Glow(room, Place::Top({0, -40}, {400, 420}), mood.light.WithAlpha(0.22f));
  Picture(room, Place::Top({0, -60}, {200, 200}), picture);
  Primary(room, Place::Bottom({0, 34}, {place.size.x - 40, 90}), name);
  // Lies over the whole room, the button included, so it has to let touches through.
  room.AddChild("Edge", Stretch{})
      .Add<Panel>(40, Panel::Layers{Bodies::Rim(mood.light, 0.15f, 0.4f)})
      .touchable = false;
}

}  // namespace

void BuildMoodsPage(Node& page) {
  auto& moods = page.Add<MoodsPage>();
  const struct {
    const char *name, *picture;
    Mood mood;
  } kRooms[] = {{"Lagoon", "art/chip", Moods::Lagoon}, {"Plum", "art/ball", Moods::Plum},
                {"Night", "art/rocket", Moods::Night}, {"Felt", "art/cards/die-6", Moods::Felt},
                {"Forest", "art/tree", Moods::Forest}, {"Ice", "art/ice", Moods::Ice},
                {"Garnet", "art/mine", Moods::Garnet}, {"Track", "art/racer", Moods::Track},
                {"Violet", "art/gem-l", Moods::Violet}};
  for (int i = 0; i < std::ssize(kRooms); ++i) {
    const auto& room = kRooms[i];
    // The sixth room has i = 5, column 2 and row 1, and so stands at 346, -650.
    const float x = static_cast<float>(i % 3 - 1) * 346, y = -180 - static_cast<float>(i / 3) * 470;
    BuildSmallRoom(page, Place::Top({x, y}, {324, 440}), room.name, room.picture, room.mood);
    // Finds the room again by its name, so names must differ. The mood is copied into the handler,
    // as the table is gone once this function returns.
    page.Child(room.name)->GetInChildren<Button>()->onClick.Add(
        moods, [&moods, mood = room.mood] { moods.Take(mood); });
  }
}

}  // namespace gems::demo
