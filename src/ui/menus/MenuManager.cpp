#include "ui/menus/MenuManager.h"

#include <algorithm>

#include "foundation/components/ServiceManager.h"
#include "foundation/events/AppEvents.h"
#include "platform/base/Log.h"
#include "platform/canvas/Screen.h"
#include "platform/objects/Templates.h"
#include "platform/tasks/Waits.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Frames.h"

namespace gems {
namespace {

std::string TemplateOf(MenuType menuType) { return fmt::format("Prefabs/Menu/{}", NameOf(menuType)); }

}  // namespace

// --- What everybody calls

IMenuService& MenuManager::Service() { return ServiceManager::Get<IMenuService>(); }

bool MenuManager::Has(MenuType menuType) { return Templates::Get().Has(TemplateOf(menuType)); }

void MenuManager::Navigate(MenuType menuType, MenuParam param, bool closeCurrentMenu) {
  Service().NavigateMenu(menuType, std::move(param), closeCurrentMenu);
}

void MenuManager::ReturnPreviousMenu() { Service().ReturnToPreviousMenu(); }

void MenuManager::CloseAllMenusBeforeNavigate(std::optional<MenuType> menuToNavigate,
                                              const std::vector<MenuType>& exceptionMenus) {
  Service().CloseAllMenus(menuToNavigate, exceptionMenus);
}

// --- The service

void MenuManager::OnCreate() {
  ServiceManager::Register<IMenuService>(*this);
  for (const auto& menu : constantMenus) {
    const auto [entry, isNew] = _cache.try_emplace(menu->MenuType(), menu);
    if (!isNew) throw std::logic_error(fmt::format("There are two screens {}", NameOf(entry->first)));
  }
  _shade = AddPopupShade(*menuParent);
}

void MenuManager::OnDestroy() { ServiceManager::Unregister<IMenuService>(); }

Task<> MenuManager::InitializeAsync() {
  Screen::Get().onChanged.Add(*this, &MenuManager::UpdateCanvasScales);
  UpdateCanvasScales();
  return NavigateAsync(initialMenu, {}, false);
}

// Phones that are slimmer than 9:16 show more below, others more at the sides.
void MenuManager::UpdateCanvasScales() {
  constexpr float kAspectRatioThreshold = 0.5625f;
  const Vec2 pixels = Screen::Get().pixels();
  Screen::Get().SetMatch(pixels.x / pixels.y >= kAspectRatioThreshold ? 1 : 0);
}

MenuType MenuManager::CurrentMenu() const {
  if (!_stack.empty() && _stack.back()) return _stack.back()->MenuType();
  LogWarning("Can not get current menu! There is no active menu.");
  return MenuType::None;
}

BaseMenu* MenuManager::GetMenu(MenuType menuType) const {
  const auto found = _cache.find(menuType);
  return found == _cache.end() ? nullptr : found->second.get();
}

void MenuManager::NavigateMenu(MenuType menuType, MenuParam param, bool closeCurrentMenu) {
  NavigateAsync(menuType, std::move(param), closeCurrentMenu).Forget();
}

void MenuManager::ReturnToPreviousMenu() { ReturnPreviousMenuAsync().Forget(); }

void MenuManager::CloseMenu(BaseMenu& menu) { TakeOut(menu).Forget(); }

void MenuManager::CloseAllMenus(std::optional<MenuType> menuToNavigate,
                                const std::vector<MenuType>& exceptionMenus) {
  for (size_t i = _stack.size(); i-- > 0;) {
    const auto& menu = _stack[i];
    if (!menu || std::ranges::find(exceptionMenus, menu->MenuType()) != exceptionMenus.end()) continue;
    menu->Hide(false, DestroyToken()).Forget();
  }
  if (menuToNavigate) NavigateMenu(*menuToNavigate, {}, false);
}

// --- Forward and back

Task<> MenuManager::NavigateAsync(MenuType menuType, MenuParam param, bool closeCurrentMenu) {
  const Request request{menuType, std::move(param)};
  if (std::ranges::find(_navigationQueue, request) == _navigationQueue.end()) {
    _navigationQueue.push_back(request);
  }
  if (closeCurrentMenu) co_await ReturnPreviousMenuAsync();
  if (!IsNavigating()) co_await ServeRequests();
}

Task<> MenuManager::ReturnPreviousMenuAsync() {
  std::erase(_stack, nullptr);
  if (!IsNavigating() && !_stack.empty()) co_await TakeOut(_stack.back());
}

// The lowest one stays. What lies below a root screen is shown again, which has to wait for its turn.
Task<> MenuManager::TakeOut(Ref<BaseMenu> menu) {
  if (menu->isRoot) co_await Until([this] { return !IsNavigating(); }, DestroyToken());
  std::erase(_stack, nullptr);
  const auto place = std::ranges::find(_stack, menu);
  if (place == _stack.end() || place == _stack.begin()) co_return;
  ++_steps;

  const MenuType closed = menu->MenuType(), below = place[-1]->MenuType();
  _stack.erase(menu->isRoot ? place - 1 : place, place + 1);
  if (menu->isRoot) co_await Serve({below, {}});
  co_await Close(menu);
  Raise(MenuChangedEvent{.From = closed, .To = _lastRootMenu});
  --_steps;
  // Offers ask to be closed first and say where to go next then.
  if (!IsNavigating()) co_await ServeRequests();
}

// A request whose screen still serves another one stays in the queue until that has closed.
Task<> MenuManager::ServeRequests() {
  const auto isItsTurn = [this](const Request& request) {
    const BaseMenu* menu = GetMenu(request.menuType);
    return !menu || !menu->takesTurns || !menu->IsShowing();
  };
  ++_steps;
  for (;;) {
    const auto next = std::ranges::find_if(_navigationQueue, isItsTurn);
    if (next == _navigationQueue.end()) break;
    const Request request = *next;
    _navigationQueue.erase(next);
    co_await Serve(request);
  }
  --_steps;
}

// A screen that can't be built costs its own request and no other.
Task<> MenuManager::Serve(Request request) {
  try {
    co_await Open(request.menuType, request.param);
  } catch (...) {
    LogCurrentException("Navigation");
  }
}

Task<> MenuManager::Open(MenuType menuType, MenuParam param) {
  std::erase(_stack, nullptr);
  const MenuType from = _stack.empty() ? MenuType::None : CurrentMenu();
  const Ref<BaseMenu> menu = GetOrBuildMenu(menuType);
  const bool isOnStack = std::ranges::find(_stack, menu) != _stack.end();
  if (isOnStack && menu->IsShowing()) co_return;

  ConfigureParent(*menu);
  // The lowest popup stands before the common shade; one that opens over it brings its own.
  if (auto* backdrop = menu->Get<PopupDim>()) backdrop->shade->color.a = FrontPopup() ? 1 : 0;
  menu->Show(param, DestroyToken());
  if (!menu->IsShowing()) co_return;

  if (menu->isRoot) {
    _lastRootMenu = menuType;
    co_await HidePreviousMenus(menu);
  }
  std::erase(_stack, menu);  // the home screen was waiting there
  _stack.push_back(menu);
  Raise(MenuChangedEvent{.From = from, .To = menuType});
}

// The home screen stays on the stack. When it is the one that has just come back, it stays in view, too.
Task<> MenuManager::HidePreviousMenus(Ref<BaseMenu> shown) {
  std::vector<Task<>> closing;
  bool isHome = false;
  while (!isHome && !_stack.empty() && _stack.back() != shown) {
    const Ref<BaseMenu> previous = _stack.back();
    isHome = previous->MenuType() == MenuType::Main;
    if (!isHome) _stack.pop_back();
    closing.push_back(Close(previous));
  }
  co_await WhenAll(std::move(closing));
}

Task<> MenuManager::Close(Ref<BaseMenu> menu) {
  _shade->HoldTouches(menu->holdsTouches);
  const bool isHidden = co_await menu->Hide(false, DestroyToken());
  // One that fails on its way out must not stay over the game.
  if (!isHidden && menu) menu->node().SetActive(false);
}

// --- The dark behind popups

BaseMenu* MenuManager::FrontPopup() const {
  const auto isPopup = [](const Ref<BaseMenu>& menu) {
    return menu && !menu->isRoot && menu->IsShowing() && !menu->IsLeaving();
  };
  const auto front = std::find_if(_stack.rbegin(), _stack.rend(), isPopup);
  return front == _stack.rend() ? nullptr : front->get();
}

// It stays while one popup makes room for the next.
void MenuManager::OnLateUpdate() {
  constexpr float kUsual = 0.8f;
  if (const BaseMenu* popup = FrontPopup()) {
    const auto* backdrop = popup->Get<PopupDim>();
    _shade->Darken(backdrop ? backdrop->dim : kUsual);
  } else if (_navigationQueue.empty()) {
    _shade->Darken(0);
  }
}

// --- The screens

BaseMenu& MenuManager::GetOrBuildMenu(MenuType menuType) {
  if (BaseMenu* known = GetMenu(menuType)) return *known;
  const std::string path = TemplateOf(menuType);
  Node& screen = Templates::Get().Instantiate(path, *menuParent);
  screen.SetActive(false);
  const Ref<BaseMenu> menu = screen.Get<BaseMenu>();
  _cache[menuType] = menu;
  return Required(menu, path.c_str());
}

void MenuManager::ConfigureParent(BaseMenu& menu) {
  const BaseMenu* parent = menu.isRoot ? nullptr : GetMenu(menu.parentMenu);
  if (!menu.isRoot && !parent) LogError("Parent menu not found for {}", NameOf(menu.MenuType()));
  menu.node().SetParent(parent ? parent->node() : *menuParent);
  menu.node().SetAsLastSibling();
}

}  // namespace gems
