/*
 * Builds the strip of multipliers and keeps it readable at any length. AddHits puts together the
 * band, its scroll view, a hidden template and two fades; CreateItems then makes the items, puts
 * them into their plain look and has FitItems space them. An item changes its look by showing or
 * hiding two panels over its body and by changing the tones of its writing. OnLateUpdate lets the
 * fades follow the scroll position.
 */
#include "games/board/cells/HitController.h"

#include <algorithm>

#include "platform/canvas/RectMask.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kHeight = 110, kItemWidth = 120;
constexpr float kGap = 30, kSide = 40;  // between the items, and beside them
constexpr float kLeastGap = 8, kLeastSide = 16;

}  // namespace

void HitItem::Setup(int hit, float multiplier) {
  hitCountText->SetText(Localized("MINE.HIT_ITEM.HIT_COUNT", hit));
  multiplierText->SetText(Format("x{0:0.##}", multiplier));
}

void HitItem::MarkAchieved() {
  // The arrow keeps its tone here; it turns warm only in MarkSkipped.
  Light(0, 1);
  SetTone(*hitCountText, Tone::WarmInk);
  SetTone(*multiplierText, Tone::WarmInk);
}

void HitItem::MarkSkipped() {
  Light(1, 0);
  SetTone(*hitCountText, Tone::Warm);
  SetTone(*multiplierText, Tone::Warm);
  SetTone(*arrow, Tone::Warm);
}

void HitItem::ResetItem() {
  Light(0, 0);
  SetTone(*hitCountText, Tone::Dim);
  SetTone(*multiplierText, Tone::Ink);
  SetTone(*arrow, Tone::Dim);
}

// At once, as the writing changes its colour: half lit, it couldn't be read.
void HitItem::Light(float passedAlpha, float achievedAlpha) {
  passed->color.a = passedAlpha;
  achieved->color.a = achievedAlpha;
}

void HitController::CreateItems(const std::vector<float>& multipliers) {
  RemoveItems();
  for (int i = 0; i < std::ssize(multipliers); ++i) {
    const float multiplier = multipliers[i];
    // For {0, 1.5, 0, 2} there are items for 2 and 4 gems. AddItem gets the index in the list, not
    // the place in the row, which matches the step CellMachine passes on, counted from 0.
    if (multiplier > 0) AddItem(i).Setup(i + 1, multiplier);
  }
  ResetItems();
  // Needs all items in the row, since the gap depends on their number.
  FitItems();
}

// When they are only a little too many, they move together and do without arrows.
void HitController::FitItems() {
  const std::vector<HitItem*> items = scrollView->content->GetAllInChildren<HitItem>();
  const float count = static_cast<float>(items.size()), room = scrollView->viewport().Width();
  // In a room of 1080, 7 items would leave 34.7 and get the full 30, 8 items get 12.6, and 9 come
  // out at -4, so that they scroll with the full gap. A count of 1 divides by zero, which in
  // floats gives infinity and is cut to 30.
  const float gap = std::min((room - 2 * kLeastSide - count * kItemWidth) / (count - 1), kGap);
  const bool areAllSeen = gap >= kLeastGap;
  auto& row = *scrollView->content->Get<RowLayout>();
  row.spacing = areAllSeen ? gap : kGap;
  // What is left is shared by both sides: 8 items in 1080 take 960 and their gaps 88, which leaves
  // 16 on each.
  row.padding.left = row.padding.right =
      areAllSeen ? (room - count * kItemWidth - (count - 1) * gap) / 2 : kSide;
  // The exact comparison holds because min returns kGap itself. The last item has nothing to point
  // to.
  for (const HitItem* item : items)
    item->arrow->node().SetActive(row.spacing == kGap && item != items.back());
}

void HitController::OnLateUpdate() {
  // With 400 hidden and the position at 0.05, 20 lie before the window: the left fade is half lit
  // and the right one full. If all fits, hidden isn't above 0 and both stay out.
  const float hidden = scrollView->content->Width() - scrollView->viewport().Width();
  const float before = hidden * scrollView->NormalizedPosition().x;
  fadeBefore->color.a = std::clamp(before / kSide, 0.0f, 1.0f);
  fadeAfter->color.a = std::clamp((hidden - before) / kSide, 0.0f, 1.0f);
}

