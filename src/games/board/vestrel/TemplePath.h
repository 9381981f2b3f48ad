#pragma once

#include <optional>

#include "foundation/pooling/ObjectPool.h"
#include "platform/canvas/Image.h"
#include "platform/sound/Audio.h"
#include "platform/tween/Tween.h"
#include "ui/widgets/PerspectiveImage.h"
#include "ui/widgets/UVScrollController.h"

namespace gems {

// The way to the temple: everything on it grows as it comes nearer. Its node is 1080 wide and 1240 high.
namespace TempleWay {

constexpr Vec2 kSize{1080, 1240};
constexpr float kHorizon = 680, kHen = 44;  // above the lower edge
constexpr float kLane = 310;                // from one lane's middle to the next, at the hen

// How much of the way something has made after a share of its time: things far away seem to creep.
constexpr float WayAfter(float share) { return share / (6.25f - 5.25f * share); }
constexpr float SizeAt(float way) { return 0.16f + 0.84f * way; }
// Lanes count from the middle one; in between is beside the path.
constexpr Vec2 PointAt(float lane, float way) {
  return {lane * kLane * SizeAt(way), kHorizon + (kHen - kHorizon) * way};
}

}  // namespace TempleWay

// Comes down the way, in a lane or beside it.
class BaseProp : public Component {
 public:
  void Play(float lane, Seconds time, float startShare, float size);

  void OnUpdate() override;

 protected:
  bool isPaused = false;
  float Way() const { return TempleWay::WayAfter(_share); }
  virtual void OnMoved() {}

 private:
  friend class PropSpawner;
  void Place();

  float _lane = 0, _share = 0, _size = 1;
  Seconds _time{1};
};

// Trees and stones pass by while the hen runs.
class SpriteProp : public BaseProp {
 public:
  Ref<Image> image;
};

class PropSpawner : public Component {
 public:
  Ref<SpriteProp> propTemplate;

  void StartSpawning() { SetPaused(false); }
  void PauseSpawning() { SetPaused(true); }

  void OnStart() override;
  void OnUpdate() override;

 private:
  void SetPaused(bool isPaused);
  void Spawn(float startShare);

  ObjectPool<SpriteProp> _pool;
  bool _isPaused = true;
  Seconds _untilNext{};
  bool _isLeft = false;
};

// A boulder rolls down its lane. Where the hen stands in its way it stops.
class RollingObstacleProp : public BaseProp {
 public:
  Ref<Node> boulder;

  Task<> PlayAsync(int lane, std::function<void()> onHit);

 protected:
  void OnMoved() override;

 private:
  std::function<void()> _onHit;
};

class ObstacleSpawner : public Component {
 public:
  Ref<RollingObstacleProp> obstacleTemplate;
  const AudioClip* rollingSound = nullptr;

  // One for each lane, counted from the left; that in the hen's lane hits her.
  Task<> PlayAsync(std::vector<int> lanes, int henLane, std::function<void()> onHit);
  void ClearObstacles() { _pool.ResetPool(); }

 private:
  ObjectPool<RollingObstacleProp> _pool;
};

// Three strips of slabs that run to the horizon; that of the hen is lit.
class TemplePath : public Component {
 public:
  std::vector<Ref<PerspectiveImage>> lanes;

  void Scroll(bool isRunning);
  void Light(std::optional<int> lane);
};

TemplePath& AddTemplePath(Node& scene);
PropSpawner& AddTempleProps(Node& scene);
ObstacleSpawner& AddBoulders(Node& scene);

}  // namespace gems
