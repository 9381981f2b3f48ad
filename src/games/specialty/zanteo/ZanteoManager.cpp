/*
 * Plays a race whose outcome is already known. LoadRace turns the drawn paths into curves; then
 * come CountDown, StartRace, ShowPhotoFinish, RunOff and LineUp. None of them moves a runner
 * itself: they change `_elapsed`, `_beyond` and `_approach`, and ShowField works out the whole
 * picture from these in each update. The ground rolls by on its own measure, apart from the shares
 * of the track that the curves give.
 */
#include "games/specialty/zanteo/ZanteoManager.h"

#include <algorithm>

#include "games/specialty/zanteo/StartLights.h"
#include "platform/app/Clock.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/animations/TweenUtils.h"

namespace gems {
namespace {

constexpr float kSpeed = 1080;     // of the ground, in units a second
constexpr float kSpeedsUp = 0.8f;  // seconds until it has that
constexpr double kBetweenLeaders = 0.5;
constexpr float kNoseToSaddle = 130;
constexpr Seconds kPhotoFinish = 0.8s, kRunsOff = 0.5s, kArrival = 0.6s;

}  // namespace

// --- Where everything is

float ZanteoManager::Passed(float seconds) const {
  // While speeding up, the way grows with the square of the time, afterwards evenly: 0.4 s give
  // 108 units, 0.8 s give 432, 2 s give 1080 * (1.2 + 0.4) = 1728.
  const float slow = std::min(seconds, kSpeedsUp);
  return kSpeed * (seconds - slow + slow * slow / (2 * kSpeedsUp));
}

void ZanteoManager::ShowField() {
  const float passed = Passed(_elapsed), share = _elapsed / _raceTime;
  const float ground = _before + passed - _approach;
  startLine->SetAnchoredPosition(Along(_approach - passed));
  // While the next start draws near, this is still the old line: it leaves the middle and ends
  // `offTrack` behind. Once `_approach` is 0 it stands at the end of the coming race.
  finishLine->SetAnchoredPosition(Along(_approach > 0 ? _approach - offTrack : Passed(_raceTime) - passed));
  for (const auto& marks : raceTrack) {
    marks->passed = ground;
    marks->haste = std::min(_elapsed / kSpeedsUp, 1.0f);
  }
  if (background) background->offset = Along(ground / 2) / background->tile;
  overview->Show(share);

  const Vec2 start = startPoint->LocalPosition(), size = endPoint->LocalPosition() - start;
  const Vec2 across = isVertical ? Vec2{size.x, 0} : Vec2{0, size.y};
  const auto count = static_cast<float>(_curves.size());
  // The view keeps up with the first.
  const float seen = Dot(size, Along(1)), track = seen * trackLength;
  float lead = 0;
  for (const Curve& curve : _curves) lead = std::max(lead, curve.At(share));
  for (size_t i = 0; i < _curves.size(); ++i) {
    // The first runner has the farthest lane, the last the nearest. With six they lie at 6/7 down
    // to 1/7, never on the edge.
    const float nearby = (count - static_cast<float>(i)) / (count + 1);
    const Vec2 lane = across * Across(nearby);
    // The leader crosses the field once in the race, the others trail by their gap on the longer
    // track. With 800 in view, a `trackLength` of 4, a lead of 0.5 and a runner at 0.45, the
    // leader is at 400 and he at 400 - 3200 * 0.05 = 240.
    const float way = seen * lead - track * (lead - _curves[i].At(share)) + _beyond;
    riders[i]->node().SetLocalPosition(start + lane + Along(way));
    if (!startPlaces.empty()) startPlaces[i]->SetLocalPosition(start + lane + Along(_approach - passed));
    // Divides by all riders, not only those who run, so a small field does not make them larger.
    riders[i]->node().SetScale(across.Length() / static_cast<float>(riders.size() + 1) / laneWidth *
                               (1 + nearness * (0.5f - nearby)));
    laneLights[i]->SetLocalPosition(riders[i]->node().LocalPosition() - Along(kNoseToSaddle));
  }
}

void ZanteoManager::OnUpdate() {
  if (_curves.empty()) return;
  const double now = Clock::Get().ExactRealtime();
  // Taken from the clock instead of adding up frames, and held at the end of the race so that no
  // curve is asked beyond 1.
  if (IsRunning) _elapsed = std::min(static_cast<float>(now - _raceStartTime), _raceTime);
  // Also when nobody runs, since the tweens of RunOff and LineUp change only numbers.
  ShowField();
  if (!IsRunning || now < _lastAnnouncement + kBetweenLeaders) return;
  _lastAnnouncement = now;
  const auto way = [share = _elapsed / _raceTime](const Curve& curve) { return curve.At(share); };
  AnnounceLeader(static_cast<int>(std::ranges::max_element(_curves, {}, way) - _curves.begin()));
}

void ZanteoManager::AnnounceLeader(int rider) {
  leader->SetActive(true);
  leaderProfile->Show(rider);
  for (int i = 0; i < std::ssize(_curves); ++i) riders[i]->SetLeading(i == rider);
  onLeaderChanged(rider);
}

void ZanteoManager::ShowBacked(int rider, bool isBacked) {
  const auto index = static_cast<size_t>(rider);
  riders[index]->SetBacked(isBacked);
  laneLights[index]->SetActive(isBacked);
}

// --- The race

void ZanteoManager::LoadRace(const Zanteo& race, Seconds time) {
  OnDisable();
  KillTweens(*this);
  IsRunning = false;
  _winner = race.WinnerHorseId;
  // The winner's last value is the measure for all curves, because his added parts may miss 1 by a
  // rounding error. `at` throws if there is no such runner, before the old curves are dropped.
  const float whole = race.RunPaths.at(_winner).back();
  _curves.clear();
  for (const auto& path : race.RunPaths) _curves.push_back(TweenUtils::GetCustomCurve(path, whole));
  _raceTime = time.count();
  for (size_t i = 0; i < riders.size(); ++i) {
    riders[i]->node().SetActive(i < _curves.size());
    if (!startPlaces.empty()) startPlaces[i]->SetActive(i < _curves.size());
  }
  TakePlaces();
  ShowField();
  SetReadyToUse(true);
}

void ZanteoManager::TakePlaces() {
  _elapsed = _beyond = _approach = 0;
  for (int i = 0; i < std::ssize(riders); ++i) {
    riders[i]->Stand();
    ShowBacked(i, false);
  }
  if (speedLines) speedLines->alpha = 0;
  leader->SetActive(false);
  winnerLight->SetActive(false);
  winnerSparks->SetActive(false);
}

Task<> ZanteoManager::CountDown(Seconds time, CancellationToken stopped) {
  SetReadyToUse(false);
  // Ends an arrival still under way, so that runners and start line are in place when the lamps
  // begin.
  CompleteTweens(*this);
  for (const auto& rider : riders) rider->Eager(time);
  co_await startLights->CountDown(time, stopped);
}

Task<> ZanteoManager::StartRace(CancellationToken stopped) {
  IsRunning = true;
  _raceStartTime = _lastAnnouncement = Clock::Get().ExactRealtime();
  for (const auto& rider : riders) rider->SetAnimation(true);
  if (speedLines) Tween::Fade(speedLines, 1, Seconds(kSpeedsUp));
  FeedbackManager::Provider().Feed(raceSound, {.volume = 0.3f, .loop = true});
  co_await RealDelay(Seconds(_raceTime), stopped);

  IsRunning = false;
  // The last update may have come a little before the end; this shows the exact finish.
  _elapsed = _raceTime;
  ShowField();
  for (const auto& rider : riders) rider->SetAnimation(false);
  AnnounceLeader(_winner);
  FeedbackManager::Provider().Stop(raceSound);
}

Task<> ZanteoManager::ShowPhotoFinish(bool isWin, CancellationToken stopped) {
  FeedbackManager::Provider()
      .Feed(photoFinishSound, {.volume = HeardAt(0.5f)})
      .Feed(HapticPreset::MediumImpact);
  Tween::Fade(flash, 0, 0.25s, Ease::OutQuad).From(0.5f);
  // What is lost is cold.
  for (int i = 0; i < std::ssize(riders); ++i) {
    if (i != _winner) ShowBacked(i, false);
  }
  for (const auto& light : {winnerLight, winnerSparks}) {
    light->SetLocalPosition(riders[_winner]->node().LocalPosition());
    light->SetActive(isWin);
  }
  co_await Delay(kPhotoFinish, stopped);
}

Task<> ZanteoManager::RunOff(CancellationToken stopped) {
  winnerLight->SetActive(false);
  winnerSparks->SetActive(false);
  for (const auto& rider : riders) rider->SetAnimation(true);
  co_await Tween::To(*this, &ZanteoManager::_beyond, offTrack, kRunsOff, Ease::Linear).Await(stopped);
  for (const auto& rider : riders) rider->SetAnimation(false);
}

void ZanteoManager::LineUp() {
  TakePlaces();
  // Hands the way of this race over to `_before`, as `_elapsed` is 0 again. The `offTrack` added
  // here is what `_approach` takes off at first, so the ground rolls on without a jump.
  _before += Passed(_raceTime) + offTrack;
  for (const auto& rider : riders) rider->Arrive(kArrival);
  // Both take the same time and ease: runners from behind and start line from ahead meet in place.
  // LoadRace kills these tweens, so calling it afterwards cuts the arrival short.
  Tween::To(*this, &ZanteoManager::_beyond, 0, kArrival, Ease::OutCubic).From(-offTrack);
  Tween::To(*this, &ZanteoManager::_approach, 0, kArrival, Ease::OutCubic).From(offTrack);
}

void ZanteoManager::OnDisable() { FeedbackManager::Provider().Stop(raceSound); }

}  // namespace gems
