/*
 * Hands out keys for the gems of a board and opens a chest once enough are collected.
 * OnCellRevealed decides whether a gem holds a key and flies it to the counter; the last key
 * starts OpenChest, which sends them on to the lock, lifts the lid and reports completion. A click
 * on the completed chest reports it too, without waiting for that. Setup has to come first, as it
 * sets the number and the chance that the rest relies on.
 */
#include "games/board/mines/MineKeyManager.h"

#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "services/notifications/InGameNotification.h"
#include "ui/theme/Blocks.h"

namespace gems {

void MineKeyManager::Setup(int requiredKeys, float keyChance) {
  _requiredKeyCount = requiredKeys;
  _keyChance = keyChance;
  Clear();
}

void MineKeyManager::Clear() {
  _collectedKeyCount = 0;
  ShowCount();
  KillTweens(lid);
  lid->SetRotation(0);
  // A board that asks for no keys shows neither chest nor counter.
  node().SetActive(_requiredKeyCount > 0);
}

void MineKeyManager::ShowCount() {
  keyCountText->SetText(Format("{0}/{1}", _collectedKeyCount, _requiredKeyCount));
}

Task<> MineKeyManager::OnCellRevealed(Ref<ICell> cell, int remainingGems) {
  if (cell->CellResult() != ICell::Result::Gem || IsCompleted()) co_return;
  // The last gems of a board have all the keys that are still missing.
  const int missing = _requiredKeyCount - _collectedKeyCount;
  // With 3 keys missing and 3 gems remaining a draw may still fail, as those three can hold them;
  // with 2 remaining the draw is skipped and the key is certain.
  if (missing <= remainingGems && Random::Default().Between(0, 1) > _keyChance) co_return;
  // Counted before the flight, so that a gem opened meanwhile already finds the new number; the
  // text follows when the key has landed.
  ++_collectedKeyCount;
  co_await Fly(cell->node().WorldCenter(), keyIconTransform, GemAttractMode::Arc);
  ShowCount();
  if (IsCompleted()) co_await OpenChest();
}

Task<> MineKeyManager::OpenChest() {
  std::vector<Task<>> flights;
  for (int key = 0; key < _requiredKeyCount; ++key) {
    co_await Delay(0.1s, DestroyToken());
    flights.push_back(Fly(keyIconTransform->WorldCenter(), chestKeyPoint, GemAttractMode::Reactive));
  }
  // The lid waits until the last key has arrived.
  co_await WhenAll(std::move(flights));
  co_await Tween::Rotate(lid, 28, 0.26s, Ease::OutBack).Await(DestroyToken());
  if (node().active()) onKeyCollectCompleted(false);  // the player may have been quicker
}

Task<> MineKeyManager::Fly(Vec2 from, Ref<Node> to, GemAttractMode way) {
  const Ref<GemVFX> key = effectCreator->Spawn<GemVFX>();
  key->SetupAttract({.from = from, .attractor = to, .sprite = keyEffectSprite, .mode = way}).Play();
  // An effect that is gone counts as finished, or the wait could not end.
  co_await Until([key] { return !key || !key->IsPlaying(); }, DestroyToken());
}

void MineKeyManager::OnChestClicked() {
  // True stands for a click, while OpenChest passes false when it reports by itself.
  if (IsCompleted()) return onKeyCollectCompleted(true);
  InGameNotification::AddWithLocalizationUnique("KEY.NOT_COLLECTED");
}

// --- How it looks

MineKeyManager& AddMineKeys(Node& parent, const Place& place) {
  Node& root = parent.AddChild("Keys", place);
  auto& keys = root.Add<MineKeyManager>();
  Glow(root, Place::Center({0, -20}, {480, 240}), Color::Hex(0xFF5D6C, 0.25f));

  Node& chest = root.AddChild("Chest", Stretch{});
  chest.Add<TouchArea>();
  chest.Add<UnseenLook>();
  chest.Add<Button>().onClick.Add(keys, &MineKeyManager::OnChestClicked);
  Picture(chest, Place::Top({0, -60}, {176, 104}), "art/boards/chest-body");
  Node& hinge =
      chest.AddChild("Lid", Place{.anchor = {0, 1}, .at = {0, -80}, .size = {176, 80}, .pivot = {0, 0}});
  Picture(hinge, Place::Center({}, {176, 80}), "art/boards/chest-lid");
  // The hinge has its pivot in the lower left corner, so the lid turns about that corner.
  keys.lid = hinge;
  keys.chestKeyPoint = Picture(chest, Place::Top({0, -56}, {46, 52}), "art/boards/chest-lock").node();

  Node& count = Well(root, Place::Right({196, -15}, {176, 70}));
  keys.keyIconTransform = Picture(count, Place::Left({12, 0}, {60, 60}), "art/boards/key").node();
  keys.keyCountText = Label(count, Place::Right({-14, 0}, {92, 60}), "", Type::Row);
  keys.keyEffectSprite = Sprite::Load("art/boards/key");
  return keys;
}

}  // namespace gems
