/*
 * Runs a game's home screen and the rounds played on it. Play accepts a round, fixes its stake and
 * marks the screen as running; the game then reports the end through FinishAndGiveReward, which
 * pays directly or through a popup and frees the screen half a second later. UpdateGameState is
 * the one place where the running state changes, and it also lets in configurations that were held
 * back during the round. The stake, the kept reward, the waiting play and the popup flag are
 * shared by these steps, so the order in which they are set and cleared matters.
 */
#include "frame/menu/BaseMainMenu.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/util/NumberUtils.h"
#include "foundation/util/StringUtils.h"
#include "frame/lobby/Experience.h"
#include "frame/popups/ResultMenu.h"
#include "frame/stakes/FreePlay.h"
#include "platform/base/Guard.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/data/Amounts.h"
#include "platform/data/Strings.h"
#include "platform/services/Device.h"
#include "platform/tasks/EvenIfItFails.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/PerfectTextAnim.h"
#include "ui/menus/InfoBoxArgs.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Theme.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

// An empty list when the multiplier makes no offer.
std::vector<ProductItem> Multiplied(const std::vector<ProductItem>& rewards, float multiplier) {
  if (multiplier <= 0) return {};
  std::vector<ProductItem> multiplied = rewards;
  for (ProductItem& item : multiplied) item.Value = TimesTruncated(item.Value, multiplier);
  return multiplied;
}

// Input is switched at once and only the fade waits for the delay, so a panel can refuse input
// while it still looks bright.
void ShowBlocked(CanvasGroup& panel, bool isBlocked, Seconds delay = {}) {
  panel.interactable = !isBlocked;
  KillTweens(panel);  // it may still wait
  Tween::Fade(panel, isBlocked ? 0.4f : 1.0f, 0.3s, Ease::OutSine).Delay(delay);
}

}  // namespace

// --- Showing

void BaseMainMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  OpenStakes::Get().PayLeftOver();  // first: no error in what follows may keep it back
  // Passing true marks the panel as stale on every show, so it is built again even if it was up to
  // date when the screen was hidden.
  TryToUpdateConfig(true);
  Subscribe(&BaseMainMenu::OnRewardedPlay);
  Subscribe(&BaseMainMenu::OnBoardIndexChanged);
  Subscribe(&BaseMainMenu::OnRiskIndexChanged);
  Subscribe(&BaseMainMenu::OnMachineConfigChanged);
  Subscribe(&BaseMainMenu::OnMachineReady);
  Subscribe(&BaseMainMenu::OnRemoteConfigSynced);
  Subscribe(&BaseMainMenu::OnTutorialCompleted);
  Hear(TouchInput::Get().onDown, &BaseMainMenu::OnTouchDown);
  FeedbackManager::Provider().FeedBackgroundMusic();
}

void BaseMainMenu::OnBeforeHide() {
  BaseMenu::OnBeforeHide();
  _waitingPlay.reset();  // it won't hear that the machine is ready
}

// --- The panel

GameControlGroup& BaseMainMenu::ControlGroup() {
  // Before the first configuration the index is -1, and a configured design may lie beyond the
  // list; both fall back to the first group. The list must hold at least one group, since at()
  // throws on an empty one.
  const bool exists = _controlGroupIndex >= 0 && _controlGroupIndex < std::ssize(controlGroups);
  return *controlGroups.at(exists ? _controlGroupIndex : 0);
}

// The stale mark is set before the checks that may return, so a change that comes during a round
// or tutorial is remembered. A later call with false, from the end of the round or of the
// tutorial, then carries it out. Without records an active tutorial is no obstacle, because the
// screen has nothing to show yet.
void BaseMainMenu::TryToUpdateConfig(bool isConfigChanged) {
  if (isConfigChanged) _isConfigUpToDate = false;
  if (_isConfigUpToDate || _isRunning || (_records && TutorialService().IsTutorialActive())) return;
  // The pointer is replaced only here, so RecordsInForce gives the same set of records for the
  // whole round.
  _records = Configs().operator->();
  UpdateConfig();
}

void BaseMainMenu::UpdateConfig() {
  // The group comes first, because the steps after it fill and refresh whatever ControlGroup()
  // returns. The up-to-date mark comes last, so an exception on the way leaves the panel stale.
  UpdateControlGroup();
  UpdateBoard();
  RefreshControlGroupState();
  _isConfigUpToDate = true;
}

