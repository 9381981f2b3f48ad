/*
 * Turns a recycling list into a wheel without ends and settles it on one text. Rows count from the
 * bottom while texts count from the top, so positions go through CenteredRow and then
 * LogicalIndex. Scrolling moves the content back into the middle copy and reports the passing
 * text; the end of a drag starts Settle, which waits, glides and then calls Select. StopAndSnap
 * does the same at once. An empty list must be caught before LogicalIndex, which divides by the
 * number of texts.
 */
#include "ui/widgets/SnappyScrollPicker.h"

#include "foundation/components/ServiceManager.h"
#include "platform/app/Clock.h"
#include "platform/canvas/RectMask.h"
#include "ui/feedback/IFeedbackProvider.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"
#include "ui/widgets/NoWheelScrollRect.h"

namespace gems {
namespace {

// Below this the wheel no longer coasts and Settle takes over.
constexpr float kRestingSpeed = 35;  // canvas units a second
constexpr float kTickVolume = 0.4f;

}  // namespace

// --- Setting up

void SnappyScrollPicker::Setup(std::vector<std::string> items, std::optional<int> defaultIndex) {
  // A routine still gliding would end by choosing with the count of the old texts.
  _settling.Stop();
  _items = std::move(items);
  // Without texts there are still three rows, which FillRow leaves blank.
  scrollView->Setup(3 * std::max(1, count()));
  if (_items.empty()) {
    _selectedIndex = 0;
    return onSelectedIndexChanged(0);
  }
  // Of 5 texts the default is 2, of 4 it is 1; a default of 9 among 5 becomes 4. Setting
  // _lastPicked too keeps the jump below from counting as a passing text.
  _selectedIndex = _lastPicked = std::clamp(defaultIndex.value_or((count() - 1) / 2), 0, count() - 1);
  // The row of the choice in the middle copy: with 5 texts and choice 2 it is row 7, and
  // LogicalIndex(7) = 4 - 7 % 5 = 2.
  scrollView->JumpTo(2 * count() - 1 - _selectedIndex, RecyclingList::Align::Center);
}

void SnappyScrollPicker::OnCreate() { scrollView->onFill.Add(*this, &SnappyScrollPicker::FillRow); }

void SnappyScrollPicker::FillRow(int index, ListRow& row) {
  if (auto* item = dynamic_cast<SnappyScrollPickerItem*>(&row))
    item->SetValue(_items.empty() ? "" : _items[LogicalIndex(index)]);
}

// --- Where it stands

int SnappyScrollPicker::LogicalIndex(int row) const { return count() - 1 - row % count(); }

// Row 0 needs the content raised by half of what the window has left over; each further row pulls
// it down by one stride.
float SnappyScrollPicker::PositionOf(int row) const {
  const float window = scrollView->scroll->viewport().Height();
  return (window - scrollView->RowHeight()) / 2 - scrollView->Stride() * static_cast<float>(row);
}

// The inverse of PositionOf, rounded to the nearest row. Content above its starting point counts
// as not scrolled.
int SnappyScrollPicker::CenteredRow() const {
  const float passed = std::max(-scrollView->scroll->content->anchoredPosition().y, 0.0f);
  return static_cast<int>(std::nearbyint((passed + PositionOf(0)) / scrollView->Stride()));
}

// --- Turning

void SnappyScrollPicker::OnEnable() { Hear(scrollView->scroll->onScrolled, &SnappyScrollPicker::OnScrolled); }

void SnappyScrollPicker::OnScrolled(Vec2 /*position*/) {
  if (_items.empty()) return;
  // Goes first, so that the row read next belongs to the middle copy; the text is the same either
  // way.
  TryRecenterLoop();
  const int picked = LogicalIndex(CenteredRow());
  // Many scroll events fall on one row, but only the first of them reports and ticks.
  if (std::exchange(_lastPicked, picked) == picked) return;
  onPassing(picked);
  auto* feedback = ServiceManager::TryGet<IFeedbackProvider>();
  if (!feedback) return;
  if (pickSound) feedback->Feed(pickSound, {.volume = kTickVolume});
  feedback->Feed(HapticPreset::SoftImpact);
}

// By as many rows as there are texts, so that nobody sees it.
void SnappyScrollPicker::TryRecenterLoop() {
  // With 5 texts row 4 becomes row 9 and row 10 becomes row 5. A shift by a whole count leaves row
  // % count() as it was.
  const int row = CenteredRow();
  const int turns = row < count() ? 1 : row >= 2 * count() ? -1 : 0;
  if (turns == 0) return;
  Node& content = *scrollView->scroll->content;
  const float turn = scrollView->Stride() * static_cast<float>(count());
  content.SetAnchoredY(content.anchoredPosition().y - turn * static_cast<float>(turns));
  scrollView->scroll->MovedQuietly();
  scrollView->Refill();
}

void SnappyScrollPicker::OnDragBegin(const Touch& /*touch*/) { _settling.Stop(); }

void SnappyScrollPicker::OnDragEnd(const Touch& /*touch*/) {
  _settling.Stop();
  // Settles only after the finger has gone; a new drag stops it again in OnDragBegin.
  if (onAir() && !_items.empty()) _settling = StartRoutine(Settle());
}

Routine SnappyScrollPicker::Settle() {
  ScrollView& scroll = *scrollView->scroll;
  while (std::abs(scroll.velocity.y) > kRestingSpeed) co_yield OneFrame{};
  scroll.Stop();

  // Fixed before the glide, so that the row it moves to is also the one chosen.
  const int row = CenteredRow();
  const float from = scroll.content->anchoredPosition().y, to = PositionOf(row);
  const Curve glide = Curve::SlowAtBothEnds();
  for (Seconds elapsed{}; elapsed < snapDuration; elapsed += Clock::Get().DeltaTime()) {
    scroll.content->SetAnchoredY(Lerp(from, to, glide.At(elapsed / snapDuration)));
    co_yield OneFrame{};
  }
  // The loop ends before the curve is read at 1, so the exact place is set here.
  scroll.content->SetAnchoredY(to);
  Select(LogicalIndex(row));
}

void SnappyScrollPicker::StopAndSnap() {
  _settling.Stop();
  if (_items.empty()) return;
  scrollView->scroll->Stop();
  const int row = CenteredRow();
  scrollView->scroll->content->SetAnchoredY(PositionOf(row));
  Select(LogicalIndex(row));
}

void SnappyScrollPicker::Select(int index) {
  // The new index is stored before the listeners hear of it, and an unchanged one stays silent.
  if (std::exchange(_selectedIndex, index) != index) onSelectedIndexChanged(index);
}

// --- Its look

void SnappyScrollPickerItem::OnLateUpdate() {
  // From the row over the content to the window; another node in between would break this.
  const Node& window = *node().parent()->parent();
  const float away = node().RectIn(window).center().y - window.LocalRect().center().y;
  // Half a row away gives 0.5, so scale 0.84 and alpha 0.7; from one whole row on it stays at 0.68
  // and 0.4.
  const float rows = Clamp01(std::abs(away) / node().Height());
  label->node().SetScale(Lerp(1.0f, 0.68f, rows));
  label->color.a = Lerp(1.0f, 0.4f, rows);
}

namespace {

void BuildPickerRow(Node& node, float width, float height) {
  node.SetPlace(Place::Bottom({}, {width, height}));
  auto& row = node.Add<SnappyScrollPickerItem>();
  row.label = Label(node, Place::Center({}, {width - 40, height}), "", Type::Value.Sized(height * 0.72f));
}

}  // namespace

SnappyScrollPicker& AddPicker(Node& parent, const Place& place) {
  const BuildScope scope;
  // A third of the height for each row makes three of them visible.
  const Vec2 row{place.size.x - 16, place.size.y / 3};
  Node& well = AddBody(parent, "Picker", place, 48, Bodies::Well);
  AddBody(well, "Band", Place::Center({}, row), 36, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.raised, mood.light, 0.08f), Mix(mood.raised, mood.light, 0.34f)}},
                         Bodies::Rim(mood.ink, 0.3f, 0.9f)};
  });

  Node& window = well.AddChild("Window", Stretch{});
  window.Add<RectMask>();
  Node& content = window.AddChild("Content", Place::Bottom({}, row));
  window.Add<NoWheelScrollRect>().content = content;
  auto& list = window.Add<RecyclingList>();
  list.order = RecyclingList::Order::FromBottom;
  list.rowTemplate = content.Build("Row", BuildPickerRow, row.x, row.y);
  // Comes after the list, because the picker looks it up on its own node while it is being made.
  return window.Add<SnappyScrollPicker>();
}

}  // namespace gems
