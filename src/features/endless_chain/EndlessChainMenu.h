#pragma once

#include "features/endless_chain/ChainPath.h"
#include "features/endless_chain/EndlessChainItem.h"
#include "features/endless_chain/HeadLight.h"
#include "foundation/pooling/ObjectPool.h"
#include "foundation/timer/Timer.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

struct EndlessChainItemClaimEvent;

// A chain of rewards without an end: the step at its head can be claimed, and the rest moves up. The first claim
// opens it for a while; after that it rests, and then it begins anew.
class EndlessChainMenu : public BaseMenu {
 public:
  Ref<EndlessChainItem> itemTemplate;
  Ref<Image> arrowTemplate;
  Ref<Node> container;
  Vec2 spacing;
  Ref<HeadLight> headLight;
  enum class State { Ready, Retry };  // Retry: there is nothing to claim now
  StateBy<State> states;
  Ref<Node> countdownContainer;
  Ref<Text> countdownText;
  // The way of the steps, whenever it changes.
  Delegate<const std::vector<Vec2>&> onPathChanged;

  gems::MenuType MenuType() const override { return gems::MenuType::EndlessChain; }
  void OnCreate() override;
  void OnEnable() override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  static constexpr int kMostItems = 12;

  Task<> SetupAsync(CancellationToken token);
  void StartOverWhenDue();
  void TryStartTimer();
  void TryUnlockFirstItem();
  void UpdateUsage();

  void LayOut();
  EndlessChainItem& AddItem(int step);
  Ref<Node> AddArrow();
  std::vector<Vec2> PathBetween(int from, int to) const;
  Task<> BringArrow(Ref<Node> arrow, ArrowSpot spot, CancellationToken token);

  void OnItemClaimed(const EndlessChainItemClaimEvent& claim);
  Task<> Slide(Ref<EndlessChainItem> claimed, CancellationToken token);
  Task<> DropArrow(Ref<Node> arrow, CancellationToken token);
  Task<> MoveUp(CancellationToken token);
  Task<> AddLast(CancellationToken token);

  void OnTimeElapsed() { countdownText->SetText(_countdownTimer.ToStringHHDDMM()); }
  void OnTimeOver();

  EndlessChainSegmentModel _segment;
  std::vector<Vec2> _positions;
  std::vector<ArrowSpot> _arrowSpots;
  // From the head on. Arrow i leads from item i + 1 to item i.
  std::vector<Ref<EndlessChainItem>> _items;
  std::vector<Ref<Node>> _arrows;
  ObjectPool<EndlessChainItem> _itemPool;
  ObjectPool<Image> _arrowPool;
  CancellationSource _showing;
  Timer _countdownTimer{
      0, 0, {*this, &EndlessChainMenu::OnTimeElapsed}, {*this, &EndlessChainMenu::OnTimeOver}};
};

void BuildEndlessChain(Node& screen);

}  // namespace gems