void BaseMainMenu::UpdateControlGroup() {
  // Both selections are read from the old group before the index moves, then handed to the new
  // one, so a change of design keeps the player's choice. On the first configuration there is no
  // old group and -1 is passed.
  const int board = _controlGroupIndex < 0 ? -1 : SelectedBoardIndex();
  const int risk = _controlGroupIndex < 0 ? -1 : SelectedRiskIndex();
  _controlGroupIndex = Configs()->ControlGroupDesign;
  GameControlGroup& group = ControlGroup();
  for (const auto& other : controlGroups) other->node().SetActive(other == &group);
  group.selectionController->ConfigureSelectedIndices(risk, board);

  // Built anew from the screen's own panels plus those of the chosen group, so panels of the group
  // before drop out. A panel named in both lists is entered once.
  _blockPanelsWhilePlaying = blockedPanelsWhilePlaying;
  for (const auto& panel : group.blockWhilePlaying) {
    if (std::ranges::find(_blockPanelsWhilePlaying, panel) == _blockPanelsWhilePlaying.end()) {
      _blockPanelsWhilePlaying.push_back(panel);
    }
  }
  group.ShowPlayWaiting(false);
  for (const auto& item : controlGroupRelatedObjects) item->Apply();
}

void BaseMainMenu::UpdateBoard() {
  ControlGroup().UpdateSelections(RiskOptionCount(), BoardOptionCount(), RiskOptionDescriptions(),
                                  BoardOptionDescriptions());
  UpdateBets();
}

void BaseMainMenu::UpdateBets() {
  // DefaultBetIndex is read before the new bets go in, and by default it is the current selection;
  // that is how the chosen position survives the refill.
  ControlGroup().UpdateBets(LoadBets(), RewardedBetStartIndex(), DefaultBetIndex());
  ControlGroup().betController->ShowFreeBet(FreePlay::Bet());
}

int BaseMainMenu::DefaultBetIndex() { return ControlGroup().SelectedBetIndex(); }

std::vector<std::string> BaseMainMenu::RiskOptionDescriptions() {
  StringTable& strings = StringTable::Get();
  std::vector<std::string> names{strings.Text("RISK_FACTOR.LOW"), strings.Text("RISK_FACTOR.MEDIUM"),
                                 strings.Text("RISK_FACTOR.HIGH")};
  // More than three options bring both extra names, so a count of four or five gives five texts,
  // and the default count of one still gives three. The real count goes to the panel separately in
  // UpdateBoard.
  if (RiskOptionCount() > std::ssize(names)) {
    names.push_back(strings.Text("RISK_FACTOR.EXTREME"));
    names.push_back(strings.Text("RISK_FACTOR.CRAZY"));
  }
  return names;
}

// What the player picks in the middle of a round counts from the next one on.
void BaseMainMenu::OnBoardIndexChanged(const BoardIndexChangedEvent&) {
  _isRunning ? TryToUpdateConfig(true) : ChangeBoardIndex();
}
void BaseMainMenu::OnRiskIndexChanged(const RiskFactorChangedEvent&) {
  _isRunning ? TryToUpdateConfig(true) : ChangeRiskIndex();
}

void BaseMainMenu::OnMachineConfigChanged(const MachineConfigChangedEvent&) { TryToUpdateConfig(true); }
void BaseMainMenu::OnRemoteConfigSynced(const RemoteConfigSyncedEvent&) {
  // A sync that leaves the group design as it is does not rebuild the panel.
  if (_controlGroupIndex != Configs()->ControlGroupDesign) TryToUpdateConfig(true);
}
// False, because nothing has changed: this only catches up on an update that the tutorial held
// back.
void BaseMainMenu::OnTutorialCompleted(const TutorialCompletedEvent&) { TryToUpdateConfig(false); }

// --- The beginning of a round

int64_t BaseMainMenu::BetOfNextRound() {
  const int64_t freeBet = FreePlay::Bet();
  return freeBet > 0 ? freeBet : ControlGroup().CurrentBet();
}

int64_t BaseMainMenu::CurrentBet() { return _stake ? *_stake : BetOfNextRound(); }

