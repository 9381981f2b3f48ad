/*
 * Builds the fields of a betting table and shows the player's stake, chips and gain on them. Both
 * public builders take the body from AddField, the pile from AddChips and the cover from AddLock,
 * and differ in their layout. Each must fill all the references of ChipBetButton, as its methods
 * use them unchecked. A tap on an open field goes to OnClicked; on a locked one the cover starts
 * the video, and its completion is passed on through onUnlocked.
 */
#include "frame/bets/ChipBetButton.h"

#include "foundation/util/NumberUtils.h"
#include "platform/canvas/Layout.h"
#include "platform/controls/Button.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kRadius = 34;
constexpr Lettering kStake{.outline = 5, .align = TextAlign::Right};

}  // namespace

// Needs unlockButton, which the builders set only near their end, so it must not run before they
// are done.
void ChipBetButton::OnCreate() { unlockButton->VideoCompleted.Add(*this, &ChipBetButton::OnVideoCompleted); }

void ChipBetButton::UpdateData(int64_t myBet, bool isActive) {
  BaseBetButton::UpdateData(myBet, isActive);
  chips->SetActive(myBet > 0);
  stakeText->SetText(myBet > 0 ? NumberUtils::ToAbbreviatedValue(myBet) : "");
}

void ChipBetButton::ShowGain(int64_t gain) {
  BaseBetButton::ShowGain(gain);
  // The number stays away until the next UpdateData writes it again. A gain of 0 leaves it
  // standing.
  if (gain > 0) stakeText->SetText("");
}

void ChipBetButton::ShowChips(const std::vector<Sprite>& placed) {
  const size_t count = placed.size();
  // Of three chips, the third goes on top and the second below. With none, upperChip keeps its old
  // sprite, and it is UpdateData that hides the pile when the stake is 0.
  lowerChip->SetEnabled(count > 1);
  if (count > 0) upperChip->sprite = placed[count - 1];
  if (count > 1) lowerChip->sprite = placed[count - 2];
}

void ChipBetButton::SetHighlighted(bool isHighlighted) {
  warmth->SetActive(isHighlighted);
  SetTone(*nameText, isHighlighted ? Tone::WarmInk : Tone::Ink);
  SetTone(*oddText, isHighlighted ? Tone::WarmInk : Tone::Warm);
}

// --- The field

namespace {

BaseRewardedVideoBtn& AddLock(Node& field, const Place& badgePlace) {
  Node& cover = field.AddChild("Lock", Stretch{});
  Dress(cover, kRadius,
        [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.55f)}}; });
  Node& badge = AddBody(cover, "Badge", badgePlace, 24, Bodies::Bar);

  auto& video = cover.Add<BaseRewardedVideoBtn>();
  video.adPlace = AdPlaces::range_bet_unlock_rewarded;
  video.btnIcon = Picture(badge, Place::Center({}, {48, 48}), "art/i-video", Tone::Abyss);
  video.loadingObj = Spinner(badge, Place::Center({}, {48, 48}));
  video.loadingObj->SetActive(false);
  cover.Add<UnseenLook>();
  // The button is on the whole cover and not just on the badge, so that a tap anywhere on a locked
  // field asks for the video.
  cover.Add<Button>().onClick.Add(video, &BaseRewardedVideoBtn::OnWatchRewardClicked);
  // Open by default; SetLocked(true) brings the cover up.
  cover.SetActive(false);
  return video;
}

}  // namespace

namespace {

ChipBetButton& AddField(Node& table, const Place& place) {
  Node& field = AddBody(table, "Field", place, kRadius, Bodies::Row);
  auto& bet = field.Add<ChipBetButton>();
  field.Add<UnseenLook>();
  field.Add<Button>().onClick.Add(bet, &ChipBetButton::OnClicked);
  bet.warmth = field.AddChild("Warmth", Stretch{});
  Dress(*bet.warmth, kRadius, Bodies::OwnRow);
  return bet;
}

// The lower one peeks out on the left.
void AddChips(ChipBetButton& bet, Node& parent, Place place, float size) {
  constexpr float kPeek = 6;
  place.size = {size, size};
  bet.chips = parent.AddChild("Chips", place);
  const auto add = [&](const Place& chip) -> Image& {
    Image& image = bet.chips->AddChild("Chip", Centered(chip)).Add<Image>();
    // Otherwise the chip could take the tap that is meant for the field.
    image.touchable = false;
    return image;
  };
  // Both chips are smaller than the box by kPeek and sit in opposite corners: in a box of 50 they
  // measure 44 and are shifted by 6 each way. The lower one is added first so that the upper one
  // covers it.
  bet.lowerChip = add(Place::BottomLeft({}, {size - kPeek, size - kPeek}));
  bet.upperChip = add(Place::TopRight({}, {size - kPeek, size - kPeek}));
}

}  // namespace

// Anchored so that its lines move apart when the field grows.
ChipBetButton& AddBetField(Node& table, const Place& place) {
  const auto [width, height] = place.size;
  ChipBetButton& bet = AddField(table, place);
  // A field of 300 by 100 gets left = 26 and line = 42. Its name is then sized by the height, as
  // 36 is less than 38.4.
  const float left = 14 + 0.04f * width, line = 0.42f * height;
  bet.nameText = Label(bet.node(), {{0, 0.68f}, {left, 0}, {0.74f * width - left / 2, line}, {0, 0.5f}}, "",
                       Type::Row.Sized(std::min(24 + 0.048f * width, 0.36f * height)).Left());

  // Odds on the left, the stake on the right; where there is little room both shrink.
  Node& row = bet.node().AddChild("Row");
  row.SetAnchors({0, 0.3f}, {1, 0.3f});
  row.SetOffsets({left, -line / 2}, {-16, line / 2});
  row.Add<RowLayout>(Flow{.spacing = 8, .widths = Sizes::Fit});
  const Place text{.size = {0, line}};
  bet.oddText = Label(
      row, text, "", Type::Row.Sized(std::min(32 + 0.016f * width, 0.32f * height)).Left().Toned(Tone::Warm));
  // The odds take all the spare width, which pushes the chips and the stake to the right end.
  bet.oddText->node().Add<LayoutElement>(Wish{.flexible = {1, 0}});
  AddChips(bet, row, {}, 0.4f * height);
  bet.stakeText = Label(row, text, "", kStake.Sized(0.34f * height));
  // Added last, to lie over everything else in the field.
  bet.unlockButton = AddLock(bet.node(), Place::Right({-16, 0}, {66, 62}));
  return bet;
}

ChipBetButton& AddPictureField(Node& table, const Place& place, std::string_view picture) {
  const auto [width, height] = place.size;
  ChipBetButton& bet = AddField(table, place);
  Picture(bet.node(), {{0, 0.74f}, {40, 0}, {62, 62}}, picture);
  // The picture stands for the name, yet ShowName and SetHighlighted still write to nameText, so
  // it has to exist.
  bet.nameText = Label(bet.node(), Place::Center({}, {}));
  AddChips(bet, bet.node(), {{1, 0.78f}, {-37, 0}}, 50);
  bet.stakeText = Label(bet.node(), {{1, 0.5f}, {-48, 0}, {76, 36}}, "", kStake.Sized(34));
  bet.oddText =
      Label(bet.node(), {{0.5f, 0.19f}, {}, {width - 16, 0.28f * height}}, "", Type::Row.Toned(Tone::Warm));
  // The badge lies over the corner where the chips are.
  bet.unlockButton = AddLock(bet.node(), {{1, 0.78f}, {-38, 0}, {60, 54}});
  return bet;
}

}  // namespace gems
