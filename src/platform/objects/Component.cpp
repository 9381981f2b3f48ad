/*
 * Checks each request to switch, end listening or start a routine against the state of the
 * component and its node, and leaves the rest to the scene.
 */
#include "platform/objects/Component.h"

#include "platform/base/Log.h"

namespace gems {

Component::Component() : _node(Scene::Get()._constructing) {
  if (!_node) throw std::logic_error("A component is made by Node::Add");
}

Node& Component::node() const {
  if (!_node) throw UnsetReference("The node of a destroyed " + TypeName(typeid(*this)) + " was asked for");
  return *_node;
}

void Component::SetEnabled(bool enabled) {
  if (destroyed() || _enabled == enabled) return;
  _enabled = enabled;
  // Until it is created, or while its node is inactive, only the flag changes and no callback
  // runs.
  if (!_created || !node().activeInHierarchy()) return;
  enabled ? Scene::Get().Enable(*this) : Scene::Get().Disable(*this);
}

// Ending marks the listener through a weak pointer, so the event itself may be gone already.
void Component::EndHearing(While span) {
  std::erase_if(_listenings, [span](auto& listening) {
    if (listening.first != span) return false;
    listening.second.End();
    return true;
  });
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (destroyed() || !node().activeInHierarchy()) {
    LogWarning("{}: a routine was started on an inactive node and does not run", TypeName(typeid(*this)));
    return {};
  }
  return Scene::Get().routines().Start(node(), *this, std::move(routine));
}

void Component::StopRoutines() { Scene::Get().routines().StopAllOf(static_cast<const Object&>(*this)); }

}  // namespace gems
