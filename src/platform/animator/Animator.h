#pragma once

#include <initializer_list>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animator/Clip.h"
#include "platform/objects/Component.h"

namespace gems {

// From one state of an animator to another. What is left empty is no condition; without any, the state lasts
// one frame.
struct Transition {
  std::string to;
  std::string trigger;  // was fired; taken by this transition
  std::string when;     // this bool is set
  std::string unless;   // this bool is not set
  bool atEnd = false;   // not before the clip has come to its end
};

// Plays one clip at a time and knows which one comes next.
//
//   auto& animator = hen.Add<Animator>();
//   animator.AddState("Idle", breathe, {{.to = "Hit", .trigger = "Hit"}});
//   animator.AddState("Hit", hammer, {{.to = "Success", .when = "IsSuccess", .atEnd = true},
//                                     {.to = "Fail", .atEnd = true}});
//   animator.AddFromAny({.to = "Idle", .trigger = "Idle"});
//
// It begins anew, in its first state, each time it is switched on: what comes out of a pool shows nothing of
// its last use. The bools stay.
class Animator : public Component {
 public:
  float speed = 1;  // 0 holds the pose

  // --- In the template. The first state is the one it begins in.
  Animator& AddState(std::string name, Clip clip, std::vector<Transition> transitions = {});
  Animator& AddFromAny(Transition transition);
  // Every state plays this clip from now on.
  void ReplaceClips(const Clip& clip);

  // For OnCreate of whoever fires these names: a template that lacks one fails when it is built, and not in
  // the middle of a round.
  void Require(std::initializer_list<std::string_view> names) const;

  // --- Playing. An unknown name is an error.

  // Waits until a transition takes it, so of two fired together one plays after the other. Ignored while the
  // animator is switched off.
  void Trigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  // Shows the state at once, from that share of its clip on.
  void Play(std::string_view state, float from = 0);
  // To the beginning, at once; forgets all triggers.
  void Reset();

  // What plays. After a trigger it is known one frame later.
  std::string_view state() const;
  Seconds length() const;
  bool hasEnded() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  struct State {
    std::string name;
    Clip clip;
    std::vector<Transition> transitions;
  };

  const State& current() const { return _states[_state]; }
  int StateIndex(std::string_view name) const;
  void Learn(const Transition& transition);
  void Enter(int state, float time);
  void Leave();
  void ShowPose();
  bool PlayTo(float time);
  bool TakeTransition();

  std::vector<State> _states;
  std::vector<Transition> _fromAny;
  std::set<std::string, std::less<>> _triggers;
  std::map<std::string, bool, std::less<>> _bools;
  std::vector<std::string> _fired;  // the oldest first
  int _state = -1;                  // none while it is switched off
  float _time = 0;
  size_t _nextCall = 0;
  int _changes = 0;
};

}  // namespace gems
