/*
 * Leads the player through a round: it shows what can be bet on, moves table and panel as the
 * round starts and ends, and offers an extra pick or the removal of an empty cup. A pick first
 * hides the offers, then OnCupDrawn settles whether a miss costs the round, and OnCellRevealed
 * brings the offers back if it doesn't. The count of picks is shared by all these steps and is
 * cleared when the round is over.
 */
#include "games/tables/thimbles/ThimbleMenu.h"

#include "foundation/util/ListExtensions.h"
#include "games/tables/thimbles/Cup.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr Seconds kApproach = 0.25s;

// Without the offers of videos the panel needs no room but for the bet.
struct Closeness {
  float panelY, tableY, tableScale;
};
constexpr Closeness kBetting{0, 0, ThimbleMenu::kTableAway}, kOffering{-100, -60, 1},
    kPicking{-320, -190, 1.15f};

// One ball with a first multiplier of 2.5 reads as 1, the word for ball and 2.5x. There must be at
// least one multiplier.
std::string BallsAndMultiplier(const ThimbleRiskModel& risk) {
  return Format("{0} {1}  {2:F1}x", risk.ItemCount, Localized("THIMBLES.BALL"), risk.Multipliers.front());
}

void Fade(const Ref<CanvasGroup>& group, bool isShown) {
  // Touches change at once and only the look takes 0.2 s, so buttons that are fading out can't be
  // pressed.
  group->interactable = group->blocksTouches = isShown;
  Tween::Fade(group, isShown ? 1 : 0, 0.2s);
}

}  // namespace

// An empty cup has to be seen by this screen before the frame takes it for the end of the round.
void ThimbleMenu::OnAfterShow(const MenuParam& param) {
  Hear(machine->onCellDrawn, &ThimbleMenu::OnCupDrawn);
  CellGameMenuOf::OnAfterShow(param);
  Subscribe(&ThimbleMenu::OnRewardedFeatureEarned);
}

// --- What can be chosen

const ThimbleBoardModel& ThimbleMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

std::vector<std::string> ThimbleMenu::RiskOptionDescriptions() {
  return TextsOf(Board().Risks, BallsAndMultiplier);
}

void ThimbleMenu::UpdateConfig() {
  CellGameMenuOf::UpdateConfig();
  multiSelectButton->Setup(Configs()->MultiSelectModel, gems::MenuType::MultiSelect);
  removeCupButton->Setup(Configs()->RemoveCupModel, gems::MenuType::RemoveCup);
}

void ThimbleMenu::UpdateBoard() {
  CellGameMenuOf::UpdateBoard();
  infoText->SetText(BallsAndMultiplier(Board().Risks.at(SelectedRiskIndex())));
}

// --- A round

void ThimbleMenu::UpdateGameState(bool isRunning) {
  CellGameMenuOf::UpdateGameState(isRunning);
  const bool hasOffers = removeCupButton->IsUnlocked() || multiSelectButton->IsUnlocked();
  // Asked after the base has had its turn, so panel and table follow the state it leaves behind.
  IsGameRunning() ? ControlGroup().MakeRoomForRound() : ControlGroup().MakeRoomForBetting();
  const Closeness to = !IsGameRunning() ? kBetting : hasOffers ? kOffering : kPicking;
  for (const auto& part : table) {
    Tween::MoveY(part, to.tableY, kApproach, Ease::OutCubic);
    Tween::Scale(part, to.tableScale, kApproach, Ease::OutCubic);
  }
  Tween::MoveY(ControlGroup().node(), to.panelY, kApproach, Ease::OutCubic);
}

// The time to look has to be set before the base starts the round, because Shuffle reads it once
// and clears it.
void ThimbleMenu::OnGameStarted() {
  // The host's dark lifts only now.
  if (TutorialService().CurrentTutorial()) machine->timeToLook = 0.7s;
  CellGameMenuOf::OnGameStarted();
}

void ThimbleMenu::OnGameReadyToPlay() {
  OfferFeatures();
  if (TryShowTutorial()) return;
  // At most one popup opens by itself: the cup's turn comes only if the one for more picks did not
  // show, and a tutorial keeps both away.
  if (!multiSelectButton->ShowAutoPopup()) removeCupButton->ShowAutoPopup();
}

void ThimbleMenu::OnCellClicked(ICell& cell) {
  if (IsBoardOpen()) Fade(features, false);
  CellGameMenuOf::OnCellClicked(cell);
}

void ThimbleMenu::OnCupDrawn(ICell& cup) {
  const bool hasBall = cup.CellResult() == ICell::Result::Gem;
  hasBall ? TellEnd(Worth()) : light->Sink();
  if (hasBall) Tween::PunchScale(lampLight, 0.3f, 0.6s, {.vibrato = 1, .elasticity = 0});
  // After a video the count is 2: the first miss becomes a shielded one, the cup is taken out of
  // the game and 1 is left. At the second miss 1 is not more than 1, so the result stands and the
  // round is lost. Without a video the count is 0 and the first miss already stands.
  if (!hasBall && _pickCount > 1) {
    cup.SetResult(ICell::Result::ShieldedBomb);
    machine->ProcessRemoveCell();
  }
  SetPickCount(hasBall ? 0 : _pickCount - 1);
}

void ThimbleMenu::OnCellRevealed(ICell& cell) {
  // The click has faded the offers out, and after a forgiven miss the player still has a pick to
  // use them on.
  if (cell.CellResult() == ICell::Result::ShieldedBomb) OfferFeatures();
  CellGameMenuOf::OnCellRevealed(cell);
}

FinishMenu::Args ThimbleMenu::SecondChance() {
  FinishMenu::Args offer;
  offer.IconTemplate = [](Node& icon) {
    AddCupPicture(icon, Place::Center({}, kCupSize * 1.6f), Cup::Face::Laugh).SetRotation(7);
  };
  offer.Description = LocalizationUtils::GetStringReference("THIMBLES.SECOND_CHANCE");
  return offer;
}

// What was found stays in sight until the popup that tells about it covers the table.
void ThimbleMenu::OnPostCompletion(bool segmentChanged) {
  SetPickCount(0);
  // A new segment may have other cups and chances, so the board and its text are renewed;
  // otherwise new contents are enough.
  segmentChanged ? UpdateBoard() : machine->ShowCups();
}

// --- What a video gives

void ThimbleMenu::SetPickCount(int count) {
  // A miss without extra picks arrives here as -1 and must stay 0.
  _pickCount = std::max(0, count);
  multiSelectText->node().parent()->SetActive(_pickCount > 0);
  multiSelectText->SetText(Localized("THIMBLES.PICKS", _pickCount));
}

// Neither is of any use when there is a ball under every cup.
void ThimbleMenu::OfferFeatures() {
  const bool canMiss = machine->RemainingMineCount() > 0;
  removeCupButton->SetButtonActive(canMiss);
  // A video sets the count to 2 instead of adding to it, so with two picks in hand it would give
  // nothing. With one left it is worth offering again.
  multiSelectButton->SetButtonActive(canMiss && _pickCount < 2);
  Fade(features, true);
}

void ThimbleMenu::OnRewardedFeatureEarned(const RewardedFeatureEarnedEvent& earned) {
  // Comes before the offers are renewed, since they depend on the picks and empty cups that are
  // left.
  earned.Feature == RewardedFeatureType::MultiSelect ? SetPickCount(2) : machine->RemoveCup();
  OfferFeatures();
}

}  // namespace gems
