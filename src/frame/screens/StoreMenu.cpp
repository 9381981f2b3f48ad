/*
 * Builds the gem store and the remove-ads card, and tops up the balance of a player who leaves
 * with too little. Both screens work alike: a StoreItemLoader makes the product tiles from hidden
 * templates, and a StoreByState swaps between products, spinner and retry as the catalogue comes
 * in. The loader sits within the part that is shown when the catalogue is ready, so the list is
 * filled when that part is switched on. RemoveAdsMenu inherits the showing and leaving of
 * StoreMenu, the gift included.
 */
#include "frame/screens/StoreMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "frame/screens/HeaderLocalizedEvent.h"
#include "frame/screens/Host.h"
#include "frame/screens/StoreByState.h"
#include "frame/screens/StoreItemLoader.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/data/Amounts.h"
#include "services/analytics/AnalyticFactory.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {

void StoreMenu::OnAfterShow(const MenuParam& param) {
  restoreBtn->SetActive(false);
  BaseMenu::OnAfterShow(param);
  AnalyticFactory::Instance().StoreOpen();
}

void StoreMenu::OnBeforeHide() {
  BaseMenu::OnBeforeHide();
  const AccountViewModel& account = Account();
  if (account.HasEnoughBalanceForPlay()) return;
  // With a minimum of 500 and a balance of 120 the gift is 380, just enough for one more game. The
  // subtraction stops at the limits of the type instead of wrapping around.
  const int64_t missing = SubtractSaturated(account.MinBalanceForPlay, account.SoftCurrencyBalance());
  // Uses the event for purchased gems, but with a place of its own that tells the gift from a
  // purchase.
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, missing}},
                          .Place = EconomyPlace::InsufficientBonusStore});
}

void StoreMenu::OnRestoreBtnClicked() { PurchaseService::Get().RestorePurchases(); }

// A purchase may end while the screen leaves.
void RemoveAdsMenu::OnEnable() { Subscribe(&RemoveAdsMenu::OnPurchaseComplete); }

// --- The screens

namespace {

// What stands in for the products while there are none: first a sign of waiting, then `retry`.
void AddStates(Node& parent, Node& products, Node& retry, Button& tryAgain) {
  using State = StoreByState::State;
  // Sits above the parts that it switches, so it stays on and keeps listening whichever of them is
  // shown.
  auto& states = parent.Add<StoreByState>();
  // A retry runs the same check as switching on: still without a catalogue, it goes back to the
  // spinner and, with useAutoLoad, loads again.
  tryAgain.onClick.Add(states, &StoreByState::OnRetryBtnClicked);
  Node& loading = parent.AddChild("Loading", Stretch{});
  Spinner(loading, Place::Center({}, {160, 160}));
  states.menuState.Add(State::Ready, {products});
  states.menuState.Add(State::Loading, {loading});
  states.menuState.Add(State::Retry, {retry});
  // Set after all three parts are known, so the screen starts with the spinner until OnEnable has
  // looked at the catalogue.
  states.menuState.Set(State::Loading);
}

// Builds a tile for a loader to copy and switches it off, so that the template itself is not seen
// in the screen. Item must be the component that `build` adds, because it is looked up by that
// type.
template <typename Item>
Ref<Item> BuildTemplate(Node& screen, const char* name, void (*build)(Node&)) {
  Node& tile = screen.Build(name, build);
  tile.SetActive(false);
  return tile.Get<Item>();
}

void AddRestoreButton(StoreMenu& menu, Node& parent, const Place& place) {
  auto& restore = Plain(parent, place, Localized("STORE.RESTORE"));
  restore.onClick.Add(menu, &StoreMenu::OnRestoreBtnClicked);
  menu.restoreBtn = restore.node();
}

}  // namespace

void BuildStore(Node& screen) {
  auto& menu = screen.Add<StoreMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.71f}, .radius = {800, 700}, .strength = 0.14f});

  const auto list = ScrollFrame(screen, {.top = 170});
  list.content.Add<ColumnLayout>(Flow{.spacing = 26, .padding = {0, 180, 0, 16}, .align = {0.5f, 1}});
  // The content is as high as its tiles together, which is what gives the list its length to
  // scroll.
  list.content.Add<ContentSize>(Fits::Height);
  auto& loader = list.view.node().Add<StoreItemLoader>();
  loader.contentParent = list.content;
  loader.storeItemTemplate = BuildTemplate<StoreItem>(screen, "Product", BuildStoreItem);
  loader.bestItemTemplate = BuildTemplate<BestStoreItem>(screen, "BestProduct", BuildBestStoreItem);
  loader.rewardedStoreItemTemplate =
      BuildTemplate<RewardedStoreItem>(screen, "FreeGems", BuildRewardedStoreItem);
  Node& retry = AddSadHost(screen, Localized("STORE.UNAVAILABLE"));
  // The view's parent is switched, not just the view, so the whole frame around the list goes away
  // with the products.
  AddStates(screen, *list.view.node().parent(), retry, Primary(retry, Spots::Play, Localized("STORE.RETRY")));

  BackButton(screen).onClick.Add(menu, &StoreMenu::ReturnPreviousMenu);
  ScreenTitle(screen, Localized("STORE.TITLE"));
  AddPopupBalance(screen, Place::TopRight({-32, -44}, {450, 104}));
  AddRestoreButton(menu, screen, Place::Bottom({0, 40}, Spots::OtherAnswer.size));
  ComeAndGo(menu);
}

void BuildRemoveAds(Node& screen) {
  auto& menu = screen.Add<RemoveAdsMenu>();
  Node& card = Popup(screen);
  AddHostLookingOver(screen, card);
  AddHeader(card, "REMOVE_ADS.TITLE");
  CloseButton(card, Spots::CardCorner).onClick.Add(menu, &RemoveAdsMenu::ReturnPreviousMenu);
  Paragraph(card, Localized("REMOVE_ADS.DESCRIPTION"));

  // Room for a single tile, which is 250 high; a second product would not fit.
  Node& offer = card.AddChild("Offer", Place{.size = {808, 260}});
  Node& products = offer.AddChild("Products", Stretch{});
  products.Add<ColumnLayout>(Flow{.spacing = 20});
  auto& loader = products.Add<StoreItemLoader>();
  // Any place but the store also keeps the free video tile away, so its template is not set here.
  // Without a template for the best product, all tiles are ordinary ones.
  loader.productPlace = ProductPlaces::remove_ads;
  loader.initialPoolSize = 1;
  loader.contentParent = products;
  loader.storeItemTemplate = BuildTemplate<StoreItem>(screen, "Product", BuildRemoveAdsItem);
  Node& retry = offer.AddChild("Retry", Stretch{});
  // The message stands above the middle and the button below it, at 70 and -70.
  Label(retry, Place::Center({0, 70}, {760, 120}), Localized("STORE.UNAVAILABLE"), Type::Body).style.wrap =
      true;
  AddStates(offer, products, retry,
            Plain(retry, Place::Center({0, -70}, Spots::OtherAnswer.size), Localized("STORE.RETRY")));
  AddRestoreButton(menu, card, Spots::OtherAnswer);
  ComeAndGo(menu, card);
}

}  // namespace gems
