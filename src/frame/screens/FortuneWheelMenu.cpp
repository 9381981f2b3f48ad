/*
 * Holds a free and a special wheel as tabs and decides which can be reached and when the player
 * may switch or leave. The wheels report through their delegates: the start of a spin hides the
 * tabs and the close button, and its end brings them back, except after a free spin that is still
 * to be claimed. The claim arrives as an update of the player's data, which leads on to the
 * special wheel or closes the screen.
 */
#include "frame/screens/FortuneWheelMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "platform/canvas/Canvas.h"
#include "platform/services/PurchaseService.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {

void FortuneWheelMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Subscribe(&FortuneWheelMenu::OnPlayerDataUpdated);
  for (const auto& wheel : wheels) {
    Hear(wheel->OnSpinStart, &FortuneWheelMenu::OnSpinStart);
    Hear(wheel->SpinComplete, &FortuneWheelMenu::OnSpinComplete);
    Hear(wheel->OnUnavailable, &FortuneWheelMenu::OnSpecialWheelUnavailable);
  }
  UpdateTabs(false);
  // The free wheel also opens when neither can be turned; the special one only when it alone is
  // available.
  tabController->ForceChangeTab(IsSpecialAvailable() && !IsFreeAvailable() ? Special : Free);
}

bool FortuneWheelMenu::IsFreeAvailable() const { return Account().FortuneWheelRemainingTimeMs() <= 0; }

// Until the app store has told what it sells, the wheel counts as sold. A turn that was paid for stays.
bool FortuneWheelMenu::IsSpecialAvailable() const {
  if (Configs()->SpecialWheel.Items.empty()) return false;
  // Asked before the products, so that a turn already paid for doesn't depend on what the store
  // lists. Only a wheel without items overrides it.
  if (Account().HasSpecialWheel()) return true;
  const auto products = Configs()->ProductList.GetProductsByPlace(ProductPlaces::special_wheel);
  if (products.empty()) return false;
  const PurchaseService& store = PurchaseService::Get();
  return !store.IsLoaded() || store.FindProduct(products.front().ProductId);
}

void FortuneWheelMenu::UpdateTabs(bool blocked) {
  // Kept for calls that come later, from the store or the timer, and must not disturb a turn.
  _areTabsBlocked = blocked;
  tabs->SetActive(IsSpecialAvailable() && !blocked);
  closeButton->SetActive(!blocked);
}

// The other wheel may follow, which must be whole then.
void FortuneWheelMenu::OnSpinStart() {
  UpdateTabs(true);
  for (const auto& wheel : wheels) wheel->Prepare();
}

// A free spin is over only when its gems are claimed; that is when the next one gets its time.
void FortuneWheelMenu::OnSpinComplete(BaseWheel::WheelType wheel) {
  // A special spin frees the tabs at once. After a free one they stay blocked while the free wheel
  // still counts as available, which ends when the next run time is set.
  UpdateTabs(wheel == BaseWheel::WheelType::Free && IsFreeAvailable());
}

void FortuneWheelMenu::OnSpecialWheelUnavailable() {
  // While a wheel turns, the tab must not change under it.
  if (_areTabsBlocked) return;
  tabController->ChangeTab(Free);
  UpdateTabs(false);
}

void FortuneWheelMenu::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  // Other updates must not free the tabs or close the screen during a turn; only a new time for
  // the free wheel shows that its spin is over.
  if (!update.ContainsKeys({PlayerDataKeys::NextFortuneWheelRunTime})) return;
  UpdateTabs(false);
  if (IsSpecialAvailable()) {
    // First the gems set out from the slice that has won.
    Tween::After(0.3s, {*this,
                        [this] {
                          if (!_areTabsBlocked)
                            tabController->ChangeTab(Special);  // else it turns again already
                        }})
        .EndWith(node());
  } else {
    ReturnPreviousMenu();
  }
}

// --- The screen

void BuildFortuneWheel(Node& screen, void (*buildFreeWheel)(Node&), void (*buildSpecialWheel)(Node&)) {
  auto& menu = screen.Add<FortuneWheelMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.557f}, .radius = {820, 900}, .strength = 0.14f});

  menu.tabController = screen.Add<TabController>();
  // OnAfterShow chooses the tab by what is available, so the controller must not bring back the
  // last one.
  menu.tabController->activateLastTabByDefault = false;
  for (const auto build : {buildFreeWheel, buildSpecialWheel}) {
    Node& wheel = screen.Build("Wheel", [build](Node& node) {
      node.SetPlace(Stretch{});
      build(node);
    });
    // Both wheels start hidden, until the tab controller shows the chosen one.
    wheel.SetActive(false);
    menu.wheels.emplace_back(wheel.Get<BaseWheel>());
    ComeAndGo(*wheel.Get<BaseWheel>());
  }

  AddPopupBalance(screen, Place::TopLeft({32, -44}, {440, 104}));
  auto& close = CloseButton(screen);
  close.onClick.Add(menu, &FortuneWheelMenu::ReturnPreviousMenu);
  menu.closeButton = close.node();

  auto& strip = Tabs(screen, Place::Top({0, -186}, {Spots::Width, 110}),
                     {Localized("FORTUNE_WHEEL.FREE"), Localized("FORTUNE_WHEEL.SPECIAL")});
  menu.tabs = strip.node();
  menu.tabController->TabIndexChange.Add(strip, &TabStrip::Choose);
  // Buttons and wheels have to be in the same order, free before special, as index i joins the
  // label of one to the tab of the other.
  for (size_t i = 0; i < menu.wheels.size(); ++i) {
    auto& button = strip.buttons[i]->node().Add<TabButton>();
    button.tab = menu.wheels[i];
    menu.tabController->buttons.emplace_back(button);
  }
  ComeAndGo(menu);
}

}  // namespace gems
