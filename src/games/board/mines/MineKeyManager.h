#pragma once

#include "frame/machines/BaseCellMachine.h"
#include "platform/canvas/Text.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

// Some gems have a key with them. With enough of them from one board the chest above it opens.
class MineKeyManager : public TarvoBehaviour {
 public:
  Ref<Text> keyCountText;
  Ref<Node> keyIconTransform;  // where keys are counted
  Ref<Node> chestKeyPoint;
  Ref<Node> lid;
  Ref<VFXSpawner> effectCreator;
  Sprite keyEffectSprite;

  // The chest is open. True: the player has tapped it; false: the last key has just opened it.
  Delegate<bool> onKeyCollectCompleted;

  // Without required keys there is no chest.
  void Setup(int requiredKeys, float keyChance);
  // For the next board.
  void Clear();
  // What was in the chest is taken.
  void SetCompleted() { node().SetActive(false); }
  bool IsCompleted() const { return _collectedKeyCount >= _requiredKeyCount; }

  // Ends when the key has arrived, if there was one. `remainingGems` are still on the board.
  Task<> OnCellRevealed(Ref<ICell> cell, int remainingGems);
  void OnChestClicked();

 private:
  Task<> Fly(Vec2 from, Ref<Node> to, GemAttractMode way);
  Task<> OpenChest();
  void ShowCount();

  int _collectedKeyCount = 0, _requiredKeyCount = 0;
  float _keyChance = 0;
};

// Stands behind what is added to the parent after it; the place is that of the chest.
MineKeyManager& AddMineKeys(Node& parent, const Place& place);

}  // namespace gems
