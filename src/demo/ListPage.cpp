/*
 * Scrolls through ten thousand made-up players with rows that are filled again for each index, and
 * has two more rows for the player's own place. RankRow derives all it shows from the index, so a
 * row keeps nothing of the player it showed before. BuildListPage sets the list up, ListPage gives
 * it the count on start, and the buttons then scroll it to the first, the own or the last row.
 */
#include "demo/DemoScreen.h"
#include "ui/widgets/PinnedRowListView.h"

namespace gems::demo {
namespace {

constexpr int kPlayers = 10'000, kOwn = 4999;
constexpr Seconds kScroll = 1.2s;

class RankRow : public ListRow {
 public:
  Ref<Node> card, ownCard;
  Ref<Text> rank, name;
  Ref<AmountText> score;

  void OnFill(RecyclingList& list, int index) override {
    ListRow::OnFill(list, index);
    Show(index);
  }
  // Apart from OnFill, so that a pinned row, which no list fills, can show a player too. Index
  // 4999 gives rank 5000 and the name mirabel_63.
  void Show(int index) {
    constexpr const char* kNames[] = {"Nova", "mirabel", "Old-Fox", "Kiko", "ThunderPea", "lumen", "Zaza"};
    rank->SetText(std::to_string(index + 1));
    name->SetText(std::string(kNames[index % 7]) + "_" + std::to_string(index * 37 % 100));
    // Falls with the rank, from 1.3 billion at index 0 to 13 at the last one. The first factor is
    // 64 bits wide, which makes the whole product so.
    score->ShowAmount(int64_t{kPlayers - index} * (kPlayers - index) * 13);

    const bool isOwn = index == kOwn;
    // Both cards lie in the same place, and one of them is on. Each call sets both, as a reused
    // row may have been the own one before.
    card->SetActive(!isOwn);
    ownCard->SetActive(isOwn);
    SetTone(*rank, isOwn ? Tone::WarmInk : index < 3 ? Tone::Warm : Tone::Dim);
    SetTone(*name, isOwn ? Tone::WarmInk : Tone::Ink);
    SetTone(*score->text, isOwn ? Tone::WarmInk : Tone::Ink);
  }
};

void BuildRankRow(Node& row) {
  row.SetAnchors({0.5f, 1}, {0.5f, 1});
  row.SetSize({1016, 120});
  auto& shown = row.Add<RankRow>();
  shown.card = RowCard(row, Place::Center({}, {1016, 112}));
  shown.ownCard = AddBody(row, "Own", Place::Center({}, {1016, 112}), 44, Bodies::OwnRow);
  shown.rank = Label(row, Place::Left({30, 0}, {150, 80}), "", Type::Row);
  shown.name = Label(row, Place::Left({210, 0}, {430, 80}), "", Type::Row.Left());
  shown.name->style.tags = false;
  shown.score = GemAmount(row, Place::Right({-36, 0}, {330, 80}), 0, Type::Value.Right());
}

Node& AddPinnedRow(Node& page, const Place& place) {
  Node& row = page.AddChild("Pinned");
  BuildRankRow(row);
  // Must come after BuildRankRow, which sets anchors and a size of its own for a row in the list.
  row.SetPlace(place);
  row.Get<RankRow>()->Show(kOwn);
  row.SetActive(false);
  return row;
}

class ListPage : public Component {
 public:
  Ref<PinnedRowListView> list;

  void OnStart() override { list->Setup(kPlayers); }
  void ToTop() { list->ScrollTo(0, kScroll); }
  void ToOwn() { list->ScrollTo(kOwn, kScroll, RecyclingList::Align::Center); }
  void ToEnd() { list->ScrollTo(kPlayers - 1, kScroll, RecyclingList::Align::End); }
};

}  // namespace

void BuildListPage(Node& page) {
  auto& shown = page.Add<ListPage>();
  // The margins match the offsets of the pinned rows below, 170 from the top and 190 from the
  // bottom, so these lie over the ends of the list.
  const auto frame = ScrollFrame(page, {.bottom = 190, .top = 170});
  shown.list = frame.view.node().Add<PinnedRowListView>();
  shown.list->userDataIndex = kOwn;
  shown.list->pinnedTopRow = AddPinnedRow(page, Place::Top({0, -170}, {1016, 120}));
  shown.list->pinnedBottomRow = AddPinnedRow(page, Place::Bottom({0, 190}, {1016, 120}));
  shown.list->spacing = 12;
  shown.list->rowTemplate = frame.content.Build("Row", BuildRankRow);

  Plain(page, Place::Bottom({-346, 40}, {324, 112}), "First").onClick.Add(shown, &ListPage::ToTop);
  Plain(page, Place::Bottom({0, 40}, {324, 112}), "5.000th").onClick.Add(shown, &ListPage::ToOwn);
  Plain(page, Place::Bottom({346, 40}, {324, 112}), "Last").onClick.Add(shown, &ListPage::ToEnd);
}

}  // namespace gems::demo
