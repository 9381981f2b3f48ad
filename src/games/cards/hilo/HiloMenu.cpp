#include "games/cards/hilo/HiloMenu.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/CardGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "frame/lobby/AutoPopups.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

void HiloMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  ControlGroup().skipButton->VideoCompleted.Add(*this, &HiloMenu::OnSkipVideoWatched);
  // Also behind another screen: cards go on moving there.
  Subscribe(&HiloMenu::OnCardMovedNext);
  Subscribe(&HiloMenu::OnTutorialCompleted);
}

// --- Between two rounds

const HiloBoardModel& HiloMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

std::vector<std::string> HiloMenu::BoardOptionDescriptions() {
  std::vector<std::string> guesses;
  for (const HiloBoardModel& board : currentSegment().Boards)
    guesses.push_back(std::to_string(board.CardCount));
  return guesses;
}

void HiloMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  PrepareRound();
}

void HiloMenu::PrepareRound() {
  ControlGroup().ShowBetting();
  machine->Setup(MachineModel(), Board(), SelectedRiskIndex());
  UpdateControls();
}

// --- A round

bool HiloMenu::Play(bool isRewarded) {
  if (_isRoundOpen || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  KeepStake();
  _isRoundOpen = true;
  ControlGroup().ShowRound();
  UpdateControls();
  if (auto* popups = Get<AutoPopups>()) popups->TryShowTutorial();
  return true;
}

// A guess that can't be wrong brings no gems before it is known that the player has seen how it works. Else whoever
// ends the app right after it could make it again and again.
int64_t HiloMenu::WorthOfGuess() {
  const bool isSure = TutorialService().IsPlaying(TutorialType::FirstStepTutorial);
  return isSure ? std::min(CurrentReward(), CurrentBet()) : CurrentReward();
}

void HiloMenu::OnTutorialCompleted(const TutorialCompletedEvent& completed) {
  const bool wasSure = completed.Tutorial->TutorialType() == TutorialType::FirstStepTutorial;
  if (wasSure && _isRoundOpen && CurrentReward() > 0) KeepReward(CurrentReward());
  UpdateSkipButton();
}

Task<> HiloMenu::Guess(HiloOffer offer, Ref<HiloGuessButton> button) {
  if (!_isRoundOpen || _isCardMoving) co_return;
  SetCardMoving(true);
  const HiloOutcome outcome = machine->Guess(offer);
  const bool isRight = outcome == HiloOutcome::Right;
  // Whoever ends the app to escape from a wrong guess has lost already.
  if (outcome != HiloOutcome::Undecided) KeepReward(isRight ? WorthOfGuess() : 0);
  const bool goesOn = co_await machine->ShowNextCard();
  SetCardMoving(false);

  if (isRight) {
    button->Celebrate();
    light->Flare();
  }
  if (!goesOn) co_return co_await EndRound(outcome != HiloOutcome::Wrong);
  FeedbackManager::Provider().Feed(Feedback::GemReveal);
  UpdateControls();
  if (auto* popups = Get<AutoPopups>()) popups->TryShowTutorial();
}

void HiloMenu::OnTakeClicked() {
  if (_isRoundOpen && !_isCardMoving) EndRound(true).Forget();
}

Task<> HiloMenu::EndRound(bool isWon) {
  _isRoundOpen = false;
  ControlGroup().SetListening(false);
  UpdateSkipButton();
  FeedbackManager::Provider().Feed(isWon ? Feedback::Success : Feedback::Fail);
  if (isWon) {
    light->Flare();
  } else {
    light->Sink();
    ControlGroup().ShowLost();
    co_await Delay(0.25s, DestroyToken());
  }
  FinishAndGiveReward(CurrentReward(), LastMultiplier(), isWon);
  co_await Delay(0.4s, DestroyToken());
  ProgressRemainingPlayCount() ? UpdateBoard() : PrepareRound();
}

void HiloMenu::SetCardMoving(bool isMoving) {
  _isCardMoving = isMoving;
  ControlGroup().SetListening(!isMoving);
}

void HiloMenu::UpdateControls() {
  ControlGroup().SetCollectAmount(_isRoundOpen ? CurrentReward() : 0);
  UpdateSkipButton();
}

void HiloMenu::OnCardMovedNext(const CardMovedNextEvent& moved) { ControlGroup().SetBets(*moved.Bets); }

// --- Another card for a video

void HiloMenu::UpdateSkipButton() {
  const bool isExplained = TutorialService().IsPlaying(TutorialType::Play);
  const bool isInTime = MachineModel().SkipType == SkipType::Always || CurrentReward() <= 0;
  const int count = Board().Risks.at(static_cast<size_t>(SelectedRiskIndex())).SkipCount;
  ControlGroup().skipButton->node().SetActive(_isRoundOpen && isInTime && !isExplained &&
                                              _usedSkipCount < count);
}

Task<> HiloMenu::SkipCard() {
  // The player may have guessed while the video was loading.
  co_await Until([this] { return !_isCardMoving; }, DestroyToken());
  if (!_isRoundOpen) co_return;
  ++_usedSkipCount;
  SetCardMoving(true);
  co_await machine->ReplaceCard();
  SetCardMoving(false);
  UpdateSkipButton();
}

// ---

std::function<bool()> HiloMenu::GetConditionFor(TutorialType tutorial) {
  switch (tutorial) {
    case TutorialType::Collect:
      return [this] { return ControlGroup().IsCollectEnabled(); };
    case TutorialType::FirstStepTutorial:
      return [this] {
        return _isRoundOpen && LastMultiplier() == 0 && MachineModel().FirstStepTutorialCount > 0;
      };
    default:
      return BaseMainMenuSegmented::GetConditionFor(tutorial);
  }
}

}  // namespace gems
