#include "games/tables/sicbo/SicBoMachine.h"

#include <algorithm>
#include <cmath>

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

// --- How a die tumbles

// Through the air, from where the last one has ended.
struct Hop {
  double seconds;
  Vec2 to;  // from where the die will lie
};

// Each is shorter than the one before, and so lower and slower. The last one ends where the die will lie.
std::vector<Hop> HopsFor(Seconds time) {
  constexpr double kShorter = 0.8, kUsual = 0.26;
  constexpr Vec2 kWidth{90, 44};
  const int count = std::clamp(static_cast<int>(std::lround(time.count() / kUsual)), 1, 8);
  std::vector<Hop> hops;
  double length = 1, sum = 0;
  for (int left = count - 1; left >= 0; --left) {
    const float reach = static_cast<float>(left) / static_cast<float>(count);
    const Vec2 way{Random::Default().Between(-1.0f, 1.0f), Random::Default().Between(-1.0f, 1.0f)};
    hops.push_back({length, way * kWidth * reach});
    sum += std::exchange(length, length * kShorter);
  }
  for (Hop& hop : hops) hop.seconds *= time.count() / sum;
  return hops;
}

// Without a hop it lies there.
void Pose(const SicBoMachine::Die& die, const std::vector<Hop>& hops, double now) {
  constexpr float kGravity = 3600, kHigh = 150, kTurnsPerSecond = 4.5f;
  Vec2 at;
  float height = 0;
  const float turned = hops.empty() ? 0 : 360 * kTurnsPerSecond * static_cast<float>(now);
  for (const Hop& hop : hops) {
    if (now < hop.seconds) {
      const auto share = static_cast<float>(now / hop.seconds), length = static_cast<float>(hop.seconds);
      at = at + (hop.to - at) * share;
      height = kGravity / 2 * length * length * share * (1 - share);
      break;
    }
    at = hop.to;
    now -= hop.seconds;
  }
  const float nearness = height / kHigh;
  Node& face = die.face->node();
  face.SetAnchoredPosition(at + Vec2{0, height});
  face.SetRotation(-turned);
  face.SetScale(1 + 0.12f * nearness);
  die.shadow->SetAnchoredX(at.x);
  die.shadow->SetScale(1 - 0.3f * nearness);
}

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
  const std::vector<Hop> hops = HopsFor(time);
  const Tween tumbling = Tween::Value(*die.face, 0, 1, time, Ease::Linear, [die, hops, time](float share) {
    Pose(die, hops, share * time.count());
  });
  co_await Delay(time, DestroyToken());
  tumbling.Kill();
  Pose(die, {}, 0);
  ShowFace(*die.face, result);
  FeedbackManager::Provider().Feed(stopSound, {.volume = HeardAt(0.6f)}).Feed(HapticPreset::LightImpact);
  co_await Tween::Scale(die.face->node(), 1, 0.18s, Ease::OutCubic).From(1.15f).Await(DestroyToken());
}

void SicBoMachine::ShowSum(int sum, bool isWon) {
  diceSumText->SetText(std::to_string(sum));
  SetTone(*diceSumText, isWon ? Tone::Value : Tone::Ink);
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
    Node& shadow =
        AddBody(die, "Shadow", Centered(Place::Bottom({0, -40}, {240, 80})), 0, [](const Mood& mood) {
          return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)}};
        });
    machine.dice.push_back({shadow, Picture(die, Place::Center({}, kDie), "art/cards/die-1")});
  }
  ShowFace(*machine.dice[0].face, 5);
  ShowFace(*machine.dice[1].face, 6);

  machine.plaque = AddBody(tray, "Sum", Place::Bottom({0, -64}, {232, 136}), 50, Bodies::Card);
  machine.diceSumText = Label(*machine.plaque, Place::Center({}, {200, 126}), "", Type::Win.Sized(120));
  machine.plaque->SetActive(false);
  machine.rollSound = Audio::Get().Clip("DiceLoop");
  machine.stopSound = Audio::Get().Clip("Thud");
  return machine;
}

}  // namespace gems
