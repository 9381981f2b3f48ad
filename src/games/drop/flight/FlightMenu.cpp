#include "games/drop/flight/FlightMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "shell/profile/PlayerDataKeys.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// The end of a flight is seen before the result covers it.
constexpr Seconds kWinShown = 1s, kLossShown = 1.4s;

}  // namespace

// --- What can be chosen

// The chosen ones may be gone with a new configuration, which asks here before it corrects the choice.
const FlightRiskModel& FlightMenu::Risk() {
  const auto& risks = MachineModel().ModelsByRisk;
  return risks.at(std::min(static_cast<size_t>(SelectedRiskIndex()), risks.size() - 1));
}

const FlightBoardModel& FlightMenu::Board() {
  const auto& boards = Risk().Boards;
  return boards.at(std::min(static_cast<size_t>(SelectedBoardIndex()), boards.size() - 1));
}

std::vector<std::string> FlightMenu::BoardOptionDescriptions() {
  std::vector<std::string> names;
  for (const FlightBoardModel& board : Risk().Boards) names.push_back(Format("{0}x", board.MaxMultiplier));
  return names;
}

int64_t FlightMenu::CurrentBet() { return _freeBet > 0 ? _freeBet : MainMenuOf::CurrentBet(); }

void FlightMenu::ProcessBoardFeatureResetting() {
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedRiskIndex, .Value = 0});
  Raise(RiskFactorChangedEvent{.Index = 0});
}

void FlightMenu::OnAfterShow(const MenuParam& param) {
  _lastInsurancePlayCount = _lastFreeFlightPlayCount = Account().TotalPlayCount();
  MainMenuOf::OnAfterShow(param);
}

void FlightMenu::UpdateConfig() {
  phases->Setup(MachineModel().VisualPhases);
  background->node().SetActive(RemoteConfigManager::GetConfig("vontra_background", 0) > 0);
  MainMenuOf::UpdateConfig();
}

void FlightMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  if (characters) machine->character = characters->SelectSuggested<FlightCharacter>();
  machine->Setup();
  ChangeBoardIndex();
}

void FlightMenu::ChangeBoardIndex() {
  std::vector<float> weights;
  for (const FlightData& band : Board().FlightData) weights.push_back(band.WinProbability);
  _bands = DistributorCreation::CreateCachedRandomDistribution(
      weights, 1000, Format("vontra_r{0}_b{1}", SelectedRiskIndex(), SelectedBoardIndex()), 1);
  ShowRange();
}

void FlightMenu::ShowRange() {
  constexpr Seconds kTime = 0.75s;
  const auto write = [this](float multiplier) {
    rangeText->SetText(Format("{0}x", static_cast<int>(multiplier)));
  };
  _rangeAnimation.Kill();
  range->SetScale(0.6f);
  Sequence entry;
  entry.Append(Tween::Scale(range, 1, kTime, Ease::OutBack));
  entry.Join(Tween::Value(*rangeText, Board().StartMultiplier(), Board().MaxMultiplier, kTime, Ease::OutCubic,
                          write));
  _rangeAnimation = entry;
}

void FlightMenu::UpdateGameState(bool isRunning) {
  MainMenuOf::UpdateGameState(isRunning);
  range->SetActive(!isRunning);
  if (!isRunning) ControlGroup().UpdatePlayButton(ButtonState::Ready);
}

// --- A round

bool FlightMenu::Play(bool isRewarded) {
  if (IsGameRunning()) CashOut();
  if (IsGameRunning() || _isOffering) return false;
  const bool isFree = isRewarded || _freeBet > 0;
  if (!isFree && machine->IsReadyToUse() && IsDue(MachineModel().FreeFlight, _lastFreeFlightPlayCount)) {
    OfferFreeFlight().Forget();
    return false;
  }
  return StartRound(isFree);
}

bool FlightMenu::StartRound(bool isRewarded) {
  if (!MainMenuOf::Play(isRewarded)) return false;
  PlayRound().Forget();
  return true;
}

Task<> FlightMenu::PlayRound() {
  const int64_t bet = CurrentBet();
  _cashedOutAt = 0;
  const float insured = co_await OfferInsurance();
  const float speed = Board().Speed;
  const FlightConfig flight = PrepareFlight(insured);
  // Whoever ends the app in the air has not cashed out.
  KeepReward(0);
  ControlGroup().UpdatePlayButton(ButtonState::Payout);

  co_await machine->Fly(flight, speed);
  insurance->SetActive(false);
  if (_cashedOutAt > 0) {
    co_await ShowWin(bet);
    FinishAndGiveReward(Reward(bet, _cashedOutAt), _cashedOutAt, true);
  } else {
    co_await ShowLoss();
    FinishAndGiveReward(bet, flight.TargetMultiplier, false);
  }
  earning->node().SetActive(false);
  _freeBet = 0;
  machine->Land();
}

