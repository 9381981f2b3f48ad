#pragma once

#include "foundation/states/StateBy.h"
#include "frame/bets/BetControllerBase.h"
#include "frame/selection/SelectionController.h"
#include "platform/canvas/Graphic.h"
#include "ui/widgets/RectStater.h"

namespace gems {

class IClickAssistProvider;

enum class ControlGroupState { Betting, InGame };

// The panel with which a game is played: the bet, the choices, the button that plays. Games that need more
// derive their own. ControlPanel.h has the parts to build one.
class GameControlGroup : public TarvoBehaviour {
 public:
  Ref<BetControllerBase> betController;
  Ref<SelectionController> selectionController;
  std::vector<Ref<CanvasGroup>> blockWhilePlaying;
  // Both may be missing: there are games in which no single button plays.
  Ref<Button> playButton;
  Ref<Node> playLoading;
  Ref<IClickAssistProvider> clickAssistProvider;  // points at what a newcomer should touch next
  StateBy<ControlGroupState> controlStates;
  std::vector<Ref<RectStater>> movers;  // stand elsewhere while a round runs, see Moves

  int64_t CurrentBet() const { return betController->CurrentBet(); }
  int SelectedBetIndex() const { return betController->SelectedBetIndex(); }

  void UpdateBets(std::vector<int64_t> bets, int rewardedBetStartingIndex, int selectedIndex);
  // Options beyond the descriptions have none.
  void UpdateSelections(int riskCount, int boardCount, std::vector<std::string> riskDescriptions,
                        std::vector<std::string> boardDescriptions);
  void SetControlState(bool isGameRunning);
  // Nothing in this round hangs on the player any more, and nothing on the panel looks as if it did. Ends with the
  // round.
  void SetDecided(bool isDecided);

  // On a betting table. Without a bet the play button looks dull but can be pressed: then the game says what is
  // missing.
  virtual void UpdateTableButtons(bool hasBet, bool isBetting);

  void MakeRoomForRound();
  void MakeRoomForBetting();

  // The player has pressed Play, and the machine is not ready yet.
  void ShowPlayWaiting(bool isWaiting);
  bool IsPlayWaiting() const;
};

}  // namespace gems
