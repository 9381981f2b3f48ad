/*
 * Shows the right guesses of a round as a scrolling strip of slots, with the multiplier reached so
 * far beside it. CreateItems lays out one empty slot for each guess the board allows, and TryNext
 * then fills them by index. Each filled slot shows the card the guess was made on, and its marker
 * points on to the next slot with the sign of the guess. AddHiloHistory builds the strip along
 * with the hidden slot that serves as its template.
 */
#include "games/cards/hilo/HiloHistory.h"

#include "platform/canvas/RectMask.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kSlot{124, 134};
constexpr float kGap = 15;
constexpr int kSeenSlots = 5;

}  // namespace

// --- A slot

void HiloHistoryItem::Setup(bool isNextExist) {
  _isNextExist = isNextExist;
  ResetItem();
}

void HiloHistoryItem::ResetItem() {
  achieved->SetActive(false);
  marker->SetActive(false);
}

void HiloHistoryItem::MarkAchieved(const HiloStep& step) {
  const Cards::SuitColors& colors = Cards::ColorsOf(Cards::SuitOf(step.card));
  rim->layers = {Bodies::Rim(colors.bright, 1, 1, 6)};
  rankText->SetText(std::to_string(Cards::RankOf(step.card)));
  rankText->paint = {.color = colors.bright, .outline = 2, .outlineColor = colors.dark};
  multiplierText->SetText(Format("x{0:0.00}", step.multiplier));

  // The five kinds of bet come down to three signs: equals, arrow down and arrow up.
  const bool isSame = step.bet == HiloBet::Same;
  const bool isLower = step.bet == HiloBet::Lower || step.bet == HiloBet::LowerOrSame;
  arrow->SetActive(!isSame);
  arrow->SetRotation(isLower ? 180 : 0);
  equals->SetActive(isSame);
  // The last slot has nothing to point to. With 5 slots, the one at index 4 gets false from `i + 1
  // < count`.
  marker->SetActive(_isNextExist);
  achieved->SetActive(true);
  Tween::Scale(achieved, 1, 0.3s, Ease::OutBack).From(1.15f);
}

// --- The strip

void HiloHistory::CreateItems(int count) {
  RemoveItems();
  for (int i = 0; i < count; ++i) {
    HiloHistoryItem& item = AddItem(i);
    item.Setup(i + 1 < count);
    item.node().SetAsFirstSibling();  // drawn later than the next one, which its marker reaches into
  }
  ResetItems();
  lastMultiplierText->SetText("");
  // Takes back the tone that ShowLost may have left from the round before.
  SetTone(*lastMultiplierText, Tone::Value);
}

void HiloHistory::TryNext(int index, const HiloStep& step) {
  HistoryStrip::TryNext(index, step);
  lastMultiplierText->SetText(Format("x{0:0.00}", step.multiplier));
  // A punch still running is finished first, so that the next one starts from the full size and
  // not from a swollen one.
  CompleteTweens(lastMultiplierText->node());
  Tween::PunchScale(lastMultiplierText->node(), 0.15f, 0.3s, {.vibrato = 1});
}

void HiloHistory::ShowLost() { SetTone(*lastMultiplierText, Tone::Lost); }

// --- How it looks

Node& AddEquals(Node& parent, float width) {
  Node& equals = parent.AddChild("Equals", Place::Center({}, {width, width}));
  for (const float side : {-1.0f, 1.0f}) {
    // A width of 120 gives bars of 96 by 24 at 24 above and below the middle, with a gap of 24
    // between them. They ignore touches, so a tap reaches the button underneath.
    equals.AddChild("Bar", Place::Center({0, side * width * 0.2f}, {width * 0.8f, width * 0.2f}))
        .Add<Panel>(width * 0.1f)
        .touchable = false;
  }
  return equals;
}

namespace {

void BuildSlot(Node& node) {
  node.SetSize(kSlot);
  auto& item = node.Add<HiloHistoryItem>();
  Dress(node, 32, [](const Mood& mood) {
    return Panel::Layers{{.fill = Mix(mood.abyss, mood.body, 0.8f).WithAlpha(0.9f)},
                         Bodies::Rim(mood.light, 0.16f, 0.34f)};
  });

  Node& card = node.AddChild("Achieved", Stretch{.bottom = 2, .top = 2});
  item.achieved = card;
  card.Add<Panel>(32, Panel::Layers{{.fill = Color::Hex(0xB9AC98), .shift = {0, -4}},
                                    {.fill = {Color::Hex(0xFFFEF8), Color::Hex(0xF3EAD6)}}});
  // It has no layers until MarkAchieved draws the rim in the colour of the suit.
  item.rim = card.AddChild("Rim", Stretch{}).Add<Panel>(32);
  item.rankText = Label(card, Place::Center({0, 24}, {110, 70}), "", Lettering{.size = 68});
  item.multiplierText =
      Label(card, Place::Center({0, -33}, {106, 44}), "", Lettering{.size = 38, .tone = Tone::WarmInk});

  // Centred in the gap, (124 + 15) / 2 = 69.5 from the middle of the slot. At 46 wide it covers
  // 15.5 of the slot on either side.
  Node& marker =
      AddBody(node, "Marker", Place::Center({(kSlot.x + kGap) / 2, 0}, {46, 46}), 23, [](const Mood& mood) {
        return Panel::Layers{{.fill = mood.abyss},
                             {.fill = {Mix(mood.light, mood.deep, 0.5f), Mix(mood.light, mood.deep, 0.1f)},
                              .inset = Stretch::All(4)}};
      });
  item.marker = marker;
  item.arrow = Picture(marker, Place::Center({}, {28, 28}), "art/cards/i-up").node();
  item.equals = AddEquals(marker, 26);
}

}  // namespace

HiloHistory& AddHiloHistory(Node& parent, const Place& place) {
  // Five slots and the four gaps between them: 5 * 139 - 15 = 680.
  constexpr float kWindow = kSeenSlots * (kSlot.x + kGap) - kGap;
  Node& well = AddBody(parent, "History", place, 46, Bodies::Well);
  auto& history = well.Add<HiloHistory>();
  history.lastMultiplierText = Label(well, Place::Right({-12, 0}, {180, 90}), "",
                                     Lettering{.size = 66, .tone = Tone::Value, .shadow = 4});

  Node& window = well.AddChild("Window", Place::Left({12, 0}, {kWindow, kSlot.y}));
  // The mask is larger than the window by 10 above and below. A slot that pops in at 1.15 is 149.5
  // high instead of 130 and would otherwise be cut off.
  window.Add<RectMask>(Stretch{.bottom = -10, .right = -kGap, .top = -10});
  window.Add<TouchArea>();
  history.scrollView = window.Add<ScrollView>();
  history.scrollView->horizontal = true;
  history.scrollView->vertical = false;
  Node& content = window.AddChild("Content", Place::Left({}, {0, kSlot.y}));
  // CreateItems puts each new slot first among its siblings, so the row runs in reverse to keep
  // the first guess on the left.
  content.Add<RowLayout>(Flow{.spacing = kGap, .reversed = true});
  // The content starts with no width and grows with its slots, which gives the view something to
  // scroll.
  content.Add<ContentSize>(Fits::Width);
  history.scrollView->content = content;
  history.itemTemplate = content.Build("Slot", BuildSlot).Get<HiloHistoryItem>();
  history.itemTemplate->node().SetActive(false);
  return history;
}

}  // namespace gems
