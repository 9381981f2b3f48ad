#pragma once

#include <deque>
#include <stdexcept>
#include <utility>

namespace gems {

// First in, first out; when it is full, the oldest item makes room for a new one.
template <typename T>
class FixedSizedQueue : private std::deque<T> {
  using Items = std::deque<T>;

 public:
  explicit FixedSizedQueue(int limit) : Limit(limit) {}

  // A smaller limit takes effect with the next item.
  int Limit;

  void Enqueue(T item) {
    if (Limit < 1) throw std::logic_error("The queue has no room for an item.");
    while (std::ssize(*this) >= Limit) Items::pop_front();
    Items::push_back(std::move(item));
  }
  T Dequeue() {
    if (empty()) throw std::logic_error("The queue is empty.");
    T oldest = std::move(Items::front());
    Items::pop_front();
    return oldest;
  }

  using Items::begin, Items::end, Items::size, Items::empty, Items::clear;
};

}  // namespace gems
