#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// Looks at the top of the tower: with each floor everything sinks, and the more slowly the further away it is.
class GlendorView : public Component {
 public:
  struct Layer {
    Ref<Node> root;
    float parallaxFactor = 1;
  };
  std::vector<Layer> layers;
  Ref<Node> tower;  // the layer on which it stands
  Ref<Image> cloudTemplate;
  Ref<Node> cloudContainer;

  // Ends when the view is at rest again.
  Task<> Follow(float height);
  // From afar, until the next look at a top. Ends when all of the tower can be seen.
  Task<> ShowWhole(float height);
  void Shake();

  void SpawnClouds();
  void ResetClouds() { _clouds.ResetPool(); }

  void OnCreate() override;

 private:
  ObjectPool<Image> _clouds;
};

// What the tower is worth, beside its highest floor, and above it what the next one would make of it.
class GlendorMultipliers : public Component {
 public:
  Ref<Node> current, next;
  Ref<CanvasGroup> held;  // the current one's
  Ref<Text> currentText, nextText;

  void LoadMultipliers(std::vector<float> multipliers);
  void NextMultiplier();
  // What was reached is lost, or held again after all.
  void Dim();
  void Light();

 private:
  void Show();

  std::vector<float> _multipliers;
  int _index = -1;  // of the one that is reached
};

GlendorMultipliers& AddGlendorMultipliers(Node& parent, const Place& besideTheNextFloor);

}  // namespace gems
