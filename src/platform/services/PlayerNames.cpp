/*
 * Draws a temper, an animal and a number from a generator started with the seed, so a name needn't
 * be stored to be had again.
 */
#include "platform/services/PlayerNames.h"

#include <fmt/format.h>

#include <iterator>
#include <string_view>

#include "platform/base/Random.h"

namespace gems {
namespace {

// Adding, removing or moving a word in either list changes the names that seeds already give.
constexpr std::string_view kTempers[] = {"Quiet", "Lucky",  "Brave", "Sunny",  "Sleepy", "Merry",
                                         "Swift", "Gentle", "Misty", "Clever", "Little", "Golden",
                                         "Windy", "Cosy",   "Bold",  "Silver", "Happy",  "Proud"};
constexpr std::string_view kAnimals[] = {"Otter",  "Heron",  "Fox",    "Badger",   "Robin",   "Lynx",
                                         "Beetle", "Marten", "Salmon", "Hedgehog", "Swallow", "Moose",
                                         "Newt",   "Owl",    "Weasel", "Firefly",  "Seal",    "Wren"};

}  // namespace

std::string PlayerNameFor(uint64_t seed) {
  Random random(seed);
  // The order of the draws is part of the result. Named values fix it, while the order in which a
  // call's arguments are evaluated is open.
  const auto temper = kTempers[random.Whole<size_t>(0, std::size(kTempers))];
  const auto animal = kAnimals[random.Whole<size_t>(0, std::size(kAnimals))];
  // 18 tempers and 18 animals make 324 pairs; a drawn 37 is written as 0037.
  return fmt::format("{}{}#{:04}", temper, animal, random.Whole(0, 10000));
}

}  // namespace gems
