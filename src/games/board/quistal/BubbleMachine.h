#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/quistal/Bubble.h"
#include "platform/sound/Audio.h"
#include "ui/effects/RoomForWords.h"

namespace gems {

// Keeps the water full of bubbles: for each that pops or gets away another one rises from below. Each tap is a
// whole game, so the machine is ready at any time.
class BubbleMachine : public BaseMachine {
 public:
  Ref<Bubble> bubbleTemplate;
  Ref<Node> bubbleContainer;
  Ref<CanvasGroup> water;
  Ref<Node> host;           // whose face they leave free
  Ref<RoomForWords> words;  // they keep away from there, too
  std::vector<const AudioClip*> bubblePopSounds, bubbleWobbleSounds;

  Delegate<Bubble&> OnTryToPopBubble;  // tapped
  Delegate<> onBubbleRises;            // from below

  void Setup(const BubbleModel& model, const BubbleBoardModel& board);
  void ResetMachine();
  // Draws whether it pops, and shows that.
  bool TryToPopBubble(Bubble& bubble);

  // For a moment, for what is said over all of them.
  void Dim();

  // The one that lies over all others, of those that have come into the water.
  Bubble* FrontMostBubble() const;
  // Of those that pay least, which are the likeliest to pop.
  Bubble* GetFirstBubbleForTutorial() const;
  void SetActiveBubblesState(BubbleState state);
  void SetEnabled(bool isEnabled);

  void OnUpdate() override;

 private:
  void Spawn(const BubblePopModel& kind, bool isFromBelow);
  void SpawnReplacement();
  Vec2 FreePlace(float radius, bool isFromBelow) const;
  Vec2 HostPlace() const { return bubbleContainer->PointFromWorld(host->WorldPosition()); }
  void Remove(Bubble& bubble);
  float ScaleOf(const BubblePopModel& kind) const;
  int CountOf(const BubblePopModel& kind) const;
  void OnBubbleClicked(Bubble& bubble) { OnTryToPopBubble(bubble); }
  void OnBubbleEscaped(Bubble& bubble);

  const BubbleModel* _model = nullptr;
  const BubbleBoardModel* _board = nullptr;
  ObjectPool<Bubble> _pool;
  std::vector<Ref<Bubble>> _bubbles;  // as they are drawn: the dearest ones lie behind the others
};

}  // namespace gems
