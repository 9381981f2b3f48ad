#include "games/board/pollarn/PollarnCharacter.h"

#include "foundation/events/BoardGameEvents.h"
#include "foundation/util/EnumerableUtils.h"
#include "games/board/pollarn/PollarnVehicle.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kScale = 0.68f, kFeet = -82;
constexpr float kFlight = 260;  // with the traffic

void Play(std::string_view sound, float volume) {
  FeedbackManager::Provider().Feed(Audio::Get().Clip(sound), {.volume = volume});
}

}  // namespace

void PollarnCharacter::SetState(CharacterState state) {
  switch (state) {
    case CharacterState::Jump:
      Play("Hop", 0.35f);
      hen->Hop();
      break;
    case CharacterState::Lose:
      Play("Squawk", 0.3f);
      hen->FlingAway({kFlight / kScale, 0});
      break;
    case CharacterState::Happy:
      Play("Cheer", 0.3f);
      hen->Hop(0.35s).OnComplete({*this, [this] { hen->SetPose(Hen::Pose::Happy); }});
      break;
  }
}

void PollarnCharacter::MoveTo(float height, Seconds time) {
  KillTweens(node());
  Tween::MoveY(node(), height, time, Ease::OutQuad);
}

void PollarnCharacter::MakeSound() {
  constexpr std::string_view kCalls[] = {"Cluck1", "Cluck2", "Cluck3"};
  Play(EnumerableUtils::PickRandom(kCalls), 0.25f);
}

void PollarnCharacter::TriggerDeath() {
  if (!std::exchange(isInDanger, false)) return;
  SetState(CharacterState::Lose);
  Raise(ChickenDiedEvent{});
}

void BuildCrossingHen(Node& node, HenLook look) {
  node.SetPlace(Place::Bottom({0, 85}, {}));
  auto& character = node.Add<PollarnCharacter>();
  character.hen = AddHen(node, {0, kFeet}, kScale, look);
  auto& collider = node.Add<BoxCollider>();
  collider.size = {110, 110};
  collider.isTrigger = true;
  collider.motion = Motion::Moved;
  collider.kind = PollarnKind::Hen;
  collider.touches = PollarnKind::Bit(PollarnKind::Vehicle);
}

}  // namespace gems
