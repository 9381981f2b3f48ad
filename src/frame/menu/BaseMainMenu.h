#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "frame/controls/GameControlGroup.h"
#include "frame/machines/BaseMachine.h"
#include "frame/stakes/OpenStakes.h"
#include "platform/canvas/Canvas.h"
#include "platform/data/Format.h"
#include "shell/config/GameConfigs.h"
#include "ui/items/AbTestItem.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Frames.h"

namespace gems {

enum class RoundOutcome;
struct ResultMenuArgs;
class PerfectTextAnim;

// What the panel writes for each of a list: TextsOf(boards, &LimboBoardModel::TargetMultiplier, "{0}x").
template <typename List, typename Value>
std::vector<std::string> TextsOf(const List& list, Value value, std::string_view format = "{0}") {
  std::vector<std::string> texts;
  for (const auto& element : list) texts.push_back(Format(format, std::invoke(value, element)));
  return texts;
}

// The home screen of every game, and the owner of the round: it takes the bet, lets the game run its machine,
// and when the game reports the end it pays and makes room for the next round.
//
// A game answers what differs (its bets, boards, machine), starts its machine when Play says yes, and calls
// FinishAndGiveReward once the machine has come to an end. MainMenuOf below gives it everything by its own
// types.
class BaseMainMenu : public BaseMenu {
 public:
  BaseMainMenu() { isRoot = true; }

  // Panels that lie over each other; the configuration picks one.
  std::vector<Ref<GameControlGroup>> controlGroups;
  std::vector<Ref<CanvasGroup>> blockedPanelsWhilePlaying;
  std::vector<Ref<Node>> blockExceptionsWhilePlaying;
  std::vector<Ref<AbTestItem>> controlGroupRelatedObjects;
  Ref<StageLight> light;           // for what the game shows; not every one has it
  Ref<PerfectTextAnim> lostStake;  // where the player looks, in games that have no popup for a loss

  // --- What a game answers

  // During the start-up, before the screen was ever shown and before its creation callback.
  virtual void LoadMachineData() {}
  virtual BaseMachine& Machine() = 0;
  virtual std::vector<int64_t> LoadBets() = 0;
  virtual void ChangeBoardIndex() { UpdateBoard(); }
  virtual void ChangeRiskIndex() { UpdateBoard(); }

  virtual bool UseBoardFeatureResetting() const { return false; }
  virtual bool CanResetBoardFeatures() const { return !_isRunning; }
  virtual void ProcessBoardFeatureResetting() {}
  virtual float LastMultiplier() const { return 0; }
  virtual int64_t CurrentReward();
  // In a round the stake with which it has begun, whatever the bet row says by then; else what the next one is
  // played for.
  virtual int64_t CurrentBet();
  virtual gems::MenuType ClaimMenuType() const { return gems::MenuType::RewardCollect; }
  virtual float RewardedClaimMultiplier() const { return 0; }  // not above 1: no such offer
  virtual float ReclaimMultiplier() const { return 0; }
  // The bet that the player has chosen before, so that a new board or configuration never changes it.
  virtual int DefaultBetIndex();
  virtual int RewardedBetStartIndex() const { return 0xFFFF; }  // no bet needs a video
  virtual int RiskOptionCount() { return 1; }
  virtual int BoardOptionCount() { return std::max(1, static_cast<int>(BoardOptionDescriptions().size())); }
  virtual std::vector<std::string> RiskOptionDescriptions();
  virtual std::vector<std::string> BoardOptionDescriptions() { return {}; }
  virtual float FinishMenuShowChance() const { return 0; }
  virtual void ShowFinishMenu() {}
  virtual bool ShowCharacterSelection() { return false; }
  virtual bool IsAutoExperienceAtGameComplete() const { return true; }
  virtual bool IsMultiBetGame() const { return false; }
  virtual bool IsBetSpendPerTurn() const { return false; }
  virtual bool IsControlGroupUpdated() const { return _isRunning; }
  // Usually over within 3 s: too soon to turn the panel's lights off and on.
  virtual bool HasShortRounds() const { return false; }
  // Whether a tutorial of that kind may begin at this moment.
  virtual std::function<bool()> GetConditionFor(TutorialType tutorial);
  // For the reports: from how many plays on its odds apply; -1 when they are always the same.
  virtual int SegmentForReports() const { return -1; }
  virtual void SendGameFinishEvent(int64_t reward, float multiplier);
  virtual void OnResultMenuClosed() {}
  virtual void OnRewardedVideoCompletedInternal(AdPlaces /*place*/) {}

