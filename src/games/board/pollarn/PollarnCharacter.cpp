/*
 * Plays what happens to the hen: hops, cheers, being hit and getting up again. A touch arrives in
 * OnTriggerEnter and counts only while isInDanger is set; TriggerDeath then flings her away and
 * raises the event. The two builders share AddCharacter and differ in size, direction and
 * timidity.
 */
#include "games/board/pollarn/PollarnCharacter.h"

#include <cmath>

#include "foundation/events/BoardGameEvents.h"
#include "foundation/util/EnumerableUtils.h"
#include "games/board/pollarn/PollarnVehicle.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kFlight = 260;  // with the traffic

void Play(std::string_view sound, float volume) {
  FeedbackManager::Provider().Feed(Audio::Get().Clip(sound), {.volume = HeardAt(volume)});
}

}  // namespace

void PollarnCharacter::SetState(CharacterState state) {
  switch (state) {
    case CharacterState::Jump:
      Play("Hop", 0.35f);
      hen->Hop().OnComplete({*this, &PollarnCharacter::LookAround});
      break;
    case CharacterState::Lose: {
      Play("Squawk", 0.3f);
      Tween::Fade(ground, 0, 0.2s);
      const float scale = hen->node().scale().x;  // below 0: she looks left
      // The flight is given in the hen's own units, so her scale is divided out. Facing left at
      // -0.62 she gets about -419, which is again 260 to the right on the road; copysign turns the
      // spin round in the same way.
      hen->FlingAway({kFlight / scale, 0}, std::copysign(200.0f, scale));
      break;
    }
    case CharacterState::Happy:
      Play("Cheer", 0.3f);
      hen->Hop(0.35s).OnComplete({*this, [this] { hen->SetPose(Hen::Pose::Happy); }});
      // The time runs from now, not from the end of the hop, so 0.35 s of the 1.8 s are spent in
      // the air.
      StandAgainAfter(1.8s, Hen::Pose::Happy);
      break;
  }
}

void PollarnCharacter::LookAround() {
  if (!isTimid) return;
  hen->SetFace(Hen::Face::Alarm);
  StandAgainAfter(0.6s, Hen::Pose::Stand);
}

// Unless something else has happened to her meanwhile.
void PollarnCharacter::StandAgainAfter(Seconds time, Hen::Pose pose) {
  Tween::After(time, {*this, [this, pose] {
                        if (hen->pose() == pose) hen->SetPose(Hen::Pose::Stand);
                      }});
}

void PollarnCharacter::MoveTo(float height, Seconds time) {
  // An older move would otherwise pull at the same node.
  KillTweens(node());
  Tween::Move(node(), {0, height}, time, Ease::OutQuad);
}

void PollarnCharacter::StandUp() {
  // Has to be read before she stands up. Her node then takes over the distance, so she gets up
  // where she landed: -419 times -0.62 moves it by 260.
  const Vec2 flight = hen->figure->anchoredPosition() * hen->node().scale();
  hen->StandUp();
  Tween::Fade(ground, 1, 0.2s);
  node().SetAnchoredPosition(node().anchoredPosition() + flight);
}

void PollarnCharacter::MakeSound() {
  constexpr std::string_view kCalls[] = {"Cluck1", "Cluck2", "Cluck3"};
  Play(EnumerableUtils::PickRandom(kCalls), 0.25f);
}

void PollarnCharacter::TriggerDeath() {
  // The flag is cleared before anything else happens, so a second touch in the same danger neither
  // flings her again nor raises another event.
  if (!std::exchange(isInDanger, false)) return;
  SetState(CharacterState::Lose);
  Raise(ChickenDiedEvent{});
}

namespace {

PollarnCharacter& AddCharacter(Node& node, HenLook look, float scale, float feet) {
  node.SetPlace(Place::Bottom({0, 85}, {}));
  auto& character = node.Add<PollarnCharacter>();
  // She is the only one in warm light.
  Node& ground = node.AddChild("Ground", Place::Center({}, {}));
  character.ground = ground.Add<CanvasGroup>();
  Glow(ground, Place::Center({0, 8}, {460, 420}), Warm::Ember.WithAlpha(0.5f));
  AddBody(ground, "Shadow", Place::Center({0, feet + 2}, {220, 48}), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.9f)}};
  });
  character.hen = AddHen(node, {0, feet}, scale, look);
  auto& collider = node.Add<BoxCollider>();
  collider.size = {110, 110};
  collider.isTrigger = true;
  collider.motion = Motion::Moved;
  collider.kind = PollarnKind::Hen;
  // Only vehicles are asked for, so OnTriggerEnter need not look at what touched her.
  collider.touches = PollarnKind::Bit(PollarnKind::Vehicle);
  return character;
}

}  // namespace

void BuildPollarnHen(Node& node, HenLook look) { AddCharacter(node, look, 0.68f, -82); }

void BuildQuellanHen(Node& node, HenLook look) {
  constexpr float kScale = 0.62f;
  PollarnCharacter& character = AddCharacter(node, look, kScale, -76);
  // The negative width mirrors her; SetState reads the direction from this sign.
  character.hen->node().SetScale({-kScale, kScale});
  character.isTimid = true;
}

}  // namespace gems
