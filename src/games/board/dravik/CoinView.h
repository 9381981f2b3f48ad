#pragma once

#include <vector>

#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

// One coin of a toss.
struct CoinSpinData {
  Seconds Duration{};
  int Loops = 0;
  bool EndsOnHeads = false;
};

// A coin that turns about its upright axis: a fox in front, its tail behind.
class CoinView : public Component {
 public:
  static constexpr float kSize = 528;

  Ref<Node> coinModel;
  Ref<Image> face;
  Ref<Graphic> warmth;          // around it
  std::vector<Ref<Node>> edge;  // slices from the back to the front
  Ref<ParticleBurst> sparks;

  void StartIdle(float degreesPerSecond) { _idleSpeed = degreesPerSecond; }
  Task<> Spin(CoinSpinData spin);
  void ShowWon();
  // Its light goes out. The one that shows the wrong face sinks, too.
  void ShowLost(bool isWrong);
  void ResetLook();

  void OnUpdate() override;

 private:
  void Turn(float degrees);

  Sprite _heads = Sprite::Load("art/skill/coin-heads");
  Sprite _tails = Sprite::Load("art/skill/coin-tails");
  float _degrees = 0;  // 0 shows tails, 180 heads
  float _idleSpeed = 0;
};

void BuildCoinView(Node& node);

}  // namespace gems
