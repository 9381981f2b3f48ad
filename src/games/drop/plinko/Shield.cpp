#include "games/drop/plinko/Shield.h"

#include "foundation/events/PlinkoEvents.h"
#include "platform/data/Format.h"
#include "shell/config/GameConfigs.h"

namespace gems {

Sequence Shield::Fly(Vec2 fromWorld, Vec2 arcWorld, Seconds delay) {
  Reset();
  node().SetActive(true);
  node().SetWorldPosition(fromWorld);
  node().SetScale(0);

  Sequence flight;
  flight.Wait(delay);
  flight.Append(Tween::Scale(node(), 0.9f, 0.18s, Ease::OutQuad));
  flight.Append(Tween::MoveWorld(node(), arcWorld, 0.6s, Ease::OutBack));
  flight.Join(Tween::Scale(node(), 1.1f, 0.3s, Ease::OutSine));
  flight.Append(Tween::MoveLocalY(node(), 20, 0.25s, Ease::InOutSine).Relative().Loops(4, Loop::BackAndForth));
  flight.Append(Tween::MoveLocal(node(), {}, 0.33s, Ease::InOutBack));
  flight.Wait(0.1s);
  flight.Append(Tween::Scale(node(), 1, 0.1s, Ease::InSine));
  return flight;
}

void Shield::StartCountdown(int id, int64_t durationMs) {
  _id = id;
  multiplierText->SetText(FormatArgument(Configs()->ShieldModel.Threshold).Plain());
  if (_timer) _timer->Stop();
  if (durationMs <= 0) return;
  _timer = std::make_unique<Timer>(static_cast<double>(durationMs), 0, OwnedCall{*this, &Shield::OnElapsed},
                                   OwnedCall{*this, &Shield::OnTimeOver}, TimeMode::GameTime);
  _timer->Start(static_cast<double>(durationMs));
  Raise(ShieldStateChangedEvent{.Id = _id, .IsActive = true});
}

void Shield::AnimateMultiplier(Seconds delay) {
  multiplierText->color.a = 0;
  multiplierText->node().SetScale(40);
  Tween::Fade(multiplierText, 1, 0.25s).Delay(delay);
  Tween::Scale(multiplierText->node(), 1, 0.33s, {Ease::OutBack, 0.5f}).Delay(delay);
}

void Shield::OnTimeOver() {
  Raise(ShieldStateChangedEvent{.Id = _id, .IsActive = false});
  Sequence drop;
  drop.Append(Tween::MoveLocalY(node(), -100, 0.25s, Ease::InSine).Relative());
  drop.Join(Tween::Scale(node(), Vec2{0, 1}, 0.25s, Ease::InSine));
  drop.OnComplete({*this, [this] { node().SetActive(false); }});
}

void Shield::Reset() {
  KillTweens(node());
  KillTweens(multiplierText);
  KillTweens(multiplierText->node());
  node().SetLocalPosition({});
  node().SetScale(1);
  fillImage->share = 1;
  multiplierText->SetText("");
}

// With its slot: nobody hears of the end then.
void Shield::OnDisable() {
  if (_timer) _timer->Stop();
  Reset();
}

}  // namespace gems
