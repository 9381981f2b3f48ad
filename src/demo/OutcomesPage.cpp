/*
 * Shows one picture of a round's end and four buttons that switch it between outcomes. Each button
 * holds its own title and outcome and passes them to the same lambda.
 */
#include "demo/DemoScreen.h"
#include "frame/popups/OutcomePicture.h"

namespace gems::demo {

// How a round can end for the player.
void BuildOutcomesPage(Node& page) {
  OutcomePicture& picture = AddOutcomePicture(page);
  const auto show = [&picture](RoundOutcome outcome, const char* title) {
    // The outcome alone decides the sign, through IsPaid.
    const int64_t gems = IsPaid(outcome) ? 2480 : -2480;
    picture.Show({.Rewards = {.Rewards = {{ProductType::Gem, gems}}}, .Outcome = outcome, .Title = title});
  };
  constexpr struct {
    const char *name, *title;
    RoundOutcome outcome;
  } kOutcomes[] = {{"Won", "", RoundOutcome::Won},
                   {"No gain", "You staked 2.480", RoundOutcome::NoGain},
                   {"Lost", "", RoundOutcome::Lost},
                   {"Gain missed", "Missed 7.440", RoundOutcome::Lost}};
  int count = 0;
  for (const auto& [name, title, outcome] : kOutcomes) {
    const Vec2 at{32 + 518 * static_cast<float>(count % 2), 1440 + 140 * static_cast<float>(count / 2)};
    // Copies the lambda, title and outcome, since the handler outlives this function's locals.
    Plain(page, At(at.x, at.y, 498, 120), name)
        .onClick.Add(picture, [show, title = title, outcome = outcome] { show(outcome, title); });
    ++count;
  }
  // Gives the page a picture before the first tap.
  show(RoundOutcome::Won, "");
}

}  // namespace gems::demo