  // --- The round

  // What the play buttons call. True when the round may begin: the stake is spent.
  virtual bool Play(bool isRewarded);
  void OnPlayButtonClick() { Play(false); }
  bool IsGameRunning() const { return _isRunning; }
  // In the middle of a round that goes on only when the player decides.
  virtual bool IsPlayerAwaited() const { return false; }
  bool isPlayedWithRewardedAds() const { return _isPlayedWithRewardedAds; }
  // The next round is paid for with a video, however it is started.
  void EarnFreePlay(int64_t bet, int chips = 0);

  // The end of a round. On a win the reward is collected in a popup or credited at once, as ClaimMenuType says.
  void FinishAndGiveReward(int64_t reward, float multiplier, bool isWin);
  // True when the second-chance offer came up instead of the end.
  bool TryToShowFinishMenu();

  virtual void UpdateGameState(bool isRunning);
  // Dims the blocked panels and takes their touches, or gives them back.
  void UpdateGameplayAvoidedItems(bool block, const std::vector<Ref<Node>>& exceptions = {});
  void RefreshControlGroupState() { ControlGroup().SetControlState(IsControlGroupUpdated()); }

  // --- The panel

  GameControlGroup& ControlGroup();
  int SelectedBoardIndex() { return ControlGroup().selectionController->SelectedBoardIndex(); }
  int SelectedRiskIndex() { return ControlGroup().selectionController->SelectedRiskIndex(); }

  // After a changed configuration: waits for the end of the round and of a tutorial.
  void TryToUpdateConfig(bool isConfigChanged);
  // That which the screen shows and plays. Newer ones have to wait.
  const GameRecords& RecordsInForce() const { return _records ? *_records : *Configs().operator->(); }
  virtual void UpdateConfig();
  virtual void UpdateBoard();
  void UpdateBets();

  static void ShowInfoBox(const std::string& key, std::function<void()> onAccepted = {});

  // Raised with every change of the running state, before the bus hears of it. The lobby's parts listen.
  Delegate<bool> onGameStateChanged;

  gems::MenuType MenuType() const override { return gems::MenuType::Main; }
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 protected:
  virtual void PrepareMenuToNewGame();
  // What the round has cost the player; all that comes back is measured by it.
  virtual int64_t PaidStake() { return _isPlayedWithRewardedAds ? 0 : CurrentBet(); }
  // For the moment in which the player sees what comes back: light and sound for a gain or a loss, and nothing for
  // what lies between them.
  void TellEnd(int64_t reward);
  // A game in which somebody cheers or sighs himself has its own.
  virtual void SoundEnd(bool isGain);
  // What the result popup says and pays. A game may change what it gets from here, such as the picture:
  //
  //   ResultMenuArgs args = BaseMainMenu::CreateResultMenuArgs(rewards, multiplier, isWin);
  //   if (!isWin) args.IconTemplate = BuildBrokenCoin;
  virtual ResultMenuArgs CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                              bool isWin);
  // What a video pays instead of a win; empty: no such offer.
  virtual std::vector<ProductItem> CalculateRewardedRewards(const std::vector<ProductItem>& rewards);
  // Debits the current bet.
  void SpendCurrency();
  // Pays as ClaimMenuType says, also in the middle of a round. FinishAndGiveReward reports its end as well.
  void ShowResultMenu(int64_t reward, float multiplier, bool isWin);
  // The round is drawn: what it pays is the player's from now on, also when the app is killed before it shows
  // it. Ends with the round. In a round of several steps the amount can change, also to 0.
  void KeepReward(int64_t owed);
  // Nothing is decided yet: the stake is still the player's. A free play stays one.
  void KeepStake();
  // A free play is over: the next round costs its bet. Where rounds overlap, it is over as soon as it has begun.
  void EndFreePlay();
  // What the player sees must not hold up what is drawn: an error in it is logged, and the round goes on.
  //
  //   KeepReward(reward);
  //   co_await EvenIfItFails(ShowRound());
  //   FinishAndGiveReward(reward, multiplier, isWin);
  Task<> EvenIfItFails(Task<> show);