void BaseMainMenu::EarnFreePlay(int64_t bet, int chips) {
  FreePlay::Keep(bet, chips);
  // In a round the panel shows what that one is played for.
  if (!_stake) ControlGroup().betController->ShowFreeBet(FreePlay::Bet());
}

void BaseMainMenu::OnRewardedPlay(const RewardedPlayEarnedEvent& play) {
  // The free play has to be stored before Play runs, since Play takes its bet from there.
  EarnFreePlay(play.BetAmount);
  Play(true);
}

bool BaseMainMenu::Play(bool isRewarded) {
  // A stored free play is used up first, even when the ordinary play button was pressed.
  const bool isFree = isRewarded || FreePlay::Bet() > 0;
  const BaseMachine& machine = Machine();
  const bool isReady = machine.IsReadyToUse();
  if (!isReady && !_isRunning) LogInfo("Play waits until {} is ready.", TypeName(typeid(machine)));
  ControlGroup().ShowPlayWaiting(!isReady);
  // The second condition catches a press in the short time between the machine's ready event and
  // ResumePlay. ResumePlay empties _waitingPlay before it calls Play, so its own call gets
  // through.
  if (!isReady || _waitingPlay) {
    // It begins by itself, and only once. A free play that waits stays free, whatever is pressed after it.
    _waitingPlay = isFree || _waitingPlay.value_or(false);
    return false;
  }
  // Every refusal comes before the stake, the round count and the running state are touched, so a
  // refused play leaves nothing to undo.
  if (!Device::Get().IsOnline()) {
    ShowInfoBox("OFFLINE_PLAY");
    return false;
  }
  const int64_t bet = BetOfNextRound();
  if (!isFree && !CanPay(bet)) return false;
  if (!IsMultiBetGame()) {
    // From here on CurrentBet returns this amount by default, also for the debit that follows, and
    // turning the bet row no longer affects the round. Games with several bets skip both, and
    // their stake stays unset.
    _stake = bet;
    if (!isFree) SpendCurrency();
  }
  ++_round;
  // Set before UpdateGameState, so that listeners to the change already see whether this round is
  // free. PaidStake depends on it as well.
  _isPlayedWithRewardedAds = isFree;
  if (lostStake) lostStake->node().SetActive(false);  // that was the round before
  UpdateGameState(true);
  return true;
}

bool BaseMainMenu::CanPay(int64_t bet) {
  if (IsMultiBetGame() || Account().SoftCurrencyBalance() >= bet) return true;
  // In a running round without a bet per turn the refusal is silent; otherwise the player is led
  // to a video offer or the store.
  if (_isRunning && !IsBetSpendPerTurn()) return false;

  AnalyticFactory::Instance().InsufficientBalance();
  if (Configs()->InsufficientBalance.Redirect == InsufficientBalanceRedirect::InsufficientRewardVideo) {
    MenuManager::Navigate(MenuType::InsufficientBalance, BaseRewardedFeatureMenu::Args{.OnRejected = [] {
                            MenuManager::Navigate(MenuType::Store);
                          }});
  } else {
    MenuManager::Navigate(MenuType::Store);
  }
  return false;
}

void BaseMainMenu::SpendCurrency() {
  const int64_t bet = CurrentBet();
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, bet}}, .Place = EconomyPlace::Play});
  Raise(PlayEvent{.BetAmount = bet, .RiskIndex = SelectedRiskIndex()});
}

void BaseMainMenu::OnMachineReady(const MachineReadyEvent&) {
  ControlGroup().ShowPlayWaiting(false);
  // A waiting play leaves the closing of the old round to ResumePlay. With a result popup
  // requested, PrepareMenuToNewGame does it instead.
  if (_waitingPlay) {
    ResumePlay().Forget();
  } else if (!_isResultMenuRequested) {
    UpdateGameState(false);
  }
}

// The machine says that it is ready before the game has reported the old round: that one is paid first. It also
// ends first, since the new one may fail to begin. Behind the popup of its result nobody would see a new one.
Task<> BaseMainMenu::ResumePlay() {
  co_await NextFrame(DestroyToken());
  // Taken out before the checks, so a play that meets a result popup is dropped and does not start
  // later by surprise.
  const auto waiting = std::exchange(_waitingPlay, std::nullopt);
  if (!waiting || _isResultMenuRequested) co_return;
  // If this ends the old round, a configuration held back is applied too, and Play then reads its
  // bet from the updated panel.
  UpdateGameState(Machine().IsRunning);
  Play(*waiting);
}

