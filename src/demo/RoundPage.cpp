/*
 * Plays a round of steps on a control panel, below a target of coloured sectors, a boost that runs
 * out and three bet fields. RoundPage keeps the gems won so far: Begin opens the round, Step
 * raises the sum, and Collect pays it out and goes back to betting. BuildRoundPage ties these to
 * the panel's buttons; the boost and the fields work on their own.
 */
#include "demo/DemoScreen.h"
#include "frame/bets/ChipBetButton.h"
#include "frame/controls/ControlPanel.h"
#include "frame/features/TimeRing.h"
#include "ui/widgets/RingSector.h"

namespace gems::demo {
namespace {

// A panel for rounds of steps. Something above it moves out of its way and back, and every step pays more.
class RoundPage : public Component {
 public:
  Ref<PollarnGameControlGroup> panel;

  void OnStart() override {
    panel->UpdateBets({100, 200, 500, 1000}, 4, 1);
    panel->UpdateSelections(1, 1, {}, {});
    // Starts the page in the same state as after a round, with the panel ready for bets.
    End();
  }
  void Begin() {
    panel->SetControlState(true);
    panel->MakeRoomForRound();
    panel->ShowRound(true, 0);
  }
  void Step() {
    // The first step pays the bet itself and each later one half as much again, rounded down: 200,
    // 300, 450, 675, 1012.
    _won = _won > 0 ? _won * 3 / 2 : panel->CurrentBet();
    panel->ShowRound(true, _won);
  }
  void Collect() {
    // Must come before End, which sets the sum back to 0.
    GetInParents<DemoScreen>()->Earn(_won);
    End();
  }

 private:
  void End() {
    _won = 0;
    panel->SetControlState(false);
    panel->MakeRoomForBetting();
  }

  // Zero also means that no step has been taken in this round.
  int64_t _won = 0;
};

void AddTarget(Node& page, const Place& place) {
  constexpr int kSectors = 6;
  for (int ring = 0; ring < 3; ++ring) {
    for (int i = 0; i < kSectors; ++i) {
      auto& sector = page.AddChild("Sector", place).Add<RingSector>();
      // The rings join without a break: 60 to 115, 115 to 170 and 170 to 225. Each sector takes 60
      // degrees, so the one with i = 2 goes from 120 to 180.
      const float inner = 60 + 55 * static_cast<float>(ring), angle = 360.0f / kSectors;
      sector.SetShape({.innerRadius = inner,
                       .outerRadius = inner + 55,
                       .startAngle = angle * static_cast<float>(i),
                       .endAngle = angle * static_cast<float>(i + 1),
                       .gap = 3});
      const Mood& mood = MoodOf(page);
      // Light and dark take turns along a ring and from ring to ring. With an even number of
      // sectors this also works out where the ring closes.
      sector.color = Mix(mood.raised, mood.light, (i + ring) % 2 == 0 ? 0.1f : 0.45f);
    }
  }
}

// A boost, and how long it lasts.
void AddBoost(Node& page, const Place& place) {
  Node& boost = Plain(page, place, {.icon = "art/i-shield"}).node();
  // Reaches 14 beyond the button on each side, so the ring runs around it.
  auto& ring = boost.AddChild("Left", Stretch::All(-14)).Add<TimeRing>();
  ring.color = Warm::Light;
  Tween::Value(ring, 1, 0, 6s, Ease::Linear, [&ring](float share) { ring.share = share; }).Loops(kEndless);
}

// The chips on a field, one more with every tap.
void AddFields(Node& page) {
  constexpr const char* kNames[] = {"1 - 5", "6 - 10", "11 - 15"};
  for (int i = 0; i < 3; ++i) {
    auto& field = AddBetField(page, At(32 + 344 * static_cast<float>(i), 690, 328, 130));
    field.Initialize(i, 3.5f);
    field.ShowName(kNames[i]);
    field.UpdateData(0, true);
    // The chips live in the handler, so each field counts its own, and mutable lets them grow from
    // tap to tap. There are six pictures: the seventh tap finds six chips, takes bet-1 again and
    // shows 140.
    field.onBetClicked.Add(field, [&field, chips = std::vector<Sprite>{}](int) mutable {
      chips.push_back(Sprite::Load("art/cards/bet-" + std::to_string(chips.size() % 6 + 1)));
      field.UpdateData(20 * std::ssize(chips), true);
      field.ShowChips(chips);
    });
  }
}

}  // namespace

void BuildRoundPage(Node& page) {
  auto& round = page.Add<RoundPage>();
  AddTarget(page, Place::Top({-200, -410}, {10, 10}));
  AddBoost(page, Place::Top({240, -340}, {150, 150}));
  AddFields(page);

  auto& panel = ControlPanel<PollarnGameControlGroup>(page);
  round.panel = panel;
  BetSlider(panel);
  ChoiceRow(panel);
  PlayButton(panel).onClick.Add(round, &RoundPage::Begin);
  // Has to come before the next two lines, which use the go and collect buttons.
  StepButtons(panel, "Collect", "Go");
  panel.goButton->onClick.Add(round, &RoundPage::Step);
  panel.collectButton->onClick.Add(round, &RoundPage::Collect);

  Node& moving = AddBody(page, "Moving", Place::Bottom({0, 760}, {500, 130}), 44, Bodies::Card);
  Label(moving, Place::Center({}, {440, 80}), "Makes room");
  // Gives the panel one function for each state. Begin and End ask it to make room, and in a round
  // the card goes from 760 to 520.
  panel.movers.emplace_back(Moves(
      moving, [](Node& betting) { betting.SetScale(0.8f); },
      [](Node& inRound) { inRound.SetAnchoredY(520); }));
}

}  // namespace gems::demo
