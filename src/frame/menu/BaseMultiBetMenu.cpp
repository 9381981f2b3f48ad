/*
 * Takes bets on a table of options and carries one round for all of them from the first chip to
 * the result. MakeBet spends a chip at once and records it in _bets and, for undo, in _betHistory;
 * until the round is drawn, a refund is computed from these bets. Play starts PlayRound, which
 * moves _state through Start, Run and Result and hands over to the game's RunRound and FinishGame.
 * BeginBetting brings the table back to InBet, the one state in which chips can be placed or
 * undone. SetState changes _state and refreshes what depends on it.
 */
#include "frame/menu/BaseMultiBetMenu.h"

#include <cmath>
#include <numeric>

#include "foundation/events/EconomyEvents.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/feedback/FeedbackManager.h"
#include "services/notifications/InGameNotification.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr int kPlaceForBets = 0, kPlaceForRound = 1;

// First a chip, then Play.
class TableHint : public IClickAssistProvider {
 public:
  Ref<BaseMultiBetMenu> menu;

  Ref<Node> GetHintTarget() const override {
    if (!menu->CanMakeBet()) return nullptr;
    return menu->TotalBet() == 0 ? FirstBet() : menu->ControlGroup().playButton->node();
  }
  bool IsPointedAtFromAbove() const override { return menu->TotalBet() == 0; }

 private:
  // The middle one of the first row that takes a chip at once. At the side the hand would cover the lobby's buttons.
  Ref<Node> FirstBet() const {
    // A row is told by height: buttons within 0.01 of the first one's centre count as level with
    // it. Options that have an unlock bit are left out even when they are already open. betButtons
    // must not be empty.
    const auto& buttons = menu->betButtons;
    const float height = buttons.front()->node().WorldCenter().y;
    std::vector<Ref<Node>> row;
    for (size_t i = 0; i < buttons.size(); ++i) {
      Node& button = buttons[i]->node();
      const bool isInRow = button.active() && std::abs(button.WorldCenter().y - height) < 0.01f;
      if (isInRow && !menu->UnlockBit(static_cast<int>(i))) row.emplace_back(button);
    }
    // Five candidates give index 2, and so do four; without any, the first button is pointed at.
    return row.empty() ? Ref<Node>(buttons.front()->node()) : row[row.size() / 2];
  }
};

}  // namespace

void BaseMultiBetMenu::OnCreate() {
  BaseMainMenu::OnCreate();
  for (const auto& button : betButtons) {
    button->onBetClicked.Add(*this, &BaseMultiBetMenu::MakeBet);
    button->onUnlocked.Add(*this, &BaseMultiBetMenu::UnlockBet);
  }
  auto& hint = node().Add<TableHint>();
  hint.menu = this;
  for (const auto& group : controlGroups) {
    group->clickAssistProvider = hint;
    auto* chips = dynamic_cast<BetGameControlGroup*>(group.get());
    if (chips && chips->undoButton) chips->undoButton->onClick.Add(*this, &BaseMultiBetMenu::UndoLastBet);
  }
}

void BaseMultiBetMenu::UpdateBoard() {
  BaseMainMenu::UpdateBoard();
  ResetGame();
}

// --- Options

void BaseMultiBetMenu::LayOutTable() {
  // Goes first, since the refund is summed from the options that the next line replaces.
  RefundUnplayedBets();
  _bets = CreateBetOptions();
  for (size_t i = 0; i < betButtons.size(); ++i) {
    BaseBetButton& button = *betButtons[i];
    button.node().SetActive(i < _bets.size());
    if (i >= _bets.size()) continue;
    button.Initialize(static_cast<int>(i), _bets[i].Multiplier());
    button.ShowName(_bets[i].Name());
  }
  UpdateBetLocks();
}

