/*
 * Checks small interface items against the services they depend on: test items that wait for the
 * remote configuration, a relay that raises events by number, and an image that follows the
 * content catalogue. Each test builds its own engine and puts the items on its root. The first one
 * depends on order, as the items have to exist before the configuration is there.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/items/AbTestTextMesh.h"
#include "ui/items/EventRelay.h"
#include "ui/items/SwapImage.h"

namespace gems {
namespace {

// Counts how often it is applied, which is what the time types differ in.
struct CountingItem : BaseAbTestItem {
  int applied = 0;
  void Apply() override { ++applied; }
};

TEST(AbTestItem, ANewPlayersFirstValuesAreWaitedForOnce) {
  Engine engine{{}};
  const auto account = Owned<AccountViewModel>::Make();
  AppContext context;
  context.account = account.get();
  account->InitializeAccount();
  const Task<> synchronized = RemoteConfigManager::InitializeAsync();
  // The items below must be added while the configuration is still on its way, or there would be
  // nothing to wait for.
  ASSERT_FALSE(synchronized.completed());

  const auto add = [&](BaseAbTestItem::TimeType timeType) -> CountingItem& {
    const BuildScope scope;
    auto& item = engine.scene.root().AddChild("Item").Add<CountingItem>();
    item.timeType = timeType;
    return item;
  };
  using TimeType = BaseAbTestItem::TimeType;
  CountingItem &waits = add(TimeType::ConfigSynced), &away = add(TimeType::ConfigSynced);
  const CountingItem &enabled = add(TimeType::Enable), &created = add(TimeType::Create),
                     &manual = add(TimeType::Manual);
  // Off and on again: Enable applies each time, so twice in all, while Create applies once. The
  // waiting item must not use its return to apply early.
  for (const CountingItem* item : std::initializer_list<const CountingItem*>{&waits, &enabled, &created}) {
    item->node().SetActive(false);
    item->node().SetActive(true);
  }
  away.node().SetActive(false);
  EXPECT_EQ(waits.applied, 0);
  // At most 1000 frames, 20 s in the game, so that a configuration that does not come fails the
  // test instead of hanging it.
  for (int i = 0; i < 1000 && !synchronized.completed(); ++i) engine.Frame(0.02);
  // Another change, raised by hand. The waiting item must still have been applied just once, and
  // the inactive one not at all.
  RemoteConfigManager::OnConfigChanged()();
  EXPECT_EQ(waits.applied, 1);
  EXPECT_EQ(away.applied, 0);
  EXPECT_EQ(enabled.applied, 2);
  EXPECT_EQ(created.applied, 1);
  EXPECT_EQ(manual.applied, 0);

  away.node().SetActive(true);
  EXPECT_EQ(away.applied, 1) << "the values are there by now";
  EXPECT_EQ(away.StateByConfig(), AbTestUiState::A);
}

TEST(EventRelay, RaisesTheEventOfThatNumber) {
  Engine engine{{}};
  auto& relay = engine.scene.root().Add<EventRelay>();
  relay.events.resize(2);
  int heard = 0;
  relay.events[1].Add(relay, [&] { ++heard; });
  // With two events, -1 and 2 lie outside and are passed over, 0 has no listener, and 1 is heard
  // once.
  for (int index : {-1, 0, 1, 2}) relay.EventTriggered(index);
  EXPECT_EQ(heard, 1);
}

TEST(SwapImage, ShowsWhatTheCatalogueHasAndTheDefaultWithoutAKey) {
  Engine engine{{}};
  AppLocal<ContentCatalogue>() = ContentCatalogue({{"gold.surface", "art/gem-m"}});
  auto& swap = engine.scene.root().Add<SwapImage>();
  swap.image = engine.scene.root().Add<Image>("art/chip");
  // The order matters. "gold" is found as "gold.surface", "silver" is not in the catalogue and
  // leaves the picture of the row before, and a blank key brings back the one the image began
  // with.
  for (const auto& [key, picture] :
       {std::pair{"gold", "art/gem-m"}, {"silver", "art/gem-m"}, {" ", "art/chip"}}) {
    swap.Load(key);
    EXPECT_EQ(swap.image->sprite, Sprite::Load(picture)) << key;
  }
}

}  // namespace
}  // namespace gems
