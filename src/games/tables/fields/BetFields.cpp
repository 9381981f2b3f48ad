/*
 * Lays out the betting fields in the lower part of a screen and the room above them, and lights
 * the fields once a round is decided. Both parts hang on the same anchor, so they meet exactly if
 * fieldsTop equals top. From then on BetFields fits its rows to the space in its late update.
 */
#include "games/tables/fields/BetFields.h"

#include <algorithm>

#include "frame/bets/ChipBetButton.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Screen.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Lettering.h"
#include "ui/theme/Theme.h"

namespace gems {
namespace {

constexpr float kPartOfMore = 0.4f;
// Subtracted from offsets at the kPartOfMore anchor, which turns them into heights from the lower
// edge of a reference screen. On a screen 100 taller, the border between fields and room moves up
// by 40.
constexpr float kRest = kPartOfMore * Screen::kReference.y;
constexpr float kTopBar = 150;

}  // namespace

Node& BetFields::AddRow(float leastHeight, float width) {
  Node& row = node().AddChild("Row");
  row.Add<RowLayout>(Flow{.spacing = kGap, .widths = Sizes::Fill, .heights = Sizes::Fill});
  row.Add<LayoutElement>(Wish{.preferred = {width, leastHeight}, .flexible = {width > 0 ? 0.0f : 1.0f, 1}});
  return row;
}

// As large as its parent: first the rows grow, then the letters, too. By then the lobby's column ends above
// them.
void BetFields::OnLateUpdate() {
  constexpr float kRowsAlone = 50, kLargest = 1.1f;  // with room for the longest names
  const Vec2 room = node().parent()->Size();
  // With a _leastHeight of 500, a room of 540 gives 0.98, which is raised to 1, so only the rows
  // grow; a room of 600 gives 550 / 500 = 1.1, the largest scale.
  const float scale = std::clamp((room.y - kRowsAlone) / _leastHeight, 1.0f, kLargest);
  node().SetScale(scale);
  // Divided by the scale, so that the scaled node fills the room exactly.
  node().SetSize(room / scale);
}

BetFields& AddBetFields(Node& screen, float bottom, float top) {
  Node& room = screen.AddChild("Fields");
  room.SetAnchors({0.5f, 0}, {0.5f, kPartOfMore});
  room.SetOffsets({-Spots::Width / 2, bottom}, {Spots::Width / 2, top - kRest});
  // A node of its own, because OnLateUpdate measures the parent and scales only what is inside it.
  Node& rows = room.AddChild("Rows");
  rows.Add<ColumnLayout>(Flow{.spacing = BetFields::kGap, .widths = Sizes::Fit, .heights = Sizes::Fit});
  // The least height is a divisor later on, so top has to be above bottom.
  return rows.Add<BetFields>(top - bottom);
}

Node& AddRoomAboveFields(Node& screen, float fieldsTop) {
  Node& room = screen.AddChild("Room");
  room.SetAnchors({0, kPartOfMore}, {1, 1});
  room.SetOffsets({0, fieldsTop - kRest}, {0, -kTopBar});
  return room;
}

void Highlight(BaseBetButton& button, bool isLit, bool isOwn) {
  constexpr float kOfNobody = 0.35f;
  // The cast is unchecked: whatever is passed in has to be a ChipBetButton.
  auto& field = static_cast<ChipBetButton&>(button);
  field.SetHighlighted(isLit);
  field.warmth->GetOrAdd<CanvasGroup>().alpha = isOwn ? 1 : kOfNobody;
  if (!isLit || isOwn) return;
  SetTone(*field.nameText, Tone::Ink);
  SetTone(*field.oddText, Tone::Warm);
}

// Here a field counts as the player's own only if it brought a gain.
void ShowOutcome(BaseBetButton& field, bool hasWon, int64_t gain) {
  Highlight(field, hasWon, gain > 0);
  field.ShowGain(gain);
  if (gain > 0) Tween::PunchScale(field.node(), 0.1f, 0.4s, {.vibrato = 2, .elasticity = 0.4f});
}

}  // namespace gems
