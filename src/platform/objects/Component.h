#pragma once

#include <array>
#include <type_traits>

#include "platform/base/Math.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Routine.h"

namespace gems {

class Node;
class Scene;

// What a node does or shows. Override only the callbacks you need, and leave them public: the node looks at
// the type to learn which ones to call, so the others cost nothing.
class Component : public Object {
 public:
  // Once, before everything else. For an object that is built active: when its outermost builder has
  // returned, so that the fields are set; for others at their first activation.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Before the first update.
  virtual void OnStart() {}
  // Every 0.02 s of game time.
  virtual void OnFixedUpdate() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  // The size of the node's rectangle has changed.
  virtual void OnRectChanged() {}
  virtual void OnFocus(bool /*focused*/) {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnQuit() {}

  Node& node() const;

  // Its own switch; it is on air only while its node is active in the hierarchy too.
  bool enabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  bool onAir() const { return _onAir; }

  // Of the same node, see Node.
  template <typename T>
  T* Get() const;
  template <typename T>
  T* GetInChildren(bool withInactive = false) const;
  template <typename T>
  T* GetInParents() const;

  // Runs the first step inside the call, then one each frame; ends with the node's activity.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutines();

 protected:
  Component();

  // Hear(slider->onChanged, &Volume::OnSliderMoved). What begins in OnEnable is over when OnDisable runs, and
  // what a screen begins in OnAfterShow when OnBeforeHide does; all else ends with the component.
  template <typename... Args, typename Self, typename... Told>
  void Hear(Delegate<Args...>& event, void (Self::*method)(Told...)) {
    EndsByItself(event.Add(static_cast<Self&>(*this), method));
  }

  enum class While : uint8_t { Alive, Enabled, Shown };
  // While it exists, what the component begins to hear lasts so long.
  class Hearing {
   public:
    Hearing(Component& component, While span) : _component(component) { component._span = span; }
    Hearing(const Hearing&) = delete;
    ~Hearing() { _component._span = While::Alive; }

   private:
    const KeepAll _keep;
    Component& _component;
  };
  void EndsByItself(Listening listening) {
    if (_span != While::Alive) _listenings.emplace_back(_span, std::move(listening));
  }
  void EndHearing(While span);

 private:
  friend class Node;
  friend class Scene;

  // Which callbacks a type overrides; the first four are the scene's phases.
  struct Hooks {
    std::array<bool, 4> phases;
    bool start, app;
  };
  template <typename T>
  static constexpr Hooks HooksOf() {
    return {
        .phases = {!std::is_same_v<decltype(&T::OnFixedUpdate), decltype(&Component::OnFixedUpdate)>,
                   !std::is_same_v<decltype(&T::OnUpdate), decltype(&Component::OnUpdate)>,
                   !std::is_same_v<decltype(&T::OnLateUpdate), decltype(&Component::OnLateUpdate)>,
                   !std::is_same_v<decltype(&T::OnRectChanged), decltype(&Component::OnRectChanged)>},
        .start = !std::is_same_v<decltype(&T::OnStart), decltype(&Component::OnStart)>,
        .app = !std::is_same_v<decltype(&T::OnFocus), decltype(&Component::OnFocus)> ||
               !std::is_same_v<decltype(&T::OnPause), decltype(&Component::OnPause)> ||
               !std::is_same_v<decltype(&T::OnQuit), decltype(&Component::OnQuit)>,
    };
  }

  Node* _node;
  Hooks _hooks{};
  std::array<int, 4> _slots{-1, -1, -1, -1};  // in the scene's phases
  Vec2 _knownSize{-1, -1};
  bool _enabled = true;
  bool _created = false;
  bool _onAir = false;  // OnEnable was called and OnDisable was not
  bool _started = false;
  While _span = While::Alive;
  std::vector<std::pair<While, Listening>> _listenings;
};

}  // namespace gems

#include "platform/objects/Node.h"

namespace gems {

template <typename T>
T* Component::Get() const {
  return node().template Get<T>();
}
template <typename T>
T* Component::GetInChildren(bool withInactive) const {
  return node().template GetInChildren<T>(withInactive);
}
template <typename T>
T* Component::GetInParents() const {
  return node().template GetInParents<T>();
}

}  // namespace gems
