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

// Thrown anywhere, and yet none hides another as long as there is room.
Vec2 FindRoom(const Node& chip, const std::vector<Ref<Image>>& others) {
  constexpr int kTries = 30;
  Vec2 best;
  float mostRoom = -1;
  for (int i = 0; i < kTries; ++i) {
    const Vec2 place = RectTransformUtils::GetRandomPositionInParent(chip);
    float room = chip.Width();
    for (const auto& other : others) room = std::min(room, (other->node().LocalPosition() - place).Length());
    if (room <= mostRoom) continue;
    mostRoom = room;
    best = place;
  }
  return best;
}

}  // namespace

void ChipBetButton::OnCreate() { unlockButton->VideoCompleted.Add(*this, &ChipBetButton::OnVideoCompleted); }

void ChipBetButton::ShowChips(const std::vector<Sprite>& chips) {
  const int count = std::min(static_cast<int>(chips.size()), kMostChips);
  EngineUtils::CreateObjects(count, chipTemplate->node(), *chipParent, _chips, _shownChips,
                             [this](Node& chip) { chip.SetLocalPosition(FindRoom(chip, _chips)); });
  for (size_t i = 0; i < _shownChips.size(); ++i) _shownChips[i]->sprite = chips[i];
  // Like a pile that has fallen over: each is covered from one side only.
  std::vector<Ref<Image>> pile = _shownChips;
  std::ranges::sort(pile, {}, [](const auto& chip) {
    const Vec2 place = chip->node().LocalPosition();
    return place.x - place.y;
  });
  for (const auto& chip : pile) chip->node().SetAsLastSibling();
}

void ChipBetButton::SetHighlighted(bool isHighlighted) {
  warmth->SetActive(isHighlighted);
  SetTone(*nameText, isHighlighted ? Tone::WarmInk : Tone::Ink);
  SetTone(*oddText, isHighlighted ? Tone::WarmInk : Tone::Dim);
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
  cover.Add<Button>().onClick.Add(video, &BaseRewardedVideoBtn::OnWatchRewardClicked);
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

void AddChips(ChipBetButton& bet, const Place& place, float chip) {
  bet.chipParent = bet.node().AddChild("Chips", Centered(place));
  const auto build = [chip](Node& node) {
    node.SetSize({chip, chip});
    node.Add<Image>().touchable = false;
  };
  bet.chipTemplate = bet.chipParent->Build("Chip", build).Get<Image>();
  bet.chipTemplate->node().SetActive(false);
}

}  // namespace

ChipBetButton& AddBetField(Node& table, const Place& place) {
  const auto [width, height] = place.size;
  ChipBetButton& bet = AddField(table, place);
  const float left = 14 + 0.04f * width;
  const float line = 0.42f * height;
  bet.nameText = Label(bet.node(), Place::Left({left, 0.18f * height}, {0.74f * width - left / 2, line}), "",
                       Type::Row.Sized(std::min(24 + 0.048f * width, 0.36f * height)).Left());
  bet.oddText = Label(bet.node(), Place::Left({left, -0.2f * height}, {0.54f * width, line}), "",
                      Type::Row.Sized(std::min(32 + 0.016f * width, 0.32f * height)).Left().Toned(Tone::Dim));
  AddChips(bet, Place::Right({-4, -0.25f * height}, {0.41f * width, 0.54f * height}), 0.4f * height);
  bet.unlockButton = AddLock(bet.node(), Place::Right({-16, 0}, {66, 62}));
  return bet;
}

ChipBetButton& AddPictureField(Node& table, const Place& place, std::string_view picture,
                               float pictureWidth) {
  constexpr Vec2 kChips{50, 130};
  const auto [width, height] = place.size;
  ChipBetButton& bet = AddField(table, place);
  const Vec2 size = Sprite::Load(picture).size();
  Picture(bet.node(), Place::Top({0, -0.08f * height}, size * (pictureWidth / size.x)), picture);
  bet.nameText = Label(bet.node(), Place::Center({}, {}));
  bet.oddText = Label(bet.node(), Place::Bottom({0, 0.05f * height}, {width - 16, 0.28f * height}), "",
                      Type::Row.Toned(Tone::Dim));
  AddChips(bet, Place::TopRight({10, 20}, kChips), 42);
  bet.unlockButton = AddLock(bet.node(), Place::TopRight({2, 2}, {60, 54}));
  return bet;
}

}  // namespace gems
