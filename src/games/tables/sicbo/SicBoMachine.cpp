/*
 * Animates three dice in a tray towards faces that are already drawn. AddSicBoTray builds the
 * parts; Roll sets the dice going, and for each of them RollDie plans hops with HopsFor and lets a
 * tween place body and shadow through Pose. ShowSum belongs after Roll, which hides the plaque,
 * and ResetMachine clears both plaque and light for the next round. Shadow and body hang in
 * parents of their own, so that zero is where the die lies.
 */
#include "games/tables/sicbo/SicBoMachine.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Random.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Through the air, from where the last one has ended.
struct Hop {
  // A relative length at first; HopsFor turns it into seconds at the end.
  double seconds;
  Vec2 to;  // from where the die will lie
};

// Each is shorter than the one before, and so lower and slower. The last one ends where the die will lie.
std::vector<Hop> HopsFor(Seconds time) {
  constexpr double kShorter = 0.8, kUsual = 0.26;
  constexpr Vec2 kWidth{90, 44};
  // A roll of 1.5 s gives 1.5 / 0.26 = 5.8 and so 6 hops; one of 0.1 s still gets a single hop.
  const int count = std::clamp(static_cast<int>(std::lround(time.count() / kUsual)), 1, 8);
  std::vector<Hop> hops;
  double length = 1, sum = 0;
  for (int left = count - 1; left >= 0; --left) {
    // Of six hops the first may reach 5/6 of the width and the last 0, which brings the die home.
    const float reach = static_cast<float>(left) / static_cast<float>(count);
    const Vec2 way{Random::Default().Between(-1.0f, 1.0f), Random::Default().Between(-1.0f, 1.0f)};
    hops.push_back({length, way * kWidth * reach});
    sum += std::exchange(length, length * kShorter);
  }
  // Six lengths add up to about 3.69, so in 1.5 s the first hop takes 0.41 s and the last 0.13 s.
  for (Hop& hop : hops) hop.seconds *= time.count() / sum;
  return hops;
}

// After the last hop it lies there.
void Pose(const SicBoMachine::Die& die, const std::vector<Hop>& hops, double now) {
  constexpr float kGravity = 3600, kHigh = 150;
  Vec2 at;
  float height = 0;
  // Takes the finished hops off the time until it falls within one. With none left, or none given,
  // the height stays 0.
  for (const Hop& hop : hops) {
    if (now < hop.seconds) {
      const auto share = static_cast<float>(now / hop.seconds), length = static_cast<float>(hop.seconds);
      at = at + (hop.to - at) * share;
      // A parabola, 0 at both ends and highest halfway: 450 * 0.41 * 0.41, about 75, in the first
      // hop of a 1.5 s roll.
      height = kGravity / 2 * length * length * share * (1 - share);
      break;
    }
    at = hop.to;
    now -= hop.seconds;
  }
  const float nearness = height / kHigh;
  die.body->node().SetAnchoredPosition(at + Vec2{0, height});
  die.body->node().SetScale(1 + 0.16f * nearness);
  // The shadow goes along sideways but not up, so the gap between the two shows the height.
  die.shadow->SetAnchoredX(at.x);
  die.shadow->SetScale(1 - 0.3f * nearness);
}

}  // namespace

void SicBoMachine::ResetMachine() {
  IsRunning = false;
  plaque->SetActive(false);
  Tween::Fade(lamp, 0, 0.3s);
  SetReadyToUse(true);
}

Task<> SicBoMachine::Roll(const SicBoDice& result, const SicBoSegmentModel& times) {
  SetReadyToUse(false);
  IsRunning = true;
  plaque->SetActive(false);
  std::array<int, 3> order{0, 1, 2};
  // Shuffles which die stops first, not the faces: result[die] stays with its die.
  std::ranges::shuffle(order, Random::Default());
  FeedbackManager::Provider().Feed(rollSound, {.loop = true});
  Tween::ShakePosition(tray, std::chrono::milliseconds(times.RollTime), {.strength = 3, .fadesOut = false});

  std::vector<Task<>> rolling;
  for (size_t i = 0; i < order.size(); ++i) {
    // The later in the order, the shorter the roll. With 1500 and 700 they take 1500, 800 and 100
    // ms, and 100 is the least however large the gap is.
    const int earlier = times.GapBetweenDices * static_cast<int>(i);
    const auto die = static_cast<size_t>(order[i]);
    rolling.push_back(
        RollDie(dice[die], result[die], std::chrono::milliseconds(std::max(times.RollTime - earlier, 100))));
  }
  co_await WhenAll(std::move(rolling));
  FeedbackManager::Provider().Stop(rollSound);
  IsRunning = false;
  SetReadyToUse(true);
}

