/*
 * Adds two tutorials to the menu: one for choosing the risk, which points out prices on the road,
 * and one for the hay, which holds the lane in its tutorial state while it runs.
 */
#include "games/board/pollarn/PollarnTutorials.h"

#include "games/board/pollarn/PollarnMainMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

// The hay holds while it is explained, so that nothing comes along. Whoever doesn't want the video has it offered
// as before.
class PollarnIronHayTutorial : public TutorialOn<PollarnMainMenu, TutorialType::PollarnIronHay> {
 public:
  void Stop() override {
    // Taking the lane out of the field makes a second Stop harmless. If the video was asked for,
    // the lane keeps its tutorial state and stays protected.
    const Ref<PollarnLane> lane = std::exchange(_lane, nullptr);
    if (lane && !IsRewardedRequested) lane->SetGoldenHayState(PollarnLane::GoldenHayState::Ready);
    TutorialScript::Stop();
  }

 protected:
  Routine Play() override {
    _lane = _menu->machine->GetIronHayLaneForTutorial();
    // The lane is looked up anew here, and there may be none.
    if (!_lane) co_return;
    _lane->SetGoldenHayState(PollarnLane::GoldenHayState::Tutorial);
    Node& hay = *_lane->GoldenHayRect;
    Highlight(hay);
    // Between the last price and the buttons.
    Write(Localized("IRON_HAY.TUTORIAL"), {WordsPlace::Above, _menu->ControlGroup().node(), -30});
    PointAt(hay, PointerArgs::On(hay));
    co_yield Until([this] { return IsRewardedRequested; });
  }

 private:
  Ref<PollarnLane> _lane;
};

}  // namespace

void AddPollarnTutorials(PollarnMainMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  auto& risk = tutorials.Add<ChoiceTutorial>(menu, TutorialType::RiskSelection, "RISK_SELECTION.TUTORIAL");
  risk.findChanging = [&menu] {
    // Only the first three lanes found give their prices.
    constexpr size_t kInView = 3;
    std::vector<Ref<Node>> prices;
    for (const PollarnLane* lane : menu.machine->scroll->content->GetAllInChildren<PollarnLane>()) {
      if (prices.size() < kInView) prices.push_back(lane->MultiplierObject);
    }
    return prices;
  };
  tutorials.Add<PollarnIronHayTutorial>();
}

}  // namespace gems
