/*
 * Describes the tutorials of a configuration and the kinds they can be. Each Visit hands its
 * fields to a visitor under their JSON names, so one function serves whatever the visitor does
 * with them. The same kinds mark finished tutorials in the profile.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/data/EnumNames.h"
#include "platform/data/Json.h"

namespace gems {

enum class TutorialType : int {
  Play,
  BoardSelection,
  RiskSelection,
  EarthTwistElement,
  SaturnTwistElement,
  MarsTwistElement,
  RocketTwistElement,
  BlackHoleTwistElement,
  InstantRewardAndMoveBack,
  PollarnIronHay,
  BasketWithAds,
  FirstStepTutorial,
  FreePlay,
  ChickenRaceBet,
  HeadOrTail,
  PartialCollect,
  Collect,
  Rewind,
};

struct TutorialData {
  gems::TutorialType TutorialType = gems::TutorialType::Play;
  std::map<std::string, Json> Properties;  // conditions that the tutorial itself checks
  // As constructed, a tutorial is off and can be closed.
  bool Enabled = false;
  bool CanShowCloseButton = true;

  void Visit(auto& f) {
    f("tutorial_type", TutorialType);
    f("properties", Properties);
    f("enabled", Enabled);
    f("can_show_close_button", CanShowCloseButton);
  }
};

struct TutorialsConfig {
  std::vector<TutorialData> TutorialsData;  // the first to be shown comes first

  void Visit(auto& f) { f("tutorials_data", TutorialsData); }
};

}  // namespace gems
