/*
 * Puts together the screens of two games that share one model, one manager and one menu. BuildRace
 * does the work for both; BuildZanteo and BuildLumbrix hand it only the light, the track and the
 * look of the heads. The track's builder returns the manager, and the later steps fill in its
 * references to the overview, the start lights and the field's movement. Bets run the other way: a
 * card on the panel tells the manager whom to show as backed.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/specialty/zanteo/ChickenRaceBetTutorial.h"
#include "games/specialty/zanteo/RaceTracks.h"
#include "games/specialty/zanteo/StartLights.h"
#include "platform/canvas/Layout.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

// Above the track: how far the race is, and who leads it.
void AddOverview(Node& screen, ZanteoManager& machine, const ProfileLook& look) {
  Meter& overview = Progress(screen, Place::TopLeft({178, -192}, {862, 60}));
  // Held at both sides, it grows with the screen: 178 from the left and 40 from the right leave
  // 862 of a width of 1080.
  overview.node().SetAnchors({0, 1}, {1, 1});
  overview.node().SetOffsets({178, -252}, {-40, -192});
  Node& flag = overview.node().AddChild("Flag", Place::Right({-22, 0}, {22, 48}));
  flag.Add<Checkers>(2, 5);
  // First among the siblings, it is drawn behind the rest of the meter.
  flag.SetAsFirstSibling();
  machine.overview = overview;

  // Anchored to the right end of the fill, the badge travels along as the fill grows.
  const Place head{.anchor = {1, 0.5f}, .at = {-22, 0}, .size = {84, 84}};
  Node& leader = AddBody(*overview.fill, "Leader", head, Panel::kPill, [](const Mood& mood) {
    return Panel::Layers{{.fill = mood.abyss},
                         {.fill = Mix(mood.raised, mood.light, 0.3f), .inset = Stretch::All(6)}};
  });
  machine.leader = leader;
  machine.leaderProfile = AddProfile(leader, look, {}, 0.56f);
}

void AddPanel(LumbrixMainMenu& menu, const ProfileLook& look) {
  auto& panel = ControlPanel(menu, kRacePanel);
  constexpr Vec2 kCard{158, 232};
  Node& runners = panel.node().AddChild("Runners", Place::Top({0, -28}, {Spots::Width, kCard.y}));
  runners.Add<RowLayout>(Flow{.spacing = 13.6f});
  // There is a card for each possible runner, even if fewer take part. Six of 158 and five gaps of
  // 13.6 need 948 + 68 = 1016.
  for (int i = 0; i < ZanteoModel::kMostHorses; ++i) {
    RaceBet& card = AddRaceBet(runners, {.size = kCard}, i, look);
    // `i` is copied because the loop is over when a card calls this; the manager is held by
    // reference.
    card.onBacked.Add(*menu.machine,
                      [&race = *menu.machine, i](bool isBacked) { race.ShowBacked(i, isBacked); });
    menu.betButtons.emplace_back(card);
  }
  BetController& chips = BetRow(panel, Place::Bottom({0, 384}, {Spots::Width, 124}));
  // Each tap on a runner places one of these; the round's bet is all of them.
  chips.label->node().SetActive(false);
  Label(chips.node(), Place::Center({0, 37}, {500, 40}), Localized("LUMBRIX.CHIP"), Type::Label);
  Button& play = PlayButton(panel);

  menu.rectStater = Moves(panel.node(), {}, [](Node& mark) { mark.SetAnchoredY(-kRacePanelSinks); });
  panel.movers = {menu.machine->field};
  for (Node* part : {&chips.node(), &play.node()}) {  // out of the screen
    panel.movers.emplace_back(Moves(*part, {}, [](Node& mark) { mark.SetAnchoredY(-300); }));
  }
}

void BuildRace(Node& screen, const Shining& light, ZanteoManager& (*addTrack)(Node& scene),
               const ProfileLook& look) {
  auto& menu = screen.Add<LumbrixMainMenu>();
  menu.light = Backdrop(screen, light);
  ZanteoManager& machine = addTrack(screen.AddChild("Scene", Stretch{}));
  machine.photoFinishSound = Audio::Get().Clip("PhotoShutter");
  // AddPanel reaches the manager through the menu, so this has to be set before it runs.
  menu.machine = machine;
  AddLobby(menu);
  KeepInRound(menu);
  AddOverview(screen, machine, look);
  machine.startLights = AddStartLights(screen, Place::Top({0, -290}, {300, 112}));
  menu.result = AddRaceResult(screen, Place::Center({0, 170}, {820, 200}), look);
  AddPanel(menu, look);
  TutorialsOf(menu).Add<ChickenRaceBetTutorial>();
}

void BuildZanteo(Node& screen) {
  BuildRace(screen, {.at = {0.57f, 0.71f}, .radius = {800, 700}, .strength = 0.16f}, AddHorseTrack,
            kHorseProfile);
}
void BuildLumbrix(Node& screen) {
  BuildRace(screen, {.at = {0.5f, 0.64f}, .radius = {800, 900}, .strength = 0.12f}, AddKartTrack,
            kDriverProfile);
}

}  // namespace

Game ZanteoGame() {
  return {GameKind::Of<ZanteoModel>("zanteo_model", {TarvoApp::Zanteo}),
          Moods::Violet,
          BuildZanteo,
          "Zanteo",
          {"art/skill/horse-head-run"}};
}

// Differs from ZanteoGame in the app, the mood, the builder and the pictures, not in the type or
// key of the model.
Game LumbrixGame() {
  return {GameKind::Of<ZanteoModel>("zanteo_model", {TarvoApp::Lumbrix}),
          Moods::Track,
          BuildLumbrix,
          "Lumbrix",
          {"art/skill/driver-win"}};
}

}  // namespace gems