// The die comes by value, since the coroutine goes on after the call that made it; the tween's
// lambda keeps copies too.
Task<> SicBoMachine::RollDie(Die die, int result, Seconds time) {
  constexpr float kTurnsPerSecond = 3;
  die.body->number = result;
  die.body->heading = Random::Default().Between(-150.0f, -30.0f);
  const std::vector<Hop> hops = HopsFor(time);
  const auto seconds = static_cast<float>(time.count());
  const Tween tumbling = Tween::Value(*die.body, 1, 0, time, Ease::Linear, [die, hops, seconds](float rest) {
    // In 1.5 s it turns 4.5 times, slowing from 4.5 to 1.5 turns a second.
    die.body->left = 360 * kTurnsPerSecond * seconds * rest * (1 + rest) / 2;  // more and more slowly
    Pose(die, hops, (1 - rest) * seconds);
  });
  co_await Delay(time, DestroyToken());
  // The tween has to go before the end state is set, or a late step could move the die again.
  // Setting it here means that the last step need not have reached 0 exactly.
  tumbling.Kill();
  die.body->left = 0;
  Pose(die, {}, 0);
  FeedbackManager::Provider().Feed(stopSound, {.volume = HeardAt(0.6f)}).Feed(HapticPreset::LightImpact);
  co_await Tween::Scale(die.body->node(), 1, 0.18s, Ease::OutCubic).From(1.15f).Await(DestroyToken());
}

// A loss leaves the lamp as it is; ResetMachine is what puts it out.
void SicBoMachine::ShowSum(int sum, bool isWon) {
  diceSumText->SetText(std::to_string(sum));
  SetTone(*diceSumText, isWon ? Tone::Value : Tone::Ink);
  plaque->SetActive(true);
  Tween::Scale(plaque, 1, 0.16s, Ease::OutBack).From(0.4f);
  if (isWon) Tween::Fade(lamp, 1, 0.3s);
}

// A roll that is cut off doesn't get to its own Stop, and the sound is a loop.
void SicBoMachine::OnDisable() { FeedbackManager::Provider().Stop(rollSound); }

SicBoMachine& AddSicBoTray(Node& parent, const Place& place) {
  Node& tray = parent.AddChild("Tray", place);
  auto& machine = tray.Add<SicBoMachine>();
  machine.tray = tray;
  Picture(tray, Place::Center({0, -14}, {750, 619}), "art/cards/tray").touchable = false;
  machine.lamp = Glow(tray, Place::Center({}, {600, 460}), Warm::Ember);
  machine.lamp->color.a = 0;

  // The lowest lies in front, and no shadow on another die.
  constexpr float kWidth = 204;
  constexpr struct {
    Vec2 at;
    int number;
    float aslant;
  } kDice[] = {{{-146, 118}, 5, 14}, {{146, 106}, 1, -24}, {{-4, -98}, 6, -9}};
  // The shadows get a loop of their own, so that they all come before the dice among the tray's
  // children.
  for (const auto& die : kDice) {
    Node& ground = tray.AddChild("Ground", Place::Center(die.at + Vec2{6, -92}, {}));
    machine.dice.push_back(
        {.shadow = AddBody(ground, "Shadow", Place::Center({}, {330, 210}), 0, [](const Mood& mood) {
           return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.9f)}};
         })});
  }
  for (size_t i = 0; i < machine.dice.size(); ++i) {
    Node& place = tray.AddChild("Die", Place::Center(kDice[i].at, {}));
    auto& body = place.AddChild("Body", Place::Center({}, {kWidth, kWidth})).Add<RollingDie>();
    body.number = kDice[i].number;
    body.aslant = kDice[i].aslant;
    // The same index as the shadow above, so both loops must follow the order of kDice.
    machine.dice[i].body = body;
  }

  machine.plaque = AddBody(tray, "Sum", Place::Bottom({0, -72}, {232, 136}), 50, Bodies::Card);
  machine.diceSumText = Label(*machine.plaque, Place::Center({}, {200, 126}), "", Type::Win.Sized(120));
  machine.plaque->SetActive(false);
  machine.rollSound = Audio::Get().Clip("DiceLoop");
  machine.stopSound = Audio::Get().Clip("Thud");
  return machine;
}

}  // namespace gems
