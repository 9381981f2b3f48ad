#pragma once

#include <deque>
#include <map>

#include "platform/objects/Node.h"
#include "ui/menus/IMenuService.h"
#include "ui/menus/PopupShade.h"

namespace gems {

// Owns all screens. One that is not in the scene from the start is built from its template "Prefabs/Menu/..."
// when it is first opened, and kept.
//
//   MenuManager::Navigate(MenuType::Store);
class MenuManager : public Component, public IMenuService {
 public:
  gems::MenuType initialMenu = MenuType::Boot;
  Ref<Node> menuParent;                      // fills the safe area
  std::vector<Ref<BaseMenu>> constantMenus;  // in the scene from the start, switched off

  static IMenuService& Service();
  // Whether this edition has that screen.
  static bool Has(MenuType menuType);
  // Opens a screen. With `closeCurrentMenu` the current one closes first.
  static void Navigate(MenuType menuType, MenuParam param = {}, bool closeCurrentMenu = false);
  static void ReturnPreviousMenu();
  static void CloseAllMenusBeforeNavigate(std::optional<MenuType> menuToNavigate = {},
                                          const std::vector<MenuType>& exceptionMenus = {});

  MenuType CurrentMenu() const override;
  Task<> InitializeAsync() override;
  bool IsNavigating() const override { return _steps > 0; }
  void NavigateMenu(MenuType menuType, MenuParam param, bool closeCurrentMenu) override;
  void ReturnToPreviousMenu() override;
  void CloseAllMenus(std::optional<MenuType> menuToNavigate,
                     const std::vector<MenuType>& exceptionMenus) override;
  void CloseMenu(BaseMenu& menu) override;
  BaseMenu* GetMenu(MenuType menuType) const override;

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

 private:
  struct Request {
    MenuType menuType;
    MenuParam param;
    bool operator==(const Request&) const = default;
  };

  Task<> NavigateAsync(MenuType menuType, MenuParam param, bool closeCurrentMenu);
  Task<> ReturnPreviousMenuAsync();
  Task<> TakeOut(Ref<BaseMenu> menu);
  Task<> ServeRequests();
  Task<> Serve(Request request);
  Task<> Open(MenuType menuType, MenuParam param);
  Task<> HidePreviousMenus(Ref<BaseMenu> shown);
  Task<> Close(Ref<BaseMenu> menu);
  BaseMenu* FrontPopup() const;

  BaseMenu& GetOrBuildMenu(MenuType menuType);
  void ConfigureParent(BaseMenu& menu);
  void UpdateCanvasScales();

  std::map<MenuType, Ref<BaseMenu>> _cache;
  std::vector<Ref<BaseMenu>> _stack;  // the current screen is the last
  std::deque<Request> _navigationQueue;
  Ref<PopupShade> _shade;
  int _steps = 0;  // forward and back, that are under way
  MenuType _lastRootMenu = MenuType::None;
};

}  // namespace gems
