/*
 * Drives a MenuManager through an Engine and checks the order of screen hooks, change events and
 * logged errors. FakeMenu, EventTeller and the log listener write into one string, the fixture's
 * told, so the order across all three can be compared as text. Template turns a node into a
 * FakeMenu: Boot and Main are put into the scene ahead, the others are registered as prefabs to be
 * built on demand. A test acts, lets frames pass where something is animated, then reads Told()
 * for what happened and InView() for what is left on screen.
 */
#include <gtest/gtest.h>

#include "foundation/events/AppEvents.h"
#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "platform/objects/Templates.h"
#include "ui/animations/Animations.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

std::string* story = nullptr;  // of the running test

struct FakeMenu : BaseMenu {
  gems::MenuType type = MenuType::None;
  // The sign of the hook that throws; 0 matches none of the five signs. Tell writes its word
  // before it throws, so a failing hook still shows up in the string.
  char failsAt = 0;

  gems::MenuType MenuType() const override { return type; }

  // A word for each hook: ?Store before it is shown, +Store shown, *Store after its animation, !Store before
  // it is hidden, -Store hidden.
  void Tell(char hook) {
    (*story += hook).append(NameOf(type)) += ' ';
    if (hook == failsAt) throw std::runtime_error("hook");
  }
  void OnBeforeShow(const MenuParam&) override { Tell('?'); }
  void OnAfterShow(const MenuParam&) override { Tell('+'); }
  void OnAfterInAnimation(const MenuParam&) override { Tell('*'); }
  void OnBeforeHide() override { Tell('!'); }
  void OnAfterHide() override { Tell('-'); }
};

struct Template {
  MenuType type;
  bool isRoot = false;
  bool fades = false;  // out, in 0.12 s
  char failsAt = 0;

  void operator()(Node& node) const {
    auto& menu = node.Add<FakeMenu>();
    menu.type = type;
    menu.isRoot = isRoot;
    menu.failsAt = failsAt;
    // Without an outAnimation a screen is gone within the call that closes it, and the test needs
    // no frames. The two that fade, InsufficientBalance and Settings, leave 0.12 s in which a test
    // can act.
    if (!fades) return;
    auto& fade = node.Add<FadeAnimation>();
    fade.canvasGroup = node.Add<CanvasGroup>();
    fade.duration = 0.12s;
    menu.outAnimation = fade;
  }
};

struct EventTeller : Component {
  void OnMenuChanged(const MenuChangedEvent& change) {
    story->append(NameOf(change.From)).append(">").append(NameOf(change.To)) += ' ';
  }
};

struct MenuTest : testing::Test {
  // Declared before engine and so destroyed after it: a hook that runs while the scene is torn
  // down still has a string to write to.
  std::string told;
  Engine engine{{}};
  Node& root = engine.scene.root();
  MenuManager* manager = nullptr;

  void SetUp() override {
    story = &told;
    SetLogListener([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) (told += "[").append(text) += "] ";
    });
    Observer::Get<MenuChangedEvent>().Subscribe(root.Add<EventTeller>(), &EventTeller::OnMenuChanged);

    // Result throws before it is shown and LevelUp before it is hidden. VontraReclaim is not
    // registered, which is why navigating to it ends in a logged error.
    for (const Template& screen : {Template{MenuType::Loading, true},
                                   {MenuType::Store},
                                   {MenuType::InfoBox},
                                   {MenuType::Rating},
                                   {MenuType::InsufficientBalance, false, true},
                                   {MenuType::Settings, false, true},
                                   {MenuType::Result, false, false, '?'},
                                   {MenuType::LevelUp, false, false, '!'}}) {
      Templates::Get().Register("Prefabs/Menu/" + std::string(NameOf(screen.type)), screen);
    }
    const BuildScope scope;
    Node& scene = root.AddChild("Scene");
    manager = &scene.Add<MenuManager>();
    manager->menuParent = scene;
    for (MenuType type : {MenuType::Boot, MenuType::Main}) {
      Node& screen = scene.AddChild(std::string(NameOf(type)));
      Template{type, true}(screen);
      screen.SetActive(false);
      manager->constantMenus.emplace_back(screen.Get<BaseMenu>());
    }
  }
  // The listener holds this fixture, so it has to be taken out before the fixture is gone.
  ~MenuTest() override { SetLogListener({}); }

  void Wait(double seconds) {
    // Whole frames are run until the time is used up, so a wait is rounded up: 0.01 s still runs
    // one frame, and 0.06 s runs four.
    for (; seconds > 0; seconds -= 1.0 / 60) engine.Frame(1.0 / 60);
  }
  std::string Told() { return std::exchange(told, {}); }
  // From the back to the front.
  std::string InView() const {
    std::string names;
    for (auto* menu : root.GetAllInChildren<FakeMenu>()) names.append(NameOf(menu->type)) += ' ';
    return names;
  }
  void OpenMain() {
    manager->InitializeAsync().Forget();
    MenuManager::Navigate(MenuType::Main);
    Told();
  }
};

