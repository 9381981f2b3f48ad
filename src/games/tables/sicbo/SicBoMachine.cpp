#include "games/tables/sicbo/SicBoMachine.h"

#include <algorithm>

#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kDie{212, 227};

void ShowFace(Image& face, int number) { face.sprite = Sprite::Load(Format("art/cards/die-{0}", number)); }

}  // namespace

void SicBoMachine::ResetMachine() {
  IsRunning = false;
  plaque->SetActive(false);
  SetReadyToUse(true);
}

Task<> SicBoMachine::Roll(const SicBoDice& result, const SicBoSegmentModel& times) {
  SetReadyToUse(false);
  IsRunning = true;
  plaque->SetActive(false);
  std::array<int, 3> order{0, 1, 2};
  std::ranges::shuffle(order, Random::Default());
  FeedbackManager::Provider().Feed(rollSound, {.loop = true});
  Tween::ShakePosition(tray, std::chrono::milliseconds(times.RollTime), {.strength = 3, .fadesOut = false});

  std::vector<Task<>> rolling;
  for (size_t i = 0; i < order.size(); ++i) {
    const int earlier = times.GapBetweenDices * static_cast<int>(i);
    const auto die = static_cast<size_t>(order[i]);
    rolling.push_back(RollDie(dice[die], result[die], std::chrono::milliseconds(std::max(times.RollTime - earlier, 100))));
  }
  co_await WhenAll(std::move(rolling));
  FeedbackManager::Provider().Stop(rollSound);
  IsRunning = false;
  SetReadyToUse(true);
}

Task<> SicBoMachine::RollDie(Die die, int result, Seconds time) {
  die.face->sprite = Sprite::Load("art/cards/die-roll");
  const Tween turning = Tween::Turn(die.face->node(), 360, 0.16s, Ease::Linear).Relative().Loops(kEndless);
  const Tween hopping = Tween::MoveY(die.face->node(), 24, 0.11s, Ease::OutSine).From(0).Loops(kEndless, Loop::BackAndForth);
  co_await Delay(time, DestroyToken());
  turning.Kill();
  hopping.Kill();
  die.face->node().SetRotation(0);
  die.face->node().SetAnchoredY(0);
  ShowFace(*die.face, result);
  FeedbackManager::Provider().Feed(stopSound, {.volume = HeardAt(0.6f)}).Feed(HapticPreset::LightImpact);
  co_await Tween::Scale(die.face->node(), 1, 0.18s, Ease::OutCubic).From(1.15f).Await(DestroyToken());
}

void SicBoMachine::ShowSum(int sum) {
  diceSumText->SetText(std::to_string(sum));
  plaque->SetActive(true);
  Tween::Scale(plaque, 1, 0.16s, Ease::OutBack).From(0.4f);
}

void SicBoMachine::OnDisable() { FeedbackManager::Provider().Stop(rollSound); }

SicBoMachine& AddSicBoTray(Node& parent, const Place& place) {
  Node& tray = parent.AddChild("Tray", place);
  auto& machine = tray.Add<SicBoMachine>();
  machine.tray = tray;
  Picture(tray, Place::Center({}, {752, 446}), "art/cards/tray").touchable = false;
  Glow(tray, Place::Center({0, -30}, {560, 300}), Warm::Ember.WithAlpha(0.5f));

  constexpr struct {
    Vec2 at;
    float degrees;
  } kDice[] = {{{-196, 40}, 8}, {{0, -40}, -1}, {{200, 44}, -8}};
  for (const auto& [at, degrees] : kDice) {
    Node& die = tray.AddChild("Die", Place::Center(at, kDie));
    die.SetRotation(degrees);
    AddBody(die, "Shadow", Place::Bottom({0, -40}, {240, 80}), 0, [](const Mood& mood) {
      return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)}};
    });
    machine.dice.push_back({die, Picture(die, Place::Center({}, kDie), "art/cards/die-1"), degrees});
  }
  ShowFace(*machine.dice[0].face, 5);
  ShowFace(*machine.dice[1].face, 6);

  machine.plaque = AddBody(tray, "Sum", Place::Bottom({0, -64}, {232, 136}), 50, Bodies::BestCard);
  machine.diceSumText = Label(*machine.plaque, Place::Center({}, {200, 126}), "", Type::Win.Sized(120));
  machine.plaque->SetActive(false);
  machine.rollSound = Audio::Get().Clip("DiceLoop");
  machine.stopSound = Audio::Get().Clip("Thud");
  return machine;
}

}  // namespace gems
