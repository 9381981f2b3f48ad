/*
 * Imitates a round of a game with nothing but a rising number, to try the controls around it. Play
 * draws the result beforehand and counts up to it, and End then judges it, pays through the
 * DemoScreen, moves the meters and frees the button again. The builder creates the controls and
 * hands them to the component before OnStart shows the first risk.
 */
#include "demo/DemoScreen.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"

namespace gems::demo {
namespace {

constexpr const char* kRisks[] = {"Low", "Medium", "High"};

// What surrounds every game: the bet, the choices, the last results. The game itself is a number that rises.
class GamePage : public Component {
 public:
  Ref<AmountText> bet;
  Ref<Text> counter, risk;
  Ref<RiskPips> pips;
  Ref<Meter> level, bonus;
  Ref<LastWins> lastWins;
  Ref<Button> play;

  void OnStart() override { ShowRisk(1); }
  // From 1000 the bet halves to 500, 250 and 125, where it stays; upwards it doubles to 64,000. As
  // both limits lie on the same row of doublings, halving loses nothing.
  void LowerBet() { bet->ChangeAmount(std::max<int64_t>(bet->amount() / 2, 125)); }
  void RaiseBet() { bet->ChangeAmount(std::min<int64_t>(bet->amount() * 2, 64'000)); }
  // The 3 has to match the number of names in kRisks, which the result indexes.
  void NextRisk() { ShowRisk((_risk + 1) % 3); }

  void Play() {
    // Stays off until End, so that two rounds can't count on the same label.
    play->interactable = false;
    // Low results are the common ones: a draw of 0 gives 0.97, 0.5 gives 1.94, and 0.95 gives
    // 19.4, close under the cap. Higher results count longer, about 0.9 seconds for 1.94 and 4.4
    // for 19.4.
    const float top = std::min(0.97f / (1 - Random::Default().Between(0.0f, 0.95f)), 20.0f);
    // Takes back the colour that End gave the last result.
    SetTone(*counter, Tone::Ink);
    Tween::Value(counter, 1, top, Seconds(0.5f + top * 0.2f), Ease::InCubic, [this](float now) {
      counter->SetText(Format("{0:0.00}", now));
    }).OnComplete({*this, [this, top] { End(top); }});
  }

 private:
  void End(float multiplier) {
    // A result below 1.5 counts as lost and pays nothing, even when it is above 1. At 2 a bet of
    // 1000 earns 2000; the bet itself is not taken from the balance.
    const bool won = multiplier >= 1.5f;
    DemoScreen& demo = *GetInParents<DemoScreen>();
    SetTone(*counter, won ? Tone::Value : Tone::Lost);
    won ? demo.light->Flare() : demo.light->Sink();
    lastWins->Add("x" + FormatNumber(multiplier, "0.0", kAmountStyle), won);
    if (won) demo.Earn(TimesTruncated(bet->amount(), multiplier));
    // A full meter stays full for one round and then starts again at 0. The bonus goes from 0.6 to
    // 0.8, to 1, and then to 0.
    level->MoveTo(level->share() >= 1 ? 0 : level->share() + 0.1f);
    bonus->MoveTo(bonus->share() >= 1 ? 0 : bonus->share() + 0.2f);
    play->interactable = true;
  }
  void ShowRisk(int to) {
    _risk = to;
    ChangeText(*risk, kRisks[to]);
    pips->Show(to, std::size(kRisks));
  }

  int _risk = 1;
};

}  // namespace

void BuildGamePage(Node& page) {
  auto& game = page.Add<GamePage>();
  float y = -186;
  for (const char* icon : {"art/i-wheel", "art/i-ranks", "art/i-games", "art/pack-1"}) {
    Plain(page, Place::TopLeft({28, y}, {110, 108}), {.icon = icon});
    y -= 126;
  }
  // Belongs to the last button of the loop above, found as the page's newest child, so nothing may
  // be added to the page in between.
  Badge(page.children().back()->AddChild("Corner", Place::TopRight({-8, 8}, {})), {.size = {46, 46}}, "1");
  game.lastWins = AddLastWins(page);
  game.bonus = Progress(page, Spots::BonusBar);
  game.bonus->left->SetText("Bonus");
  game.bonus->Show(0.6f);
  Picture(game.bonus->node(), Place::Right({46, 4}, {92, 92}), "art/i-gift");

  game.counter =
      Label(page, Place::Center({0, 300}, {700, 320}), "1.00", Type::Counter.Sized(260).Toned(Tone::Ink));
  const auto level = LevelBar(page, Place::Center({30, 60}, {500, 60}));
  level.level.SetText("24");
  level.meter.Show(0.5f);
  game.level = level.meter;

  Node& sheet = Sheet(page);
  const auto bet = GemStepper(sheet, Spots::FirstRow, "Bet");
  bet.less.onClick.Add(game, &GamePage::LowerBet);
  bet.more.onClick.Add(game, &GamePage::RaiseBet);
  bet.amount.ShowAmount(1000);
  game.bet = bet.amount;

  const auto risk = RiskPicker(sheet, Spots::SecondRowLeft, "Risk");
  risk.button.onClick.Add(game, &GamePage::NextRisk);
  game.risk = risk.value;
  game.pips = risk.pips;
  Picker(sheet, Spots::SecondRowRight, "art/i-rows", "Rows").value.SetText("12");

  game.play = Primary(sheet, Spots::Play, "Play");
  game.play->onClick.Add(game, &GamePage::Play);
}

}  // namespace gems::demo