float FlightMenu::DrawTarget(const FlightBoardModel& board, RandomDistribution& bands) {
  const FlightData& band = board.FlightData.at(static_cast<size_t>(bands.GetValue()));
  return std::min(band.RandomMultiplier(), board.MaxMultiplier);
}

FlightConfig FlightMenu::PrepareFlight(float insured) {
  const FlightBoardModel& board = Board();
  return {.TargetMultiplier = std::min(DrawTarget(board, *_bands) + insured, board.MaxMultiplier),
          .StartMultiplier = board.StartMultiplier(),
          .EndMultiplier = board.MaxMultiplier,
          .TotalFlyDuration = Seconds(static_cast<float>(board.MaxFlightDurationMs) / 1000),
          .EaseCurve = board.Climb()};
}

void FlightMenu::CashOut() {
  const std::optional<float> multiplier = machine->CashOut();
  if (!multiplier) return;
  _cashedOutAt = *multiplier;
  KeepReward(Reward(CurrentBet(), _cashedOutAt));
  ControlGroup().holdText->SetText(Format("x{0:F2}", _cashedOutAt));
  ControlGroup().UpdatePlayButton(ButtonState::Hold);
}

Task<> FlightMenu::ShowWin(int64_t bet) {
  light->Flare();
  FeedbackManager::Provider().Feed(Feedback::Success);
  earning->node().SetActive(true);
  Tween::Count(earning, 0, Reward(bet, _cashedOutAt), 0.5s, Ease::OutCubic);
  co_await Delay(kWinShown, DestroyToken());
}

Task<> FlightMenu::ShowLoss() {
  light->Sink();
  FeedbackManager::Provider().Feed(Feedback::Fail);
  ControlGroup().UpdatePlayButton(ButtonState::FlyAway);
  co_await Delay(kLossShown, DestroyToken());
}

// --- Offers

bool FlightMenu::IsDue(const BasePlayCountRelatedModel& offer, int64_t& lastPlayCount) {
  const int64_t playCount = Account().TotalPlayCount();
  if (offer.PlayCountInterval < 0 || playCount - lastPlayCount < offer.PlayCountInterval) return false;
  lastPlayCount = playCount;
  return true;
}

Task<> FlightMenu::OfferFreeFlight() {
  const int64_t bet = MachineModel().FreeFlight.BetAmount;
  const bool isAccepted =
      co_await Offer(gems::MenuType::VontraFreePlay,
                     LocalizationUtils::GetStringReference("CRASH.FREE_PLAY.DESCRIPTION",
                                                           Format("{0}{1:N0}", LocalizationUtils::Gem, bet)));
  // Kept until it has been flown, should it not start at once.
  if (isAccepted) _freeBet = bet;
  StartRound(isAccepted);
}

Task<float> FlightMenu::OfferInsurance() {
  const FlightInsuranceModel& offer = MachineModel().Insurance;
  if (!IsDue(offer, _lastInsurancePlayCount)) co_return 0;
  // The stake is spent and nothing is drawn yet: it is still the player's.
  if (!isPlayedWithRewardedAds()) KeepReward(CurrentBet());
  const std::string amount = Format("x{0:F2}", offer.InsuranceMultiplier);
  if (!co_await Offer(gems::MenuType::VontraInsurance,
                      LocalizationUtils::GetStringReference("CRASH.INSURANCE.DESCRIPTION", amount))) {
    co_return 0;
  }
  insuranceText->SetText(LocalizationUtils::GetLocalizedString("CRASH.INSURANCE.INFO", amount));
  insurance->SetActive(true);
  co_return offer.InsuranceMultiplier;
}

Task<bool> FlightMenu::Offer(gems::MenuType menu, LocalizedString description) {
  const TaskSource<bool> isAccepted;
  FinishMenu::Args offer;
  offer.Description = std::move(description);
  if (characters) offer.IconTemplate = characters->ActiveCharacter()->Data.Template;
  offer.OnRewardCompleted = [isAccepted] { isAccepted.SetResult(true); };
  offer.OnRejected = [isAccepted] { isAccepted.SetResult(false); };
  _isOffering = true;
  MenuManager::Navigate(menu, offer);
  const bool answer = co_await isAccepted.task();
  _isOffering = false;
  co_return answer;
}

}  // namespace gems