void BaseMultiBetMenu::UpdateBetLocks() {
  const int unlocked = Account().IndividualBetOptionUnlockMask();
  for (const auto& button : betButtons) {
    if (!button->node().active()) continue;  // there is no such option
    const auto bit = UnlockBit(button->optionIndex());
    button->SetLocked(false);  // one video opens one option: others that wait for it too have to ask again
    // With a mask of 5, binary 101, bit 2 is set and its option opens, while bit 1 is not and its
    // option stays locked. An option without a bit is never locked.
    button->SetLocked(bit && !(unlocked >> *bit & 1));
  }
}

void BaseMultiBetMenu::UnlockBet(int option) {
  // Adds the bit to those already there: mask 5 and bit 1 give 5 | 2 = 7. An option without a bit
  // must not come here, as value() throws for it.
  const int unlocked = Account().IndividualBetOptionUnlockMask() | 1 << UnlockBit(option).value();
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::IndividualBetOptionUnlocks, .Value = unlocked});
  UpdateBetLocks();
}

// --- Chips

int64_t BaseMultiBetMenu::TotalBet() const {
  // The 64-bit zero sets the type of the running sum; a plain 0 would cut it down to int at each
  // step.
  return std::accumulate(_bets.begin(), _bets.end(), int64_t{0},
                         [](int64_t sum, const BetsWithOption& option) { return sum + option.TotalBet(); });
}

void BaseMultiBetMenu::MakeBet(int option) {
  if (!CanMakeBet() || !IsOptionOpen(option)) return;
  const int64_t chip = CurrentBet();
  if (Account().SoftCurrencyBalance() < chip) {
    constexpr std::string_view kWarning = "INSUFFICIENT_BALANCE.BET_WARNING";
    MenuManager::Navigate(MenuType::Store);
    InGameNotification::AddNotification({.text = Localized(kWarning),
                                         .uniqueId = std::string(kWarning),
                                         .showTime = 2s});  // it covers an offer
    return;
  }
  _bets.at(option).PlaceBet(chip);
  _betHistory.push_back(option);
  SpendCurrency();
  // Comes after PlaceBet, because the whole table is kept and not just the new chip: 100 and then
  // 50 keep 150.
  KeepReward(TotalBet());
  // Named with its class, since the override in this class does nothing.
  BaseMainMenu::UpdateGameState(true);
  UpdateButtons();
  if (auto* chips = ChipPanel()) chips->PlayBetChipAnimation(betButtons.at(option)->ChipPlace());
  FeedbackManager::Provider().Feed(Audio::Get().Clip("ChipPlaceLow"),
                                   {.volume = HeardAt(0.3f), .pitch = 0.9f});
}

BetGameControlGroup* BaseMultiBetMenu::ChipPanel() {
  return dynamic_cast<BetGameControlGroup*>(&ControlGroup());
}

void BaseMultiBetMenu::UndoLastBet() {
  if (!CanMakeBet() || _betHistory.empty()) return;
  // MakeBet adds one entry for a chip, so after chips on options 2, 0 and 2 the undo takes the
  // second chip of 2, then that of 0, then the first of 2.
  const int64_t chip = _bets[_betHistory.back()].RemoveLastBet();
  _betHistory.pop_back();
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, chip}}, .Place = EconomyPlace::None});
  KeepReward(TotalBet());
  UpdateButtons();
}

void BaseMultiBetMenu::RefundBets() {
  // Read before the options are cleared, as it is summed from them.
  const int64_t total = TotalBet();
  if (total == 0) return;
  for (BetsWithOption& option : _bets) option.Clear();
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, total}}, .Place = EconomyPlace::None});
  KeepReward(0);
}

void BaseMultiBetMenu::RefundUnplayedBets() {
  // From Run on the round counts as drawn, and the chips are no longer given back here.
  if (_state == MultiBetMenuStates::InBet || _state == MultiBetMenuStates::Start) RefundBets();
}

