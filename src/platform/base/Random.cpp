#include "platform/base/Random.h"

#include <fmt/format.h>

#include <bit>
#include <random>

namespace gems {

Random& Random::Default() {
  static Random random;
  return random;
}

Random::Random() {
  std::random_device device;
  for (uint64_t& word : _state) word = uint64_t{device()} << 32 | device();
}

// The seed is spread by SplitMix64, so that neighbouring seeds give unrelated sequences.
void Random::Seed(uint64_t seed) {
  for (uint64_t& word : _state) {
    seed += 0x9E3779B97F4A7C15;
    word = (seed ^ seed >> 30) * 0xBF58476D1CE4E5B9;
    word = (word ^ word >> 27) * 0x94D049BB133111EB;
    word ^= word >> 31;
  }
}

uint64_t Random::operator()() {
  auto& [a, b, c, d] = _state;
  const uint64_t result = std::rotl(b * 5, 7) * 9;
  const uint64_t shifted = b << 17;
  c ^= a;
  d ^= b;
  b ^= c;
  a ^= d;
  c ^= shifted;
  d = std::rotl(d, 45);
  return result;
}

// Draws again what would make the lowest numbers a little more likely than the others.
uint64_t Random::Below(uint64_t count) {
  const uint64_t surplus = -count % count;
  uint64_t number = (*this)();
  while (number < surplus) number = (*this)();
  return number % count;
}

std::string Random::Guid() {
  const uint64_t version = ((*this)() & ~uint64_t{0xF000}) | 0x4000;
  const uint64_t variant = ((*this)() & ~(uint64_t{3} << 62)) | uint64_t{2} << 62;
  return fmt::format("{:016x}{:016x}", version, variant);
}

}  // namespace gems