 private:
  int64_t BetOfNextRound();
  RoundOutcome OutcomeOf(int64_t amount, bool isWin);
  std::string TitleOf(RoundOutcome outcome, int64_t amount);
  bool CanPay(int64_t bet);
  void OpenClaimMenu(MenuParam param);
  void UpdateControlGroup();
  Task<> ResumePlay();

  void OnMachineReady(const MachineReadyEvent&);
  void OnRewardedPlay(const RewardedPlayEarnedEvent& play);
  void OnBoardIndexChanged(const BoardIndexChangedEvent&);
  void OnRiskIndexChanged(const RiskFactorChangedEvent&);
  void OnMachineConfigChanged(const struct MachineConfigChangedEvent&);
  void OnRemoteConfigSynced(const struct RemoteConfigSyncedEvent&);
  void OnTutorialCompleted(const struct TutorialCompletedEvent&);
  void OnTouchDown(const Touch& touch);

  bool _isRunning = false;
  bool _isConfigUpToDate = false;
  bool _isPlayedWithRewardedAds = false;
  bool _isResultMenuRequested = false;
  const GameRecords* _records = nullptr;
  int _controlGroupIndex = -1;    // none before the first configuration
  int _round = 0;                 // counts the plays that were accepted
  std::optional<int64_t> _stake;  // until the result is handed over
  OpenStakes::Id _keptReward = OpenStakes::Id::None;
  // Pressed while the machine was not ready, until it begins: whether it is free.
  std::optional<bool> _waitingPlay;
  std::vector<Ref<CanvasGroup>> _blockPanelsWhilePlaying;
};

// The same by a game's own types. A game that draws once is no more than this:
//
//   class CoinMenu : public MainMenuOf<CoinModel, GameControlGroup, BaseMachine> {
//    public:
//     bool Play(bool isRewarded) override {
//       if (!MainMenuOf::Play(isRewarded)) return false;
//       PlayRound().Forget();
//       return true;
//     }
//
//    private:
//     Task<> PlayRound() {
//       machine->SetReadyToUse(false);
//       const bool isWin = Random::Default().Whole(0, 2) == 1;
//       const float multiplier = isWin ? MachineModel().Multiplier : 0;
//       const int64_t reward = TimesRounded(CurrentBet(), multiplier);
//       KeepReward(reward);
//       co_await EvenIfItFails(ShowToss(isWin));
//       FinishAndGiveReward(reward, multiplier, isWin);
//       machine->SetReadyToUse(true);
//     }
//   };
//
// Who builds the screen calls AddLobby, and gives it a ControlPanel and a `machine` that is ready.
template <typename Model, typename ControlGroupType, typename MachineType, typename Base = BaseMainMenu>
class MainMenuOf : public Base {
 public:
  Ref<MachineType> machine;

  MachineType& Machine() override { return *machine; }
  ControlGroupType& ControlGroup() { return static_cast<ControlGroupType&>(Base::ControlGroup()); }
  const Model& MachineModel() const { return this->RecordsInForce().template MachineModel<Model>(); }
  // Those of the record. A game whose bets lie elsewhere answers itself.
  std::vector<int64_t> LoadBets() override {
    if constexpr (requires(const Model& model) { model.Bets; }) return MachineModel().Bets;
    if constexpr (requires(const Model& model) { model.BetAmounts; }) return MachineModel().BetAmounts;
    return {};
  }
};

}  // namespace gems