void BaseMultiBetMenu::UpdateButtons() {
  for (size_t i = 0; i < std::min(_bets.size(), betButtons.size()); ++i) {
    betButtons[i]->UpdateData(_bets[i].TotalBet(), CanMakeBet() && IsOptionOpen(static_cast<int>(i)));
    if (const auto* panel = ChipPanel()) betButtons[i]->ShowChips(panel->SpritesOf(_bets[i].Bets()));
  }
  ControlGroup().UpdateTableButtons(TotalBet() > 0, CanMakeBet());
  UpdateGameplayAvoidedItems(!CanMakeBet());
}

// --- The round

bool BaseMultiBetMenu::Play(bool isRewarded) {
  if (!CanMakeBet()) return false;
  if (TotalBet() == 0) {
    InGameNotification::AddWithLocalizationUnique(BetWarningKey());
    return false;
  }
  if (!BaseMainMenu::Play(isRewarded)) return false;
  _playing = CancellationSource::Linked(DestroyToken());
  PlayRound(_playing.token()).Forget();
  return true;
}

Task<> BaseMultiBetMenu::PlayRound(CancellationToken stopped) {
  SetState(MultiBetMenuStates::Start);
  rectStater->SetState(kPlaceForRound);
  // When BeginBetting cancels the task here, nothing has been drawn yet, and it refunds the chips
  // because the state is still Start.
  co_await Delay(rectStater->animationDuration, stopped);

  SetState(MultiBetMenuStates::Run);
  try {
    co_await RunRound(stopped);
    // RunRound may return normally although it was told to stop. Without this check such a round
    // would go on to Result.
    stopped.ThrowIfCancelled();
  } catch (const OperationCancelled&) {
    throw;
  } catch (...) {
    // Has to be explicit: the state is Run, in which BeginBetting clears the chips without a
    // refund.
    RefundBets();  // nobody loses a round that could not be played
    ResetGame();
    throw;
  }
  SetState(MultiBetMenuStates::Result);
  co_await FinishGame();
}

void BaseMultiBetMenu::StopRound() {
  if (_state != MultiBetMenuStates::Run) return;
  RefundBets();
  BeginBetting();
}

void BaseMultiBetMenu::BeginBetting() {
  _playing.Cancel();
  RefundUnplayedBets();
  for (BetsWithOption& option : _bets) option.Clear();
  _betHistory.clear();
  for (const auto& button : betButtons) button->SetHighlighted(false);
  rectStater->SetState(kPlaceForBets);
  SetState(MultiBetMenuStates::InBet);
  // Comes last: a configuration that has waited for this moment lays out the table anew.
  BaseMainMenu::UpdateGameState(false);
}

void BaseMultiBetMenu::SetState(MultiBetMenuStates state) {
  // Set before the calls below, as CanMakeBet and IsControlGroupUpdated answer from it.
  _state = state;
  if (state != MultiBetMenuStates::Run)
    InGameNotification::RemoveNotificationByUniqueId(BaseBetButton::kNotNow);
  RefreshControlGroupState();
  UpdateButtons();
  OnStateChanged(state);
}

std::function<bool()> BaseMultiBetMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::Play) return BaseMainMenu::GetConditionFor(tutorial);
  return [this] { return CanMakeBet(); };
}

void BaseMultiBetMenu::SoundEnd(bool isGain) {
  FeedbackManager::Provider().Feed(Audio::Get().Clip(isGain ? "ResultWinLow" : "ResultLoseLow"),
                                   {.volume = isGain ? 1 : 0.6f, .pitch = 0.9f});
}

void BaseMultiBetMenu::SendGameFinishEvent(int64_t reward, float multiplier) {
  // The bet is read from the table, so the event has to be sent before ResetGame clears the chips.
  AnalyticFactory::Instance().GameFinish({.betAmount = TotalBet(),
                                          .isRewarded = isPlayedWithRewardedAds(),
                                          .reward = reward,
                                          .riskIndex = SelectedRiskIndex(),
                                          .boardIndex = SelectedBoardIndex(),
                                          .multiplier = multiplier});
}

}  // namespace gems
