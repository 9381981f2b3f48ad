#pragma once

#include <array>
#include <memory>
#include <vector>

#include "platform/base/Current.h"
#include "platform/objects/Object.h"

namespace gems {

class Component;
class Node;
class RoutineRunner;

// The tree of nodes, and the one place that calls the components' callbacks.
class Scene : public Current<Scene> {
 public:
  Scene();
  ~Scene();

  // As big as the screen, in canvas units.
  Node& root() { return *_root; }

  // The first in hierarchy order; found as soon as it is added, before its creation callback.
  template <typename T>
  T* Find(bool withInactive = true);

  // The phases of a frame.
  void FixedUpdate();
  void Update();
  void LateUpdate();
  // Tells components whose rectangle has another size than when they last heard of it.
  void NotifyRectChanges();

  // Reach what is active in the hierarchy.
  void Focus(bool focused);
  void Pause(bool paused);
  void Quit();
  // Destroys everything.
  void End();
  // From the moment the app was told to quit, or ended without that.
  bool quitting() const { return _quitting; }
  // Hears of the quit after all others, so that it can save what they leave.
  Ref<Component> lastToQuit;

  RoutineRunner& routines() { return *_routines; }

 private:
  friend class BuildScope;
  friend class Component;
  friend class Node;

  // Lets a component know its node from its constructor on.
  struct Constructing {
    explicit Constructing(Node& node);
    ~Constructing();
    Node* previous;
  };

  // Keeps the component's memory meanwhile and logs what it throws.
  template <typename... Args>
  static void Call(Component& component, const char* name, void (Component::*callback)(Args...),
                   Args... args);

  void Awaken(const std::vector<Ref<Component>>& components);
  void Enable(Component& component);
  void Disable(Component& component);
  void EndBuild();
  std::vector<Ref<Component>> AppListeners();
  void RunStarts();
  void Run(int phase, void (Component::*callback)(), const char* name);

  Node* _root;
  Keep _rootMemory;  // the app may destroy the root before the scene ends
  Node* _constructing = nullptr;
  int _buildDepth = 0;
  bool _quitting = false;
  std::vector<Ref<Component>> _built;
  std::vector<Ref<Component>> _starting;
  // Who takes part in a phase; a component knows its slot and leaves an empty one behind.
  enum Phase { kFixedUpdate, kUpdate, kLateUpdate, kRectChange, kPhases };
  std::array<std::vector<Component*>, kPhases> _phases;
  std::unique_ptr<RoutineRunner> _routines;
};

// While one exists, new objects get no callbacks; the end of the outermost creates and enables them all.
class BuildScope {
 public:
  BuildScope() { ++Scene::Get()._buildDepth; }
  BuildScope(const BuildScope&) = delete;
  ~BuildScope() { Scene::Get().EndBuild(); }
};

}  // namespace gems

#include "platform/objects/Node.h"

namespace gems {

template <typename T>
T* Scene::Find(bool withInactive) {
  return _root->GetInChildren<T>(withInactive);
}

}  // namespace gems
