/*
 * Fills one row of the ranking from an entry and animates it. BuildLeaderboardRow makes the parts
 * once. Show then writes an entry into them and sets each part that depends on it again, so a row
 * that is used for another entry keeps nothing of the last one.
 */
#include "features/leaderboard/LeaderboardRow.h"

#include "foundation/util/NumberUtils.h"
#include "platform/data/Amounts.h"
#include "ui/theme/Blocks.h"

namespace gems {

void LeaderboardRow::Show(const LeaderboardEntry& entry) {
  // The owner state switches between the two backgrounds, and the tones below follow from it.
  owner.Set(entry.IsCurrentPlayer ? Owner::Me : Owner::Other);
  const bool isMine = owner.state() == Owner::Me;
  for (const auto& text : {nameText, scoreText}) SetTone(*text, isMine ? Tone::WarmInk : Tone::Ink);
  SetTone(*placeText, isMine ? Tone::WarmInk : Tone::Dim);
  badge->color = isMine ? Warm::Ink : MoodOf(node()).light;

  ShowPlace(entry.Rank);
  nameText->SetText(entry.PlayerName);
  scoreText->SetText(NumberUtils::ToAbbreviatedValue(ToInteger(entry.Score)));
  flag->Show(entry.CountryCode);
}

// Ranks count from zero, and a negative one means no place. Rank 0 shows the medal "rank-1", rank
// 3 the badge with "4", and rank -1 the badge with "-".
void LeaderboardRow::ShowPlace(int rank) {
  const bool hasMedal = rank >= 0 && rank < 3;
  medal->node().SetActive(hasMedal);
  badge->node().SetActive(!hasMedal);
  // Widened before the addition, so that the highest int doesn't overflow.
  const std::string place = rank < 0 ? "-" : std::to_string(int64_t{rank} + 1);
  if (hasMedal) medal->sprite = Sprite::Load("art/shell/rank-" + place);
  placeText->SetText(place);
}

void LeaderboardRow::Rise(int rowsBefore) {
  // The fourth row, with 3 before it, starts after 0.09 s.
  const Seconds delay = 0.03s * rowsBefore;
  Tween::MoveY(content, 0, Pace::Enter, Ease::OutCubic).From(-40).Delay(delay);
  Tween::Fade(content->GetOrAdd<CanvasGroup>(), 1, Pace::Enter).From(0).Delay(delay);
}

void LeaderboardRow::LightUp() {
  Panel& light = Glow(*content, Place::Center({}, {1300, 340}), Warm::Core.WithAlpha(0.7f));
  Tween::Fade(light, 0, 0.3s).OnComplete({light, [&light] { light.node().Destroy(); }});
}

void BuildLeaderboardRow(Node& node, Vec2 size) {
  constexpr float kRadius = 42;
  node.SetSize(size);
  auto& row = node.Add<LeaderboardRow>();
  row.content = node.AddChild("Content", Stretch{});
  Node& content = *row.content;
  Node &mine = content.AddChild("Mine", Stretch{}), &others = content.AddChild("Others", Stretch{});
  Dress(mine, kRadius, Bodies::OwnRow);
  Dress(others, kRadius, Bodies::Row);
  row.owner.Add(LeaderboardRow::Owner::Me, {mine});
  row.owner.Add(LeaderboardRow::Owner::Other, {others});

  row.medal = Picture(content, Place::Left({22, 0}, {96, 96}), "art/shell/rank-1");
  row.badge = Picture(content, Place::Left({26, 0}, {88, 88}), "art/shell/rank");
  // The number is a child of the badge, so it goes with it when a medal is shown.
  row.placeText = Label(row.badge->node(), Place::Center({}, {64, 60}), "", Type::Row.Sized(46));
  row.flag = AddFlag(content, Place::Left({140, 0}, {72, 50}));
  row.nameText = Label(content, Place::Left({238, 0}, {460, 70}), "", Type::Row.Left());
  // Names are shown as they are, without reading tags in them.
  row.nameText->style.tags = false;
  row.nameText->style.cut = true;
  row.nameText->style.minSize = 0;
  row.scoreText = Label(content, Place::Right({-38, 0}, {210, 70}), "", Type::Value.Right());
}

}  // namespace gems
