#pragma once

#include <string>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"

namespace gems {

// The groups of an experiment.
enum class AbTestUiState { A, B, C, D };

// Looks as the player's group should see it; a number of the remote configuration tells the group.
class BaseAbTestItem : public TarvoBehaviour {
 public:
  enum class TimeType {
    Enable,
    Create,
    Manual,        // when its owner says so
    ConfigSynced,  // a new player's first values are waited for
  };

  TimeType timeType = TimeType::Enable;
  std::string key;

  AbTestUiState StateByConfig() const;
  virtual void Apply() = 0;

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnConfigChanged();
};

class AbTestItem : public BaseAbTestItem {
 public:
  StateBy<AbTestUiState> states;

  void Apply() override { states.Set(StateByConfig()); }
};

}  // namespace gems
