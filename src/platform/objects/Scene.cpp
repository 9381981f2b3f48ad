/*
 * Calls the components' callbacks in a fixed order and keeps the lists of who is due for which.
 * What is built inside a BuildScope waits in _built until the outermost scope ends; Awaken then
 * creates and enables it, and Enable enters each component in the lists of the phases it has hooks
 * for. The three update phases first run pending OnStart calls, then walk their list. Callbacks
 * may enable, disable or destroy components meanwhile, so lists are swapped out, walked by index
 * or held as Refs.
 */
#include "platform/objects/Scene.h"

#include <algorithm>

#include "platform/tasks/Routine.h"

namespace gems {

Scene::Constructing::Constructing(Node& node) : previous(std::exchange(Scene::Get()._constructing, &node)) {}
Scene::Constructing::~Constructing() { Scene::Get()._constructing = previous; }

Scene::Scene() : _root(new Node("Root")), _rootMemory(_root), _routines(std::make_unique<RoutineRunner>()) {
  _root->_activeInHierarchy = true;
}

Scene::~Scene() { End(); }

void Scene::End() {
  // Set before the tree goes, so that callbacks run by the destruction already read quitting() as
  // true.
  _quitting = true;
  _root->Destroy();
}

template <typename... Args>
void Scene::Call(Component& component, const char* name, void (Component::*callback)(Args...), Args... args) {
  const KeepAll keep;
  Guarded(typeid(component), name, [&] { (component.*callback)(args...); });
}
template void Scene::Call(Component&, const char*, void (Component::*)());

// Two passes, so that the whole batch has had OnCreate before the first OnEnable. A callback can
// destroy or deactivate a component further down the list, hence the check right before each call.
void Scene::Awaken(const std::vector<Ref<Component>>& components) {
  const auto isWanted = [](const Ref<Component>& component) {
    return component && component->node().activeInHierarchy();
  };
  for (const auto& component : components) {
    if (!isWanted(component) || component->_created) continue;
    component->_created = true;
    Call(*component, "::OnCreate", &Component::OnCreate);
  }
  for (const auto& component : components) {
    if (isWanted(component) && component->_enabled) Enable(*component);
  }
}

void Scene::Enable(Component& component) {
  if (component._onAir) return;
  component._onAir = true;
  // No real size equals this, so the next NotifyRectChanges reports the first one, also after a
  // disable and enable.
  component._knownSize = {-1, -1};
  for (int phase = 0; phase < kPhases; ++phase) {
    if (!component._hooks.phases[phase]) continue;
    component._slots[phase] = static_cast<int>(_phases[phase].size());
    _phases[phase].push_back(&component);
  }
  if (component._hooks.start && !component._started) _starting.push_back(component);
  const Component::Hearing hearing(component, Component::While::Enabled);
  Call(component, "::OnEnable", &Component::OnEnable);
}

void Scene::Disable(Component& component) {
  if (!component._onAir) return;
  component._onAir = false;
  for (int phase = 0; phase < kPhases; ++phase) {
    const int slot = std::exchange(component._slots[phase], -1);
    // Emptied, not erased: erasing would shift the others away from their slots and upset a Run
    // that is walking this list.
    if (slot >= 0) _phases[phase][slot] = nullptr;
  }
  component.EndHearing(Component::While::Enabled);
  Call(component, "::OnDisable", &Component::OnDisable);
}

void Scene::EndBuild() {
  if (--_buildDepth > 0) return;
  // The list is taken out first, because a callback may open a BuildScope of its own and end up
  // here again.
  Awaken(std::exchange(_built, {}));
}

void Scene::RunStarts() {
  // Components enabled by an OnStart go into the fresh list and wait for the next phase.
  for (const auto& component : std::exchange(_starting, {})) {
    if (!component || component->_started) continue;
    if (!component->_onAir) continue;  // listed again when it is enabled again
    component->_started = true;
    Call(*component, "::OnStart", &Component::OnStart);
  }
}

void Scene::Run(int phase, void (Component::*callback)(), const char* name) {
  RunStarts();
  auto& list = _phases[phase];
  const size_t count = list.size();  // who is enabled meanwhile begins with the next frame
  for (size_t i = 0; i < count; ++i) {
    if (!list[i]) continue;
    Component& component = *list[i];
    Call(component, name, callback);
  }
  // Closes the gaps that Disable left and renumbers the slots: [A, none, C] becomes [A, C], and
  // C's slot goes from 2 to 1. With a stale slot, a later Disable would clear somebody else's
  // entry.
  size_t kept = 0;
  for (Component* component : list) {
    if (!component) continue;
    component->_slots[phase] = static_cast<int>(kept);
    list[kept++] = component;
  }
  list.resize(kept);
}

void Scene::FixedUpdate() { Run(kFixedUpdate, &Component::OnFixedUpdate, "::OnFixedUpdate"); }
void Scene::Update() { Run(kUpdate, &Component::OnUpdate, "::OnUpdate"); }
void Scene::LateUpdate() { Run(kLateUpdate, &Component::OnLateUpdate, "::OnLateUpdate"); }

void Scene::NotifyRectChanges() {
  auto& list = _phases[kRectChange];
  // Unlike in Run, the size is read anew each time, so a component enabled by one of these
  // callbacks is still told in the same pass.
  for (size_t i = 0; i < list.size(); ++i) {
    if (!list[i]) continue;
    Component& component = *list[i];
    const Vec2 size = component.node().Size();
    if (size == component._knownSize) continue;
    component._knownSize = size;
    Call(component, "::OnRectChanged", &Component::OnRectChanged);
  }
  size_t kept = 0;
  for (Component* component : list) {
    if (!component) continue;
    component->_slots[kRectChange] = static_cast<int>(kept);
    list[kept++] = component;
  }
  list.resize(kept);
}

// A snapshot of Refs, so one destroyed by an earlier listener reads as none and is skipped by the
// callers. One that was merely disabled meanwhile is still called.
std::vector<Ref<Component>> Scene::AppListeners() {
  std::vector<Ref<Component>> listeners;
  _root->VisitComponents(false, [&](Component* component) {
    if (component->_hooks.app && component->_onAir) listeners.emplace_back(component);
    return false;
  });
  return listeners;
}

void Scene::Focus(bool focused) {
  for (const auto& component : AppListeners()) {
    if (component) Call(*component, "::OnFocus", &Component::OnFocus, focused);
  }
}

void Scene::Pause(bool paused) {
  for (const auto& component : AppListeners()) {
    if (component) Call(*component, "::OnPause", &Component::OnPause, paused);
  }
}

void Scene::Quit() {
  _quitting = true;
  auto listeners = AppListeners();
  // Moves lastToQuit to the end and leaves the others in order: [A, S, B] with S last becomes [A,
  // B, S].
  std::stable_partition(listeners.begin(), listeners.end(),
                        [&](const auto& c) { return !(c == lastToQuit); });
  for (const auto& component : listeners) {
    if (component) Call(*component, "::OnQuit", &Component::OnQuit);
  }
}

}  // namespace gems
