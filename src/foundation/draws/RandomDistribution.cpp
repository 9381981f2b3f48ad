/*
 * Draws a whole sequence of weighted outcomes ahead and hands it out one by one, making the next
 * when it is used up.
 */
#include "foundation/draws/RandomDistribution.h"

#include <algorithm>
#include <stdexcept>

#include "platform/base/Random.h"

namespace gems {
namespace {

// Each draw is independent, so any length is as good. A record could ask for so many that they fill the memory.
constexpr int kUsualSamples = 1000, kMostSamples = 100'000;

}  // namespace

RandomDistribution::RandomDistribution(std::vector<int> data, std::vector<float> probabilities,
                                       int numberOfSamples)
    : _data(std::move(data)),
      _probabilities(std::move(probabilities)),
      _numberOfSamples(numberOfSamples < 1 ? kUsualSamples : std::min(numberOfSamples, kMostSamples)) {}

int RandomDistribution::GetValue() {
  ++_index;
  if (_samples.empty() || _index >= std::ssize(_samples)) {
    _samples = GenerateSamples();
    _index = 0;
    OnGenerated();
  }
  return _samples[_index];
}

std::vector<int> RandomDistribution::GenerateSamples() {
  if (_data.size() != _probabilities.size()) {
    throw std::logic_error("data.Length and probabilities.Length must be equal");
  }
  std::vector<double> sums;
  double sum = 0;
  for (float weight : _probabilities) sums.push_back(sum += static_cast<double>(weight));

  std::vector<int> samples(static_cast<size_t>(_numberOfSamples));
  for (int& sample : samples) {
    // Picks the first running sum greater than the draw, so an outcome of weight 0 never comes.
    // Weights 0.2 and 0.3 give the sums 0.2 and 0.5: a drawn 0.4 takes the second outcome, and 0.6
    // lies beyond the end and gives 0.
    const auto drawn = std::ranges::upper_bound(sums, Random::Default().Fraction());
    sample = drawn == sums.end() ? 0 : _data[drawn - sums.begin()];
  }
  return samples;
}

}  // namespace gems
