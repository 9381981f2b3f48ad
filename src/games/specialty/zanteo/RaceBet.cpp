/*
 * Builds a runner's card and keeps its colors in step with three things: the stake, whether bets
 * are open, and whether he leads. UpdateData, SetHighlighted and ShowLoss each change one part of
 * that state and then have ToneOdds or ToneStake work out the look anew from all of it, so the
 * order in which they are called matters little.
 */
#include "games/specialty/zanteo/RaceBet.h"

#include "foundation/util/NumberUtils.h"
#include "platform/canvas/RectMask.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kRadius = 40;

// Dark while the stake can still grow.
Panel::Layers OpenBet() {
  return {{.fill = {Color::Hex(0xA8440F), Color::Hex(0xD9641A)}}, Bodies::Rim(Warm::Light, 0.3f, 0.9f)};
}

Panel::Layers Leader(const Mood& mood, bool isBacked) {
  return {Bodies::Shine(isBacked ? Warm::Deep.WithAlpha(0.85f) : mood.light.WithAlpha(0.25f), 0, 50, -4),
          {.fill = {Mix(mood.body, mood.raised, 0.45f), Mix(mood.raised, mood.light, 0.1f)}},
          Bodies::Rim(isBacked ? Warm::Light : mood.light, 0.6f, 1, 5)};
}

}  // namespace

void RaceBet::UpdateData(int64_t myBet, bool isActive) {
  BaseBetButton::UpdateData(myBet, isActive);
  myBetObj->SetActive(myBet > 0);
  noBet->SetActive(myBet == 0 && isActive);
  myBetText->SetText("<sprite name=\"gem\">" + NumberUtils::ToAbbreviatedValue(myBet));
  // Must come before the exchange below, which overwrites the old stake. Only a growing stake
  // pops, not one that is taken back.
  if (myBet > _myBet) Tween::Scale(myBetObj, 1, Pace::Release, Ease::OutBack).From(1.25f);
  const bool wasBacked = std::exchange(_myBet, myBet) > 0;
  // Told only when backing begins or ends: 0 to 100 and 300 to 0 call it, 100 to 300 does not.
  if (wasBacked != (myBet > 0)) onBacked(myBet > 0);
  _isOpen = isActive;
  // Opening the bets again clears the loss of the last race.
  if (_isOpen) _isLost = false;
  ToneOdds();
  ToneStake();
}

void RaceBet::SetHighlighted(bool isHighlighted) {
  // Before ToneOdds, which reads from this node whether he leads.
  lead->node().SetActive(isHighlighted);
  lead->layers = Leader(MoodOf(node()), _myBet > 0);
  ToneOdds();
}

void RaceBet::ShowLoss() {
  _isLost = true;
  ToneStake();
}

// In the race those stand out that matter to the player.
void RaceBet::ToneOdds() {
  const bool isLeading = lead->node().active(), isBacked = _myBet > 0;
  // A backed leader is warm. One who only leads, or is only backed, has plain ink, as does
  // everyone while bets are open; the rest are dim.
  SetTone(*oddText, isLeading && isBacked              ? Tone::Warm
                    : _isOpen || isLeading || isBacked ? Tone::Ink
                                                       : Tone::Dim);
}

void RaceBet::ToneStake() {
  const Mood& mood = MoodOf(node());
  // Open bets take precedence over a loss, so the cold look shows only once betting is closed.
  betPlate->layers = _isOpen ? OpenBet() : _isLost ? Bodies::Well(mood) : Bodies::WarmPill(mood);
  SetTone(*myBetText, _isOpen ? Tone::Ink : _isLost ? Tone::Dim : Tone::WarmInk);
}

RaceBet& AddRaceBet(Node& row, const Place& place, int rider, const ProfileLook& look) {
  Node& card = AddBody(row, "Runner", place, kRadius, Bodies::Card);
  auto& bet = card.Add<RaceBet>();
  card.Add<UnseenLook>();
  card.Add<Button>().onClick.Add(bet, &RaceBet::OnClicked);

  bet.lead = card.AddChild("Lead", Stretch{}).Add<Panel>(kRadius);
  Node& window =
      card.AddChild("Window", Stretch{.left = 4, .bottom = place.size.y - 130, .right = 4, .top = 4});
  window.Add<RectMask>();
  Glow(window, Place::Top({0, 12}, {168, 148}), RiderColor(rider).WithAlpha(0.4f));
  bet.profileView = AddProfile(window, look, {0, -7});
  bet.profileView->Show(rider);

  bet.oddText = Label(card, Place::Top({0, -128}, {place.size.x - 16, 50}), "", Type::Row.Sized(46));
  const Place stake = Place::Bottom({0, 8}, {place.size.x - 18, 44});
  Node& plate = AddBody(card, "Stake", stake, 22, Bodies::WarmPill);
  bet.myBetObj = plate;
  bet.betPlate = plate.Get<Panel>();
  bet.myBetText = Label(plate, Place::Center({}, {stake.size.x - 14, 42}), "", Type::Row.Sized(34));
  bet.noBet = AddBody(card, "NoStake", Place::Bottom({0, 26}, {40, 8}), 4,
                      [](const Mood& mood) { return Panel::Layers{{.fill = mood.light.WithAlpha(0.35f)}}; });
  return bet;
}

}  // namespace gems
