/*
 * Decides when an object's memory and its Life go away: the memory once no Keep holds it and no
 * KeepAll is open, the Life with whichever ends last, that memory or the final handle.
 */
#include "platform/objects/Object.h"

#include "platform/tasks/Cancellation.h"

namespace gems {

namespace detail {

void Life::DropHandle() {
  if (--handles == 0 && !memory) delete this;
}

void Life::DropKeep() {
  if (--keeps == 0 && !object && memory) Object::Release(memory);
}

}  // namespace detail

Object::Object() : _life(new detail::Life{.object = this, .memory = this}) {}

Object::~Object() {
  if (!destroyed()) {
    EndLife();
    CancelDestroyToken();
  }
  delete _destroySource;
  _life->memory = nullptr;
  if (_life->handles == 0) delete _life;
}

void Object::CancelDestroyToken() {
  if (_destroySource) _destroySource->Cancel();
}

void Object::Release(Object* object) {
  // The last Keep to go calls Release again through DropKeep, so nothing needs to be queued here.
  if (object->_life->keeps > 0) return;
  if (KeepAll::_calls == 0) return delete object;
  if (!std::exchange(object->_life->waits, true)) KeepAll::_waiting.push_back(object);
}

void KeepAll::ReleaseWaiting() {
  // Swapped out first, since a destructor run from this loop can add to _waiting.
  for (Object* object : std::exchange(_waiting, {})) {
    object->_life->waits = false;
    Object::Release(object);
  }
}

CancellationToken Object::DestroyToken() {
  if (!_destroySource) {
    _destroySource = new CancellationSource();
    if (destroyed()) _destroySource->Cancel();
  }
  return _destroySource->token();
}

}  // namespace gems
