/*
 * Leads the player through a round of the flight and the offers around it. Play may first offer a
 * free flight, and PlayRound may offer an insurance before it draws the climb, flies it, settles
 * the round and lands. Both offers go through Offer, which opens a menu and waits for the answer,
 * and both are spaced by the player's total play count. The rest keeps the range of multipliers
 * and the character in step with the chosen board.
 */
#include "games/drop/flight/FlightMenu.h"

#include "frame/stakes/FreePlay.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {

void FlightMenu::OnAfterShow(const MenuParam& param) {
  // Counting starts when the menu is shown, so no offer is due until a full interval has been
  // played from here.
  _lastInsurancePlayCount = _lastFreeFlightPlayCount = Account().TotalPlayCount();
  ClimbMenu::OnAfterShow(param);
}

void FlightMenu::UpdateConfig() {
  background->node().SetActive(RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::VontraBackground, 0) >
                               0);
  ClimbMenu::UpdateConfig();
  UpdateGameState(IsGameRunning());  // there may be one board now, or more
}

void FlightMenu::UpdateBoard() {
  ClimbMenu::UpdateBoard();
  // Has to come before Setup, which already sets the character's state and place.
  if (characters) machine->character = characters->SelectSuggested<FlightCharacter>();
  machine->Setup();
  ShowRange();
}

std::function<void(Node&)> FlightMenu::Picture(FlightCharacter::State state) const {
  const auto& build = characters ? characters->ActiveCharacter()->Data.Template : onlyCharacter;
  // The builder is captured by value, so the picture can still be made after the player has chosen
  // another character.
  return [build, state](Node& node) {
    build(node);
    auto& character = *node.GetInChildren<FlightCharacter>(true);
    // FlightCharacter::OnCreate reads both fields, so they count only if they are set before it
    // runs.
    character.firstState = state;
    character.burnsAtRest = state == FlightCharacter::State::Idle;
  };
}

void FlightMenu::ShowRange() {
  constexpr Seconds kTime = 0.75s;
  const auto write = [this](float multiplier) { rangeText->SetText(Format("{0}x", ToInteger(multiplier))); };
  // Otherwise two animations would write to the same text when boards are changed quickly.
  _rangeAnimation.Kill();
  range->SetScale(0.6f);
  Sequence entry;
  entry.Append(Tween::Scale(range, 1, kTime, Ease::OutBack));
  entry.Join(Tween::Value(*rangeText, Board().StartMultiplier(), Board().MaxMultiplier, kTime, Ease::OutCubic,
                          write));
  _rangeAnimation = entry;
}

void FlightMenu::UpdateGameState(bool isRunning) {
  ClimbMenu::UpdateGameState(isRunning);
  range->SetActive(!isRunning && BoardOptionCount() > 1);
}

// --- A round

bool FlightMenu::Play(bool isRewarded) {
  if (_isOffering) return false;
  const bool isPaid = !isRewarded && FreePlay::Bet() == 0;
  const bool canBegin = !IsGameRunning() && machine->IsReadyToUse();
  // IsDue stands last on purpose: it starts a new interval when it says yes, so it must not be
  // asked when the round could not begin or is free anyway.
  if (canBegin && isPaid && IsDue(MachineModel().FreeFlight, _lastFreeFlightPlayCount)) {
    OfferFreeFlight().Forget();
    return false;
  }
  return ClimbMenu::Play(isRewarded);
}

Task<> FlightMenu::PlayRound() {
  // The insurance comes first because its multiplier goes into the draw. 0 means there is none.
  const FlightConfig flight = DrawClimb(co_await OfferInsurance());
  ControlGroup().UpdatePlayButton(VontraGameControlGroup::ButtonState::Payout);
  co_await EvenIfItFails(machine->Fly(flight, Board().Speed));
  insurance->SetActive(false);
  co_await EndRound();
  // Last, since it takes away the final picture of the flight and lets the next one begin.
  machine->Land();
}

// --- Offers

bool FlightMenu::IsDue(const BasePlayCountRelatedModel& offer, int64_t& lastPlayCount) {
  const int64_t playCount = Account().TotalPlayCount();
  // A negative interval turns the offer off. With an interval of 5 and the last count at 20, it is
  // due at 25 and then not before 30, whatever the player answers.
  if (offer.PlayCountInterval < 0 || playCount - lastPlayCount < offer.PlayCountInterval) return false;
  lastPlayCount = playCount;
  return true;
}

Task<> FlightMenu::OfferFreeFlight() {
  const int64_t bet = MachineModel().FreeFlight.BetAmount;
  const bool isAccepted = co_await Offer(
      gems::MenuType::VontraFreePlay,
      LocalizationUtils::GetStringReference("CRASH.FREE_PLAY.DESCRIPTION", LocalizationUtils::Gems(bet)));
  if (isAccepted) EarnFreePlay(bet);
  // Goes past the check in FlightMenu::Play, so the offer is not made twice. A player who declined
  // goes on with an ordinary paid round.
  ClimbMenu::Play(isAccepted);
}

Task<float> FlightMenu::OfferInsurance() {
  const FlightInsuranceModel& offer = MachineModel().Insurance;
  if (!IsDue(offer, _lastInsurancePlayCount)) co_return 0;
  // Two decimals in any case: 1.5 is written as x1.50.
  const std::string amount = Format("x{0:F2}", offer.InsuranceMultiplier);
  if (!co_await Offer(gems::MenuType::VontraInsurance,
                      LocalizationUtils::GetStringReference("CRASH.INSURANCE.DESCRIPTION", amount))) {
    co_return 0;
  }
  insuranceText->SetText(Localized("CRASH.INSURANCE.INFO", amount));
  insurance->SetActive(true);
  co_return offer.InsuranceMultiplier;
}

Task<bool> FlightMenu::Offer(gems::MenuType menu, LocalizedString description) {
  const TaskSource<bool> isAccepted;
  FinishMenu::Args offer;
  offer.Description = std::move(description);
  offer.IconTemplate = Picture(FlightCharacter::State::Idle);
  offer.OnRewardCompleted = [isAccepted] { isAccepted.SetResult(true); };
  offer.OnRejected = [isAccepted] { isAccepted.SetResult(false); };
  // Until the answer is there, Play refuses to begin anything, so a second tap cannot open another
  // offer.
  _isOffering = true;
  MenuManager::Navigate(menu, offer);
  const bool answer = co_await isAccepted.task();
  _isOffering = false;
  co_return answer;
}

}  // namespace gems
