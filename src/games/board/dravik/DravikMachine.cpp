/*
 * Plays a toss whose outcome is drawn already: it lays out the coins, turns them and moves the bar
 * of steps. Setup picks the road and the coins and ends in ResetProgress, which starts the idle
 * turning. Spin then plays one step and, if it is won, moves _currentStep on, the index that
 * NextLane and IsLastStep read too. Setup has to come first, because the toss and the reset read
 * the model and the road it stores.
 */
#include "games/board/dravik/DravikMachine.h"

#include "foundation/util/ListExtensions.h"
#include "platform/data/Format.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kVolume = 0.5f;

}  // namespace

void DravikMachine::Setup(const DravikModel& model, int riskIndex, int boardIndex) {
  _model = &model;
  _road = &ListExtensions::AtNearest(model.Roads, boardIndex);
  // Compared with the old index, so this has to come before the next line. The coins drop in again
  // only when their number changes; the test for none makes the first Setup with risk 0 build its
  // coin.
  if (_riskIndex != riskIndex || _activeCoins.empty()) SetCoinCount(riskIndex + 1);
  _riskIndex = riskIndex;
  const bool isSeries = _road->StepCount() > 1;
  progressBar->node().SetActive(isSeries);
  prize->node().parent()->SetActive(!isSeries);
  prize->SetText(Format("x{0:0.##}", _road->LaneAt(0, riskIndex).Multiplier));
  ResetProgress();
}

void DravikMachine::SetCoinCount(int count) {
  if (!_pool) _pool = ObjectPool<CoinView>(coinTemplate, *coinParent, 1, 3);
  _pool.ResetPool();
  _activeCoins.clear();
  const CoinLayoutSettings& layout = ListExtensions::AtNearest(layoutSettings, count - 1);
  for (int i = 0; i < count; ++i) {
    CoinView& coin = *_activeCoins.emplace_back(_pool.GetObject());
    // Centred around 0: with the default spacing, three coins stand at -1.48, 0 and 1.48 world
    // units, two at -1.175 and 1.175.
    const float x =
        layout.spacing * kUnitsPerWorld * (static_cast<float>(i) - static_cast<float>(count - 1) / 2);
    const Seconds delay = 0.1s * static_cast<float>(i);
    Tween::Move(coin.node(), {x, 0}, spawnAnimDuration, Ease::OutBack)
        .From({x, 2 * kUnitsPerWorld})
        .Delay(delay);
    Tween::Scale(coin.node(), layout.scaleMultiplier, spawnAnimDuration, Ease::OutBack).From(0).Delay(delay);
  }
}

void DravikMachine::StartIdle() {
  Tween::Scale(spotlight, 1, 0.2s);
  for (const auto& coin : _activeCoins) {
    coin->ResetLook();
    coin->StartIdle(_model->IdleDegreesPerSecond);
  }
  FeedbackManager::Provider().Stop(idleSound).Feed(idleSound, {.volume = kVolume, .loop = true});
}

void DravikMachine::OnDisable() { FeedbackManager::Provider().Stop(idleSound); }

void DravikMachine::ResetProgress() {
  _currentStep = 0;
  std::vector<float> multipliers;
  // Reads _riskIndex, which Setup has stored by now.
  for (int step = 0; step < _road->StepCount(); ++step) {
    multipliers.push_back(_road->LaneAt(step, _riskIndex).Multiplier);
  }
  progressBar->Setup(multipliers);
  progressBar->UpdateStep(0, ProgressState::Current, ProgressBarItem::CoinResultState::None);
  Tween::Fade(prize, 1, 0.2s);
  StartIdle();
  SetReadyToUse(true);
}

Task<> DravikMachine::Spin(SpinGame game) {
  FeedbackManager::Provider().Stop(idleSound).Feed(spinSound, {.volume = HeardAt(kVolume)});
  // Half of the toss: with 1.5 s the spotlight shrinks for 0.75 s and grows back for 0.75 s, just
  // as the coins land.
  const Seconds rise = Seconds(_model->SpinDuration) * 0.5f;
  Tween::Scale(spotlight, 0.6f, rise, Ease::InOutSine).Loops(2, Loop::BackAndForth);
  std::vector<Task<>> spins;
  const size_t count = std::min(_activeCoins.size(), game.Coins.size());
  for (size_t i = 0; i < count; ++i) {
    spins.push_back(_activeCoins[i]->Spin(game.Coins[i]));
  }
  // Nothing below may show the result while a coin is still turning.
  co_await WhenAll(std::move(spins));

  const auto called =
      game.UserPickedHead ? ProgressBarItem::CoinResultState::Head : ProgressBarItem::CoinResultState::Tail;
  if (game.IsDead) {
    progressBar->UpdateStep(_currentStep, ProgressState::Current, called);
    Tween::Scale(spotlight, 0.35f, 0.3s);
    Tween::Fade(prize, 0.35f, 0.3s);
    for (size_t i = 0; i < count; ++i) {
      // True for a coin that lies on the other side than the call.
      _activeCoins[i]->ShowLost(game.Coins[i].EndsOnHeads != game.UserPickedHead);
    }
    co_return;
  }
  for (const auto& coin : _activeCoins) coin->ShowWon();
  Tween::PunchScale(prize->node().parent(), 0.3f, 0.5s, {.vibrato = 2});
  progressBar->UpdateStep(_currentStep, ProgressState::Passed, called);
  ++_currentStep;
  // Counted after the step is added: the first win in a series of four fills the bar to 0.25.
  progressBar->SetProgress(static_cast<float>(_currentStep) / static_cast<float>(_road->StepCount()), true);
  progressBar->UpdateStep(_currentStep, ProgressState::Current, ProgressBarItem::CoinResultState::None);
}

}  // namespace gems
