/*
 * Runs the rounds of the game and keeps the money side of them in step with the machine. Play
 * counts the bet and starts Spin, which draws the outcome, keeps its worth, and only then shows
 * reel and rings. A round can last over many spins, for as long as something stands on the rings,
 * and ends when all is lost or collected. _isSpinning bars a second spin, and _canCollect tells
 * when the rings may be cashed in; ShowWorth passes that on to the panel, which chooses its
 * buttons by it. Instant rewards are paid besides, at once or after their tutorial.
 */
#include "games/specialty/twist/TwistMenu.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "frame/lobby/AutoPopups.h"
#include "frame/lobby/Experience.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

// ---------------------------------------------------------------- the panel

void TwistGameControlGroup::ShowWorth(const TwistRings& rings, int64_t stake, bool canCollect) {
  const int64_t all = TimesTruncated(stake, rings.Multiplier(PayoutType::All));
  const int64_t partial = TimesTruncated(stake, rings.Multiplier(PayoutType::Partial));
  canCollect = canCollect && all > 0;  // rings can stand on steps that are worth nothing
  // All 500 and partial 200 show both buttons; a partial of 0 leaves only the first; when nothing
  // may be taken the state is Awaiting, whatever the amounts.
  _state = !canCollect   ? PayoutButtonState::Awaiting
           : partial > 0 ? PayoutButtonState::Both
                         : PayoutButtonState::OnlyAll;
  if (std::exchange(collects->blocksTouches, canCollect) != canCollect)
    Tween::Fade(collects, canCollect ? 1 : 0.3f, 0.14s);
  ShowMultiplier(rings.Multiplier(PayoutType::All));
  if (all <= 0) return;

  allAmount->ShowAmount(all);
  partialAmount->ShowAmount(partial);
  betAmount->ShowAmount(stake);
  // What the next black hole would take: with 500 on the rings and 300 after it, the toll is 200.
  toll->ShowAmount(all - TimesTruncated(stake, rings.MultiplierAfterBlack()));
  // Where there are no top steps of their own, one button takes the whole width.
  const Node& partialButton = collectPartial->node();
  const bool isSplit = partial > 0;
  collectPartial->node().SetActive(isSplit);
  collectAll->node().SetSize({isSplit ? partialButton.Width() : Spots::Width, partialButton.Height()});
  // The partial button stays in its place even when hidden, so its offset, mirrored, gives the
  // place of this one.
  collectAll->node().SetAnchoredX(isSplit ? -partialButton.anchoredPosition().x : 0);
}

// It counts up, and turns dim for a moment when it falls.
void TwistGameControlGroup::ShowMultiplier(float multiplier) {
  const float shown = std::exchange(_multiplier, multiplier);
  const auto write = [this](float now) {
    multiplierText->SetText(Format("{0:0.##}<size=70%>X</size>", now));
  };
  const Tone tone = multiplier > 0 ? Tone::Value : Tone::Dim;
  if (shown == multiplier) {
    SetTone(*multiplierText, tone);
    return write(multiplier);
  }
  // Compares signs, so that the size changes only on the way from or to zero.
  if ((shown > 0) != (multiplier > 0)) {
    Tween::Scale(worth, multiplier > 0 ? 1 : kWaitingSize, 0.35s,
                 multiplier > 0 ? Ease::OutBack : Ease::OutCubic);
  }
  KillTweens(multiplierText);
  SetTone(*multiplierText, multiplier < shown ? Tone::Dim : tone);
  Tween::Value(multiplierText, shown, multiplier, 0.35s, Ease::OutCubic, write)
      .OnComplete({multiplierText, [this, tone] { SetTone(*multiplierText, tone); }});
  if (multiplier < shown) return;
  // A punch that is still running is finished first, so that the new one starts from the resting
  // scale.
  CompleteTweens(multiplierText->node());
  Tween::PunchScale(multiplierText->node(), 0.12f, 0.4s);
}

// ---------------------------------------------------------------- between the rounds

void TwistMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  Subscribe(&TwistMenu::OnTwisterCompleted);
  Subscribe(&TwistMenu::OnTutorialCompleted);
  Subscribe(&TwistMenu::OnHyperDriveEarned);
  Subscribe(&TwistMenu::OnVideoCompleted);
  // ShowRings asks this before a ring slides back, and waits while the tutorial explains the
  // reward.
  machine->isRewardLookedAt = [this] { return IsInstantRewardExplained(); };
}

void TwistMenu::OnAfterShow(const MenuParam& param) {
  BaseMainMenuSegmented::OnAfterShow(param);
  UpdateRewindButton(false);
  UpdateHyperDriveCounter(0, 0);
}

int TwistMenu::RiskOptionCount() {
  return static_cast<int>(
      ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex()).Risks.size());
}

// How many steps more, or less, than on the first board.
std::vector<std::string> TwistMenu::BoardOptionDescriptions() {
  const auto stepsOf = [](const TwistBoardModel& board) {
    return std::ssize(board.Risks.front().Rings.front().Steps);
  };
  std::vector<std::string> names;
  for (const TwistBoardModel& board : currentSegment().Boards) {
    // Boards of 8, 10 and 6 steps are named 0, +2 and -2; the minus comes with the number itself.
    const int64_t more = stepsOf(board) - stepsOf(currentSegment().Boards.front());
    names.push_back(Format("{0}{1}", more > 0 ? "+" : "", more));
  }
  return names;
}

void TwistMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  machine->Setup(MachineModel(), currentSegment(), SelectedBoardIndex(), SelectedRiskIndex(), _keepsProgress);
  UpdateRewindButton(false);  // the spins before are forgotten
  ShowWorth();
}

void TwistMenu::UpdateGameState(bool isRunning) {
  BaseMainMenuSegmented::UpdateGameState(isRunning || _isSpinning || machine->rings().HasProgress());
}

// ---------------------------------------------------------------- a spin