// --- How it looks

namespace {

void BuildHitItem(Node& node) {
  node.SetSize({kItemWidth, 92});
  auto& item = node.Add<HitItem>();
  const Place box = Place::Center({}, {kItemWidth, 84});
  AddBody(node, "Body", box, 32, [](const Mood& mood) {
    return Panel::Layers{{.fill = mood.raised.WithAlpha(0.45f)}, Bodies::Rim(mood.light, 0.12f, 0.16f)};
  });
  item.passed = AddBody(node, "Passed", box, 32, [](const Mood& mood) {
                  return Panel::Layers{{.fill = Mix(mood.body, Warm::Deep, 0.16f)},
                                       Bodies::Rim(Warm::Main, 0.3f, 0.8f)};
                }).Get<Panel>();
  // Higher than the box by 8, so a reached item stands out by 4 above and below.
  item.achieved = AddBody(node, "Achieved", Place::Center({}, {kItemWidth, 92}), 34, [](const Mood& mood) {
                    Panel::Layers layers = Bodies::WarmPill(mood);
                    layers.insert(layers.begin(), Bodies::Shine(Warm::Deep.WithAlpha(0.9f), 0, 50, 0));
                    return layers;
                  }).Get<Panel>();
  item.passed->color.a = item.achieved->color.a = 0;
  item.hitCountText = Label(node, Place::Center({0, 19}, {108, 36}), "", Type::Label);
  item.multiplierText = Label(node, Place::Center({0, -17}, {108, 46}), "", Type::Row.Sized(40));
  // Half an item is 60 and half the full gap 15, so 75 is the middle of that gap. FitItems hides
  // the arrow in narrower ones.
  item.arrow = Picture(node, Place::Center({75, 0}, {34, 34}), "art/i-next", Tone::Dim);
}

// Into the dark at one end.
Panel& AddFade(Node& band, const Place& place, float degrees) {
  Node& fade = band.AddChild("Fade", place);
  fade.SetRotation(degrees);
  Panel& dark = Dress(fade, 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = {mood.abyss.WithAlpha(0.95f), mood.abyss.WithAlpha(0)}}};
  });
  // Otherwise it would catch the drags meant for the row beneath it.
  dark.touchable = false;
  return dark;
}

}  // namespace

HitController& AddHits(Node& screen) {
  Node& band = AddBody(screen, "Hits", Place::Top({0, -164}, {0, kHeight}), 0, [](const Mood& mood) {
    const Color line = mood.light.WithAlpha(0.25f);
    // Each line is a fill inset by all but 3 of the height, one left at the top edge and one at
    // the bottom.
    return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.55f)},
                         {.fill = line, .inset = {.bottom = kHeight - 3}},
                         {.fill = line, .inset = {.top = kHeight - 3}}};
  });
  band.SetAnchors({0, 1}, {1, 1});

  Node& window = band.AddChild("Window", Stretch{});
  // The mask reaches 30 beyond the window above and below, so the row is cut at its sides but a
  // glow over its edges isn't.
  window.Add<RectMask>(Stretch{.bottom = -30, .top = -30});
  window.Add<TouchArea>();
  auto& hits = window.Add<HitController>();
  hits.scrollView = window.Add<ScrollView>();
  hits.scrollView->horizontal = true;
  hits.scrollView->vertical = false;
  Node& content = window.AddChild("Content", Place::Left({}, {0, kHeight}));
  content.Add<RowLayout>();
  // The content grows with its items; the scrolling and the fades go by this width.
  content.Add<ContentSize>(Fits::Width);
  hits.scrollView->content = content;
  hits.itemTemplate = content.Build("Hit", BuildHitItem).Get<HitItem>();
  hits.itemTemplate->node().SetActive(false);

  // A quarter turn makes the 130 run along the row and kHeight across it; half of 130 is 65, so
  // the fade begins right at the end of the band.
  hits.fadeBefore = AddFade(band, Place{.anchor = {0, 0.5f}, .at = {65, 0}, .size = {kHeight, 130}}, 90);
  hits.fadeAfter = AddFade(band, Place{.anchor = {1, 0.5f}, .at = {-65, 0}, .size = {kHeight, 130}}, -90);
  return hits;
}

}  // namespace gems