void BaseMainMenu::UpdateGameState(bool isRunning) {
  // Done even when the state stays the same, and before TryToUpdateConfig may replace the list of
  // panels: those blocked for the old round must be released while they are still in it.
  UpdateGameplayAvoidedItems(isRunning);
  if (_isRunning == isRunning) return;
  // Has to change before TryToUpdateConfig below, which refuses to work while a round is running.
  _isRunning = isRunning;
  if (!isRunning) _stake.reset();  // some rounds have no result
  if (!isRunning && IsAutoExperienceAtGameComplete()) Experience::Progress(Configs()->PelmarExperience);
  onGameStateChanged(isRunning);
  TryToUpdateConfig(false);
  RefreshControlGroupState();
  Raise(GameStateChangedEvent{.IsRunning = isRunning});
}

void BaseMainMenu::UpdateGameplayAvoidedItems(bool block, const std::vector<Ref<Node>>& exceptions) {
  constexpr Seconds kLongRound = 3s;
  // Exceptions given by the caller replace the screen's own list; they are not added to it.
  const auto& kept = exceptions.empty() ? blockExceptionsWhilePlaying : exceptions;
  for (const auto& panel : _blockPanelsWhilePlaying) {
    if (!panel || std::ranges::find(kept, Ref<Node>(panel->node())) != kept.end()) continue;
    // The flag is true while the panel takes touches, so the old value tells whether it was
    // blocked already. In a game with short rounds the first call with block blocks touches at
    // once and dims after 3 s; a second call finds the panel blocked and starts no second timer.
    const bool isBlocked = !std::exchange(panel->blocksTouches, !block);
    const bool isDark = panel->alpha < 1;  // and stays so: a boost may go on after the round
    if (!block || isDark || !HasShortRounds()) {
      ShowBlocked(*panel, block, block ? Pace::Locked : 0s);
    } else if (!isBlocked) {
      Tween::After(kLongRound, {*panel, [panel] { ShowBlocked(*panel, true); }});
    }
  }
}

// A panel that still looks usable, since the round may be over soon. Who tries it must see that it is not.
void BaseMainMenu::OnTouchDown(const Touch& touch) {
  for (const auto& panel : _blockPanelsWhilePlaying) {
    // Only panels in between are left: touches are blocked, but the dimming has not come yet.
    // ShowBlocked ends that state, so a further touch does nothing more.
    if (!panel || panel->blocksTouches || !panel->interactable || !panel->onAir()) continue;
    const Node& node = panel->node();
    if (node.LocalRect().Contains(node.ToCanvas().Inverse() * touch.position)) ShowBlocked(*panel, true);
  }
}

std::function<bool()> BaseMainMenu::GetConditionFor(TutorialType tutorial) {
  const SelectionController& selection = *ControlGroup().selectionController;
  Ref<Node> selector;
  switch (tutorial) {
    case TutorialType::RiskSelection: selector = selection.RiskSelectorRoot(); break;
    case TutorialType::BoardSelection: selector = selection.BoardSelectorRoot(); break;
    default: return [this] { return !_isRunning; };
  }
  return [this, selector] {
    // A selector that is not among the blocked panels passes; one that is must be on air and take
    // touches again. The selector is the one of the group in force when the condition was asked
    // for.
    return selector && !_isRunning && std::ranges::all_of(_blockPanelsWhilePlaying, [&](const auto& panel) {
             return !panel || selector != panel->node() || (panel->onAir() && panel->blocksTouches);
           });
  };
}

// --- The end of a round

int64_t BaseMainMenu::CurrentReward() { return TimesTruncated(CurrentBet(), LastMultiplier()); }

void BaseMainMenu::KeepReward(int64_t owed) {
  OpenStakes& stakes = OpenStakes::Get();
  // One entry serves the whole round: KeepReward(100) opens it, and a later KeepReward(0) changes
  // the same entry to 0.
  if (_keptReward == OpenStakes::Id::None) {
    _keptReward = stakes.Open(owed);
  } else {
    stakes.Change(_keptReward, owed);
  }
  if (_isPlayedWithRewardedAds) FreePlay::Use();  // else it came during this round, for the next one
}

