/*
 * Builds the screen of a game in which a reel in the middle moves three rings around it.
 * BuildTwist adds the menu first, then the porthole with its machine, the panel, the worth over
 * the scene, the offers and the tutorials, and stores in the menu and its control group the parts
 * that they change later. The order matters: the worth is hung into the scene that AddPorthole
 * names and into the control group that AddPanel makes. Nothing here runs a round; the clicks are
 * passed on to the menu.
 */
#include "foundation/events/SkillGameEvents.h"
#include "frame/controls/ControlPanel.h"
#include "frame/features/Boosts.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/specialty/twist/TwistMenu.h"
#include "games/specialty/twist/TwistTutorials.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/effects/LightTrail.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr Vec2 kScene{860, 1090};

// What AddBoost needs to know of this boost, given as static members so that the offer is passed
// as a type and no object of it is made.
struct HyperDriveOffer {
  using Model = HyperDriveModel;
  using EarnedEvent = HyperDriveEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->HyperDriveModel; }
  // The event carries the number of plays, which the menu takes both as the total and as what
  // remains.
  static EarnedEvent Earned(const GameConfigs& configs) {
    return {.PlayCount = configs->HyperDriveModel.PlayCount};
  }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastHyperDriveUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastHyperDriveUsageTime;
  static constexpr auto kMenu = MenuType::HyperDrive;
  static constexpr auto kAdPlace = AdPlaces::hyper_drive_rewarded;
  static constexpr auto kDescription = "HYPER_DRIVE.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "HYPER_DRIVE.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::BottomLeft;
  static constexpr float kTooltipOffset = 16;
  static constexpr auto kIcon = "art/boards/i-boost";
  static void AddPicture(Node& picture) {
    AddHalos(picture, Place::Center({0, 60}, {10, 10}), {620, 840, 1130}, Halos::Shape::Star,
             MoodOf(picture).light);
    Picture(picture, Place::Center({0, 60}, {420, 420}), "art/boards/ring-gray");
  }
};

// Fills the room with the reel, its rings and their sparks, and returns the machine, which holds
// references to those that it moves.
TwistMachine& AddPorthole(Node& room) {
  const Mood& mood = MoodOf(room);
  Node& scene = room.AddChild("Scene", Place::Bottom({}, kScene));
  scene.Add<FitsRoom>().largest = 1.15f;
  // A little aside, where it clears the lobby's buttons.
  Node& porthole = scene.AddChild("Porthole", Place::Center({28, -118}, {824, 824}));
  porthole.SetScale(0.98f);
  AddBody(porthole, "Rim", Place::Center({}, {840, 840}), Panel::kPill, [](const Mood& night) {
    return Panel::Layers{{.fill = night.abyss}, Bodies::Rim(night.light, 0.4f, 0.6f)};
  });
  auto& machine = porthole.Add<TwistMachine>();
  Node& window = AddBody(porthole, "Middle", Place::Center({}, {348, 164}), 20, [](const Mood& night) {
    return Panel::Layers{{.fill = night.raised.WithAlpha(0.9f)},
                         {.kind = Panel::Glow, .fill = night.light.WithAlpha(0.55f), .additive = true},
                         Bodies::Rim(Color::White(), 0.3f, 0.9f, 4)};
  });
  for (const auto& [at, size] :
       {std::pair{Vec2{-112, 26}, 34.0f}, {{-104, -38}, 22.0f}, {{106, 36}, 24.0f}, {{116, -24}, 34.0f}})
    Picture(window, Place::Center(at, {size, size}), "art/spark").touchable = false;
  machine.twister = AddTwister(porthole);
  constexpr struct {
    float radius;
    uint32_t active, inactive;
    const char* planet;
  } kRings[] = {{244, 0x4F8CF5, 0x17306E, "art/boards/ring-blue"},
                {328, 0x5CC488, 0x123F4A, "art/boards/ring-green"},
                {412, 0xEC6A62, 0x4A2340, "art/boards/ring-red"}};
  // The views have to be added from the inside out, as the machine pairs ringViews[i] with ring i
  // of its model. The radii are 84 apart, and the outermost, 412, is half of the porthole's 824.
  for (const auto& [radius, active, inactive, planet] : kRings) {
    machine.ringViews.emplace_back(
        AddTwistRing(porthole, radius, Color::Hex(active), Color::Hex(inactive), planet));
  }
  AddBody(porthole, "Glass", Place::Center({}, {332, 332}), Panel::kPill,
          [](const Mood& night) {
            return Panel::Layers{Bodies::Rim(Mix(night.light, Color::White(), 0.3f), 1, 1, 6)};
          })
      .Get<Panel>()
      ->touchable = false;
  // One spark for each ring, in the same order, resting unseen in the middle until the machine
  // throws it.
  for (int i = 0; i < kTwistRings; ++i) {
    Node& spark = porthole.AddChild("Spark", Place::Center({}, {90, 90}));
    AddLightTrail(spark, {70, 70}, mood.light);
    Picture(spark, Place::Center({}, {70, 70}), "art/spark");
    spark.SetActive(false);
    machine.sparks.emplace_back(spark);
  }
  machine.swallowed =
      Label(porthole, Place::Center({}, {600, 170}), "", Type::Win.Sized(150).Toned(Tone::Lost).Outlined(7));
  // Hidden until a black hole takes something; Swallow sets its text and shows it.
  machine.swallowed->node().SetActive(false);
  return machine;
}

