/*
 * Shows previews of other games as pages to swipe through, or a teaser while the configuration
 * lists none. BuildMoreApps makes the paging strip, its dots, the teaser and one inactive page as
 * the template. OnAfterShow chooses whether the teaser is seen and starts SetupAsync, which clones
 * the template for each game and sets up the paging when the last page is in. _isSetUp lets that
 * happen once, however often the screen is shown.
 */
#include "frame/screens/MoreAppsMenu.h"

#include "frame/screens/GamePreview.h"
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
  // Pages that were built stay, so once they are there the teaser remains hidden even if the list
  // is empty later.
  comingSoon->SetActive(Configs()->MoreAppsModel.AppPreviews.empty() && !_isSetUp);
  SetupAsync().Forget();
}

// Once in the screen's life; one page a frame, so that it opens without a jerk.
Task<> MoreAppsMenu::SetupAsync() {
  // A copy, because the loop rests between pages and a changed configuration must not pull the
  // list away from under it.
  const auto previews = Configs()->MoreAppsModel.AppPreviews;
  if (_isSetUp || previews.empty()) co_return;
  // Set before the first wait: if the screen is shown again while pages are still being added, the
  // second call ends above.
  _isSetUp = true;
  for (const AppPreviewModel& preview : previews) {
    Node& page = *Clone(moreAppsItemTemplate->node(), scrollPaging->content.get());
    // The clone is as inactive as its template.
    page.SetActive(true);
    page.Get<MoreAppsItem>()->Init(preview);
    // The token ends the loop if the screen is destroyed halfway.
    co_await NextFrame(DestroyToken());
  }
  // Comes after the loop, when the number of pages in the strip matches the number passed on.
  scrollPaging->Setup(static_cast<int>(previews.size()));
}

// --- The screen

namespace {

// A promise while there are none: the host before three games that can't be recognised yet.
Node& AddComingSoon(Node& screen) {
  // The middle card is the last, so it lies over the two at its sides, and it is larger: 0.56 *
  // 920 = 515 wide against 423.
  const struct {
    Vec2 at;
    float turn, scale;
    GamePreview game;
  } covered[] = {{{-262, 130}, 12, 0.46f, {"", Moods::Lagoon, {"art/boards/climb-head-win"}}},
                 {{262, 130}, -12, 0.46f, {"", Moods::Violet, {"art/paths/hen-snow-happy"}}},
                 {{0, 200}, 0, 0.56f, {"", Moods::Garnet, {"art/rocket"}}}};
  Node& soon = screen.AddChild("ComingSoon", Place::Center({0, 60}, {1080, 1200}));
  for (const auto& [at, turn, scale, game] : covered) {
    Node& card = soon.AddChild("Covered", Place::Center(at, {920, 1440}));
    card.SetRotation(turn);
    card.SetScale(scale);
    Node& hero = BuildGamePreview(card, game);
    // Tinted in the darkest colour of its mood, a hero is left as little more than a silhouette.
    // Stage and lights keep their colours, as they aren't below the hero node.
    for (Image* picture : hero.GetAllInChildren<Image>()) picture->color = game.mood.abyss;
  }
  AddHost(soon, Place::Center({0, -216}, {330, 488}));
  Label(soon, Place::Bottom({0, -20}, {860, 130}), Localized("MORE_APPS.SOON"), Type::ScreenTitle.Sized(110));
  return soon;
}

}  // namespace

void BuildMoreApps(Node& screen) {
  auto& menu = screen.Add<MoreAppsMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.57f}, .radius = {820, 900}, .strength = 0.12f});

  menu.comingSoon = AddComingSoon(screen);

  Node& window = screen.AddChild("Pages", Place::Center({0, 50}, {1080, 1480}));
  // 400 more on both sides lets 1080 + 800 = 1880 be seen, while a page is still 1080 wide.
  window.Add<RectMask>(Stretch{.left = -400, .right = -400});  // on wide screens the next page looks in
  window.Add<TouchArea>();
  // Starts with no width; the row and ContentSize widen it as pages come in.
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
  // Stays outside the strip and hidden, and serves only for cloning.
  page.SetActive(false);
  menu.moreAppsItemTemplate = page.Get<MoreAppsItem>();
  menu.dots = AddPageDots(screen, Place::Center({0, -740}, {900, 110}), pages);

  BackButton(screen).onClick.Add(menu, &MoreAppsMenu::ReturnPreviousMenu);
  ScreenTitle(screen, Localized("MORE_APPS.TITLE"));
  ComeAndGo(menu);
}

}  // namespace gems
