#include "frame/bets/ChipBetButton.h"

#include <algorithm>

#include "foundation/layout/RectTransformUtils.h"
#include "foundation/util/EngineUtils.h"
#include "platform/controls/Button.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kMostChips = 10;
constexpr float kRadius = 34;

void DropAnywhere(Node& chip) { chip.SetLocalPosition(RectTransformUtils::GetRandomPositionInParent(chip)); }

}  // namespace

void ChipBetButton::OnCreate() { unlockButton->VideoCompleted.Add(*this, &ChipBetButton::OnVideoCompleted); }

void ChipBetButton::ShowChips(const std::vector<Sprite>& chips) {
  const int count = std::min(static_cast<int>(chips.size()), kMostChips);
  EngineUtils::CreateObjects(count, chipTemplate->node(), *chipParent, _chips, _shownChips, DropAnywhere);
  for (size_t i = 0; i < _shownChips.size(); ++i) _shownChips[i]->sprite = chips[i];
}

void ChipBetButton::SetHighlighted(bool isHighlighted) {
  warmth->SetActive(isHighlighted);
  SetTone(*nameText, isHighlighted ? Tone::WarmInk : Tone::Ink);
  SetTone(*oddText, isHighlighted ? Tone::WarmInk : Tone::Warm);
}

// --- The field

namespace {

BaseRewardedVideoBtn& AddLock(Node& field) {
  Node& cover = field.AddChild("Lock", Stretch{});
  Dress(cover, kRadius,
        [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.55f)}}; });
  Node& badge = AddBody(cover, "Badge", Place::Right({-16, 0}, {66, 62}), 24, Bodies::Bar);

  auto& video = cover.Add<BaseRewardedVideoBtn>();
  video.adPlace = AdPlaces::range_bet_unlock_rewarded;
  video.btnIcon = Picture(badge, Place::Center({}, {48, 48}), "art/i-video", Tone::Abyss);
  video.loadingObj = Spinner(badge, Place::Center({}, {48, 48}));
  video.loadingObj->SetActive(false);
  cover.Add<UnseenLook>();
  cover.Add<Button>().onClick.Add(video, &BaseRewardedVideoBtn::OnWatchRewardClicked);
  cover.SetActive(false);
  return video;
}

}  // namespace

ChipBetButton& AddBetField(Node& table, const Place& place) {
  const auto [width, height] = place.size;
  Node& field = AddBody(table, "Field", place, kRadius, Bodies::Row);
  auto& bet = field.Add<ChipBetButton>();
  field.Add<UnseenLook>();
  field.Add<Button>().onClick.Add(bet, &ChipBetButton::OnClicked);

  bet.warmth = field.AddChild("Warmth", Stretch{});
  Dress(*bet.warmth, kRadius, Bodies::OwnRow);
  const float left = 14 + 0.04f * width;
  const Vec2 line{0.54f * width, 0.36f * height};
  bet.nameText = Label(field, Place::Left({left, 0.13f * height}, line), "",
                       Type::Row.Sized(30 + 0.048f * width).Left());
  bet.oddText = Label(field, Place::Left({left, -0.17f * height}, line), "",
                      Type::Row.Sized(32 + 0.016f * width).Left().Toned(Tone::Warm));

  bet.chipParent = field.AddChild("Chips", Place::Right({-6, 0}, {0.4f * width, 0.68f * height}));
  const float chip = 0.5f * height;
  bet.chipTemplate = bet.chipParent
                         ->Build("Chip",
                                 [chip](Node& node) {
                                   node.SetSize({chip, chip});
                                   node.Add<Image>().touchable = false;
                                 })
                         .Get<Image>();
  bet.chipTemplate->node().SetActive(false);
  bet.unlockButton = AddLock(field);
  return bet;
}

}  // namespace gems
