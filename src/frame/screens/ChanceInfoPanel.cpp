/*
 * Fills a card with one row for each amount and its chance. OnCreate makes a pool of rows from a
 * template, OnBeforeShow checks and stores the arguments, and OnAfterShow writes them into rows
 * from the pool. BuildChanceInfoPanel has to set the template and the parent of the rows before
 * OnCreate uses them.
 */
#include "frame/screens/ChanceInfoPanel.h"

#include <stdexcept>

#include "frame/screens/HeaderLocalizedEvent.h"
#include "platform/base/Guard.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {

void ChanceInfoListItem::SetData(int index, int64_t amount, float chance) {
  amountText->SetText(LocalizationUtils::Gems(amount));
  // One decimal at most, and none for whole numbers: 12.5 stays 12.5%, and 12 is shown as 12%.
  chanceText->SetText(Format("{0:0.#}%", chance));
  // Rows 0, 2 and 4 get the stronger ground, the ones between the weaker, so neighbours can be
  // told apart.
  backgroundImage->color.a = index % 2 == 0 ? 0.55f : 0.25f;
}

void ChanceInfoPanel::OnCreate() {
  constexpr int kMostRows = 50;
  _pool = ObjectPool<ChanceInfoListItem>(listItemTemplate, *contentParent, 0, kMostRows);
}

void ChanceInfoPanel::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<Args>();
  // Thrown before anything is stored, so the arguments of the last showing stay as they were.
  if (!args) throw std::invalid_argument("Argument of type " + TypeName(typeid(Args)) + " expected");
  UserInterface::OnBeforeShow(param);
  _args = *args;
}

void ChanceInfoPanel::OnAfterShow(const MenuParam& param) {
  UserInterface::OnAfterShow(param);
  PopulateList();
}

void ChanceInfoPanel::PopulateList() {
  // Gives back the rows of the last showing; otherwise the new ones would be added to them.
  _pool.ResetPool();
  int index = 0;
  for (const auto& [amount, chance] : _args.ChancesByAmount) {
    ChanceInfoListItem& row = *_pool.GetObject();
    // A reused row may stand anywhere among its siblings, and the column follows their order.
    // Moving each to the end keeps the order of the arguments.
    row.node().SetAsLastSibling();
    row.SetData(index++, amount, chance);
  }
}

// --- The panel

namespace {

void BuildRow(Node& row) {
  row.SetPlace(Place{.size = {808, 84}});
  auto& item = row.Add<ChanceInfoListItem>();
  item.backgroundImage = Dress(row, 28, [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss}}; });
  item.amountText = Label(row, Place::Left({32, 0}, {460, 84}), {}, Type::Value.Left());
  item.chanceText = Label(row, Place::Right({-32, 0}, {260, 84}), {}, Type::Value.Toned(Tone::Dim).Right());
}

}  // namespace

void BuildChanceInfoPanel(Node& panel) {
  auto& chances = panel.Add<ChanceInfoPanel>();
  panel.SetPlace(Stretch{});
  Node& card = Popup(panel);
  card.Add<FitsRoom>().margin = 172;  // a wheel may have many slices, and adverts stand below
  panel.Get<Canvas>()->order = 1;     // also above the tabs and the close button of the wheels
  AddHeader(card, "FORTUNE_WHEEL.CHANCES", Type::CardTitle.Left());
  CloseButton(card, Spots::CardCorner).onClick.Add(chances, &ChanceInfoPanel::HideButtonClicked);

  Node& list = card.AddChild("List", Place{.size = {808, 0}});
  list.Add<ColumnLayout>(Flow{.spacing = 8});
  // The height of 0 above is only a start and follows the rows: three of 84 with gaps of 8 make
  // 268.
  list.Add<ContentSize>(Fits::Height);
  chances.contentParent = list;
  Node& row = list.Build("Row", BuildRow);
  // Only the pattern for the pool, never a row of the list itself.
  row.SetActive(false);
  chances.listItemTemplate = row.Get<ChanceInfoListItem>();
  ComeAndGo(chances, card);
}

}  // namespace gems
