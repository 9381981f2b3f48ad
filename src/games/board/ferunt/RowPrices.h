#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// What the climb pays from one row on.
class RowPrice : public Component {
 public:
  enum class State { Ahead, Next, Reached, Passed };

  Ref<Text> multiplier;
  Ref<Panel> passed, reached;  // behind it
  Ref<Image> arrow;            // to the next row

  void Show(State state);
};

// Beside the rows, from the bottom up.
class RowPrices : public Component {
 public:
  Ref<RowPrice> priceTemplate;

  // None is reached yet.
  void Create(const std::vector<float>& multipliers, Vec2 priceSize);
  void Reach(int rowCount);

 private:
  std::vector<Ref<RowPrice>> _prices;
};

// As far apart as the rows.
RowPrices& AddRowPrices(Node& tower, const Stretch& place, float spacing);

}  // namespace gems