TEST_F(MenuTest, AWalkThroughTheScreens) {
  using Menu = MenuType;
  const auto open = [](Menu menu) { return [menu] { MenuManager::Navigate(menu); }; };
  const auto back = [] { MenuManager::ReturnPreviousMenu(); };
  struct Step {
    std::function<void()> act;
    std::string told, inView;
  };
  // The rows share one manager, so each starts from the view the row before left. Opening Store
  // while it lies under InfoBox changes nothing, and closing InfoBox reports Main as the new
  // screen although Store is still in view. While InsufficientBalance fades, a request for Store
  // is kept: after the fade Store opens once, not twice, and the last back has had no effect. In
  // the last row the third argument of Navigate closes Store before Rating opens.
  const Step steps[] = {
      {[&] { manager->InitializeAsync().Forget(); }, "?Boot +Boot *Boot None>Boot ", "Boot "},
      {open(Menu::Main), "?Main +Main *Main !Boot -Boot Boot>Main ", "Main "},
      {back, "", "Main "},

      {open(Menu::Store), "?Store +Store *Store Main>Store ", "Main Store "},
      {open(Menu::InfoBox), "?InfoBox +InfoBox *InfoBox Store>InfoBox ", "Main Store InfoBox "},
      {open(Menu::Store), "", "Main Store InfoBox "},
      {back, "!InfoBox -InfoBox InfoBox>Main ", "Main Store "},

      // A root screen replaces all others, and the home screen comes back without having been lost.
      {open(Menu::Loading), "?Loading +Loading *Loading !Store -Store !Main -Main Store>Loading ",
       "Loading "},
      {open(Menu::Main), "?Main +Main *Main !Loading -Loading Loading>Main ", "Main "},
      {open(Menu::Loading), "?Loading +Loading *Loading !Main -Main Main>Loading ", "Loading "},
      {back, "?Main +Main *Main None>Main !Loading -Loading Loading>Main ", "Main "},

      // The offer is still fading when the player is sent on to the store.
      {open(Menu::InsufficientBalance),
       "?InsufficientBalance +InsufficientBalance *InsufficientBalance "
       "Main>InsufficientBalance ",
       "Main InsufficientBalance "},
      {[&] { back(), open(Menu::Store)(), open(Menu::Store)(), back(); }, "!InsufficientBalance ",
       "Main InsufficientBalance "},
      {[&] { Wait(0.2); }, "-InsufficientBalance InsufficientBalance>Main ?Store +Store *Store Main>Store ",
       "Main Store "},

      {[&] { open(Menu::Rating)(), back(), back(); },
       "?Rating +Rating *Rating Store>Rating !Rating -Rating Rating>Main !Store -Store Store>Main ", "Main "},
      {[&] { open(Menu::Store)(), MenuManager::Navigate(Menu::Rating, {}, true); },
       "?Store +Store *Store Main>Store !Store -Store Store>Main ?Rating +Rating *Rating Main>Rating ",
       "Main Rating "},
  };
  for (const Step& step : steps) {
    step.act();
    EXPECT_EQ(Told(), step.told) << "step " << &step - steps;
    EXPECT_EQ(InView(), step.inView) << "step " << &step - steps;
  }
}

