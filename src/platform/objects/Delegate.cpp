/*
 * Keeps listeners in shared lists that are replaced, not edited: a running call walks on over the
 * list it began with, while changes put a new one in place. The removed flag belongs to the
 * listener, which both lists share, so a removal still reaches a call in progress.
 */
#include "platform/objects/Delegate.h"

#include <algorithm>

namespace gems::detail {

// Becomes the innermost call; the destructor puts the outer one back.
ListenerList::Calling::Calling(const ListenerList& all)
    : all(all), list(all._listeners), outer(all._calling) {
  all._calling = this;
}

ListenerList::Calling::~Calling() { all._calling = outer; }

void ListenerList::Clear() {
  if (!_listeners) return;
  for (const auto& listener : *_listeners) listener->removed = true;
  _listeners = nullptr;
}

bool ListenerList::empty() const { return !_listeners || std::ranges::all_of(*_listeners, IsOver); }

bool ListenerList::Has(const Object* owner, const Key& key) const {
  return _listeners && std::ranges::any_of(*_listeners, [&](const auto& listener) {
           return !listener->removed && listener->owner == owner && listener->key == key;
         });
}

Listening ListenerList::Insert(std::shared_ptr<Listener> added, bool first) {
  auto changed = std::make_shared<List>();
  if (_listeners) {
    std::ranges::remove_copy_if(*_listeners, std::back_inserter(*changed), IsOver);
  }
  // A listener removed and added again during a call is revived in the running list instead of
  // entering as a new one. If A, of A, B and C, removes C and adds it again, C is still called
  // third. Plain functions have the empty key and are not matched.
  for (auto* calling = _calling; calling; calling = calling->outer) {
    if (!calling->list || added->key == Key{}) continue;
    for (const auto& listener : *calling->list) {
      if (!listener->removed || listener->key != added->key || !(listener->owner == added->owner)) continue;
      listener->removed = false;
      added = listener;
    }
  }
  const Listening listening(added);
  changed->insert(first ? changed->begin() : changed->end(), std::move(added));
  _listeners = std::move(changed);
  return listening;
}

bool ListenerList::RemoveLast(const Object* owner, const Key* key) {
  if (!_listeners) return false;
  for (size_t i = _listeners->size(); i-- > 0;) {
    Listener& listener = *(*_listeners)[i];
    if (listener.removed || !(listener.owner == owner) || (key && listener.key != *key)) continue;
    listener.removed = true;
    auto changed = std::make_shared<List>(*_listeners);
    changed->erase(changed->begin() + static_cast<std::ptrdiff_t>(i));
    _listeners = std::move(changed);
    return true;
  }
  return false;
}

}  // namespace gems::detail
