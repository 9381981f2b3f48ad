#pragma once

#include "frame/machines/BaseMachine.h"
#include "games/specialty/zanteo/RaceGround.h"
#include "games/specialty/zanteo/Rider.h"
#include "games/specialty/zanteo/ZanteoModel.h"
#include "platform/canvas/Image.h"
#include "platform/sound/Audio.h"
#include "platform/tween/Curve.h"
#include "ui/theme/Meters.h"
#include "ui/widgets/RectStater.h"

namespace gems {

class StartLights;

// Shows a race that was drawn before. Where the runners are follows from the time alone, and that goes on while the
// phone shows another app: whoever comes back finds the race where it has to be by then.
class ZanteoManager : public BaseMachine {
 public:
  Ref<RectStater> field;    // where it lies while bets are placed, and during the race
  bool isVertical = false;  // they run up, not to the right
  // Opposite corners of the field. Along the track they give the way, across it the lanes.
  Ref<Node> startPoint, endPoint;
  float trackLength = 4;  // as a multiple of that way: the longer, the farther the others are behind
  float laneWidth = 100;  // for which the runners are drawn; on other screens they are larger
  float offTrack = 1000;  // how far they run on in the end
  float nearness = 0;     // by how much the nearest lane looks larger than the farthest, as a share
  std::vector<Ref<Rider>> riders;

  Ref<Node> startLine, finishLine;     // each in the middle of its parent when the race begins and ends
  std::vector<Ref<Node>> startPlaces;  // on the ground, one for each runner; may be missing
  std::vector<Ref<Node>> laneLights;   // below those whom the player has backed
  std::vector<Ref<PassingMarks>> raceTrack;
  Ref<CanvasGroup> speedLines;  // seen in the race only; like the background, they may be missing
  Ref<Image> background;

  Ref<Meter> overview;
  Ref<Node> leader;  // on the overview, once somebody leads
  Ref<RiderProfileView> leaderProfile;
  Ref<StartLights> startLights;
  Ref<Graphic> flash;
  Ref<Node> winnerLight, winnerSparks;  // behind and before the runners
  const AudioClip *raceSound = nullptr, *photoFinishSound = nullptr;

  // With the runner who leads; in the end it is the winner.
  Delegate<int> onLeaderChanged;

  // Where something lies across the track, seen from above and in the view; both as shares, from the nearest corner.
  float Across(float share) const { return share * (1 + nearness * (1 - share) / 2); }

  void LoadRace(const Zanteo& race, Seconds time);
  void ShowBacked(int rider, bool isBacked);
  Task<> CountDown(Seconds time, CancellationToken stopped);
  // Ends when the first one is at the line, and everything stands still.
  Task<> StartRace(CancellationToken stopped);
  // Warm when the player has won.
  Task<> ShowPhotoFinish(bool isWin, CancellationToken stopped);
  Task<> RunOff(CancellationToken stopped);
  // On to the next start, where the next ones take their places.
  void LineUp();

  void OnUpdate() override;
  void OnDisable() override;

 private:
  Vec2 Along(float way) const { return isVertical ? Vec2{0, way} : Vec2{way, 0}; }
  float Passed(float seconds) const;
  void ShowField();
  void AnnounceLeader(int rider);
  void TakePlaces();

  std::vector<Curve> _curves;  // by the share of the time: the share of the track
  int _winner = 0;
  float _raceTime = 0, _elapsed = 0;  // seconds
  double _raceStartTime = 0, _lastAnnouncement = 0;
  float _beyond = 0;    // how far all have run on after the finish
  float _approach = 0;  // how far away the start still is, while they come to it
  float _before = 0;    // how far the ground has come in earlier races
};

}  // namespace gems