TEST_F(MenuTest, AScreenThatAsksLeavesFromWhereverItLies) {
  OpenMain();
  for (const MenuType menu : {MenuType::InsufficientBalance, MenuType::Store, MenuType::Settings}) {
    MenuManager::Navigate(menu);
  }
  const auto close = [&](MenuType menu) { manager->GetMenu(menu)->ReturnPreviousMenu(); };
  close(MenuType::Store);
  EXPECT_EQ(InView(), "Main InsufficientBalance Settings ");

  // While another one goes, and it is wanted again at once.
  Told();
  close(MenuType::Settings);
  // Settings needs 0.12 s to fade, and InsufficientBalance starts its own fade about halfway
  // through. So 0.1 s later the first is gone and the second is not. The second close adds
  // nothing, and the request to show the screen again waits until it has left.
  Wait(0.06);
  close(MenuType::InsufficientBalance);
  close(MenuType::InsufficientBalance);
  MenuManager::Navigate(MenuType::InsufficientBalance);
  Wait(0.1);
  EXPECT_EQ(Told(), "!Settings !InsufficientBalance -Settings Settings>Main ");
  Wait(0.1);
  EXPECT_EQ(Told(),
            "-InsufficientBalance InsufficientBalance>Main "
            "?InsufficientBalance +InsufficientBalance *InsufficientBalance Main>InsufficientBalance ");
  close(MenuType::InsufficientBalance);
  close(MenuType::Main);
  Wait(0.2);
  EXPECT_EQ(InView(), "Main ");
  EXPECT_FALSE(manager->IsNavigating());
}

TEST_F(MenuTest, AScreenThatFailsCostsOnlyItself) {
  OpenMain();
  MenuManager::Navigate(MenuType::Settings);
  Told();
  MenuManager::ReturnPreviousMenu();
  // Settings is still fading, so these three requests wait and are then taken in order. A missing
  // prefab or a throwing hook costs that one request, and the next is tried. Result gets as far as
  // its ? and sends no change event.
  MenuManager::Navigate(MenuType::VontraReclaim);
  MenuManager::Navigate(MenuType::Result);
  MenuManager::Navigate(MenuType::LevelUp);
  Wait(0.2);
  EXPECT_EQ(Told(),
            "!Settings -Settings Settings>Main "
            "[Navigation: File not found: Prefabs/Menu/VontraReclaim (FileNotFound)] "
            "?Result [(anonymous namespace)::FakeMenu::Show: hook (std::runtime_error)] "
            "?LevelUp +LevelUp *LevelUp Main>LevelUp ");
  // LevelUp throws at ! and doesn't reach -, yet the change to Main is reported and the screen
  // leaves the view, so nothing blocks the game.
  MenuManager::ReturnPreviousMenu();
  EXPECT_EQ(Told(),
            "!LevelUp [(anonymous namespace)::FakeMenu::Hide: hook (std::runtime_error)] LevelUp>Main ");
  EXPECT_EQ(InView(), "Main ") << "nothing lies over the game";
  EXPECT_FALSE(manager->IsNavigating());

  MenuManager::Navigate(MenuType::Store);
  manager->GetMenu(MenuType::Store)->node().Destroy();
  MenuManager::Navigate(MenuType::Store);
  EXPECT_EQ(InView(), "Main Store ") << "a destroyed screen is built again";
}

TEST_F(MenuTest, TheInAnimationBelongsToOneShowing) {
  OpenMain();
  MenuManager::Navigate(MenuType::Store);
  auto& store = *manager->GetMenu(MenuType::Store);
  // The first showing gets the screen built, and closing it keeps the instance, so the animation
  // added to it below is played by the later showings.
  MenuManager::ReturnPreviousMenu();
  auto& grow = store.node().Add<ScaleAnimation>();
  grow.duration = 0.2s;
  grow.to = {1, 1};
  store.inAnimation = grow;
  Told();

  MenuManager::Navigate(MenuType::Store);
  Wait(0.1);
  MenuManager::ReturnPreviousMenu();
  MenuManager::Navigate(MenuType::Store);
  // This is 0.25 s after the first opening but 0.15 s after the second. If the 0.2 s animation of
  // the first showing had gone on, its * would be in the string by now.
  Wait(0.15);
  EXPECT_EQ(Told(), "?Store +Store Main>Store !Store -Store Store>Main ?Store +Store Main>Store ");
  Wait(0.1);
  EXPECT_EQ(Told(), "*Store ");

  MenuManager::ReturnPreviousMenu();
  MenuManager::Navigate(MenuType::Store);
  Told();
  store.node().Destroy();
  Wait(0.3);
  EXPECT_EQ(Told(), "");
}

