/*
 * Plays the clip of one state at a time and moves between states by triggers, bools and the end of
 * a clip. Each late update first looks for a transition, then spends the frame's time on the clip,
 * running its calls on the way, and carries what is left over into the next state or round. Enter
 * and Leave frame each state, so tracks are always left before others are entered. Calls and
 * tracks may change the state or switch the animator off in the middle of this; the counter
 * _changes lets the running methods notice and stop.
 */
#include "platform/animator/Animator.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "platform/app/Clock.h"

namespace gems {
namespace {

// Of states that last no time at all, more than this in one frame go round in a circle.
constexpr int kMostStatesPerFrame = 16;
// Sums of frames may fall short of a time by this much.
constexpr float kClipHair = 1e-5f;

// Finds the first entry of that name, so the later of two states with the same name can't be
// reached by it.
template <typename List>
auto Find(List& list, std::string_view name) {
  return std::find_if(list.begin(), list.end(), [name](const auto& entry) { return entry.name == name; });
}

[[noreturn]] void FailOn(const Node& node, std::string_view what, std::string_view name) {
  throw std::invalid_argument(fmt::format("The animator of '{}' has no {} \"{}\"", node.name, what, name));
}

}  // namespace

// --- In the template

Animator& Animator::AddState(std::string name, Clip clip, std::vector<Transition> transitions) {
  // Must come before the transitions are moved into the state.
  for (const Transition& transition : transitions) Learn(transition);
  _states.push_back({std::move(name), std::move(clip), std::move(transitions)});
  return *this;
}

Animator& Animator::AddFromAny(Transition transition) {
  Learn(transition);
  _fromAny.push_back(std::move(transition));
  return *this;
}

// Names become known only through transitions, so a trigger that none of them uses counts as an
// error when fired. Bools begin as false, and one that is already known keeps its value.
void Animator::Learn(const Transition& transition) {
  if (!transition.trigger.empty()) _triggers.insert(transition.trigger);
  for (const std::string& name : {transition.when, transition.unless}) {
    if (!name.empty()) _bools.emplace(name, false);
  }
}

void Animator::ReplaceClips(const Clip& clip) {
  // Leave forgets the state, so it is kept here. The old tracks have to be left before their clip
  // is overwritten; the state then starts over with the new one.
  const int state = _state;
  Leave();
  for (State& other : _states) other.clip = clip;
  if (state >= 0) Enter(state, 0);
}

// Transitions may lead to states that are added later, so their targets can be checked only once
// the template is complete.
void Animator::OnCreate() {
  const auto check = [this](const Transition& transition) { StateIndex(transition.to); };
  std::for_each(_fromAny.begin(), _fromAny.end(), check);
  for (const State& state : _states) std::for_each(state.transitions.begin(), state.transitions.end(), check);
}

void Animator::Require(std::initializer_list<std::string_view> names) const {
  for (std::string_view name : names) {
    if (!_triggers.contains(name) && !_bools.contains(name) && Find(_states, name) == _states.end())
      FailOn(node(), "state, trigger or bool", name);
  }
}

int Animator::StateIndex(std::string_view name) const {
  const auto found = Find(_states, name);
  if (found == _states.end()) FailOn(node(), "state", name);
  return static_cast<int>(found - _states.begin());
}

// --- Playing

void Animator::Trigger(std::string_view name) {
  const auto known = _triggers.find(name);
  if (known == _triggers.end()) FailOn(node(), "trigger", name);
  if (!enabled() || !node().activeInHierarchy()) return;
  // A trigger fired twice before it is taken counts once and keeps its earlier place in the queue.
  if (std::find(_fired.begin(), _fired.end(), name) == _fired.end()) _fired.push_back(*known);
}

void Animator::ResetTrigger(std::string_view name) {
  if (!_triggers.contains(name)) FailOn(node(), "trigger", name);
  std::erase(_fired, name);
}

void Animator::SetBool(std::string_view name, bool value) {
  const auto known = _bools.find(name);
  if (known == _bools.end()) FailOn(node(), "bool", name);
  known->second = value;
}

void Animator::Play(std::string_view state, float from) {
  const int index = StateIndex(state);
  // A share of 0.5 in a clip of 2 s starts at 1 s. While the animator is off the name is still
  // checked, but nothing plays.
  if (onAir()) Enter(index, from * _states[index].clip._length);
}

void Animator::Reset() {
  _fired.clear();
  if (onAir() && !_states.empty()) Enter(0, 0);
}

std::string_view Animator::state() const { return _state < 0 ? std::string_view() : current().name; }
Seconds Animator::length() const { return _state < 0 ? 0s : current().clip.length(); }
bool Animator::hasEnded() const {
  return _state >= 0 && !current().clip._repeats && _time >= current().clip._length;
}

void Animator::OnEnable() {
  if (!_states.empty()) Enter(0, 0);
}

void Animator::OnDisable() {
  _fired.clear();
  Leave();
}

void Animator::Enter(int state, float time) {
  Leave();
  _state = state;
  _time = time;
  // Starting partway skips the calls up to and including that time: from 0.5, with calls at 0, 0.5
  // and 0.8, only the last is still to come. Starting at 0 keeps the calls at 0, which run with
  // the next update.
  _nextCall = 0;
  const Clip& clip = current().clip;
  while (time > 0 && _nextCall < clip._calls.size() && clip._calls[_nextCall].time <= time) ++_nextCall;
  for (const auto& track : clip._tracks) track->Enter();
  ShowPose();
}

void Animator::Leave() {
  // Counted even if nothing plays, and by Enter too, as it goes through here. PlayTo and ShowPose
  // compare this number to learn whether the state they work on is still the same.
  ++_changes;
  if (_state < 0) return;
  const auto& tracks = current().clip._tracks;
  std::for_each(tracks.rbegin(), tracks.rend(), [](const auto& track) { track->Leave(); });
  _state = -1;
}

void Animator::ShowPose() {
  const int changes = _changes;
  for (const auto& track : current().clip._tracks) {
    track->Show(_time);
    // The tracks of the loop may be gone by now and current() may have no state, so nothing of
    // them can be touched any more.
    if (_changes != changes) return;  // it has hidden the animator itself
  }
}

void Animator::OnLateUpdate() {
  if (_state < 0) return;
  float left = Clock::Get().DeltaTime().count() * speed;
  // Before time moves on, so a trigger fired since the last update isn't held up by the running
  // clip.
  TakeTransition();
  for (int i = 0; i < kMostStatesPerFrame && _state >= 0; ++i) {
    const Clip& clip = current().clip;
    const float before = _time;
    const float to = before + left;
    // With 0.5 s to spend on a clip of 0.3 s, this plays to 0.3 and the remaining 0.2 goes to the
    // next state. Ends within a hair are set to the exact length, which the later comparisons
    // count on. The clip may be used below only because true means that no call has replaced it.
    if (!PlayTo(to > clip._length - kClipHair ? clip._length : to)) return;
    left -= _time - before;
    if (_time < clip._length) return;
    if (TakeTransition()) continue;
    if (!clip._repeats || left <= 0 || clip._length <= 0) return;
    // Many short rounds may lie in one long frame; they don't count as changes of state.
    _time = 0;
    // The calls run again in each round, but the tracks stay entered.
    _nextCall = 0;
    --i;
  }
}

// False when a call has changed the state or switched the animator off.
bool Animator::PlayTo(float time) {
  const int changes = _changes;
  const auto& calls = current().clip._calls;
  while (_nextCall < calls.size() && calls[_nextCall].time <= time + kClipHair) {
    // Each call sees the pose of its own moment: going from 0.1 to 0.4 with a call at 0.2 shows
    // 0.2, calls, then shows 0.4.
    const auto next = calls[_nextCall++];  // a copy: the call may replace the clip
    _time = std::max(_time, next.time);
    ShowPose();
    next.call(" (clip)");
    if (_changes != changes) return false;
  }
  _time = time;
  ShowPose();
  return _changes == changes;
}

bool Animator::TakeTransition() {
  // True for a repeating clip as well when a round is over, since the update asks before it
  // rewinds. A clip without length has ended at once.
  const bool ended = _time >= current().clip._length;
  const auto isOpen = [&](const Transition& transition, std::string_view trigger) {
    return transition.trigger == trigger && (ended || !transition.atEnd) &&
           (transition.when.empty() || _bools.find(transition.when)->second) &&
           (transition.unless.empty() || !_bools.find(transition.unless)->second);
  };
  const auto take = [&](std::string_view trigger) {
    // The state's own transitions go before those from any state, and within a list the first open
    // one wins.
    for (const std::vector<Transition>* transitions : {&current().transitions, &std::as_const(_fromAny)}) {
      for (const Transition& transition : *transitions) {
        if (!isOpen(transition, trigger)) continue;
        Enter(StateIndex(transition.to), 0);
        return true;
      }
    }
    return false;
  };
  for (size_t i = 0; i < _fired.size(); ++i) {
    // A copy, because entering a state can switch the animator off, which clears the list. A
    // trigger that fits nothing now stays and waits, while younger ones get their chance.
    const std::string trigger = _fired[i];
    if (!take(trigger)) continue;
    std::erase(_fired, trigger);
    return true;
  }
  // Transitions without a trigger come last, so whatever was fired goes before them.
  return take({});
}

}  // namespace gems
