#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/draws/CachedRandomDistribution.h"

namespace gems {

// A record whose outcomes come from a saved sequence of draws.
class BaseDistributorModel {
 public:
  virtual ~BaseDistributorModel() = default;

  // The key under which the sequence is saved; set it before the first draw.
  void Setup(std::string cacheKey) { _cacheKey = std::move(cacheKey); }

  // Draws positions in the list of outcomes.
  RandomDistribution& Distributor() const {
    if (!_distributor) {
      _distributor =
          DistributorCreation::CreateCachedRandomDistribution(Probabilities(), SampleCount(), _cacheKey, 1);
    }
    return *_distributor;
  }

 protected:
  virtual std::vector<float> Probabilities() const = 0;
  virtual int SampleCount() const { return 1000; }

 private:
  std::string _cacheKey;
  mutable std::shared_ptr<RandomDistribution> _distributor;  // built by the first draw
};

}  // namespace gems