void BaseMainMenu::KeepStake() {
  // While the free play is still stored, it is itself what the player keeps, so no amount is
  // entered for it.
  if (!_isPlayedWithRewardedAds || FreePlay::Bet() == 0) KeepReward(CurrentBet());
}

Task<> BaseMainMenu::EvenIfItFails(Task<> show) { return gems::EvenIfItFails(this, std::move(show)); }

void BaseMainMenu::SendGameFinishEvent(int64_t reward, float multiplier) {
  AnalyticFactory::Instance().GameFinish({.betAmount = CurrentBet(),
                                          .isRewarded = isPlayedWithRewardedAds(),
                                          .reward = reward,
                                          .riskIndex = SelectedRiskIndex(),
                                          .boardIndex = SelectedBoardIndex(),
                                          .multiplier = multiplier,
                                          .segment = SegmentForReports()});
}

void BaseMainMenu::TellEnd(int64_t reward) {
  // Call this before FinishAndGiveReward, which drops the stake. With 100 staked, 150 counts as a
  // gain, 60 or 100 stays silent and 0 is a loss. In a free play the stake is 0, so a loss has its
  // sound but no lost amount is written.
  const int64_t stake = PaidStake();
  const bool isGain = reward > stake;
  if (reward > 0 && !isGain) return;
  Guarded("The end of a round", [&] {  // it still has to be paid
    if (light) isGain ? light->Flare() : light->Sink();
    SoundEnd(isGain);
    if (!isGain && lostStake && stake > 0) lostStake->Play("−" + StringUtils::ToDotNumber(stake));
  });
}

void BaseMainMenu::SoundEnd(bool isGain) {
  FeedbackManager::Provider().Feed(isGain ? Feedback::Success : Feedback::Fail);
}

RoundOutcome BaseMainMenu::OutcomeOf(int64_t amount, bool isWin) {
  if (!isWin) return RoundOutcome::Lost;
  // Getting exactly the stake back is no gain: 100 for a stake of 100 is NoGain, 101 is Won.
  return amount > PaidStake() ? RoundOutcome::Won : RoundOutcome::NoGain;
}

// Above what has come back or is lost: what he staked, or could have had.
std::string BaseMainMenu::TitleOf(RoundOutcome outcome, int64_t amount) {
  const int64_t stake = PaidStake();
  if (outcome == RoundOutcome::NoGain) return Localized("RESULT.STAKED", NumberUtils::ToValue(stake));
  // Comparing with the bet too keeps the title away when ShowResultMenu has put the bet in place
  // of a zero reward. In a free play for 100, a lost 100 gets no title, while a lost 250 does.
  if (outcome == RoundOutcome::Lost && amount > std::max(stake, CurrentBet()))  // a free play has no stake
    return Localized("RESULT.MISSED", NumberUtils::ToValue(amount));
  return {};
}

void BaseMainMenu::FinishAndGiveReward(int64_t reward, float multiplier, bool isWin) {
  // On a loss the reward is what the player could have had. The reports get 0, but the popup still
  // gets the full amount.
  const int64_t won = isWin ? reward : 0;
  SendGameFinishEvent(won, multiplier);
  Raise(FinishEvent{.WinAmount = won, .RiskIndex = SelectedRiskIndex(), .EarnedMultiplier = multiplier});
  ShowResultMenu(reward, multiplier, isWin);

  // Only now, since the reports and the result above measure by CurrentBet and PaidStake;
  // afterwards CurrentBet speaks of the next round.
  _stake.reset();
  EndFreePlay();
}

void BaseMainMenu::EndFreePlay() {
  if (_isPlayedWithRewardedAds) FreePlay::Use();
  ControlGroup().betController->ShowFreeBet(FreePlay::Bet());
}

