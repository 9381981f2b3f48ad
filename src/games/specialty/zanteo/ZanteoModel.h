#pragma once

#include <cstdint>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// A kind of runner: how many of them take part, and what a bet on one of them pays. The odds are fractions.
struct HorseModel {
  int MinHorseNumber = 0, MaxHorseNumber = 0;
  int MinOddWager = 0, MinOddWin = 0;
  int MaxOddWager = 0, MaxOddWin = 0;

  void Visit(auto& f) {
    f("minHorseNumber", MinHorseNumber);
    f("maxHorseNumber", MaxHorseNumber);
    f("minOddWager", MinOddWager);
    f("minOddWin", MinOddWin);
    f("maxOddWager", MaxOddWager);
    f("maxOddWin", MaxOddWin);
  }
  void Validate() const;

  float MinOdd() const { return static_cast<float>(MinOddWin) / static_cast<float>(MinOddWager); }
  float MaxOdd() const { return static_cast<float>(MaxOddWin) / static_cast<float>(MaxOddWager); }
};

// One race, drawn as a whole before anybody sees it.
struct Zanteo {
  std::vector<float> HorseOdds;
  int WinnerHorseId = -1;
  // For every runner the share of the track that lies behind him after each of the equal parts of the time.
  std::vector<std::vector<float>> RunPaths;
};

struct ZanteoModel {
  static constexpr int kMostHorses = 6;  // there are no more cards and colours

  BetList BetAmounts;
  std::vector<HorseModel> Horses;
  int MaxHorseCount = 0;
  int SingleSampleSize = 0;
  int RaceTimeOffset = 0,
      RaceTime = 0;  // milliseconds; the offset comes before the race and before the next bets
  float SlowerHorseRunningDistance = 0.7f;  // the least that a loser covers of the track
  int NumberOfRunPathParts = 0;

  void Visit(auto& f) {
    f("bet_amounts", BetAmounts);
    f("horses", Horses);
    f("maxHorseCount", MaxHorseCount);
    f("singleSampleSize", SingleSampleSize);
    f("raceTimeOffset", RaceTimeOffset);
    f("raceTime", RaceTime);
    f("slowerHorseRunningDistance", SlowerHorseRunningDistance);
    f("numberOfRunPathParts", NumberOfRunPathParts);
  }
  void Validate();

  Zanteo GetRace() const;
};

}  // namespace gems
