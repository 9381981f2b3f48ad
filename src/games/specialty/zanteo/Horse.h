#pragma once

#include <array>

#include "games/specialty/zanteo/Rider.h"

namespace gems {

class Horse : public Rider {
 public:
  enum Joint { Tail, FarHindLeg, FarFrontLeg, Head, HindLeg, FrontLeg, kJoints };
  Ref<Node> body;
  std::array<Ref<Node>, kJoints> joints;
  std::vector<Ref<Graphic>> dust;
  Ref<Image> cloth;  // a gem lies on it when the player has backed the horse
  Ref<Node> gem;
  float stride = 0;  // counts them; no two horses are in step

  void Stand() override;
  void Arrive(Seconds time) override;
  void Eager(Seconds time) override;
  void SetAnimation(bool isRunning) override;
  void SetLeading(bool /*isLeading*/) override {}
  void SetBacked(bool isBacked) override;

  void OnUpdate() override;

 private:
  void ShowStride();

  bool _isRunning = false;
  float _reach = 0;  // from 0, standing, to 1, a full gallop
};

Rider& AddHorse(Node& track, int rider);

}  // namespace gems
