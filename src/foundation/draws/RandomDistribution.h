#pragma once

#include <vector>

namespace gems {

// Outcomes by weight. They are drawn ahead, a whole sequence at a time, and handed out one by one; so a draw
// is an array read, and a saved sequence can go on after a restart.
class RandomDistribution {
 public:
  // Weights are shares of 1. What is missing to 1 falls to the value 0; what lies beyond it is never drawn.
  RandomDistribution(std::vector<int> data, std::vector<float> probabilities, int numberOfSamples = 1000);
  virtual ~RandomDistribution() = default;

  virtual int GetValue();

  const std::vector<float>& probabilities() const { return _probabilities; }

 protected:
  std::vector<int> GenerateSamples();
  // A new sequence has begun.
  virtual void OnGenerated() {}

  std::vector<int> _data;
  std::vector<float> _probabilities;
  int _numberOfSamples;
  std::vector<int> _samples;  // empty: none yet
  int _index = 0;             // of the one handed out last
};

}  // namespace gems
