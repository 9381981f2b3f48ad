/*
 * Plays what a flying character shows and sounds like in each state. SetState is the way in: it
 * stops the engine sound, brings everything back to rest, then shows the new face and starts the
 * motion that belongs to it. Every motion works on the figure, its visibility, the puff or the
 * flame, so that it never disturbs the node the machine moves. AddCharacter and AddParts build the
 * pieces these methods rely on.
 */
#include "games/drop/flight/FlightCharacter.h"

#include "platform/sound/HeardAt.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

void FlightCharacter::OnCreate() {
  BaseCharacter::OnCreate();
  Rest();
  Show(firstState);
}

void FlightCharacter::SetState(State state) {
  FeedbackManager::Provider().Stop(flySound);
  // Must be read before Show, which replaces the state it asks for.
  const bool hasFlown = faces.state() == State::Fly;
  Rest();
  // Rest has just put the flame out at once, so a flight that ended gets its dying flame back
  // here. Idle is left without it.
  if (hasFlown && state != State::Idle) BurnOut();
  Show(state);
  if (state == State::Fly) TakeOff();
  if (state == State::Win) Cheer();
  if (state == State::Crash) Crash();
}

void FlightCharacter::SetColor(Color color) {
  for (const auto& part : tinted) part->color = color;
}

// Kills the tweens before it sets the values, otherwise a running one would overwrite them in the
// next frame.
void FlightCharacter::Rest() {
  KillTweens(figure);
  KillTweens(visibility);
  KillTweens(puff->node());
  KillTweens(puff);
  figure->SetAnchoredPosition({});
  figure->SetRotation(0);
  visibility->alpha = 1;
  puff->color.a = 0;
  if (!flame) return;
  KillTweens(flame);
  KillTweens(engineGlow);
  flame->SetScale({burnsAtRest ? 1.0f : 0.0f, 1});
  engineGlow->alpha = 1;
  engineGlow->node().SetActive(burnsAtRest);
}

void FlightCharacter::TakeOff() {
  FeedbackManager::Provider().Feed(flySound, {.volume = 0.2f, .loop = true});
  Tween::ShakePosition(figure, 0.6s, {.strength = 4, .vibrato = 30, .fadesOut = true});
  if (!flame) return;
  engineGlow->node().SetActive(true);
  Tween::Scale(flame, {1.25f, 1}, 0.2s, Ease::OutBack)
      .OnComplete(
          {*this, [this] {
             Tween::Scale(flame, {1.1f, 1.06f}, 0.09s, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
           }});
}

void FlightCharacter::BurnOut() {
  if (!flame) return;
  // Starts from 1.1, about where the flicker was, because Rest has already set the length to 0.
  Tween::Scale(flame, {0, 0.8f}, 0.22s, Ease::InSine).From({1.1f, 1});
  engineGlow->node().SetActive(true);
  Tween::Fade(engineGlow, 0, 0.3s).OnComplete({*this, [this] { engineGlow->node().SetActive(false); }});
}

void FlightCharacter::Cheer() {
  Sequence hop;
  hop.Append(Tween::MoveY(figure, 40, 0.15s, Ease::OutQuad));
  hop.Append(Tween::MoveY(figure, 0, 0.2s, Ease::InQuad));
}

void FlightCharacter::Crash() {
  FeedbackManager::Provider().Feed(crashSound, {.volume = HeardAt(0.6f)});
  puff->color.a = 0.8f;
  puff->node().SetScale(0.3f);
  Tween::Scale(puff->node(), 1.3f, 0.22s, Ease::OutQuad);
  // Waits until the puff has grown for 0.22 s, and is gone after 0.6 s.
  Tween::Fade(puff, 0, 0.38s).Delay(0.22s);
  Tween::Rotate(figure, -16, 0.6s, Ease::OutQuad);
  Tween::MoveY(figure, -60, 0.6s, Ease::InQuad);
  Tween::Fade(visibility, 0, 0.5s, Ease::InQuad).Delay(0.35s);
}

FlightCharacter& AddCharacter(Node& parent, std::string name) {
  auto& character = parent.AddChild(std::move(name), Place::Center({}, {})).Add<FlightCharacter>();
  AddParts(character);
  return character;
}

void AddParts(FlightCharacter& character) {
  Node& node = character.node();
  Image& puff = Picture(node, Place::Center({}, {420, 420}), "art/flight/puff");
  // A new mood changes the ink but keeps the alpha, or a hidden puff would appear.
  Dress(puff.node(), [&puff](const Mood& mood) { puff.color = mood.ink.WithAlpha(puff.color.a); });
  character.puff = puff;
  character.figure = node.AddChild("Figure", Place::Center({}, {}));
  character.visibility = character.figure->Add<CanvasGroup>();
  character.crashSound = Audio::Get().Clip("Explosion");
}

}  // namespace gems
