/*
 * Puts the game's screen together and describes the game to the shell. BuildQuistal makes the
 * parts and links them through their Refs: the menu knows the puffer and the machine, the machine
 * knows its water and the puffer as its host, and the panel's hint knows the machine. The order
 * matters where one part reads another: the puffer has to exist before the machine gets its host,
 * and the machine before the panel is added.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/quistal/QuistalMenu.h"
#include "games/board/quistal/QuistalTutorials.h"
#include "games/board/quistal/Seabed.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/effects/BubbleVFX.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr float kPanelHeight = 464;

// The clips are numbered variants: "BubblePop" loads BubblePop1, BubblePop2 and BubblePop3.
std::vector<const AudioClip*> Clips(const std::string& name) {
  std::vector<const AudioClip*> clips;
  for (const char* number : {"1", "2", "3"}) clips.push_back(Audio::Get().Clip(name + number));
  return clips;
}

// There is no button that plays: each bubble does.
class BubbleHint : public IClickAssistProvider {
 public:
  Ref<BubbleMachine> machine;

  // Looks the bubble up at each call, since the front-most one changes as bubbles come and go.
  // With none in the water there is no target.
  Ref<Node> GetHintTarget() const override {
    Bubble* bubble = machine->FrontMostBubble();
    return bubble ? Ref<Node>(bubble->node()) : nullptr;
  }
  bool IsPointedAtFromAbove() const override { return true; }
};

void AddPanel(QuistalMenu& menu) {
  auto& panel = ControlPanel(menu, kPanelHeight);
  BetRow(panel, Place::Bottom({0, 312}, {Spots::Width, 124}));
  ChoiceRow(panel, Place::Bottom({0, 180}, {Spots::Width, 112}));
  RiskPicker(panel);
  BoardPicker(panel, "art/i-star", Localized("QUISTAL.TOP_PRIZE"));
  auto& hint = panel.node().Add<BubbleHint>();
  // Copies the menu's Ref as it is now, so menu.machine must have been set before.
  hint.machine = menu.machine;
  panel.clickAssistProvider = hint;
}

void BuildQuistal(Node& screen) {
  auto& menu = screen.Add<QuistalMenu>();
  Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {860, 900}});
  AddSeabed(screen, kPanelHeight);
  // Stands 140 above the panel's upper edge, which is 604 above the screen's lower one.
  menu.puffer = AddPuffer(screen, Place{.anchor = {0.5f, 0}, .at = {0, kPanelHeight + 140}});

  // Beside the lobby's buttons.
  Node& water =
      screen.AddChild("Water", Stretch{.left = 146, .bottom = kPanelHeight, .right = 16, .top = 206});
  auto& machine = water.Add<BubbleMachine>();
  menu.machine = machine;
  machine.bubbleContainer = water;
  machine.water = water.Add<CanvasGroup>();
  machine.words = water.Add<RoomForWords>();
  machine.host = menu.puffer->node();
  // The pattern for the other bubbles is built inside the water itself, and switched off so that
  // it doesn't show up as one of them.
  machine.bubbleTemplate = water.Build("Bubble", BuildBubble).Get<Bubble>();
  machine.bubbleTemplate->node().SetActive(false);
  machine.bubblePopSounds = Clips("BubblePop");
  machine.bubbleWobbleSounds = Clips("BubbleWobble");

  AddLobby(menu);
  Node& words = screen.AddChild("Words", Stretch{});
  // Both spawners below sit on this same node, so the menu can move words and amounts to another
  // layer together, by this one canvas.
  menu.wordCanvas = words.Add<Canvas>("Front", 1);
  menu.amountCreator = AddSlotVFXSpawner(words);
  menu.effectCreator = AddVFXSpawner(words, BuildBubbleVFX);
  AddPanel(menu);
  AddQuistalTutorials(menu);
}

}  // namespace

Game QuistalGame() {
  return {GameKind::Of<BubbleModel>("game_machine_model", {TarvoApp::Quistal}),
          Moods::Lagoon,
          BuildQuistal,
          "Quistal",
          {"art/skill/puffer-glad"}};
}

}  // namespace gems