// Its picture is a ring on which the steps are warm that it takes.
Button& AddCollect(Node& parent, const Place& place, std::string_view key, const char* picture,
                   Ref<AmountText>& amount) {
  // The caller gets the amount through the reference, to write the sum into it later.
  Button& collect = Plain(parent, place, {.label = Localized(key), .size = 43});
  Node& face = LookOf(collect).face();
  // Leaves the left side to the picture and the bottom to the amount. On a face 498 wide the
  // picture reaches from 17 to 121, so a caption from 140 on clears it.
  face.Child("Caption")->SetPlace(Stretch{.left = 140, .bottom = 62, .right = 30});
  AddBody(face, "Rim", {}, 52, Bodies::WarmRim).SetPlace(Stretch{});
  Picture(face, Place::Center({-180, 0}, {104, 104}), picture);
  amount = GemAmount(face, Place::Bottom({62, 18}, {330, 84}), 0, Type::Value.Sized(72).Toned(Tone::Value));
  return collect;
}

// Puts two layouts into one panel: bet and choices between the rounds, and what the rings are
// worth during one.
void AddPanel(TwistMenu& menu) {
  auto& panel = ControlPanel<TwistGameControlGroup>(menu);
  panel.selectionController->relationship = SelectionRelationship::Independent;
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-rows", Localized("TWIST.STEPS"));
  PlayButton(panel);
  KeepChoiceRoom(panel);

  Node& round = panel.node().AddChild("Round", Stretch{});
  Node& collects = round.AddChild("Collects", Stretch{});
  // Both buttons share one group, so that ShowWorth can dim and block them together.
  panel.collects = collects.Add<CanvasGroup>();
  // Each is 498 wide and 259 off the middle, which leaves 20 between them. ShowWorth reads the
  // place of the partial one to put this one back, so the two have to stay mirrored and equal in
  // size.
  panel.collectAll = AddCollect(collects, Place::Bottom({-259, 484}, {498, 168}), "TWIST.ALL_COLLECT",
                                "art/boards/take-all", panel.allAmount);
  panel.collectPartial = AddCollect(collects, Place::Bottom({259, 484}, {498, 168}), "TWIST.PARTIAL_COLLECT",
                                    "art/boards/take-top", panel.partialAmount);
  panel.collectAll->onClick.Add(menu, &TwistMenu::OnAllPayoutClicked);
  panel.collectPartial->onClick.Add(menu, &TwistMenu::OnPartialPayoutClicked);
  Label(round, Place::Bottom({-410, 396}, {180, 60}), Localized("CONTROLS.BET"),
        Type::Row.Sized(44).Toned(Tone::Dim).Right());
  panel.betAmount = GemAmount(round, Place::Bottom({-190, 396}, {220, 60}), 0, Type::Row.Left());
  Picture(round, Place::Bottom({160, 390}, {72, 72}), "art/boards/ring-black");
  panel.toll = GemAmount(round, Place::Bottom({350, 396}, {280, 60}), 0, Type::Row.Left());
  panel.toll->before = "−";
  panel.controlStates.Add(ControlGroupState::Betting, {panel.betController->node(), ChoiceRow(panel)});
  panel.controlStates.Add(ControlGroupState::InGame, {round});
}

void AddOffers(TwistMenu& menu) {
  Node& screen = menu.node();
  auto& ring = screen.AddChild("HyperDriveLeft", Place::TopRight({-12, -169}, {142, 142})).Add<TimeRing>();
  ring.color = Warm::Light;
  menu.hyperDriveRing = ring;
  AddBoost<HyperDriveOffer>(screen.AddChild("HyperDrive", Place::TopRight({-28, -186}, {110, 150})));

  Button& rewind = Video(screen, Place::BottomRight({-28, PanelHeight::Betting + 20}, {174, 108}),
                         {.icon = "art/boards/i-rewind"});
  Picture(LookOf(rewind).face(), Place::Right({-14, 18}, {40, 40}), "art/i-video", Tone::Abyss);
  // OnVideoCompleted in the menu compares with this same ad place; with another the video would
  // bring no rewind.
  menu.rewindButton = AddRewardedVideo(rewind, AdPlaces::twist_rewind_rewarded);
}

void BuildTwist(Node& screen) {
  auto& menu = screen.Add<TwistMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.58f}, .radius = {820, 860}});
  // The stars end 60 lower than the room, so they run on below its lower edge.
  auto& stars = screen.AddChild("Stars", Stretch{.bottom = PanelHeight::Betting - 60})
                    .Add<Image>("art/flight/sky-stars");
  stars.tile = {720, 960};
  stars.color.a = 0.5f;
  stars.touchable = false;
  Node& room = screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting, .top = 150});
  menu.machine = AddPorthole(room);
  AddLobby(menu);
  AddPanel(menu);
  Node& worth = room.Child("Scene")->AddChild("Worth", Centered(Place::Top({0, -20}, {620, 210})));
  // ShowMultiplier changes this scale only when the multiplier crosses zero, so the size for zero
  // has to be set here.
  worth.SetScale(TwistGameControlGroup::kWaitingSize);
  menu.ControlGroup().worth = worth;
  menu.ControlGroup().multiplierText =
      Label(worth, Place::Center({}, worth.Size()), "", Type::Win.Sized(176));
  AddOffers(menu);
  AddTwistTutorials(menu);
}

}  // namespace

Game TwistGame() {
  return {GameKind::Of<TwistModel>("twist_model", {TarvoApp::Twist}),
          Moods::Night,
          BuildTwist,
          "Twist",
          {"art/boards/ring-green"}};
}

}  // namespace gems
