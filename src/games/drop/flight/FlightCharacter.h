#pragma once

#include "foundation/states/StateBy.h"
#include "frame/characters/BaseCharacter.h"
#include "platform/canvas/Image.h"
#include "platform/sound/Audio.h"

namespace gems {

// Who flies, with everything that happens to him. His node is moved by the machine; all motion of his own is
// that of his figure.
class FlightCharacter : public BaseCharacter {
 public:
  enum class State { Idle, Fly, Win, Crash };

  Ref<Node> figure;
  Ref<CanvasGroup> visibility;  // of the figure
  StateBy<State> faces;
  Ref<Node> flame;                 // may be missing; its length is its width
  Ref<CanvasGroup> engineGlow;     // seen as long as it burns
  State firstState = State::Idle;  // what is seen of it; pictures of him stay like that
  bool burnsAtRest = false;
  float lean = 13.5f;  // on the way to the upper right, in degrees
  Ref<Image> puff;
  std::vector<Ref<Graphic>> tinted;  // in the colour of the multiplier
  const AudioClip *flySound = nullptr, *crashSound = nullptr;

  State state() const { return faces.state(); }
  void SetState(State state);
  void SetColor(Color color);

  void OnCreate() override;

 protected:
  // Without any event.
  virtual void Show(State state) { faces.Set(state); }
  virtual void Crash();

 private:
  void Rest();
  void TakeOff();
  void BurnOut();
  void Cheer();
};

// What they all have. Who flies still has to be added to `figure`.
void AddParts(FlightCharacter& character);
FlightCharacter& AddCharacter(Node& parent, std::string name);

}  // namespace gems
