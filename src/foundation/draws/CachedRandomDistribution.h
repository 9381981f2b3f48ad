#pragma once

#include <map>
#include <memory>
#include <string>

#include "foundation/draws/RandomDistribution.h"

namespace gems {

// Goes on where it was after a restart: the sequence, the position in it and the weights that made it are
// kept in the store. Other weights begin a new one.
//
// Every save happens inside the draw, so what was seen is never drawn again, however the app ends. Only the
// position changes from draw to draw; the text of the rest is made once for each sequence.
class CachedRandomDistribution : public RandomDistribution {
 public:
  // Saves after every `saveThreshold`th draw. Without a key it neither loads nor saves.
  CachedRandomDistribution(std::vector<int> data, std::vector<float> probabilities, int numberOfSamples,
                           std::string samplePrefKey, int saveThreshold);

  int GetValue() override;
  // Forgets the sequence, also the saved one.
  void Refresh();

 private:
  void Load();
  void Save() const;
  void OnGenerated() override;

  std::string _samplePrefKey;
  int _saveThreshold;
  std::string _savedRest;  // of the record, after the position
};

// One distribution for each key.
class MultipleCachedRandomDistribution {
 public:
  // Equal weights keep the present one and its place in the sequence.
  void AddDistribution(const std::vector<float>& probabilities, int numberOfSamples,
                       const std::string& samplePrefKey, int saveThreshold);
  int GetValue(const std::string& key);
  // Forgets the saved sequence of that key, or of all without one, and empties the list in both cases.
  void Refresh(const std::string& key = {});

 private:
  std::map<std::string, std::unique_ptr<CachedRandomDistribution>> _distributions;
};

// Draws yes or no for whole percentages, each from a saved sequence of its own. 1 is yes.
class CachedPercentDistribution {
 public:
  explicit CachedPercentDistribution(std::string samplePrefKeyPrefix)
      : _prefix(std::move(samplePrefKeyPrefix)) {}

  int GetValue(int percent);
  // Down to whole percents: 0.555 draws with 55.
  int GetValue(float probability);

 private:
  std::string _prefix;
  std::map<int, std::unique_ptr<CachedRandomDistribution>> _distributions;
};

// Distributions whose outcomes are the positions of their weights, which are shares of 1.
namespace DistributorCreation {

std::vector<int> GenerateIds(size_t length);
std::unique_ptr<RandomDistribution> CreateRandomDistribution(const std::vector<float>& probabilities,
                                                             int numberOfSamples);
std::unique_ptr<CachedRandomDistribution> CreateCachedRandomDistribution(
    const std::vector<float>& probabilities, int numberOfSamples, std::string samplePrefKey,
    int saveThreshold);

}  // namespace DistributorCreation
}  // namespace gems
