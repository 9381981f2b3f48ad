/*
 * Hands out random outcomes from sequences that survive a restart through PrefsUtils. The
 * constructor resumes a stored record if it still fits; after that, draws walk through the
 * sequence and save the position at intervals, and the base class calls OnGenerated for each new
 * sequence. The other classes keep such distributions by key or by percentage.
 */
#include "foundation/draws/CachedRandomDistribution.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "foundation/saving/PrefsUtils.h"
#include "platform/base/Guard.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

// The stored record. The position has to stay the first field, because OnGenerated cuts the text
// at the first comma.
struct DistributionSampleData {
  int index = 0;
  std::vector<float> probabilities;
  std::vector<int> samples;

  void Visit(auto& f) {
    f("i", index);
    f("p", probabilities);
    f("s", samples);
  }
};

}  // namespace

CachedRandomDistribution::CachedRandomDistribution(std::vector<int> data, std::vector<float> probabilities,
                                                   int numberOfSamples, std::string samplePrefKey,
                                                   int saveThreshold)
    : RandomDistribution(std::move(data), std::move(probabilities), numberOfSamples),
      _samplePrefKey(std::move(samplePrefKey)),
      _saveThreshold(saveThreshold) {
  // GetValue divides by the threshold, so 0 must not get through.
  if (saveThreshold < 1) throw std::invalid_argument("saveThreshold must be greater than 0 (saveThreshold)");
  if (!_samplePrefKey.empty() && PrefsUtils::HasKey(_samplePrefKey)) Load();
}

int CachedRandomDistribution::GetValue() {
  const int value = RandomDistribution::GetValue();
  // The position within the sequence decides: a threshold of 3 saves at 1, 4 and 7, and a
  // threshold of 1 at every position, also at 0, as -1 % 1 is 0.
  if ((_index - 1) % _saveThreshold == 0) Save();
  return value;
}

void CachedRandomDistribution::Load() {
  DistributionSampleData saved;
  const bool isReadable = Guarded("Reading " + _samplePrefKey, [&] {
    saved = FromJson<DistributionSampleData>(PrefsUtils::GetValue(_samplePrefKey, std::string()));
  });
  if (!isReadable) return;  // the next save replaces it
  // 0 passes even if it is not in the data, since GenerateSamples gives it out for the share
  // missing to 1.
  const auto isOutcome = [&](int sample) {
    return sample == 0 || std::ranges::find(_data, sample) != _data.end();
  };
  // An update may have changed the weights; and what is stored is not to be trusted with array positions.
  const bool isUsable = saved.probabilities == _probabilities &&
                        std::ssize(saved.samples) >= _numberOfSamples && saved.index >= 0 &&
                        saved.index < std::ssize(saved.samples) &&
                        std::ranges::all_of(saved.samples, isOutcome);
  if (!isUsable) return Refresh();
  _samples = std::move(saved.samples);
  // A longer saved sequence is cut to the length now wanted. With 1000 saved, 100 wanted and
  // position 500, the next draw finds itself past the end and makes a new sequence.
  _samples.resize(static_cast<size_t>(_numberOfSamples));
  _index = saved.index;
  OnGenerated();
}

void CachedRandomDistribution::OnGenerated() {
  const DistributionSampleData record{.probabilities = _probabilities, .samples = _samples};
  const std::string text = ToJson(record);
  _savedRest = text.substr(text.find(','));  // behind {"i":0
}

// Relies on OnGenerated having run before. Position 7 is written as {"i":7 and then the kept rest,
// which begins with the comma.
void CachedRandomDistribution::Save() const {
  if (!_samplePrefKey.empty())
    PrefsUtils::SetValue(_samplePrefKey, "{\"i\":" + std::to_string(_index) + _savedRest);
}

// The empty samples are what makes the next draw begin a new sequence; a position of 0 alone would
// go on with the old one.
void CachedRandomDistribution::Refresh() {
  _samples.clear();
  _index = 0;
  if (!_samplePrefKey.empty()) PrefsUtils::DeleteKey(_samplePrefKey);
}

void MultipleCachedRandomDistribution::AddDistribution(const std::vector<float>& probabilities,
                                                       int numberOfSamples, const std::string& samplePrefKey,
                                                       int saveThreshold) {
  // Only the weights are compared, so another length or threshold for the same key has no effect
  // while they stay equal.
  const auto present = _distributions.find(samplePrefKey);
  if (present != _distributions.end() && present->second->probabilities() == probabilities) return;
  _distributions.insert_or_assign(
      samplePrefKey, DistributorCreation::CreateCachedRandomDistribution(probabilities, numberOfSamples,
                                                                         samplePrefKey, saveThreshold));
}

int MultipleCachedRandomDistribution::GetValue(const std::string& key) {
  const auto found = _distributions.find(key);
  if (found == _distributions.end()) {
    throw std::out_of_range("No CachedRandomDistribution found for key: " + key);
  }
  return found->second->GetValue();
}

// Keys that were not named lose only their object and, once added again, resume from any stored
// record. Until then GetValue throws for them too.
void MultipleCachedRandomDistribution::Refresh(const std::string& key) {
  for (auto& [name, distribution] : _distributions) {
    if (key.empty() || key == name) distribution->Refresh();
  }
  _distributions.clear();
}

int CachedPercentDistribution::GetValue(int percent) {
  if (percent <= 0) return 0;
  if (percent >= 100) return 1;
  auto& distribution = _distributions[percent];
  if (!distribution) {
    // 30 gives the weights 0.7 and 0.3, whose positions 0 and 1 are the answers no and yes.
    const float chance = static_cast<float>(percent) / 100;
    distribution = DistributorCreation::CreateCachedRandomDistribution(
        {1 - chance, chance}, 100, _prefix + "_" + std::to_string(percent), 1);
  }
  return distribution->GetValue();
}

int CachedPercentDistribution::GetValue(float probability) {
  if (!std::isfinite(probability)) return 0;
  // 0.999 draws with 99 and can still give no, while 0.005 becomes 0 and never gives yes.
  return GetValue(ToInteger<int>(std::floor(probability * 100)));
}

namespace {

void CheckShares(const std::vector<float>& probabilities) {
  const double sum = std::accumulate(probabilities.begin(), probabilities.end(), 0.0);
  // The margin keeps float rounding from being reported. The distribution is made all the same.
  if (sum > 1.001) LogError("Weights add up to {:.3f}: what lies beyond 1 never comes.", sum);
}

}  // namespace

std::vector<int> DistributorCreation::GenerateIds(size_t length) {
  std::vector<int> ids(length);
  std::iota(ids.begin(), ids.end(), 0);
  return ids;
}

std::unique_ptr<RandomDistribution> DistributorCreation::CreateRandomDistribution(
    const std::vector<float>& probabilities, int numberOfSamples) {
  CheckShares(probabilities);
  return std::make_unique<RandomDistribution>(GenerateIds(probabilities.size()), probabilities,
                                              numberOfSamples);
}

std::unique_ptr<CachedRandomDistribution> DistributorCreation::CreateCachedRandomDistribution(
    const std::vector<float>& probabilities, int numberOfSamples, std::string samplePrefKey,
    int saveThreshold) {
  CheckShares(probabilities);
  return std::make_unique<CachedRandomDistribution>(GenerateIds(probabilities.size()), probabilities,
                                                    numberOfSamples, std::move(samplePrefKey), saveThreshold);
}

}  // namespace gems
