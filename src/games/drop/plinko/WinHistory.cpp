/*
 * Shows the latest wins as a column of coloured entries. AddWinHistory builds the hidden well, the
 * column and a template entry; OnCreate makes a pool from that template. From then on each
 * collected chip takes an entry from the pool, fills it from its slot and slides the column down
 * by one place.
 */
#include "games/drop/plinko/WinHistory.h"

#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/Slot.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kMostWins = 20;
constexpr float kStep = 66, kMargin = 8;
constexpr int kSeenWins = 5;

}  // namespace

// The fade runs on the group and the slide on the background inside it, so the slide doesn't
// disturb the position the column gives the entry.
void WinHistoryItem::Setup(Color color, Color textColor, float multiplier) {
  background->layers = {{.fill = color}, Bodies::Rim(Color::White(), 0.15f, 0.55f)};
  multiplierText->SetText(Format("{0}x", multiplier));
  multiplierText->paint.color = textColor;
  Tween::Fade(group, 1, 0.6s, Ease::OutSine).From(0);
  Tween::MoveX(background->node(), 0, 0.5s, Ease::OutBack).From(-50);
}

void WinHistory::OnCreate() {
  // Reads the template and the container, so both must be set before this runs.
  _pool = ObjectPool<WinHistoryItem>(winHistoryItem, *winHistoryContainer, 1, kMostWins);
}

void WinHistory::OnEnable() { Subscribe(&WinHistory::OnChipCollected); }

void WinHistory::OnChipCollected(const SlotCollectedChipEvent& collected) {
  const Slot& slot = *collected.Slot;
  WinHistoryItem& win = *_pool.GetObject();
  // The column is laid out in reverse, so the last sibling is the one on top.
  win.node().SetAsLastSibling();
  // Colours and multiplier are read now, so the entry stays as it is when the slot gets other data
  // later.
  win.Setup(slot.Color(), slot.TextColor(), slot.Multiplier());
  well->SetActive(true);
  // The others make room for it.
  Tween::MoveY(winHistoryContainer, 0, Pace::Enter, Ease::OutCubic).From(kStep);
}

// --- The template

namespace {

void BuildWinHistoryItem(Node& node) {
  node.SetSize({94, kStep - 6});
  auto& item = node.Add<WinHistoryItem>();
  item.group = node.Add<CanvasGroup>();
  Node& background = node.AddChild("Background", Stretch{});
  item.background = background.Add<Panel>(30);
  item.multiplierText = Label(background, Place::Center({}, {82, kStep - 6}), "", Type::Row.Sized(36));
}

}  // namespace

WinHistory& AddWinHistory(Node& screen) {
  const BuildScope scope;
  Place place = Spots::LastWins;
  // Room for five entries: 5 * 66 + 16 - 6 = 340. The 6 is the gap that the last entry doesn't
  // need.
  place.size.y = kStep * kSeenWins + 2 * kMargin - 6;
  auto& history = screen.AddChild("WinHistory", place).Add<WinHistory>();
  history.well = AddBody(history.node(), "Well", Place::Center({}, place.size), 38, Bodies::Well);
  history.well->SetActive(false);  // until there is something in it
  history.well->Add<RectMask>(Stretch{.bottom = 6, .top = 6});
  history.winHistoryContainer = history.well->AddChild("Wins", Stretch{});
  history.winHistoryContainer->Add<ColumnLayout>(
      Flow{.spacing = 6, .padding = {0, 0, 0, kMargin}, .align = {0.5f, 1}, .reversed = true});
  history.winHistoryItem =
      history.winHistoryContainer->Build("Win", BuildWinHistoryItem).Get<WinHistoryItem>();
  // The template lies in the same column as its copies, so it is switched off to stay out of
  // sight.
  history.winHistoryItem->node().SetActive(false);
  return history;
}

}  // namespace gems
