#pragma once

#include <string>
#include <vector>

#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

// Who is who when something touches on the road.
namespace PollarnKind {

enum : uint8_t { Vehicle = 1, Hen };
constexpr uint32_t Bit(uint8_t kind) { return 1u << kind; }

}  // namespace PollarnKind

// Comes along a lane from left to right. All ways count from the middle of the lane.
class PollarnVehicle : public Component {
 public:
  static constexpr float kLength = 240, kKillSpeed = 2500;

  Ref<Image> body;
  std::vector<std::string> looks;  // pictures of the body
  std::vector<Ref<Node>> wheels;   // turn with the way
  float wheelRadius = 30;
  float uprightAt = 0;  // a place where they stand as they were drawn
  Between speeds;

  // Another one, still out of sight.
  void Renew();
  void DriveTo(float place, float speed);
  void DriveAway(float speed) { DriveTo(Edge(), speed); }
  virtual void Signal() {}

  bool IsDriving() const { return _speed > 0; }
  float Middle() const { return node().anchoredPosition().x; }
  float Front() const { return Middle() + kLength / 2; }
  float AnySpeed() const { return Random::Default().Between(speeds.from, speeds.to); }

  void OnUpdate() override;

 protected:
  virtual void OnSpeedChanged() {}

 private:
  // So far outside that nothing of it is seen.
  float Edge() const { return node().parent()->Width() / 2 + 160; }

  float _speed = 0, _goal = 0;
};

// The light ahead of a car.
class Headlight : public Graphic {
 public:
  float length = 330;

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return length; }
};

// Has lights and a horn.
class PollarnCar : public PollarnVehicle {
 public:
  Ref<Headlight> beam;
  Ref<CanvasGroup> lights;
  Ref<Node> streaks;  // behind a fast one

  // A little later it honks and flashes.
  void Signal() override;

 protected:
  void OnSpeedChanged() override;
};

// An angry vegetable. While it lurks in the dark, only its eyes are seen.
class QuellanRoller : public PollarnVehicle {
 public:
  Ref<CanvasGroup> eyes;
  Ref<Node> gleam;  // around them
  Ref<Node> lids;

  void LurkAt(float place);
  // Comes into the light, and takes a run-up.
  Task<> Wake();

  void OnUpdate() override;

 private:
  Seconds _blinksIn{};
};

void BuildPollarnCar(Node& node);
void BuildQuellanRoller(Node& node);

}  // namespace gems
