#pragma once

#include <cassert>
#include <stdexcept>
#include <string>
#include <typeinfo>

namespace gems {

// Base of the few objects that exist once per running app (clock, scene, tweens...). `Clock::Get()` is the
// one of the app that runs now; a test that starts a second app after the first gets that one's.
template <typename T>
class Current {
 public:
  Current(const Current&) = delete;
  Current& operator=(const Current&) = delete;

  static T& Get() {
    if (!_current) throw std::logic_error(std::string("No app is running: ") + typeid(T).name());
    return *_current;
  }
  static bool Exists() { return _current != nullptr; }

 protected:
  Current() : _previous(_current) { _current = static_cast<T*>(this); }
  ~Current() { _current = _previous; }

 private:
  static inline T* _current = nullptr;
  T* _previous;
};

}  // namespace gems
