#include "games/cards/blackjack/BlackjackResult.h"

#include "frame/popups/OutcomePicture.h"
#include "platform/app/Clock.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

std::string_view SoundOf(BlackjackHandResult result) {
  switch (result) {
    case BlackjackHandResult::Lose: return "ResultLose";
    case BlackjackHandResult::Win: return "ResultWin";
    case BlackjackHandResult::Push: return "ResultPush";
    case BlackjackHandResult::Blackjack: return "ResultBlackjack";
  }
  return {};
}

}  // namespace

void BlackjackResult::OnEnable() {
  const BlackjackVerdict& verdict = home->lastVerdict();
  reason->SetText(verdict.reason);
  FeedbackManager::Provider().Feed(Audio::Get().Clip(SoundOf(verdict.best)));
  _shownSince = Clock::Get().ExactUnscaledTime();
  popup->holdsTouches = BaseMenu::kSecondTap;
}

// Whoever asks for a video has all the time that it takes, and again a moment if it does not come.
void BlackjackResult::OnUpdate() {
  constexpr double kReadingTime = 1.3;
  const double now = Clock::Get().ExactUnscaledTime();
  const bool isVideoAwaited = !popup->rewardedVideoButton->Get<Button>()->interactable;
  if (isVideoAwaited) _shownSince = now;
  if (popup->IsLeaving() || now < _shownSince + kReadingTime) return;
  // A finger may be on its way to the button that leaves now, and meet the one that deals in its place. That one
  // hears no touch before it is seen in full.
  popup->holdsTouches = Pace::Leave + BaseMenu::kSecondTap;
  Node& deal = home->ControlGroup().playButton->node();
  Tween::Fade(deal.GetOrAdd<CanvasGroup>(), 1, popup->holdsTouches, Ease::InQuad).From(0).Unscaled();
  const bool isPaid = popup->resultState.state() == ResultMenu::ResultType::Win;
  isPaid ? popup->OnCollectButtonClick() : popup->OnRejectButtonClick();
}

void BuildBlackjackResult(Node& screen, BlackjackMenu& home) {
  BuildResultMenu(screen);
  auto& result = screen.Add<BlackjackResult>();
  result.home = home;
  result.popup = screen.Get<ResultMenu>();
  result.reason = Label(result.popup->picture->title->node(), Place::Center({0, -98}, {1000, 64}), "",
                        Type::Body.Toned(Tone::Ink));
}

}  // namespace gems
