/*
 * Fills a tile with a product, starts its purchase and celebrates when that succeeds; the builders
 * below make the three kinds of tile. SetProduct keeps the product and writes its amount, bonus
 * and price, and the button hands that same product to PurchaseDelivery. The outcome comes back as
 * an event heard by the tiles that are switched on, so each compares the product's id with its
 * own. Builders may leave out the picture, price or bonus label, and the code then skips that
 * part.
 */
#include "frame/screens/StoreItem.h"

#include <algorithm>

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/StringUtils.h"
#include "frame/screens/BoughtPack.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Screen.h"
#include "platform/data/Strings.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/PurchaseDelivery.h"
#include "ui/effects/GemFlight.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

std::string PackFor(int64_t gems) {
  constexpr int64_t kFrom[] = {10'000, 30'000, 70'000, 200'000};
  // Counts the thresholds that are reached and adds one: 9,999 gems give pack-1, 10,000 give
  // pack-2, 70,000 give pack-4, and 200,000 or more give pack-5.
  return "art/pack-" +
         std::to_string(1 + std::ranges::count_if(kFrom, [&](int64_t from) { return gems >= from; }));
}

}  // namespace

void StoreItem::SetProduct(InAppProduct product) {
  _product = std::move(product);
  // Only the first gem entry of a product counts, here and when the purchase is celebrated.
  const auto gems = std::ranges::find(_product.Items, ProductType::Gem, &ProductItem::ProductType);
  if (gems != _product.Items.end()) {
    diamondTxt->SetText(StringUtils::ToDotNumber(gems->Value));
    if (picture) picture->sprite = Sprite::Load(PackFor(gems->Value));
  }
  UpdateMoreLabel();
  if (priceText) priceText->SetText(_product.Price());
}

void StoreItem::UpdateMoreLabel() {
  if (!moreText) return;
  // Relies on moreLabel being set whenever moreText is, as AddAmount does. Without a bonus the
  // label is hidden as a whole.
  moreLabel->SetActive(_product.MorePercentage > 0);
  moreText->SetText(Localized(moreLabelKey, _product.MorePercentage));
}

void StoreItem::OnPurchaseBtnClicked() { PurchaseDelivery::Buy(_product); }

void StoreItem::OnEnable() {
  // The bonus text is put together here from a key and a number, so it has to be written anew in
  // another language.
  Hear(StringTable::Get().languageChanged, &StoreItem::UpdateMoreLabel);
  Subscribe(&StoreItem::OnPurchaseCompleted);
}

void StoreItem::OnPurchaseCompleted(const PurchaseCompletedEvent& purchase) {
  if (!purchase.IsSuccess || purchase.ProductId != _product.ProductId) return;
  const auto gems = std::ranges::find(_product.Items, ProductType::Gem, &ProductItem::ProductType);
  if (gems == _product.Items.end()) return;
  // A tile with a picture shows the bought pack on its menu, so it must stand somewhere below a
  // BaseMenu. One without, such as the remove-ads tile, lets the gems fly from its amount instead.
  if (picture) return ShowBoughtPack(GetInParents<BaseMenu>()->node(), picture->sprite, gems->Value);
  FlyGemsToBalance(diamondTxt->node());
}

// --- The tiles

namespace {

// The number of gems, and below it what comes on top.
void AddAmount(StoreItem& item, const Place& place, const Lettering& type, float labelHeight) {
  Node& column = item.node().AddChild("Amount", place);
  column.Add<ColumnLayout>(Flow{.spacing = 12, .align = {0, 0.5f}});
  item.diamondTxt = Label(column, {.size = {place.size.x, type.size}}, {}, type.Left());
  item.moreText = BonusLabel(column, {.size = {100, labelHeight}});
  // The text's parent is what gets hidden, so that the label goes along with its words.
  item.moreLabel = item.moreText->node().parent();
}

// Long phones have room for higher rows.
class GrowingRow : public Component {
 public:
  // Keeps the height that the builder gave. Scaling the current height at each OnEnable would make
  // the row grow with every showing.
  void OnCreate() override { _height = node().Height(); }
  void OnEnable() override {
    // A screen 1.1 times as high as the reference turns a row of 200 into 220. Shorter screens
    // keep 200, and the highest stop at 240.
    const float room = Screen::Get().size().y / Screen::kReference.y;
    node().SetSize({node().Width(), _height * std::clamp(room, 1.0f, 1.2f)});
  }

 private:
  float _height = 0;
};

void SetBuyButton(StoreItem& item, Button& button) {
  button.node().name = "Buy";
  button.onClick.Add(item, &StoreItem::OnPurchaseBtnClicked);
  // The button's own label serves as the price, so SetProduct writes over the text it was built
  // with.
  item.priceText = LookOf(button).label;
}

}  // namespace

void BuildStoreItem(Node& tile) {
  tile.SetPlace(Place{.size = {Spots::Width, 200}});
  tile.Add<GrowingRow>();
  Dress(tile, 42, Bodies::Row);
  auto& item = tile.Add<StoreItem>();
  Glow(tile, Place::Left({-20, -12}, {260, 180}), Warm::Deep.WithAlpha(0.5f));
  item.picture = Picture(tile, Place::Left({12, 0}, {196, 192}), "art/pack-1");
  AddAmount(item, Place::Left({236, 0}, {460, 180}), Type::Pack, 56);
  SetBuyButton(item, Plain(tile, Place::Right({-24, 0}, {270, 112}), "Buy"));
}

void BuildBestStoreItem(Node& tile) {
  tile.SetPlace(Place{.size = {Spots::Width, 412}});
  tile.Add<GrowingRow>();
  Dress(tile, 60, Bodies::BestCard);
  // A type of its own lets StoreItemLoader ask its pool for this tile rather than an ordinary one.
  auto& item = tile.Add<BestStoreItem>();
  Glow(tile, Place::Left({-60, 0}, {660, 400}), Warm::Ember.WithAlpha(0.85f));
  item.picture = Picture(tile, Place::Left({44, 0}, {440, 372}), "art/pack-5");
  AddAmount(item, Place::TopLeft({528, -24}, {456, 200}), Type::Win.Sized(104), 64);
  SetBuyButton(item, Primary(tile, Place::BottomRight({-32, 50}, {456, 124}), "Buy"));
}

// Sets neither picture nor bonus label, so SetProduct writes just the amount and the price.
void BuildRemoveAdsItem(Node& tile) {
  tile.SetPlace(Place{.size = {808, 250}});
  auto& item = tile.Add<StoreItem>();
  Node& extra = SideBySide(tile, Place::Top({}, {808, 80}), 12);
  Gem(extra, {.size = {64, 64}}).node().Add<LayoutElement>(Wish{.min = {64, 64}, .preferred = {64, 64}});
  item.diamondTxt = Label(extra, {.size = {100, 80}}, {}, Type::Pack.Toned(Tone::Warm));
  SetBuyButton(item, Primary(tile, Place::Bottom({0, 10}, Spots::MainAnswer.size), "Buy"));
}

}  // namespace gems