// Between two popups the game doesn't show.
TEST_F(MenuTest, OneShadeStaysWhilePopupsFollowEachOther) {
  OpenMain();
  const Graphic& shade = *root.Descendant("Shade")->Get<Graphic>();
  MenuManager::Navigate(MenuType::Settings);
  Wait(0.3);
  const float dark = shade.color.a;
  EXPECT_GT(dark, 0.5f);
  MenuManager::Navigate(MenuType::InsufficientBalance, {}, true);
  for (int frame = 0; frame < 30; ++frame) {
    // Wait rounds up to one frame of 1/60 s, so the 30 rounds cover 0.5 s, well beyond the 0.12 s
    // in which Settings fades. The exact comparison catches a dip of a single frame.
    Wait(0.01);
    EXPECT_EQ(shade.color.a, dark) << "frame " << frame;
  }
  EXPECT_EQ(InView(), "Main InsufficientBalance ");
  MenuManager::ReturnPreviousMenu();
  Wait(0.3);
  EXPECT_EQ(shade.color.a, 0);
}

TEST_F(MenuTest, APopupThatIsClosedWhileItComesFadesFromWhereItIs) {
  OpenMain();
  MenuManager::Navigate(MenuType::Rating);
  auto& popup = *manager->GetMenu(MenuType::Rating);
  MenuManager::ReturnPreviousMenu();
  ComeAndGo(popup);
  const CanvasGroup& group = *popup.Get<CanvasGroup>();
  MenuManager::Navigate(MenuType::Rating);
  Wait(0.1);
  const float reached = group.alpha;
  EXPECT_LT(reached, 0.7f);
  MenuManager::ReturnPreviousMenu();
  // The alpha of the frame before is the upper limit for the next. A fade that started again from
  // full would break it at once, since reached is below 0.7.
  for (float before = reached; popup.IsShowing(); before = group.alpha) {
    Wait(0.01);
    EXPECT_LE(group.alpha, before);
  }
}

TEST_F(MenuTest, ScreensFitTheWindowsShape) {
  struct Row {
    int width, height;
    Vec2 canvas;
  };
  manager->InitializeAsync().Forget();
  // The canvas keeps at least 1080 x 1920 here. The last window is wider in shape, so its height
  // sets the scale: 1920 / 2048 = 0.9375, and the width becomes 1536 * 0.9375 = 1440.
  for (const Row& row :
       {Row{1080, 1920, {1080, 1920}}, {1080, 2400, {1080, 2400}}, {1536, 2048, {1440, 1920}}}) {
    engine.screen.Resize(row.width, row.height);
    EXPECT_LT(Distance(engine.screen.size(), row.canvas), 0.01f) << row.width << " x " << row.height;
  }
}

struct Offer {
  int price = 0;
  bool operator==(const Offer&) const = default;
};
// A std::function can't be compared with another, so this type has no ==. A MenuParam that holds
// it equals its own copies and no separately made Question.
struct Question {
  std::function<void()> answer;
};

TEST(MenuParam, IsEqualByItsValueOrAsTheSameObject) {
  const MenuParam offer = Offer{5}, question = Question{};
  EXPECT_EQ(offer.As<Offer>()->price, 5);
  EXPECT_FALSE(offer.As<Question>() || MenuParam().As<Offer>());
  EXPECT_EQ(offer, MenuParam(Offer{5}));
  EXPECT_EQ(question, MenuParam(question));
  EXPECT_EQ(MenuParam(), MenuParam());
  for (const MenuParam& other : {MenuParam(Offer{6}), question, MenuParam(Question{}), MenuParam()}) {
    EXPECT_FALSE(offer == other);
  }
  EXPECT_FALSE(question == MenuParam(Question{}));
}

}  // namespace
}  // namespace gems
