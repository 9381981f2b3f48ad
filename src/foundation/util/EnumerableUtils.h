#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <functional>
#include <iterator>
#include <ranges>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Random.h"
#include "platform/base/Time.h"
#include "platform/data/Format.h"

namespace gems {
class Routine;
}

namespace gems::EnumerableUtils {

template <std::ranges::random_access_range List>
requires std::permutable<std::ranges::iterator_t<List>>
void Shuffle(List& list) { std::ranges::shuffle(list, Random::Default()); }

// The elements in random order, the source as it was.
template <std::ranges::input_range Source>
[[nodiscard]] auto Shuffled(Source&& source) {
  std::vector<std::ranges::range_value_t<Source>> elements;
  std::ranges::copy(source, std::back_inserter(elements));
  Shuffle(elements);
  return elements;
}

// Every element is equally likely, and one that occurs twice is twice as likely.
template <std::ranges::forward_range Source>
[[nodiscard]] auto PickRandom(Source&& source) -> std::ranges::range_value_t<Source> {
  const auto count = std::ranges::distance(source);
  if (count == 0) throw std::out_of_range("There is nothing to pick from.");
  return *std::ranges::next(std::ranges::begin(source), Random::Default().Whole({}, count));
}

// `count` different elements in random order, or all when there are fewer.
template <std::ranges::input_range Source>
[[nodiscard]] auto PickRandom(Source&& source, int count) {
  auto elements = Shuffled(source);
  elements.erase(elements.begin() + std::clamp<std::ptrdiff_t>(count, 0, std::ssize(elements)),
                 elements.end());
  return elements;
}

// Takes the first element off the list.
template <std::ranges::forward_range List>
auto Pop(List& list) {
  auto first = std::move(list.at(0));
  list.erase(list.begin());
  return first;
}

template <std::ranges::random_access_range List>
void Swap(List& list, std::size_t index1, std::size_t index2) {
  std::swap(list.at(index1), list.at(index2));
}

// Compares as sets: what `wanted` holds twice needs to be in `list` only once.
template <std::ranges::forward_range List, std::ranges::input_range Wanted>
[[nodiscard]] bool ContainsAll(const List& list, const Wanted& wanted) {
  return std::ranges::all_of(
      wanted, [&](const auto& w) { return std::ranges::find(list, w) != std::ranges::end(list); });
}

template <std::ranges::input_range List>
[[nodiscard]] bool ListsAreEqual(const List& list1, const List& list2) {
  return std::ranges::equal(list1, list2);
}

template <std::ranges::input_range Source, typename Action>
void ForEach(Source&& source, Action action) {
  std::ranges::for_each(source, std::move(action));
}

// "1,2,3". Empty elements at the end leave no splitters behind.
template <std::ranges::input_range Source>
[[nodiscard]] std::string ToString(const Source& collection, char splitter = ',') {
  std::string text;
  for (const auto& element : collection) text += FormatArgument(element).Plain() + splitter;
  text.erase(text.find_last_not_of(splitter) + 1);
  return text;
}

template <std::ranges::random_access_range List>
[[nodiscard]] auto ElementAtOrNew(const List& list, int index) -> std::ranges::range_value_t<List> {
  if (index < 0 || index >= std::ranges::ssize(list)) return {};
  return list[index];
}

// Lists of `size` elements; the last one holds what is left.
template <std::ranges::input_range Source>
[[nodiscard]] auto Chunk(const Source& source, int size) {
  if (size < 1) throw std::invalid_argument("Size must be greater than zero.");
  std::vector<std::vector<std::ranges::range_value_t<Source>>> chunks;
  for (const auto& element : source) {
    if (chunks.empty() || std::ssize(chunks.back()) == size) chunks.emplace_back();
    chunks.back().push_back(element);
  }
  return chunks;
}

// Counts a shown amount up or down: tells each frame what to show and how much is still to come, at last the
// exact end and 0.
Routine CountTo(int64_t current, int64_t changeAmount, std::function<void(int64_t, int64_t)> onValueUpdate,
                Seconds targetTime);

}  // namespace gems::EnumerableUtils