bool TwistMenu::Play(bool isRewarded) {
  if (_isSpinning || IsRewindAwaited() || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  _isSpinning = true;
  // Sums up the bets of the whole round; a spin paid for with a video costs nothing.
  if (!isPlayedWithRewardedAds()) _spent = AddSaturated(_spent, CurrentBet());
  Spin().Forget();
  return true;
}

Task<> TwistMenu::Spin() {
  UpdateRewindButton(false);
  _canCollect = false;
  ShowWorth();
  const bool isBoosted = _hyperDriveRemaining > 0;
  // Has to be read before Draw, which moves the rings.
  const int64_t before = Payout(PayoutType::All);
  const TwistSpin spin = machine->Draw(isBoosted ? Configs()->HyperDriveModel.StepCount : 1);
  _earnedInstantReward = InstantReward(spin);
  // Whoever ends the app now has what the rings will be worth, and what they pay on the way.
  KeepWorth();

  // A failed animation must not end the coroutine, or _isSpinning would stay set and bar further
  // spins.
  co_await EvenIfItFails(machine->ShowReel(spin));
  TryShowTutorial();
  // What an instant reward leaves is less than before: that is seen when the ring has slid back.
  if (_earnedInstantReward == 0) {
    ShowWorth();
    // With nothing on the rings it is the stake that is lost.
    const int64_t left = Payout(PayoutType::All);
    // From 300 to 200 loses 100; from 0 to 0 loses the bet; from 0 to 50 gives -50, so nothing is
    // swallowed.
    const int64_t lost = before > 0 || left > 0 ? before - left : CurrentBet();
    if (lost > 0) machine->Swallow(lost);
  }
  co_await EvenIfItFails(machine->ShowRings(spin));
  machine->CompleteSpin();
  _isSpinning = false;
  if (!machine->rings().HasProgress() && _earnedInstantReward == 0) EndLostRound();
  if (isBoosted) UpdateHyperDriveCounter(_hyperDriveTotal, _hyperDriveRemaining - 1);

  // Noted now, as PayInstantReward sets the amount to zero.
  const bool paysAtOnce = _earnedInstantReward > 0;
  if (paysAtOnce && !IsInstantRewardExplained()) PayInstantReward();
  // After a spin that pays at once the rings can't be collected from until another spin.
  _canCollect = !paysAtOnce;
  if (ProgressRemainingPlayCount()) {
    // Setup would otherwise start with empty rings. Their worth is kept again afterwards, as the
    // new model may value the steps differently.
    _keepsProgress = true;
    UpdateBoard();
    _keepsProgress = false;
    KeepWorth();
  }
  ShowWorth();
  RefreshControlGroupState();
  if (IsGameRunning()) TryShowTutorial();
}

int64_t TwistMenu::InstantReward(const TwistSpin& spin) {
  int64_t sum = 0;
  for (const RingLandings& ring : spin.landings) {
    for (const RingLanding& landing : ring) {
      // Counts each landing, not only the last, as a ring slides back from its reward. With a bet
      // of 100, rewards of 2 and 5 give 700.
      if (landing.Type == RingStepType::InstantReward) sum += TimesTruncated(CurrentBet(), landing.Value);
    }
  }
  return sum;
}

void TwistMenu::OnTwisterCompleted(const TwistMachineCompletedEvent& completed) {
  UpdateRewindButton(completed.Result->elementType == ElementType::Black);
  Experience::Progress(Configs()->PelmarExperience);
}

// Nothing was won, and nothing is left to win.
void TwistMenu::EndLostRound() {
  TellEnd(0);
  _spent = 0;
  KeepReward(0);
  Raise(FinishEvent{});
  UpdateGameState(false);
}

// ---------------------------------------------------------------- what it pays

int64_t TwistMenu::Payout(PayoutType payout) {
  return TimesTruncated(CurrentBet(), machine->rings().Multiplier(payout));
}

void TwistMenu::Collect(PayoutType payout) {
  // Both are read before StartOver, which takes the collected steps off the rings.
  const int64_t reward = Payout(payout);
  const float multiplier = machine->rings().Multiplier(payout);
  if (IsRewindAwaited() || !_canCollect || reward <= 0) return;
  // Also after a partial payout, which can leave something on the rings, the next collect needs
  // another spin.
  _canCollect = false;
  machine->StartOver(payout);
  TellEnd(reward);
  KeepReward(reward);
  FinishAndGiveReward(reward, multiplier, true);
  _spent = 0;
  KeepWorth();
  UpdateRewindButton(false);
  UpdateHyperDriveCounter(0, 0);
  ShowWorth();
  RefreshControlGroupState();
}

void TwistMenu::PayInstantReward() {
  // Spin and OnTutorialCompleted can both come here; taking the amount out makes sure that it is
  // paid once.
  const int64_t reward = std::exchange(_earnedInstantReward, 0);
  if (reward <= 0) return;
  UpdateRewindButton(false);
  const int64_t spent = std::exchange(_spent, 0);  // for what is on the rings; this comes on top
  TellEnd(reward);
  KeepReward(reward);
  ShowResultMenu(reward, 0, true);
  // A reward of 300 for 500 spent leaves 200 to win back, one of 700 leaves 0.
  if (machine->rings().HasProgress()) _spent = std::max<int64_t>(0, spent - reward);
  KeepWorth();
}

void TwistMenu::ShowWorth() { ControlGroup().ShowWorth(machine->rings(), CurrentBet(), _canCollect); }

// ---------------------------------------------------------------- what a video brings

void TwistMenu::UpdateRewindButton(bool isBlack) {
  // Needs a black element, two spins to go back over, and rings that are still worth the
  // threshold.
  const bool isOffered =
      isBlack && machine->CanRewind() &&
      machine->rings().Multiplier(PayoutType::All) >= machine->risk().RewindThresholdMultiplier;
  rewindButton->node().SetActive(isOffered);
  if (!isOffered) return;
  ++_rewindButtonShownCount;
  TooltipManager::ShowTooltip({.Message = Localized("TWIST.REWIND_TOOLTIP"),
                               .Target = rewindButton->node(),
                               .Placement = Tooltip::Placement::Top,
                               .ShowTime = 3s});
}

bool TwistMenu::IsRewindAwaited() const {
  // A button that shows but can't be pressed is taken for a video under way, during which Play and
  // Collect refuse.
  return rewindButton->node().active() && !rewindButton->Get<Button>()->interactable;
}

// Also after a video that was not watched to its end.
void TwistMenu::OnVideoCompleted(const RewardedVideoCompleteEvent& video) {
  if (video.Args.Place == NameOf(AdPlaces::twist_rewind_rewarded) && !_isSpinning) Rewind().Forget();
}

Task<> TwistMenu::Rewind() {
  _isSpinning = true;
  _canCollect = false;
  UpdateRewindButton(false);
  // Rewind puts the rings back before its only wait, so their worth is kept and shown while the
  // reel still turns.
  const Task<> rewind = machine->Rewind();
  KeepWorth();
  ShowWorth();
  co_await EvenIfItFails(rewind);
  _isSpinning = false;
  _canCollect = true;
  ShowWorth();
  RefreshControlGroupState();
}

void TwistMenu::OnHyperDriveEarned(const HyperDriveEarnedEvent& earned) {
  UpdateHyperDriveCounter(earned.PlayCount, earned.PlayCount);
}

void TwistMenu::UpdateHyperDriveCounter(int total, int remaining) {
  _hyperDriveTotal = total;
  _hyperDriveRemaining = remaining;
  hyperDriveRing->node().SetActive(remaining > 0);
  // 2 of 5 left gives 0.4; a total of 0 means no boost and must not be divided by.
  hyperDriveRing->share = total > 0 ? static_cast<float>(remaining) / static_cast<float>(total) : 0;
}

// ---------------------------------------------------------------- tutorials

bool TwistMenu::TryShowTutorial() {
  auto* popups = Get<AutoPopups>();
  return popups && popups->TryShowTutorial();
}

bool TwistMenu::IsInstantRewardExplained() const {
  const BaseTutorial* tutorial = TutorialService().CurrentTutorial();
  return tutorial && tutorial->TutorialType() == TutorialType::InstantRewardAndMoveBack;
}

void TwistMenu::OnTutorialCompleted(const TutorialCompletedEvent&) {
  // During a spin nothing is paid here: Spin does it at its end, when the tutorial no longer holds
  // it back.
  if (!_isSpinning) PayInstantReward();
}

std::function<bool()> TwistMenu::GetConditionFor(TutorialType tutorial) {
  const auto isLast = [this](ElementType element) {
    return [this, element] { return machine->LastElementType() == element; };
  };
  using State = TwistGameControlGroup::PayoutButtonState;
  switch (tutorial) {
    case TutorialType::EarthTwistElement: return isLast(ElementType::Blue);
    case TutorialType::SaturnTwistElement: return isLast(ElementType::Green);
    case TutorialType::MarsTwistElement: return isLast(ElementType::Red);
    case TutorialType::RocketTwistElement: return isLast(ElementType::Gray);
    case TutorialType::BlackHoleTwistElement: return isLast(ElementType::Black);
    case TutorialType::InstantRewardAndMoveBack:
      // The amount is set when the spin is drawn and cleared when it is paid, so the tutorial fits
      // only in between.
      return [this] { return IsGameRunning() && _earnedInstantReward > 0; };
    case TutorialType::PartialCollect:
      return [this] { return IsGameRunning() && ControlGroup().payoutState() == State::Both; };
    case TutorialType::Collect:
      return [this] {
        // Waits until PartialCollect has been completed, so the two don't compete when both
        // buttons show.
        const auto learned = Account().TutorialProgression().CompletedTutorials;
        return IsGameRunning() && std::ranges::count(learned, TutorialType::PartialCollect) &&
               ControlGroup().payoutState() != State::Awaiting;
      };
    case TutorialType::Rewind:
      return [this] {
        return IsGameRunning() && _rewindButtonShownCount >= MachineModel().RewindTutorialShowThreshold &&
               rewindButton->node().activeInHierarchy();
      };
    default: return BaseMainMenuSegmented::GetConditionFor(tutorial);
  }
}

}  // namespace gems
