/*
 * Shows the flags in a grid of five columns, with a large preview of the chosen one above. The
 * choice lives in one string: Choose() sets it, updates the preview and refills the grid, and
 * FillRow() then compares the code of each cell with it. A tap on a cell leads back to Choose().
 * Nobody outside is told; the owner reads chosen() when it wants the result.
 */
#include "features/leaderboard/FlagPicker.h"

#include <algorithm>

#include "features/leaderboard/ListBelowHero.h"
#include "foundation/util/StringUtils.h"
#include "platform/draw/Flags.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kColumns = 5;
constexpr Vec2 kFlag{152, 107}, kCell{196, 152};

// One flag to choose.
class FlagOption : public Component {
 public:
  Ref<FlagPicture> flag;
  Ref<Panel> rim;  // of the chosen one

  void Show(const std::string& countryCode, bool isChosen) {
    // Stores the new code and compares the old one with it. A cell that keeps its flag grows or
    // shrinks in 0.15 s, while one that scrolling gave another flag takes its size at once.
    const bool wasHere = std::exchange(_countryCode, countryCode) == countryCode;
    flag->Show(countryCode);
    // The grid shows one flag after the other here; only a choice is seen to happen.
    rim->SetEnabled(isChosen);
    // A tween left from the previous flag would go on changing the scale.
    KillTweens(node());
    Tween::Scale(node(), isChosen ? 1.2f : 1, wasHere ? 0.15s : 0s, Ease::OutQuad);
  }
  const std::string& countryCode() const { return _countryCode; }

 private:
  std::string _countryCode;
};

}  // namespace

void FlagPicker::OnCreate() { grid->onFill.Add(*this, &FlagPicker::FillRow); }

void FlagPicker::Open(std::string_view countryCode) {
  const auto& codes = Flags::Codes();
  grid->Setup(static_cast<int>(codes.size()));
  Choose(countryCode);
  const auto chosen = std::ranges::find(codes, _chosen);
  // A code that isn't in the list stays chosen, but there is no row to jump to.
  if (chosen == codes.end()) return;
  // Counts rows, not flags: with five in a row, flag 37 is in row 37 / 5 = 7.
  grid->JumpTo(static_cast<int>(chosen - codes.begin()) / grid->itemsPerRow, RecyclingList::Align::Center);
}

void FlagPicker::Choose(std::string_view countryCode) {
  // FillRow() compares the codes exactly, so capitals would leave no cell marked.
  _chosen = StringUtils::ToLower(countryCode);
  preview->Show(_chosen);
  grid->Refill();
}

void FlagPicker::FillRow(int index, ListRow& row) {
  // The index is that of a row: row 3 begins with code 3 * 5 = 15.
  auto code = Flags::Codes().begin() + index * grid->itemsPerRow;
  for (Node* item : static_cast<GridRow&>(row).Items()) {
    item->Get<FlagOption>()->Show(*code, *code == _chosen);
    ++code;
  }
}

FlagPicker& AddFlagPicker(Node& screen) {
  Node& panel = screen.AddChild("Flags", Stretch{});
  auto& picker = panel.Add<FlagPicker>();
  Glow(panel, Place::Top({0, -120}, {900, 640}), MoodOf(screen).light.WithAlpha(0.25f));
  picker.preview = AddFlag(panel, Place::Top({0, -214}, {420, 295}));

  const auto list = ListBelowHero(panel, Stretch{.bottom = 400, .top = 560});
  picker.grid = list.view.node().Add<RecyclingList>();
  picker.grid->itemsPerRow = kColumns;
  picker.grid->rowTemplate = list.content.Build("Row", [&picker](Node& row) {
    row.SetPlace(Place{.size = {kColumns * kCell.x, kCell.y}});
    row.Add<GridRow>();
    for (int column = 0; column < kColumns; ++column) {
      // Centres the columns on the row: column 0 is at (0 - 2) * 196 = -392, column 2 at 0 and
      // column 4 at 392.
      const float x = (static_cast<float>(column) - (kColumns - 1) / 2.0f) * kCell.x;
      Node& item = row.AddChild("Option", Place::Center({x, 0}, kFlag));
      auto& option = item.Add<FlagOption>();
      option.rim = Dress(item, 18, [](const Mood&) {
        return Panel::Layers{Bodies::Shine(Warm::Deep.WithAlpha(0.6f), 0, 40, 0),
                             {.fill = {Warm::Light, Warm::Main}, .inset = Stretch::All(-7)}};
      });
      option.flag = AddFlag(item, Place::Center({}, kFlag));
      item.Add<TouchArea>();
      item.Add<UnseenLook>();
      // Asks for the code at the tap, since a cell shows different flags in turn.
      item.Add<Button>().onClick.Add(option, [&] { picker.Choose(option.countryCode()); });
    }
  });
  return picker;
}

}  // namespace gems
