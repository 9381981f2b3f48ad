/*
 * Builds the screens of three games that share one flight and differ in a FlightLook: who flies,
 * the ground, what sinks by, and whether streaks are seen. BuildGame puts the menu together from
 * back to front: backdrop, background, lobby, flight, notes and panel. The order also matters for
 * the wiring, since AddFlight hands the machine to the background that was made before it. The two
 * offer screens are registered as templates along with the game. At the end each edition is
 * described as a Game with its own model, mood and builder.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "frame/screens/OfferSheet.h"
#include "games/Games.h"
#include "games/drop/climb/ClimbScreen.h"
#include "games/drop/flight/Characters.h"
#include "games/drop/flight/FlightMenu.h"
#include "platform/draw/Flags.h"
#include "platform/objects/Templates.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Glow.h"

namespace gems {
namespace {

// Shared by the area of the falling things and that of the flight, so that both cover the same
// part of the screen.
constexpr float kAreaTop = 480;
constexpr float kStreaksTop = 560;  // below the number

// In what the editions differ.
struct FlightLook {
  struct Thing {
    std::string_view picture;
    Vec2 size;
    bool isWhite = false;  // and takes the light of the mood
  };
  // When this is null, AddFlight offers the choice of hens instead, and the menu takes its
  // pictures from the chosen one.
  FlightCharacter& (*addCharacter)(Node& parent);  // none: the player chooses a hen
  std::string_view ground;
  float groundHeight, groundTop;  // above the panel
  bool coversTrailFoot = false;   // the ground does
  bool isBuiltOn = false;         // the ground is
  bool hasStreaks = false;        // light strokes rush by; where there is weather they would be rain
  std::vector<Thing> things;      // that sink by
  Thing station;
  Vec2 flag;  // on the station, from its upper left corner
};

const FlightLook kRocketLook{.addCharacter = AddRocket,
                             .ground = "art/flight/ground-space",
                             .groundHeight = 200,
                             .groundTop = 176,
                             .hasStreaks = true,
                             .things = {{"art/flight/space-planet", {150, 129}},
                                        {"art/flight/space-moon", {110, 110}},
                                        {"art/flight/space-rock-1", {112, 112}},
                                        {"art/flight/space-rock-2", {96, 96}},
                                        {"art/flight/space-sat", {140, 90}},
                                        {"art/flight/space-comet", {120, 140}}},
                             .station = {"art/flight/space-station", {180, 150}},
                             .flag = {60, 48}};
// Stands before the two looks that copy it. Constants of one file are initialized from top to
// bottom, so further down it would still be empty when they read it.
const FlightLook::Thing kAirship{"art/flight/air-ship", {180, 130}};
const FlightLook kPlaneLook{.addCharacter = AddPlane,
                            .ground = "art/flight/ground-clouds",
                            .groundHeight = 240,
                            .groundTop = 200,
                            .coversTrailFoot = true,
                            .things = {{"art/flight/air-cloud-1", {220, 120}, true},
                                       {"art/flight/air-cloud-2", {150, 90}, true},
                                       {"art/flight/air-kite", {110, 150}, true},
                                       {"art/flight/air-bird", {120, 80}, true}},
                            .station = kAirship,
                            .flag = {60, 32}};
// Names no addCharacter, which is what leads AddFlight to the hens.
const FlightLook kHenLook{.ground = "art/flight/ground-farm",
                          .groundHeight = 260,
                          .groundTop = 230,
                          .isBuiltOn = true,
                          .things = {{"art/flight/air-cloud-1", {220, 120}, true},
                                     {"art/flight/air-cloud-2", {150, 90}, true},
                                     {"art/flight/air-leaf", {80, 80}, true},
                                     {"art/flight/air-seed", {90, 100}, true}},
                          .station = kAirship,
                          .flag = {60, 32}};

// --- The sky

FlightBackground::Sky AddSky(Node& parent, const Stretch& place, std::string_view picture, Vec2 tile,
                             float speed) {
  Node& node = parent.AddChild("Sky", place);
  auto& image = node.Add<Image>(picture);
  image.tile = tile;
  // A picture that covers the whole background must not take the touches meant for what lies
  // around it.
  image.touchable = false;
  auto& shifter = node.Add<AxisShifter>();
  shifter.backgroundImage = image;
  // The speed is a factor on the one the flight starts with: at 10 tiles, a sky with 0.12 is
  // shifted by 1.2.
  return {shifter, speed};
}

// Makes one thing that can fall. The outer node is what FlightBackground moves and switches on and
// off, and the picture is a child that fills it.
Node& AddThing(Node& area, const FlightLook::Thing& look) {
  Node& thing = area.AddChild("Thing", Place::Center({}, look.size));
  // FlightBackground::Fall fades the thing in through this group, so it has to be on the outer
  // node. There it also covers the flag on the station.
  thing.Add<CanvasGroup>();
  Image& image = Picture(thing, Place::Center({}, look.size), look.picture);
  image.touchable = false;
  // White pictures are tinted from the mood, the others keep the colours they were painted in.
  if (look.isWhite)
    Dress(thing, [&image](const Mood& mood) { image.color = Mix(mood.light, mood.deep, 0.2f); });
  return thing;
}

FlightBackground& AddBackground(Node& screen, const FlightLook& look) {
  Node& node = screen.AddChild("Background", Stretch{});
  auto& background = node.Add<FlightBackground>();
  constexpr float kLowestPanel = 500;  // where there are no choices
  // Reaches down to the lowest panel there is, so that no gap opens below the sky when the panel
  // is small. A higher panel, added later, covers the rest.
  background.skies = {AddSky(node, {.bottom = kLowestPanel}, "art/flight/sky-stars", {720, 960}, 0.12f)};
  if (look.hasStreaks) {
    background.skies.push_back(AddSky(node, {.bottom = PanelHeight::Betting, .top = kStreaksTop},
                                      "art/flight/sky-streaks", FlightBackground::kStreaksTile, 1));
    // The same image is scrolled by its shifter and faded and stretched by the background. Looks
    // without streaks leave this reference empty, and FlightBackground checks for that.
    background.streaks = background.skies.back().shifter->backgroundImage;
    // Clear at the top and white at the bottom, so the strokes have no hard edge below the number.
    background.streaks->corners = Corners::TopToBottom(Color::White().WithAlpha(0), Color::White());
  }

  Node& area = node.AddChild("Area", Stretch{.bottom = PanelHeight::Betting, .top = kAreaTop});
  for (const FlightLook::Thing& thing : look.things) background.things.emplace_back(AddThing(area, thing));
  // Kept apart from `things`: it has a chance of its own, falls more slowly and does not count
  // towards the most that may fall at once.
  Node& station = AddThing(area, look.station);
  // Heights count upwards, so the distance from the upper edge is negated: a flag at {60, 48} is
  // placed at {60, -48}. As a child of the station it falls and fades with it.
  Image& flag =
      Picture(station, Place::TopLeft({look.flag.x, -look.flag.y}, {60, 40}), "art/flight/flag-default");
  // Where there is no flag for the country, the default picture stays.
  if (const Sprite own = Flags::Of(AppContext::Get().account->CountryCode())) flag.sprite = own;
  background.station = station;
  return background;
}

// --- The flight

// What stands below the number, or in its place.
void AddNotes(FlightMenu& menu, Node& screen) {
  AddEarning(menu);

  Node& insurance = SideBySide(screen, Place::Top({0, -466}, {700, 56}), 4);
  Picture(insurance, {.size = {44, 44}}, "art/flight/i-shield", Tone::Light);
  menu.insuranceText = Label(insurance, {}, "", Type::Row.Sized(44).Outlined(5));
  menu.insurance = insurance;
  // Hidden until the player accepts an insurance. FlightMenu shows it then and hides it again
  // after the flight.
  insurance.SetActive(false);

  Node& range = screen.AddChild("Range", Place::Top({0, -230}, {800, 260}));
  Label(range, Place::Top({0, 0}, {800, 60}), Localized("FLIGHT.RANGE"), Type::Row.Toned(Tone::Dim));
  menu.rangeText = Label(range, Place::Top({0, -56}, {800, 200}), "", Type::Win.Sized(170).Toned(Tone::Ink));
  menu.range = range;
}

void AddFlight(FlightMenu& menu, const FlightLook& look) {
  Node& screen = menu.node();
  Node& area = screen.AddChild("Flight", Stretch{.bottom = PanelHeight::Betting, .top = kAreaTop});
  menu.machine = area.Add<FlightMachine>();
  FlightMachine& machine = *menu.machine;
  machine.phases = screen.Add<PhaseController>();
  machine.trail = area.AddChild("Trail", Stretch{}).Add<FlightTrail>();
  Node& ground = AddClimbGround(area, look.ground, look.groundHeight, look.groundTop, look.isBuiltOn);
  // Siblings are drawn in their order. The ground was added after the trail and would cover its
  // foot, which is wanted for the clouds alone, so elsewhere it moves behind the trail.
  if (!look.coversTrailFoot) ground.SetAsFirstSibling();
  machine.ground = ground;
  if (look.addCharacter) {
    machine.character = look.addCharacter(area);
    // Kept besides the character itself, because the offers build another one like it for their
    // picture.
    menu.onlyCharacter = look.addCharacter;
  } else {
    menu.characters = AddHenChoice(menu, area.AddChild("Hens", Stretch{}), BuildFlyingHen);
  }
  // Marks are empty nodes held by their anchors. When the area changes its size they move along,
  // and the machine reads their positions anew each time it moves the character.
  const auto mark = [&area](const Place& place) { return Ref<Node>(area.AddChild("Mark", place)); };
  // The slanting way, from the lower left corner to the upper right. In an area of 1000 by 1000 it
  // starts 420 from the left and 222 from the bottom, and ends at 700 and 680.
  machine.paths[0] = {.start = mark({.anchor = {0, 0}, .at = {420, 222}, .size = {}}),
                      .end = mark({.anchor = {0.7f, 0.68f}, .at = {}, .size = {}}),
                      .trailFoot = mark({.anchor = {0, 0}, .at = {140, 91}, .size = {}}),
                      .drift = {30, 24}};
  // The way straight up. Start and end share the anchor 0.5 and have no offset to the side, so the
  // character stays in the middle while it rises, and the drift has no sideways part either.
  machine.paths[1] = {.start = mark({.anchor = {0.5f, 0}, .at = {0, 254}, .size = {}}),
                      .end = mark({.anchor = {0.5f, 0.57f}, .at = {}, .size = {}}),
                      .trailFoot = mark({.anchor = {0, 0}, .at = {70, 91}, .size = {}}),
                      .drift = {0, 26},
                      .isVertical = true};
  machine.multiplier = AddClimbNumber(screen, *machine.phases);
  // FlightBackground subscribes to the machine in OnEnable, so it needs this reference before it
  // is enabled.
  menu.background->machine = machine;
}

// --- The offers

// The menu of an offer, with the one who flies in the middle of its picture.
template <MenuType Type>
Node& BuildOffer(Node& screen, AdPlaces place) {
  auto& menu = screen.Add<FlightOffer<Type>>();
  Node& picture = AddOfferSheet(screen, menu, place);
  AddWarmth(picture, Place::Center({0, -40}, {1100, 1100}));
  menu.templateParent = picture.AddChild("Flyer", Place::Center({0, -20}, {}));
  return picture;
}

void BuildInsurance(Node& screen) {
  Node& picture = BuildOffer<MenuType::VontraInsurance>(screen, AdPlaces::vontra_flight_insurance);
  // Shared by the shield and its shine, which have to cover each other exactly.
  constexpr Vec2 kSize{220, 229};
  Image& shield = Picture(picture, Place::Center({-150, -170}, kSize), "art/rewards/shield-l");
  shield.node().SetRotation(6);
  Dress(shield.node(),
        [&shield](const Mood& mood) { shield.color = Mix(mood.light, Color::White(), 0.12f); });
  // A child of the shield, so it is turned by the same 6 degrees. It is not dressed and keeps its
  // own colours in every mood.
  Picture(shield.node(), Place::Center({}, kSize), "art/rewards/shield-shine");
}

void BuildFreePlay(Node& screen) {
  Node& picture = BuildOffer<MenuType::VontraFreePlay>(screen, AdPlaces::main_lobby_free_play);
  Gem(picture, Place::Center({-160, -170}, {190, 190})).node().SetRotation(6);
}

void BuildGame(Node& screen, const FlightLook& look) {
  auto& menu = screen.Add<FlightMenu>();
  menu.lossShown = 1s;
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {800, 820}, .strength = 0.2f});
  // Has to come before AddFlight, which writes to menu.background.
  menu.background = AddBackground(screen, look);
  AddLobby(menu, BestScorePanel::BestScoreType::Multiplier);
  AddFlight(menu, look);
  AddNotes(menu, screen);
  AddClimbPanel(menu, Localized("FLIGHT.CASH_OUT"), Localized("FLIGHT.TOO_LATE"));

  // Registered while the game is built, so both are known before a round can lead to an offer.
  Templates::Get().Register("Prefabs/Menu/VontraInsurance", BuildInsurance);
  Templates::Get().Register("Prefabs/Menu/VontraFreePlay", BuildFreePlay);
}

// The three editions play the same model and are told apart by the edition alone.
GameKind PlayedIn(TarvoApp edition) { return GameKind::Of<FlightModel>("flight_model_v3", {edition}); }

// A builder gets nothing but the screen, so each of these three ties it to one look.
void BuildFlight(Node& screen) { BuildGame(screen, kRocketLook); }
void BuildHavrel(Node& screen) { BuildGame(screen, kPlaneLook); }
void BuildMorvane(Node& screen) { BuildGame(screen, kHenLook); }

}  // namespace

Game FlightGame() {
  return {PlayedIn(TarvoApp::Flight),
          Moods::Night,
          BuildFlight,
          "Flight",
          {"art/flight/rocket-flame", "art/flight/rocket-body", "art/flight/rocket-pilot-win"}};
}

Game HavrelGame() {
  return {PlayedIn(TarvoApp::Havrel),
          Moods::Violet,
          BuildHavrel,
          "Havrel",
          {"art/flight/plane-tail", "art/flight/plane-pilot-win", "art/flight/plane-body",
           "art/flight/plane-trim", "art/flight/plane-wing", "art/flight/plane-prop"}};
}

Game MorvaneGame() {
  return {PlayedIn(TarvoApp::Morvane), Moods::Forest, BuildMorvane, "Morvane", {"art/paths/hen-rose-happy"}};
}

}  // namespace gems
