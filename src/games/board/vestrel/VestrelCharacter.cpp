/*
 * Turns the moments of a run into the hen's pose, movement and sound. Jumps and relief are passing
 * states and call RunOnAfter to fall back into running, while standing, cheering and losing last
 * until another state is set. MoveToLane shifts the node sideways and leaves the pose alone, so it
 * can overlap with a state.
 */
#include "games/board/vestrel/VestrelCharacter.h"

#include "games/board/vestrel/TemplePath.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kVolume = 0.5f, kLean = 8;

}  // namespace

void VestrelCharacter::SetState(CharacterState state) {
  IFeedbackProvider& feedback = FeedbackManager::Provider();
  const auto jump = [&](float lean) {
    feedback.Feed(Audio::Get().Clip("Hop"), {.volume = HeardAt(kVolume)});
    hen->SetPose(Hen::Pose::Jump);
    RunOnAfter(0.2s);
    // Two loops of 0.1 s lean out and back, which ends together with the 0.2 s of RunOnAfter.
    Tween::Rotate(hen->node(), lean, 0.1s, Ease::OutSine).Loops(2, Loop::BackAndForth);
  };
  switch (state) {
    case CharacterState::Idle:
      feedback.Stop(_runSound);
      hen->StandUp();
      hen->SetPose(Hen::Pose::Stand);
      break;
    case CharacterState::Run:
      // Stopped first, so that a second Run does not lay another loop over the first.
      feedback.Stop(_runSound).Feed(_runSound, {.volume = kVolume, .loop = true});
      hen->SetPose(Hen::Pose::Run);
      break;
    case CharacterState::JumpLeft: jump(kLean); break;
    case CharacterState::JumpRight: jump(-kLean); break;
    case CharacterState::Relieved:
      hen->SetFace(Hen::Face::Happy);
      RunOnAfter(0.5s);
      break;
    case CharacterState::Happy:
      feedback.Stop(_runSound).Feed(Audio::Get().Clip("Cheer"), {.volume = HeardAt(kVolume)});
      hen->Hop(0.35s).OnComplete({*this, [this] { hen->SetPose(Hen::Pose::Happy); }});
      break;
    case CharacterState::Lose:
      feedback.Stop(_runSound).Feed(Audio::Get().Clip("Squawk"), {.volume = HeardAt(kVolume)});
      hen->SetPose(Hen::Pose::Hurt);
      hen->LoseFeathers(10);
      Tween::Turn(hen->figure, 360, 0.4s, Ease::OutQuad).From(0);
      break;
  }
}

// Unless the run has ended meanwhile.
void VestrelCharacter::RunOnAfter(Seconds time) {
  Tween::After(time, {*this, [this] {
                        const bool isRunning =
                            hen->pose() == Hen::Pose::Run || hen->pose() == Hen::Pose::Jump;
                        if (isRunning) hen->SetPose(Hen::Pose::Run);
                      }});
}

void VestrelCharacter::MoveToLane(int lane, Seconds duration) {
  // The hen stands at way 1, where SizeAt gives 1, so lane -1 lies at -310, in the middle of the
  // left strip.
  Tween::MoveX(node(), static_cast<float>(lane) * TempleWay::kLane, duration);
}

// The footsteps loop has no end of its own and would go on after the hen is gone.
void VestrelCharacter::OnDisable() { FeedbackManager::Provider().Stop(_runSound); }

void BuildRunningHen(Node& node, HenLook look) {
  node.SetPlace(Place::Bottom({0, TempleWay::kHen}, {0, 0}));
  auto& character = node.Add<VestrelCharacter>();
  character.hen = AddHen(node, {}, 0.8f, look, HenView::Behind);
}

}  // namespace gems
