#include "demo/DemoScreen.h"
#include "platform/controls/RecyclingList.h"

namespace gems::demo {
namespace {

constexpr int kPlayers = 10'000;
constexpr Seconds kScroll = 1.2s;

class RankRow : public ListRow {
 public:
  Ref<Text> rank, name;
  Ref<AmountText> score;

  void OnFill(RecyclingList& list, int index) override {
    ListRow::OnFill(list, index);
    constexpr const char* kNames[] = {"Nova", "mirabel", "Old-Fox", "Kiko", "ThunderPea", "lumen", "Zaza"};
    rank->SetText(std::to_string(index + 1));
    name->SetText(std::string(kNames[index % 7]) + "_" + std::to_string(index * 37 % 100));
    score->ShowAmount(int64_t{kPlayers - index} * (kPlayers - index) * 13);
    SetTone(*rank, index < 3 ? Tone::Warm : Tone::Dim);
  }
};

void BuildRankRow(Node& row) {
  row.SetAnchors({0.5f, 1}, {0.5f, 1});
  row.SetSize({1016, 120});
  Node& card = RowCard(row, Place::Center({}, {1016, 112}));
  auto& shown = row.Add<RankRow>();
  shown.rank = Label(card, Place::Left({30, 0}, {150, 80}), "", Type::Row);
  shown.name = Label(card, Place::Left({210, 0}, {430, 80}), "", Type::Row.Left());
  shown.name->style.tags = false;
  shown.score = GemAmount(card, Place::Right({-36, 0}, {330, 80}), 0, Type::Value.Right());
}

class ListPage : public Component {
 public:
  Ref<RecyclingList> list;

  void OnStart() override { list->Setup(kPlayers); }
  void ToTop() { list->ScrollTo(0, kScroll); }
  void ToMiddle() { list->ScrollTo(kPlayers / 2, kScroll, RecyclingList::Align::Center); }
  void ToEnd() { list->ScrollTo(kPlayers - 1, kScroll, RecyclingList::Align::End); }
};

}  // namespace

void BuildListPage(Node& page) {
  auto& shown = page.Add<ListPage>();
  const auto frame = ScrollFrame(page, {.bottom = 190, .top = 170});
  shown.list = frame.view.node().Add<RecyclingList>();
  shown.list->spacing = 12;
  shown.list->rowTemplate = frame.content.Build("Row", BuildRankRow);

  Plain(page, Place::Bottom({-346, 40}, {324, 112}), "First").onClick.Add(shown, &ListPage::ToTop);
  Plain(page, Place::Bottom({0, 40}, {324, 112}), "5.000th").onClick.Add(shown, &ListPage::ToMiddle);
  Plain(page, Place::Bottom({346, 40}, {324, 112}), "Last").onClick.Add(shown, &ListPage::ToEnd);
}

}  // namespace gems::demo
