#include "games/cards/hilo/HiloMenu.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/CardGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "frame/popups/ResultMenu.h"
#include "games/cards/deck/CardLook.h"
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

void HiloMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  DealFirstCard();
}

void HiloMenu::PrepareNextRound() { ProgressRemainingPlayCount() ? UpdateBoard() : DealFirstCard(); }

// On an Ace or a King even a right guess can pay less than the stake. The lesson shows what can be won.
void HiloMenu::DealFirstCard() {
  constexpr int kMiddle = Cards::Of(7, CardSuit::Hearts);
  const bool isLesson =
      MachineModel().FirstStepTutorialCount > 0 && TutorialService().IsDue(TutorialType::FirstStepTutorial);
  ControlGroup().DimGuesses();
  ControlGroup().SetCollectAmount(0);
  machine->Setup(MachineModel(), Board(), SelectedRiskIndex(), isLesson ? kMiddle : Deck::kAnyCard);
  ShowRoundState();
}

// --- A round

Task<> HiloMenu::ShowStart() {
  ControlGroup().ShowGuesses();
  co_return;
}

// What is reached is never told while a card is still on its way to show it.
void HiloMenu::ShowRoundState() {
  ControlGroup().SetListening(IsPlayerAwaited());
  if (IsPlayerAwaited()) ControlGroup().SetCollectAmount(CurrentReward());
  UpdateSkipButton();
}

BaseStepGameMenu::StepOutcome HiloMenu::DrawStep(int choice) {
  if (choice == kOtherCard) return {.isPassed = true, .multiplier = LastMultiplier()};
  const HiloBetModel offers = machine->Offers();
  const HiloOutcome outcome = machine->Guess(choice == kLower ? offers.Lower : offers.Higher);
  return {outcome != HiloOutcome::Wrong, machine->LastMultiplier(), machine->IsLastCard()};
}

Task<> HiloMenu::ShowStep(int choice, StepOutcome outcome) {
  if (choice == kOtherCard) co_return co_await machine->ReplaceCard();
  ControlGroup().skipButton->Withdraw();
  co_await machine->ShowNextCard();
  if (!outcome.isPassed) co_return co_await ShowLost();
  if (machine->IsRight()) {
    (choice == kLower ? ControlGroup().lower : ControlGroup().higher)->Celebrate();
    light->Flare();
  }
  if (!outcome.isLast) FeedbackManager::Provider().Feed(Feedback::GemReveal);
}

Task<> HiloMenu::ShowLost() {
  TellEnd(0);
  ControlGroup().ShowLost();
  Tween::Fade(machine->dealer->dealtCards().back()->shade, 0.4f, 0.15s);
  co_await Delay(0.25s, DestroyToken());
}

// The card that beats a guess lies beside what the guess would have paid.
void HiloMenu::OnCardMovedNext(const CardMovedNextEvent& moved) {
  if (!machine->IsWrong()) ControlGroup().SetBets(*moved.Bets);
}

// It is lifted from the table into the popup.
ResultMenuArgs HiloMenu::CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                              bool isWin) {
  ResultMenuArgs args = BaseMainMenuSegmented::CreateResultMenuArgs(rewards, multiplier, isWin);
  if (!machine->IsWrong()) return args;
  const auto& cards = machine->dealer->dealtCards();
  const int rank = machine->CurrentCardRank(), before = Cards::RankOf(cards[cards.size() - 2]->Id());
  if (args.Title.empty()) args.Title = Localized(rank > before ? "HILO.IS_HIGHER" : "HILO.IS_LOWER", rank);
  args.IconTemplate = [card = machine->CurrentCard(), table = machine->dealPlace](Node& icon) {
    BuildNumberCard(icon);
    icon.Get<PlayingCard>()->Setup(card);
    const Node& parent = *icon.parent();
    const Vec2 start = parent.PointFromWorld(table->WorldPosition());
    const float size = parent.PointFromWorld(table->PointToWorld({1, 0})).x - start.x;
    constexpr Seconds kRise = 0.3s;
    Tween::MoveLocal(icon, {}, kRise, Ease::InOutSine).From(start);
    Tween::Scale(icon, 1.5f, kRise, Ease::InOutSine).From(size);
  };
  return args;
}

// --- A guess that can't be wrong

// It brings no gems before it is known that the player has seen how it works. Else whoever ends the app right after
// it could make it again and again.
int64_t HiloMenu::KeptRewardFor(float multiplier) {
  const bool isSure = TutorialService().IsPlaying(TutorialType::FirstStepTutorial);
  return isSure ? std::min(RewardFor(multiplier), CurrentBet()) : RewardFor(multiplier);
}

// Its card may still be in the air.
void HiloMenu::OnTutorialCompleted(const TutorialCompletedEvent& completed) {
  const int64_t reward = RewardFor(machine->LastMultiplier());
  const bool wasSure = completed.Tutorial->TutorialType() == TutorialType::FirstStepTutorial;
  if (wasSure && IsRoundOpen() && reward > 0) KeepReward(reward);
  UpdateSkipButton();
}

// --- Another card for a video

void HiloMenu::UpdateSkipButton() {
  const bool isExplained = TutorialService().IsPlaying(TutorialType::Play);
  const bool isInTime = MachineModel().SkipType == SkipType::Always || CurrentReward() <= 0;
  const int count = Board().Risks.at(SelectedRiskIndex()).SkipCount;
  ControlGroup().skipButton->node().SetActive(IsRoundOpen() && isInTime && !isExplained &&
                                              _usedSkipCount < count);
}

Task<> HiloMenu::SkipCard() {
  // The player may have guessed while the video was loading.
  co_await Until([this] { return IsPlayerAwaited() || !IsRoundOpen(); }, DestroyToken());
  if (!IsRoundOpen()) co_return;
  ++_usedSkipCount;
  Step(kOtherCard);
}

// ---

std::function<bool()> HiloMenu::GetConditionFor(TutorialType tutorial) {
  switch (tutorial) {
    case TutorialType::Collect: return [this] { return ControlGroup().IsCollectEnabled(); };
    case TutorialType::FirstStepTutorial:
      return [this] {
        return IsRoundOpen() && LastMultiplier() == 0 && MachineModel().FirstStepTutorialCount > 0;
      };
    default: return BaseMainMenuSegmented::GetConditionFor(tutorial);
  }
}

}  // namespace gems
