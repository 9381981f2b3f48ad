#pragma once

#include "frame/features/HistoryStrip.h"
#include "games/cards/hilo/HiloBets.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"

namespace gems {

// A right guess.
struct HiloStep {
  int card = 0;  // that it was made on
  float multiplier = 0;
  HiloBet bet{};
};

class HiloHistoryItem : public Component {
 public:
  Ref<Node> achieved;  // covers the empty slot
  Ref<Panel> rim;      // in the colour of the suit
  Ref<Text> rankText, multiplierText;
  Ref<Node> marker;  // on the way to the next slot
  Ref<Node> arrow, equals;

  void Setup(bool isNextExist);
  void MarkAchieved(const HiloStep& step);
  void MarkSkipped() {}
  void ResetItem();

 private:
  bool _isNextExist = false;
};

// The right guesses of the round, and what they come to.
class HiloHistory : public HistoryStrip<HiloHistoryItem> {
 public:
  Ref<Text> lastMultiplierText;

  void CreateItems(int count);
  void TryNext(int index, const HiloStep& step);
  // A wrong guess: what was reached is gone.
  void ShowLost();
};

HiloHistory& AddHiloHistory(Node& parent, const Place& place);
// A white sign for the same rank.
Node& AddEquals(Node& parent, float width);

}  // namespace gems
