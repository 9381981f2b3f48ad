/*
 * Shows what has been taken as a row of slots that scrolls sideways. AddOrmiskHistory builds the
 * window and a hidden template, OnCreate fills the row with ten empty slots, and each TryNext
 * marks the next one and adds more before they run out.
 */
#include "games/specialty/ormisk/OrmiskHistory.h"

#include <cmath>

#include "platform/canvas/RectMask.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kSlot{136, 88};
constexpr float kRadius = 36;
constexpr int kSeenSlots = 7;

}  // namespace

// Rounds down as the bug's plate does, and takes the sign from the rounded number, so colour and
// text agree: -0.5 is shown as -1% and counts as a loss, 0.7 as 0% and gets no warm fill.
void OrmiskHistoryItem::MarkAchieved(float percent) {
  const auto whole = ToInteger(std::floor(percent));
  const OrmiskSign sign = SignOf(whole);
  const Mood& mood = MoodOf(node());
  multiplierText->SetText(Format("{0}%", whole));
  SetTone(*multiplierText, sign == OrmiskSign::Negative ? Tone::Dim : Tone::Ink);
  achieved->layers = {{.fill = {mood.body, mood.raised}}, Bodies::Rim(mood.light, 0.2f, 0.6f)};
  if (sign == OrmiskSign::Positive) {
    achieved->layers = {{.fill = {Color::Hex(0x6A3420), Color::Hex(0xA84A18)}},
                        Bodies::Rim(Warm::Main, 0.2f, 0.9f)};
  }
  achieved->node().SetActive(true);
  Tween::Scale(achieved->node(), 1, 0.3s, Ease::OutBack).From(1.2f);
}

void OrmiskHistoryController::OnCreate() {
  RemoveItems();
  CreateItems(10);
}

void OrmiskHistoryController::CreateItems(int count) {
  for (int i = 0; i < count; ++i) {
    OrmiskHistoryItem& item = AddItem(_itemCount++);
    // After some hundred takes it is the oldest one, from the other end of the row.
    item.node().SetAsLastSibling();
    item.ResetItem();
  }
}

void OrmiskHistoryController::TryNext(float percent) {
  // Leaves at least one empty slot behind the newest. With 10 slots the tenth call, where _next is
  // 9, adds 5 first.
  if (_next + 1 >= _itemCount) CreateItems(5);
  HistoryStrip::TryNext(_next++, percent);
}

// --- How it looks

namespace {

void BuildSlot(Node& node) {
  node.SetSize(kSlot);
  Dress(node, kRadius, Bodies::Well);
  auto& item = node.Add<OrmiskHistoryItem>();
  Node& achieved = node.AddChild("Achieved", Stretch{});
  item.achieved = achieved.Add<Panel>(kRadius);
  item.multiplierText = Label(achieved, Place::Center({}, kSlot - Vec2{20, 20}), "", Type::Row.Sized(44));
}

}  // namespace

OrmiskHistoryController& AddOrmiskHistory(Node& parent, const Place& place) {
  Node& window = parent.AddChild("History", place);
  // The strip is 88 high, and a new entry starts at 1.2 of its size, 8.8 more above and below. The
  // 10 keep that from being cut.
  window.Add<RectMask>(Stretch::All(-10));
  window.Add<TouchArea>();
  auto& history = window.Add<OrmiskHistoryController>();
  auto& view = window.Add<ScrollView>();
  view.horizontal = true;
  view.vertical = false;
  view.content = window.AddChild("Content", Place::Left({}, {0, kSlot.y}));
  // Seven slots fill the width exactly: in 1000 they take 952, and the 48 left over make six gaps
  // of 8.
  view.content->Add<RowLayout>(Flow{.spacing = (place.size.x - kSeenSlots * kSlot.x) / (kSeenSlots - 1)});
  view.content->Add<ContentSize>(Fits::Width);
  history.scrollView = view;
  history.itemTemplate = view.content->Build("Slot", BuildSlot).Get<OrmiskHistoryItem>();
  history.itemTemplate->node().SetActive(false);
  return history;
}

}  // namespace gems
