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
  // A little, for the neighbour that was hit.
  void Cheer(Seconds delay);

  float multiplier() const { return _multiplier; }
  float probability() const { return _probability; }
  float middle() const { return (_shape.startAngle + _shape.endAngle) / 2; }  // degrees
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
  // It gives way to what has hit it there.
  void Recoil(Vec2 hitWorld);
  // A light runs around it, from the sector that was hit through all others that pay.
  void Cheer(const TembrikSector& hit);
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
