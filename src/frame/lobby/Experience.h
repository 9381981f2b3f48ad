#pragma once

#include <cstdint>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/EconomyEvents.h"
#include "ui/theme/Meters.h"

namespace gems {

// Playing brings experience, and enough of it the next level.
namespace Experience {

// One level at most; what is left over counts for the next one.
void Progress(int amount);
// From the beginning of the present level. Beyond the last one it is never reached.
int RequiredForLevelUp();

}  // namespace Experience

// The player's level, and how far it is to the next.
class ExperienceBar : public TarvoBehaviour {
 public:
  Ref<Meter> levelBar;
  Ref<Node> starRect;
  Ref<Text> levelTxt;

  void OnEnable() override;

 private:
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update);
  void UpdateExperience();
  void AnimateLevelUp();
};

ExperienceBar& AddExperienceBar(Node& parent, const Place& place = Spots::Level);

}  // namespace gems