void BaseMainMenu::ShowResultMenu(int64_t reward, float multiplier, bool isWin) {
  // A win that rounds to nothing gives the stake back.
  const int64_t amount = reward == 0 ? CurrentBet() : reward;
  const std::vector<ProductItem> rewards{{ProductType::Gem, amount}};
  if (ClaimMenuType() == MenuType::Result) {
    ResultMenuArgs result = CreateResultMenuArgs(rewards, multiplier, isWin);
    // The popup takes over the kept entry only for an outcome that pays. Otherwise the entry stays
    // here and is closed further down.
    if (IsPaid(result.Outcome)) result.Rewards.Stake = std::exchange(_keptReward, OpenStakes::Id::None);
    OpenClaimMenu(std::move(result));
  } else if (isWin && ClaimMenuType() == MenuType::RewardCollect) {
    OpenClaimMenu(RewardArgs{.Rewards = rewards,
                             .AdRewards = CalculateRewardedRewards(rewards),
                             .Place = EconomyPlace::Play,
                             .Stake = std::exchange(_keptReward, OpenStakes::Id::None),
                             .Title = TitleOf(OutcomeOf(amount, true), amount)});
  } else if (isWin) {
    Raise(GemPurchasedEvent{.Items = rewards, .Place = EconomyPlace::None});
  }
  // What no popup has taken over is paid, or lost.
  OpenStakes::Get().Close(std::exchange(_keptReward, OpenStakes::Id::None));
  // The round number is captured by value: if round 7 ended and round 8 has been accepted within
  // the half second, the callback leaves the screen alone.
  Tween::After(0.5s, {*this,
                      [this, round = _round] {
                        // The next one may have begun already; it has its own end.
                        if (round == _round) PrepareMenuToNewGame();
                      }})
      .Unscaled();
}

void BaseMainMenu::OpenClaimMenu(MenuParam param) {
  // Until PrepareMenuToNewGame clears it, this keeps OnMachineReady from ending the round and
  // ResumePlay from starting one.
  _isResultMenuRequested = true;
  MenuManager::Navigate(ClaimMenuType(), std::move(param));
}

ResultMenuArgs BaseMainMenu::CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                                  bool isWin) {
  ResultMenuArgs args;
  args.Rewards = {
      .Rewards = rewards,
      .AdRewards = isWin ? CalculateRewardedRewards(rewards) : Multiplied(rewards, ReclaimMultiplier()),
      .Place = EconomyPlace::Play};
  args.Multiplier = multiplier;
  // A reference into the list, which must not be empty. Outcome, title and video offer are worked
  // out from the original amount before a loss overwrites it. With a stake of 100, a missed 250
  // and a reclaim multiplier of 0.5, the title names 250, the video offers 125 and the popup shows
  // -100.
  ProductItem& shown = args.Rewards.Rewards.front();
  args.Outcome = OutcomeOf(shown.Value, isWin);
  args.Title = TitleOf(args.Outcome, shown.Value);
  if (!isWin) shown.Value = -PaidStake();
  args.OnMenuShowCompleted = [menu = Ref<BaseMainMenu>(this)] {
    // The popup may close after this screen is gone, hence the check.
    if (menu) menu->OnResultMenuClosed();
  };
  return args;
}

std::vector<ProductItem> BaseMainMenu::CalculateRewardedRewards(const std::vector<ProductItem>& rewards) {
  const float multiplier = RewardedClaimMultiplier();
  return Multiplied(rewards, multiplier > 1 ? multiplier : 0);  // nobody watches a video to get less
}

bool BaseMainMenu::TryToShowFinishMenu() {
  // With a chance of 0 this always returns false, since no draw lies below 0. With 0.25 a draw of
  // 0.2 brings the offer and 0.25 does not.
  if (Random::Default().Between(0.0f, 1.0f) >= FinishMenuShowChance()) return false;
  ShowFinishMenu();
  return true;
}

void BaseMainMenu::PrepareMenuToNewGame() {
  _isResultMenuRequested = false;
  // A machine that is not ready yet keeps the screen in the running state; with the flag cleared,
  // its ready event can then end it.
  UpdateGameState(!Machine().IsReadyToUse() || Machine().IsRunning);
}

void BaseMainMenu::ShowInfoBox(const std::string& key, std::function<void()> onAccepted) {
  // One key gives four texts: OFFLINE_PLAY leads to OFFLINE_PLAY.TITLE, .DESCRIPTION, .ACCEPT and
  // .REJECT, so a new key needs entries for them.
  MenuManager::Navigate(MenuType::InfoBox, InfoBoxArgs{.TitleKey = key + ".TITLE",
                                                       .DescriptionKey = key + ".DESCRIPTION",
                                                       .AcceptKey = key + ".ACCEPT",
                                                       .RejectKey = key + ".REJECT",
                                                       .OnAccepted = std::move(onAccepted)});
}

}  // namespace gems
