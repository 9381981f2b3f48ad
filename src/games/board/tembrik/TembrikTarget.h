#pragma once

#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "games/board/tembrik/TembrikModel.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"
#include "ui/widgets/RingSector.h"

namespace gems {

// One piece of the target with what it pays.
class TembrikSector : public Component {
 public:
  Ref<RingSector> lip, face, step;
  Ref<Text> text;

  void Setup(const BaseChanceItem& item, const RingSector::Shape& shape, float labelRadius, float textSize);
  // It shines for a moment.
  void Flash();

  float multiplier() const { return _multiplier; }
  float probability() const { return _probability; }
  // Anywhere inside, well away from its edges.
  Vec2 RandomPoint() const;

 private:
  void Paint(Color dark, Color bright, Color ink);

  RingSector::Shape _shape;
  float _multiplier = 0, _probability = 0;
};

// A slice of a trunk that turns, with up to three rings of sectors.
class TembrikTarget : public Component {
 public:
  Ref<Node> spinRoot;
  Ref<TembrikSector> sectorTemplate;

  void Setup(const TembrikRiskModel& model, float spinSpeed);
  // From what has hit it.
  void Recoil();
  // Ring by ring from the outside in.
  const std::vector<Ref<TembrikSector>>& sectors() const { return _sectors; }

  void OnUpdate() override;

 private:
  float _spinSpeed = 0;
  ObjectPool<TembrikSector> _pool;
  std::vector<Ref<TembrikSector>> _sectors;
};

TembrikTarget& AddTembrikTarget(Node& parent, const Place& place);

}  // namespace gems
