#include "frame/screens/MoreAppsMenu.h"

#include "frame/screens/Host.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"
#include "platform/tasks/Waits.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {

void MoreAppsMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  comingSoon->SetActive(Configs()->MoreAppsModel.AppPreviews.empty() && !_isSetUp);
  SetupAsync().Forget();
}

// Once in the screen's life; one page a frame, so that it opens without a jerk.
Task<> MoreAppsMenu::SetupAsync() {
  const auto previews = Configs()->MoreAppsModel.AppPreviews;
  if (_isSetUp || previews.empty()) co_return;
  _isSetUp = true;
  for (const AppPreviewModel& preview : previews) {
    Node& page = *Clone(moreAppsItemTemplate->node(), scrollPaging->content.get());
    page.SetActive(true);
    page.Get<MoreAppsItem>()->Init(preview);
    co_await NextFrame(DestroyToken());
  }
  scrollPaging->Setup(static_cast<int>(previews.size()));
}

// --- The screen

void BuildMoreApps(Node& screen) {
  auto& menu = screen.Add<MoreAppsMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.57f}, .radius = {820, 900}, .strength = 0.12f});

  Node& soon = screen.AddChild("ComingSoon", Place::Center({0, 60}, {900, 900}));
  menu.comingSoon = soon;
  AddWarmth(soon, Place::Center({0, 100}, {1100, 1100}));
  AddHost(soon, Place::Top({}, {480, 709}));
  Label(soon, Place::Bottom({0, 40}, {860, 110}), LocalizationUtils::GetLocalizedString("MORE_APPS.SOON"),
        Type::ScreenTitle);

  Node& window = screen.AddChild("Pages", Place::Center({0, 50}, {1080, 1480}));
  window.Add<RectMask>(Stretch{.left = -400, .right = -400});  // on wide screens the next page looks in
  window.Add<TouchArea>();
  Node& content = window.AddChild("Content", Place::Left({}, {0, 1480}));
  content.Add<RowLayout>();
  content.Add<ContentSize>(Fits::Width);
  auto& pages = window.Add<ScrollPaging>();
  pages.content = content;
  pages.horizontal = true;
  pages.vertical = false;
  pages.inertia = false;
  menu.scrollPaging = pages;
  Node& page = screen.Build("Page", BuildMoreAppsItem);
  page.SetActive(false);
  menu.moreAppsItemTemplate = page.Get<MoreAppsItem>();
  menu.dots = AddPageDots(screen, Place::Center({0, -740}, {900, 110}), pages);

  BackButton(screen).onClick.Add(menu, &MoreAppsMenu::ReturnPreviousMenu);
  ScreenTitle(screen, LocalizationUtils::GetLocalizedString("MORE_APPS.TITLE"));
  ComeAndGo(menu);
}

}  // namespace gems
